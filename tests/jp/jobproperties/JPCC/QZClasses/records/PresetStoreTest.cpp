/*
 * Checks named presets from the moment they are stored, through the file that holds them, to their
 * effect on jobs. Tests work through the model, or through the template info it hands out where an
 * index or a server preset matters. One fixture stays in memory; the other adds a temporary
 * folder, so that files can be saved, damaged and loaded again. Steps within a test build on each
 * other: names, slots and files left by one call are what the next call is judged by. Two tests
 * need no model, as they pass bare key lists to static functions.
 */
#include "jp/core/xml/SafeXml.h"
#include "jp/jobproperties/JPCC/QZClasses/documents/XMLInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZJobTemplateInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZWatermarkInfo.h"
#include "tests/jp/jobproperties/JPCC/QZClasses/mixedmedia/MixedMediaModel.h"
#include "tests/jp/jobproperties/JPCC/QZClasses/services/JobsFixture.h"

#include <filesystem>
#include <sys/stat.h>

namespace
{
class PresetStore : public Jobs
{
protected:
    // Asks m_model anew on each call, so a test that puts another model into m_model gets the
    // presets of that one.
    QZJobTemplateInfo& Store() { return *m_model->GetJobTemplateInfo(); }

    // The empty third argument is the place for mixed media settings, which HoldsMixedMedia fills.
    // The result code comes back unchecked, so a test that depends on success has to assert it.
    int Create(const String& name, const KeyValues& settings = {}, TMPLT_TYPE type = TMPLT_LOCAL)
    {
        return Store().CreateJobTemplate(name, settings, {}, type);
    }

    // Gives the local presets in list order and in their stored spelling. A server preset does not
    // show up here, which several tests rely on.
    Strings Names()
    {
        Strings names;
        m_model->GetJobTemplates(names, TMPLT_LOCAL);
        return names;
    }

    KeyValues Settings(const String& name)
    {
        KeyValues settings;
        m_model->GetJobTemplateSettings(name, settings, TMPLT_LOCAL);
        return settings;
    }
};

/// A folder of its own, with the presets file.
class PresetsFile : public PresetStore
{
protected:
    PresetsFile()
    {
        // mkdtemp writes over the six X characters in place, so it needs a writable string of our
        // own that ends in them. Each test gets a fresh folder, and files of one test cannot
        // disturb another.
        std::string name = std::filesystem::temp_directory_path() / "presetsXXXXXX";
        m_folder = mkdtemp(name.data());
    }
    // Takes away whatever the test left, including copies of damaged files and the pipe.
    ~PresetsFile() override { std::filesystem::remove_all(m_folder.utf8_string()); }

    wxString Path(const wchar_t* name = L"presets.xml") const { return m_folder + L"/" + name; }

    static std::string Read(const wxString& path)
    {
        wxString text;
        // Binary mode keeps the line ends as they are on disk, since the tests compare whole files
        // character by character.
        wxFFile(path, "rb").ReadAll(&text);
        return text.utf8_string();
    }

    static void Write(const wxString& path, const std::string& text)
    {
        // The temporary file object closes at the end of this statement, so the text is on disk
        // before the model opens the path.
        wxFFile(path, "wb").Write(text.data(), text.size());
    }

private:
    wxString m_folder;
};
}  // namespace

TEST_F(PresetStore, KeepsTheTimeApart)
{
    // The first TimeStamp is taken out of the settings and becomes the time of the preset. The
    // second one stays behind as an ordinary setting, so 17 is the time and 18 is still in the
    // list.
    const KeyValues given = {{L"*QZDuplex", L"TopTop"}, {L"TimeStamp", L"17"}, {L"TimeStamp", L"18"}};
    ASSERT_EQ(Create(L"Booklets", given), kOk);
    String time;
    EXPECT_EQ(m_model->GetJobTemplateTimeStamp(L"BOOKLETS", time), kOk);
    EXPECT_EQ(time, L"17");
    EXPECT_EQ(Settings(L"Booklets"), (KeyValues{given[0], given[2]}));
}

