#include "jp/serverdatamanager/qzsdm/api/Entry.h"
#include "jp/serverdatamanager/qzsdm/operations/Operations.h"
#include "jp/serverdatamanager/qzsdm/operations/SupplyLevels.h"
#include "tests/jp/serverdatamanager/qzsdm/TestSession.h"

#include <dlfcn.h>
#include <pwd.h>

#include <wx/utils.h>

using testing::Contains;
using testing::UnorderedElementsAre;

namespace
{
using Queries = ConnectedTest;
using Features = ServerTest;

/// In place of the account that runs the tests, if it names somebody.
passwd otherAccount{};
}  // namespace

extern "C" [[gnu::visibility("default")]] passwd* getpwuid(uid_t user)
{
    static const auto original = reinterpret_cast<decltype(&getpwuid)>(dlsym(RTLD_NEXT, "getpwuid"));
    return otherAccount.pw_name ? &otherAccount : original(user);
}

TEST_F(Features, TraysNeedTheCatalogOfTheirOwnKind)
{
    const std::pair<const char*, bool> cases[] = {
        {R"({"PC_TrayAssociation": "yes", "PRODUCTION1_PAPER_CATALOG": "yes"})", true},
        {R"({"PC_TrayAssociation": null, "PC_NONPPP_TrayAssociation": "yes", "NONPPP_PAPER_CATALOG": null})",
         false},
        {R"({"PRODUCTION1_PAPER_CATALOG": null, "NONPPP_PAPER_CATALOG": "yes"})", true},
    };
    for (const auto& [features, supported] : cases) {
        server.Patch("server.json", R"({"features": )" + std::string(features) + "}");
        const TestSession session;
        EXPECT_EQ(sdm::Entry<sdm::IsPCTrayAssociationSupported>::Call(session.handle), supported) << features;
    }
}

TEST_F(Features, YesAndPositiveNumbersCount)
{
    server.Patch("server.json", R"({"features": {"a": "yes", "b": "2", "c": "0", "d": "true", "e": "no"}})");
    const TestSession session;
    String supported;
    for (const wchar_t* feature : {L"a", L"b", L"c", L"d", L"e", L"f"})
        if (session.table.IsServerFeatureSupported(session.handle, feature)) supported += feature;
    EXPECT_EQ(supported, L"ab");
}

TEST_F(Queries, ServerInformation)
{
    const auto info = [&](JPSERVERINFO item) {
        SDMText text;
        return table.GetServerInfo(owner, item, text.Out()) ? String(text.get()) : String(L"none");
    };
    const std::pair<JPSERVERINFO, const wchar_t*> cases[] = {
        {SDM_INFO_NAME, L"Sample Server"},
        {4, L"Sample Print Shop"},
        {SDM_INFO_DISK_FREE, L"335007449088"},
        {SDM_INFO_DISK_TOTAL, L"500107862016"},
        {8, L"4"},
        {SDM_INFO_PRODUCT_FAMILY, L"Sample Press"},
        {SDM_INFO_HUEVANT, L"5.1"},
        {SDM_INFO_SERVER_NUMBER, L"62"},
        {SDM_INFO_ENGINE_KICKOUT, L"OFF"},
        {18, L"none"},
        {21, L"none"},
        {-1, L"none"},
    };
    for (const auto& [item, text] : cases)
        EXPECT_EQ(info(item), text) << item;
    server.Fail("SERVER_getDiskInfo", -4);
    EXPECT_EQ(info(SDM_INFO_DISK_FREE), L"476940");
}

TEST_F(Queries, DefaultsAreAnsweredAndRemembered)
{
    const SDMList list = MakeSDMKeyList({L"QZFinisherOpt", L"QZColorMode"});
    EXPECT_EQ(table.GetPPDDefaults(owner, 2, list.get()), SDM_ERR_DEVICE);
    ASSERT_EQ(table.GetPPDDefaults(owner, 0, list.get()), SDM_OK);
    EXPECT_EQ(Value(list, L"QZFinisherOpt"), L"PB300");
    EXPECT_THAT(session.Data().m_vecDevices[0].m_vecPPDDefaults,
                Contains(KeyValue(L"QZFinisherOpt", L"PB300")));
}

