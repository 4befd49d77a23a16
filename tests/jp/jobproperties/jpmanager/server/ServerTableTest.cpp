// The server object on tables that are missing, old, or give odd answers.
#include "SourceDir.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"
#include "tests/jp/core/PrintString.h"
#include "tests/jp/jobproperties/jpmanager/TestLibraryServices.h"

#include <gtest/gtest.h>

namespace
{
const String kOffice = JP_SOURCE_DIR "/companion/servers/sample/descriptions/en/office.ppd";

/// Answers from a list: features by name, information by number, and "data".
class OddTables : public testing::Test
{
protected:
    OddTables()
    {
        table.nVersion = SDM_FUNCLIST_VERSION;
        table.pOwner = &answers;
        table.GetServerData = [](void* owner, wchar_t** out) -> long { return !Give(owner, L"data", out); };
        table.GetServerFeatureValue = [](void* owner, const wchar_t* name, wchar_t** out) {
            return Give(owner, name, out);
        };
        table.GetServerInfo = [](void* owner, JPSERVERINFO item, wchar_t** out) -> long {
            return Give(owner, std::to_string(item), out);
        };
        table.GetNonVexonCalibrationInfo = [](void* owner, wchar_t** out) -> long {
            return !Give(owner, L"calibration", out);
        };
    }

    static bool Give(void* owner, const String& key, wchar_t** out)
    {
        const String value = StrUtl::GetValue(*static_cast<KeyValues*>(owner), key);
        return !value.empty() && SDMAllocWFromString(value, out);
    }

    TestLibraryServices services{L""};
    KeyValues answers;
    SDMFuncList table = {};
    JPServer server{nullptr, &table};
};
}  // namespace

TEST_F(OddTables, LoadingFailsWithoutAModel)
{
    EXPECT_FALSE(JPServer(nullptr, nullptr).GetData());
    for (const char* data : {"", "<SDMData", "<SDMData></SDMData>", "Demo", "Demo1/no/such.ppd"}) {
        answers = {{"data", data}};
        JPServer failing(nullptr, &table);
        EXPECT_FALSE(failing.GetData()) << data;
        EXPECT_EQ(failing.m_lLastJPError, kErrorLoadingFailed);
        EXPECT_FALSE(failing.IsBusy());
        EXPECT_EQ(failing.StartUISession(0), nullptr);
    }
}

TEST_F(OddTables, ADemoServerHasTheDefaultsOfItsDescription)
{
    for (const auto& [flag, scope] : {std::pair{"1", SCOPE_APPLICATION}, {"0", SCOPE_DRIVER}}) {
        answers = {{"data", String("Demo") + flag + kOffice}};
        JPServer demo(nullptr, &table);
        ASSERT_TRUE(demo.GetData());
        QZControlInfo* model = demo.StartUISession(0);
        EXPECT_EQ(model->m_Scope, scope);
        EXPECT_EQ(StrUtl::GetValue(demo.GetServerDefaults(0), "*num copies"), L"1");
        demo.CheckNewData(model);
        demo.EndUISession(model);
    }
}

TEST_F(OddTables, GenerationsAreToldByTheirVersions)
{
    const std::pair<KeyValues, bool> kPDFTabs[] = {
        {{}, false},
        {{{"1", "b_ostrel5.1"}}, true},
        {{{"1", "B_OSTREL3"}}, false},
        {{{"1", "B_OSTREL"}}, false},
        {{{"1", "B_OSTREL3"}, {"17", "11"}}, true},
        {{{"17", "10"}}, false},
        {{{"StackwellTabVersion", "2"}}, true},
        {{{"StackwellTabVersion", "3"}}, false},
        {{{"StackwellTabVersion", " 1"}}, false},
    };
    for (const auto& [given, supported] : kPDFTabs) {
        answers = given;
        EXPECT_EQ(server.IsServerPDFTabSupported(), supported) << testing::PrintToString(given);
    }
}

