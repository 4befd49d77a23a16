// The sample documents of the hosts that edit no job, in the real window.

#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/frame/MainWindow.h"
#include "tests/jp/core/PrintString.h"
#include "tests/jp/serverdatamanager/jpwxw/HostFixture.h"
#include "tests/windows/Driver.h"

#include <wx/dialog.h>

using namespace ui_test;

namespace
{
// Puts the real main window behind the host interface. A test first sets a handler that plays the
// user, then calls Open with a document; the handler works the dialog and closes it, and what was
// saved is then read from result.
class HostDocuments : public HostTest
{
protected:
    HostDocuments() : HostTest(true)
    {
        StartToolkit();
        // Built here because a plain member would exist before the constructor body, and so before
        // StartToolkit has run.
        dialogs.emplace();
        services->makeWindow = MakeMainWindow;
    }

    std::optional<Dialogs> dialogs;
};
}  // namespace

TEST_F(HostDocuments, EachOpensItsKindOfWindowOnItsSettingsAndLocks)
{
    const struct {
        const char* file;
        JP_UI_TYPE type;
        const wchar_t* duplex;
        const wchar_t* staple;
    } cases[] = {
        {"virtual-printer.xml", UITYPE_VIRTUAL_PRINTER, L"Book (head to head)", L"2 at the left"},
        {"hot-folder.xml", UITYPE_HOT_FOLDER, L"Calendar (head to foot)", L"Preserve Document Setting"},
        {"preset.xml", UITYPE_SERVER_PRESET, L"Book (head to head)", L"Top left, slanted"},
        {"customization.xml", UITYPE_CUSTOMIZATION, L"Book (head to head)", L"Off"},
    };
    // One session serves all the documents, so anything that a window leaves behind would show in
    // a later row.
    void* session = Connect();
    for (const auto& row : cases) {
        SCOPED_TRACE(row.file);
        dialogs->Expect([&](wxDialog& dialog) {
            const Driver window(&dialog);
            window.Press("Finishing");
            JPUIBase* duplex = window.Find(Key::QZDuplex);
            EXPECT_EQ(duplex->Session().GetUiType().id, row.type);
            EXPECT_EQ(window.Shown(Key::QZDuplex), row.duplex);
            EXPECT_TRUE(duplex->GetControlLocked());
            EXPECT_EQ(window.Shown(Key::QZStapler), row.staple);
            window.Choose(Key::QZOutputBin, "Stacker");
            window.Press("OK");
        });
        ASSERT_EQ(Open(session, Sample(row.file)), 0);
        // The window shows "Stacker" while the document stores "Tray2", so this checks the value
        // and not the label. A null result becomes an empty text, which fails the match without a
        // crash.
        EXPECT_THAT(wxString(result ? result : L"").utf8_string(),
                    testing::HasSubstr(R"(key="QZOutputBin" value="Tray2")"));
    }
}

TEST_F(HostDocuments, WhoUnlocksTheBookletsOfAVirtualPrinterCanTurnThemOff)
{
    std::wstring booklets = Sample("virtual-printer.xml");
    const std::wstring staple = L"key=\"QZStapler\" value=\"2Left\"", lock = L"<ListOfLockedVPkeys>";
    // The booklet takes the place of the staple entry. If that entry were not in the sample,
    // replace would throw.
    booklets.replace(booklets.find(staple), staple.size(), L"key=\"QZRIPBooklet\" value=\"TwoUp\"");
    booklets.insert(booklets.find(lock) + lock.size(), L"<KeyValue value=\"QZRIPBooklet\"/>");
    dialogs->Expect([](wxDialog& dialog) {
        const Driver window(&dialog);
        window.Press("Layout");
        EXPECT_FALSE(window.FindButton("Normal")->IsEnabled());
        // Has to come before the press, as "Normal" is disabled while the lock is on.
        window.ClickLock(Key::QZRIPBooklet);
        window.Press("Normal");
        window.Press("OK");
    });
    ASSERT_EQ(Open(Connect(), booklets), 0);
    EXPECT_THAT(wxString(result ? result : L"").utf8_string(),
                testing::HasSubstr(R"(key="QZRIPBooklet" value="False")"));
}

