// The perfect binder's rules, without a printer and without a window.
#include "jp/jobproperties/finishing/PBFinisher.h"

#include <gmock/gmock.h>
#include <random>

using testing::ElementsAre;

namespace
{
// Checks the perfect binder's arithmetic between finished size, trims, spine and papers, with
// limits made by hand. Press gives the usual limits, and tests change single fields of a copy.
// Book plays the window: it sets a value in the finisher and answers each request for a paper
// until the book is complete or no paper fits. Wanderer makes random edits on such a Book, undoes
// those that cannot be done, and after each of the others checks the sums and whether the book can
// be rebuilt from its values. The remaining tests trace single rules with numbers.
FinisherLimits Press()
{
    FinisherLimits limits;
    // The order is low, high, initial. Lengths are in points.
    limits.lengths.spine = {0, 144, 0};
    limits.lengths.bodyWidth = {516, 908, 0};
    limits.lengths.bodyHeight = {396, 648, 0};
    limits.lengths.coverWidth = {516, 936, 0};
    limits.lengths.coverHeight = {800, 1400, 0};
    // Width over height of the body: 842 x 595 gives 1.42 and is taken, while 640 x 612 gives 1.05
    // and is not.
    limits.bodyRatio = {1.2, 1.5};
    return limits;
}

/// A book as a window edits it: where the binder asks for other papers, it gets them.
class Book
{
public:
    explicit Book(const FinisherLimits& limits) : finisher(limits) {}

    /// False when there is no paper for it.
    bool Follow(const BookChanges& changes)
    {
        // Width and height of a paper are reported together, so looking at the width is enough.
        // Choosing a body can report a cover in turn, so this method, Choose and Take call each
        // other until no request is left.
        for (const BookChange& change : changes) {
            if (change.field == BookField::BodyWidth && !Choose(PaperKind::Body)) return false;
            if (change.field == BookField::CoverWidth && !Choose(PaperKind::Cover)) return false;
        }
        return true;
    }
    bool Set(BookField field, double value) { return Follow(finisher.setData({{field, value}})); }
    bool Take(PaperKind kind, double width, double height)
    {
        BookChanges changes;
        // The name is the size as text, like a custom paper. A paper that is higher than wide
        // counts as fed by its short edge.
        const NamedPaper paper{wxString::Format("%.4f %.4f", width, height), width, height, width < height};
        // A paper that the finisher accepts can still fail here, when no cover can be found for
        // the new body.
        return finisher.resetPaperSize(kind, paper, changes) == PaperFault::None && Follow(changes);
    }
    double operator[](BookField field) const { return finisher.getData(field); }

    PBFinisher finisher;
    // These three repeat what was last told to the finisher, so that the checks know which rules
    // apply. They must be changed together with it.
    TrimEntry entry = TrimEntry::None;
    bool faceOnly = false;
    bool shift = false;

private:
    bool Choose(PaperKind kind)
    {
        const bool isBody = kind == PaperKind::Body;
        const BookField width = isBody ? BookField::BodyWidth : BookField::CoverWidth;
        const BookField height = isBody ? BookField::BodyHeight : BookField::CoverHeight;
        // The size that the finisher asks for is tried first, so a search starts only when it is
        // refused.
        if (Take(kind, (*this)[width], (*this)[height])) return true;
        const auto request = finisher.getPaperRanges(kind);
        // Tries the allowed range in steps of 25 points from its low end, so a range narrower than
        // a step still gets one try. A body without a cover counts as a miss, and the search goes
        // on.
        for (double w = request->width.low; w <= request->width.high; w += 25)
            for (double h = request->height.low; h <= request->height.high; h += 25)
                if (Take(kind, w, h)) return true;
        return false;
    }
};
}  // namespace

