/*
 * Checks how the media records for pad back covers, cover pages and slip sheets translate settings
 * between the UI form, whose keys start with a star, and the job form, whose keys carry the
 * record's prefix. Each test builds a model from printer text and creates its records on a raw
 * pointer to that model, which must outlive them. Conversions rewrite the list they are given, and
 * the comparisons cover its order as well as its content.
 */
#include "jp/jobproperties/JPCC/QZClasses/records/QZCoverPageInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZPadBackCoverInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZSlipSheetInfo.h"
#include "tests/jp/core/PrintString.h"
#include "tests/jp/jobproperties/JPCC/QZClasses/ModelFixture.h"

namespace
{
constexpr char kSelectionPrinter[] = R"(*PPD-Adobe: "4.3"
*OpenUI *PageSize/Page Size: PickOne
*DefaultPageSize: A4
*PageSize A4/A4: ""
*CloseUI: *PageSize
*OpenUI *QZPCMID/Medium: PickOne
*DefaultQZPCMID: 7
*QZPCMID 7/Thick white: ""
*CloseUI: *QZPCMID
)";
constexpr char kPrintSize[] = R"(*OpenUI *QZPrintSize/Print Size: PickOne
*DefaultQZPrintSize: A4
*QZPrintSize A4/A4: ""
*CloseUI: *QZPrintSize
)";

// The two entries belong together: the first marks the size as custom, the second holds its
// dimensions. The tests index and compare them in this order.
const KeyValues kCustomSize = {{L"*PageSize", L"CustomPageSize0"}, {L"*CustomPageSize", L"612 792"}};
}  // namespace

TEST(MediaSelection, TravelsUnderItsPrefix)
{
    const auto model = LoadModel(kSelectionPrinter);
    const QZPadBackCoverInfo pad(model.get());
    const QZCoverPageInfo cover(model.get());
    const QZSlipSheetInfo slip(model.get());
    for (const QZMediaSelectionInfo* record :
         std::initializer_list<const QZMediaSelectionInfo*>{&pad, &cover, &slip}) {
        const String prefix = record->GetKeyPredecessor();
        KeyValues settings = kCustomSize;
        settings.emplace_back(L"*QZPCMID", L"7");
        record->ConvertSettingsFromUI(settings);
        // One custom size leaves as four entries, a print size pair and a page size pair with the
        // same 612 792. The name comes from the printer text, where option 7 reads Thick white.
        EXPECT_EQ(settings, (KeyValues{{prefix + L"QZPrintSize", L"CustomPrintSize"},
                                       {prefix + L"PageSize", L"CustomPageSize0"},
                                       {prefix + L"CustomPrintSize", L"612 792"},
                                       {prefix + L"CustomPageSize", L"612 792"},
                                       {prefix + L"QZPCMID", L"7"},
                                       {prefix + L"QZPCName", L"Thick white"}}));
        record->ConvertSettingsToUI(settings);
        EXPECT_EQ(settings, (KeyValues{kCustomSize[0], kCustomSize[1], {L"*QZPCMID", L"7"}}));

        const KeyValues goneFromCatalog = {{prefix + L"QZPCMID", L"99"},
                                           {prefix + L"QZPCName", L"Thin blue"}};
        settings = goneFromCatalog;
        // Medium 99 is no option of this printer, so its name has to come from the settings. It is
        // read before the conversion to the UI form drops QZPCName; otherwise the way back could
        // not restore Thin blue.
        model->m_mediaNames.Read(settings);
        record->ConvertSettingsToUI(settings);
        record->ConvertSettingsFromUI(settings);
        EXPECT_EQ(settings, goneFromCatalog);
    }
}

TEST(MediaSelection, KeepsItsPaperInTheOtherKindOfHost)
{
    const std::string printer = std::string(kSelectionPrinter) + kPrintSize;
    const auto application = LoadModel(printer.c_str());
    const auto driver = LoadModel(printer.c_str(), SCOPE_DRIVER);
    KeyValues settings = kCustomSize;
    QZSlipSheetInfo(application.get()).ConvertSettingsFromUI(settings);
    QZSlipSheetInfo(driver.get()).ConvertSettingsToUI(settings);
    // The same 612 792 reaches the driver model under print size keys, and the way back below
    // turns it into page size keys again.
    EXPECT_EQ(settings,
              (KeyValues{{L"*QZPrintSize", L"CustomPrintSize"}, {L"*CustomPrintSize", L"612 792"}}));
    QZSlipSheetInfo(driver.get()).ConvertSettingsFromUI(settings);
    QZSlipSheetInfo(application.get()).ConvertSettingsToUI(settings);
    EXPECT_EQ(settings, kCustomSize);
}

TEST(MediaSelection, KnowsItsOwnKeys)
{
    const auto model = LoadModel(kSelectionPrinter);
    const QZPadBackCoverInfo pad(model.get());
    const KeyValues job = {{L"QZMediaType", L"a"},
                           {L"PadCover_QZMediaType", L"b"},
                           {L"CoverPage_QZMediaType", L"c"},
                           {L"*PadCover_QZMediaWeight", L""},
                           {L"PadCover_QZMediaColor", L"*"}};
    KeyValues own;
    pad.FetchPadBackCoverFromJobSetting(job, own);
    pad.ConvertSettingsToUI(own);
    pad.GetValidSettings(own);
    // The key without a prefix and the cover page's key are not picked up. An empty value survives
    // the three steps, while the entry whose value is a lone star is gone.
    EXPECT_EQ(own, (KeyValues{{L"*QZMediaType", L"b"}, {L"*QZMediaWeight", L""}}));
    KeyValues foreign = {job[0], job[2]};
    pad.RemovePadCoverKeyPrefix(foreign);
    EXPECT_EQ(foreign, (KeyValues{job[0], job[2]}));
}

TEST(MediaSelection, BelongsToEachJob)
{
    const auto model = LoadModel(kSelectionPrinter);
    model->SetSlipSheetFromJobSetting(3, {{L"SlipSheet_QZMediaType", L"Plain"}});
    model->SetSlipSheetFromJobSetting(3, {{L"SlipSheet_QZMediaType", L"Heavy"}});
    const KeyValues loaded = {{L"*QZMediaType", L"Plain"}};
    KeyValues settings;
    model->GetSlipSheetSettings(3, settings);
    EXPECT_EQ(settings, loaded) << "a job keeps what it has";

    QZSlipSheetInfo record(model.get());
    // The record keeps its jobs apart from the model: job 3 was set there, yet it is unknown here
    // until the update below.
    EXPECT_FALSE(record.GetMediaSelectionSettings(3, settings));
    record.UpdateMediaSelectionSettings(3, loaded);
    record.BackupMediaSelectionSettings();
    // The backup has to be taken before this reset, which leaves job 3 present with an empty list.
    // ResetMediaSelectionSettings brings the backup back when passed true, not when passed false.
    record.ResetMediaSelectionToServerDefault(3);
    EXPECT_TRUE(record.GetMediaSelectionSettings(3, settings));
    EXPECT_TRUE(settings.empty());
    record.ResetMediaSelectionSettings(3, false);
    record.GetMediaSelectionSettings(3, settings);
    EXPECT_TRUE(settings.empty());
    record.ResetMediaSelectionSettings(3, true);
    record.GetMediaSelectionSettings(3, settings);
    EXPECT_EQ(settings, loaded);

    record.ClearMediaSelectionSettings(false);
    record.ResetMediaSelectionSettings(3, true);
    EXPECT_FALSE(record.GetMediaSelectionSettings(3, settings)) << "only a job that is there comes back";
}
