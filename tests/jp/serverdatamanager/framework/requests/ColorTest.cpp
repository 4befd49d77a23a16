// Color keys, profiles, calibration, curves and fonts, as a session reads them.
#include "Processor.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Key;

namespace
{
// Fixture for color tests on a connected session. The keys and defaults are members that the calls
// fill in place, so within a test they carry over from one call to the next.
class Color : public ProcessorTest
{
protected:
    void SetUp() override
    {
        // The base set-up comes first, and a failed connection ends the test before its body.
        ProcessorTest::SetUp();
        ASSERT_EQ(Connect(), 0);
    }

    void Reconnect(const String& locale = L"en")
    {
        ASSERT_EQ(processor->Disconnect(kSample, true), 0);
        ASSERT_EQ(Connect(L"Prepress", L"", locale), 0);
    }

    void SetProperty(const std::string& name, const std::string& json)
    {
        // The value is inserted as raw JSON, so a string needs its own quotes and null removes the
        // property.
        server.Patch("color.json", R"({"properties": {")" + name + "\": " + json + "}}");
    }

    const std::string kExpiration = "SYSTEM.ARCH.APP.FCAL.PREFERENCES.CURRENT.EXPIRATION.";
    CDataDeviceKeys keys;
    CDataDeviceKeysDefaultValues defaults;
};
}  // namespace

// Gathers options, labels and defaults in one call. GROUP3 isn't marked visible and GROUP4 has the
// subtype SPOT, so both are missing from the spot color list.
TEST_F(Color, KeysComeWithLabelsDefaultsAndSpotColors)
{
    // Replaces the third value with one that has no label, which then appears between plus signs.
    server.Set("devices.json", "/0/color_keys/0/values/2", R"("Unlabelled")");
    server.Patch("color.json", R"({"lists": {"SPOT.PRIORITIES": ["GROUP1", "GROUP2", "GROUP3", "GROUP4"],
        "ICC.NAMEDCOLOR.GROUP2": ["DESC=ICC:///a=b", "VISIBLE=YES"],
        "ICC.NAMEDCOLOR.GROUP3": ["DESC=Hidden", "SUBTYPE=SUBSTITUTE"],
        "ICC.NAMEDCOLOR.GROUP4": ["DESC=Other", "SUBTYPE=SPOT", "VISIBLE=YES"]}})");
    defaults.m_mapKeyDefaults[L"QZSimulation"] = L"earlier";
    ASSERT_EQ(processor->BlockGetDynamicKeysOptions(kSample, keys, &defaults), 0);

    EXPECT_THAT(keys.m_mapKeyOptions, Contains(Key(L"QZControlBar")));
    EXPECT_THAT(keys.m_mapKeyOptions[L"QZRGBOverride"],
                ElementsAre(KeyValue(L"NONE", L"None"), KeyValue(L"sRGB", L"sRGB"),
                            KeyValue(L"Unlabelled", L"+++Unlabelled+++")));
    EXPECT_THAT(keys.m_mapKeyOptions[L"QZSpotPriority"],
                ElementsAre(KeyValue(L"Shop colors", L"Shop colors"), KeyValue(L"ICC:///a=b", L"a=b")));
    EXPECT_EQ(defaults.m_mapKeyDefaults[L"QZRGBOverride"], L"sRGB");
    // A default the caller already had is kept, while the other ones are added beside it.
    EXPECT_EQ(defaults.m_mapKeyDefaults[L"QZSimulation"], L"earlier");
    EXPECT_EQ(defaults.m_mapKeyDefaults[L"USEMIXEDMEDIA"], L"ON");
}

// An older code base and a default that can't be read leave two keys, and the call still succeeds.
TEST_F(Color, AnOldServerOrAnUnreadableDefaultGivesFewerKeys)
{
    server.Set("devices.json", "/0/attributes/QZCodeBase", R"("5")");
    server.Fail("CLDF_getDefaultValue", LUMETRA_DATA, 1, 1);
    ASSERT_EQ(processor->BlockGetHuevantKeys(kSample, keys, &defaults), 0);
    EXPECT_THAT(keys.m_mapKeyOptions, ElementsAre(Key(L"QZEmbeddedRGB"), Key(L"QZRGBOverride")));

    // One index past the last device and a negative one are refused alike.
    keys.m_nDeviceIndex = 2;
    KeyValues factory;
    EXPECT_EQ(processor->BlockGetHuevantKeys(kSample, keys, nullptr), kNoDevices);
    EXPECT_EQ(processor->BlockGetColorKeysFactoryDefaultValues(kSample, -1, factory), kNoDevices);
}

