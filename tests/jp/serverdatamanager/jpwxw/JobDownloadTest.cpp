/*
 * Sends job tickets, short XML texts, through JPW2DownloadJob to a sample server whose state is
 * kept in JSON files, and compares the job attributes found there afterwards. A ticket with a
 * Source makes a new job, while one without it finds a present job by its title or by an id that
 * is passed in. Send takes the first way and returns what the new job got; tests of present jobs
 * build their tickets themselves and mostly pass no id. Tests change the JSON files first to set
 * the scene, and those that change the server's own settings begin another session afterwards.
 * Tables of rows hold the rules for completing, overriding and refusing settings.
 */
#include "HostFixture.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/serverdatamanager/jpwxw/documents/JPXMLInput.h"

#include <regex>

using testing::Contains;
using testing::ElementsAre;
using testing::EndsWith;
using testing::IsSupersetOf;

namespace
{
using Attributes = std::map<std::string, std::string>;

// The base is built first, so home and server can be used by the members' initialisers. These run
// in the order of declaration and before the constructor's body: the session has begun by the time
// the virtual printer is patched.
class Download : public HostTest
{
protected:
    /// That virtual printer also has a template, which only the plug-in can apply.
    Download() { server.Patch("printers.json", R"({"A5 booklets": {"impose info": null}})"); }
    /// The new job's attributes.
    Attributes Send(const std::wstring& attributes, const std::wstring& content, long expected = 0)
    {
        // Attributes and content are put in as they are, without escaping, so callers pass text
        // that is valid XML and keep to single quotes around values.
        const std::wstring ticket = L"<Job Name='Flyer' Source='" + source.wstring() + L"' " + attributes +
                                    L">" + content + L"</Job>";
        EXPECT_EQ(JPW2DownloadJob(session, ticket.c_str(), id.Out()), expected) << ticket;
        // An id can come back from a call that failed, when the document went out before a later
        // step went wrong. The attributes are then those of the job that stayed behind. Without an
        // id the map is empty, which tests use to see that nothing was sent.
        return id ? server.JobAttributes(Id()) : Attributes();
    }
    /// As its window saves it: with all that the printer has.
    void AddVirtualPrinter(const std::string& name, const KeyValues& settings,
                           const std::wstring& entries = {})
    {
        // The callback plays the user who changes the settings and confirms. SetAllOrNone gives
        // the answer, so settings that are not accepted do not confirm the window.
        window.user = [&](JPUISession& ui) { return ui.SetAllOrNone(settings); };
        EXPECT_EQ(Open(session, L"<JPJobData><JobConfiguration Flags='8'/><L><JobProperties>" + entries +
                                    L"</JobProperties></L></JPJobData>"),
                  0);
        // The window's result is parsed back, so the printer gets the settings as the window
        // completed them and not just the few that were passed in. If no job was saved, at(0)
        // throws and the test fails here.
        CJPXMLInputData saved;
        LoadXMLBuffer(result, saved);
        // The JSON is put together by hand without escaping: names and values must have no quotes
        // or backslashes. The object stays open here, each setting adds a member with a leading
        // comma, and the patch closes both braces.
        std::string json = "{\"" + name + "\": {\"LP path\": \"" + name + "\"";
        for (const KeyValue& setting : saved.jobs.at(0).settings)
            json += ", \"" + setting.key.ToStdString() + "\": \"" + setting.value.ToStdString() + "\"";
        server.Patch("printers.json", json + "}}");
    }
    std::string Id() const { return String(id.get()).ToStdString(); }

    std::filesystem::path source = home.Write("Flyer.pdf", "%PDF-1.4\n");
    void* session = Begin();
    SDMText id;
};
}  // namespace

TEST_F(Download, TheSampleTicketNeedsNoPluginButItsFile)
{
    // The ticket names its file without a folder, and it is not found. The call must then fail
    // before anything reaches the server, so there is no id and jobs.json is the same text as
    // before.
    String ticket = Sample("ticket.xml");
    const auto before = server.Read("jobs.json");
    EXPECT_NE(JPW2DownloadJob(session, ticket.wc_str(), id.Out()), 0);
    EXPECT_FALSE(id);
    EXPECT_EQ(server.Read("jobs.json"), before);

    // The text searched for stops before the closing quote, which therefore stays and ends the
    // full path. The false limits the change to the first place.
    ticket.Replace(L"Source=\"Flyer.pdf", (L"Source=\"" + source.wstring()).c_str(), false);
    ASSERT_EQ(JPW2DownloadJob(session, ticket.wc_str(), id.Out()), 0);
    EXPECT_THAT(
        server.JobAttributes(Id()),
        IsSupersetOf(Attributes{{"PageSize", "SRA3"}, {"status", "done ripping"}, {"title", "Flyer.pdf"}}));
}

TEST_F(Download, ShortSettingsAreCompleted)
{
    // Sizes may be given in points. '842 1191' and '841.89 1190.55' both become A3, while '400
    // 500' matches no named size and becomes CustomPageSize0 with "400.00 500.00". A named paper
    // beats a size beside it: 'Copy 80, A3' with PageSize A4 gives medium 12 and A3. Entry
    // properties move to fixed places, so a cover ordered in RangeProp0_0 arrives in RangeProp0_1
    // and its colour in RangeProp0_4.
    const struct {
        const wchar_t* settings;
        Attributes job;
    } rows[] = {
        {L"PageSize='842 1191'", {{"PageSize", "A3"}, {"QZPrintSize", "A3"}, {"CustomPageSize", "False"}}},
        {L"PageSize='841.89 1190.55'", {{"PageSize", "A3"}}},
        {L"PageSize='400 500'", {{"PageSize", "CustomPageSize0"}, {"CustomPageSize", "400.00 500.00"}}},
        {L"PageSize='400.00 500.50'", {{"PageSize", "CustomPageSize0"}, {"CustomPageSize", "400.00 500.50"}}},
        {L"CustomPageSize='400 500'",
         {{"PageSize", "CustomPageSize0"},
          {"QZPrintSize", "CustomPrintSize"},
          {"CustomPrintSize", "400.00 500.00"}}},
        {L"QZPrintSize='A3'", {{"PageSize", "A3"}}},
        {L"PageSize='A3' VP=''", {{"PageSize", "A3"}}},
        {L"PageSize='A4' QZDuplex='False'", {{"PageSize", "A4"}, {"QZDuplex", "False"}}},
        {L"QZPCName='Copy 80, A3' PageSize='A4'",
         {{"QZPCMID", "12"}, {"PageSize", "A3"}, {"QZPrintSize", "A3"}}},
        {L"QZPCMID='11' CustomPageSize='400 500'", {{"QZPCMID", "11"}, {"PageSize", "A4"}}},
        {L"VP='A5 booklets' QZOutputBin='Tray2'", {{"QZStapler", "Center"}, {"QZOutputBin", "Tray2"}}},
        {L"QZRIPBooklet='TwoUp' QZBookCoverEnabled='True' QZCoverSizePCMID='12'",
         {{"RangeNum0", "1"}, {"RangeProp0_2", "PageSize:A3"}}},
        {L"QZRIPBooklet='TwoUp' Cover_QZMediaColor='Pink'", {{"RangeProp0_4", "QZMediaColor:Pink"}}},
        {L"QZBookCoverEnabled='True' QZRIPBooklet='NestSaddleL'", {{"QZBookFrCover", "AnySide"}}},
        {L"QZRIPBooklet='TwoUp' RangeNum0='1' RangeProp0_0='QZMMCover:PrintFront' "
         L"RangeProp0_1='QZMediaColor:Pink'",
         {{"RangeProp0_1", "QZMMCover:PrintFront"}, {"RangeProp0_4", "QZMediaColor:Pink"}}},
        {L"QZUserPageSize='CustomUserPageSize0' CustomUserPageSize='400.00 500.00'",
         {{"PageSize", "CustomPageSize0"}, {"CustomPageSize", "400.00 500.00"}}},
        {L"QZ_COPIES='5' QZSimulation='Old press'", {{"num copies", "5"}, {"QZSimulation", "Old press"}}},
        {L"QZMakeReadyOrderID='Order 4711, second part: leaflets'",
         {{"QZMakeReadyOrderID", "Order 4711, second part: leaflets"}}},
        {L"QZRIPBooklet='WrapCoverBookL'", {{"QZBookCoverSize", "A3"}, {"RangeProp0_2", "PageSize:A3"}}},
        {L"QZStapler='Center'", {{"QZOutputBin", "Tray3"}}},
        {L"QZRIPBooklet='WrapCoverBookL' Chapters=''", {{"RangeProp0_2", "PageSize:A3"}}},
        {L"PageSize='A4' QZPCMID='23'", {{"QZPCMID", "23"}, {"CustomPageSize", "879.00 652.00"}}},
        {L"QZRIPBooklet='TwoUp' Cover_InputSlot='Tray2'", {{"QZBookCoverTray", "Tray2"}}},
        {L"QZRIPBooklet='TwoUp' Cover_IsCover='True' Cover_QZPCName='Copy 80, A3'",
         {{"QZCoverSizePCMID", "12"}, {"RangeProp0_2", "PageSize:A3"}}},
        {L"PageSize='A4' CustomPageSize='400 500'", {{"PageSize", "A4"}, {"CustomPageSize", "False"}}},
        {L"PageSize='A3' QZPrintSize='SameAsPageSize'", {{"PageSize", "A3"}, {"QZPrintSize", "A3"}}},
        {L"VP='office print' QZUserPageSize='A3'", {{"PageSize", "A3"}, {"QZPrintSize", "A3"}}},
        // also what the printer would do by itself, and what else would change with the rest
        {L"QZCrease='Saddle' QZDummyCrease='False'", {{"QZCrease", "Saddle"}, {"QZDummyCrease", "False"}}},
        {L"QZRIPBooklet='WrapCoverBookL' RangeNum0='^5' RangeProp0_0='QZMMInsType:Blank'",
         {{"RangeNum0", "^5"}}},
    };
    // Each row makes a new job, so rows do not affect each other. Only the attributes named in a
    // row are compared; the others that the server or the completion adds are left open.
    for (const auto& row : rows)
        EXPECT_THAT(Send(L"", L"<Settings " + std::wstring(row.settings) + L"/>"), IsSupersetOf(row.job))
            << row.settings;
    // A size must be two numbers within the printer's limits, a custom name needs its measures,
    // and at least one copy is needed. Each of these must fail the whole ticket instead of falling
    // back to a default.
    for (const std::wstring setting :
         {L"PageSize='0 0'", L"PageSize='5000 5000'", L"QZUserPageSize='CustomUserPageSize0'",
          L"CustomPageSize='abc'", L"CustomPageSize='1 1'", L"QZ_COPIES='0'"})
        Send(L"Action='print'", L"<Settings " + setting + L"/>", JPW2_FAILED);
    // A booklet whose cover is switched off gets no cover entry. The count checks that the
    // attribute is absent, which a comparison with an empty text through operator[] would not tell
    // apart.
    EXPECT_EQ(Send(L"", L"<Settings QZRIPBooklet='TwoUp' QZBookCoverEnabled='False'/>").count("RangeNum0"),
              0);
}