TEST(PaperNames, CorrectSizesThatAreAboutRight)
{
    // 210 x 297 mm in points: 210 / 25.4 * 72 = 595.28.
    constexpr double kA4[] = {595.2755905511812, 841.8897637795276};
    // A size one point off its name is corrected and keeps its direction, so A4 at 842 x 595 stays
    // wide. At 840 it is almost two points off and is left alone. What follows the first dot of a
    // name is ignored, but a name must stand before it. Papers that are not known keep their size.
    const struct {
        const wchar_t* name;
        double width, height;
        bool known;
        double correctWidth, correctHeight;
    } rows[] = {
        {L"A4", 595, 842, true, kA4[0], kA4[1]},
        {L"A4", 842, 595, true, kA4[1], kA4[0]},
        {L"A4R", 842, 595, true, kA4[1], kA4[0]},
        {L"A4R", 840, 595, false, 840, 595},
        {L"A4", 500, 700, false, 500, 700},
        {L"Letter.IMG-AREA.FullBleed", 613, 791, true, 612, 792},
        {L".IMG-AREA.FullBleed", 613, 791, false, 613, 791},
        {L"B4ISO", 709, 1001, true, 708.66, 1000.6},
        {L"CustomPageSize0", 595, 842, false, 595, 842},
        {L"612 792", 613, 791, false, 613, 791},
        {L"", 613, 791, false, 613, 791},
    };
    for (const auto& row : rows) {
        NamedPaper paper{row.name, row.width, row.height};
        // Correct changes the paper in place, so the sizes are read from it afterwards.
        EXPECT_EQ(PaperNames().Correct(paper), row.known) << row.name;
        EXPECT_NEAR(paper.width, row.correctWidth, 0.05) << row.name;
        EXPECT_NEAR(paper.height, row.correctHeight, 0.05) << row.name;
    }
}

TEST(PBFinisher, SaysWhyItRefusesAPaper)
{
    FinisherLimits shortEdge = Press(), longEdge = Press(), faceOnly = Press();
    shortEdge.bodyFeed = FinisherLimits::kShortEdge;
    // Without a ratio a wrong feed cannot be reported as a wrong shape. The same is done for
    // longEdge.
    shortEdge.bodyRatio = {};
    longEdge.bodyFeed = FinisherLimits::kLongEdge;
    longEdge.bodyRatio = {};
    // Raised so that 612 x 792 is in range, and the feed direction is the one thing left to
    // refuse.
    longEdge.lengths.bodyHeight = {396, 900, 0};
    faceOnly.trimsCoverAndBody = false;
    // 612 x 792 fits the press when its long side is the width: 792 / 612 = 1.29, while a height
    // of 792 would be over 648. The rows with 909.4 and 909.5 show how far a size may pass the
    // limit of 908. The cover of 842 x 1191 fails without short edge feed, because 1191 as its
    // width is over 936.
    const struct {
        FinisherLimits limits;
        PaperKind kind;
        double width, height;
        bool shortEdgeFeed;
        PaperFault fault;
    } rows[] = {
        {Press(), PaperKind::Body, 612, 792, false, PaperFault::None},
        {Press(), PaperKind::Body, 612, 640, true, PaperFault::AspectRatio},
        {faceOnly, PaperKind::Body, 612, 640, true, PaperFault::None},
        {Press(), PaperKind::Body, 909.4, 640, false, PaperFault::None},
        {Press(), PaperKind::Body, 909.5, 640, false, PaperFault::OutOfRange},
        {shortEdge, PaperKind::Body, 612, 792, false, PaperFault::Orientation},
        {shortEdge, PaperKind::Body, 600, 640, true, PaperFault::None},
        {longEdge, PaperKind::Body, 612, 792, true, PaperFault::Orientation},
        {Press(), PaperKind::Cover, 842, 1191, true, PaperFault::None},
        {Press(), PaperKind::Cover, 842, 1191, false, PaperFault::OutOfRange},
    };
    for (const auto& row : rows) {
        // A new finisher for each row, so that no paper of an earlier row plays a part.
        PBFinisher finisher(row.limits);
        NamedPaper paper{L"CustomPageSize0", row.width, row.height, row.shortEdgeFeed};
        EXPECT_EQ(finisher.isPaperSizeOK(row.kind, paper), row.fault) << row.width << " x " << row.height;
    }
}