TEST_F(Color, ProfileNamesSurviveAnEightBitServer)
{
    server.UseEncoding("MacRoman");
    server.Set("devices.json", "/0/color_keys/0/values", R"(["Café"])");
    server.Set("devices.json", "/0/color_keys/0/default", R"("Café")");
    server.Set("devices.json", "/0/color_keys/0/factory", R"("Café")");
    // The same profile gets two labels, to show which context is used. Key options take the one
    // under QZRGBOverride, factory defaults the one under the empty context.
    server.Patch("strings/en.json", R"({"": {"Café": "Coffee"}, "QZRGBOverride": {"Café": "Coffee house"}})");
    Reconnect();
    ASSERT_EQ(processor->BlockGetHuevantKeys(kSample, keys, &defaults), 0);
    EXPECT_EQ(keys.m_mapKeyOptions[L"QZRGBOverride"].at(0), KeyValue(L"Café", L"Coffee house"));
    // The default stays the profile's own name, so it can be matched with the keys of the options.
    EXPECT_EQ(defaults.m_mapKeyDefaults[L"QZRGBOverride"], L"Café");
    KeyValues factory;
    ASSERT_EQ(processor->BlockGetColorKeysFactoryDefaultValues(kSample, 0, factory), 0);
    EXPECT_EQ(factory.at(0).value, L"Coffee");
}

// An empty list with result 0 would look like a server without profiles or curves. Once the
// connection is lost, these calls must all say so.
TEST_F(Color, ALostConnectionDoesNotPassForMissingData)
{
    server.Fail("CLDF_getNextValue", LUMETRA_NO_CONNECTION, 1, 4);
    EXPECT_EQ(processor->BlockGetHuevantKeys(kSample, keys, &defaults), LUMETRA_NO_CONNECTION);
    OutProfileMap profiles;
    std::map<String, KeyValues> curves;
    KeyValues links;
    EXPECT_EQ(processor->BlockGetNColorProfiles(kSample, profiles), LUMETRA_NO_CONNECTION);
    EXPECT_EQ(processor->BlockGetCurvePreset(kSample, curves), LUMETRA_NO_CONNECTION);
    EXPECT_EQ(processor->BlockGetAllDeviceLinkProfiles(kSample, 0, links), LUMETRA_NO_CONNECTION);
}

// The color service has status numbers of its own. One of them is turned into -3209 and must not
// be recorded as an error of the connection.
TEST_F(Color, AStatusOfTheColorServiceDoesNotPassForALostConnection)
{
    server.Fail("ICCM_mapDescriptionToProfile", COLR_INVALID_CLASS);
    String name, time;
    EXPECT_EQ(processor->GetCalibration(kSample, L"Sample Press Coated", name, time), -3209);
    EXPECT_EQ(processor->GetLastError(kSample), 0);
}

TEST_F(Color, FactoryDefaultsTranslateProfilesOnly)
{
    Reconnect(L"de");
    KeyValues factory;
    ASSERT_EQ(processor->BlockGetColorKeysFactoryDefaultValues(kSample, 0, factory), 0);
    // The profile name is translated into German, while the value of DEFAULTCRD stays a plain
    // keyword.
    EXPECT_THAT(factory, Contains(KeyValue(L"GRAYSOURCEPROFILE", L"Gamma 2,2")));
    EXPECT_THAT(factory, Contains(KeyValue(L"DEFAULTCRD", L"PRESENTATION")));

    String value;
    EXPECT_EQ(processor->GetSoftCalibrationValue(kSample, 7, value, L"CMYKSIMPROFILE"), 0);
    // An unknown name is no error either. The text is checked after both calls and still reads ISO
    // Coated.
    EXPECT_EQ(processor->GetSoftCalibrationValue(kSample, 0, value, L"UNKNOWN"), 0);
    EXPECT_EQ(value, L"ISO Coated");
}

