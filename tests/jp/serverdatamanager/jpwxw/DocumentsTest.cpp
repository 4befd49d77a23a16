/*
 * Checks the documents that pass between a host and the program, by parsing small XML texts and by
 * writing documents and reading them back. Read fills a record from a text, and Write collects
 * what a CJPXMLWriter holds, so a writer test can hand the output of one to the other and compare
 * settings instead of markup. Further tests turn records into the structures for window and server
 * settings, and read job tickets. The tests share no state, and the one that needs files makes
 * them in a scratch folder.
 */
#include "jp/core/Numbers.h"
#include "jp/serverdatamanager/jpwxw/documents/HostRecords.h"
#include "jp/serverdatamanager/jpwxw/documents/JPXMLWriter.h"
#include "jp/serverdatamanager/jpwxw/documents/JobTicket.h"
#include "tests/Scratch.h"
#include "tests/jp/core/PrintString.h"

#include <ctime>
#include <gmock/gmock.h>

#include <wx/sstream.h>
#include <wx/xml/xml.h>

using testing::ElementsAre;

namespace
{
CJPXMLInputData Read(const String& text)
{
    // A failed load marks the test as failed but doesn't end it, and the record is returned as far
    // as it was filled. Damaged text passes here too, as long as the loader answers 0.
    CJPXMLInputData record;
    EXPECT_EQ(LoadXMLBuffer(text.wc_str(), record), 0);
    return record;
}

String Write(const CJPXMLWriter& writer)
{
    String text;
    writer.WriteChanges(text);
    return text;
}
}  // namespace

TEST(JPData, ElementsCountByDepthAndParent)
{
    // Imposition settings go to the job before them, so "early", which has none, is lost and
    // QZImpLayout ends up behind the settings of job 7. An empty key and pairs nested one level
    // deeper are skipped, while the repeated key "a" is kept twice, in order.
    const auto record = Read(
        LR"(<JPJobData version="1.1">
        <Configuration Locale="de" UserID="a" PropertiesReadFromServer="TRUE" PropertiesWriteToServer="yes"/>
        <JobConfiguration UserID="b" PropertiesReadFromServer="false"/>
        <List>
            <ImposeProperties><KeyValue key="early" value="1"/></ImposeProperties>
            <JobProperties JobID="7" Flags="12abc">
                <KeyValue key="a" value="1"/><KeyValue key="" value="2"/><KeyValue key="a" value="3"/>
                <Deeper><KeyValue key="deep" value="4"/></Deeper>
            </JobProperties>
            <ImposeProperties><KeyValue key="QZImpLayout" value="2up"/></ImposeProperties>
        </List>
        <ListOfLockedVPkeys><KeyValue key="x" value="PageSize"/><KeyValue key="y" value=""/></ListOfLockedVPkeys>
    </JPJobData>)");
    EXPECT_EQ(record.version, L"1.1");
    EXPECT_EQ(record.locale, L"de");
    // The later element replaces the user, but its "false" doesn't take back the "TRUE" read
    // before. "yes" doesn't count as true.
    EXPECT_EQ(record.user, L"b");
    EXPECT_TRUE(record.readFromServer);
    EXPECT_FALSE(record.writeToServer);
    ASSERT_EQ(record.jobs.size(), 1u);
    EXPECT_EQ(record.jobs[0].flags, 12);
    EXPECT_EQ(record.jobs[0].settings, (KeyValues{{L"a", L"1"}, {L"a", L"3"}, {L"QZImpLayout", L"2up"}}));
    // A locked key stands in the value attribute. The key attribute is ignored and an empty value
    // is skipped.
    EXPECT_THAT(record.lockedKeys, ElementsAre(L"PageSize"));
}