namespace
{
/// One step of a user who tries everything that the window allows.
class Wanderer
{
public:
    // Starts from a complete book, since the checks after each step need both papers. The trims
    // are entered by value, so the finished width follows from the papers: 842 - 18 - 18 = 806.
    // The papers are checked with EXPECT because a constructor cannot use the fatal assertions.
    Wanderer(const FinisherLimits& limits, unsigned seed) : m_limits(limits), m_book(limits), m_random(seed)
    {
        m_book.finisher.setData({{BookField::FinishWidth, 792},
                                 {BookField::FinishHeight, 612},
                                 {BookField::HeadTrim, 18},
                                 {BookField::FootTrim, 18},
                                 {BookField::FaceTrim, 18},
                                 {BookField::Spine, 20}});
        m_book.finisher.switchEntryType(m_book.entry = TrimEntry::ByValue);
        EXPECT_TRUE(m_book.Take(PaperKind::Body, 842, 595) && m_book.Take(PaperKind::Cover, 842, 1276));
    }

    void Step()
    {
        // An edit may fail halfway, with a body taken and no cover found, so the whole book is put
        // back. The random numbers are not, so the next step tries something else.
        const Book before = m_book;
        if (Edit())
            Check();
        else
            m_book = before;
    }

private:
    double Between(double low, double high)
    {
        // The distribution needs its ends in order. A range that is empty by rounding gives its
        // low end.
        return std::uniform_real_distribution<double>(low, std::max(low, high))(m_random);
    }

    /// False when there is no paper for it.
    bool Edit()
    {
        PBFinisher& finisher = m_book.finisher;
        // Four of the eight numbers fall to the default, so about half of the steps enter a
        // length.
        switch (m_random() % 8) {
            case 0:
                m_edit = "entry";
                m_book.entry = static_cast<TrimEntry>(m_random() % 4);
                // Trimming the face alone goes with entry by value, so it is switched off with any
                // other entry, before the entry itself changes.
                m_book.faceOnly = m_book.faceOnly && m_book.entry == TrimEntry::ByValue;
                return m_book.Follow(finisher.setFaceTrimOnOff(m_book.faceOnly)) &&
                       m_book.Follow(finisher.switchEntryType(m_book.entry));
            case 1:
                m_edit = "face trim only";
                // False makes Step put the old book back, so a choice that the window would not
                // offer counts as no step.
                if (m_book.entry != TrimEntry::ByValue) return false;
                return m_book.Follow(finisher.setFaceTrimOnOff(m_book.faceOnly = !m_book.faceOnly));
            case 2:
                m_edit = "trim shift";
                return m_book.Follow(finisher.setTrimShiftOnOff(m_book.shift = !m_book.shift));
            case 3:
                m_edit = "body";
                return m_book.Take(PaperKind::Body, Between(516, 908), Between(396, 648));
            default:
                return Enter(static_cast<BookField>(m_random() % 6));
        }
    }

    bool Enter(BookField field)
    {
        const bool isFinish = field == BookField::FinishWidth || field == BookField::FinishHeight;
        const bool isSpine = field == BookField::Spine;
        // Finish sizes can be entered when trimming by finish, trims when trimming by value, and
        // the spine at any time.
        if (!isSpine && m_book.entry != (isFinish ? TrimEntry::ByFinish : TrimEntry::ByValue)) return false;
        // Head and foot are equal here, so the foot is not entered on its own.
        if (m_limits.equalHeadFoot && field == BookField::FootTrim) return false;

        // The value is drawn from the range that the finisher offers at this moment, so it has to
        // take it, as long as papers can be found.
        const LengthRange range = m_book.finisher.getRange(field);
        const double value = Between(range.low, range.high);
        // Read before the edit: with trim shift on, the sum of head and foot has to be the same
        // afterwards. Entering 30 for a head of 18 with a foot of 18 would leave 6 for the foot.
        const double ends = m_book[BookField::HeadTrim] + m_book[BookField::FootTrim];
        m_edit = GetName(field) + " = " + std::to_string(value);
        if (!m_book.Set(field, value)) return false;
        // Checked after the papers are chosen, so a new paper must not move the value that was
        // just entered.
        EXPECT_NEAR(m_book[field], value, 0.01) << m_edit;
        if (m_book.shift && !isFinish && !isSpine && !m_limits.equalHeadFoot) {
            EXPECT_NEAR(m_book[BookField::HeadTrim] + m_book[BookField::FootTrim], ends, 0.01) << m_edit;
        }
        return true;
    }

