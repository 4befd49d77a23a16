/*
 * Checks how a paper catalog sent to the model drives its tray images, size names, page size and
 * constraints. Catalog kind 0 is a flat list of media; with kind 1 an entry is a family whose
 * media differ in size, so a family id and a size name together pick one medium. The helpers build
 * catalog entries and send them, and the Families fixture starts its tests with one family loaded
 * and selected. Conversions are run in both directions, because the user interface works with the
 * family while the server wants the medium.
 */
#include "jp/core/CPCData.h"
#include "jp/core/CTrayData.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZCoverPageInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "tests/jp/core/PrintString.h"
#include "tests/jp/core/Translations.h"
#include "tests/jp/jobproperties/JPCC/QZClasses/ModelFixture.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
// QZSizeName has no options here; the tests fill them from the catalog. The fold constraint is
// written in both directions and the stapler one in a single direction, so that copying
// constraints from PageSize to QZSizeName is tested for both forms.
constexpr char kMediaPrinter[] = R"(*PPD-Adobe: "4.3"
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

// The kind is set after loading and before InitControls, so that it is known when the controls are
// set up. The temporary file lives until the end of the full expression, which is long enough for
// LoadFile to read it.
std::unique_ptr<QZControlInfo> LoadWithCatalog(int kind)
{
    auto model = NewModel();
    EXPECT_EQ(model->LoadFile(TemporaryFile(kMediaPrinter).Path()), kOk);
    model->m_paperCatalogKind = kind;
    model->InitControls(SCOPE_APPLICATION);
    return model;
}

// An entry counts as loaded in a tray exactly when a tray number is given. The key values are
// assigned, not appended, so whatever the entry held before is dropped.
void Fill(CPCFamilyData& data, const wchar_t* size, const wchar_t* name, const wchar_t* tray = L"")
{
    data.m_strName = name;
    data.m_mapColumnValues = {{L"DescriptiveName", {L"DescriptiveName", name}},
                              {L"TrayNo", {L"TrayNo", tray}}};
    data.m_bInTray = *tray != 0;
    data.m_vecPPDKeyValues = {{Key::PageSize, size}};
}

// Adds the size name that tells the media of a family apart. It must come after Fill, which
// replaces the list.
void FillFamily(CPCFamilyData& data, const wchar_t* size)
{
    Fill(data, size, size);
    data.m_vecPPDKeyValues.emplace_back(Key::QZSizeName, size);
}

// The map holds plain pointers and owns nothing; the entries remain the caller's.
int SendCatalog(QZControlInfo& model, const std::map<String, const CPCData*>& papers)
{
    return model.SetPCData(KeyValues(), papers, true, true, nullptr, nullptr);
}

/// The family 50 has the media 1 (A4) and 2 (A3).
class Families : public testing::Test
{
protected:
    // The order counts: the media are entered first, then the family is sent, and only then can it
    // be selected. The family itself carries A4, the same size as its first medium.
    void SetUp() override
    {
        FillFamily(m_board, L"A4");
        FillFamily(m_board.m_mapFamilies[L"1"], L"A4");
        FillFamily(m_board.m_mapFamilies[L"2"], L"A3");
        Load();
        m_model->SetControlCurrentSetting(Key::QZPCMID, L"50");
    }

    // Sends the family as it stands now. A test that changes m_board calls this again to hand the
    // new content to the model.
    void Load()
    {
        std::map<String, const CPCData*> families;
        families[L"50"] = &m_board;
        EXPECT_EQ(SendCatalog(*m_model, families), kOk);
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
        KeyValues pairs;
        m_model->GetControlOptionConstrainingControls({keyword, option}, pairs);
        String text;
        for (const KeyValue& pair : pairs)
            text += pair.key + L"=" + pair.value + L" ";
        return text;
    }

    // Declared before the model and therefore destroyed after it, since the model was handed a
    // pointer to this entry.
    CPCData m_board;
    std::unique_ptr<QZControlInfo> m_model = LoadWithCatalog(1);
};
}  // namespace