TEST_F(OddTables, AFunctionOfALaterVersionIsNotCalled)
{
    answers = {{"calibration", "a\\\\b\\"}};
    wxString text;
    table.nVersion = 11;
    EXPECT_EQ(server.GetNonVexonCalibrationInfo(text), kNotOffered);
    table.nVersion = 12;
    EXPECT_EQ(server.GetNonVexonCalibrationInfo(text), kOk);
    EXPECT_EQ(text, "a\n\nb\n");
    EXPECT_EQ(server.ValidateUserAuthentication(SDM_LOGIN_PASSWORD, L"a", L"b", nullptr), SDM_NOT_VALIDATED);
}

TEST_F(OddTables, TonersGetTheirLetters)
{
    table.GetTonerInfo = [](void*, unsigned long, SDMTonerInfoArray** out) {
        auto toners = MakeSDMBlock<SDMTonerInfoArray>(1, sdmMemTonerInfoArray);
        toners->pToners = MakeSDMBlock<SDMTonerInfo>(toners->nCount = 3).release();
        toners->pToners[0] = {MakeSDMText("VYXV13").release(), 40, 100, nullptr, -1, -1, -1, 0};
        toners->pToners[1] = {MakeSDMText("VYXV9").release(), 40, 0, nullptr, -1, -1, -1, 0};
        toners->pToners[2] = {nullptr, 5, 100, MakeSDMText("G").release(), 200, 160, 0, 0};
        *out = toners.release();
        return SDM_OK;
    };
    String colors;
    std::vector<int> levels;
    std::map<String, std::vector<int>> special;
    std::vector<bool> flags;
    ASSERT_TRUE(server.GetTonerInfo(colors, levels, special, flags));
    EXPECT_EQ(colors, L"LKG");
    EXPECT_EQ(levels, (std::vector{40, -1, 5}));
    EXPECT_EQ(special["G"], (std::vector{200, 160, 0}));
    EXPECT_EQ(flags, (std::vector{false, false, true}));
}

TEST_F(OddTables, TheDefaultTemplateHasNoNameForThePlugIn)
{
    table.ImposeCreateJob = [](void*, const wchar_t* job) -> long {
        return job == std::wstring(L"7") ? SDM_OK : SDM_ERR_FAILED;
    };
    table.ImposeSetTemplate = [](void* owner, const wchar_t* job, const wchar_t* name) {
        static_cast<KeyValues*>(owner)->emplace_back(job, name);
        return SDM_OK;
    };
    table.ImposeEnumTemplates = [](void*, const wchar_t*, const wchar_t*, SDMKeyValueList** out) {
        return SDMAllocKeyValueListFromKeyValueSet({{"", "Default"}, {"/t/a.tpl", "A"}}, out);
    };
    KeyValues templates;
    ASSERT_TRUE(server.GetImposeTemplates("7", "", templates));
    for (const KeyValue& option : templates)
        EXPECT_TRUE(server.SetImposeTemplate("7", option.key));
    EXPECT_FALSE(server.SetImposeTemplate("8", "/t/a.tpl"));
    EXPECT_EQ(templates.front().key, L"DefTemplateOpt");
    EXPECT_EQ(answers, (KeyValues{{"7", ""}, {"7", "/t/a.tpl"}}));
}

TEST(ServerLocale, ChoosesLanguageAndEncoding)
{
    EXPECT_EQ(GetLanguageFromLocale("PT_BR"), LANGUAGE_PORTUGUESE);
    EXPECT_EQ(GetLanguageFromLocale("DE"), LANGUAGE_ENGLISH);
    const std::tuple<const char*, CTRL_SCOPE, const char*, const wchar_t*> kTexts[] = {
        {"de", SCOPE_APPLICATION, "Gr\x9a\xa7", L"Größ"}, {"de", SCOPE_DRIVER, "Gr\x9a\xa7", L"Größ"},
        {"JA", SCOPE_APPLICATION, "\x83T", L"サ"},        {"ja", SCOPE_DRIVER, "サ", L"サ"},
        {"ru", SCOPE_APPLICATION, "\xc4\xe0", L"Да"},     {"pl", SCOPE_APPLICATION, "ż", L"ż"},
    };
    for (const auto& [locale, scope, bytes, text] : kTexts)
        EXPECT_EQ(wxString(bytes, *GetCSConvFromLocaleAndScope(locale, scope)), text) << locale;
}