TEST_F(Queries, OptionsOutsideTheDescription)
{
    const wchar_t keys[] = L"QZUnknown\0QZControlBar\0";
    SDMList options;
    ASSERT_EQ(table.UpdateOutsidePPDOptions(owner, L"dynamic", 0, (wchar_t**)keys), SDM_OK);
    ASSERT_EQ(table.GetOutsidePPDOptions(owner, 0, L"QZControlBar", options.Out()), SDM_OK);
    EXPECT_THAT(Keys(ToKeyValues(options.get())), Contains(L"True"));
    EXPECT_EQ(table.GetOutsidePPDOptions(owner, 0, L"QZUnknown", options.Out()), SDM_ERR_NOT_FOUND);
    EXPECT_EQ(table.GetOutsidePPDOptions(owner, 1UL << 32, L"QZControlBar", options.Out()), SDM_ERR_DEVICE);
}

TEST_F(Queries, SmallDocumentsHoldOnlyTheirPart)
{
    SDMText document;
    CSDMData part;
    ASSERT_EQ(table.UpdateTesselMasters(owner, document.Out()), SDM_OK);
    ASSERT_TRUE(CSDMDataXMLReader(part).ReadXML(document.get()));
    EXPECT_EQ(part.m_mapTJMasters.count(L"104"), 1u);
    EXPECT_TRUE(part.m_vecDevices.empty());

    ASSERT_EQ(table.UpdateHuevantOptions(owner, 0, document.Out()), SDM_OK);
    ASSERT_TRUE(CSDMDataXMLReader(part).ReadXML(document.get()));
    ASSERT_EQ(part.m_vecDevices.size(), 1u);
    EXPECT_EQ(part.m_vecDevices[0].m_mapHuevantDynamic.count(L"QZOutProfile"), 1u);
    for (const int device : {-1, 2, INT_MAX})
        EXPECT_EQ(table.UpdateHuevantOptions(owner, device, document.Out()), SDM_ERR_DEVICE);
}

TEST_F(Queries, AttributesAndDictionaries)
{
    SDMText text, second;
    wchar_t** values = nullptr;
    int count = 0;
    ASSERT_TRUE(table.GetAttributeValues(owner, 0, L"QZColorantHelpKey", text.Out(), &values, &count));
    EXPECT_STREQ(text.get(), L"NONWHITEAREA_HELP_CLEAR");
    EXPECT_EQ(TakeCallocTexts(values, count).size(), 39u);
    EXPECT_FALSE(table.GetAttributeValues(owner, 0, L"missing", text.Out(), &values, &count));
    EXPECT_TRUE(values == nullptr && count == 0);
    EXPECT_FALSE(table.GetAttributeValue(owner, 1UL << 32, L"PHYSMEMSIZE", text.Out())) << "not device 0";

    ASSERT_EQ(table.GetServerValueFromDict(owner, 0, text.Out(), L"SPD_MAPPING_ENABLE"), SDM_OK);
    EXPECT_STREQ(text.get(), L"YES");
    SDMList list;
    long pairs = 0;
    ASSERT_EQ(table.GetDynKeyServerValuesFromDict(owner, 0, list.Out(), &pairs), SDM_OK);
    EXPECT_EQ(pairs, 1);
    ASSERT_EQ(table.GetServerMessages(owner, 0, text.Out(), second.Out()), SDM_OK);
    EXPECT_STREQ(second.get(), L"Tray 2 is nearly empty");
    ASSERT_EQ(table.GetDeviceMailBoxNames(owner, 0, list.Out()), SDM_OK);
    EXPECT_EQ(list->ulCount, 100u);
}

