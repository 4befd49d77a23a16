/*
 * Checks the paper catalog of a printer model in three kinds: 0 with single media, 1 with families
 * whose media differ in size, and 2, where the model takes no catalog and falls back to fixed
 * answers. The tests fill media records, hand their addresses to the model and then ask it about
 * names, trays, sizes and constraints. Families shares one family of two media, and its tests
 * follow the size name from the window to the medium and to the page size.
 */
#include "../core/PrintString.h"
#include "ModelFixture.h"
#include "jp/core/Localize.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZOptionControl.h"
#include "jp/jobproperties/JPCC/QZClasses/records/CPCData.h"
#include "jp/jobproperties/JPCC/QZClasses/records/CTrayData.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
// QZSizeName has no options of its own; the tests fill them in from the family. A3 is the one size
// with constraints: fold Z and the page size block each other, while the stapler's rule is written
// from its side alone.
constexpr char kPrinter[] = R"(*PPD-Adobe: "4.3"
*OpenUI *QZPCMID/Paper catalog: PickOne
*DefaultQZPCMID: -1
*QZPCMID -1/None defined: ""
*CloseUI: *QZPCMID
*OpenUI *QZSizeName/Size: PickOne
*CloseUI: *QZSizeName
*OpenUI *PageSize/Page Size: PickOne
*%VYXFlags: "MediaKey"
*DefaultPageSize: A4
*PageSize A4/A4: ""
*PageSize A3/A3: ""
*CloseUI: *PageSize
*PaperDimension A4/A4: "595.28 841.89"
*PaperDimension A3/A3: "841.89 1190.55"
*%PaperFeedDirection A3: ShortEdge
*CustomPageSize True: ""
*ParamCustomPageSize Width: 1 points 283 936
*ParamCustomPageSize Height: 2 points 420 1382
*OpenUI *QZFold/Fold: PickOne
*DefaultQZFold: None
*QZFold None/Off: ""
*QZFold Z/Z: ""
*CloseUI: *QZFold
*OpenUI *QZStapler/Stapler: PickOne
*DefaultQZStapler: False
*QZStapler False/Off: ""
*QZStapler 2Left/Left: ""
*CloseUI: *QZStapler
*UIConstraints: *QZFold Z *PageSize A3
*UIConstraints: *PageSize A3 *QZFold Z
*UIConstraints: *QZStapler *PageSize A3
)";

constexpr wchar_t kCustomSizeName[] = L"custom_size_overide";

std::unique_ptr<QZControlInfo> LoadWithCatalog(int kind)
{
    auto model = NewModel();
    EXPECT_EQ(model->LoadFile(TemporaryFile(kPrinter).Path()), kOk);
    // The kind has to be known before the controls are set up, so it is set between loading and
    // InitControls.
    model->m_paperCatalogKind = kind;
    model->InitControls(SCOPE_APPLICATION);
    return model;
}

void Fill(CPCFamilyData& data, const wchar_t* size, const wchar_t* name, const wchar_t* tray = L"")
{
    data.m_strName = name;
    data.m_mapColumnValues = {
        {L"DescriptiveName", {L"DescriptiveName", name}},
        {L"TrayNo",          {L"TrayNo", tray}         }
    };
    // An empty tray text means that the medium is in no tray. The text must not be null, as its
    // first character is read.
    data.m_bInTray = *tray != 0;
    data.m_vecPPDKeyValues = {
        {Key::PageSize, size}
    };
}

void FillFamily(CPCFamilyData& data, const wchar_t* size)
{
    Fill(data, size, size);
    // Fill replaces the whole list of settings, so the size name can only be added after it.
    data.m_vecPPDKeyValues.emplace_back(Key::QZSizeName, size);
}

/// The family 50 has the media 1 (A4) and 2 (A3).
class Families : public testing::Test
{
protected:
    void SetUp() override
    {
        // The family itself has settings too, those of A4. Indexing the map creates the two media.
        FillFamily(m_board, L"A4");
        FillFamily(m_board.m_mapFamilies[L"1"], L"A4");
        FillFamily(m_board.m_mapFamilies[L"2"], L"A3");
        m_model->SetPCData(
            {
        },
            {{L"50", &m_board}}, true, true, nullptr, nullptr);
        m_model->SetControlCurrentSetting(Key::QZPCMID, L"50");
    }

    Strings OptionNames(const wchar_t* keyword)
    {
        Strings names;
        m_model->GetControlOptionNames(keyword, names);
        return names;
    }

