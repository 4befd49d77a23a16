/*
 * Checks how the model and XMLJob read and write their XML, mostly through real files on disk. Two
 * tables are shared: kAwkwardPairs goes through a UI settings file, a job document and a model's
 * state and must come back equal, while kHostileTexts must be refused both as a customization file
 * and as a job document. The Customization fixture works in the temporary folder, where it writes
 * a file whose name fits the model's PPD name and then has the model read it. Several cases also
 * fix what is left after a failure, such as an empty list or the entries read so far.
 */
#include "jp/jobproperties/JPCC/QZClasses/documents/JPCustomizationXml.h"
#include "jp/jobproperties/JPCC/QZClasses/documents/XMLInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/documents/XMLJob.h"
#include "tests/jp/jobproperties/JPCC/QZClasses/ModelFixture.h"

#include <wx/utils.h>

namespace
{
// Keys and values hold quotes, angle brackets and ampersands, which XML has to escape, as well as
// characters outside ASCII, an empty value and an empty key. The tests compare the list as a
// whole, so the order counts too.
const KeyValues kAwkwardPairs = {
    {L"*Notes1", L"5 < 6 & \"quoted\" 'twice'"},
    {L"a \"key\" & more", L""},
    {L"*QZUserName", L"M\u00fcller \u6771\u4eac"},
    {L"", L"value only"},
};

// Appends the text the given number of times. With 1000000 it makes a nesting on which a reader
// that recursed once per level would run out of stack.
std::string Repeat(const std::string& text, int times)
{
    std::string all;
    for (int i = 0; i < times; ++i)
        all += text;
    return all;
}

// The name appears in failure messages. The text is a std::string with its own length because the
// UTF-16 sample contains NUL bytes, at which a plain C string would end.
struct HostileText {
    const char* name;
    std::string text;
};

/// Each would be a document with one element "A" for a trusting reader.
const HostileText kHostileTexts[] = {
    {"entities that grow",
     "<!DOCTYPE A [<!ENTITY a \"aaaaaaaaaa\"><!ENTITY b \"&a;&a;&a;&a;&a;&a;&a;&a;\">]><A b=\"&b;\"/>"},
    {"another file", "<!DOCTYPE A SYSTEM \"file:///etc/passwd\"><A/>"},
    {"deep nesting", Repeat("<A>", 1000000) + Repeat("</A>", 1000000)},
    {"deep nesting, cut off", Repeat("<A>", 1000000)},
    {"cut off", "<A><Category name=\"SPLOption\"><VYXSpecialOption key=\"x\"/>"},
    {"UTF-16", std::string("<\0A\0/\0>\0", 8)},
    {"ISO 8859-1", "<?xml version=\"1.0\" encoding=\"ISO-8859-1\"?><A b=\"M\xfcller\"/>"},
    {"another alphabet", "<?xml version=\"1.0\" encoding=\"IBM037\"?>\x4c\xc1\x61\x6e"},
    {"no XML", "PRINTER"},
    {"nothing", ""},
};
}  // namespace

TEST(UISettings, KeepWhatTheyWereGiven)
{
    auto model = NewModel();
    // The file already has content that is not XML, so saving has to replace it and not add to it.
    const TemporaryFile file("an older file", "xml");
    ASSERT_EQ(model->SaveXMLUISettings(file.Path(), kAwkwardPairs), kOk);
    KeyValues read;
    EXPECT_EQ(model->LoadXMLUISettings(file.Path(), read), kOk);
    EXPECT_EQ(read, kAwkwardPairs);

    read.clear();
    // The folder is missing, so both directions must report failure, and the failed load must
    // leave the list empty.
    EXPECT_EQ(model->SaveXMLUISettings(L"/no/such/folder/uiconfig.xml", read), kFailed);
    EXPECT_EQ(model->LoadXMLUISettings(L"/no/such/folder/uiconfig.xml", read), kFailed);
    EXPECT_TRUE(read.empty());
}

