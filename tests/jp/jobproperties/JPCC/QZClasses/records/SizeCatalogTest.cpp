/*
 * Checks two lookups: paper sizes from a catalog, and trays by number. The catalog tests share a
 * fixture whose six entries each differ in spelling, feed direction or flags, so that a single
 * entry decides a single rule. The tray tests use no fixture: one runs a static function over a
 * table, the other feeds tray data in and reads it back. Several checks pass in a variable with a
 * known value to see whether a failed lookup leaves it alone.
 */
#include "jp/jobproperties/JPCC/QZClasses/records/QZSizeCatalogInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZTrayInfo.h"
#include "tests/jp/core/PrintString.h"
#include "tests/jp/jobproperties/JPCC/QZClasses/ModelFixture.h"

#include <clocale>

namespace
{
KeyValues Size(const wchar_t* name, const wchar_t* dimension, const wchar_t* feed, const wchar_t* unpublished,
               const wchar_t* custom)
{
    return {{L"Name", name},
            {L"PaperDimension", dimension},
            {L"PaperFeedDirection", feed},
            {L"bUnpublish", unpublished},
            {L"bCustom", custom}};
}

class SizeCatalog : public testing::Test
{
protected:
    void SetUp() override
    {
        // The odd spellings are deliberate inputs. A4 has quotes around its values, Poster writes
        // its feed direction in lower case, and Secret has false in lower case where the published
        // sizes have False.
        m_catalog.SetSizeCatalogData({
            {L"A4", Size(L"A4 long", L"\"595.28 841.89\"", L"\"LongEdge\"", L"False", L"False")},
            {L"CustomUserPageSize0", Size(L"Own", L"500 700", L"LongEdge", L"False", L"True")},
            {L"Letter", Size(L"US Letter", L"612 792", L"ShortEdge", L"False", L"False")},
            {L"Poster", Size(L"Poster", L"700 900", L"longedge", L"False", L"True")},
            {L"SameAsPageSize", Size(L"As the page", L"", L"", L"False", L"False")},
            {L"Secret", Size(L"Secret", L"300 400", L"", L"false", L"False")},
        });
        // A3 is known from this list alone and not from the catalog, which IsValidValue has to
        // accept as well.
        m_catalog.SetPPDSizes({L"A3"});
    }

    QZSizeCatalogInfo m_catalog;
};
}  // namespace

TEST_F(SizeCatalog, OffersPublishedSizes)
{
    KeyValues sizes;
    m_catalog.GetPaperSizeKeysValuesFromSizeCatalog(sizes, true, true);
    // Six sizes less Secret, which counts as unpublished because its flag is not exactly False.
    // SameAsPageSize moves to the front of the list although it is fifth in the catalog.
    ASSERT_EQ(sizes.size(), 5u);
    EXPECT_EQ(sizes[0], KeyValue(L"SameAsPageSize", L"As the page"));
    EXPECT_EQ(sizes[1], KeyValue(L"A4", L"A4 long"));

    sizes.clear();
    m_catalog.GetPaperSizeKeysValuesFromSizeCatalog(sizes, false, false);
    EXPECT_EQ(sizes.size(), 5u);
    EXPECT_FALSE(m_catalog.IsPublished(L"Secret"));
}

TEST_F(SizeCatalog, TurnsWhatIsFedLongEdgeFirst)
{
    // LongEdge swaps the two numbers, after the quotes are stripped. Poster is not turned, since
    // longedge in lower case does not match, and an unknown size gives an empty text.
    EXPECT_EQ(m_catalog.GetPaperDimension(L"A4"), L"841.89 595.28");
    EXPECT_EQ(m_catalog.GetPaperDimension(L"Letter"), L"612 792");
    EXPECT_EQ(m_catalog.GetPaperDimension(L"Poster"), L"700 900");
    EXPECT_EQ(m_catalog.GetPaperDimension(L"Nothing"), L"");
}

TEST_F(SizeCatalog, DimensionsAreWrittenAsServersReadThem)
{
    // In this locale printf and its relatives write a decimal comma, which would turn 841.89 into
    // 841,89. The locale belongs to the whole process, so it is set back before the check.
    if (!std::setlocale(LC_NUMERIC, "de_DE.UTF-8")) GTEST_SKIP() << "no locale with a decimal comma";
    const String dimension = m_catalog.GetPaperDimension(L"A4");
    std::setlocale(LC_NUMERIC, "C");
    EXPECT_EQ(dimension, L"841.89 595.28");
}

