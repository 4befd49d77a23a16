/*
 * Checks how page sizes are kept usable when the server has a catalog of sizes and when it names
 * the keywords in which it wants the size. Sizes that are no longer offered are turned into custom
 * sizes with the lengths from the job or from the catalog, and the page size is copied to the
 * print and user sizes or back. Most cases are tables of job settings in a short notation, which
 * Pairs turns into real settings and Text turns back for comparison. The constraint tests check
 * that sizes added by the server obey the rules of the printer description.
 */
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "tests/jp/core/PrintString.h"
#include "tests/jp/jobproperties/JPCC/QZClasses/ModelFixture.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace
{
// Printer and catalog overlap only in part: the printer has Gone, which the catalog does not know,
// and the catalog has Card, which the printer lacks. Old and OldCard are in both but unpublished.
constexpr char kCatalogPrinter[] = R"(*PPD-Adobe: "4.3"
*OpenUI *PageSize/Page Size: PickOne
*DefaultPageSize: Letter
*PageSize Letter/Letter: ""
*PageSize Old/Old: ""
*PageSize Gone/Gone: ""
*PageSize OldCard/Old card: ""
*CloseUI: *PageSize
*CustomPageSize True: ""
*ParamCustomPageSize Width: 1 points 283 936
*ParamCustomPageSize Height: 2 points 420 1382
)";

KeyValues Entry(const wchar_t* dimension, bool published, bool custom)
{
    // The catalog stores the opposite of published, so the flag is turned round here.
    return {{L"Name", L"Name"},
            {L"PaperDimension", dimension},
            {L"bUnpublish", published ? L"False" : L"True"},
            {L"bCustom", custom ? L"True" : L"False"}};
}

/// Old sizes are no longer published; cards are custom sizes.
std::unique_ptr<QZControlInfo> LoadWithCatalog(CTRL_SCOPE scope = SCOPE_APPLICATION)
{
    auto model = LoadModel(kCatalogPrinter, scope);
    // The data alone is not enough: with this flag off, lookups come back empty.
    model->m_sizeCatalogInUse = true;
    model->SetSizeCatalogData({
        {L"Letter", Entry(L"612 792", true, false)},
        {L"Old", Entry(L"500 700", false, false)},
        {L"Card", Entry(L"300 450", true, true)},
        {L"OldCard", Entry(L"310 460", false, true)},
        {L"SameAsPageSize", Entry(L"", true, false)},
    });
    return model;
}

// Lists of settings as short texts: "print=own|printOwn=500 700" stands for a custom print size.

struct ShortForm {
    const wchar_t* size;
    const wchar_t* ownSize;
    // A reference to one of the constant forms, so the table below holds no copies of their
    // keywords.
    const PageSizeForm& form;
};
constexpr ShortForm kShortForms[] = {
    {L"page", L"pageOwn", kPageSize},
    {L"print", L"printOwn", kPrintSize},
    {L"user", L"userOwn", kUserPageSize},
};

String Text(const KeyValues& settings)
{
    String text;
    for (KeyValue setting : settings) {
        for (const ShortForm& row : kShortForms) {
            // The custom option is recognized by key and value together, so this has to come
            // before the key is shortened. Keys that belong to no form pass through unchanged.
            if (setting == KeyValue(row.form.size, row.form.customOption)) setting.value = L"own";
            if (setting.key == row.form.size) setting.key = row.size;
            if (setting.key == row.form.customSize) setting.key = row.ownSize;
        }
        text += (text.empty() ? L"" : L"|") + setting.key + L"=" + setting.value;
    }
    return text;
}

KeyValues Pairs(const String& text)
{
    KeyValues settings;
    // The last argument switches off the escape character, so a backslash in a value stays an
    // ordinary character.
    for (const wxString& pair : wxSplit(text, '|', 0)) {
        KeyValue setting(pair.BeforeFirst('='), pair.AfterFirst('='));
        for (const ShortForm& row : kShortForms) {
            // Mirrors Text: "own" is replaced while the key is still short. "print=own|printOwn=1
            // 2" becomes the custom print option followed by its lengths.
            if (setting == KeyValue(row.size, L"own")) setting.value = row.form.customOption;
            if (setting.key == row.size) setting.key = row.form.size;
            if (setting.key == row.ownSize) setting.key = row.form.customSize;
        }
        settings.push_back(setting);
    }
    return settings;
}