TEST_F(Color, ColorantsHaveNamesAndProfiles)
{
    server.Patch("color.json", R"({"lists": {"NCOLOR.PROFILES": ["CMYK", "CMYKOrange", "Green"]}})");
    // A stale entry shows that the list is emptied before it is filled.
    KeyValues options = {{L"stale"}};
    ASSERT_EQ(processor->BlockGetNColorOptions(kSample, options), 0);
    // Plain CMYK isn't offered as an option, and Green, which has no label, is shown under its own
    // name.
    EXPECT_THAT(options,
                ElementsAre(KeyValue(L"CMYKOrange", L"CMYK + orange"), KeyValue(L"Green", L"Green")));

    OutProfileMap profiles;
    ASSERT_EQ(processor->BlockGetNColorProfiles(kSample, profiles), 0);
    // Green is listed as a colorant set but has no profiles here, so it gets no entry.
    EXPECT_THAT(profiles, ElementsAre(Key(L"CMYK"), Key(L"CMYKOrange")));
    EXPECT_THAT(profiles[L"CMYK"].m_vecProfileIds, ElementsAre(L"ICC0OC01", L"ICC0OU01", L"ICC0OG01"));
    EXPECT_EQ(profiles[L"CMYKOrange"].m_strDefaultProfileId, L"ICC0OO01");
}

TEST_F(Color, DescriptionsMapWithOrWithoutTheMark)
{
    // The stored description begins with a byte order mark, yet the lookup without it must
    // succeed. An unknown description is skipped without failing the call.
    server.Patch("color.json", R"({"profiles": {"\ufeff東京": "ICC0OT01"}})");
    KeyValues ids;
    ASSERT_EQ(processor->BlockGetOutProfileIds(kSample, {L"sRGB", L"unknown", L"東京"}, ids), 0);
    EXPECT_THAT(ids, ElementsAre(KeyValue(L"sRGB", L"ICC0SR01"), KeyValue(L"東京", L"ICC0OT01")));
}

TEST_F(Color, DeviceLinksAreToldByTheirDisplayNames)
{
    // The color space is accepted in lower case and reported as the server wrote it. The third
    // link, with the id OTHER, is left out.
    server.Set("color.json", "/device_links/1/space", R"("cmyk")");
    server.Set("color.json", "/device_links/2",
               R"({"id": "OTHER", "source": "a", "output": "b", "space": "RGB"})");
    KeyValues links;
    ASSERT_EQ(processor->BlockGetAllDeviceLinkProfiles(kSample, 0, links), 0);
    // The name is the link's own, and the value joins output profile, source profile and color
    // space with tabs.
    EXPECT_THAT(
        links, ElementsAre(KeyValue(L"ISO Coated for coated paper", L"Sample Press coated\tISO Coated\tcmyk"),
                           KeyValue(L"Web colors for coated paper", L"Sample Press coated\tsRGB\tRGB")));

    // The ICC prefix is ignored when profiles are matched. A known profile without a link gives 0
    // and an empty name, which differs from an unknown profile with -3212.
    const struct {
        int device;
        String source;
        long result;
        String profile;
    } rows[] = {
        {0, L"ICC:///sRGB", 0, L"Web colors for coated paper"},
        {0, L"Monitor", 0, L""},
        {0, L"unknown", -3212, L""},
        {2, L"sRGB", kNoDevices, L""},
    };
    for (const auto& row : rows) {
        String profile;
        EXPECT_EQ(processor->BlockGetDeviceLinkProfile(kSample, row.device, {L"*QZRGBOverride", row.source},
                                                       {L"*QZOutProfile", L"Sample Press Coated"}, profile),
                  row.result);
        EXPECT_EQ(profile, row.profile);
    }
}

// The session is German, but toners are asked for by their English names and must still be found.
TEST_F(Color, TonersAreFoundByTheirEnglishNames)
{
    Reconnect(L"de");
    String color;
    Strings values;
    EXPECT_EQ(processor->GetSpecialtyTonerColor(kSample, 0, color, L"Clear"), 0);
    EXPECT_EQ(color, L"V");
    EXPECT_EQ(processor->GetColorWithRBGValueFromServer(kSample, 0, values, L"Clear"), 0);
    EXPECT_THAT(values, ElementsAre(L"214", L"226", L"236"));
    EXPECT_EQ(processor->GetSpecialtyTonerColor(kSample, -1, color, L"Clear"), kNoDevices);

    // An abbreviation set on the server takes precedence over V, the answer without one.
    SetProperty("SPECIALTYTONERS.Clear.ABBREVIATION", R"("CL")");
    EXPECT_EQ(processor->GetSpecialtyTonerColor(kSample, 0, color, L"Clear"), 0);
    EXPECT_EQ(color, L"CL");
}