    /// "*QZFold=Z ", for each constraint on the option.
    String BlockedBy(const wchar_t* keyword, const wchar_t* option)
    {
        // The space after each pair lets a test append one more constraint to an earlier answer
        // and compare the whole.
        KeyValues pairs;
        m_model->GetControlOptionConstrainingControls({keyword, option}, pairs);
        String text;
        for (const KeyValue& pair : pairs)
            text += pair.key + L"=" + pair.value + L" ";
        return text;
    }

    // The model is given the address of this family. Members are destroyed in reverse order, so
    // the family has to stand before the model to outlive it.
    CPCData m_board;
    std::unique_ptr<QZControlInfo> m_model = LoadWithCatalog(1);
};
}  // namespace

TEST(PaperCatalogOfTheModel, MayBeMissing)
{
    const auto model = LoadWithCatalog(2);
    // Both values are filled beforehand to show the difference: the headers are emptied although
    // the call fails, while the tray number keeps its 7.
    KeyValues headers = {
        {L"a", L"b"}
    };
    int tray = 7;
    EXPECT_EQ(model->SetPCData({}, {}, true), kFailed);
    EXPECT_EQ(model->GetNumberPaperCatalogItems(), 0);
    EXPECT_EQ(model->GetPaperCatalogHeaders(headers), kFailed);
    EXPECT_THAT(headers, IsEmpty());
    EXPECT_TRUE(model->IsPaperCatalogItemConstrained(0));
    EXPECT_TRUE(model->IsPaperCatalogItemShortEdgeFeed(L"1", L""));
    model->GetPCTrayNo(L"1", tray);
    EXPECT_EQ(tray, 7);
    // Without a catalog the answers match the printer description, which marks PageSize as a media
    // key but not QZFold.
    EXPECT_TRUE(model->IsPaperCatalogMediaKey(Key::PageSize, L""));
    EXPECT_FALSE(model->IsPaperCatalogMediaKey(Key::QZFold, L""));
    model->UpdatePCTrayBitmapId();
}

TEST(PaperCatalogOfTheModel, IsNamedByTheServer)
{
    const auto model = LoadWithCatalog(0);
    const auto getName = [&] {
        String name;
        model->KeyToDisplayString(Key::QZPCMID, name);
        return name;
    };
    // An unknown name leaves the text of the printer description in place.
    model->SetQZPCMIDControlName(L"Other");
    EXPECT_EQ(getName(), L"Paper catalog");
    model->SetQZPCMIDControlName(L"substratecatalog");
    EXPECT_EQ(getName(), L"Substrate Catalog");
}

TEST(PaperCatalogOfTheModel, IsSwitchedForEachJob)
{
    const auto model = LoadWithCatalog(0);
    for (int job = 0; job < 3; ++job)
        model->CreateJob();
    const auto getEnabled = [&](const wchar_t* keyword) {
        std::vector<bool> states;
        for (int job = 0; job < 3; ++job) {
            bool enabled = false;
            model->GetJobControlEnabled(job, keyword, enabled);
            states.push_back(enabled);
        }
        return states;
    };
    model->SetJobsPaperCatalogEnabled({}, {true, true, true});
    EXPECT_THAT(getEnabled(Key::QZPCMID), ElementsAre(false, false, false)) << "the catalog is empty";

    CPCData paper;
    Fill(paper, L"A4", L"Copy");
    model->SetPCData(
        {
    },
        {{L"1", &paper}}, true);
    // The list is shorter than the number of jobs; the third job, which has no entry, ends up
    // disabled.
    model->SetJobsPaperCatalogEnabled({}, {true, false});
    EXPECT_THAT(getEnabled(Key::QZPCMID), ElementsAre(true, false, false));
    EXPECT_THAT(getEnabled(Key::QZSizeName), ElementsAre(false, false, false));
    EXPECT_TRUE(model->IsControlHidden(Key::QZSizeName)) << "only families have sizes to choose from";
}