TEST(Presets, AreReadWithTheirLists)
{
    // Names such as 0 and 1 are not legal for XML elements, so the preset reader has to accept
    // text that a strict parser rejects. The quotes around each value belong to the element's text
    // and are dropped on reading: "17" becomes 17.
    const TemporaryFile file(
        "<?xml version=\"1.0\" standalone=\"no\" ?>\n<Presets>\n"
        "\t<0 Title = \"Tea &amp; cakes\">\n\t\t<Settings>\n"
        "\t\t\t<Key Control=\"TimeStamp\">\"17\"</Key>\n"
        "\t\t\t<Key Control=\"*QZDuplex\">\"TopTop\"</Key>\n\t\t</Settings>\n"
        "\t\t<mixedmediasettings>\n\t\t\t<Range>\"1-4\"</Range>\n"
        "\t\t</mixedmediasettings>\n\t</0>\n"
        "\t<1>\n\t\t<Settings><Key Control=\"*QZDuplex\">\"False\"</Key></Settings>\n\t</1>\n"
        "</Presets>\n",
        "xml");
    std::vector<PresetInfo> presets;
    // A failure does not mean an empty result here: the first preset was complete and stays in the
    // list.
    ASSERT_EQ(NewModel()->GetPresetsFromFile(file.Path(), presets), kFailed) << "the second has no title";
    ASSERT_EQ(presets.size(), 1u);
    EXPECT_EQ(presets[0].title, L"Tea & cakes");
    EXPECT_EQ(presets[0].settings, (KeyValues{{L"TimeStamp", L"17"}, {L"*QZDuplex", L"TopTop"}}));
    EXPECT_EQ(presets[0].mixedMedia, (KeyValues{{L"Range", L"1-4"}}));
}

TEST(Presets, OfAFileCutOffAreNotTaken)
{
    // Preset 0 is complete, yet nothing is kept, because the document ends before its closing
    // tags. In the test above the document is whole, and a bad preset costs just itself.
    const TemporaryFile file("<Presets><0 Title = \"A\"><Settings></Settings></0><1 Title = \"B\">", "xml");
    std::vector<PresetInfo> presets;
    EXPECT_EQ(NewModel()->GetPresetsFromFile(file.Path(), presets), kFailed);
    EXPECT_TRUE(presets.empty());

    auto model = NewModel();
    EXPECT_EQ(model->LoadFile(file.Path()), kFailed);
    EXPECT_EQ(model->GetLoadError().file, file.Path());
    EXPECT_EQ(model->GetLoadError().line, 1);
}

/// The customization file is looked for in the present folder.
class Customization : public testing::Test
{
protected:
    // The current folder is saved in the initializer list, before the body changes it.
    Customization() : m_model(NewModel(SCOPE_DRIVER)), m_folder(wxGetCwd())
    {
        wxSetWorkingDirectory(wxFileName::GetTempDir());
        // The process id keeps test programs that run side by side from sharing a file. For id 42
        // the PPD name is P42.PPD and the file is P42DMT.xml.
        const wxString name = wxString::Format("P%lu", wxGetProcessId());
        m_model->m_strPPDName = name + ".PPD";
        m_path = name + "DMT.xml";
    }
    ~Customization() override
    {
        // m_path is relative, so the file must go before the old folder is restored. A test may
        // not have written one, hence the check.
        if (wxFileExists(m_path)) wxRemoveFile(m_path);
        wxSetWorkingDirectory(m_folder);
    }

    const JPCustomizationXml& Load(const std::string& text)
    {
        // The temporary wxFFile closes at the end of this statement, so the bytes are written out
        // before the model reads them. Binary mode keeps line ends and NUL bytes as given.
        wxFFile(m_path, "wb").Write(text.data(), text.size());
        m_model->InitCustomizationXml();
        return *m_model->GetCustomizationXml();
    }

    std::unique_ptr<QZControlInfo> m_model;

private:
    wxString m_folder;
    wxString m_path;
};

TEST_F(Customization, IsReadByCategory)
{
    // Each known category takes in its own element type and attributes. What is marked "ignored"
    // is of the wrong element type, stands in an unknown or unnamed category, or is an attribute
    // that its element does not use.
    const JPCustomizationXml& xml = Load(R"xml(<?xml version="1.0" encoding="UTF-8"?>
<Any>
  <Category name="SPLOption">
    <VYXSpecialOption key="FPMedia" displayvalue="False"/>
    <VYXSpecialOption key="FPColor" displayvalue="false"/>
    <VYXPPD key="ignored"/>
  </Category>
  <Category name="unknown" other="x"><VYXPPD key="ignored"/></Category>
  <Category><VYXPPD key="ignored"/></Category>
  <Category name="UI-Modification">
    <VYXPPD tabname="FPMedia" key="*QZDuplex" default="TopTop" maximum="ignored"/>
  </Category>
  <Category name="JobTracking">
    <PUJN UItype="7" key="*Notes1" defaultstring="&lt;none&gt;" flags="f" maximum="64" tabname="ignored"/>
  </Category>
</Any>)xml");
    ASSERT_TRUE(xml.IsLoaded());
    ASSERT_EQ(xml.GetTabs().size(), 2u);
    EXPECT_EQ(xml.GetTabs()[0].key, L"FPMedia");
    EXPECT_FALSE(xml.GetTabs()[0].displayvalue);
    // The exact spelling "False" turns displayvalue off; the lower-case "false" of this tab counts
    // as true.
    EXPECT_TRUE(xml.GetTabs()[1].displayvalue);
    ASSERT_EQ(xml.GetControls().size(), 1u);
    EXPECT_EQ(xml.GetControls()[0].tabname, L"FPMedia");
    EXPECT_EQ(xml.GetControls()[0].defaultvalue, L"TopTop");
    ASSERT_EQ(xml.GetJobNotes().size(), 1u);
    EXPECT_EQ(xml.GetJobNotes()[0].defaultstring, L"<none>");
    EXPECT_EQ(xml.GetJobNotes()[0].maximum, L"64");
}