TEST(JPData, AParsedDocumentIsReadWithoutImposition)
{
    wxStringInputStream text(R"(<JPData version="1.1"><Configuration Locale="de" UseConnection="True"/>
        <ListOfJobs><JobProperties JobID="7"><KeyValue key="a" value="&quot;1&quot;"/></JobProperties>
        <ImposeProperties JobID="7"><KeyValue key="QZImpLayout" value="2up"/></ImposeProperties></ListOfJobs>
        <ListOfLockedVPkeys><KeyValue value="PageSize"/></ListOfLockedVPkeys></JPData>)");
    CJPXMLInputData record;
    ASSERT_EQ(LoadXMLDocument(wxXmlDocument(text), record), 0);
    EXPECT_EQ(record.version + record.locale, L"1.1de");
    EXPECT_TRUE(record.useConnection);
    EXPECT_FALSE(record.getOutsidePPDSettings);
    ASSERT_EQ(record.jobs.size(), 1u);
    // The imposition settings are left out although they name the same job. Read from a text, they
    // would have been added to it.
    EXPECT_EQ(record.jobs[0].settings, (KeyValues{KeyValue(L"a", L"\"1\"")}));
    EXPECT_THAT(record.lockedKeys, ElementsAre(L"PageSize"));
    EXPECT_EQ(LoadXMLDocument({}, record), kNoDocument);
}

TEST(JPData, DamageKeepsWhatStoodBeforeIt)
{
    // The text breaks off inside an attribute, and what was complete before that is still
    // delivered with the result 0.
    CJPXMLInputData record = Read(L"<JPData><Configuration UserID='me'/><List><JobProperties JobID=");
    EXPECT_EQ(record.user, L"me");
    // Null leaves the record as it was, whereas an empty text, two lines below, clears it. Both
    // give kNoDocument.
    EXPECT_EQ(LoadXMLBuffer(nullptr, record), kNoDocument);
    EXPECT_EQ(record.user, L"me");
    EXPECT_EQ(LoadXMLBuffer(L"", record), kNoDocument);
    EXPECT_EQ(record.user, L"");
}

TEST(JPData, QuotesOfTheHotFolderHostAreRepairedAndNothingElseIs)
{
    // Bare quotes inside a value are kept as part of it: of the two quotes that end 5" x 7"" the
    // last one closes the attribute. The caption, which merely contains the word Instruct, and the
    // plain note stay unchanged.
    const auto record = Read(
        LR"(<JPData><Configuration AppSessionID="hf" WindowCaption="Instructions"/><L>
        <JobProperties><KeyValue key="Notes2" value="plain"/><KeyValue key="Notes1" value="a "b" c" />
        <KeyValue key="Instruct" value="5" x 7"" /></JobProperties></L></JPData>)");
    EXPECT_EQ(record.windowCaption, L"Instructions");
    ASSERT_EQ(record.jobs.size(), 1u);
    EXPECT_EQ(record.jobs[0].settings,
              (KeyValues{{L"Notes2", L"plain"}, {L"Notes1", L"a \"b\" c"}, {L"Instruct", L"5\" x 7\""}}));
}

TEST(JPData, AResultIsReadBackExactly)
{
    // The literal text &#10; must come back as these five characters, not as a line break, so the
    // ampersand has to be escaped as well.
    const KeyValues settings{{L"Notes1", L"<a> & \"b\"\n\t'Grüße' 日本 &#10;"}, {L"num copies", L"3"}};
    CJPXMLWriter writer;
    writer.AddJobKeyValues(L"101", settings);
    writer.AddLockedKeyValues({KeyValue(L"PageSize")});
    const auto record = Read(Write(writer));
    ASSERT_EQ(record.jobs.size(), 1u);
    EXPECT_EQ(record.jobs[0].id, L"101");
    EXPECT_EQ(record.jobs[0].settings, settings);
    EXPECT_THAT(record.lockedKeys, ElementsAre(L"PageSize"));
}

TEST(JPData, CharactersThatNoDocumentMayHoldAreLeftOut)
{
    CJPXMLWriter writer;
    // XML 1.0 has no way to write a vertical tab, not even as a reference. It is dropped without a
    // substitute, so "a\vb" is read back as "ab".
    writer.AddJobKeyValues(L"101", {{L"Notes1", L"a\vb"}});
    writer.AddLockedKeyValues({KeyValue(L"Page\vSize")});
    const auto record = Read(Write(writer));
    ASSERT_EQ(record.jobs.size(), 1u);
    EXPECT_EQ(record.jobs[0].settings, (KeyValues{KeyValue(L"Notes1", L"ab")}));
    EXPECT_THAT(record.lockedKeys, ElementsAre(L"PageSize"));
}