TEST(PaperCatalogOfTheModel, MayBeMissing)
{
    // Without a catalog each query still has a defined answer: the header list is emptied, the
    // tray number keeps its 7, and an item counts as constrained and as fed by its short edge.
    // PageSize is a media key and QZFold is not, in line with the MediaKey flag in the printer
    // text.
    const auto model = LoadWithCatalog(2);
    KeyValues headers(1, KeyValue(L"a", L"b"));
    int tray = 7;
    EXPECT_EQ(SendCatalog(*model, {}), kFailed);
    EXPECT_EQ(model->GetNumberPaperCatalogItems(), 0);
    EXPECT_EQ(model->GetPaperCatalogHeaders(headers), kFailed);
    EXPECT_THAT(headers, IsEmpty());
    EXPECT_TRUE(model->IsPaperCatalogItemConstrained(0));
    EXPECT_TRUE(model->IsPaperCatalogItemShortEdgeFeed(L"1", L""));
    model->GetPCTrayNo(L"1", tray);
    EXPECT_EQ(tray, 7);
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
    // An unfamiliar name leaves the control with the one from the printer file; the second name is
    // known and gives a display name of its own.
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
    SendCatalog(*model, {std::pair(L"1", &paper)});
    // Two flags for three jobs: the job without a flag ends up disabled. The size name stays
    // disabled for every job and is hidden, as this catalog has no families.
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
    SendCatalog(*model, {std::pair(L"1", &loaded), std::pair(L"2", &stored)});
    CTrayData tray;
    // The medium says it lies in tray 3, and the entry under that number has the keyword Tray5.
    // The image expected below is that of tray 5, so the digit in the keyword counts and not the
    // number of the entry. The level 47 is rounded to 50 for it.
    tray.m_strPPDKey = L"Tray5";
    tray.m_nTrayLevel = 47;
    tray.m_nMediaID = 1;
    model->SetTrayInfo({std::pair(3, &tray)});
    model->UpdatePCTrayBitmapId();

    int id = 0;
    model->GetTrayBitmapId(5, 50, id);
    EXPECT_EQ(model->GetPCTrayBitmapId(L"1"), id);
    EXPECT_EQ(model->GetPCTrayBitmapId(L"2"), -1);

    // Levels go to the nearest ten, with 15 going up to 20. The exception is at the bottom: 1
    // becomes 10 and not 0, so a tray that still holds a little paper is not shown as empty. A
    // negative level becomes 0.
    for (const auto& [level, rounded] :
         std::map<int, int>{{-1, 0}, {0, 0}, {1, 10}, {11, 10}, {15, 20}, {44, 40}, {96, 100}, {100, 100}}) {
        int shown = level;
        model->SetPaperLevel(shown);
        EXPECT_EQ(shown, rounded) << level;
    }
}

TEST_F(Families, TheServerWantsTheMedium)
{
    // Each row names the keywords for the id, the size name and the group. The conversion writes
    // the medium over the id and adds the family under the group keyword.
    constexpr const wchar_t* kKeywords[][3] = {
        {Key::QZPCMID, Key::QZSizeName, Key::QZPCMGID},
        {Key::QZCoverSizePCMID, Key::QZCoverSizePCSizeName, Key::QZCoverSizePCMGID},
    };
    // A3 picks medium 2 of the family. A custom size belongs to no medium and gives -1, a size the
    // family does not have leaves the family id in place, and without a family the id stays -1.
    const struct {
        const wchar_t* family;
        const wchar_t* sizeName;
        const wchar_t* medium;
    } cases[] = {
        {L"50", L"A3", L"2"},
        {L"50", kCustomSizeName, L"-1"},
        {L"50", L"B5", L"50"},
        {L"-1", L"A3", L"-1"},
    };
    const auto plain = LoadWithCatalog(0);
    for (const auto& [id, sizeName, group] : kKeywords) {
        for (const auto& row : cases) {
            const KeyValue size(sizeName, row.sizeName);
            KeyValues settings = {KeyValue(id, row.family), size};
            plain->ConvertPCFMIdtoPCMId(settings);
            EXPECT_THAT(settings, ElementsAre(KeyValue(id, row.family), size)) << "no families";
            m_model->ConvertPCFMIdtoPCMId(settings);
            EXPECT_THAT(settings, ElementsAre(KeyValue(id, row.medium), size, KeyValue(group, row.family)));
            // The medium alone would not lead back: for the custom size it is -1, yet family 50
            // has to return. That is why the group setting has to be in the list by now.
            m_model->ConvertPCMIdtoPCFMId(settings);
            EXPECT_EQ(settings[0].value, row.family);
        }
    }
    // An id without a value is passed over, and no group setting is added.
    KeyValues unset(1, KeyValue(Key::QZCoverSizePCMID));
    m_model->ConvertPCFMIdtoPCMId(unset);
    EXPECT_EQ(unset.size(), 1u);
}

TEST_F(Families, ACoverPageKeepsItsMedium)
{
    const QZCoverPageInfo cover(m_model.get());
    // Both media belong to family 50 and look the same once shown under its id. The same list is
    // passed back, so what the first conversion left in it can tell 1 from 2.
    for (const wchar_t* medium : {L"1", L"2"}) {
        KeyValues settings = {{L"CoverPage_QZPCMID", medium}};
        cover.ConvertSettingsToUI(settings);
        EXPECT_EQ(settings[0], KeyValue(Key::QZPCMID, L"50"));
        cover.ConvertSettingsFromUI(settings);
        EXPECT_EQ(settings[0], KeyValue(L"CoverPage_QZPCMID", medium));
    }
}

