// Display strings, keys, defaults, users and the small facts of a server.
#include "LinkFixture.h"

namespace
{
using Queries = ConnectedTest;
}

// German display strings with characters inside and outside MacRoman. A context that has no such
// key falls back to the empty context, so Unknown with Size still gives Größe.
TEST_F(Queries, DisplayStringsAreRightOnAnEightBitServer)
{
    server.UseEncoding("MacRoman");
    server.Patch("strings/de.json", R"({"": {"Size": "Größe"}, "PageSize": {"B4": "東京"}})");
    Reconnect(L"de");
    String text;
    EXPECT_EQ(link->GetDisplayStringFast(id, L"Size", text), 0);
    EXPECT_EQ(text, L"Größe");
    const std::tuple<const wchar_t*, const wchar_t*, const wchar_t*> kCases[] = {
        {L"MediaColorName", L"White", L"Weiß"},
        {L"PageSize", L"B4", L"東京"},
        {L"Unknown", L"Size", L"Größe"}};
    for (const auto& [context, key, expected] : kCases) {
        EXPECT_EQ(link->GetDisplayStringWithContextFast(id, context, key, text), 0);
        EXPECT_EQ(text, expected);
    }
    EXPECT_EQ(link->GetDisplayStringWithContextFastExWithEngLocale(id, 1, L"", L"DEVICE_READY", text), 0);
    // This variant doesn't fall back to the empty context, so the lookup that succeeded above is
    // now an error.
    EXPECT_EQ(link->GetUTF8DisplayStringWithContextFast(id, 0, L"Unknown", L"Size", text), -33);
    EXPECT_EQ(link->GetDisplayStringWithContextFastEx(id, 2, L"", L"Size", text), -3003);
    // Still the answer of the English lookup, which shows that the two failed calls left the text
    // alone.
    EXPECT_EQ(text, "Ready to print");

    // With the session refused, the UTF-8 call reports the error while the other one still finds
    // its strings.
    server.Fail("LOCL_openSession", -35);
    Strings texts;
    const Strings contexts = {L"", L"", L"MediaColorName"}, keys = {L"Size", L"None such", L"White"};
    EXPECT_EQ(link->GetUTF8DisplayStringsWithContextFast(id, 0, contexts, keys, texts), -35);
    EXPECT_EQ(link->GetDisplayStringsWithContextFast(id, 0, contexts, keys, texts), 0);
    // A key without a string yields an empty entry in its place, so the answers stay parallel to
    // the contexts and keys.
    EXPECT_EQ(texts, (Strings{L"Größe", L"", L"Weiß"}));
}

// Labels for options, with one label removed from the server. A missing label is shown as the
// option's name between plus signs, whereas a failed lookup must be returned as an error.
TEST_F(Queries, AMissingLabelIsMarkedAndALossIsTold)
{
    // A null in the patch removes the entry, which leaves True without a label.
    server.Patch("strings/en.json", R"({"QZControlBar": {"True": null}})");
    server.Fail("LOCL_openSession", -34);
    CDataDeviceKeys keys;
    keys.m_strFlags = "dynamic";
    EXPECT_EQ(link->BlockGetKeysOptionsOutsidePPD(id, keys, true), 0);
    EXPECT_THAT(keys.m_mapKeyOptions, IsEmpty());

    const KeyValues expected = {{L"False", L"Off"}, {L"True", L"+++True+++"}};
    // Filled with an old option to show that the new list replaces the entry and isn't appended to
    // it.
    keys.m_mapKeyOptions[L"QZControlBar"] = {{L"Old", L"option"}};
    EXPECT_EQ(link->BlockGetKeysOptionsOutsidePPD(id, keys, false), 0);
    EXPECT_EQ(keys.m_mapKeyOptions[L"QZControlBar"], expected);
    KeyValues options;
    // The key is written in lower case here, and its options are found all the same.
    EXPECT_EQ(link->BlockGetGetAttrKeyValues(id, L"qzcontrolbar", options), 0);
    EXPECT_EQ(options, expected);

    // The sample server's devices have the indexes 0 and 1, so 2 is refused.
    keys.m_nDeviceIndex = 2;
    EXPECT_EQ(link->BlockGetKeysOptionsOutsidePPD(id, keys, false), -3023);
    server.Fail("LOCL_getStringWithContext", -102);
    EXPECT_EQ(link->BlockGetGetAttrKeyValues(id, L"QZControlBar", options), -102);
}

