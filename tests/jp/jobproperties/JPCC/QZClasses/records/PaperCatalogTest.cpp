/*
 * Checks two paper catalogs, one with a flat list of media and one with families of media in
 * several sizes, against a small printer description. ServerCatalog plays the server: its records
 * go through SetData, SetOptions turns them into options of *QZPCMID in the model, and
 * SetConstraints works out which of them conflict with other settings. The fixtures run these
 * steps in that order in Load, so a test that needs extra records adds them before calling it.
 * Tests then change current settings in the shared model and ask the catalog what is excluded.
 */
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZPaperCatalogFamilyInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZPaperCatalogInfo.h"
#include "tests/jp/core/PrintString.h"
#include "tests/jp/jobproperties/JPCC/QZClasses/ModelFixture.h"

#include <deque>

namespace
{
// The tests rely on several gaps and conflicts in this text. A0 is no page size here, so records
// with it do not fit the printer. Heavy media conflicts with 2Left, Tray2, Half and Solid, while
// fold Z conflicts with the size A3 alone. The medium -1 is the one option that exists before a
// catalog adds its own.
constexpr char kCatalogPrinter[] = R"(*PPD-Adobe: "4.3"
*OpenUI *QZPCMID/Paper catalog: PickOne
*DefaultQZPCMID: -1
*QZPCMID -1/None defined: ""
*CloseUI: *QZPCMID
*OpenUI *QZSizeName/Size: PickOne
*CloseUI: *QZSizeName
*OpenUI *PageSize/Page Size: PickOne
*%VYXFlags: "MediaKey"
*DefaultPageSize: Letter
*PageSize A4/A4: ""
*PageSize A3/A3: ""
*PageSize Letter/Letter: ""
*CloseUI: *PageSize
*PaperDimension A4/A4: "595.28 841.89"
*PaperDimension A3/A3: "841.89 1190.55"
*PaperDimension Letter/Letter: "612 792"
*%PaperFeedDirection A4: LongEdge
*%PaperFeedDirection A3: ShortEdge
*CustomPageSize True: ""
*ParamCustomPageSize Width: 1 points 283 936
*ParamCustomPageSize Height: 2 points 420 1382
*OpenUI *QZMediaType/Media type: PickOne
*%VYXFlags: "MediaKey"
*DefaultQZMediaType: Plain
*QZMediaType Plain/Plain: ""
*QZMediaType Heavy/Heavy: ""
*CloseUI: *QZMediaType
*OpenUI *QZMediaWeight/Weight: PickOne
*%VYXFlags: "MediaKey"
*DefaultQZMediaWeight: Light
*QZMediaWeight Light/Light: ""
*QZMediaWeight Solid/Solid: ""
*CloseUI: *QZMediaWeight
*OpenUI *QZStapler/Stapler: PickOne
*DefaultQZStapler: False
*QZStapler False/Off: ""
*QZStapler 2Left/Left: ""
*CloseUI: *QZStapler
*OpenUI *QZFold/Fold: PickOne
*DefaultQZFold: None
*QZFold None/Off: ""
*QZFold Z/Z: ""
*QZFold Half/Half: ""
*CloseUI: *QZFold
*OpenUI *QZBookCoverTray/Cover from: PickOne
*DefaultQZBookCoverTray: Tray1
*QZBookCoverTray Tray1/Tray 1: ""
*QZBookCoverTray Tray2/Tray 2: ""
*CloseUI: *QZBookCoverTray
*UIConstraints: *QZStapler 2Left *QZMediaType Heavy
*UIConstraints: *QZBookCoverTray Tray2 *QZMediaType Heavy
*UIConstraints: *QZFold Z *PageSize A3
*UIConstraints: *QZFold Half *QZMediaType Heavy
*UIConstraints: *QZMediaWeight Solid *QZMediaType Heavy
)";

Strings List(const String& text)
{
    // The escape character is switched off with 0, and empty pieces are kept: "Copy||80" gives
    // three strings, the middle one empty, which table rows with blank cells need.
    const wxArrayString items = wxSplit(text, '|', 0);
    return Strings(items.begin(), items.end());
}

/// "key=value|key=value"
KeyValues Pairs(const String& text)
{
    KeyValues pairs;
    if (text.empty()) return pairs;
    // Splits at the first equals sign. "PageSize=" gives a key with an empty value, and a lone "="
    // gives a pair that is empty on both sides.
    for (const String& pair : List(text))
        pairs.emplace_back(pair.BeforeFirst('='), pair.AfterFirst('='));
    return pairs;
}