TEST(PaperCatalogOfTheModel, ShowsTheTrayOfEachMedium)
{
    const auto model = LoadWithCatalog(0);
    CPCData loaded;
    CPCData stored;
    Fill(loaded, L"A4", L"Copy", L"3");
    Fill(stored, L"A4", L"Board");
    model->SetPCData(
        {
    },
        {{L"1", &loaded}, {L"2", &stored}}, true);
    // The medium finds its tray by the number 3, but the bitmap goes by the 5 in Tray5 and by the
    // level, 47 rounded to 50. So the expected id is the one for 5 and 50. The trays must be set
    // before the ids are updated.
    CTrayData tray;
    tray.m_strPPDKey = L"Tray5";
    tray.m_nTrayLevel = 47;
    model->SetTrayInfo({
        {3, &tray}
    });
    model->UpdatePCTrayBitmapId();

    int id = 0;
    model->GetTrayBitmapId(5, 50, id);
    EXPECT_EQ(model->GetPCTrayBitmapId(L"1"), id);
    EXPECT_EQ(model->GetPCTrayBitmapId(L"2"), -1);

    // Levels go to the nearest ten, with 15 going up to 20. A level of 1 still shows as 10, so
    // that a tray with a little paper does not look empty, and -1 counts as 0.
    const std::pair<int, int> levels[] = {
        {-1,  0  },
        {0,   0  },
        {1,   10 },
        {10,  10 },
        {11,  10 },
        {15,  20 },
        {44,  40 },
        {47,  50 },
        {96,  100},
        {100, 100}
    };
    for (auto [level, rounded] : levels) {
        // SetPaperLevel writes the result into its argument, so the first value is kept for the
        // message.
        const int exact = level;
        model->SetPaperLevel(level);
        EXPECT_EQ(level, rounded) << exact;
    }
}

TEST_F(Families, TheServerWantsTheMedium)
{
    // The family 50 with the size A3 becomes its medium 2, and the family moves to a setting of
    // its own at the end. A custom size fits no medium and gives -1, but the family is still kept.
    // A cover follows the same rule with its own keys, and an empty id is left alone.
    const struct {
        KeyValues window;
        KeyValues server;
    } cases[] = {
        {{{Key::QZPCMID, L"50"}, {Key::QZSizeName, L"A3"}},
         {{Key::QZPCMID, L"2"}, {Key::QZSizeName, L"A3"}, {Key::QZPCMGID, L"50"}}                                                                },
        {{{Key::QZPCMID, L"50"}, {Key::QZSizeName, kCustomSizeName}},
         {{Key::QZPCMID, L"-1"}, {Key::QZSizeName, kCustomSizeName}, {Key::QZPCMGID, L"50"}}                                                     },
        {{{Key::QZCoverSizePCMID, L"50"}, {Key::QZCoverSizePCSizeName, L"A4"}},
         {{Key::QZCoverSizePCMID, L"1"},
          {Key::QZCoverSizePCSizeName, L"A4"},
          {Key::QZCoverSizePCMGID, L"50"}}                                                                                                       },
        {{{Key::QZCoverSizePCMID, L"-1"}},                                      {{Key::QZCoverSizePCMID, L"-1"}, {Key::QZCoverSizePCMGID, L"-1"}}},
        {{{Key::QZCoverSizePCMID, L""}},                                        {{Key::QZCoverSizePCMID, L""}}                                   },
    };
    for (const auto& row : cases) {
        KeyValues settings = row.window;
        m_model->ConvertPCFMIdtoPCMId(settings);
        EXPECT_EQ(settings, row.server);
        m_model->ConvertPCMIdtoPCFMId(settings);
        // The way back does not take out the family setting that was added at the end, so it is
        // cut off before comparing.
        settings.resize(row.window.size());
        EXPECT_EQ(settings, row.window) << "and back";
    }

    KeyValues settings = cases[0].window;
    LoadWithCatalog(0)->ConvertPCFMIdtoPCMId(settings);
    EXPECT_EQ(settings, cases[0].window) << "without families both forms are the same";
}

TEST_F(Families, OfferTheirSizes)
{
    m_model->InitSizeNameOptions(true);
    EXPECT_THAT(OptionNames(Key::QZSizeName), ElementsAre(L"A4", L"A3", L"Custom"));

    // The window hands over the translated word, and the model must still know it as the custom
    // size. The localizer is taken away again before the checks.
    SetLocalizer([](const String& text) { return text == L"Custom" ? String(L"Eigenes") : text; });
    m_model->SetSizeNameOptions({L"A4", L"Eigenes"}, true);
    SetLocalizer({});
    EXPECT_THAT(OptionNames(Key::QZSizeName), ElementsAre(L"A4", L"Eigenes"));
    String key;
    m_model->GetControlOptionByIndex(Key::QZSizeName, 1, key);
    EXPECT_EQ(key, kCustomSizeName);

    // These names come from the media of the family, not from the options set above, so the custom
    // entry is missing.
    Strings names;
    String current;
    m_model->GetSizeNameOptionsForPCFamily(names, current);
    EXPECT_THAT(names, ElementsAre(L"A4", L"A3"));
    EXPECT_EQ(current, L"A4");

    KeyValues settings = {
        {Key::QZSizeName, L"A4"}
    };
    m_model->SetSizeNameForPCFMId(L"50", L"2", settings);
    EXPECT_EQ(settings[0].value, L"A3");
}