// Four options go in and two sizes come out. CustomUserPageSize is left out although it has the
// same attributes as Größe, and Bare is left out for having none.
TEST_F(Queries, TheSizeCatalogLeavesPlaceholdersOut)
{
    server.Set("devices.json", "/1/keys", R"([{"name": "QZUserPageSize", "options": [
        {"name": "A4", "flags": 8, "attributes": {"PaperDimension": "595.5 842"}},
        {"name": "Größe", "flags": 16, "attributes": {"a": "b"}},
        {"name": "CustomUserPageSize", "attributes": {"a": "b"}}, {"name": "Bare"}]}])");
    std::map<String, KeyValues> sizes;
    ASSERT_EQ(link->BlockGetSizeCatalogOptions(id, 1, L"QZUserPageSize", sizes), 0);
    EXPECT_THAT(sizes, SizeIs(2));
    // The flags turn into two yes-or-no entries ahead of the attributes. A4 has 8, which gives
    // bUnpublish True and bCustom False, while the 16 of Größe gives bCustom True.
    EXPECT_EQ(sizes[L"A4"], (KeyValues{{L"Name", L"A4"},
                                       {L"bCustom", L"False"},
                                       {L"bUnpublish", L"True"},
                                       {L"PaperDimension", L"595.5 842"}}));
    EXPECT_THAT(sizes[L"Größe"], IsSupersetOf({KeyValue(L"Name", L"Größe"), KeyValue(L"bCustom", L"True")}));
}

TEST_F(Queries, OptionsKeepTheirNamesOnAnEightBitServer)
{
    server.UseEncoding("MacRoman", 2);
    // An empty attributes object is enough to stay in the catalog, unlike no attributes at all,
    // and Größe passes without flags.
    server.Set("devices.json", "/1/keys", R"([{"name": "QZUserPageSize", "scopes": ["dynamic"], "options": [
        {"name": "Größe", "attributes": {}}, {"name": "東京", "flags": 16, "attributes": {}}]}])");
    server.Patch("strings/en.json", R"({"QZUserPageSize": {"Größe": "Size"}})");
    Reconnect();
    std::map<String, KeyValues> sizes;
    ASSERT_EQ(link->BlockGetSizeCatalogOptions(id, 1, L"QZUserPageSize", sizes), 0);
    ASSERT_THAT(sizes, UnorderedElementsAre(Key(L"Größe"), Key(L"東京")));
    // The map key stays the name the server uses, while the Name entry holds the translated label.
    EXPECT_EQ(StrUtl::GetValue(sizes[L"Größe"], L"Name"), L"Size");
    CDataDeviceKeys keys;
    keys.m_strFlags = "dynamic";
    keys.m_nDeviceIndex = 1;
    ASSERT_EQ(link->BlockGetKeysOptionsOutsidePPD(id, keys, false), 0);
    EXPECT_EQ(keys.m_mapKeyOptions[L"QZUserPageSize"].at(0), KeyValue(L"Größe", L"Size"));
}