/// The server's records.
class ServerCatalog
{
public:
    CPCData& Add(const wchar_t* id, const String& columns, const String& settings, bool inTray = false)
    {
        // Adding an id a second time makes the map point to the new record; the old one stays in
        // the deque without being handed out.
        CPCData& data = m_records.emplace_back();
        Fill(data, id, columns, settings, inTray);
        m_data[id] = &data;
        return data;
    }
    void AddSize(const wchar_t* family, const wchar_t* id, const String& columns, const String& settings,
                 bool inTray = false)
    {
        // The map holds pointers to const, so the writable record is found by comparing addresses
        // in the deque. The family must have been added before its sizes.
        for (CPCData& record : m_records)
            if (&record == m_data[family]) Fill(record.m_mapFamilies[id], id, columns, settings, inTray);
    }
    const std::map<String, const CPCData*>& Data() const { return m_data; }

private:
    static void Fill(CPCFamilyData& data, const wchar_t* id, const String& columns, const String& settings,
                     bool inTray)
    {
        // This name differs on purpose from the DescriptiveName column: record 10 is "Medium 10"
        // here but "Copy" in its column, so a test can tell which of the two a call returns.
        data.m_strName = String(L"Medium ") + id;
        data.m_bInTray = inTray;
        data.m_vecPPDKeyValues = Pairs(settings);
        for (const KeyValue& column : Pairs(columns))
            data.m_mapColumnValues[column.key] = column;
    }

    // A deque, because adding at its end leaves existing elements where they are. The pointers in
    // m_data and the references returned by Add would dangle if a vector had to grow.
    std::deque<CPCData> m_records;
    std::map<String, const CPCData*> m_data;
};

Strings OptionKeys(const QZControlInfo& model, const wchar_t* keyword)
{
    Strings keys;
    model.GetControlOptionKeys(keyword, keys);
    return keys;
}

String SizeOf(const QZPaperCatalogBase& catalog, const wchar_t* item, bool* custom = nullptr,
              const wchar_t* medium = L"")
{
    // The question mark is still there afterwards if the catalog finds no size and leaves the
    // string alone.
    String size = L"?";
    catalog.GetItemPageSize(item, size, custom, medium);
    return size;
}

class PaperCatalog : public testing::Test
{
protected:
    /// 10: A4 plain; 100: A3 heavy, in a tray; 9: custom size.
    void Load()
    {
        // Keys may come with or without the leading star, and both forms are mixed here. The
        // catalog returns them with the star.
        m_server.Add(L"10", L"DescriptiveName=Copy|Weight=80", L"PageSize=A4|*QZMediaType=Plain");
        m_server.Add(L"9", L"DescriptiveName=Banner|Dimension=800 600|InternalFeedDirection=SEF",
                     L"PageSize=CustomPageSize0|CustomPageSize=800 600|QZMediaType=Plain");
        m_server.Add(L"100", L"DescriptiveName=Board|mediacolorname=Red|MediaSetCount=5 sheets|TrayNo=3,4",
                     L"PageSize=A3|QZMediaType=Heavy", true);
        m_catalog.SetHeaders(Pairs(L"DescriptiveName=Name|Dimension=Size|Weight=g"));
        m_catalog.SetData(m_server.Data());
        m_catalog.SetOptions();
        m_catalog.SetConstraints();
    }

    // The catalog is built on the raw model pointer, so the model is declared first: it exists
    // before the catalog and is destroyed after it. The server's records outlive the catalog for
    // the same reason.
    std::unique_ptr<QZControlInfo> m_model = LoadModel(kCatalogPrinter);
    ServerCatalog m_server;
    QZPaperCatalogInfo m_catalog{m_model.get()};
};

class FamilyCatalog : public testing::Test
{
protected:
    /// Board in A4 and A3 and in a size of its own, copy paper in A4.
    void Load()
    {
        // The family record has settings of its own besides those of its sizes. The id 10 is used
        // twice, for a size of this family and for the copy paper family below, so a lookup must
        // know which kind it means.
        m_server.Add(L"2", L"DescriptiveName=Board|InternalFeedDirection=",
                     L"PageSize=A4|QZMediaType=Heavy|QZSizeName=A4");
        m_server.AddSize(L"2", L"10", L"DescriptiveName=Board A4",
                         L"PageSize=A4|QZMediaType=Heavy|QZSizeName=A4");
        m_server.AddSize(L"2", L"9", L"DescriptiveName=Board A3|TrayNo=2",
                         L"PageSize=A3|QZMediaType=Heavy|QZSizeName=A3", true);
        m_server.AddSize(L"2", L"8", L"DescriptiveName=Board own|Dimension=800 600|InternalFeedDirection=SEF",
                         L"QZSizeName=custom_size_overide|PageSize=CustomPageSize0|CustomPageSize=800 600|"
                         L"QZMediaType=Heavy");
        // Without a DescriptiveName this entry is left out: it gets no row, no family can be found
        // for it, and asking for its settings fails.
        m_server.AddSize(L"2", L"7", L"", L"PageSize=A4");
        m_server.Add(L"10", L"DescriptiveName=Copy", L"PageSize=A4|QZMediaType=Plain|QZSizeName=A4");
        m_server.AddSize(L"10", L"20", L"DescriptiveName=Copy A4", L"PageSize=A4|QZMediaType=Plain");
        m_catalog.SetHeaders(Pairs(L"DescriptiveName=Name|Dimension=Size"));
        m_catalog.SetData(m_server.Data());
        m_catalog.SetOptions();
        m_catalog.SetConstraints(nullptr, nullptr);
    }