TEST_F(Download, ATicketChangesTheJobsOfAVirtualPrinterAsAHostWould)
{
    // The printers differ in what a ticket has to override: glossy has a medium for the pages,
    // programs a booklet with its own cover medium, and reports a cover that is an entry of mixed
    // media.
    AddVirtualPrinter("glossy", {{Key::QZPCMID, L"22"}});
    AddVirtualPrinter("programs", {{Key::QZRIPBooklet, L"TwoUp"}, {Key::QZCoverSizePCMID, L"22"}});
    AddVirtualPrinter("reports", {{Key::QZStapler, L"2Left"}},
                      L"<KeyValue key='RangeNum0' value='1'/>"
                      L"<KeyValue key='RangeProp0_0' value='QZMMCover:PrintFront'/>"
                      L"<KeyValue key='RangeProp0_1' value='QZMediaColor:Pink'/>");
    // A size that fits keeps the medium: '595 842' is the A4 of medium 22. A3 or another colour
    // does not fit it, so the medium becomes -1 but the rest of its properties, such as Gloss,
    // stay. An entry number that the printer uses replaces that entry, and an unused one adds an
    // entry that is renumbered: RangeNum5 arrives as RangeNum1 behind the printer's own.
    const struct {
        std::wstring printer;
        std::wstring settings;
        Attributes job;
    } rows[] = {
        {L"glossy", L"PageSize='595 842'", {{"QZPCMID", "22"}, {"QZMediaColor", "White"}}},
        {L"glossy", L"PageSize='A3'", {{"PageSize", "A3"}, {"QZPCMID", "-1"}, {"QZMediaType", "Gloss"}}},
        {L"glossy", L"CustomPageSize='400 500'", {{"CustomPageSize", "400.00 500.00"}, {"QZPCMID", "-1"}}},
        {L"glossy", L"QZMediaColor='Blue'", {{"QZMediaColor", "Blue"}, {"QZPCMID", "-1"}}},
        {L"glossy", L"QZPCMID='12'", {{"PageSize", "A3"}, {"QZPCMID", "12"}, {"QZMediaType", "Plain"}}},
        {L"programs", L"QZPCMID='11'", {{"QZPCMID", "11"}, {"RangeProp0_7", "QZPCMID:22"}}},
        {L"programs", L"QZRIPBooklet='False'", {{"RangeNum0", ""}}},
        {L"reports", L"QZCoverSizePCMID='-1'", {{"RangeNum0", "1"}, {"QZStapler", "2Left"}}},
        {L"reports",
         L"RangeNum5='^3' RangeProp5_0='QZMMInsType:Blank'",
         {{"RangeNum0", "1"}, {"RangeNum1", "^3"}}},
        {L"reports", L"RangeNum0='3' RangeProp0_0='PageSize:A3'", {{"RangeNum0", "3"}, {"RangeNum1", ""}}},
        {L"reports", L"RangeNum0=''", {{"RangeNum0", ""}}},
    };
    for (const auto& [printer, settings, expected] : rows) {
        SCOPED_TRACE(String(printer + L" " + settings).utf8_string());
        // The reference to the virtual printer stands last in the ticket, yet the settings before
        // it win. What counts is that they are in the ticket, not where.
        Attributes job = Send(L"", L"<Settings " + settings + L" VP='" + printer + L"'/>");
        // operator[] gives an empty text for a missing key, so an expected "" is met both by an
        // attribute that is empty and by one that is not there.
        for (const auto& [key, value] : expected)
            EXPECT_EQ(job[key], value) << key;
    }
}

TEST_F(Download, AGuestMaySetWhatANewJobGetsAndNothingElse)
{
    // The guest's session takes the place of the one begun by the fixture, so that Send below uses
    // it too.
    session = Begin(L"<JPData><Configuration ServerIPAddress='sample' UserID='guest'/></JPData>");
    EXPECT_EQ(Send(L"", L"<Settings QZDuplex='TopTop'/>")["QZDuplex"], "TopTop");
    // Without a Source the ticket means a job that is already on the server, and that is what a
    // guest may not change, although the same setting was accepted for a new job.
    const wchar_t* present = L"<Job Name='City guide.pdf'><Settings QZDuplex='TopTop'/></Job>";
    EXPECT_EQ(JPW2DownloadJob(session, present, nullptr), JPW2_FAILED);
}

TEST_F(Download, ThePrinterIsThatOfTheVirtualPrinter)
{
    // Settings are checked against the printer behind the virtual one. This one takes LongEdge but
    // refuses TopTop, which new jobs without a virtual printer accept.
    EXPECT_EQ(Send(L"", L"<Settings VP='office print' QZDuplex='LongEdge'/>")["QZDuplex"], "LongEdge");
    Send(L"", L"<Settings VP='office print' QZDuplex='TopTop'/>", JPW2_FAILED);
}

