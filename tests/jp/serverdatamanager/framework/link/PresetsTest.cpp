/*
 * Checks server presets and virtual printers through a connected link, comparing what the link
 * tells with what the sample server holds. The Presets helpers store a preset under one fixed
 * name, read its settings into three shared lists and fetch its template into one local file, so a
 * test can repeat store and fetch and see just the latest state. Injected server faults then show
 * which failures reach the caller and which are bridged. The first test needs no server, as it
 * calls a static function that divides settings between job and imposition.
 */
#include "LinkFixture.h"
#include "jp/serverdatamanager/framework/data/DataVirtualPrinter.h"

namespace
{
class Presets : public ConnectedTest
{
protected:
    long Read(const String& name)
    {
        // Emptied first, so entries of an earlier read can't satisfy a later expectation.
        job = impose = attributes = {};
        return link->BlockGetServerPresetDataByName(id, name, job, impose, attributes);
    }

    // The template path is the sole setting of the preset, so what happens to the file depends on
    // this value alone.
    long StoreWithTemplate(const String& path)
    {
        return link->BlockAddServerPreset(id, L"Mine", {{L"QZImposeTemplate", path}}, 0);
    }

    std::string Template()
    {
        // The file of an earlier fetch would otherwise pass for the new one. A preset without a
        // template still answers 0 and gives empty content.
        std::filesystem::remove(server.Local("fetched"));
        EXPECT_EQ(link->BlockGetServerPresetImposeTemplate(id, L"Mine", Local("fetched")), 0);
        return ReadFile(server.Local("fetched"));
    }

    KeyValues job, impose, attributes;
};
using Printers = ConnectedTest;
}  // namespace

// PageSize and CustomPageSize land in both lists. QZPrintSize does too, but with a custom page its
// imposition value becomes CustomPrintSize while the job keeps Letter. QZImpLayout and
// TmplDispName go to imposition alone, QZDuplex to the job alone.
TEST(PresetSettings, SizesGoToBothListsAndThePrintSizeFollows)
{
    KeyValues job, impose;
    CComm_Lumetra::SplitJobSettings({{L"QZImpLayout", L"2up"},
                                     {L"PageSize", L"CustomPageSize0"},
                                     {L"QZPrintSize", L"Letter"},
                                     {L"CustomPageSize", L"1 2"},
                                     {L"TmplDispName", L"T"},
                                     {L"QZDuplex", L"True"}},
                                    job, impose);
    EXPECT_EQ(job, (KeyValues{{L"PageSize", L"CustomPageSize0"},
                              {L"QZPrintSize", L"Letter"},
                              {L"CustomPageSize", L"1 2"},
                              {L"QZDuplex", L"True"}}));
    EXPECT_EQ(impose, (KeyValues{{L"PageSize", L"CustomPageSize0"},
                                 {L"QZPrintSize", L"CustomPrintSize"},
                                 {L"CustomPageSize", L"1 2"},
                                 {L"QZImpLayout", L"2up"},
                                 {L"TmplDispName", L"T"}}));
}

TEST_F(Presets, LockedSettingsAreToldApart)
{
    KeyValues lockedJob, lockedImpose;
    ASSERT_EQ(link->BlockGetServerPresetLockedDataByName(id, L"Staff newsletter", job, lockedJob, impose,
                                                         lockedImpose, attributes),
              0);
    // The preset has five job settings. This call divides them into two locked and three free
    // ones, while the plain read below returns the five together.
    EXPECT_EQ(lockedJob, (KeyValues{{L"QZStapler", L"1UpLeftS"}, {L"QZColorMode", L"CMYK"}}));
    EXPECT_THAT(job, SizeIs(3));
    EXPECT_THAT(attributes, Contains(KeyValue(L"is editable?", L"yes")));
    ASSERT_EQ(Read(L"Staff newsletter"), 0);
    EXPECT_THAT(job, SizeIs(5));
}

// MacRoman has é but no Japanese characters, so the text mixes a part the server's encoding can
// hold with one it can't. Name, settings and template name must all come back unchanged.
TEST_F(Presets, ReadBackWholeFromAnEightBitServer)
{
    server.UseEncoding("MacRoman");
    Reconnect();
    const String text = L"Café 東京";
    ASSERT_EQ(link->BlockAddServerPreset(
                  id, text,
                  {{L"Notes1", text}, {L"Other", L"é"}, {L"TmplDispName", text}, {L"QZImpMark", L"é"}}, 1),
              0);
    // Looks into the server's own store, because a conversion that is wrong in both directions
    // would still read back correctly.
    EXPECT_EQ(server.Get("resources.json", "/preset/Café 東京/settings/jobsettings/set/Other"), "é");

    Strings names;
    EXPECT_EQ(link->BlockGetServerPresetNamesList(id, names, 1), 0);
    EXPECT_EQ(names, Strings{text});
    ASSERT_EQ(Read(text), 0);
    EXPECT_EQ(job, (KeyValues{{L"Notes1", text}, {L"Other", L"é"}}));
    EXPECT_EQ(impose, (KeyValues{{L"TmplDispName", text}, {L"QZImpMark", L"é"}}));
    EXPECT_THAT(attributes, Contains(KeyValue(L"device name", L"office")));
}