TEST_F(PresetStore, FindsNamesInAnyCase)
{
    Create(L"One");
    Create(L"Two", {{L"a", L"1"}});
    Create(L"Three");
    // Names are compared without regard to case, so TWO collides with Two. An empty name is
    // refused with the general failure code instead.
    EXPECT_EQ(m_model->CreateJobTemplate(L"TWO", {}, {}, TMPLT_LOCAL), kPresetExists);
    EXPECT_EQ(Create({}), kFailed);
    EXPECT_EQ(Names(), (Strings{L"One", L"Two", L"Three"}));

    const KeyValues changed = {{L"b", L"2"}};
    // An update replaces the settings as a whole: a=1 is gone afterwards and b=2 is there. It also
    // takes over the new spelling of the name, but the preset keeps its second place in the list.
    EXPECT_EQ(m_model->UpdateJobTemplate(L"two", changed, {}, TMPLT_LOCAL), kOk);
    EXPECT_EQ(m_model->UpdateJobTemplate(L"four", changed, {}, TMPLT_LOCAL), kFailed);
    EXPECT_EQ(m_model->UpdateJobTemplate(L"one", changed, {}, TMPLT_SERVER), kFailed)
        << "the user's preset would leave the presets file";
    EXPECT_EQ(Names(), (Strings{L"One", L"two", L"Three"})) << "in its place";
    EXPECT_EQ(Settings(L"Two"), changed);

    EXPECT_EQ(m_model->RenameJobTemplate({}, L"One", TMPLT_LOCAL), kFailed) << "it could not be loaded again";
    // The new name comes first and the old one second. The renamed preset stays where it was, so
    // Uno leads the list.
    EXPECT_EQ(m_model->RenameJobTemplate(L"Uno", L"One", TMPLT_LOCAL), kOk);
    EXPECT_EQ(m_model->DeleteJobTemplate(L"TWO", TMPLT_LOCAL), kOk);
    EXPECT_EQ(Names(), (Strings{L"Uno", L"Three"}));
}

TEST_F(PresetStore, HoldsOneServerPresetBesideTheList)
{
    Create(L"Mine");
    // The time is passed by reference. A refused call must leave it alone, and a successful one
    // overwrites it with the value of the timestamp attribute, here 99.
    String time = L"old";
    const KeyValues attributes = {{L"resman timestamp modified", L"99"}};
    const KeyValues locked = {{L"QZDuplex", L"False"}};
    // This long form takes attributes and is refused for a local preset; the same name goes
    // through below as a server preset.
    EXPECT_EQ(Store().CreateJobTemplate(L"Shop", time, {}, {}, {}, attributes, TMPLT_LOCAL), kFailed);
    EXPECT_EQ(time, L"old");
    EXPECT_EQ(Store().CreateJobTemplate(L"Shop", time, {}, {}, {}, attributes, locked, {}, TMPLT_SERVER),
              kOk);
    EXPECT_EQ(time, L"99");

    // Outside the list the slot answers.
    String name;
    EXPECT_EQ(Store().GetJobTemplateName(7, name), kOk);
    EXPECT_EQ(name, L"Shop");
    EXPECT_EQ(Store().GetJobTemplateType(7), TMPLT_SERVER);
    EXPECT_EQ(Store().GetJobTemplateType(0), TMPLT_LOCAL);
    EXPECT_EQ(Names(), Strings{L"Mine"});

    // Index -1 stands for the slot of the server preset, and -2 for nothing. Clearing the slot
    // twice succeeds both times; after that an index outside the list has no name, and its type is
    // 0.
    EXPECT_EQ(Store().DeleteJobTemplate(-2), kFailed);
    EXPECT_EQ(Store().DeleteJobTemplate(-1), kOk);
    EXPECT_EQ(Store().DeleteJobTemplate(-1), kOk);
    EXPECT_EQ(Store().GetJobTemplateName(7, name), kFailed);
    EXPECT_EQ(Store().GetJobTemplateType(7), 0);
}

TEST_F(PresetStore, AServerPresetIsNoLocalOne)
{
    // The type is part of the lookup. A server preset called Shop can neither be found nor deleted
    // as a local one, and it does not block a local preset of the same name.
    Create(L"Shop", {}, TMPLT_SERVER);
    EXPECT_FALSE(m_model->IsJobTemplate(L"Shop"));
    EXPECT_EQ(m_model->DeleteJobTemplate(L"Shop", TMPLT_LOCAL), kFailed);
    EXPECT_EQ(m_model->CreateJobTemplate(L"Shop", {}, {}, TMPLT_LOCAL), kOk);
    EXPECT_EQ(Names(), Strings{L"Shop"});
}