TEST_F(Families, OfferTheirSizes)
{
    m_model->InitSizeNameOptions(true);
    EXPECT_THAT(OptionNames(Key::QZSizeName), ElementsAre(L"A4", L"A3", L"Custom"));

    {
        // The translation applies only inside these braces. The translated word for the custom
        // size is recognised while it is active, and the option gets the untranslated key, which
        // is what the index lookup finds afterwards.
        const Translations german("Custom\nEigenes\n");
        m_model->SetSizeNameOptions({L"A4", L"Eigenes"}, true);
    }
    EXPECT_THAT(OptionNames(Key::QZSizeName), ElementsAre(L"A4", L"Eigenes"));
    String key;
    m_model->GetControlOptionByIndex(Key::QZSizeName, 1, key);
    EXPECT_EQ(key, kCustomSizeName);

    Strings names;
    String current;
    // Unlike the options of the control, this list holds just the sizes of the media, without the
    // custom entry. The current size is that of the selected family.
    m_model->GetSizeNameOptionsForPCFamily(names, current);
    EXPECT_THAT(names, ElementsAre(L"A4", L"A3"));
    EXPECT_EQ(current, L"A4");

    KeyValues settings(1, KeyValue(Key::QZSizeName, L"A4"));
    m_model->SetSizeNameForPCFMId(L"50", L"2", settings);
    EXPECT_EQ(settings[0].value, L"A3");
}

TEST_F(Families, ASizeNameIsBlockedLikeItsPageSize)
{
    // The options have to exist before constraints can be put on them. The texts recorded next
    // serve as the state to return to.
    m_model->SetSizeNameOptions({L"A4", L"A3"}, true);
    const String onPageSize = BlockedBy(Key::PageSize, L"A3");
    const String onFold = BlockedBy(Key::QZFold, L"Z");
    const String onStapler = BlockedBy(Key::QZStapler, L"2Left");
    // Were this text empty, the comparisons below would hold even if nothing had been copied.
    ASSERT_FALSE(onPageSize.empty());

    m_model->CreateSizeNameOptionsConstraints();
    // The size name A3 takes over the blockers of page size A3, while A4, which has none, stays
    // free. In the other direction, fold Z and the left staple each get one more blocker at the
    // end of their lists.
    EXPECT_EQ(BlockedBy(Key::QZSizeName, L"A3"), onPageSize);
    EXPECT_EQ(BlockedBy(Key::QZSizeName, L"A4"), L"");
    EXPECT_EQ(BlockedBy(Key::QZFold, L"Z"), onFold + L"*QZSizeName=A3 ");
    EXPECT_EQ(BlockedBy(Key::QZStapler, L"2Left"), onStapler + L"*QZSizeName=A3 ");

    // Removing takes away just the copies, and a second removal with nothing left to remove
    // changes nothing. The constraints of PageSize itself are untouched both times.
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
    // Medium 2 keeps the size name A3 but now has a custom size instead of a named page size. This
    // is the medium that ValidateAndHandlePageSize has to find through the size name.
    m_board.m_mapFamilies[L"2"].m_vecPPDKeyValues = {
        {Key::PageSize, L"CustomPageSize0"}, {Key::CustomPageSize, L"500 700"}, {Key::QZSizeName, L"A3"}};
    Load();
    m_model->SetSizeNameOptions({L"A4", L"A3"}, false);
    m_model->SetControlCurrentSetting(Key::PageSize, L"A3");
    m_model->SetControlCurrentSetting(Key::QZSizeName, L"A4");
    EXPECT_EQ(m_model->ValidateAndHandlePageSize(), kFailed) << "A4 has a named size";
    m_model->SetControlCurrentSetting(Key::QZSizeName, L"A3");
    EXPECT_EQ(m_model->ValidateAndHandlePageSize(), kOk);
    EXPECT_EQ(m_model->GetCustomPageSizeSetting(-1), L"500.00 700.00");

    // A published custom size gives way to that of the medium.
    const auto publish = [&](const wchar_t* dimension) {
        m_model->SetSizeCatalogData(
            {{L"A3", {{L"PaperDimension", dimension}, {L"bUnpublish", L"False"}, {L"bCustom", L"True"}}}});
        // Set anew for each call, because the validation before it may have switched the page size
        // to CustomPageSize0.
        m_model->SetControlCurrentSetting(Key::PageSize, L"A3");
        m_model->ValidateAndHandlePageSize();
        const String size = m_model->GetSetting(Key::PageSize);
        return size;
    };
    // The catalog's size and the medium's are equal although one is written with decimals, so the
    // name A3 stays. With a height of 710 instead of 700 they differ, and the custom size of the
    // medium wins.
    EXPECT_EQ(publish(L"500.00 700.00"), L"A3");
    EXPECT_EQ(publish(L"500 710"), L"CustomPageSize0");
    m_model->m_outputPaperSizeKeys = L"QZPrintSize";
    EXPECT_EQ(publish(L"500 710"), L"A3") << "this server takes the catalog's names";
}