TEST_F(Presets, TheTemplateFileFollowsTheSettings)
{
    std::ofstream(server.Local("one")) << "first";
    std::ofstream(server.Local("two")) << "second";
    // The steps build on one another. A second file replaces the first, while DefTemplateOpt and
    // an empty path each take the template away. A path to a missing file is stored without an
    // error, and both times it follows a step that left no template, so the content stays empty.
    const std::pair<String, const char*> kSteps[] = {{Local("one"), "first"}, {Local("two"), "second"},
                                                     {L"DefTemplateOpt", ""}, {Local("missing"), ""},
                                                     {Local("one"), "first"}, {L"", ""},
                                                     {Local("missing"), ""},  {L"", ""}};
    for (const auto& [path, content] : kSteps) {
        EXPECT_EQ(StoreWithTemplate(path), 0) << path;
        EXPECT_EQ(Template(), content) << path;
    }
    // Uploading alone, without storing the settings again, also gives the preset a template.
    EXPECT_EQ(link->BlockUploadImposeTemplate(id, L"Mine", Local("two")), 0);
    EXPECT_EQ(Template(), "second");
}

// The file exists and lies in the same folder as templates accepted by the other tests. What
// differs is that the path was read from a job attribute on the server, and the store is refused
// before a preset is created.
TEST_F(Presets, APathFromTheServerIsNeverOpenedHere)
{
    std::ofstream(server.Local("id_rsa")) << "secret";
    // Set takes JSON text, so the path needs quotes of its own.
    server.Set("jobs.json", "/101/attributes/QZTemplatePath", '"' + Local("id_rsa").utf8_string() + '"');
    String path;
    ASSERT_EQ(link->BlockGetJobAttribute(id, L"101", L"QZTemplatePath", path), 0);
    EXPECT_EQ(StoreWithTemplate(path), LUMETRA_DENIED);
    EXPECT_FALSE(server.Get("resources.json", "/preset/Mine"));
}

TEST_F(Presets, FailuresAreTold)
{
    std::ofstream(server.Local("one")) << "first";
    std::ofstream(server.Local("two")) << "second";
    ASSERT_EQ(StoreWithTemplate(Local("one")), 0);
    EXPECT_EQ(Read(L"No such preset"), -2);

    // The fault hits the first store and is used up by it, so the same call then succeeds and the
    // new content must arrive.
    server.Fail("RESMAN_updateFileEx", -4, 1);
    EXPECT_EQ(StoreWithTemplate(Local("two")), -4);
    EXPECT_EQ(StoreWithTemplate(Local("two")), 0);
    EXPECT_EQ(Template(), "second") << "trying again mends it";

    // The star makes one fault cover both the listing of names and the fetching of the template.
    server.Fail("RESMAN_get*", -4);
    Strings names;
    EXPECT_EQ(link->BlockGetServerPresetNamesList(id, names, 0), -4);
    EXPECT_EQ(link->BlockGetServerPresetImposeTemplate(id, L"Mine", Local("fetched")), -4);
}

// Covers the ways to list printers: with hidden ones, without them on a server that can't show
// them, and by name.
TEST_F(Printers, AreReadAtOnceOrOneByOne)
{
    std::vector<CDataVirtualPrinter> all, visible, named;
    ASSERT_EQ(link->BlockGetDataVirtualPrinters(id, all, L"", false), 0);
    EXPECT_THAT(all, Contains(CDataVirtualPrinter(L"night proofs")));

    // A server that refuses to show hidden printers is no failure. The call answers 0 and the list
    // is one shorter than before.
    server.Fail("LP_enableHiddenLogicalPrinters", -100);
    ASSERT_EQ(link->BlockGetDataVirtualPrinters(id, visible, L"", false), 0);
    EXPECT_EQ(visible.size(), all.size() - 1);
    ASSERT_EQ(link->BlockGetDataVirtualPrinters(id, named, L"A5 booklets", false), 0);
    ASSERT_THAT(named, SizeIs(1));
    EXPECT_EQ(named[0].GetValue(L"QZStapler"), "Center");

    server.Fail("LP_getAttributes", -4, 0, 1);
    // A printer whose attributes can't be read makes the call fail with a code of its own, -3025,
    // instead of the server's -4.
    EXPECT_EQ(link->BlockGetDataVirtualPrinters(id, named, L"", false), -3025);
    EXPECT_THAT(named, SizeIs(1));
}

TEST_F(Printers, AQueueTellsAllItsAttributesAndTheLockedOnes)
{
    KeyValues all, locked;
    EXPECT_EQ(link->BlockGetQueueAttributes(id, L"none", all, locked), -2);
    ASSERT_EQ(link->BlockGetQueueAttributes(id, L"A5 booklets", all, locked), 0);
    // The locked attributes are a subset of the full list, so a caller finds QZStapler in both.
    EXPECT_THAT(locked, AllOf(SizeIs(4), Contains(KeyValue(L"QZStapler", L"Center"))));
    EXPECT_THAT(all, AllOf(IsSupersetOf(locked), Contains(KeyValue(L"LP public", L"yes"))));
}