    std::unique_ptr<QZControlInfo> m_model = LoadModel(kCatalogPrinter);
    ServerCatalog m_server;
    QZPaperCatalogFamilyInfo m_catalog{m_model.get()};
};
}  // namespace

TEST(PaperCatalogBase, AnswersForACatalogThatLacksTheOperation)
{
    // The base class can be created by itself. Its answers are the neutral ones a caller must
    // expect: -1 for counts and indexes, an empty list of headers and kFailed.
    const QZPaperCatalogBase base;
    EXPECT_EQ(base.GetNumberItems(), -1);
    EXPECT_EQ(base.GetItemIndex(L"1"), -1);
    EXPECT_EQ(base.GetMediaKey(), L"*QZPCMID");
    EXPECT_TRUE(base.GetHeaders().empty());
    KeyValues values;
    EXPECT_EQ(base.GetPPDValuesForSizeName(L"1", L"A4", values), kFailed);
}

TEST_F(PaperCatalog, EntriesAreOptionsInOrderOfTheirText)
{
    m_server.Add(L"-1", L"DescriptiveName=Not to be chosen", L"PageSize=A4");
    m_server.Add(L"50", L"", L"PageSize=A4");
    m_server.Add(L"51", L"DescriptiveName=Not for this printer", L"PageSize=A0");
    m_server.Add(L"52", L"DescriptiveName=Any size", L"PageSize=|QZMediaType=Plain");
    Load();
    // The ids sort as text, so 100 comes before 52 and 9 comes last, with -1 from the printer text
    // in front. Record 50 is missing because it has no DescriptiveName and 51 because the printer
    // lacks A0. Record 52 stays, since an empty page size rules nothing out.
    EXPECT_EQ(OptionKeys(*m_model, Key::QZPCMID), List(L"-1|10|100|52|9"));
    String name;
    // The server also sent a record -1, but the printer's own option keeps its name.
    m_model->GetControlOptionName(Key::QZPCMID, L"-1", name);
    EXPECT_EQ(name, L"None defined");
    m_model->GetControlOptionName(Key::QZPCMID, L"100", name);
    EXPECT_EQ(name, L"Board");

    KeyValues values;
    EXPECT_EQ(m_catalog.GetItemPPDvalues(L"52", values), kOk);
    // The empty page size is left out of the settings instead of being passed on as an empty
    // value.
    EXPECT_EQ(values, Pairs(L"*QZMediaType=Plain"));
}

TEST_F(PaperCatalog, ColumnsOfAnEntry)
{
    Load();
    String value = L"kept";
    // Column names are matched without regard to case: "weight" finds "Weight".
    EXPECT_EQ(m_catalog.GetItemValue(L"10", L"weight", value), kOk);
    EXPECT_EQ(value, L"80");
    EXPECT_EQ(m_catalog.GetItemColor(L"100", value), kOk);
    EXPECT_EQ(value, L"Red");
    EXPECT_EQ(m_catalog.GetItemColor(L"10", value), kFailed);
    // A failed lookup returns kFailed and does not touch the output, so the colour found for 100
    // is still in the string below.
    EXPECT_EQ(m_catalog.GetItemValue(L"11", L"Weight", value), kFailed);
    EXPECT_EQ(value, L"Red");
    EXPECT_EQ(m_catalog.GetName(L"11"), L"-1");
    EXPECT_EQ(m_catalog.GetName(L"10"), L"Medium 10");

    int number = -1;
    // Numbers are read from the start of the text: "5 sheets" counts as 5, and of the trays "3,4"
    // the first is taken.
    EXPECT_TRUE(m_catalog.GetItemMediaSetCount(L"100", number));
    EXPECT_EQ(number, 5);
    EXPECT_FALSE(m_catalog.GetItemMediaSetCount(L"10", number));
    m_catalog.GetPCTrayNo(L"100", number);
    EXPECT_EQ(number, 3);
    EXPECT_TRUE(m_catalog.IsItemInTray(L"100"));
    EXPECT_FALSE(m_catalog.IsItemInTray(L"10"));

    // The first entry for an id wins, so 100 keeps 34 and not 35. An id that is not in the catalog
    // is passed over.
    m_catalog.UpdateTrayBitmapId({{L"100", L"34"}, {L"100", L"35"}, {L"11", L"1"}});
    EXPECT_EQ(m_catalog.GetPCTrayBitmapId(L"100"), 34);
    EXPECT_EQ(m_catalog.GetPCTrayBitmapId(L"10"), -1);
}