    void Check() const
    {
        const FinisherLimits::Length& head = m_limits.lengths.headTrim;
        // Head and foot are cut unless nothing is trimmed or the face alone is.
        const bool trimsEnds = m_book.entry != TrimEntry::None && !m_book.faceOnly;
        // How far the cover stands out over the body at each end, kept within the span of the head
        // trim. A cover of 862 on a body of 842 gives 10.
        const double overhang = trimsEnds
                                    ? LengthRange{0, head.high - head.low}.Clamp(
                                          (m_book[BookField::CoverWidth] - m_book[BookField::BodyWidth]) / 2)
                                    : 0;
        // Trims are measured from the edge of the cover, so the body loses less by the overhang at
        // both ends. With trims of 18 and an overhang of 10, a body of 842 leaves 842 - 36 + 20 =
        // 826.
        EXPECT_NEAR(m_book[BookField::BodyWidth],
                    m_book[BookField::FinishWidth] + m_book[BookField::HeadTrim] +
                        m_book[BookField::FootTrim] - 2 * overhang,
                    0.01)
            << m_edit;
        for (const BookField trim : {BookField::HeadTrim, BookField::FootTrim, BookField::FaceTrim}) {
            EXPECT_TRUE(m_book.finisher.getRange(trim).Contains(m_book[trim])) << m_edit << GetName(trim);
            // The printer's own limits hold for the trims that are really cut. The others may be
            // 0, which can lie below the least trim.
            if (trimsEnds || (m_book.faceOnly && trim == BookField::FaceTrim)) {
                EXPECT_TRUE(m_limits.lengths[trim].Contains(m_book[trim])) << m_edit << GetName(trim);
            }
        }
        CheckReopening();
    }

    /// A window opens a job: its values come first, then its way of trimming and its papers.
    void CheckReopening() const
    {
        Book again(m_limits);
        PBFinisher::Values values;
        for (const BookField field : {BookField::FinishHeight, BookField::FinishWidth, BookField::FaceTrim,
                                      BookField::HeadTrim, BookField::FootTrim})
            values.emplace_back(field, m_book[field]);
        again.finisher.setData(values);
        again.finisher.setTrimShiftOnOff(m_book.shift);
        again.finisher.setFaceTrimOnOff(m_book.faceOnly);
        again.finisher.switchEntryType(m_book.entry);
        // The spine follows the change of entry but comes before the papers, because the height of
        // the cover depends on it.
        again.finisher.setData({{BookField::Spine, m_book[BookField::Spine]}});
        BookChanges changes;
        const double body[] = {m_book[BookField::BodyWidth], m_book[BookField::BodyHeight]};
        const double cover[] = {m_book[BookField::CoverWidth], m_book[BookField::CoverHeight]};
        // The body goes first, since the range of the cover is derived from it. The results are
        // not looked at: a refused paper shows up as a difference in the loop below.
        again.finisher.resetPaperSize(PaperKind::Body, {{}, body[0], body[1], body[0] < body[1]}, changes);
        again.finisher.resetPaperSize(PaperKind::Cover, {{}, cover[0], cover[1], true}, changes);
        Book restored(m_limits);
        // The second way back: the finisher's own record in one call, without the steps above.
        restored.finisher.setUIDataAfterCover(m_book.finisher.getUIData());
        for (const BookField field : kBookFields) {
            EXPECT_NEAR(again[field], m_book[field], 0.01) << "reopened after " << m_edit << GetName(field);
            EXPECT_NEAR(restored[field], m_book[field], 0.01)
                << "restored after " << m_edit << GetName(field);
        }
    }