// Defaults are gathered from several places and must come out the same whether or not the server
// can list the available ones.
TEST_F(Queries, DefaultsComeFromFourSourcesAlsoOnAnOlderServer)
{
    // The device's own default for this key has to lose against the color settings, which say
    // sRGB.
    server.Set("devices.json", "/0/defaults/QZRGBOverride", R"("overridden by the color settings")");
    const std::map<String, String> expected = {{L"QZColorMode", L"CMYK"},  {L"QZRGBOverride", L"sRGB"},
                                               {L"QZControlBar", L"True"}, {L"QZTrapping", L"True"},
                                               {L"USEMIXEDMEDIA", L"ON"},  {L"Unknown", L"False"}};
    CDataDeviceKeysDefaultValues defaults;
    for (const bool older : {false, true}) {
        if (older) server.Fail("ATTR_getAvailableDefaults", -100);
        // Each round starts from the same False values, so a key that no source knows is seen to
        // keep what the caller gave. QZTrapping isn't asked for, yet it is added to the result.
        defaults.m_mapKeyDefaults.clear();
        for (const auto& [key, value] : expected)
            if (key != L"QZTrapping") defaults.m_mapKeyDefaults[key] = L"False";
        EXPECT_EQ(link->BlockGetKeysDefaultValues(id, defaults), 0);
        EXPECT_EQ(defaults.m_mapKeyDefaults, expected);
    }
    // A failure of the color settings is returned, unlike the missing listing of defaults, which
    // the call makes up for.
    server.Fail("CLDF_getDefaultValue", -9);
    EXPECT_EQ(link->BlockGetKeysDefaultValues(id, defaults), -9);
    defaults.m_nDeviceIndex = -1;
    EXPECT_EQ(link->BlockGetKeysDefaultValues(id, defaults), -3023);
}

// The system dictionary is given values that contradict those of the device, so each answer shows
// which of the two was asked first.
TEST_F(Queries, TheDictionaryAndTheDeviceAreAskedInOppositeOrders)
{
    server.Patch("server.json",
                 R"({"dictionaries": {"XJ7_SYSTEM": {"QZColorMode": "Gray", "APPE_enable": "no"}}})");
    String value;
    // QZColorMode comes from the dictionary, QZFinisherOpt from the device. Unknown is in neither,
    // and the failed call also empties the value left by the call before.
    for (const auto& [key, result, expected] :
         {std::tuple(L"QZColorMode", 0, "Gray"), {L"QZFinisherOpt", 0, "FS100"}, {L"Unknown", -2, ""}}) {
        EXPECT_EQ(link->GetServerValueFromDict(id, 1, value, key), result);
        EXPECT_EQ(value, expected);
    }
    // Known entries are overwritten, while a missing one keeps its text and doesn't make the call
    // fail.
    std::map<std::string, std::string> several = {
        {"APPE_enable", ""}, {"Missing", "kept"}, {"QZColorMode", ""}};
    EXPECT_EQ(link->BlockUpdateDefaultOptionsFromSysdict(id, several), 0);
    EXPECT_THAT(several, ElementsAre(Pair(_, "no"), Pair(_, "kept"), Pair(_, "Gray")));
    for (const int device : {0, 1}) {
        // Starts as the opposite of the expected answer, so a call that leaves it untouched is
        // noticed. Device 0 is enabled although the dictionary says no.
        bool enabled = device == 1;
        EXPECT_EQ(link->GetAPPEServerDefault(id, device, enabled), 0);
        EXPECT_EQ(enabled, device == 0);
    }
}

// The level depends on the version of QZMixedMedia together with a second key. Version 12 gives 24
// with the insertion key but 16 with the tabs key.
TEST_F(Queries, TheMixedMediaLevelFollowsTheKeys)
{
    long level = 0;
    EXPECT_EQ(link->BlockGetDeviceMMSupportLevel(id, 0, level), 0);
    EXPECT_EQ(level, 110);
    const std::tuple<const char*, const char*, long, long> kCases[] = {
        {"13", "QZEnableChapter", 34, -2},
        {"12", "QZEnableMixedMediaInsertion", 24, 0},
        {"12", "QZEnableMixedMediaTabs", 16, -2},
        {"11", "QZChapterSep", 15, 0}};
    for (const auto& [version, key, expected, result] : kCases) {
        server.Set("devices.json", "/1/keys",
                   std::string(R"([{"name": "QZMixedMedia", "attributes": {"version": ")") + version +
                       R"("}}, {"name": ")" + key + "\"}]");
        // The level is written even when the result is -2, so both have to be checked.
        EXPECT_EQ(link->BlockGetDeviceMMSupportLevel(id, 1, level), result) << key;
        EXPECT_EQ(level, expected) << key;
    }
}