TEST_F(Customization, NeedsAFileInTheFolder)
{
    // One load succeeds first, so the loop also shows that an earlier result does not linger when
    // the next name leads to no file. The names are empty, lack an extension, match no file or
    // contain a path.
    EXPECT_TRUE(Load("<Any/>").IsLoaded());
    for (const wchar_t* name : {L"", L"PPD", L"NOFILE.PPD", L"/tmp/P.PPD", L"..\\P.PPD"}) {
        m_model->m_strPPDName = name;
        m_model->InitCustomizationXml();
        EXPECT_FALSE(m_model->GetCustomizationXml()->IsLoaded()) << String(name);
    }
}

TEST_F(Customization, RefusesHostileFiles)
{
    for (const HostileText& hostile : kHostileTexts) {
        const JPCustomizationXml& xml = Load(hostile.text);
        EXPECT_FALSE(xml.IsLoaded()) << hostile.name;
        // The sample "cut off" has a finished VYXSpecialOption before its end, so this checks that
        // no half-read list remains.
        EXPECT_TRUE(xml.GetTabs().empty()) << hostile.name;
    }
}

// ---------------------------------------------------------------------------------------------------

TEST(JobDocument, KeepsListsAndTexts)
{
    XMLJob written(L"");
    wxXmlNode* root = written.Init("Job");
    // The leading digits try out the length that precedes each entry. The line break and the tab
    // would turn into spaces in an XML attribute unless they were written as character references.
    const Strings texts = {L"12 monkeys", L"", L"line\nbreak\t<&>"};
    const std::vector<bool> flags = {true, false, true};
    XMLJob::SetKeyValueSet(root, "pairs", kAwkwardPairs);
    XMLJob::SetStringArray(root, "texts", texts);
    XMLJob::SetBoolArray(root, "flags", flags);
    const TemporaryFile file("", "xml");
    ASSERT_TRUE(written.Save(file.Path(), 2));

    XMLJob read(file.Path());
    ASSERT_TRUE(read.IsOk());
    KeyValues readPairs;
    Strings readTexts;
    std::vector<bool> readFlags;
    XMLJob::GetKeyValueSet(read.GetRoot(), "pairs", readPairs);
    XMLJob::GetStringArray(read.GetRoot(), "texts", readTexts);
    XMLJob::GetBoolArray(read.GetRoot(), "flags", readFlags);
    EXPECT_EQ(readPairs, kAwkwardPairs);
    EXPECT_EQ(readTexts, texts);
    EXPECT_EQ(readFlags, flags);
    // The form in which documents are exchanged.
    EXPECT_EQ(read.FindNode("texts", nullptr, true)->GetAttribute("Key0"), "4 Key012 monkeys");
}

TEST(JobDocument, ReadsDamagedEntries)
{
    // An entry that breaks the length rule still gives a pair. 99 is more than the three letters
    // left, so they all become the key; -5 leaves the key empty and makes them the value; a lone 3
    // without a space is itself the key.
    XMLJob job(L"<Job><pairs a=\"99 key\" b=\"-5 key\" c=\"\" d=\"3\"/></Job>");
    KeyValues pairs;
    XMLJob::GetKeyValueSet(job.GetRoot(), "pairs", pairs);
    EXPECT_EQ(pairs, (KeyValues{{L"key", L""}, {L"", L"key"}, {L"", L""}, {L"3", L""}}));
}

TEST(JobDocument, JoinsLines)
{
    // The text holds a backslash and an n between lines, not a real line break. The same two
    // characters inside a line are written as &n; so that C:\new is not split. Two cases do not
    // come back as given: an empty last line is lost, and a line that is literally &n; returns as
    // backslash and n.
    const struct {
        std::vector<wxString> lines;
        const char* text;
        std::vector<wxString> read;
    } cases[] = {
        {{"a", "b"}, "a\\nb", {"a", "b"}},
        {{"a", "", "b"}, "a\\n\\nb", {"a", "", "b"}},
        {{"a", ""}, "a\\n", {"a"}},
        {{"C:\\new", "&n;"}, "C:&n;ew\\n&n;", {"C:\\new", "\\n"}},
        {{}, "", {}},
    };
    for (const auto& test : cases) {
        wxArrayString lines;
        for (const wxString& line : test.lines)
            lines.push_back(line);
        // The old content shows that SetText replaces the text, even when there are no lines.
        wxString text = "before";
        XMLJob::SetText(lines, text);
        EXPECT_EQ(text, test.text);
        wxArrayString read;
        XMLJob::GetText(text, read);
        EXPECT_EQ(std::vector<wxString>(read.begin(), read.end()), test.read);
    }
}