TEST_F(PaperCatalog, SizesFollowTheFeedDirectionAndThePrinter)
{
    struct Case {
        const wchar_t* size;
        const wchar_t* feed;
        const wchar_t* expected;
    };
    // The printer takes 283 to 936 by 420 to 1382 points.
    const Case cases[] = {
        {L"800 600", L"SEF", L"600.00 800.00"},   {L"800 600", L"", L"800.00 600.00"},
        {L"800 600", L"lef", L"800.00 600.00"},   {L"600 800", L"LEF", L"800.00 600.00"},
        {L"281 500", L"SEF", L"283.00 500.00"},   {L"279 500", L"SEF", L"500.00 279.00"},
        {L"500 1385", L"SEF", L"500.00 1382.00"}, {L"500 1386", L"SEF", L"1386.00 500.00"},
    };
    // With SEF the shorter side becomes the width, otherwise the longer one. A side slightly
    // outside the printer's range is pulled to the limit: 281 becomes 283 and 1385 becomes 1382.
    // At 4 points outside, as with 279 or 1386, the sides are swapped instead and keep their
    // values.
    for (const Case& c : cases) {
        SCOPED_TRACE(wxString(c.size).utf8_string());
        ServerCatalog server;
        server.Add(L"1", String(L"DescriptiveName=x|InternalFeedDirection=") + c.feed,
                   String(L"PageSize=CustomPageSize0|CustomPageSize=") + c.size);
        QZPaperCatalogInfo catalog(m_model.get());
        // The size can be asked for without SetOptions, as it is worked out from the record and
        // the printer's limits.
        catalog.SetData(server.Data());
        bool custom = false;
        EXPECT_EQ(SizeOf(catalog, L"1", &custom), c.expected);
        EXPECT_TRUE(custom);
    }

    Load();
    // Starts as true so that the check below shows the call really writes false for a standard
    // size.
    bool custom = true;
    EXPECT_EQ(SizeOf(m_catalog, L"10", &custom), L"595.28 841.89");
    EXPECT_FALSE(custom);
    EXPECT_EQ(SizeOf(m_catalog, L"11"), L"?");
    // The answer follows the PaperFeedDirection lines of the printer text: A4 is LongEdge, A3 is
    // ShortEdge.
    EXPECT_TRUE(m_catalog.IsLongEdgeFeed(m_catalog.GetItemIndex(L"10"), L""));
    EXPECT_FALSE(m_catalog.IsLongEdgeFeed(m_catalog.GetItemIndex(L"100"), L""));
}

TEST_F(PaperCatalog, TableNamesCustomSizes)
{
    Load();
    std::vector<Strings> rows;
    m_catalog.GetPaperCatalogDataRows(rows);
    ASSERT_EQ(rows.size(), 3u);
    // Each row has one cell per header, in header order, with an empty string where nothing
    // applies. A4 leaves the size cell blank, while the banner shows its custom size after the
    // sides were turned for SEF.
    EXPECT_EQ(rows[0], List(L"Copy||80"));
    EXPECT_EQ(rows[2], List(L"Banner|600.00 x 800.00 Points|"));
}

TEST_F(PaperCatalog, SortingStartsFromTheCatalogEachTime)
{
    Load();
    // The numbers are positions in the catalog's own order 10, 100, 9. So 2 puts 9 first, 0 and 1
    // add 10 and 100, and the repeated 2 is ignored. The next call uses the same positions, not
    // those of the sorted list.
    m_catalog.UpdateSortItems({2, 0, 2, 1});
    EXPECT_TRUE(m_catalog.IsSorted());
    EXPECT_EQ(OptionKeys(*m_model, Key::QZPCMID), List(L"-1|9|10|100"));
    m_catalog.UpdateSortItems({0, 1, 2});
    EXPECT_EQ(OptionKeys(*m_model, Key::QZPCMID), List(L"-1|10|100|9"));
    m_catalog.SetOptions();
    EXPECT_FALSE(m_catalog.IsSorted());
}