TEST(MixedMediaKeys, AreThoseOfTheJobForm)
{
    // The first six keys belong to mixed media and the last four do not. A leading star, another
    // case or a prefix such as QZ rules a key out, and ChaptersOff fails although Chapters and
    // ChaptersOn pass.
    const KeyValues settings = {KeyValue(L"RangeNum0"),   KeyValue(L"RangeProp0_1"),
                                KeyValue(L"MM_A0_Text"),  KeyValue(L"ChaptersOn"),
                                KeyValue(L"Chapters"),    KeyValue(L"SubsetFinishing"),
                                KeyValue(L"*RangeNum0"),  KeyValue(L"chapters"),
                                KeyValue(L"ChaptersOff"), KeyValue(L"QZRangeNum")};
    // The former entry must vanish: the function replaces the contents of the list and does not
    // append to them.
    KeyValues mixedMedia = {KeyValue(L"former")};
    QZJobTemplateInfo::GetMixedMediaSettingsFromJobSettings(settings, mixedMedia);
    EXPECT_EQ(mixedMedia, KeyValues(settings.begin(), settings.begin() + 6));
}

// ---------------------------------------------------------------------- The presets file

TEST_F(PresetsFile, HasOneElementForEachPreset)
{
    // This preset takes index 0 in the store but must not reach the file. The elements are
    // therefore numbered from the first local preset, as 1 and 2.
    Create(L"Of the server", {}, TMPLT_SERVER);
    // The title and the first note hold the characters that need escaping. The line break and the
    // tab are written as they are, and an empty value still gets its quotes.
    Create(L"A \"5 < 6\" & more",
           {{L"TimeStamp", L"17"}, {L"*Notes1", L"<&\">'\n\tend"}, {L"*QZScale", L""}});
    Create(L"Plain");
    // The time is written as the first key of each preset. Plain was given none and still gets the
    // key with an empty value.
    const std::string expected = R"(<?xml version="1.0" standalone="no" ?>
<Presets>
	<1 Title = "A &quot;5 &lt; 6&quot; &amp; more">
		<Settings>
			<Key Control="TimeStamp">"17"</Key>
			<Key Control="*Notes1">"&lt;&amp;&quot;&gt;&apos;
	end"</Key>
			<Key Control="*QZScale">""</Key>
		</Settings>
	</1>
	<2 Title = "Plain">
		<Settings>
			<Key Control="TimeStamp">""</Key>
		</Settings>
	</2>
</Presets>
)";
    ASSERT_EQ(m_model->SaveJobTemplates(Path()), kOk);
    EXPECT_EQ(Read(Path()), expected);

    wxString exported = wxString::FromUTF8(expected);
    // An export differs from the saved file in the element names alone: Preset stands where the
    // number was. The space after the number in the first pattern keeps the replacement to opening
    // tags with a title.
    for (const wchar_t* element : {L"1", L"2"}) {
        exported.Replace(wxString(L"<") + element + L" ", L"<Preset ");
        exported.Replace(wxString(L"</") + element + L">", L"</Preset>");
    }
    ASSERT_EQ(m_model->ExportJobTemplates(Path(L"export.xml")), kOk);
    EXPECT_EQ(Read(Path(L"export.xml")), exported.utf8_string());

    // Both forms have to load into a fresh model and give back the same names, times and settings.
    for (const wchar_t* name : {L"presets.xml", L"export.xml"}) {
        auto reader = LoadModel(kPress);
        ASSERT_EQ(reader->LoadFile(Path(name)), kOk);
        const QZJobTemplateInfo& read = *reader->GetJobTemplateInfo();
        ASSERT_EQ(read.GetJobTemplateCount(), 2);
        for (int preset = 0; preset < 2; ++preset) {
            // The offset of one skips the server preset at index 0 of the store, which the file
            // does not contain.
            const QZTemplate& original = *Store().GetJobTemplate(preset + 1);
            const QZTemplate& copy = *read.GetJobTemplate(preset);
            KeyValues originalSettings;
            KeyValues settings;
            original.GetSettings(originalSettings);
            copy.GetSettings(settings);
            EXPECT_EQ(settings, originalSettings);
            EXPECT_EQ(copy.m_name, original.m_name);
            EXPECT_EQ(copy.m_timeStamp, original.m_timeStamp);
        }
    }
}