// With limits on, the minutes left are appended to the time as ExpTime. The coated set was
// calibrated 30 hours ago, so 1440 - 1800 gives -360, and the gloss set 30 minutes ago, so 1410
// are left. A negative number means the calibration has expired.
TEST_F(Color, ACalibrationCountsDownWhereTheServerLimitsIt)
{
    server.Patch("server.json", R"({"clock": "20240319143000"})");
    SetProperty(kExpiration + "LIFETIME", R"("1440")");
    server.Patch("color.json", R"({"data_sets": {"DATANAME.MEAS.%GLOSS.STYLE.UNCAL": "20240319140000"}})");
    // A time that can't exist. It is passed on as it is, and the full 1440 minutes count as left.
    SetProperty("DATANAME.MEAS.%UNCOATED.CALIBRATIONTIME", R"("20240231999999")");
    const struct {
        const char* limits;
        String profile, name, time;
    } rows[] = {
        {R"("ON")", L"Sample Press Coated", L"Sample Press coated, 190 lpi", L"20240318083000ExpTime-360"},
        {R"("ON")", L"Sample Press Gloss", L"Sample Press gloss, 190 lpi", L"FACTORYExpTime1410"},
        {R"("ON")", L"Sample Press Uncoated", L"Sample Press uncoated, 150 lpi",
         L"20240231999999ExpTime1440"},
        {R"("ON")", L"sRGB", L"", L""},
        {R"("OFF")", L"Sample Press Gloss", L"Sample Press gloss, 190 lpi", L"FACTORY"},
        {"null", L"Sample Press Coated", L"Sample Press coated, 190 lpi", L"20240102080000"},
    };
    for (const auto& row : rows) {
        SetProperty(kExpiration + "CALIBRATIONLIMITS", row.limits);
        String name, time;
        EXPECT_EQ(processor->GetCalibration(kSample, row.profile, name, time), 0);
        EXPECT_EQ(name, row.name);
        EXPECT_EQ(time, row.time);
    }
}

TEST_F(Color, AJobHasOneCalibrationForEachDescribedSet)
{
    server.Patch("server.json", R"({"clock": "20240318093000"})");
    // COATED appears with and without the percent sign and counts once. NAMELESS has no
    // description and is left out, so four entries give two calibrations.
    server.Set("jobs.json", "/101/key_attributes/compute_prerip_job_calibration",
               R"(["%COATED", "GLOSS", "COATED", "%NAMELESS"])");
    std::vector<Calibration> found;
    ASSERT_EQ(processor->GetCalibrationEx(kSample, L"101", false, found), 0);
    ASSERT_EQ(found.size(), 2u);
    EXPECT_EQ(found[0].name, L"Sample Press coated, 190 lpi");
    EXPECT_TRUE(found[0].time.Contains(L"08:30:00"));
    // The clock is one hour past the calibration, so 60 minutes are taken off the full lifetime.
    EXPECT_EQ(found[0].minutesLeft, 26280000 - 60);
    EXPECT_EQ(found[1].time, L"FACTORY");

    server.Fail("L10N_openSession", LUMETRA_DATA);
    ASSERT_EQ(processor->GetCalibrationEx(kSample, L"101", true, found), 0);
    // With the flag set, a third entry appears. Its name is still available although the L10N
    // session can't be opened.
    EXPECT_EQ(found.at(2).name, L"MEASURED_COATED");
    String text;
    EXPECT_EQ(processor->GetNonVexonCalibrationInfo(kSample, text), kColorUnknownError);

    // The L10N fault has to go first, as it would also spoil the printer's own calibration text
    // asked for below.
    server.ClearFaults();
    server.Fail("JOBM_getJobKeyAttributes", LUMETRA_UNSUPPORTED);
    EXPECT_EQ(processor->GetCalibrationEx(kSample, L"101", true, found), kNotImplemented);
    EXPECT_EQ(processor->GetNonVexonCalibrationInfo(kSample, text), 0);
    EXPECT_EQ(text, L"This printer calibrates itself.");
}