TEST_F(PaperCatalog, OtherSettingsExcludeEntries)
{
    Load();
    // GetItemIndex counts catalog entries, but IsItemConstrained counts options, where position 0
    // is -1. Hence the added 1 here and the subtraction further down.
    const int board = m_catalog.GetItemIndex(L"100") + 1;
    for (bool dynamic : {false, true}) {
        // Both ways of working out conflicts must give the same answers, so each round starts by
        // setting the two controls back to values that exclude nothing.
        m_catalog.SetDynamicConstraint(dynamic);
        m_model->SetControlCurrentSetting(Key::QZStapler, L"False");
        m_model->SetControlCurrentSetting(Key::QZFold, L"None");
        EXPECT_FALSE(m_catalog.IsItemConstrained(board));
        m_model->SetControlCurrentSetting(Key::QZStapler, L"2Left");
        EXPECT_TRUE(m_catalog.IsItemConstrained(board));
        EXPECT_FALSE(m_catalog.IsItemConstrained(1));
        EXPECT_FALSE(m_catalog.IsItemConstrained(0));
    }

    // What excludes a page size can be switched off; what excludes the medium stays.
    m_catalog.SetDynamicConstraint(false);
    m_catalog.DisablePaperConstraints(true);
    EXPECT_TRUE(m_catalog.IsItemConstrained(board));
    m_model->SetControlCurrentSetting(Key::QZStapler, L"False");
    m_model->SetControlCurrentSetting(Key::QZFold, L"Half");
    EXPECT_TRUE(m_catalog.IsItemConstrained(board)) << "one setting can exclude sizes and media";
    // Fold Z conflicts with A3 and not with the medium, so it stops counting while paper
    // constraints are disabled and counts again afterwards.
    m_model->SetControlCurrentSetting(Key::QZFold, L"Z");
    EXPECT_FALSE(m_catalog.IsItemConstrained(board));
    m_catalog.DisablePaperConstraints(false);
    EXPECT_TRUE(m_catalog.IsItemConstrained(board));

    m_model->SetControlCurrentSetting(Key::QZFold, L"None");
    m_model->SetControlCurrentSetting(Key::QZBookCoverTray, L"Tray2");
    EXPECT_FALSE(m_catalog.IsItemConstrained(board)) << "the cover has a medium of its own";

    KeyValues excluding;
    KeyValues excludingSize;
    // Lists the settings that would exclude the entry, not those selected now: the fold is None at
    // this point, yet Z is reported.
    m_catalog.GetItemConstraintInfo(board - 1, excluding, excludingSize);
    EXPECT_EQ(excludingSize, Pairs(L"*QZFold=Z"));
    EXPECT_LT(0u, excluding.size());
    // Weight Solid conflicts with Heavy in the printer text, but it describes the medium itself
    // and is therefore not reported as something that excludes it.
    for (const KeyValue& setting : excluding)
        EXPECT_NE(setting.key, Key::QZMediaWeight);
}

TEST_F(PaperCatalog, AnImpossibleSizeBlocksItself)
{
    m_server.Add(L"77", L"DescriptiveName=Stamp", L"PageSize=CustomPageSize0|CustomPageSize=50 60");
    Load();
    // At 50 by 60 points the size is far below the printer's minimum of 283 by 420, so no other
    // setting is needed to exclude it.
    EXPECT_TRUE(m_catalog.IsItemConstrained(m_catalog.GetItemIndex(L"77") + 1));
    EXPECT_FALSE(m_catalog.IsItemConstrained(m_catalog.GetItemIndex(L"9") + 1));

    m_catalog.SetOptions();
    int asked = 0;
    // The callback receives the context pointer and returns false to stop the work. It returns
    // true at counts 1 and 2 and false at 3, and it is not called again. After SetOptions and the
    // early stop, entry 77 no longer counts as excluded.
    m_catalog.SetConstraints([](void* count) { return ++*static_cast<int*>(count) < 3; }, &asked);
    EXPECT_EQ(asked, 3);
    EXPECT_FALSE(m_catalog.IsItemConstrained(m_catalog.GetItemIndex(L"77") + 1));
}

TEST_F(PaperCatalog, MediaKeys)
{
    Load();
    // With an empty id the printer's MediaKey flag decides, so the weight counts although no entry
    // sets it. With an id, the entry itself must set the key.
    EXPECT_TRUE(m_catalog.IsMediaKey(Key::QZMediaWeight, L""));
    EXPECT_FALSE(m_catalog.IsMediaKey(Key::QZMediaWeight, L"10"));
    EXPECT_TRUE(m_catalog.IsMediaKey(Key::QZMediaType, L"10"));
    EXPECT_FALSE(m_catalog.IsMediaKey(Key::QZStapler, L""));
}