TEST_F(Queries, TraysTonersAndFonts)
{
    SDMPtr<SDMTrayInfoArray> trays;
    ASSERT_EQ(table.GetTrayInfo(owner, 0, trays.Out()), SDM_OK);
    ASSERT_EQ(trays->nCount, 3);
    EXPECT_STREQ(trays->pTrays[1].pszTrayName, L"Tray 2");
    EXPECT_STREQ(trays->pTrays[1].pszMediaKey, L"SRA3 SEF");
    EXPECT_STREQ(trays->pTrays[1].pszMediaTypeKey, L"Gloss");
    EXPECT_EQ(trays->pTrays[1].nLevel, 5);
    EXPECT_EQ(table.GetTrayInfo(owner, 9, trays.Out()), SDM_ERR_NOT_FOUND);

    SDMPtr<SDMTonerInfoArray> toners;
    ASSERT_EQ(table.GetTonerInfo(owner, 0, toners.Out()), SDM_OK);
    ASSERT_EQ(toners->nCount, 5);
    const SDMTonerInfo &cyan = toners->pToners[0], &clear = toners->pToners[4];
    EXPECT_TRUE(cyan.nLevel == 82 && cyan.nRed == -1 && !cyan.pszSpecialtyName);
    EXPECT_EQ(std::make_tuple(clear.nRed, clear.nGreen, clear.nBlue), std::make_tuple(214, 226, 236));
    EXPECT_STREQ(clear.pszSpecialtyName, L"V");

    SDMPtr<SDMFontInfoArray> fonts;
    ASSERT_EQ(table.GetFonts(owner, fonts.Out()), SDM_OK);
    ASSERT_GT(fonts->ulCount, 0u);
    const Strings sizes = Keys(ToKeyValues(fonts->pFonts[0].pSizes));
    EXPECT_TRUE(sizes.size() == 31 && sizes.front() == L"6" && sizes.back() == L"36");
}

TEST(SupplyLevels, CodesAndPercentages)
{
    struct Case {
        int level, capacity, tray, toner;
    };
    const Case cases[] = {{250, 500, 50, 50}, {499, 500, 100, 99}, {INT_MAX, 1, 100, 100}, {10, 0, 0, -2},
                          {-3, 100, -3, 5},   {1, -2, 0, 25},      {7, -2, 0, 100},        {-1, 100, -1, 100},
                          {0, 100, 0, 0},     {-2, 100, -2, -2}};
    for (const Case& row : cases) {
        EXPECT_EQ(sdm::GetTrayLevel(row.level, row.capacity), row.tray) << row.level << '/' << row.capacity;
        EXPECT_EQ(sdm::GetTonerLevel(row.level, row.capacity), row.toner) << row.level << '/' << row.capacity;
    }
}

TEST_F(Queries, HelpIsPiecedTogether)
{
    const auto help = [&] {
        SDMPtr<wchar_t*> texts;
        long count = 0;
        EXPECT_EQ(table.GetLoclHelpStrings(owner, 0, nullptr, nullptr, texts.Out(), &count), SDM_OK);
        const Strings copies = ToStrings(texts.get(), count);
        std::for_each(texts.get(), texts.get() + count, SDMFree);
        return copies;
    };
    const Strings texts = help();
    ASSERT_EQ(texts.size(), 39u);
    EXPECT_EQ(texts[1].utf8_string(), *server.Get("strings/en.json", "//HELP_CLEAR_PAGE") +
                                          *server.Get("strings/en.json", "//HELP_CLEAR_MOST"));

    server.Fail("ATTR_getAttributeValues", -2, 1);
    server.Set("devices.json", "/0/attributes/QZCDI_Version", "\"22\"");
    EXPECT_EQ(help().size(), 24u);
}