TEST_F(Families, ASizeNameIsBlockedLikeItsPageSize)
{
    m_model->SetSizeNameOptions({L"A4", L"A3"}, true);
    const String onPageSize = BlockedBy(Key::PageSize, L"A3");
    const String onFold = BlockedBy(Key::QZFold, L"Z");
    const String onStapler = BlockedBy(Key::QZStapler, L"2Left");
    // If there were no constraint to copy, the checks below would compare one empty text with
    // another.
    ASSERT_FALSE(onPageSize.empty());

    // The names must be there first, as each gets the constraints of the page size of its medium.
    // The other side is extended too: what blocks the page size A3 also blocks the size name A3.
    m_model->CreateSizeNameOptionsConstraints();
    EXPECT_EQ(BlockedBy(Key::QZSizeName, L"A3"), onPageSize);
    EXPECT_EQ(BlockedBy(Key::QZSizeName, L"A4"), L"");
    EXPECT_EQ(BlockedBy(Key::QZFold, L"Z"), onFold + L"*QZSizeName=A3 ");
    EXPECT_EQ(BlockedBy(Key::QZStapler, L"2Left"), onStapler + L"*QZSizeName=A3 ");

    // The second round shows that removing twice does no harm to the constraints of the printer
    // description.
    for (int times = 0; times < 2; ++times) {
        m_model->RemoveSizeNameOptionsConstraints();
        EXPECT_EQ(BlockedBy(Key::QZSizeName, L"A3"), L"");
        EXPECT_EQ(BlockedBy(Key::PageSize, L"A3"), onPageSize);
        EXPECT_EQ(BlockedBy(Key::QZFold, L"Z"), onFold);
        EXPECT_EQ(BlockedBy(Key::QZStapler, L"2Left"), onStapler);
    }
}

TEST_F(Families, APageSizeThatTheCatalogsLostComesFromTheMedium)
{
    m_model->m_sizeCatalogInUse = true;
    // The medium 2 is still called A3 but now has a custom size of 500 by 700. The size catalog is
    // in use without knowing A3, so the page size can only be repaired from the medium chosen by
    // the size name.
    m_board.m_mapFamilies[L"2"].m_vecPPDKeyValues = {
        {Key::PageSize,       L"CustomPageSize0"},
        {Key::CustomPageSize, L"500 700"        },
        {Key::QZSizeName,     L"A3"             }
    };
    m_model->SetPCData(
        {
    },
        {{L"50", &m_board}}, true, true, nullptr, nullptr);
    m_model->SetSizeNameOptions({L"A4", L"A3"}, false);
    m_model->SetControlCurrentSetting(Key::PageSize, L"A3");
    m_model->SetControlCurrentSetting(Key::QZSizeName, L"A4");
    EXPECT_EQ(m_model->ValidateAndHandlePageSize(), kFailed) << "A4 has a named size";
    m_model->SetControlCurrentSetting(Key::QZSizeName, L"A3");
    EXPECT_EQ(m_model->ValidateAndHandlePageSize(), kOk);
    EXPECT_EQ(m_model->GetCustomPageSizeSetting(-1), L"500.00 700.00");

    // A published custom size gives way to that of the medium.
    const auto publish = [&](const wchar_t* dimension) {
        // A3 is now published as a custom size. With the same 500 by 700 as the medium its name
        // stays; with 500 by 710 the two disagree and the page size becomes custom. It is set to
        // A3 anew each time, since an earlier repair has replaced it.
        m_model->SetSizeCatalogData({
            {L"A3", {{L"PaperDimension", dimension}, {L"bUnpublish", L"False"}, {L"bCustom", L"True"}}}
        });
        m_model->SetControlCurrentSetting(Key::PageSize, L"A3");
        m_model->ValidateAndHandlePageSize();
        String size;
        m_model->GetControlCurrentSetting(Key::PageSize, size);
        return size;
    };
    EXPECT_EQ(publish(L"500.00 700.00"), L"A3");
    EXPECT_EQ(publish(L"500 710"), L"CustomPageSize0");
}