TEST_F(Download, OfAJobsMixedMediaOnlyThatChangesWhichIsOrdered)
{
    // The entry has a type of paper but no medium, and it is a cover. Rows that order this printer
    // can thus be recognised by QZMediaType:Gloss in RangeProp0_1.
    server.Patch("printers.json", R"({"glossy": {"LP path": "glossy", "RangeNum0": "1",
        "RangeProp0_0": "QZMMCover:PrintBoth", "RangeProp0_1": "QZMediaType:Gloss"}})");
    const std::wstring booklet = L"QZRIPBooklet='TwoUp' QZBookCoverEnabled='True' ";
    // The server is not reset between rows, so later rows for a job start from what earlier ones
    // left, and their order matters. For job 102, RangeNum1 is first changed to 17-20, then
    // removed, whereupon ^25 moves up to RangeNum1; RangeNum9 then finds that list and becomes
    // RangeNum2.
    const struct {
        const char* job;
        std::wstring settings;
        Attributes expected;
    } rows[] = {
        {"107", L"VP='hold' Notes1='x'", {{"StapleSet0", "1-12"}, {"RangeNum0", "1-24"}, {"Notes1", "x"}}},
        {"107",
         L"RangeNum5='1-24' RangeProp5_0='QZMediaColor:Pink'",
         {{"RangeProp0_0", "QZStapler:2Left"}, {"RangeProp2_0", "QZMediaColor:Pink"}}},
        {"107",
         L"QZSubsetFinishingInUse='False' QZDuplex='False'",
         {{"StapleSet0", "1-12"}, {"QZDuplex", "TopTop"}}},
        {"101", L"RangeNum0='5' RangeProp0_0='QZMediaColor:Green'", {{"QZMMInUse", "True"}}},
        {"101", L"RangeNum0=''", {{"QZMMInUse", "False"}, {"RangeNum0", ""}}},
        {"101",
         booklet + L"QZCoverSizePCMID='12'",
         {{"RangeProp0_7", "QZPCMID:12"}, {"QZCoverSizePCMID", "12"}, {"QZCoverSizePCName", "Copy 80, A3"}}},
        {"101",
         L"QZRIPBooklet='WrapCoverBookL' QZBookCoverEnabled='True'",
         {{"QZBookCoverSize", "A3"}, {"RangeProp0_2", "PageSize:A3"}}},
        {"101", L"QZCoverSizePCMID='12'", {{"QZCoverSizePCMID", "12"}}},
        {"101", L"QZRIPBooklet='TwoUp' QZCoverSizePCMID='12'", {{"QZCoverSizePCMID", "12"}}},
        {"106", L"PageSize='A5'", {{"QZBookCoverSize", "B4"}, {"RangeProp0_2", "PageSize:B4"}}},
        // what hosts read from plain jobs
        {"108", L"QZMMInUse='False' QZMMInsType='None' Notes1='x'", {{"Notes1", "x"}, {"QZMMInsType", ""}}},
        {"102", L"QZMMInUse='False'", {{"QZMMInUse", "True"}, {"RangeNum0", "1"}, {"Chapters", "5,17"}}},
        {"102", L"RangeNum1='17-20'", {{"RangeNum1", "17-20"}, {"RangeProp1_0", "PageSize:A4"}}},
        {"102", L"RangeNum1=''", {{"RangeNum0", "1"}, {"RangeNum1", "^25"}, {"RangeNum2", ""}}},
        {"102", L"RangeNum9='3' RangeProp9_0='PageSize:A3'", {{"RangeNum1", "^25"}, {"RangeNum2", "3"}}},
        {"101", L"VP='glossy'", {{"QZMMInUse", "True"}, {"RangeProp0_1", "QZMediaType:Gloss"}}},
        {"102", L"VP='glossy'", {{"RangeProp0_1", "QZMediaType:Gloss"}, {"RangeNum1", ""}}},
        {"102", L"ChaptersOn='False'", {{"Chapters", ""}}},
        {"106",
         L"RangeNum0='5' RangeProp0_0='PageSize:A5' RangeNum1='7' RangeProp1_0='PageSize:A5'",
         {{"RangeNum0", "-1"}, {"RangeNum1", "5"}, {"RangeNum2", "7"}}},
        // of two booklets nothing is mixed, wherever the new one is named
        {"106",
         L"VP='A5 booklets'",
         {{"RangeNum0", "1"}, {"RangeNum1", ""}, {"QZBookCoverTray", "AutoSelect"}}},
        // but what comes with it stays
        {"106",
         L"QZRIPBooklet='WrapCoverBookL' RangeNum5='7' RangeProp5_0='PageSize:A5'",
         {{"RangeNum0", "7"}, {"RangeNum1", "-1"}}},
        {"105",
         L"RangeNum1='3' RangeProp1_0='QZMediaColor:Pink' RangeNum2='9' RangeProp2_0='QZMediaColor:Blue'",
         {{"RangeNum0", "1"}, {"RangeNum1", "3"}, {"RangeNum2", "9"}}},
        {"105", L"QZRIPBooklet='False' RangeNum1=''", {{"RangeNum0", "9"}, {"RangeNum1", ""}}},
        {"105",
         L"QZBookSpineFloatPoints='20' QZRIPBooklet='WrapCoverBookL'",
         {{"QZBookSpineFloatPoints", "20.00"}}},
    };
    for (const auto& [job, settings, expected] : rows) {
        // Present jobs are found by title, so the title is read from the server instead of being
        // repeated in the table. It goes into the ticket unescaped and must need no escaping.
        const wxString title = wxString::FromUTF8(server.JobAttribute(job, "title"));
        const wxString ticket = "<Job Name='" + title + "'><Settings " + settings + "/></Job>";
        EXPECT_EQ(JPW2DownloadJob(session, ticket.wc_str(), nullptr), 0) << ticket;
        // All attributes are read from the server after the call, since a successful return alone
        // does not show what became of the entries.
        for (const auto& [key, value] : expected)
            EXPECT_EQ(server.JobAttribute(job, key), value) << ticket << " " << key;
    }
}

TEST_F(Download, ABoundBookThatIsFoldedGetsTheEntriesThatComeWithIt)
{
    // Job 106 is a bound book. Made into a stapled booklet it must lose the bound cover's entry,
    // get a new cover entry and take the ordered one as well. The ticket's RangeNum5 is renumbered
    // to RangeNum0, and the cover for page 1 follows as RangeNum1.
    const wchar_t* ticket =
        L"<Job Name='Company history.pdf'><Settings QZStapler='Center' QZRIPBooklet='TwoUp' "
        L"RangeNum5='7' RangeProp5_0='QZMediaColor:Green'/></Job>";
    ASSERT_EQ(JPW2DownloadJob(session, ticket, nullptr), 0);
    EXPECT_EQ(server.JobAttribute("106", "QZOutputBin"), "Tray3") << "that of the staples";
    EXPECT_EQ(server.JobAttribute("106", "RangeNum0"), "7");
    EXPECT_EQ(server.JobAttribute("106", "RangeNum1"), "1");
}

TEST_F(Download, APCLJobGetsWhatItsPrinterHasNoSettingFor)
{
    // With this attribute job 101 counts as a PCL job. Keys that no setting of the printer stands
    // for are then passed on as they are, instead of making the ticket fail.
    server.Patch("jobs.json", R"({"101": {"attributes": {"pdl": "pcl"}}})");
    const wchar_t* ticket = L"<Job Name='City guide.pdf'><Settings QZNUpOption='2ULH' OwnKey='x'/></Job>";
    EXPECT_EQ(JPW2DownloadJob(session, ticket, nullptr), 0);
    EXPECT_EQ(server.JobAttribute("101", "QZNUpOption"), "2ULH");
    EXPECT_EQ(server.JobAttribute("101", "OwnKey"), "x");
}

TEST_F(Download, AListThatWasReadComesBackWithOneChange)
{
    // Sends the settings to job 101, which keeps its state from one call to the next, and returns
    // the medium it has afterwards. Each call below therefore depends on the one before.
    const auto send = [this](const std::wstring& settings) {
        const std::wstring ticket = L"<Job Name='City guide.pdf'><Settings " + settings + L"/></Job>";
        EXPECT_EQ(JPW2DownloadJob(session, ticket.c_str(), nullptr), 0) << ticket;
        return server.JobAttribute("101", "QZPCMID");
    };
    // A name and an id that contradict each other are settled by the job: the one that differs
    // from what it has is the change. On medium 22, the gloss name says nothing new and id 12
    // wins. The same ticket sent again finds 12 in the job, so now the name is the change and 22
    // comes back. The copy name with id 22 then leads to 12.
    const std::wstring gloss = L"QZPCName='Coated gloss 170, A4' ", copy = L"QZPCName='Copy 80, A3' ";
    EXPECT_EQ(send(L"QZPCMID='22'"), "22");
    EXPECT_EQ(send(gloss + L"QZPCMID='12'"), "12");
    EXPECT_EQ(send(gloss + L"QZPCMID='12'"), "22");
    EXPECT_EQ(send(copy + L"QZPCMID='22'"), "12");
    send(L"PageSize='400 500'");
    // The size that the job has by now is sent again along with a note. A custom size that comes
    // back unchanged must not get in the way of the real change.
    send(L"PageSize='400 500' Notes1='x'");
    EXPECT_EQ(server.JobAttribute("101", "Notes1"), "x");
    // An empty value is an order to clear the setting, not the same as leaving it out.
    send(L"Notes1=''");
    EXPECT_EQ(server.JobAttribute("101", "Notes1"), "");
}

TEST_F(Download, WhatATicketLeavesToTheDocumentStays)
{
    // A setting may hold the text that means unknown, as lists that were read from a document do.
    // It must be taken as no order at all: the staples stay at 2Left while the note next to it is
    // applied.
    const wxString ticket =
        "<Job Name='Annual report.pdf'><Settings QZStapler='" + GetUnknownSetting() + "' Notes1='x'/></Job>";
    EXPECT_EQ(JPW2DownloadJob(session, ticket.wc_str(), nullptr), 0);
    EXPECT_EQ(server.JobAttribute("102", "QZStapler"), "2Left");
    EXPECT_EQ(server.JobAttribute("102", "Notes1"), "x");
}