    static std::string GetName(BookField field)
    {
        return " field " + std::to_string(static_cast<int>(field));
    }

    FinisherLimits m_limits;
    Book m_book;
    // Seeded by the caller, so a failing walk can be repeated step by step.
    std::mt19937 m_random;
    // The last edit as text, for the messages of failed checks.
    std::string m_edit;
};
}  // namespace

TEST(PBFinisher, KeepsEveryBookConsistentAndGivesItBack)
{
    // noRatio keeps the defaults, with none of the limits of Press. uneven gives head and foot
    // different ranges, so that mixing up the two is noticed.
    FinisherLimits equal = Press(), uneven = Press(), noRatio;
    equal.equalHeadFoot = true;
    uneven.lengths.headTrim = {0, 100, 10};
    uneven.lengths.footTrim = {20, 120, 30};
    for (const FinisherLimits& limits : {Press(), equal, uneven, noRatio}) {
        Wanderer wanderer(limits, 27);
        // Stops at the first failure, because each later step would build on a wrong book.
        for (int step = 0; step < 1000 && !HasFailure(); ++step)
            wanderer.Step();
    }
}

TEST(PBFinisher, ReportsWhatWasEnteredAndWhichPapersFit)
{
    PBFinisher finisher(Press());
    // Keeps the order of the reports, which the expectations below compare as well.
    const auto fields = [](const BookChanges& changes) {
        std::vector<BookField> list;
        for (const BookChange& change : changes)
            list.push_back(change.field);
        return list;
    };
    using Field = BookField;
    // Without trimming the entered value changes nothing that the caller would have to show.
    EXPECT_THAT(fields(finisher.setData({{Field::FaceTrim, 20}})), ElementsAre());
    // A new way of trimming changes the face trim and asks for a body. The cover is not asked for
    // until the body is known.
    EXPECT_THAT(fields(finisher.switchEntryType(TrimEntry::Least)),
                ElementsAre(Field::FaceTrim, Field::BodyWidth, Field::BodyHeight));
    BookChanges changes;
    finisher.setData({{Field::Spine, 20}});
    EXPECT_EQ(finisher.resetPaperSize(PaperKind::Body, {L"A4", 595, 842}, changes), PaperFault::None);
    EXPECT_THAT(fields(changes), ElementsAre(Field::FaceTrim, Field::CoverWidth, Field::CoverHeight));
    // The cover goes around both sides and the spine. 595 has been corrected to the exact side of
    // an A4 before it is doubled.
    EXPECT_NEAR(changes.back().value, 2 * 595.276 + 20, 0.01);

    // What the caller has no use for comes again.
    finisher.registerdDelayedEmission(changes, true);
    // Nothing is set, so this report comes from the changes handed back above.
    EXPECT_THAT(fields(finisher.setData({})), ElementsAre(Field::FaceTrim));
    EXPECT_THAT(fields(finisher.requestPaper(PaperKind::Body)),
                ElementsAre(Field::BodyWidth, Field::BodyHeight));
    EXPECT_THAT(fields(finisher.emitpbData()),
                ElementsAre(Field::FaceTrim, Field::Spine, Field::CoverWidth, Field::CoverHeight));
}

TEST(PBFinisher, TakesCoversByName)
{
    PBFinisher finisher(Press());
    // There is no range for a cover while the body is not known.
    EXPECT_FALSE(finisher.getPaperRanges(PaperKind::Cover));
    EXPECT_EQ(finisher.getPreviousPaper(PaperKind::Cover).name, "A3.IMG-AREA.FullBleed");
    // The list is returned by reference, so the caller fills it with the papers that can be found
    // by name.
    finisher.getPaperVec(PaperKind::Cover) = {{L"Wrapper", 900, 1300}};
    BookChanges changes;
    // A name of two numbers is read as width and height. A negative one is refused as a size out
    // of range.
    EXPECT_EQ(finisher.setCoverPaper(L"650 -920", changes), PaperFault::OutOfRange);
    EXPECT_EQ(finisher.setCoverPaper(L"650 920", changes), PaperFault::None);
    EXPECT_EQ(finisher.getData(BookField::CoverWidth), 650);
    EXPECT_EQ(finisher.setCoverPaper(L"Wrapper", changes), PaperFault::None);
    // A cover that is taken becomes the previous paper, in place of the one named at the start.
    EXPECT_EQ(finisher.getPreviousPaper(PaperKind::Cover).name, "Wrapper");
}