TEST_F(FamilyCatalog, FamiliesAreOptionsAndEntriesAreRows)
{
    Load();
    EXPECT_EQ(OptionKeys(*m_model, Key::QZPCMID), List(L"-1|10|2"));
    std::vector<Strings> rows;
    m_catalog.GetPaperCatalogDataRows(rows);
    ASSERT_EQ(rows.size(), 4u);
    // Rows follow the families in text order, 10 before 2, and within family 2 the entries 10, 8
    // and 9. That makes Board A3, which is entry 9, row 3.
    EXPECT_EQ(rows[0][0], L"Copy A4");
    EXPECT_EQ(rows[1][0], L"Board A4");
    EXPECT_EQ(rows[2], List(L"Board own|600.00 x 800.00 Points"));
    EXPECT_EQ(m_catalog.GetFamilyItemKey(3), L"9");
    EXPECT_EQ(m_catalog.GetFamilyItemKey(4), L"");

    EXPECT_EQ(m_catalog.GetFamilyItemIndex(L"9"), 3);
    EXPECT_EQ(m_catalog.GetFamilyItemIndex(L"2"), 1);
    EXPECT_EQ(m_catalog.GetFamilyItemIndex(L"-1"), -1);
    String family = L"kept";
    m_catalog.GetPCFMIdFromPCMId(L"7", family);
    EXPECT_EQ(family, L"kept");
    m_catalog.GetPCFMIdFromPCMId(L"9", family);
    EXPECT_EQ(family, L"2");

    int tray = -1;
    // The family record names no tray; the number comes from its entry 9.
    m_catalog.GetPCTrayNo(L"2", tray);
    EXPECT_EQ(tray, 2);
    EXPECT_TRUE(m_catalog.IsFamilyItemInTray(L"9"));
    EXPECT_FALSE(m_catalog.IsFamilyItemInTray(L"10"));
}

TEST_F(FamilyCatalog, AFamilyThatThePrinterCannotTakeGoesWithItsEntries)
{
    m_server.Add(L"3", L"DescriptiveName=x", L"PageSize=A0");
    m_server.AddSize(L"3", L"30", L"DescriptiveName=x", L"PageSize=A4");
    m_server.Add(L"4", L"DescriptiveName=x", L"PageSize=A4");
    m_server.AddSize(L"4", L"40", L"DescriptiveName=x", L"PageSize=A0");
    Load();
    // Family 3 is dropped for its own size A0, and its entry 30 goes too although A4 would fit.
    // Family 4 fits and stays as an option, but loses entry 40.
    EXPECT_EQ(OptionKeys(*m_model, Key::QZPCMID), List(L"-1|10|2|4"));
    EXPECT_EQ(m_catalog.GetFamilyItemIndex(L"30"), -1);
    EXPECT_EQ(m_catalog.GetFamilyItemIndex(L"40"), -1);
}

TEST_F(FamilyCatalog, RowsSortFamilies)
{
    Load();
    // These are row numbers, and a family takes the place of its first row. Row 2 belongs to
    // family 2, row 0 to family 10, the next two repeat family 2, and 99 lies beyond the table and
    // is ignored.
    m_catalog.UpdateSortItems({2, 0, 1, 3, 99});
    EXPECT_EQ(OptionKeys(*m_model, Key::QZPCMID), List(L"-1|2|10"));
    m_catalog.UpdateSortItems({});
    EXPECT_TRUE(m_catalog.IsSorted());
    EXPECT_EQ(OptionKeys(*m_model, Key::QZPCMID), List(L"-1"));
    m_catalog.SetOptions();
    EXPECT_EQ(OptionKeys(*m_model, Key::QZPCMID), List(L"-1|10|2"));
}

TEST_F(FamilyCatalog, AnEntrySetsWhatItsFamilySetsInItsSize)
{
    Load();
    KeyValues values;
    ASSERT_EQ(m_catalog.GetItemPPDvalues(L"9", values), kOk);
    // The size name is taken from entry 9, while the page size remains the family's A4.
    EXPECT_EQ(values, Pairs(L"*PageSize=A4|*QZMediaType=Heavy|*QZSizeName=A3"));
    EXPECT_EQ(m_catalog.GetItemPPDvalues(L"7", values), kFailed);

    ASSERT_EQ(m_catalog.GetPPDValuesForPCMId(L"8", values, true), kOk);
    // Here the custom size of entry 8 itself is returned, turned from 800 600 to 600 800 for SEF,
    // and the size name moves to the end.
    EXPECT_EQ(values, Pairs(L"*PageSize=CustomPageSize0|*CustomPageSize=600.00 "
                            L"800.00|*QZMediaType=Heavy|*QZSizeName=custom_size_overide"));
    EXPECT_EQ(SizeOf(m_catalog, L"2", nullptr, L"9"), L"841.89 1190.55");
    EXPECT_EQ(SizeOf(m_catalog, L"2"), L"595.28 841.89");
    KeyValues sizes;
    EXPECT_EQ(m_catalog.GetItemsPageSize(L"2", sizes), kOk);
    EXPECT_EQ(sizes, Pairs(L"10=595.28 841.89|8=600.00 800.00|9=841.89 1190.55"));
}