TEST_F(Download, ABookGetsTheTrimsThatItsPapersNeed)
{
    // The text ends inside the value of QZBookCoverSize. Each use has to start with the size and a
    // closing quote before it adds more settings.
    const std::wstring book =
        L"QZRIPBooklet='WrapCoverBookL' QZBookCoverEnabled='True' PageSize='A4' QZBookCoverSize='";
    // The finished width runs along the long side of the A4 pages and the height along the short
    // one. Trims of 20, 30 and 25 leave 841.89 - 50 = 791.89 and 595.27 - 25 = 570.27. The other
    // way round, a width of 790 leaves (841.89 - 790) / 2, cut to 25.94, for the head. MinTrim
    // takes 14 from each trimmed side, and its trim values reach to the edge of the larger cover:
    // 813.89 + 2 * 46.59 is about the 907 points of SRA3's short side.
    const struct {
        const wchar_t* settings;
        Attributes job;
    } rows[] = {
        {L"SRA3' QZBookTrimType='MinTrim'",
         {{"QZBookHeadTrimValue", "46.59"},
          {"QZBookFootTrimValue", "46.59"},
          {"QZBookFaceTrimValue", "56.52"},
          {"QZBookFinishWidth", "813.89"},
          {"QZBookFinishHeight", "581.27"},
          {"PageSize", "A4"}}},
        {L"A3' QZBookTrimType='TrimByValue' QZBookHeadTrimValue='20' QZBookFootTrimValue='30' "
         L"QZBookFaceTrimValue='25'",
         {{"QZBookHeadTrimValue", "20.00"},
          {"QZBookFootTrimValue", "30.00"},
          {"QZBookFaceTrimValue", "25.00"},
          {"QZBookFinishWidth", "791.89"},
          {"QZBookFinishHeight", "570.27"}}},
        {L"A3' QZBookTrimType='TrimByValue' QZBookHeadTrimValue='20'",
         {{"QZBookHeadTrimValue", "20.00"}, {"QZBookFinishHeight", "577.27"}}},
        {L"A3' QZBookTrimType='TrimByValue' QZBookFaceTrimOnly='True' QZBookFaceTrimValue='50'",
         {{"QZBookFaceTrimValue", "50.00"}, {"QZBookFinishHeight", "545.27"}}},
        {L"A3' QZBookTrimType='TrimByFinish' QZBookFinishWidth='790' QZBookFinishHeight='560'",
         {{"QZBookHeadTrimValue", "25.94"},
          {"QZBookFaceTrimValue", "35.27"},
          {"QZBookFinishWidth", "790.00"}}},
    };
    // PageSize is among the attributes expected of the first row because the SRA3 cover must not
    // change the paper of the pages.
    for (const auto& row : rows)
        EXPECT_THAT(Send(L"", L"<Settings " + book + row.settings + L"/>"), IsSupersetOf(row.job))
            << row.settings;

    // The body is the paper that the job will have, whoever names it.
    const std::wstring trimmed = L"<Settings QZRIPBooklet='WrapCoverBookL' QZBookCoverEnabled='True' ";
    // The paper is left out, given by id and given by name, and all three mean A4. Each is
    // combined with no trim, trims by value and the smallest trims, since working out trims must
    // not replace the body's size.
    for (const std::wstring paper : {L"", L"QZPCMID='22' ", L"QZPCName='Coated gloss 170, A4' "})
        for (const std::wstring type : {L"None", L"TrimByValue", L"MinTrim"}) {
            Attributes job = Send(L"", trimmed + paper + L"QZBookTrimType='" + type + L"'/>");
            // A job that has no PageSize attribute is taken to be A4, so only another size that
            // was written fails here.
            EXPECT_EQ(job.count("PageSize") ? job["PageSize"] : "A4", "A4") << paper << type;
        }

    // Pages without a named size are trimmed by the same rule: 800 less 14 at the head and 14 at
    // the foot is 772.
    const wchar_t* customSize =
        L"<Settings QZRIPBooklet='WrapCoverBookL' QZBookCoverEnabled='True' "
        L"PageSize='800 600' QZBookCoverSize='SRA3' QZBookTrimType='MinTrim'/>";
    EXPECT_EQ(Send(L"", customSize)["QZBookFinishWidth"], "772.00");

    // The binder takes no cover that is smaller than the body.
    Send(L"Action='print'", L"<Settings " + book + L"A4' QZBookTrimType='MinTrim'/>", JPW2_FAILED);
}

TEST_F(Download, NothingIsPrintedAfterAFailure)
{
    // The status of a job sent without an action is the yardstick: a job whose printing was given
    // up must stay in it.
    const std::string held = Send(L"", L"")["status"];
    const std::wstring print = L"Action='print'";
    // No plug-in is installed, so the template cannot be applied after the document has gone out.
    // The job remains on the server, and its status shows that the print action was not carried
    // out.
    EXPECT_EQ(Send(print, L"<ImposeSettings QZImposeTemplate='2-up saddle'/>", JPW2_FAILED)["status"], held);
    EXPECT_TRUE(Send(L"Action='Print'", L"", JPW2_FAILED).empty()) << "no such action: nothing is sent";
    // An action is matched with its case, so 'Print' is none. For a present job the check has to
    // come before the settings are written, or the note would stay in spite of the failure.
    const wchar_t* ticket = L"<Job Name='City guide.pdf' Action='Print'><Settings Notes1='x'/></Job>";
    EXPECT_EQ(JPW2DownloadJob(session, ticket, nullptr), JPW2_FAILED);
    EXPECT_NE(server.JobAttribute("101", "Notes1"), "x");
    // Makes the server refuse the writing of attributes. The job would print without its A3, so
    // the action must not follow.
    server.Fail("JOBM_setJobAttributes", -4);
    EXPECT_EQ(Send(print, L"<Settings PageSize='A3'/>", JPW2_FAILED)["status"], held);
    // The counterpart to the failures: with nothing going wrong, the print action does move the
    // job out of the held status.
    EXPECT_NE(Send(print, L"")["status"], held);
    EXPECT_EQ(JPW2DownloadJob(session, L"<Job Action='print'", nullptr), JPW2_FAILED);
}

TEST_F(Download, AVirtualPrinterThatTheServerLacksIsAFailure)
{
    // The second name differs from a printer that exists in case alone, so names are compared
    // exactly. The ticket fails instead of printing with no virtual printer at all.
    for (const wchar_t* printer : {L"No such printer", L"a5 Booklets"})
        Send(L"Action='print'", L"<Settings VP='" + std::wstring(printer) + L"'/>", JPW2_FAILED);
}

TEST_F(Download, WithoutItsTemplateNothingIsPrinted)
{
    // Brings back the template information that the fixture's constructor set to null. As no
    // plug-in is installed here, nobody can apply the template, and the job must stay at the
    // status it had.
    server.Patch("printers.json", R"({"A5 booklets": {"impose info": {"set": {"UseTemplate": "yes",
        "TmplDispName": "2-up saddle", "*QZImpTemplateFile": "QZImpTemplateFile"}}}})");
    const wchar_t* ticket = L"<Job Name='City guide.pdf' Action='print'><Settings VP='A5 booklets'/></Job>";
    EXPECT_EQ(JPW2DownloadJob(session, ticket, nullptr), JPW2_FAILED);
    EXPECT_EQ(server.JobAttribute("101", "status"), "done spooling");
}

TEST_F(Download, WhatAVirtualPrinterHasInSeveralSettingsItHasWhole)
{
    // The printer names only one setting of two groups, SlipSheet_ and QZSPD_MediaType_, and none
    // of PadCover_ or QZSPD_OutputBin_.
    server.Patch("printers.json", R"({"slips": {"LP path": "slips", "SlipSheet_QZMediaType": "Recycled",
        "QZSPD_MediaType_00": "Gloss", "num copies": "7"}})");
    server.Patch("jobs.json", R"({"101": {"attributes": {"SlipSheet_QZPCMID": "22", "PadCover_PageSize": "A4",
        "QZSPD_MediaType_00": "Plain", "QZSPD_MediaType_01": "Heavy", "QZSPD_OutputBin_00": "Tray2"}}})");
    const wchar_t* ticket = L"<Job Name='City guide.pdf'><Settings VP='slips'/></Job>";
    ASSERT_EQ(JPW2DownloadJob(session, ticket, nullptr), 0);
    // A group that the printer touches is replaced as a whole: the job's SlipSheet_QZPCMID and its
    // second media type go, since they would mix with the printer's. Groups it does not touch
    // stay. The copies are not taken over either, 1 and not 7, and neither is the job's note lost.
    const Attributes expected = {{"SlipSheet_QZMediaType", "Recycled"},
                                 {"SlipSheet_QZPCMID", ""},
                                 {"PadCover_PageSize", "A4"},
                                 {"QZSPD_MediaType_00", "Gloss"},
                                 {"QZSPD_MediaType_01", ""},
                                 {"QZSPD_OutputBin_00", "Tray2"},
                                 {"num copies", "1"},
                                 {"Notes1", "Customer collects on Thursday"}};
    for (const auto& [key, value] : expected)
        EXPECT_EQ(server.JobAttribute("101", key), value) << key;
}