TEST(PBFinisher, KnowsWhichFinishSizesThePapersAllow)
{
    PBFinisher finisher(Press());
    BookChanges changes;
    finisher.switchEntryType(TrimEntry::Least);
    EXPECT_EQ(finisher.resetPaperSize(PaperKind::Body, {L"", 842, 595}, changes), PaperFault::None);
    // The least trim is 14 at each end, so 842 leaves at most 814. A finish of 816 would leave 13
    // and is refused.
    EXPECT_TRUE(finisher.checkNewFinish(BookField::FinishWidth, 842 - 2 * 14));
    EXPECT_FALSE(finisher.checkNewFinish(BookField::FinishWidth, 842 - 2 * 13));

    // At its ends the body still has the proportions that the binder takes.
    const FinishRanges ranges = finisher.getFinishSizeRangeWithAspectRatio();
    // With the body height at 595 the width runs from 1.2 * 595 = 714 to 1.5 * 595 = 892.5, which
    // leaves 686 to 864.5 after two trims of 14.
    EXPECT_NEAR((ranges.width.low + 2 * 14) / 595, 1.2, 0.001);
    EXPECT_NEAR((ranges.width.high + 2 * 14) / 595, 1.5, 0.001);
    EXPECT_NEAR(842 / (ranges.height.low + 14), 1.5, 0.001);
    // The ratio would allow 842 / 1.2 = 701.7, but the paper range ends at 648. The face is cut
    // once, so 14 comes off once.
    EXPECT_NEAR(ranges.height.high, 648 - 14, 0.001) << "there is no higher body";
}

TEST(PBFinisher, CountsTheStepsOfAStart)
{
    PBFinisher finisher(Press());
    // The results run from 0 to 3 with the calls, whatever number is passed.
    EXPECT_EQ(finisher.initializeDone(0), 0);
    EXPECT_EQ(finisher.initializeDone(0), 1);
    EXPECT_EQ(finisher.initializeDone(2), 2);
    EXPECT_EQ(finisher.initializeDone(1), 3);
}

TEST(FinisherLimits, AreRepairedWhereTheyMakeNoSense)
{
    const LengthRange fallback{0, 1000};
    // An initial value below the range is moved to its low end, so 7 becomes 14. Ends in the wrong
    // order or a negative low end give up the whole range for the fallback.
    const struct {
        FinisherLimits::Length given;
        double low, initial, high;
    } rows[] = {
        {{14, 140, 18}, 14, 18, 140},
        {{14, 140, 7}, 14, 14, 140},
        {{140, 14, 18}, 0, 0, 1000},
        {{-5, 14, 18}, 0, 0, 1000},
    };
    for (const auto& row : rows) {
        const FinisherLimits::Length fixed = fixData(row.given, true, fallback);
        EXPECT_EQ(fixed.low, row.low);
        EXPECT_EQ(fixed.initial, row.initial);
        EXPECT_EQ(fixed.high, row.high);
        EXPECT_EQ(GetStartValue(fixed, StartValue::Initial), row.initial);
        EXPECT_EQ(GetStartValue(fixed, StartValue::Low), row.low);
    }
    FinisherLimits contradictory;
    // Low is 30 and high is 10. AreSound reports this and leaves the repair to fixData.
    contradictory.lengths.spine = {30, 10, 20};
    EXPECT_FALSE(contradictory.AreSound());
}

