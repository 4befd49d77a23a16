#include "JobsFixture.h"
#include "jp/jobproperties/JPCC/QZClasses/records/CSPDDataProvider.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZWatermark.h"

namespace
{
/// One kind of extra sheet with a medium of its own.
struct Family {
    const wchar_t* prefix;
    void (QZControlInfo::*load)(const int& job, const KeyValues& settings);
    void (QZControlInfo::*get)(int job, KeyValues& settings) const;
    void (QZControlInfo::*update)(int job, const KeyValues& settings);
    void (QZControlInfo::*reset)(bool restore);
    void (QZControlInfo::*resetToServerDefault)();
    void (QZControlInfo::*addPrefix)(KeyValues& settings) const;
    void (QZControlInfo::*removePrefix)(KeyValues& settings) const;
    void (QZControlInfo::*getValid)(KeyValues& settings) const;
    void (QZControlInfo::*applyPreset)(const KeyValues& settings);
};
using Model = QZControlInfo;
constexpr Family kFamilies[] = {
    {L"SlipSheet_", &Model::SetSlipSheetFromJobSetting, &Model::GetSlipSheetSettings,
     &Model::UpdateSlipSheetSettings, &Model::ResetSlipSheetSettings, &Model::ResetSlipSheetToServerDefault,
     &Model::AddSlipSheetKeyPrefix, &Model::RemoveSlipSheetKeyPrefix, &Model::GetSlipSheetValidSettings,
     &Model::ApplyJobTemplateToSlipSheet},
    {L"CoverPage_", &Model::SetCoverPageFromJobSetting, &Model::GetCoverPageSettings,
     &Model::UpdateCoverPageSettings, &Model::ResetCoverPageSettings, &Model::ResetCoverPageToServerDefault,
     &Model::AddCoverPageKeyPrefix, &Model::RemoveCoverPageKeyPrefix, &Model::GetCoverPageValidSettings,
     &Model::ApplyJobTemplateToCoverPage},
    {L"PadCover_", &Model::SetPadBackCoverFromJobSetting, &Model::GetPadBackCoverSettings,
     &Model::UpdatePadBackCoverSettings, &Model::ResetPadBackCoverSettings,
     &Model::ResetPadBackCoverToServerDefault, &Model::AddPadCoverKeyPrefix, &Model::RemovePadCoverKeyPrefix,
     &Model::GetPadCoverValidSettings, &Model::ApplyJobTemplateToPadBackCover},
};

class RecordsOfJobs : public Jobs
{
protected:
    RecordsOfJobs() { CreateJobs(2); }

    KeyValues SpdMedia(int job) const
    {
        KeyValues mapping;
        m_model->GetSPDMediaMapping(job, mapping);
        return mapping;
    }
};
}  // namespace

TEST_F(RecordsOfJobs, MediaOfExtraSheetsFollowTheirJob)
{
    for (const Family& family : kFamilies) {
        SCOPED_TRACE(String(family.prefix).utf8_string());
        Model& model = *m_model;
        const auto get = [&](int job) {
            KeyValues settings;
            (model.*family.get)(job, settings);
            return settings;
        };
        const String key = String(family.prefix) + L"QZMediaType";
        const KeyValues heavy = {{Key::QZMediaType, L"Heavy"}};
        const KeyValues plain = {{Key::QZMediaType, L"Plain"}};
        (model.*family.load)(0, {{key, L"Heavy"}, {L"QZDuplex", L"TopTop"}});
        EXPECT_EQ(get(0), heavy);

        (model.*family.update)(0, plain);
        (model.*family.load)(1, {{key, L"Plain"}});
        (model.*family.reset)(false);
        EXPECT_EQ(get(0), plain);
        (model.*family.reset)(true);
        EXPECT_EQ(get(0), heavy) << "as it was loaded, whatever was loaded after it";
        (model.*family.resetToServerDefault)();
        EXPECT_TRUE(get(0).empty());

        (model.*family.applyPreset)({{L"*" + key, L"Plain"}});
        EXPECT_EQ(get(0), plain);
        EXPECT_EQ(get(1), plain) << "all selected jobs";

        Load(0, {{key, L"Heavy"}});
        EXPECT_LT(StrUtl::FindKey(Save(0), L"*" + key, false), 0) << "the job's list would have it twice";

        KeyValues list = {{Key::QZMediaType, L"Heavy"}, {Key::QZMediaColor, L"*"}};
        (model.*family.getValid)(list);
        EXPECT_EQ(list, heavy);
        (model.*family.addPrefix)(list);
        EXPECT_EQ(list.front().key, key);
        list.emplace_back(L"other");
        (model.*family.removePrefix)(list);
        EXPECT_EQ(list, (KeyValues{heavy.front(), KeyValue(L"other")}));
    }
}