TEST_F(Download, ANewTabLeavesTheTextsOfOthers)
{
    // The ticket uses MM_A0 for the text of its new tab, a name that belongs to another tab of the
    // job. The new one must be renamed to MM_A1, in the entry as well as in the text's key, or it
    // would overwrite "Accounts".
    const wchar_t* ticket =
        L"<Job Name='Annual report.pdf'><Settings RangeNum7='^30' RangeProp7_0='QZMMInsType:Tab' "
        L"RangeProp7_1='PageSize:A4Tab' RangeProp7_2='MM_A0' MM_A0_Text='Staff'/></Job>";
    ASSERT_EQ(JPW2DownloadJob(session, ticket, nullptr), 0);
    EXPECT_EQ(server.JobAttribute("102", "MM_A0_Text"), "Accounts");
    EXPECT_EQ(server.JobAttribute("102", "MM_A1_Text"), "Staff");
    // one that comes back keeps what is not named
    server.Patch("jobs.json", R"({"102": {"attributes": {"MM_A0_Font": "Courier"}}})");
    // Here ^25 at number 2 is an entry that the job has already, so MM_A0 does mean the same tab.
    // Its text is replaced, and the font, which the ticket does not name, is kept.
    ticket =
        L"<Job Name='Annual report.pdf'><Settings RangeNum2='^25' RangeProp2_0='QZMMInsType:Tab' "
        L"RangeProp2_1='PageSize:A4Tab' RangeProp2_2='MM_A0' MM_A0_Text='Sales'/></Job>";
    ASSERT_EQ(JPW2DownloadJob(session, ticket, nullptr), 0);
    EXPECT_EQ(server.JobAttribute("102", "MM_A0_Text"), "Sales");
    EXPECT_EQ(server.JobAttribute("102", "MM_A0_Font"), "Courier");
}

TEST_F(Download, ALongTitleIsComparedWhole)
{
    // The two titles differ in their 141st character alone. A comparison that stops earlier would
    // find two jobs, or delete the wrong one.
    const std::string title(140, 'x');
    server.Set("jobs.json", "/101/attributes/title", '"' + title + "1\"");
    server.Set("jobs.json", "/102/attributes/title", '"' + title + "2\"");
    const std::wstring ticket = L"<Job Name='" + std::wstring(140, L'x') + L"2' Action='delete'/>";
    EXPECT_EQ(JPW2DownloadJob(session, ticket.c_str(), nullptr), 0);
    EXPECT_TRUE(server.HasJob("101") && !server.HasJob("102"));
}

TEST_F(Download, TheOrderedPaperReplacesThatOfTheJobUnderBothNames)
{
    // Kept so that each row can start from the same jobs.
    const std::string jobs = server.Read("jobs.json");
    // An order under either name has to reach both, as the job would otherwise keep SRA3 under the
    // second. A custom size has its own name in each, CustomPageSize0 and CustomUserPageSize0. The
    // virtual printer's A4 counts as an order too, but a size in the ticket beats it. The last row
    // orders no paper, so the two values stay different.
    const std::tuple<const wchar_t*, const char*, const char*> rows[] = {
        {L"PageSize='A3'", "A3", "A3"},
        {L"QZUserPageSize='A3' CustomUserPageSize='False'", "A3", "A3"},
        {L"PageSize='400 500'", "CustomPageSize0", "CustomUserPageSize0"},
        {L"QZPCName='Copy 80, A3'", "A3", "A3"},
        {L"VP='A5 booklets' QZUserPageSize='A3'", "A3", "A3"},
        {L"VP='A5 booklets'", "A4", "A4"},
        {L"QZDuplex='TopTop'", "A4", "SRA3"},
    };
    for (const auto& [settings, size, userSize] : rows) {
        SCOPED_TRACE(String(settings).utf8_string());
        server.Write("jobs.json", jobs);
        server.Patch("jobs.json", R"({"101": {"attributes": {"QZUserPageSize": "SRA3"}}})");
        const std::wstring ticket =
            L"<Job Name='City guide.pdf'><Settings " + std::wstring(settings) + L"/></Job>";
        EXPECT_EQ(JPW2DownloadJob(session, ticket.c_str(), nullptr), 0);
        EXPECT_EQ(server.JobAttribute("101", "PageSize"), size);
        EXPECT_EQ(server.JobAttribute("101", "QZUserPageSize"), userSize);
    }
}

class FamilyDownload : public HostTest
{
protected:
    // Runs on a sample of its own with papers that come in families. Sessions must be opened with
    // the connection of the same name, which is why the fixture keeps none ready.
    FamilyDownload() : HostTest(false, "sample-families") {}
};

TEST_F(FamilyDownload, AnEntryThatComesBackWithAnotherMediumGetsWhatThatHas)
{
    void* session = Begin(Connection(L"sample-families"));
    // The entry names both a type and a medium, and they disagree. The medium decides: 11 is
    // plain, so Gloss is replaced, and the properties land in their fixed places 5 and 8 whatever
    // their numbers in the ticket.
    const wchar_t* ticket =
        L"<Job Name='Annual report.pdf'><Settings RangeNum1='17-24' RangeProp1_0='PageSize:A4' "
        L"RangeProp1_1='QZMediaType:Gloss' RangeProp1_2='QZPCMID:11'/></Job>";
    ASSERT_EQ(JPW2DownloadJob(session, ticket, nullptr), 0);
    EXPECT_EQ(server.JobAttribute("102", "RangeProp1_5"), "QZMediaType:Plain");
    EXPECT_EQ(server.JobAttribute("102", "RangeProp1_8"), "QZPCMID:11");
}