TEST(JPData, ImpositionGetsItsOwnKeysAndThePageSizeAsSheet)
{
    const KeyValues sizes{{L"PageSize", L"CustomPageSize0"},
                          {L"QZPrintSize", L"Letter"},
                          {L"CustomPageSize", L"612 792"},
                          {L"CustomPrintSize", L"0 0"}};
    KeyValues settings = sizes;
    settings.insert(settings.begin(), {L"QZImpLayout", L"2up"});
    CJPXMLWriter writer;
    writer.AddJobKeyValues(L"1", settings);

    wxString document = Write(writer);
    KeyValues expected = sizes;
    // The layout was put in first but is expected last: it is written among the imposition
    // settings, which the reader adds after the job's own.
    expected.emplace_back(L"QZImpLayout", L"2up");
    EXPECT_EQ(Read(document).jobs.at(0).settings, expected) << "the job keeps its own sizes";

    // Renaming hides the job's settings from the reader and shows it the imposition's instead. The
    // order matters, since the other way round both would end up as Other.
    document.Replace(L"JobProperties", L"Other");
    document.Replace(L"ImposeProperties", L"JobProperties");
    // The sheet takes over the page size: Letter becomes CustomPrintSize, and "0 0" becomes the
    // "612 792" of the page.
    EXPECT_EQ(Read(document).jobs.at(0).settings, (KeyValues{{L"PageSize", L"CustomPageSize0"},
                                                             {L"QZPrintSize", L"CustomPrintSize"},
                                                             {L"CustomPageSize", L"612 792"},
                                                             {L"CustomPrintSize", L"612 792"},
                                                             {L"QZImpLayout", L"2up"}}));
}

TEST(JPData, DefaultProfilesAndPlainListsAreWritten)
{
    CJPXMLWriter writer;
    writer.AddJobKeyValues(L"7", {});
    writer.AddDefaultOutputProfiles({KeyValue(L"CMYK", L"a & b")});
    const String text = Write(writer);
    // The profiles were added without an id and get that of the single job. Once a second job has
    // been added, they are no longer written.
    EXPECT_THAT(text.utf8_string(), testing::HasSubstr("<DefaultOutputProfiles JobID=\"7\">"));
    EXPECT_THAT(text.utf8_string(), testing::HasSubstr("<KeyValue key=\"CMYK\" value=\"a &amp; b\"/>"));
    writer.AddJobKeyValues(L"8", {});
    EXPECT_EQ(Write(writer).find(L"DefaultOutputProfiles"), String::npos);

    String list;
    ASSERT_TRUE(WriteKeyValueChangesToXML({KeyValue(L"a", L"1")}, list));
    wxStringInputStream stream(list);
    const wxXmlDocument document(stream);
    const wxXmlNode* pairs = document.GetRoot()->GetChildren();
    EXPECT_EQ(document.GetRoot()->GetName() + pairs->GetName(), "SDMKeyValueListDataKeyValueList");
    EXPECT_EQ(pairs->GetChildren()->GetAttribute("key") + pairs->GetChildren()->GetAttribute("value"), "a1");
}

TEST(JPData, OfSeveralJobsThoseWithoutIdAndTheLocksAreLeftOut)
{
    CJPXMLWriter writer;
    // These locks come before any job and are lost when one follows. Added after the job, as in
    // the tests above, they are kept.
    writer.AddLockedKeyValues({KeyValue(L"PageSize")});
    writer.AddJobKeyValues(L"2", {});
    const auto record = Read(Write(writer));
    ASSERT_EQ(record.jobs.size(), 1u);
    EXPECT_EQ(record.jobs[0].id, L"2");
    EXPECT_TRUE(record.lockedKeys.empty());
}