TEST(JobDocument, FindsAndChangesElements)
{
    XMLJob job(L"<Job><a><deep x=\"1\" y=\"2\"/></a><b/></Job>");
    wxXmlNode* const a = job.FindNode("a", nullptr, true);
    ASSERT_TRUE(a);
    // With false as the last argument the search runs along the siblings of a, so it finds b but
    // not the child "deep".
    EXPECT_EQ(XMLJob::FindXmlNode(a, "b", false), a->GetNext());
    EXPECT_EQ(XMLJob::FindXmlNode(a, "deep", false), nullptr);
    EXPECT_TRUE(XMLJob::HasChild(job.GetRoot(), "deep"));

    EXPECT_TRUE(XMLJob::UpdateNodeProperty(a, "deep", "x", "3"));
    // An update changes attributes that exist and does not create one, unlike SetNodeProperties
    // below, which adds p.
    EXPECT_FALSE(XMLJob::UpdateNodeProperty(a, "deep", "z", "3"));
    EXPECT_TRUE(job.DeleteNodeProperty(nullptr, "deep", "y"));
    EXPECT_EQ(job.GetPropVal("x", "none", a->GetChildren()), "3");
    EXPECT_EQ(job.GetPropVal("y", "none", a->GetChildren()), "none");

    wxArrayString names;
    names.push_back("p");
    names.push_back("q");
    // There is one value fewer than there are names; q then reads back as empty text.
    wxArrayString values;
    values.push_back("1");
    EXPECT_TRUE(XMLJob::SetNodeProperties(a, "deep", names, values));
    wxArrayString read;
    XMLJob::GetPropValues(a->GetChildren(), names, read);
    EXPECT_EQ(std::vector<wxString>(read.begin(), read.end()), (std::vector<wxString>{"1", ""}));

    EXPECT_FALSE(job.RemoveChild("deep", nullptr));  // a grandchild
    EXPECT_TRUE(job.RemoveChild("deep", a));
    EXPECT_FALSE(XMLJob::HasChild(job.GetRoot(), "deep"));
}

TEST(JobDocument, RefusesHostileTexts)
{
    for (const HostileText& hostile : kHostileTexts) {
        const TemporaryFile file(hostile.text, "xml");
        EXPECT_FALSE(XMLJob(file.Path()).IsOk()) << hostile.name;
    }
}

TEST(JobDocument, CarriesTheStateOfAModel)
{
    auto written = NewModel(SCOPE_DRIVER);
    written->m_szQZSpecialOptions = kAwkwardPairs;
    written->m_szQZShortCutKeys = {L"*QZDuplex"};
    written->AddLocStrings({L"*QZDuplex", L"Duplex"});
    written->m_szCoverWidth = VYXRANGE(100, 200);
    written->m_strOEM = L"A & B";
    written->m_bColorDevice = true;
    written->m_iBMVersion = 40;
    XMLJob document(L"");
    document.Init("Job");
    // The number 7 has to be matched on reading: asking with 8 returns false and leaves the
    // reader's scope as it was.
    written->SetXMLInfo(document, 7);

    auto read = NewModel();
    EXPECT_FALSE(read->GetXMLInfo(document, 8));
    EXPECT_EQ(read->m_Scope, SCOPE_APPLICATION);
    ASSERT_TRUE(read->GetXMLInfo(document, 7));
    EXPECT_EQ(read->m_szQZSpecialOptions, kAwkwardPairs);
    EXPECT_EQ(read->m_szQZShortCutKeys, written->m_szQZShortCutKeys);
    EXPECT_EQ(read->GetLocStrings(), written->GetLocStrings());
    EXPECT_EQ(read->m_szCoverWidth, written->m_szCoverWidth);
    EXPECT_EQ(read->m_strOEM, written->m_strOEM);
    EXPECT_EQ(read->m_iBMVersion, 40);
    EXPECT_EQ(read->m_Scope, SCOPE_DRIVER);
    // Not everything travels with the document: the flag was set in the written model but stays
    // false in the reader.
    EXPECT_FALSE(read->m_bColorDevice);
}