TEST_F(FamilyDownload, OfAFamilyComesTheMediumInTheSizeOfTheJobOrInThatNamedWithIt)
{
    void* session = Begin(Connection(L"sample-families"));
    // Here 200 is a family, with medium 22 as its A4 and 21 as its SRA3. One printer has just a
    // size, one has a member of the family, and one has pages in SRA3 but an entry on the A4
    // member.
    server.Patch("printers.json", R"({"posters": {"LP path": "posters", "PageSize": "SRA3"},
        "glossy": {"LP path": "glossy", "PageSize": "A4", "QZPCMID": "22", "QZPCMGID": "200"},
        "reports": {"LP path": "reports", "PageSize": "SRA3", "RangeNum0": "3", "RangeProp0_0": "QZPCMID:22"}})");
    const std::string plain = server.Read("jobs.json");
    server.Patch("jobs.json", R"({"101": {"attributes": {"QZPCMID": "22", "QZPCMGID": "200",
        "QZPCName": "Coated gloss 170", "QZSizeName": "A4"}}})");
    const std::string onFamily = server.Read("jobs.json");
    // The size picks the member: 200 alone takes the job's A4 and gives 22, with PageSize SRA3 it
    // gives 21. A member named with another size stands for its family, so 21 with A4 gives 22.
    // QZSizeName beats PageSize. Where the family lacks the size, as for A3 or A5, the medium is
    // -1, but the paper's name stays and the size name says that the size is the job's own.
    const struct {
        const std::string& jobs;
        const wchar_t* settings;
        const char *medium, *size, *sizeName;
    } rows[] = {
        {plain, L"QZPCMID='200'", "22", "A4", "A4"},
        {plain, L"QZPCMID='200' PageSize='SRA3'", "21", "SRA3", "SRA3"},
        {plain, L"QZPCName='Coated gloss 170' PageSize='A4'", "22", "A4", "A4"},
        {plain, L"QZPCMID='21'", "21", "SRA3", "SRA3"},
        {plain, L"QZPCMID='21' PageSize='A4'", "22", "A4", "A4"},
        {plain, L"QZPCName='Coated gloss 170' QZSizeName='SRA3' PageSize='A4'", "21", "SRA3", "SRA3"},
        {plain, L"QZPCName='Coated gloss 170' QZSizeName='custom_size_overide' CustomPageSize='400 500'",
         "-1", "CustomPageSize0", "custom_size_overide"},
        {plain, L"VP='posters' QZPCMID='200'", "21", "SRA3", "SRA3"},
        {plain, L"VP='glossy' QZSizeName='SRA3'", "21", "SRA3", "SRA3"},
        {plain, L"VP='glossy' PageSize='SRA3'", "21", "SRA3", "SRA3"},
        {plain, L"VP='glossy' PageSize='A3'", "-1", "A3", "custom_size_overide"},
        {plain, L"QZPCMID='200' PageSize='A5'", "-1", "A5", "custom_size_overide"},
        {onFamily, L"QZSizeName='SRA3'", "21", "SRA3", "SRA3"},
        {onFamily, L"PageSize='SRA3'", "21", "SRA3", "SRA3"},
        {onFamily, L"PageSize='A3'", "-1", "A3", "custom_size_overide"},
    };
    // Writes the given jobs before sending, so a call starts from a known state. To build on the
    // call before, pass what the server has at that moment.
    const auto send = [&](const std::string& jobs, const std::wstring& settings) {
        server.Write("jobs.json", jobs);
        const std::wstring ticket = L"<Job Name='City guide.pdf'><Settings " + settings + L"/></Job>";
        return JPW2DownloadJob(session, ticket.c_str(), nullptr);
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(String(row.settings).utf8_string());
        EXPECT_EQ(send(row.jobs, row.settings), 0);
        EXPECT_EQ(server.JobAttribute("101", "QZPCMID"), row.medium);
        EXPECT_EQ(server.JobAttribute("101", "QZPCName"), "Coated gloss 170");
        EXPECT_EQ(server.JobAttribute("101", "PageSize"), row.size);
        EXPECT_EQ(server.JobAttribute("101", "QZSizeName"), row.sizeName);
    }
    // A size name asks for a member of the family, so one that does not exist is refused. An
    // unusual PageSize is merely a size and is accepted above.
    EXPECT_EQ(send(plain, L"QZPCMID='200' QZSizeName='A0'"), JPW2_FAILED);

    // A cover picks its member by what has to go around the pages: A4 for the stapled booklet,
    // even if the pages are A5, and SRA3 if its size name says so. For a trimmed bound book with
    // the size left open at -1, the larger one is taken.
    const std::tuple<const wchar_t*, const wchar_t*, const char*> covers[] = {
        {L"TwoUp", L"'200'", "QZPCMID:22"},
        {L"TwoUp", L"'200' QZCoverSizePCSizeName='SRA3'", "QZPCMID:21"},
        {L"WrapCoverBookL", L"'200' QZCoverSizePCSizeName='-1' QZBookTrimType='MinTrim'", "QZPCMID:21"},
        // Its A4 does not go around pages in A4.
        {L"WrapCoverBookL", L"'300'", "QZPCMID:32"},
        {L"TwoUp", L"'200' PageSize='A5'", "QZPCMID:22"},
    };
    for (const auto& [booklet, paper, medium] : covers) {
        // Begins with the quote that closes the booklet's value and ends before the value of the
        // cover's paper, so each paper above brings its own quotes and may add further settings.
        const std::wstring cover = L"' QZBookCoverEnabled='True' QZCoverSizePCMID=";
        EXPECT_EQ(send(plain, L"QZRIPBooklet='" + (booklet + cover) + paper), 0);
        EXPECT_EQ(server.JobAttribute("101", "RangeProp0_7"), medium) << String(paper).utf8_string();
    }
    EXPECT_EQ(send(plain,
                   L"PageSize='SRA3' QZRIPBooklet='TwoUp' QZBookCoverEnabled='True' "
                   L"QZCoverSizePCMID='100'"),
              JPW2_FAILED)
        << "none of its sizes goes around";

    // An entry takes its own size first, by PageSize or by size name, even against another size
    // ordered for the pages. Without one it follows the pages, also when their size comes only
    // from a medium, as with 21.
    const std::tuple<const wchar_t*, const char*, const char*> entries[] = {
        {L"", "QZPCMID:22", "PageSize:A4"},
        {L" RangeProp0_1='PageSize:SRA3'", "QZPCMID:21", "PageSize:SRA3"},
        {L" RangeProp0_1='QZSizeName:SRA3'", "QZPCMID:21", "PageSize:SRA3"},
        {L" RangeProp0_1='PageSize:A4' PageSize='SRA3'", "QZPCMID:22", "PageSize:A4"},
        {L" QZPCMID='21'", "QZPCMID:21", "PageSize:SRA3"},
    };
    for (const auto& [size, medium, paper] : entries) {
        EXPECT_EQ(send(plain, std::wstring(L"RangeNum0='3' RangeProp0_0='QZPCMID:200'") + size), 0);
        // The first halves of the pairs are left open: what matters is that the medium and the
        // size are in the job, not in which place of the entry.
        EXPECT_THAT(server.JobAttributes("101"),
                    IsSupersetOf({testing::Pair(testing::_, std::string(medium)),
                                  testing::Pair(testing::_, std::string(paper))}));
    }
    // True if some attribute of job 101 has exactly this value, whatever its key.
    const auto hasEntryOn = [&](const std::string& medium) {
        const Attributes job = server.JobAttributes("101");
        return std::any_of(job.begin(), job.end(), [&](const auto& item) { return item.second == medium; });
    };
    EXPECT_EQ(send(plain, L"RangeNum0='^3' RangeProp0_0='QZMMInsType:Blank' RangeProp0_1='QZPCMID:200'"), 0);
    // Builds on the job just sent, whose blank sheet is on the family. The pages change to SRA3
    // and a second blank sheet is added with a medium of its own. The first must move to 21 while
    // the second keeps 31, and the mark KeepsSize must not show up in the job.
    EXPECT_EQ(send(server.Read("jobs.json"),
                   L"PageSize='SRA3' RangeNum1='^3' "
                   L"RangeProp1_0='QZMMInsType:Blank' RangeProp1_1='QZPCMID:31'"),
              0);
    EXPECT_TRUE(hasEntryOn("QZPCMID:21")) << "what the ticket does not name follows the pages";
    EXPECT_TRUE(hasEntryOn("QZPCMID:31"));
    EXPECT_FALSE(hasEntryOn("KeepsSize:True"));
    EXPECT_EQ(send(plain, L"VP='reports'"), 0);
    EXPECT_TRUE(hasEntryOn("QZPCMID:22")) << "a virtual printer has them for its own pages";

    EXPECT_EQ(send(plain, L"QZRIPBooklet='WrapCoverBookL' QZCoverSizePCMID='21'"), JPW2_FAILED)
        << "it is too large for a book that is not trimmed";
    EXPECT_EQ(send(plain, L"QZRIPBooklet='TwoUp' QZBookCoverEnabled='True' QZCoverSizePCMID='22'"), 0);
    // The cover was ordered with 22 in the call before, and now another member of the family is
    // named alone. It has to reach the cover's entry as well as the cover's setting.
    EXPECT_EQ(send(server.Read("jobs.json"), L"QZCoverSizePCMID='21'"), 0);
    EXPECT_THAT(server.JobAttributes("101"), Contains(testing::Pair(testing::_, std::string("QZPCMID:21"))));

    // Leaves the job on the family in a size that it lacks: the medium is already -1, so only the
    // family's id can show whether the next order ends it.
    EXPECT_EQ(send(plain, L"QZPCMID='200' PageSize='A5'"), 0);
    const std::string inOtherSize = server.Read("jobs.json");
    // Four ways off a family: an explicit -1 on a job in an odd size, a property that the paper
    // does not have, and the same two against a virtual printer's paper. The family's id has to go
    // along with the medium's.
    const std::pair<const std::string&, const wchar_t*> ended[] = {
        {inOtherSize, L"QZPCMID='-1'"},
        {onFamily, L"QZMediaColor='Blue'"},
        {plain, L"VP='glossy' QZPCMID='-1'"},
        {plain, L"VP='glossy' QZMediaType='Recycled'"},
    };
    for (const auto& [jobs, settings] : ended) {
        EXPECT_EQ(send(jobs, settings), 0);
        EXPECT_EQ(server.JobAttribute("101", "QZPCMID"), "-1") << String(settings).utf8_string();
        EXPECT_EQ(server.JobAttribute("101", "QZPCMGID"), "-1") << "no family is left";
    }
}

TEST_F(Download, OfAFamilyNoOtherSizeIsTakenUnlessTheServerAllowsIt)
{
    // Set takes JSON, hence the inner quotes. The session is begun again so that it starts with
    // the changed server settings.
    server.Set("server.json", "/sysconfig/IsFamilySupportedServer", "\"yes\"");
    session = Begin();
    // The A4 exists in the family and is accepted. The A5 does not, and unlike on the other sample
    // it is refused instead of becoming a size of the job's own.
    for (const auto& [size, result] : {std::pair(L"A4", 0L), {L"A5", JPW2_FAILED}}) {
        const std::wstring ticket =
            std::wstring(L"<Job Name='City guide.pdf'><Settings QZPCMID='200' PageSize='") + size +
            L"'/></Job>";
        EXPECT_EQ(JPW2DownloadJob(session, ticket.c_str(), nullptr), result) << size;
    }
}

TEST_F(Download, WhatATicketChangesNoPresetOnRecordUndoes)
{
    // The job is on record as made with a server preset. When a ticket changes it, the ordered
    // value has to remain and the preset's name goes, so that the record no longer claims the
    // preset.
    server.Patch("jobs.json", R"({"101": {"attributes": {"PresetName": "Staff newsletter",
        "PresetType": "SERVER", "PresetTimestampModified": "1"}}})");
    EXPECT_EQ(JPW2DownloadJob(session, L"<Job Name='City guide.pdf'><Settings QZDuplex='TopBottom'/></Job>",
                              nullptr),
              0);
    EXPECT_EQ(server.JobAttribute("101", "QZDuplex"), "TopBottom");
    EXPECT_EQ(server.JobAttribute("101", "PresetName"), "");
}