TEST_F(PresetsFile, OfAnEmptyListHasThreeLines)
{
    ASSERT_EQ(m_model->SaveJobTemplates(Path()), kOk);
    EXPECT_EQ(Read(Path()), "<?xml version=\"1.0\" standalone=\"no\" ?>\n<Presets>\n</Presets>\n");
    EXPECT_EQ(m_model->SaveJobTemplates(Path(L"missing/presets.xml")), kFailed);
}

TEST_F(PresetsFile, ThatIsDamagedStaysBesideTheNewOne)
{
    // The text breaks off in the middle of a tag, as after an interrupted write. Nothing of it may
    // be taken over, so the list is empty after the failed load.
    const std::string damaged = "<Presets><0 Title = \"Years of work\"><Settings><Key Contr";
    // Saving after a failed load first moves the unreadable file aside. The first round finds the
    // name free; in the second round that name is taken, so the copy gets a 2 and the older copy
    // survives.
    for (const wchar_t* kept : {L"presets.xml.damaged", L"presets.xml.damaged2"}) {
        Write(Path(), damaged);
        EXPECT_EQ(m_model->LoadFile(Path()), kFailed);
        EXPECT_TRUE(Names().empty());
        ASSERT_EQ(m_model->SaveJobTemplates(Path()), kOk);
        EXPECT_EQ(Read(Path(kept)), damaged);
    }
    // The file is whole again after the last save. Once it has been read with success, the next
    // save writes over it without keeping a copy.
    std::vector<PresetInfo> presets;
    EXPECT_EQ(m_model->GetPresetsFromFile(Path(), presets), kOk);
    ASSERT_EQ(m_model->SaveJobTemplates(Path()), kOk);
    EXPECT_FALSE(wxFileExists(Path(L"presets.xml.damaged3")));
}

TEST_F(PresetsFile, ThatIsNotUnderstoodStaysToo)
{
    // These texts are complete but say something unknown: a root in lower case, a misspelt title
    // attribute and a misspelt settings element. Each counts as a failed load, so that a save does
    // not wipe out presets that were merely not recognised.
    for (const std::string text :
         {"<presets><0 Title = \"Mine\"></0></presets>", "<Presets><0 Titel = \"Mine\"></0></Presets>",
          "<Presets><0 Title = \"Mine\"><Setings></Setings></0></Presets>"}) {
        Write(Path(), text);
        EXPECT_EQ(m_model->LoadFile(Path()), kFailed) << text;
        ASSERT_EQ(m_model->SaveJobTemplates(Path()), kOk);
        EXPECT_EQ(Read(Path(L"presets.xml.damaged")), text);
        // Without this the next round would find the name taken and put its copy under another
        // one.
        wxRemoveFile(Path(L"presets.xml.damaged"));
    }
}

TEST_F(PresetsFile, ThatIsAPipeIsUnreadableAndNobodyWaitsForIt)
{
    // Opening a pipe for reading normally blocks until somebody writes to it, and nobody does
    // here. A reader that opened it that way would hang the test instead of failing it.
    ASSERT_EQ(mkfifo(Path().utf8_str(), 0600), 0);
    std::vector<PresetInfo> presets;
    EXPECT_NE(m_model->GetPresetsFromFile(Path(), presets), kOk);
    wxXmlDocument document;
    EXPECT_FALSE(SafeXml::LoadFile(Path(), document));
}