TEST_F(RecordsOfJobs, PresetsReplaceTheMappingsOfSelectedJobsOnly)
{
    const auto row = [](const wchar_t* type, const wchar_t* prefix) {
        wxString typeKey;
        wxString colorKey;
        wxString catalogKey;
        CSPDDataProvider::FormatSPDMediaMappingKeys(0, typeKey, colorKey, catalogKey);
        return KeyValues{{prefix + typeKey, type}, {prefix + colorKey, L"Blue"}, {prefix + catalogKey, L"7"}};
    };
    m_model->SetSPDMappingFromJobSetting(0, row(L"Old", L""));
    m_model->SetSPDMappingFromJobSetting(1, row(L"Old", L""));

    m_model->SetJobSelected({1});
    m_model->ApplyJobTemplateToSPDMapping(row(L"New", L"*"));
    EXPECT_EQ(SpdMedia(0), row(L"Old", L""));
    EXPECT_EQ(SpdMedia(1), row(L"New", L""));

    // One mapping cannot speak for several jobs.
    m_model->SetJobSelected({0, 1});
    m_model->ApplyJobTemplateToSPDMapping(row(L"New", L"*"));
    EXPECT_TRUE(SpdMedia(0).empty());
    EXPECT_TRUE(SpdMedia(1).empty());
    m_model->ResetJobsSPDMapping(true);
    EXPECT_EQ(SpdMedia(0), row(L"Old", L""));
}

TEST_F(RecordsOfJobs, APresetTakesThePageMappingAwayOnlyWithItsSwitch)
{
    const auto variablePagesAfter = [&](const KeyValue& preset) {
        m_model->ApplyJobTemplateToEnTJMapping({preset});
        KeyValues mapping;
        m_model->GetEnTJMappingInfo(0, mapping);
        const int index = StrUtl::FindKey(mapping, L"*QZEnTJVariablePageMap", false);
        return index < 0 ? String() : mapping[index].value;
    };
    KeyValues mapping;
    CSPDDataProvider::ConvertEnTJMappingToKeyValueSet(true, 1, 2, {1, 1}, {0, 1}, mapping);
    m_model->SetJobSelected({0});
    m_model->ApplyJobTemplateToEnTJMapping(mapping);

    EXPECT_EQ(variablePagesAfter({L"*QZDuplex", L"TopTop"}), L"0 1 ");
    EXPECT_EQ(variablePagesAfter({L"*QZUseMaster", L"formU2"}), L"1 ");
    EXPECT_EQ(variablePagesAfter({L"*QZEnhancedTJ", L"False"}), L"");
}