/// The printer also punches, and the server has the size "Card".
std::unique_ptr<QZControlInfo> LoadWithSizesOfServer(const char* constraints)
{
    const std::string punch = "*OpenUI *Punch/Punch: Boolean\n*CloseUI: *Punch\n";
    auto model = LoadModel((kCatalogPrinter + punch + constraints).c_str());
    std::vector<std::pair<String, KeyValues>> ofSizes;
    // Card is new to this control. The call fills ofSizes with the constraints that the new sizes
    // need, and these take effect only once the loop below has added them.
    model->SetControlDynamicOptions(Key::PageSize, Pairs(L"Letter=L|Card=C|CustomPageSize0=Own"), ofSizes);
    for (const auto& constraint : ofSizes)
        model->SetControlConstraint(Key::PageSize, constraint, {});
    return model;
}
}  // namespace

TEST(PageSizeCatalog, IsOnlyAskedWhereTheServerHasOne)
{
    const auto model = LoadWithCatalog();
    EXPECT_EQ(model->GetPaperDimensionFromSizeCatalog(L"Old"), L"500 700");
    model->m_sizeCatalogInUse = false;
    // Old is still in the data, but a catalog that is not in use answers as if it were empty. The
    // same holds for Letter, which then does not count as published.
    EXPECT_EQ(model->GetPaperDimensionFromSizeCatalog(L"Old"), L"");
    EXPECT_FALSE(model->IsSizeCatalogCustom(L"Nothing"));
    EXPECT_FALSE(model->IsSizeCatalogPublished(L"Letter"));

    for (const CTRL_SCOPE scope : {SCOPE_DRIVER, SCOPE_APPLICATION}) {
        KeyValues sizes;
        LoadWithCatalog(scope)->GetPaperSizeKeysValuesFromSizeCatalog(sizes, true);
        // Three of the five entries are published. The driver gets all three, with SameAsPageSize
        // first, while an application gets two, starting with Card.
        EXPECT_EQ(sizes.size(), scope == SCOPE_DRIVER ? 3u : 2u);
        EXPECT_EQ(sizes[0].key, scope == SCOPE_DRIVER ? L"SameAsPageSize" : L"Card");
    }
}

TEST(PageSizeCatalog, AnUnpublishedPageSizeBecomesACustomSize)
{
    // The result is kOk only where something was repaired. Gone is unknown to the catalog and
    // stays as it is; only Old is known and unpublished, so it becomes a custom size.
    const struct {
        const wchar_t* size;
        int result;
        const wchar_t* repaired;
    } cases[] = {
        {L"Letter", kFailed, L"Letter"},
        {L"CustomPageSize0", kFailed, L"CustomPageSize0"},
        {L"Gone", kFailed, L"Gone"},
        {L"Old", kOk, L"CustomPageSize0"},
    };
    for (const auto& row : cases) {
        const auto model = LoadWithCatalog();
        model->SetControlSetting(Key::PageSize, row.size);
        EXPECT_EQ(model->ValidateAndHandlePageSize(), row.result) << row.size;
        const String size = model->GetSetting(Key::PageSize);
        EXPECT_EQ(size, row.repaired);
        const bool repaired = row.result == kOk;
        // The repaired size takes the lengths of Old from the catalog, "500 700", and writes them
        // with two decimals. In the other rows the custom size keeps its 612 by 792.
        EXPECT_EQ(model->GetCustomPageSizeSetting(-1), repaired ? L"500.00 700.00" : L"612.00 792.00");
    }
}

TEST(PageSizeCatalog, TheRulesForCustomSizesHoldForSizesOfTheServer)
{
    // The rules mention CustomPageSize0 only. Card is not in the printer description, so it counts
    // as a custom size and must be blocked with *Punch, while Letter stays free.
    const auto model =
        LoadWithSizesOfServer(R"(*%VYXUIConstraints Both: "*PageSize CustomPageSize0 *Punch True"
*%VYXUIConstraints: "*Punch True *PageSize CustomPageSize0"
)");
    for (const String size : {L"Letter", L"Card"}) {
        bool blocked = false;
        model->IsControlOptionConstrainedByOption({L"*Punch", L"True"}, {Key::PageSize, size}, blocked);
        EXPECT_EQ(blocked, size == L"Card");
    }
    KeyValues blocking;
    // The two rules describe the same conflict from both sides, so the blocking control could
    // easily be listed twice.
    model->FindOptionControl(Key::PageSize)->GetOptionConstrainingControls(L"Card", blocking);
    EXPECT_EQ(blocking, (KeyValues{{L"*Punch", L"True"}})) << "once";
}