TEST_F(HostDocuments, AHotFolderIsToldAgainWhatItLeavesToItsDocuments)
{
    void* session = Connect();
    // Opens a document with the given settings and accepts it unchanged. Returns the value that
    // the window had for the key, and the entries it saved, in a form that fits into the next
    // document.
    const auto run = [&](const wxString& settings, const String& key) {
        String shown;
        dialogs->Expect([&](wxDialog& dialog) {
            const Driver window(&dialog);
            window.Press("Finishing");
            // Read while the dialog is open, before OK ends it.
            shown = window.Find(Key::QZDuplex)->Session().GetModel().GetSetting(key);
            window.Press("OK");
        });
        const wxString document = L"<JPJobData><JobConfiguration Flags='4'/><ListOfJobs><JobProperties>" +
                                  settings + L"</JobProperties></ListOfJobs></JPJobData>";
        EXPECT_EQ(Open(session, document.ToStdWstring()), 0);
        const wxString list = result;
        // Cuts from the first entry to the closing tag, so that two saved entries come out as one
        // text without what surrounds them.
        const wxString own = list.Mid(list.Find("<KeyValue"));
        return std::pair(shown, own.Left(own.Find("</JobProperties>")));
    };
    const wxString marked = L"<KeyValue key=\"QZStapler\" value=\"\u00ff\"/>";
    // Three runs in one session. With the mark the setting is unknown and is not saved; the saved
    // list alone then gives "False"; with the mark added again it is unknown again. So the mark
    // has to come with each document, and the run without it leaves nothing behind.
    const auto [first, stored] = run(marked, Key::QZStapler);
    EXPECT_TRUE(IsUnknownSetting(first));
    EXPECT_FALSE(stored.Contains("\"QZStapler\""));
    EXPECT_EQ(run(stored, Key::QZStapler).first, "False");
    EXPECT_TRUE(IsUnknownSetting(run(stored + marked, Key::QZStapler).first));

    // The page size has a name of its own there.
    const auto [size, open] = run(L"<KeyValue key=\"QZUserPageSize\" value=\"\u00ff\"/>", Key::PageSize);
    // The document used the name QZUserPageSize, but the window is asked for PageSize. Neither
    // name may be in what is saved.
    EXPECT_TRUE(IsUnknownSetting(size));
    for (const char* name : {"\"PageSize\"", "\"QZUserPageSize\""})
        EXPECT_FALSE(open.Contains(name)) << name;
}

TEST_F(HostDocuments, CustomizationOffersTheSamePaperSizesInEachWindow)
{
    void* session = Connect();
    const auto offered = [&] {
        Strings sizes;
        dialogs->Expect([&](wxDialog& dialog) {
            const Driver window(&dialog);
            window.Press("Media");
            sizes = window.Entries(Key::PageSize);
            // Cancelled, so that the second window starts from the same document and not from a
            // choice made in the first.
            window.Press("Cancel");
        });
        EXPECT_EQ(Open(session, Sample("customization.xml")), 0);
        return sizes;
    };
    const Strings first = offered();
    // Makes sure that the list has content, as two empty lists would also be equal below.
    EXPECT_THAT(first, testing::Contains(L"215.90 x 279.40 Millimeters"));
    EXPECT_EQ(offered(), first);
}

TEST_F(HostDocuments, WhoChoosesAColorModeGetsItAndNotThePrintersDefault)
{
    // The presses are made in order, then OK. The empty row shows that accepting alone keeps the
    // default, and the last one that "Reset" takes back a choice of "CMYK".
    const struct {
        std::vector<const char*> presses;
        const char* saved;
    } cases[] = {
        {{}, "QZColorModeDEF"},
        {{"Printer's default", "CMYK"}, "CMYK"},
        {{"Grayscale", "CMYK"}, "CMYK"},
        {{"Printer's default", "CMYK", "Reset"}, "QZColorModeDEF"},
    };
    server.Patch("jobs.json", R"({"101": {"attributes": {"QZColorMode": "QZColorModeDEF"}}})");
    // Read after the patch, so that restoring it brings back the default color mode too.
    const std::string job = server.Read("jobs.json");
    void* session = Connect();
    for (const auto& row : cases) {
        SCOPED_TRACE(testing::PrintToString(row.presses));
        // Serves both windows of a row: the document without a job, and job 101 on the server.
        dialogs->AllowAny([&](wxDialog& dialog) {
            const Driver window(&dialog);
            window.Press("Color");
            for (const char* label : row.presses)
                window.Press(label);
            window.Press("OK");
        });
        EXPECT_EQ(Open(session,
                       L"<JPJobData><JobConfiguration Flags='8'/><ListOfJobs><JobProperties>"
                       L"<KeyValue key='QZColorMode' value='QZColorModeDEF'/>"
                       L"</JobProperties></ListOfJobs></JPJobData>"),
                  0);
        EXPECT_THAT(wxString(result ? result : L"").utf8_string(),
                    testing::HasSubstr(std::string(R"(key="QZColorMode" value=")") + row.saved + '"'));

        // The same presses on a real job, where the outcome is read from the server and not from
        // result.
        EXPECT_EQ(Open(session, Jobs({L"101"})), 0);
        EXPECT_EQ(server.JobAttribute("101", "QZColorMode"), row.saved);
        // Without this, a row that saved "CMYK" would hand it to the next row as its starting
        // value.
        server.Write("jobs.json", job);
    }
}