TEST_F(SizeCatalog, KnowsCustomAndValidSizes)
{
    EXPECT_TRUE(m_catalog.IsCustom(L"Poster"));
    // A size that the catalog does not know counts as custom. CustomUserPageSize0 does not, even
    // though its own flag says True.
    EXPECT_TRUE(m_catalog.IsCustom(L"Nothing"));
    EXPECT_FALSE(m_catalog.IsCustom(L"A4"));
    EXPECT_FALSE(m_catalog.IsCustom(L"CustomUserPageSize0"));
    EXPECT_TRUE(m_catalog.IsValidValue(L"A3"));
    // Being unpublished hides a size from the offer but does not make it invalid.
    EXPECT_TRUE(m_catalog.IsValidValue(L"Secret"));
    EXPECT_FALSE(m_catalog.IsValidValue(L"Nothing"));
}

TEST_F(SizeCatalog, FindsTheSizeWithinThreePoints)
{
    String key;
    // Sizes come in hundredths of a point and are compared with the turned dimensions, so A4 is
    // 84189 by 59528 here. Letter is 61200 wide: 61499 is 299 away and matches, while 61500 is 300
    // away and does not. A failed search leaves the key as it was.
    EXPECT_EQ(m_catalog.GetPaperNameFromSize(84200, 59500, key), kOk);
    EXPECT_EQ(key, L"A4");
    EXPECT_EQ(m_catalog.GetPaperNameFromSize(61499, 79200, key), kOk);
    EXPECT_EQ(key, L"Letter");
    EXPECT_EQ(m_catalog.GetPaperNameFromSize(61500, 79200, key), kFailed);
    EXPECT_EQ(m_catalog.GetPaperNameFromSize(30000, 40000, key), kFailed);  // not published
    EXPECT_EQ(key, L"Letter");
}

TEST(Trays, AreShownByTheirPictures)
{
    struct Case {
        int engineTray;
        int level;
        int picture;
    };
    constexpr int kNone = -1;
    // The pictures fit eleven to a tray, one for each ten of the level: tray 15 at 100 gives 15 *
    // 11 + 10 + 1 = 176. Level 55, tray 16 and a -2 on one side alone have no picture, and the
    // variable then keeps its value.
    const Case cases[] = {
        {0, 0, 1},      {0, 100, 11},   {15, 100, 176}, {-2, -2, 177},
        {3, 55, kNone}, {16, 0, kNone}, {3, -2, kNone}, {-2, 0, kNone},
    };
    for (const Case& c : cases) {
        int picture = kNone;
        QZTrayInfo::GetTrayBitmapId(c.engineTray, c.level, picture);
        EXPECT_EQ(picture, c.picture) << c.engineTray << " at " << c.level;
    }
}

TEST(Trays, AnswerByTheirNumber)
{
    CTrayData upper{40, 12, L"TRAY12", L"Upper tray"};
    CTrayData manual{-1, -1, L"Manual", L"By hand"};
    QZTrayInfo trays;
    trays.SetData({{1, &upper}, {7, &manual}, {8, nullptr}});
    // Changed after SetData on purpose: the answers below must still be those of the data as it
    // was handed over.
    upper.m_strName = L"changed";

    wxString name;
    int number = 0;
    int level = 0;
    trays.GetTrayDisplayNameForPC(1, name);
    trays.GetEngineTrayNumberForPC(1, number);
    trays.GetTrayLevelForPC(1, level);
    EXPECT_EQ(name, "Upper tray");
    EXPECT_EQ(number, 12);
    EXPECT_EQ(level, 40);
    trays.GetEngineTrayNumberForPC(7, number);
    // The manual tray has -1 in its data but answers 0, whereas the null entry answers -2
    // throughout, as text for the name.
    EXPECT_EQ(number, 0);
    trays.GetTrayDisplayNameForPC(8, name);
    trays.GetEngineTrayNumberForPC(8, number);
    trays.GetTrayLevelForPC(8, level);
    EXPECT_EQ(name, "-2");
    EXPECT_EQ(number, -2);
    EXPECT_EQ(level, -2);
}