TEST(PageSizeCatalog, SizesOfTheServerAreForbiddenOnlyUnderTheConditionsOfTheDescription)
{
    // Both rules carry the further condition that *Fold is True. Letter is named directly, and
    // Card has to inherit the rule of the custom size along with its condition.
    const auto model = LoadWithSizesOfServer(R"(*OpenUI *Fold/Fold: Boolean
*CloseUI: *Fold
*%VYXUIConstraints Auto: "*Punch True *PageSize Letter | *Fold True"
*%VYXUIConstraints: "*Punch True *PageSize CustomPageSize0 | *Fold True"
)");
    model->SetControlSetting(L"*Punch", L"True");
    for (const bool folded : {false, true}) {
        model->SetControlSetting(L"*Fold", folded ? L"True" : L"False");
        for (const String size : {L"Letter", L"Card"}) {
            bool blocked = false;
            model->IsControlOptionConstrained({Key::PageSize, size}, blocked);
            // *Punch is True in both rounds, so only the fold decides: unfolded, neither size is
            // blocked; folded, both are.
            EXPECT_EQ(blocked, folded) << size;
        }
    }
    // The rule for Letter is the one marked Auto, and the constraint has to report that.
    EXPECT_TRUE(model->IsAutoSolvedConstraint({Key::PageSize, L"Letter"}, {L"*Punch", L"True"}));
}

TEST(PageSizeCatalog, JobsKeepTheirSizeWhenTheCatalogChanges)
{
    // Lengths given by the job win over those of the catalog: OldCard with "1 2" keeps them, and
    // only with "False" does it take 310 by 460. Card is still published, so it stays when the
    // lengths of the job equal its own, even if written "300.00 450.00", and its own size is then
    // cleared to "False". Other lengths turn it into a custom size. The page size itself is not
    // touched by this call.
    const struct {
        const wchar_t* job;
        const wchar_t* expected;
    } cases[] = {
        {L"user=Letter", L"user=Letter"},
        {L"user=customuserpagesize0", L"user=customuserpagesize0"},
        {L"user=Gone|userOwn=1 2", L"user=own|userOwn=1 2"},
        {L"user=Old", L"user=own|userOwn=500 700"},
        {L"user=OldCard|userOwn=1 2", L"user=own|userOwn=1 2"},
        {L"user=OldCard|userOwn=False", L"user=own|userOwn=310 460"},
        {L"user=Card|userOwn=300.00 450.00", L"user=Card|userOwn=False"},
        {L"user=Card|userOwn=False", L"user=Card|userOwn=False"},
        {L"user=Card|userOwn=1 2", L"user=own|userOwn=1 2"},
        {L"page=Old", L"page=Old"},
    };
    const auto model = LoadWithCatalog();
    for (const auto& row : cases) {
        KeyValues settings = Pairs(row.job);
        model->ValidateAndHandleSizeCatalogSetting(settings);
        EXPECT_EQ(Text(settings), row.expected) << row.job;
    }
}

TEST(PageSizeCatalog, PrintSizesAreKeptToo)
{
    // Follows the same rules for the print size. Published sizes stay, and unpublished or unknown
    // ones become custom sizes. The last row has its keys without asterisks, and they have to be
    // recognized and written back in that spelling.
    const struct {
        const wchar_t* job;
        const wchar_t* expected;
    } cases[] = {
        {L"print=SameAsPageSize", L"print=SameAsPageSize"},
        {L"print=Card", L"print=Card"},
        {L"print=Old", L"print=own|printOwn=500 700"},
        {L"print=OldCard|printOwn=1 2", L"print=own|printOwn=1 2"},
        {L"print=Gone|printOwn=1 2", L"print=own|printOwn=1 2"},
        {L"QZPrintSize=Old|CustomPrintSize=False", L"QZPrintSize=CustomPrintSize|CustomPrintSize=500 700"},
    };
    const auto model = LoadWithCatalog();
    KeyValues settings = Pairs(L"print=Old");
    model->ValidateAndHandleSizeCatalogSettingEx(settings);
    // Runs before the keyword is set below, since the same job has to change once the server wants
    // print sizes.
    EXPECT_EQ(Text(settings), L"print=Old") << "the server did not ask for print sizes";

    model->m_outputPaperSizeKeys = L"QZPrintSize";
    for (const auto& row : cases) {
        settings = Pairs(row.job);
        model->ValidateAndHandleSizeCatalogSettingEx(settings);
        EXPECT_EQ(Text(settings), row.expected) << row.job;
    }
}