TEST_F(Color, CurvesFollowTheServersFeatures)
{
    // Patches add up, so a feature set in one call is still there in the next unless it is
    // overwritten or removed. The session is renewed after each change.
    const auto curvesWith = [&](const std::string& features) {
        server.Patch("server.json", R"({"features": )" + features + "}");
        Reconnect();
        std::map<String, KeyValues> curves;
        EXPECT_EQ(processor->BlockGetCurvePreset(kSample, curves), 0);
        return curves;
    };
    auto curves = curvesWith("{}");
    EXPECT_THAT(curves, ElementsAre(Key(L"CMYK"), Key(L"CMYKOrange"), Key(L"Grayscale")));
    EXPECT_THAT(curves[L"CMYK"], testing::UnorderedElementsAre(KeyValue(L"None", L"None"),
                                                               KeyValue(L"contrast.crv", L"High contrast"),
                                                               KeyValue(L"skin.crv", L"Skin tones")));
    // With this feature a curve is keyed by its name, Skin tones, and no longer by its file,
    // skin.crv.
    EXPECT_EQ(curvesWith(R"({"CORDANE_COLOR_EDITS": "on"})")[L"CMYK"].back(),
              KeyValue(L"Skin tones", L"Skin tones"));
    EXPECT_THAT(curvesWith(R"({"PRESSCOLORMODEVERSION": "2"})"), IsEmpty());
    // The version is put back to 0 so that the empty list is due to the removed curves feature and
    // not to the value 2 from the line above.
    EXPECT_THAT(curvesWith(R"({"PRESSCOLORMODEVERSION": "0", "CORDANE_CURVES": null})"), IsEmpty());
}

TEST_F(Color, ControlBarsBelongToDevices)
{
    Strings first, second;
    EXPECT_EQ(processor->BlockGetControlBarOptions(kSample, first, 0), 0);
    EXPECT_EQ(processor->BlockGetControlBarOptions(kSample, second, 1), 0);
    EXPECT_THAT(first, ElementsAre(L"Density wedge", L"Register marks"));
    // A device without control bars gives an empty list and result 0, while a failed listing
    // returns its error.
    EXPECT_THAT(second, IsEmpty());
    server.Fail("RESMAN_getResourcesWithSelectedAttributes", LUMETRA_DATA);
    EXPECT_EQ(processor->BlockGetControlBarOptions(kSample, second, 0), LUMETRA_DATA);
}

// BlockGetFontList stores the fonts and GetFonts hands them out. When the second listing fails
// part way, the lists of both devices must still be there.
TEST_F(Color, FontsAreStoredForAllDevicesOrForNone)
{
    ASSERT_EQ(processor->BlockGetFontList(kSample, enumFlagFontFormat(1)), 0);
    server.Fail("FONT_getFontList", LUMETRA_DATA, 1, 1);
    EXPECT_EQ(processor->BlockGetFontList(kSample, kFontFormatAll), kIndexOutOfBounds);

    FontLists fonts;
    ASSERT_EQ(processor->GetFonts(kSample, fonts), 0);
    ASSERT_EQ(fonts.size(), 2u);
    ASSERT_EQ(fonts[0].size(), 4u);
    EXPECT_EQ(fonts[0][1].m_sName, "Helvetica-Bold");
    EXPECT_TRUE(fonts[0][1].m_bFlag1);
    EXPECT_FALSE(fonts[0][2].m_bFlag1);
}

// The number is reset to -1 for an unknown job, so the 102 of the job before can't be mistaken for
// its id.
TEST_F(Color, AJobWithoutAQueueIdHasMinusOne)
{
    int id = 0;
    EXPECT_EQ(processor->BlockGetPQMId(kSample, L"102", id), 0);
    EXPECT_EQ(id, 102);
    EXPECT_EQ(processor->BlockGetPQMId(kSample, L"999", id), LUMETRA_NOT_FOUND);
    EXPECT_EQ(id, -1);
}