// By default the server sends keys, which the link translates into the locale of the connection.
// With the 2 given to UseEncoding it sends finished texts, which pass through as they are.
TEST_F(Queries, DeviceMessagesAreKeysOrTextsByTheLevel)
{
    String status, error;
    Reconnect(L"de");
    EXPECT_EQ(link->BlockGetDeviceCurrentEvents(id, 0, status, error), 0);
    EXPECT_EQ(status + L"|" + error, "Druckbereit|Fach 2 ist fast leer");
    server.UseEncoding("MacRoman", 2);
    server.Set("devices.json", "/1/messages", R"(["Prêt", ""])");
    Reconnect();
    EXPECT_EQ(link->BlockGetDeviceCurrentEvents(id, 1, status, error), 0);
    // The second message is empty and must clear the German warning that the variable still holds.
    EXPECT_EQ(status + L"|" + error, L"Prêt|");
}

TEST_F(Queries, TheServerTellsItsFacts)
{
    // Of the three entries the one with 6 is taken: 7 is marked 0, and 5 comes earlier though it
    // is marked 1 as well. The joined text below would show either of them.
    server.Set("devices.json", "/0/attributes/VYXSYSVER", R"([["5", 1], ["6", 1], ["7", 0]])");
    String kickout, number, version;
    EXPECT_EQ(link->BlockGetVYXEngineKickout(id, kickout), 0);
    EXPECT_EQ(link->BlockGetVYXServerNum(id, number), 0);
    EXPECT_EQ(link->BlockGetVYXSystemVersion(id, version), 0);
    EXPECT_EQ(kickout + number + version, "OFF626");

    long long total = 0, free = 0;
    EXPECT_EQ(link->GetServerDiskSpaceInfo(id, total, free), 0);
    EXPECT_GT(total, free);
    Strings profiles;
    EXPECT_EQ(link->BlockGetDeviceProfileNamesList(id, profiles, 0), 0);
    EXPECT_THAT(profiles, SizeIs(2));
    Reconnect(L"de");
    // The caller supplies the mailbox numbers and gets the names filled in. Number 99 is unknown
    // to the server, so its old name is cleared.
    KeyValues mailboxes = {{L"3", L""}, {L"99", L"old"}};
    EXPECT_EQ(link->BlockGetDeviceMailBoxNames(id, 0, mailboxes), 0);
    EXPECT_EQ(mailboxes, (KeyValues{{L"3", L"Dispatch"}, {L"99", L""}}));

    // Without dictionaries the kickout can't be answered, and the call reports an error instead of
    // a default.
    server.Patch("server.json", R"({"dictionaries": null})");
    EXPECT_EQ(link->BlockGetVYXEngineKickout(id, kickout), -3014);
}

// Print rights come as one number: 3 for an ordinary user, 0 for the guest and 2 for a user with
// the color right. The unrelated right OTHER doesn't raise it.
TEST_F(Queries, UsersHaveRightsOnlyOnAServerThatIsReady)
{
    server.Patch("users.json", R"({"SHOP\\anna": {"rights": ["OTHER", "AUTH_RIGHT_PRINT_COLOR"]}})");
    long rights = -1;
    for (const auto& [name, expected] : {std::pair(String(L"anyone"), 3),
                                         {L"Guest", 0},
                                         {CComm_Lumetra::GetLDAPName(L"anna", L"SHOP"), 2}}) {
        EXPECT_EQ(link->BlockGetServerUserPrintRights(id, name, rights), 0);
        EXPECT_EQ(rights, expected) << name;
    }
    server.Set("devices.json", "/0/defaults/LDAP_port", R"("389")");
    KeyValues directory;
    EXPECT_EQ(link->GetLDAPDefaults(id, directory), 0);
    EXPECT_EQ(directory.at(3), KeyValue(L"LDAP_port", L"389"));

    server.Fail("AUTH_openSession", -4);
    EXPECT_EQ(link->ValidateServerUserAuth(id, L"anyone", L""), -4);
    // The fault on opening the session still stands, yet the answer changes from -4 to -9, so
    // readiness is asked before a session is opened.
    server.Fail("INIT_serverIsReady", -1);
    EXPECT_EQ(link->ValidateServerUserAuth(id, L"anyone", L""), -9);
    // A refused login isn't kept as the last error of the source.
    EXPECT_EQ(link->GetLastError(id), 0);
}