TEST(OutputPaperSizeKeys, TheServerNamesTheKeywordsOfThePageSize)
{
    // An empty wish or a "NO" in any case, even behind another keyword, leaves the job alone.
    // Otherwise the wanted keywords replace the page size, a print size already in the job wins
    // over the page and user sizes, and the user size is used when there is no page size. The page
    // size stays if it is wanted itself or if the job has an impose template.
    const struct {
        const wchar_t* wanted;
        const wchar_t* job;
        const wchar_t* expected;
    } cases[] = {
        {L"", L"page=A4", L"page=A4"},
        {L"NO", L"page=A4", L"page=A4"},
        {L"no", L"page=A4", L"page=A4"},
        {L"QZPrintSize:NO", L"page=A4", L"page=A4"},
        {L"QZPrintSize", L"*QZDuplex=False", L"*QZDuplex=False"},
        {L"QZPrintSize", L"page=A4|pageOwn=False", L"print=A4|printOwn=False"},
        {L"QZPrintSize", L"page=A4|user=A4|print=A3", L"print=A3"},
        {L"QZPrintSize", L"user=own|userOwn=1 2", L"print=own|printOwn=1 2"},
        {L"QZPrintSize", L"*QZImposeTemplate=T|page=A4", L"*QZImposeTemplate=T|page=A4|print=A4"},
        {L"PageSize:QZPrintSize", L"page=A4", L"page=A4|print=A4"},
    };
    // Each conversion gets a fresh model, so that no wish or scope carries over from the row
    // before.
    const auto convert = [](const wchar_t* wanted, const wchar_t* job, CTRL_SCOPE scope, bool keepPageSize) {
        const auto model = NewModel(scope);
        model->m_outputPaperSizeKeys = wanted;
        KeyValues settings = Pairs(job);
        model->GetSettingsWithOutputPaperSizeKey(settings, keepPageSize);
        return Text(settings);
    };
    for (const auto& row : cases)
        EXPECT_EQ(convert(row.wanted, row.job, SCOPE_APPLICATION, false), row.expected) << row.job;
    // The print size comes before the user size although the server names them the other way
    // round, and the custom lengths are copied to both.
    EXPECT_EQ(convert(L"QZUserPageSize:QZPrintSize", L"page=own|pageOwn=1 2", SCOPE_APPLICATION, false),
              L"print=own|printOwn=1 2|user=own|userOwn=1 2");
    EXPECT_EQ(convert(L"QZPrintSize", L"page=A4", SCOPE_APPLICATION, true), L"page=A4|print=A4");
    // For the driver scope the page size stays even without being asked for, unlike for an
    // application.
    EXPECT_EQ(convert(L"QZPrintSize", L"page=A4", SCOPE_DRIVER, false), L"page=A4|print=A4");
}

TEST(OutputPaperSizeKeys, ThePageSizeComesBackFromThePrintSize)
{
    // The opposite direction: the print size overwrites the page size, so A3 becomes A4 and
    // "pageOwn=False" is added. A custom print size brings its lengths along, which are placed
    // before the page size. SameAsPageSize names no size of its own, so the page size is left as
    // it is, just as when the job has no print size.
    const struct {
        const wchar_t* job;
        const wchar_t* expected;
    } cases[] = {
        {L"print=A4|page=A3", L"print=A4|page=A4|pageOwn=False"},
        {L"print=own|printOwn=1 2", L"print=own|printOwn=1 2|pageOwn=1 2|page=own"},
        {L"print=SameAsPageSize|page=A3", L"print=SameAsPageSize|page=A3"},
        {L"page=A3", L"page=A3"},
    };
    const auto model = NewModel();
    model->m_outputPaperSizeKeys = L"QZPrintSize";
    for (const auto& row : cases) {
        KeyValues settings = Pairs(row.job);
        model->GetSettingsWithPageSizeAndOutputPaperSizeKey(settings, false);
        EXPECT_EQ(Text(settings), row.expected);
    }
}