TEST(FinisherLimits, LeadFromTheFinishSizeToThePapers)
{
    const BookOf<double> lengths{10, 20, 30, 40, 800, 600};
    // Head and foot add 40 to the width of 800, and the face adds 20 to the height of 600.
    EXPECT_EQ(finishToPaper(lengths, PaperKind::Body, true).width, 840);
    EXPECT_EQ(finishToPaper(lengths, PaperKind::Body, true).height, 620);
    // Two bodies of 620 and a spine of 40. With false in the next line the cover is shorter by one
    // face trim of 20.
    EXPECT_EQ(finishToPaper(lengths, PaperKind::Cover, true).height, 1280);
    EXPECT_EQ(finishToPaper(lengths, PaperKind::Cover, false).height, 1260);

    const TrimmedBook book(Press());
    const auto getSide = [&book](PaperKind kind, PaperSide side, LengthChoice choice) {
        return finishToPaper(book, kind, true, side, choice);
    };
    // Here the lengths come from the limits: the least finish of 96 with two least trims of 14.
    EXPECT_NEAR(getSide(PaperKind::Body, PaperSide::Width, LengthChoice::Low), 96 + 2 * 14, 0.01);
    EXPECT_NEAR(getSide(PaperKind::Body, PaperSide::Height, LengthChoice::High), 4240 + 141.7, 0.01);
    // Both sides of the cover at their least, 98 with a face trim of 14, and the spine between
    // them.
    EXPECT_NEAR(getSide(PaperKind::Cover, PaperSide::Height, LengthChoice::Low),
                2 * (98 + 14) + book.Get(BookField::Spine), 0.01);
}

// Such a binder cuts only opposite the spine, off the front of the cover.
TEST(PBFinisher, LeavesHeadAndFootToOtherBinders)
{
    FinisherLimits limits = Press();
    limits.trimsCoverAndBody = false;
    PBFinisher finisher(limits);
    finisher.setData({{BookField::HeadTrim, 20}, {BookField::FaceTrim, 30}});
    finisher.switchEntryType(TrimEntry::ByValue);
    BookChanges changes;
    EXPECT_EQ(finisher.resetPaperSize(PaperKind::Body, {L"", 842, 595}, changes), PaperFault::None);
    // With no cut at head and foot, a cover 8 wider than the body would stay wider, so it is
    // refused.
    EXPECT_EQ(finisher.resetPaperSize(PaperKind::Cover, {L"", 850, 1200, true}, changes),
              PaperFault::OutOfRange);
    EXPECT_EQ(finisher.resetPaperSize(PaperKind::Cover, {L"", 842, 1200, true}, changes), PaperFault::None);
    // The 20 entered above has no effect, so the finished width is the whole width of the body.
    EXPECT_EQ(finisher.getData(BookField::HeadTrim), 0);
    EXPECT_EQ(finisher.getData(BookField::FinishWidth), 842);
    // The face trim of 30 does count: 595 - 30 = 565.
    EXPECT_EQ(finisher.getData(BookField::FinishHeight), 565);

    // Least trim fixes no width either.
    finisher.switchEntryType(TrimEntry::Least);
    EXPECT_EQ(finisher.resetPaperSize(PaperKind::Cover, {L"", 880, 1200, true}, changes), PaperFault::None);
}

TEST(PBFinisher, TakesAWiderCoverForAnUntrimmedBookWhereThePrinterDoes)
{
    FinisherLimits limits = Press();
    limits.largerCoverUntrimmed = true;
    PBFinisher finisher(limits);
    // Face trim alone leaves head and foot uncut, so nothing would take off the 38 by which the
    // cover is wider.
    finisher.setFaceTrimOnOff(true);
    BookChanges changes;
    for (const auto& [entry, fault] : {std::pair(TrimEntry::ByValue, PaperFault::OutOfRange),
                                       std::pair(TrimEntry::None, PaperFault::None)}) {
        // The body is handed in again after each switch, so the cover is judged by a body taken
        // under the new entry.
        finisher.switchEntryType(entry);
        EXPECT_EQ(finisher.resetPaperSize(PaperKind::Body, {L"", 842, 595}, changes), PaperFault::None);
        EXPECT_EQ(finisher.resetPaperSize(PaperKind::Cover, {L"", 880, 1250, true}, changes), fault);
    }
}