TEST(HostRecords, FlagsChooseWindowAndUnit)
{
    const struct {
        const wchar_t* flags;
        JPUIScope scope;
        // Where several bits are set, one decides. 48 is 16 + 32 and gives the unit of 16, and 192
        // is 128 + 64 and gives 7, not the 8 of 128 alone. Text without a leading number, such as
        // "All", gives scope 1.
        JPJOBFLAGS unit;
    } rows[] = {{L"All", 1, 0}, {L"12", 5, 0},  {L"16", 1, 0x1000}, {L"48", 1, 0x1000}, {L"36", 4, 0x2000},
                {L"192", 7, 0}, {L"128", 8, 0}, {L"256", 9, 0},     {L"1024x", 11, 0}};
    for (const auto& row : rows) {
        CJPXMLInputData document;
        document.flags = row.flags;
        EXPECT_EQ(GetScopeFromFlags(LeadingNumber(row.flags)), row.scope) << row.flags;
        EXPECT_EQ(MakeUIInfo(document).jobFlags, row.unit) << row.flags;
    }
}

TEST(HostRecords, TextsAreCutBetweenCharactersAndPathsKeepTheirCase)
{
    const Scratch folder;
    CJPXMLInputData document;
    document.windowCaption = wxString(L'ä', 300);
    document.locale = L"zh_GBK";
    document.flags = L"ConnOnly";
    for (const auto& file : {folder.Write("A.PPD"), folder.Write("B.PDD"), folder.path / "missing.ppd"})
        document.jobs.emplace_back().descriptionFile = file.string();

    // 127 of these two-byte characters make 254 bytes, and one more would make 256. The cut must
    // not leave half a character, which would be invalid UTF-8.
    EXPECT_EQ(wxString::FromUTF8(MakeUIInfo(document).szWindowCaption), wxString(L'ä', 127));
    const SDMSettings settings = MakeSDMSettings(document);
    EXPECT_STREQ(settings.szLocale, "zh_CN");
    EXPECT_EQ(settings.ulDataFlags, SDM_DATA_DESCRIPTIONS);
    // The extensions are recognised in capitals and the path keeps them. The missing file,
    // although it comes last, doesn't replace A.PPD.
    EXPECT_EQ(settings.szPPDPath, folder.path / "A.PPD");
    EXPECT_EQ(settings.szPDDPath, folder.path / "B.PDD");
}

TEST(JobTicket, IsReadAtAnyDepthAndRefusedWhenDamaged)
{
    const auto ticket = JobTicket::Read(
        L"<T Name='Grüße' Action='print'><X><Settings a='1'/></X>"
        L"<ImposeSettings Imp_PageOffset1='3' Imp_PageOffset2='4'/></T>");
    ASSERT_TRUE(ticket);
    EXPECT_EQ(ticket->attributes, (KeyValues{{L"Name", L"Grüße"}}));
    EXPECT_EQ(ticket->action, L"print");
    EXPECT_EQ(ticket->settings, (KeyValues{{L"a", L"1"}}));
    // Both offsets lose their number and share one key, so their order alone tells them apart.
    // Action is kept out of the other attributes.
    EXPECT_EQ(ticket->imposeSettings, (KeyValues{{L"Imp_PageOffset", L"3"}, {L"Imp_PageOffset", L"4"}}));
    // Unlike the job data above, a damaged ticket yields nothing at all, so an action that was
    // still legible is not carried out.
    EXPECT_FALSE(JobTicket::Read(L"<T Action='delete'"));
    EXPECT_FALSE(JobTicket::Read(nullptr));
}

TEST(JobTicket, ALongValueTakesNoLongTime)
{
    const std::wstring value(4 * 1024 * 1024, L'x');
    const std::clock_t start = std::clock();  // processor time: other programs don't count
    const auto ticket = JobTicket::Read((L"<T Name='" + value + L"'/>").c_str());
    // The value has 4,194,304 characters, so a reader whose time grows with the square of the
    // length would miss this limit. The division drops fractions, which makes the limit four full
    // seconds.
    EXPECT_LT((std::clock() - start) / CLOCKS_PER_SEC, 4);
    EXPECT_EQ(ticket->name, value);
}