TEST_F(Queries, Color)
{
    wchar_t** texts = nullptr;
    unsigned long count = 0;
    SDMText text, time;
    ASSERT_EQ(table.GetOutputProfIdForSelColorant(owner, L"CMYK", &texts, &count, text.Out()), SDM_OK);
    EXPECT_EQ(TakeCallocTexts(texts, count), (Strings{L"ICC0OC01", L"ICC0OU01", L"ICC0OG01"}));
    EXPECT_STREQ(text.get(), L"ICC0OC01");

    wchar_t** times = nullptr;
    long* minutes = nullptr;
    ASSERT_EQ(table.GetCalibrationEx(owner, L"101", false, &texts, &times, &minutes, &count), SDM_OK);
    EXPECT_EQ(TakeCallocTexts(texts, count).size(), 2u);
    EXPECT_THAT(TakeCallocTexts(times, count), testing::Each(testing::Ne(L"")));
    ASSERT_NE(minutes, nullptr);
    EXPECT_GT(minutes[0], minutes[1]);
    std::free(minutes);

    ASSERT_EQ(table.GetCalibration(owner, L"Sample Press Gloss", text.Out(), time.Out()), SDM_OK);
    EXPECT_TRUE(String(time.get()).StartsWith(L"FACTORY"));

    SDMList list;
    ASSERT_EQ(table.GetAllDeviceLinkProfiles(owner, 0, list.Out()), SDM_OK);
    EXPECT_EQ(list->ulCount, 3u);
    wchar_t description[] = L"sRGB";
    wchar_t* descriptions[] = {description};
    long one = 1;
    ASSERT_EQ(table.GetOutProfIdsForDescriptions(owner, descriptions, list.Out(), &one), SDM_OK);
    EXPECT_EQ(Value(list, L"sRGB"), L"ICC0SR01");
}

TEST_F(Queries, Presets)
{
    ASSERT_EQ(table.AddServerPreset(owner, L"Café", MakeSDMList({KeyValue(L"PageSize", L"A3")}).get(), 0),
              SDM_OK);
    EXPECT_EQ(table.AddServerPreset(owner, L"", MakeSDMList({KeyValue(L"PageSize", L"A3")}).get(), 0),
              SDM_ERR_ARGUMENT);
    wchar_t** names = nullptr;
    int count = 0;
    ASSERT_EQ(table.GetServerPresetNamesList(owner, &names, &count, 0), SDM_OK);
    EXPECT_THAT(TakeCallocTexts(names, count),
                UnorderedElementsAre(L"A5 booklet", L"Café", L"Staff newsletter"));

    SDMList job, lockedJob, impose, lockedImpose, attributes;
    ASSERT_EQ(table.GetServerPresetDataByName(owner, L"Café", job.Out(), impose.Out(), attributes.Out()),
              SDM_OK);
    EXPECT_EQ(Value(job, L"PageSize"), L"A3");
    ASSERT_EQ(table.GetServerPresetLockedDataByName(owner, L"Staff newsletter", job.Out(), lockedJob.Out(),
                                                    impose.Out(), lockedImpose.Out(), attributes.Out()),
              SDM_OK);
    EXPECT_THAT(Keys(ToKeyValues(lockedJob.get())), UnorderedElementsAre(L"QZStapler", L"QZColorMode"));
    EXPECT_EQ(Value(job, L"QZDuplex"), L"TopTop");
    EXPECT_FALSE(impose || lockedImpose);

    const auto file = server.Local("template");
    ASSERT_EQ(table.GetServerPresetImposeTemplate(owner, L"A5 booklet", file.wstring().c_str()), SDM_OK);
    EXPECT_EQ(ReadFile(file), server.Read("attachments/1"));

    const auto copy = server.Local("copy");
    ASSERT_EQ(sdm::Entry<sdm::UploadImposeTemplate>::Call(owner, L"Café", file.wstring().c_str()), SDM_OK);
    ASSERT_EQ(table.GetServerPresetImposeTemplate(owner, L"Café", copy.wstring().c_str()), SDM_OK);
    EXPECT_EQ(ReadFile(copy), ReadFile(file));
}

