// Which picture and which page numbers stand for what.
#include "jp/jobproperties/frame/booklet/pictures/CoverFaces.h"
#include "jp/jobproperties/frame/booklet/pictures/JPUIBMTrim.h"
#include "jp/jobproperties/frame/booklet/pictures/PictureNumbers.h"

#include <gtest/gtest.h>

namespace
{
// Checks, without opening a window, the functions that turn booklet settings into picture numbers,
// page labels and field names. The cases stand in tables of input and expected result, so a new
// case is usually one more row. For covers, MakeCover builds a CoverLook from an edge, a content
// and the printed faces, and Describe asks GetFaceLook for the six positions and joins the answers
// into one line that a row can spell out.
TEST(BookletPictureNumbers, EachOptionHasItsPicture)
{
    // The numbers run in blocks of five per edge: 11 to 15 for left, 16 to 20 for top, 21 to 25
    // for right. The cover flag tells 11 from 12 in the TwoUp options. NestSaddleL takes 13 and
    // NestSaddleT 18 with the opposite flag, which is the same place in the next block.
    const struct {
        const wchar_t* option;
        bool cover;
        int picture;
    } rows[] = {
        {L"TwoUp", false, 11},          {L"TwoUp", true, 12},          {L"TwoUpTop", false, 16},
        {L"TwoUpTop", true, 17},        {L"TwoUpRight", false, 21},    {L"TwoUpRight", true, 22},
        {L"NestSaddleL", true, 13},     {L"NestSaddleT", false, 18},   {L"NestSaddleR", false, 23},
        {L"Perfect", true, 14},         {L"PerfectTop", false, 19},    {L"PerfectRight", false, 24},
        {L"WrapCoverBookL", false, 15}, {L"WrapCoverBookT", true, 20}, {L"WrapCoverBookR", true, 25},
    };
    for (const auto& row : rows)
        EXPECT_EQ(GetTypePicture(*BookletType::Find(row.option), row.cover), row.picture)
            << String(row.option).utf8_string();
}

TEST(BookletPictureNumbers, GangUpFollowsTypeDuplexAndOrientation)
{
    // Setting the first member adds 6, as from 40 to 46. With the third member set the two edges
    // change places: LongEdge is 42 and then 44, ShortEdge 41 and then 45. The last three rows
    // hold other duplex values: TopTop counts as LongEdge in 42 but as ShortEdge in 51.
    const struct {
        GangUpForm form;
        int picture;
    } rows[] = {
        {{false, L"False", false}, 40}, {{false, L"ShortEdge", false}, 41}, {{false, L"LongEdge", false}, 42},
        {{false, L"False", true}, 43},  {{false, L"LongEdge", true}, 44},   {{false, L"ShortEdge", true}, 45},
        {{true, L"False", false}, 46},  {{true, L"ShortEdge", false}, 47},  {{true, L"LongEdge", false}, 48},
        {{true, L"False", true}, 49},   {{true, L"LongEdge", true}, 50},    {{true, L"ShortEdge", true}, 51},
        {{false, L" ", false}, 41},     {{false, L"TopTop", false}, 42},    {{true, L"TopTop", true}, 51},
    };
    for (const auto& row : rows)
        EXPECT_EQ(GetGangUpPicture(row.form), row.picture);
}

using Faces = std::vector<CoverFace>;
constexpr CoverFace OF = CoverFace::OutsideFront, OS = CoverFace::OutsideSpine, OB = CoverFace::OutsideBack,
                    IF = CoverFace::InsideFront, IB = CoverFace::InsideBack;

// A face that is not listed counts as not printed. canSwitch keeps its default, so a test about
// clicks has to fill it.
CoverLook MakeCover(BindingEdge edge, CoverContent content, const Faces& printed)
{
    CoverLook cover;
    cover.edge = edge;
    cover.hasSpine = true;
    cover.content = content;
    for (const CoverFace face : printed)
        cover.printed[static_cast<int>(face)] = true;
    return cover;
}

/// "N-1 N 1 | 2 - N-2": outside, then inside; "-" for a face that is not printed, "+" for one without a page.
std::string Describe(const CoverLook& cover)
{
    std::string text;
    for (const CoverSide side : {CoverSide::Outside, CoverSide::Inside}) {
        if (side == CoverSide::Inside) text += "| ";
        for (const CoverPlace place : {CoverPlace::First, CoverPlace::Spine, CoverPlace::Last}) {
            const FaceLook face = GetFaceLook(cover, side, place);
            text += (!face.printed ? "-" : face.page.empty() ? "+" : face.page.utf8_string()) + " ";
        }
    }
    text.pop_back();
    return text;
}

TEST(CoverFaces, ShowThePagesThatLandOnThem)
{
    const auto separate = CoverContent::Separate;
    // Front pages count up from 1 and back pages down from N, over the printed faces alone. A
    // printed spine takes N, which pushes the outside back to N-1 and the inside back to N-2; with
    // only the two back faces they are N and N-1. A right edge mirrors the order. A spread shows
    // page 1 outside even with no face listed, and pre-printed covers ignore the list.
    const struct {
        BindingEdge edge;
        CoverContent content;
        Faces printed;
        std::string pages;
    } rows[] = {
        {BindingEdge::Left, separate, {OF, OS, OB, IF, IB}, "N-1 N 1 | 2 - N-2"},
        {BindingEdge::Right, separate, {OF, OS, OB, IF, IB}, "1 N N-1 | N-2 - 2"},
        {BindingEdge::Top, separate, {OF, OS, OB, IF, IB}, "N-1 N 1 | 2 - N-2"},
        {BindingEdge::Right, separate, {OF, IF}, "1 - - | - - 2"},
        {BindingEdge::Left, separate, {IF, IB}, "- - - | 1 - N"},
        {BindingEdge::Left, separate, {OB, IB}, "N - - | - - N-1"},
        {BindingEdge::Left, separate, {OS, IB}, "- N - | - - N-1"},
        {BindingEdge::Left, separate, {}, "- - - | - - -"},
        {BindingEdge::Left, CoverContent::Spread, {}, "1 + 1 | - - -"},
        {BindingEdge::Left, CoverContent::Spread, {IF}, "1 + 1 | 2 + 2"},
        {BindingEdge::Left, CoverContent::PrePrinted, {OF}, "Insert + Insert | Insert + Insert"},
    };
    for (const auto& row : rows)
        EXPECT_EQ(Describe(MakeCover(row.edge, row.content, row.printed)), row.pages);
}

TEST(CoverFaces, AClickSwitchesTheFaceThatLiesThere)
{
    CoverLook cover = MakeCover(BindingEdge::Left, CoverContent::Separate, {});
    cover.canSwitch = {true, true, true, true, true, true};
    // Both lambdas look at cover anew on each call, so they see the changes made to it between the
    // expectations.
    const auto outer = [&] { return GetFaceLook(cover, CoverSide::Outside, CoverPlace::First); };
    const auto inner = [&] { return GetFaceLook(cover, CoverSide::Inside, CoverPlace::Last); };
    EXPECT_EQ(outer().face, OB);
    EXPECT_EQ(inner().face, IB);
    cover.edge = BindingEdge::Right;
    EXPECT_EQ(outer().face, OF);
    EXPECT_EQ(inner().face, IF);

    cover.edge = BindingEdge::Left;
    cover.content = CoverContent::Spread;
    EXPECT_FALSE(outer().live);
    EXPECT_TRUE(inner().live);
    EXPECT_EQ(inner().face, IF) << "it stands for the whole inside";
    cover.content = CoverContent::PrePrinted;
    EXPECT_FALSE(inner().live);
}

TEST(CoverFaces, SettingsNameTheirPages)
{
    // The page on the spine belongs to neither cover setting: with it printed, the back cover
    // reads N-2, N-1 instead of N-1, N.
    const struct {
        CoverContent content;
        Faces printed;
        const char *front, *back, *spread;
    } rows[] = {
        {CoverContent::Separate, {OF, IF, OB, IB}, "Page 1, 2", "Page N-1, N", ""},
        {CoverContent::Separate, {OF, OS, OB, IB}, "Page 1", "Page N-2, N-1", ""},
        {CoverContent::Separate, {IF, OS, IB}, "Page 1", "Page N-1", ""},
        {CoverContent::Separate, {OB}, "", "Page N", ""},
        {CoverContent::Spread, {}, "", "", "Page 1"},
        {CoverContent::Spread, {IF}, "", "", "Page 1, 2"},
        {CoverContent::PrePrinted, {OF, IF, OB, OS, IB}, "", "", ""},
    };
    for (const auto& row : rows) {
        const CoverLook cover = MakeCover(BindingEdge::Left, row.content, row.printed);
        EXPECT_EQ(GetFrontCoverPages(cover), row.front);
        EXPECT_EQ(GetBackCoverPages(cover), row.back);
        EXPECT_EQ(GetSpreadPages(cover), row.spread);
    }
}

TEST(TrimFields, AreNamedAsTheyLieInThePicture)
{
    // A binding at the top swaps the names of the two finish sizes, and a binding at the right
    // swaps head and foot.
    const std::pair<BindingEdge, const char*> rows[] = {
        {BindingEdge::Left, "Finish Width, Finish Height, Face Trim, Head Trim, Foot Trim, "},
        {BindingEdge::Right, "Finish Width, Finish Height, Face Trim, Foot Trim, Head Trim, "},
        {BindingEdge::Top, "Finish Height, Finish Width, Face Trim, Right Trim, Left Trim, "},
    };
    for (const auto& [edge, expected] : rows) {
        wxString names;
        // TrimShift ends the loop, so the five lengths must stay in front of it in the
        // enumeration.
        for (int field = 0; field < static_cast<int>(TrimField::TrimShift); ++field)
            names += GetTrimFieldName(static_cast<TrimField>(field), edge) + ", ";
        EXPECT_EQ(names, expected);
    }
}
}  // namespace