TEST_F(PresetsFile, HoldsMixedMedia)
{
    m_model = LoadModel(kMixedMediaPrinter);
    const KeyValues jobForm = {{L"RangeNum0", L"3-5"},
                               {L"RangeProp0_0", L"PageSize:A4"},
                               {L"RangeNum1", L"^8"},
                               {L"RangeProp1_0", L"InputSlot:Tray2"}};
    ASSERT_EQ(m_model->CreateJobTemplate(L"Mixed", {}, jobForm, TMPLT_LOCAL), kOk);
    ASSERT_EQ(m_model->SaveJobTemplates(Path()), kOk);
    std::vector<PresetInfo> presets;
    ASSERT_EQ(m_model->GetPresetsFromFile(Path(), presets), kOk);
    ASSERT_EQ(presets.size(), 1u);
    EXPECT_EQ(StrUtl::GetValue(presets[0].mixedMedia, L"RangeNum0"), L"3-5");

    KeyValues saved;
    // These entries are the measure for the rest of the test: they have to survive a load and save
    // by another printer, and later arrive on a job.
    m_model->GetJobTemplateMixedMediaSettings(L"Mixed", saved);
    // A printer without mixed media saves the file of all printers whole.
    m_model = LoadModel(kPress);
    ASSERT_EQ(m_model->GetMixedMediaInfo(), nullptr);
    ASSERT_EQ(m_model->LoadFile(Path()), kOk);
    ASSERT_EQ(m_model->SaveJobTemplates(Path()), kOk);
    m_model = LoadModel(kMixedMediaPrinter);
    ASSERT_EQ(m_model->LoadFile(Path()), kOk);
    KeyValues loaded;
    m_model->GetJobTemplateMixedMediaSettings(L"Mixed", loaded);
    EXPECT_EQ(loaded, saved);

    CreateJobs(1);
    const auto entries = [&] {
        KeyValues properties;
        m_model->GetMixedMediaInfo()->m_settings->GetSettings(properties, 0, false);
        return properties;
    };
    // While the mixed media control is disabled, applying the preset must not bring its entries to
    // the job. The same call does so once the control is enabled.
    m_model->SetControlEnabled(Key::QZMMInUse, false);
    m_model->ApplyJobTemplate({}, L"Mixed", TMPLT_LOCAL);
    EXPECT_NE(entries(), saved);
    m_model->SetControlEnabled(Key::QZMMInUse, true);
    m_model->ApplyJobTemplate({}, L"Mixed", TMPLT_LOCAL);
    EXPECT_EQ(entries(), saved);
}

// ---------------------------------------------------------------------- Onto jobs

TEST_F(PresetStore, SetsWhatThePrinterHas)
{
    CreateJobs(2);
    // Gives the media type a value that differs from the preset's, so that a skipped setting can
    // be told from one that was applied.
    m_model->SetControlSetting(L"*QZMediaType", L"Heavy");
    const KeyValues settings = {{L"QZDuplex", L"TopTop"},  // the form of hosts and servers
                                {L"*QZMediaType", L"Parchment"},
                                {L"*QZSparkle", L"On"},
                                {L"*QZTrimTop", L"3.5"},
                                {L"*Notes1", L"by preset"}};
    Create(L"From elsewhere", settings);
    // The first list names what the jobs keep. The notes are kept, but QZTrimTop lacks its star
    // and protects nothing, so 3.5 is applied and saved as 3.50. The keyword and the media type
    // unknown to this printer are passed over without failing the call.
    ASSERT_EQ(m_model->ApplyJobTemplate({L"*Notes1", L"QZTrimTop"}, L"from elsewhere", TMPLT_LOCAL), kOk);
    for (const int job : {0, 1}) {
        EXPECT_EQ(JobValue(job, L"*QZDuplex"), L"TopTop");
        EXPECT_EQ(JobValue(job, L"*QZMediaType"), L"Heavy") << "this printer has no parchment";
        EXPECT_EQ(StrUtl::GetValue(Save(job), L"*QZTrimTop"), L"3.50") << "a kept keyword needs its *";
        EXPECT_EQ(JobValue(job, L"*Notes1"), L"");
    }
    // Applying leaves the preset as it was given, with foreign keywords and values still in it, so
    // it stays usable on another printer.
    EXPECT_EQ(Settings(L"From elsewhere"), settings);
    // A number beyond the limit is dropped and not cut down to 12.5, so the jobs keep the 3.50
    // from before.
    Create(L"Wide trim", {{L"*QZTrimTop", L"12.6"}});
    m_model->ApplyJobTemplate({}, L"Wide trim", TMPLT_LOCAL);
    EXPECT_EQ(StrUtl::GetValue(Save(0), L"*QZTrimTop"), L"3.50") << "this printer trims 12.5 at most";
    EXPECT_EQ(m_model->ApplyJobTemplate({}, L"Unknown", TMPLT_LOCAL), kFailed);
    EXPECT_EQ(m_model->ApplyJobTemplate({}, L"From elsewhere", TMPLT_SERVER), kFailed) << "an empty slot";
}