TEST_F(Queries, QueuesAndVirtualPrinters)
{
    SDMList settings, locked, imposeTemplate;
    ASSERT_EQ(SDMGetQueueAttributes(owner, L"A5 booklets", settings.Out(), locked.Out()), SDM_OK);
    EXPECT_EQ(Value(locked, L"QZStapler"), L"Center");
    ASSERT_EQ(table.GetHoldQueueAttributes(owner, settings.Out(), locked.Out()), SDM_OK);
    EXPECT_TRUE(settings && !locked);

    ASSERT_EQ(sdmGetVirtualPrintersInfo(owner, L"A5 booklets", settings.Out(), imposeTemplate.Out()), SDM_OK);
    EXPECT_EQ(Keys(ToKeyValues(imposeTemplate.get())), Strings{L"2-up saddle"});
    ASSERT_EQ(SDMGetVPImposeTemplate(owner, L"hold", imposeTemplate.Out()), SDM_OK);
    EXPECT_EQ(imposeTemplate->ulCount, 0u);
}

TEST_F(Queries, AComputerOfADomainNamesItsUserWithTheDomain)
{
    char login[] = "SHOP\\ann", noFullName[] = "";
    otherAccount.pw_name = login;
    otherAccount.pw_gecos = noFullName;
    long rights = 0;
    const auto validate = [&](const wchar_t* user) {
        return table.ValidateUserAuthentication(owner, SDM_LOGIN_SYSTEM, user, L"", &rights);
    };
    EXPECT_EQ(validate(L"SHOP\\ann"), SDM_OK);
    EXPECT_EQ(rights, SDM_RIGHT_BLACK_AND_WHITE | SDM_RIGHT_COLOR);
    EXPECT_EQ(validate(L"OTHER\\ann"), SDM_NOT_VALIDATED);
    otherAccount = {};
}

TEST_F(Queries, UsersAreValidatedByPasswordOrAsTheProcesssOwnLogin)
{
    server.AddUser("Ann", "secret");
    server.AddUser("SHOP\\Ann", "other");
    const String own = wxGetUserId();
    struct Case {
        enumSDMUserLoginType type;
        String user;
        const wchar_t* password;
        long result;
    };
    const Case cases[] = {
        {SDM_LOGIN_PASSWORD, L"Ann", L"secret", SDM_OK},
        {SDM_LOGIN_PASSWORD, L"Ann", nullptr, SDM_NOT_VALIDATED},
        {SDM_LOGIN_PASSWORD, L"SHOP\\Ann", L"secret", SDM_NOT_VALIDATED},
        {SDM_LOGIN_PASSWORD, L"SHOP\\Ann", L"other", SDM_OK},
        {SDM_LOGIN_SYSTEM, L"SHOP\\" + own, L"", SDM_OK},
        {SDM_LOGIN_SYSTEM, L"SHOP\\Ann", L"", SDM_NOT_VALIDATED},
        {SDM_LOGIN_SYSTEM, own, L"", SDM_OK},
        {SDM_LOGIN_SYSTEM, L"Ann", L"secret", SDM_NOT_VALIDATED},
    };
    for (const Case& row : cases) {
        long rights = 0;
        EXPECT_EQ(table.ValidateUserAuthentication(owner, row.type, row.user.wc_str(), row.password, &rights),
                  row.result)
            << row.user;
        if (row.type == SDM_LOGIN_SYSTEM) {
            EXPECT_EQ(rights, row.result ? 0 : SDM_RIGHT_BLACK_AND_WHITE | SDM_RIGHT_COLOR);
        }
    }

    server.LoseConnections();
    ASSERT_TRUE(host.RunUntil([&] { return !host.lost.empty(); }));
    for (const wchar_t* user : {L"Ann", L"SHOP\\Ann"}) {
        long rights = 0;
        EXPECT_LT(table.ValidateUserAuthentication(owner, SDM_LOGIN_PASSWORD, user, L"secret", &rights),
                  SDM_NOT_VALIDATED);
    }
}