TEST_F(Download, InAJobOfTheServerFollowsWhatFollowsForAHost)
{
    // Each row names a setting of a present job and one attribute that must change, or stay, along
    // with it. Notes1 is the case in which nothing should follow: the entry's Gloss has to be
    // there still.
    const struct {
        std::string job;
        KeyValue setting;
        std::pair<const char*, const char*> follows;
    } rows[] = {
        {"106", {L"PageSize", L"Letter"}, {"QZBookFinishHeight", "568.02"}},
        {"106", {L"QZBookHeadTrimValue", L"40.00"}, {"QZBookFinishWidth", "771.89"}},
        {"105", {L"QZRIPBooklet", L"False"}, {"RangeNum0", ""}},
        {"105", {L"PageSize", L"600 900"}, {"PageSize", "CustomPageSize0"}},
        {"101", {L"QZRIPBooklet", L"TwoUp"}, {"RangeNum0", "1"}},
        {"105", {L"Notes1", L"Urgent"}, {"RangeProp0_3", "QZMediaType:Gloss"}},
    };
    for (const auto& [job, setting, follows] : rows) {
        const std::string row = job + setting.key.ToStdString();
        const std::string byTicket = row + "ByTicket", byHost = row + "ByHost";
        for (const std::string& id : {byTicket, byHost}) {
            // The job is copied twice under new ids, once for the ticket and once for the host's
            // calls. Both start out equal and the original is untouched, so rows that use the same
            // job do not disturb each other. The title is set to the id because the ticket finds
            // its job by title.
            server.Patch("jobs.json", "{\"" + id + "\": " + *server.Get("jobs.json", "/" + job) + "}");
            server.Set("jobs.json", "/" + id + "/attributes/title", "\"" + id + "\"");
        }
        const String ticket = L"<Job Name='" + String(byTicket) + L"'><Settings " + setting.key + L"='" +
                              setting.value + L"'/></Job>";
        EXPECT_EQ(JPW2DownloadJob(session, ticket.wc_str(), nullptr), 0) << row;
        EXPECT_EQ(server.JobAttribute(byTicket, follows.first), follows.second) << row;

        const String id = byHost;
        const SDMList settings = MakeSDMList({{L"*" + setting.key, setting.value}});
        // The host's way runs in a session of its own: the job is opened, the settings are
        // prepared, the change is made and only then saved. The saving has to come before the
        // comparison, which reads from the server.
        void* host = Begin();
        EXPECT_EQ(JPW2NewJPJob(host, id.wc_str()), 0);
        EXPECT_EQ(JPW2PreparePICUI(host, nullptr, 0), 0);
        EXPECT_EQ(JPW2SetJobProperties(host, id.wc_str(), settings.get(), nullptr), 0) << row;
        EXPECT_EQ(JPW2SaveJob(host, id.wc_str(), nullptr), 0);

        // A ticket gives sizes all their names, and hosts' windows save more of a cover.
        const auto getCommon = [&](const std::string& id) {
            // regex_match compares whole keys, so "title" drops only that one while the patterns
            // for ranges and sizes drop their families of keys. The titles differ because of the
            // test itself; all that is left must be equal.
            Attributes common;
            for (const auto& attribute : server.JobAttributes(id))
                if (!std::regex_match(attribute.first,
                                      std::regex("title|RangeProp.*|document size|PageSize|"
                                                 "Custom(User)?PageSize|QZPrintSize|CustomPrintSize")))
                    common.insert(attribute);
            return common;
        };
        EXPECT_EQ(getCommon(byTicket), getCommon(byHost)) << row;
    }
}

TEST_F(Download, ABookThatIsStapledInsteadHasAStapledBooksCover)
{
    const wchar_t* ticket = L"<Job Name='Company history.pdf'><Settings QZRIPBooklet='TwoUp'/></Job>";
    // Makes sure that the sample's book still has the entry of a bound cover, -1. Otherwise the
    // change to 1 below would prove nothing.
    ASSERT_EQ(server.JobAttribute("106", "RangeNum0"), "-1");
    EXPECT_EQ(JPW2DownloadJob(session, ticket, nullptr), 0);
    EXPECT_THAT(server.JobAttributes("106"),
                IsSupersetOf(Attributes{
                    {"QZRIPBooklet", "TwoUp"}, {"RangeNum0", "1"}, {"QZBookCoverSize", "SameAsPageSize"}}));
}

TEST_F(Download, WhatASettingIsSavedWithComesAlong)
{
    // The ticket does not name the page map; it comes with the two settings. Only its presence is
    // checked, not its content.
    const Attributes variable = Send(L"", L"<Settings QZUseMaster='formU1' QZEnhancedTJ='True'/>");
    EXPECT_THAT(variable, Contains(testing::Pair("QZEnTJMasterPageMap", testing::Not(""))));
}

TEST_F(Download, WhatAJobCannotHaveIsRefused)
{
    // Besides unknown values there are orders that contradict themselves or are incomplete: a
    // range that runs backwards as 5-3, a property without the range it belongs to, a bound book
    // with its cover switched off, and a size of three numbers.
    for (const wchar_t* setting :
         {// only entries have it
          L"QZMMCover='PrintFront'", L"QZMMInsType='Tab'", L"QZMMTabShift='True'", L"QZTabEjectTray='Tray2'",
          // nor does the printer
          L"QZDuplex='Nonsense'", L"QZ_COPIES='0'", L"num&#32;copies='0'", L"QZPCName='No such paper'",
          L"VP='No such printer'", L"QZRIPBooklet='WrapCoverBookL' QZBookCoverEnabled='False'",
          L"QZMMInUse='True' RangeNum0='3' RangeProp0_0='PageSize:Nonsense'",
          L"RangeNum0='3' RangeProp0_0='PageSize:CustomPageSize0' RangeProp0_1='CustomPageSize:5000 500'",
          L"RangeNum0='3' RangeProp0_0='QZPCMID:999'", L"RangeNum0='3' RangeProp0_0='QZPCName:No such paper'",
          L"RangeNum0='5-3' RangeProp0_0='PageSize:A3'", L"RangeProp0_0='PageSize:A3'",
          L"QZRIPBooklet='TwoUp' QZBookCoverEnabled='True' Cover_PageSize='Nonsense'",
          L"PageSize='400 500 600'"}) {
        // Read anew for each setting, so a job left behind is blamed on the row that made it.
        const std::string jobs = server.Read("jobs.json");
        Send(L"", std::wstring(L"<Settings ") + setting + L"/>", JPW2_FAILED);
        EXPECT_EQ(server.Read("jobs.json"), jobs) << "the document is not sent without its settings";
    }
    // From here on the tickets are for present jobs, where a setting that is valid in itself is
    // refused because of what the job already is.
    const wchar_t* noCover = L"<Job Name='Company history.pdf'><Settings QZBookCoverEnabled='False'/></Job>";
    EXPECT_EQ(JPW2DownloadJob(session, noCover, nullptr), JPW2_FAILED) << "it is bound";
    const wchar_t* largeCover =
        L"<Job Name='Company history.pdf'><Settings PageSize='A5' QZCoverSizePCMID='32'/></Job>";
    EXPECT_EQ(JPW2DownloadJob(session, largeCover, nullptr), JPW2_FAILED) << "the binder cuts no A3 to A5";
    // The virtual printer orders a cover without a paper for it. On a bound book that could only
    // be filled from the book's own cover, so the ticket is refused.
    server.Patch("printers.json", R"({"pink": {"LP path": "pink", "RangeNum0": "1",
        "RangeProp0_0": "QZMMCover:PrintFront"}})");
    const wchar_t* otherCover = L"<Job Name='Company history.pdf'><Settings VP='pink'/></Job>";
    EXPECT_EQ(JPW2DownloadJob(session, otherCover, nullptr), JPW2_FAILED) << "it would take that of the book";
    const wchar_t* noPaper = L"<Job Name='Summer program.pdf'><Settings QZCoverSizePCMID='999'/></Job>";
    EXPECT_EQ(JPW2DownloadJob(session, noPaper, nullptr), JPW2_FAILED);
    const wchar_t* noEntries =
        L"<Job Name='Opening hours.pdf'><Settings RangeNum0='1' RangeProp0_0='PageSize:A5'/></Job>";
    EXPECT_EQ(JPW2DownloadJob(session, noEntries, nullptr), JPW2_FAILED) << "its printer has no mixed media";
    const wchar_t* otherParts = L"<Job Name='Course folder.pdf'><Settings VP='A5 booklets'/></Job>";
    EXPECT_EQ(JPW2DownloadJob(session, otherParts, nullptr), JPW2_FAILED) << "its parts are finished apart";
    const wchar_t* foldedParts = L"<Job Name='Course folder.pdf'><Settings QZRIPBooklet='TwoUp'/></Job>";
    EXPECT_EQ(JPW2DownloadJob(session, foldedParts, nullptr), JPW2_FAILED);
    // Job 102 has tabs made as inserts, as the test of tab texts shows. Pages of the document used
    // as tabs are another kind, and a job does not mix them.
    const wchar_t* otherTabs =
        L"<Job Name='Annual report.pdf'><Settings RangeNum5='30' RangeProp5_0='Type:TabPage'/></Job>";
    EXPECT_EQ(JPW2DownloadJob(session, otherTabs, nullptr), JPW2_FAILED) << "it has tabs of the other kind";
    const wchar_t* otherSheets = L"<Job Name='Club cards.pdf'><Settings QZPCMID='11'/></Job>";
    EXPECT_EQ(JPW2DownloadJob(session, otherSheets, nullptr), JPW2_FAILED) << "it is imposed";
}