TEST_F(PresetStore, LeavesKeptSettingsAloneUnderTheirOtherNames)
{
    m_model->m_sizeCatalogInUse = true;
    m_model->SetSizeCatalogData({{L"A4", {{L"PaperDimension", L"595 842"}, {L"bUnpublish", L"False"}}}});
    m_model->CreateControl(Key::FPMedia, UI_NOTE, {}, KeyValue(Key::QZUserPageSize), false);
    CreateJobs(1);
    Create(L"A4", {{L"QZUserPageSize", L"A4"}});
    // The preset speaks of QZUserPageSize, which ends up in the page size of the job. Keeping
    // PageSize must therefore hold back this other name too; the second call, which keeps nothing,
    // shows that the setting works otherwise.
    m_model->ApplyJobTemplate({Key::PageSize}, L"A4", TMPLT_LOCAL);
    EXPECT_NE(JobValue(0, Key::PageSize), L"A4");
    m_model->ApplyJobTemplate({}, L"A4", TMPLT_LOCAL);
    EXPECT_EQ(JobValue(0, Key::PageSize), L"A4");
}

TEST_F(PresetStore, FindsItsWatermarkAgain)
{
    m_model = LoadModel(kPress, SCOPE_DRIVER);
    for (const wchar_t* text : {L"DRAFT", L"COPY"})
        m_model->GetWatermarkInfo()->AddWatermark(wxString(L"0,0,0,0,0,0,0,0,0,0,400,0,72,Font,") + text);

    struct Case {
        const wchar_t* index;
        const wchar_t* text;
        int expected;
    };
    // DRAFT is number 1 and COPY number 2. The result is -1 when the number already fits the text
    // or when either is empty, and otherwise the number at which the text is found. No match gives
    // 0, the option for no watermark; copy fails here because case counts.
    for (const Case& c :
         {Case{L"2", L"COPY", -1}, Case{L"3", L"COPY", 2}, Case{L"x", L"DRAFT", 1}, Case{L"-1", L"DRAFT", 1},
          Case{L"1", L"copy", 0}, Case{L"1", L"", -1}, Case{L"", L"COPY", -1}})
        EXPECT_EQ(Store().GetJobWatermarkIndex(c.index, c.text), c.expected) << c.index << ' ' << c.text;

    CreateJobs(1);
    // The preset says number 1 but carries the text COPY. The text wins, so the job gets number 2.
    const KeyValues watermark = {{Key::QZ_WATERMARK, L"1"},
                                 {Key::QZ_WATERMARK_FIRSTPAGEONLY, L"True"},
                                 {Key::QZ_INTERNAL_WATERMARK_STRING, L"COPY"}};
    Create(L"Copy", watermark);
    m_model->ApplyJobTemplate({}, L"Copy", TMPLT_LOCAL);
    EXPECT_EQ(JobValue(0, Key::QZ_WATERMARK), L"2");
    EXPECT_EQ(JobValue(0, Key::QZ_WATERMARK_FIRSTPAGEONLY), L"True");
    // With COPY gone the text leads nowhere. The job then falls back to no watermark, and the
    // setting for the first page goes back to False with it.
    m_model->DeleteWatermark(2);
    m_model->ApplyJobTemplate({}, L"Copy", TMPLT_LOCAL);
    EXPECT_EQ(JobValue(0, Key::QZ_WATERMARK), L"0");
    EXPECT_EQ(JobValue(0, Key::QZ_WATERMARK_FIRSTPAGEONLY), L"False");
}

TEST(VariableData, MasterComesBeforeItsMapping)
{
    const KeyValue mapping(L"QZEnhancedTJ", L"True");
    const KeyValue master(L"QZUseMaster", L"4");
    const KeyValue other(L"QZDuplex", L"False");
    // The mapping moves behind the first master, the other setting keeps its place ahead of them,
    // and the second master with value 5 is dropped.
    KeyValues settings = {mapping, other, master, {L"QZUseMaster", L"5"}};
    QZJobTemplateInfo::HandleEnTJUseMasterDependencyOrder(settings);
    EXPECT_EQ(settings, (KeyValues{other, master, mapping}));
    // Nothing changes if the order is right already or if one of the two is absent.
    for (const KeyValues& kept :
         {KeyValues{master, other, mapping}, KeyValues{mapping, other}, KeyValues{master}}) {
        settings = kept;
        QZJobTemplateInfo::HandleEnTJUseMasterDependencyOrder(settings);
        EXPECT_EQ(settings, kept);
    }
}