TEST_F(FamilyCatalog, OtherPageSizesBecomeThePageSize)
{
    const auto convert = [this](const wchar_t* settings) {
        KeyValues values = Pairs(settings);
        m_catalog.ConvertPPDValues(values);
        return values;
    };
    // The print size wins over the other two sizes, and the custom dimensions go because Letter
    // needs none. A user page size without a page size entry to replace, as in the next check, is
    // simply removed.
    EXPECT_EQ(convert(L"*QZUserPageSize=A3|*PageSize=A4|*CustomPageSize=600 800|*QZPrintSize=Letter"),
              Pairs(L"*PageSize=Letter"));
    EXPECT_EQ(convert(L"*QZUserPageSize=A3"), KeyValues());
    const KeyValues custom = Pairs(L"*PageSize=CustomPageSize0|*CustomPageSize=600 800");
    EXPECT_EQ(convert(L"*PageSize=CustomPageSize0|*CustomPageSize=600 800|*QZPrintSize=CustomPrintSize"),
              custom);
    // The user page size replaces A4, and its dimensions move to the page size key along with it.
    EXPECT_EQ(convert(L"*QZUserPageSize=CustomUserPageSize0|*CustomUserPageSize=600 800|*PageSize=A4"),
              custom);

    // A custom size still follows the feed direction.
    m_server.Add(L"6", L"DescriptiveName=x|InternalFeedDirection=SEF",
                 L"PageSize=CustomPageSize0|CustomPageSize=800 600|QZPrintSize=CustomPageSize0");
    Load();
    KeyValues values;
    ASSERT_EQ(m_catalog.GetItemPPDvalues(L"6", values), kOk);
    EXPECT_EQ(StrUtl::GetValue(values, Key::CustomPageSize), L"600.00 800.00");
}

TEST_F(FamilyCatalog, AnEntryIsFoundByTheSizeItPrints)
{
    m_server.Add(L"5", L"DescriptiveName=x", L"PageSize=A4");
    m_server.AddSize(L"5", L"50", L"DescriptiveName=x", L"PageSize=A4|QZPrintSize=A3|QZSizeName=A3");
    Load();
    const VYXRANGE any(0, 200000);
    // Entry 50 has page size A4 but print size A3. The search goes by the print size, so A3 is
    // found and A4 is not.
    EXPECT_TRUE(m_catalog.HasSetting(L"5", {Key::PageSize, L"A3"}, false, any, any, false, L""));
    EXPECT_FALSE(m_catalog.HasSetting(L"5", {Key::PageSize, L"A4"}, false, any, any, false, L""));

    m_model->SetControlCurrentSetting(Key::QZFold, L"Z");
    EXPECT_TRUE(m_catalog.IsItemConstrained(L"50"));
    Strings names;
    String selected = L"none";
    // Fold Z excludes the A3 entry, so it is not offered. It is listed all the same when the last
    // argument names its size, as the second call shows.
    m_catalog.GetSizeNameOptionsForSelectedPCFamily(L"5", names, selected, L"A4");
    EXPECT_TRUE(names.empty());
    m_catalog.GetSizeNameOptionsForSelectedPCFamily(L"5", names, selected, L"A3");
    EXPECT_EQ(names, List(L"A3"));
}

TEST_F(FamilyCatalog, SizeNamesLeadToEntriesAndBack)
{
    Load();
    Strings names;
    String selected;
    m_catalog.GetSizeNameOptionsForSelectedPCFamily(L"2", names, selected, L"");
    // The names follow the entry order 10, 8, 9, and the size name custom_size_overide is shown as
    // Custom. With no size asked for, A4 is selected.
    EXPECT_EQ(names, List(L"A4|Custom|A3"));
    EXPECT_EQ(selected, L"A4");

    String medium;
    m_catalog.GetPCMidFromSizeName(L"2", L"A3", medium);
    EXPECT_EQ(medium, L"9");
    // The family has no A5, so the output keeps the 9 from the call before. An unknown family, in
    // contrast, yields -1.
    m_catalog.GetPCMidFromSizeName(L"2", L"A5", medium);
    EXPECT_EQ(medium, L"9");
    m_catalog.GetPCMidFromSizeName(L"none", L"custom_size_overide", medium);
    EXPECT_EQ(medium, L"-1");
    String name;
    m_catalog.GetSizeNameFromPCMId(L"2", L"9", name);
    EXPECT_EQ(name, L"A3");

    KeyValues values;
    EXPECT_EQ(m_catalog.GetPPDValuesForSizeName(L"2", L"A3", values), kOk);
    // The entry's own A3 is returned here, not the family's page size, and the size name used for
    // the search is left out.
    EXPECT_EQ(values, Pairs(L"*PageSize=A3|*QZMediaType=Heavy"));
    EXPECT_EQ(m_catalog.GetPPDValuesForSizeName(L"2", L"A5", values), kFailed);
    EXPECT_EQ(values.size(), 2u);
}