TEST_F(Download, AnActionByTitleNeedsOneJobOfThatTitle)
{
    // With no job of that title yet, deleting it succeeds: there is nothing left to do. Two jobs
    // of the title are a failure, because the ticket does not say which is meant, and both must
    // survive.
    const wchar_t* deleteFlyer = L"<Job Name='Flyer' Action='delete'/>";
    EXPECT_EQ(JPW2DownloadJob(session, deleteFlyer, nullptr), 0);
    Send(L"", L"");
    const std::string first = Id();
    Send(L"", L"");
    EXPECT_EQ(JPW2DownloadJob(session, deleteFlyer, nullptr), JPW2_FAILED);
    EXPECT_TRUE(server.HasJob(first) && server.HasJob(Id()));

    // A pointer that holds an id on entry picks the job directly, so the title may be shared. The
    // address of a copy is passed, so id stays the owner of the text. Afterwards a single job has
    // the title, and deleting by title works again.
    wchar_t* known = id.get();
    EXPECT_EQ(JPW2DownloadJob(session, deleteFlyer, &known), 0);
    EXPECT_TRUE(server.HasJob(first) && !server.HasJob(Id()));
    EXPECT_EQ(JPW2DownloadJob(session, deleteFlyer, nullptr), 0);
    EXPECT_FALSE(server.HasJob(first));
}

TEST_F(Download, ThePluginImposesTheNewJobAndTheHostsOwnStaysAsItIs)
{
    InstallPlugin(JP_PLUGINS_DIR);
    // The host has job 101 open in the same session while the ticket is carried out. Neither the
    // job on the server nor the host's hold on it may suffer from that, as the checks further down
    // show.
    ASSERT_EQ(JPW2NewJPJob(session, L"101"), 0);
    ASSERT_EQ(JPW2PreparePICUI(session, nullptr, 0), 0);
    const auto before = server.JobAttributes("101");
    // Reading empties the record, so that the calls expected later come from the ticket alone.
    PluginCalls();

    const Attributes job = Send(L"",
                                L"<Settings VP='hold' PageSize='A3' QZDuplex='TopTop'/>"
                                L"<ImposeSettings QZImposeTemplate='2-up saddle' Imp_PageOffset1='2'/>");
    EXPECT_THAT(job, IsSupersetOf(Attributes{
                         {"PageSize", "A3"},
                         {"QZDuplex", "TopTop"},
                         {"title", "Flyer.dbp"},
                         {"QZImpLayout", "2-up"},
                         {"QZImposeTemplate", JP_PLUGINS_DIR "/Impose/template/2-up saddle.tpl"}}));
    // The plug-in gets the settings already applied to the job, the offset under its own name
    // without the trailing 1, and the path of the source. The template's plain name has become a
    // full path by then. The matcher asks that the calls are there and does not check their order.
    EXPECT_THAT(PluginCalls(),
                IsSupersetOf<testing::Matcher<std::string>>(
                    {"ImposeSetJPJobHandle\t" + Id() + "\t0", "ImposeEnumerateTemplate\thold",
                     EndsWith("/template/2-up saddle.tpl"),
                     "ImposePopulateTemplate\tPageSize=A3\tQZDuplex=TopTop\tImp_PageOffset=2\tSource=" +
                         source.string()}));
    EXPECT_EQ(server.JobAttributes("101"), before);
    SDMList settings;
    // Works only while the job is still open in the host's session, so the ticket must not have
    // closed it.
    EXPECT_EQ(JPW2GetJobProperties(session, L"101", settings.Out()), 0);

    // Imposing fails for a template that does not exist, for a present job that cannot take it,
    // and for a title that no job has. No Source is given in the last two, so no new job can be
    // made instead.
    Send(L"", L"<ImposeSettings QZImposeTemplate='No such template'/>", JPW2_FAILED);
    const wchar_t* archived = L"<Job Name='Price list 2023.ps'><ImposeSettings Imp_PageOffset1='2'/></Job>";
    EXPECT_EQ(JPW2DownloadJob(session, archived, nullptr), JPW2_FAILED);
    const wchar_t* nowhere = L"<Job Name='No such job'><ImposeSettings Imp_PageOffset1='2'/></Job>";
    EXPECT_EQ(JPW2DownloadJob(session, nowhere, nullptr), JPW2_FAILED);
}

TEST_F(Download, AJobThatCannotBeImposedStaysAsItWas)
{
    // The settings are valid and only the template is not. They must not be left on the job when
    // the imposition fails, neither without the plug-in, where it cannot be tried, nor with it,
    // where the template is looked for in vain.
    const wchar_t* ticket =
        L"<Job Name='City guide.pdf'><Settings QZDuplex='TopTop' QZStapler='2Left'/>"
        L"<ImposeSettings QZImposeTemplate='No such template'/></Job>";
    Attributes before = server.JobAttributes("101");
    before["document size"] = before["PageSize"];  // goes out with it
    EXPECT_EQ(JPW2DownloadJob(session, ticket, nullptr), JPW2_FAILED);
    EXPECT_EQ(server.JobAttributes("101"), before);
    InstallPlugin(JP_PLUGINS_DIR);
    EXPECT_EQ(JPW2DownloadJob(session, ticket, nullptr), JPW2_FAILED);
    EXPECT_EQ(server.JobAttributes("101"), before) << "with the plug-in";
}

TEST_F(Download, ATemplateThatThePluginNamesIsSentAlsoWhenAnotherJobHasIt)
{
    InstallPlugin(JP_PLUGINS_DIR);
    const std::string fetched = home.Write("fetched.tpl", "plan").string();
    // The template's lines are attributes that the plug-in gives the job, and QZTemplatePath among
    // them names a second file, whose content "plan" is what should reach the server.
    const auto named = home.Write("named.tpl", "QZImpLayout=2-up\nQZTemplatePath=" + fetched + "\n");
    // Job 102 names the same file as its template, and the ticket that follows makes the session
    // read that job. The file must still be sent later, when the plug-in names it for job 101.
    server.Set("jobs.json", "/102/attributes/QZImposeTemplate", '"' + fetched + '"');
    const wchar_t* reading = L"<Job Name='Annual report.pdf'><Settings Notes1='x'/></Job>";
    ASSERT_EQ(JPW2DownloadJob(session, reading, nullptr), 0);

    const std::wstring ticket =
        L"<Job Name='City guide.pdf'><ImposeSettings QZImposeTemplate='" + named.wstring() + L"'/></Job>";
    // The job may name any file of this computer, however it writes the path.
    const std::string file = "files/not-scsi0/spool/jobconf/job101.impinfo";
    // The same file with an extra "." in its path, so a comparison of the texts would miss that
    // the two are one.
    const std::string byJob = (home.path / "." / "fetched.tpl").string();
    server.Set("jobs.json", "/101/attributes/QZTemplatePath", '"' + byJob + '"');
    // As long as the job itself names the file, the path cannot be told from one that the plug-in
    // gave. The ticket fails and nothing is written at the server.
    EXPECT_NE(JPW2DownloadJob(session, ticket.c_str(), nullptr), 0);
    EXPECT_FALSE(exists(server.Path(file)));

    // The raw string is an empty JSON text. Once the job names no file, the path can only come
    // from the plug-in, and the same ticket goes through.
    server.Set("jobs.json", "/101/attributes/QZTemplatePath", R"("")");
    EXPECT_EQ(JPW2DownloadJob(session, ticket.c_str(), nullptr), 0);
    EXPECT_EQ(server.Read(file), "plan");
}

TEST_F(Download, FilesGoToThePlugin)
{
    // Such a ticket has no job: each File becomes a pair of source and output, and all pairs go to
    // the plug-in in one call and in their order, without a job handle. Without the plug-in there
    // is nobody to convert them, so it fails.
    const wchar_t* convert =
        L"<Job Type='PDFConvert'><File Source='a' Output='b'/><File Source='c' Output='d'/></Job>";
    EXPECT_EQ(JPW2DownloadJob(session, convert, nullptr), JPW2_FAILED);
    InstallPlugin(JP_PLUGINS_DIR);
    EXPECT_EQ(JPW2DownloadJob(session, convert, nullptr), 0);
    EXPECT_THAT(PluginCalls(),
                ElementsAre("ImposeCreateInstance",
                            "ImposePopulateTemplate\tPDFFileConvert=a\t=b\tPDFFileConvert=c\t=d",
                            "ImposeDeleteInstance"));
    // PDFConvert is accepted as a type, this one is not, even with the plug-in installed.
    EXPECT_EQ(JPW2DownloadJob(session, L"<Job Type='PDFPrint'/>", nullptr), JPW2_FAILED);
    EXPECT_EQ(
        JPW2DownloadJob(session, L"<Job Name='City guide.pdf' Action='flattenPDF' Output='o'/>", nullptr), 0);
    // Unlike the conversion, flattening belongs to a job, so the plug-in is given the handle of
    // 101 and gets the output under Imp_Flatten_PDF.
    EXPECT_THAT(PluginCalls(),
                IsSupersetOf({"ImposeSetJPJobHandle\t101\t0", "ImposePopulateTemplate\tImp_Flatten_PDF=o"}));
}