TEST_F(RecordsOfJobs, APresetRecordsThemForOneJob)
{
    m_model->SetSlipSheetFromJobSetting(0, {{L"SlipSheet_QZMediaType", L"Heavy"}});
    for (const bool single : {true, false}) {
        m_model->SetJobSelected(single ? std::vector<int>{0} : std::vector<int>{0, 1});
        EXPECT_EQ(m_model->CreateJobTemplate(L"Mine", L"17", single ? 3 : 0, {}, false, TMPLT_LOCAL), kOk);
        KeyValues settings;
        KeyValues mixedMedia;
        m_model->GetCurrentJobPropertiesForPreset(settings, mixedMedia, {}, TMPLT_LOCAL, 0);
        EXPECT_EQ(StrUtl::GetValue(settings, L"*SlipSheet_QZMediaType"), single ? L"Heavy" : L"");
    }
    String timeStamp;
    EXPECT_EQ(m_model->GetJobTemplateTimeStamp(L"MINE", timeStamp), kOk);
    EXPECT_EQ(timeStamp, L"17");
}

TEST_F(RecordsOfJobs, APresetBringsThemToTheJobs)
{
    for (const Family& family : kFamilies) {
        const String name = family.prefix;
        m_model->CreateJobTemplate(name, {KeyValue(name + L"QZMediaType", L"Heavy")}, {}, TMPLT_LOCAL);
        ASSERT_EQ(m_model->ApplyJobTemplate({}, name, TMPLT_LOCAL), kOk);
        KeyValues settings;
        ((*m_model).*family.get)(1, settings);
        EXPECT_EQ(StrUtl::GetValue(settings, Key::QZMediaType), L"Heavy") << name;
    }
}

TEST_F(RecordsOfJobs, DeletingAnUnknownPresetLeavesTheServerPreset)
{
    String timeStamp;
    ASSERT_EQ(m_model->CreateJobTemplateFromSettings(L"Server", timeStamp, {{L"QZDuplex", L"TopTop"}}, {}, {},
                                                     {}, TMPLT_SERVER),
              kOk);
    EXPECT_EQ(m_model->DeleteJobTemplate(L"Unknown", TMPLT_LOCAL), kFailed);
    EXPECT_EQ(m_model->ApplyJobTemplate({}, L"Server", TMPLT_SERVER), kOk);
    EXPECT_EQ(JobValue(1, Key::QZDuplex), L"TopTop");
    EXPECT_EQ(m_model->DeleteJobTemplate(L"Server", TMPLT_SERVER), kOk);
    EXPECT_EQ(m_model->ApplyJobTemplate({}, L"Server", TMPLT_SERVER), kFailed);
}

TEST_F(RecordsOfJobs, TheMappingIsOnByItsSwitch)
{
    m_model->CreateControl(Key::FPVDP, UI_NOTE, L"", {Key::QZUseSPDMediaMapping, L""}, false);
    const struct {
        String value;
        bool on;
    } cases[] = {
        {L"", false}, {L"FALSE", false}, {L"False", false}, {GetUnknownSetting(), false}, {L"True", true},
    };
    for (const auto& row : cases) {
        m_model->FindSettingControl(Key::QZUseSPDMediaMapping)->m_setting = row.value;
        EXPECT_EQ(m_model->IsSPDMediaMappingEnabled(-1), row.on) << row.value;
    }
    m_model->SetSPDMappingJobsControls(false);
    m_model->SetSPDMappingJobsControls(true);
    EXPECT_TRUE(m_model->IsControlHidden(Key::QZUseSPDMediaMapping));
}

TEST_F(RecordsOfJobs, WatermarksNeedADriver)
{
    EXPECT_EQ(m_model->GetNewWatermark(), nullptr);
    EXPECT_EQ(m_model->GetWatermark(1), nullptr);
    String settings;
    EXPECT_EQ(m_model->GetWatermark(1, settings), kFailed);
    m_model->AddWatermarks({L"Draft"});

    const auto driver = LoadModel(kPress, SCOPE_DRIVER);
    QZWatermark* draft = driver->GetNewWatermark();
    ASSERT_NE(draft, nullptr);
    draft->m_text = L"Draft";
    driver->AddWatermark(draft);
    EXPECT_EQ(driver->GetWatermark(0), nullptr);
    EXPECT_EQ(driver->GetWatermark(1), draft);
    EXPECT_EQ(driver->GetWatermark(2), nullptr);
}