TEST_F(FamilyCatalog, FindsEntriesThatFit)
{
    Load();
    const VYXRANGE any(0, 200000);
    const VYXRANGE narrow(0, 60000);
    const KeyValue a3(Key::PageSize, L"A3");
    EXPECT_TRUE(m_catalog.HasSetting(L"2", a3, false, any, any, false, L""));
    EXPECT_TRUE(m_catalog.HasSetting(L"2", a3, false, any, any, true, L""));
    // The ranges must admit the entry as well: the same A3 that passes with the wide range is
    // turned down with the narrow one.
    EXPECT_FALSE(m_catalog.HasSetting(L"2", a3, false, narrow, narrow, true, L""));
    // The last argument limits the search to one entry, and entry 10 is A4.
    EXPECT_FALSE(m_catalog.HasSetting(L"2", a3, false, any, any, false, L"10"));
    EXPECT_FALSE(m_catalog.HasSetting(L"10", a3, false, any, any, false, L""));

    // The same size, written in another unit's precision.
    EXPECT_TRUE(m_catalog.HasSetting(L"2", {Key::PageSize, L"600.00 800.00"}, true, any, any, false, L""));
    // Custom sizes match within a small tolerance: 0.01 off is accepted, 1.50 off in the next
    // check is not.
    EXPECT_TRUE(m_catalog.HasSetting(L"2", {Key::PageSize, L"599.99 800.01"}, true, any, any, false, L"8"));
    EXPECT_FALSE(m_catalog.HasSetting(L"2", {Key::PageSize, L"601.50 800.00"}, true, any, any, false, L""));

    Strings names;
    m_catalog.GetSizeNameOptionsWithSetting(L"2", a3, false, any, any, true, names);
    // Names are added to the list, not put in its place, so it holds the results of both calls
    // until it is cleared.
    m_catalog.GetSizeNameOptionsWithSetting(L"2", {Key::PageSize, L"600 800"}, true, any, any, false, names);
    EXPECT_EQ(names, List(L"A3|custom_size_overide"));
    names.clear();
    // An empty page size sets no condition, so the three named entries of the family are returned.
    m_catalog.GetSizeNameOptionsWithSetting(L"2", {Key::PageSize, L""}, false, any, any, true, names);
    EXPECT_EQ(names.size(), 3u);
}

TEST_F(FamilyCatalog, OtherSettingsExcludeFamiliesAndEntries)
{
    Load();
    // The overload with a number takes the option position of a family, the one with a string the
    // id of an entry.
    const int board = m_catalog.GetItemIndex(L"2");
    EXPECT_FALSE(m_catalog.IsItemConstrained(board + 1));
    EXPECT_FALSE(m_catalog.IsItemConstrained(L"9"));
    EXPECT_FALSE(m_catalog.IsItemsConstrainedWithTab(board));

    m_model->SetControlCurrentSetting(Key::QZFold, L"Z");
    EXPECT_TRUE(m_catalog.IsItemConstrained(L"9"));
    EXPECT_FALSE(m_catalog.IsItemConstrained(L"10"));
    // Fold Z excludes entry 9 for its A3, but the family is judged by its own A4 and stays
    // available.
    EXPECT_FALSE(m_catalog.IsItemConstrained(board + 1));

    m_model->SetControlCurrentSetting(Key::QZStapler, L"2Left");
    EXPECT_TRUE(m_catalog.IsItemConstrained(board + 1));
    EXPECT_TRUE(m_catalog.IsItemsConstrainedWithTab(-1));
    EXPECT_FALSE(m_catalog.IsItemConstrained(L"unknown"));
}

TEST_F(FamilyCatalog, BeforeTheServersDataOnlyTheKeywordsAreKnown)
{
    KeyValues keys;
    // The call fails without server data but still fills in the size name keyword. Once SetPPDKeys
    // has supplied more, they follow it with a star added where it was missing, and the size name
    // is not repeated.
    EXPECT_EQ(m_catalog.GetMediaKeysRelatedToPC(keys), kFailed);
    EXPECT_EQ(keys, Pairs(L"*QZSizeName="));
    m_catalog.SetPPDKeys({L"QZMediaType", L"*PageSize"});
    EXPECT_EQ(m_catalog.GetMediaKeysRelatedToPC(keys), kOk);
    EXPECT_EQ(keys, Pairs(L"*QZSizeName=|*QZMediaType=|*PageSize="));
    EXPECT_FALSE(m_catalog.IsMediaKey(Key::QZSizeName, L""));
}

TEST_F(FamilyCatalog, GroupsTheSettingsOfItsEntries)
{
    Load();
    std::map<String, KeyValues> settings;
    m_catalog.GetCurrentPCFamilyData(settings);
    // An empty pair separates the paper settings from the id and size name of the entry. The size
    // name is blank because entry 20 sets none.
    EXPECT_EQ(settings[L"10"], Pairs(L"*PageSize=A4|*QZMediaType=Plain|=|*QZPCMID=20|*QZSizeName="));
}
