// The page size of hot folders, virtual printers and presets: the host keeps it as it came out of one window
// and hands it to the next, with a server or without one.
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "tests/jp/serverdatamanager/jpwxw/HostFixture.h"

namespace
{
// Each window run leaves its output in the fixture's result, which is both what the checks read
// and what HandBack turns into the next window's input.
class Papers : public HostTest
{
protected:
    void* BeginOffline()
    {
        // The description comes from a file on disk named in the XML, so this session, unlike one
        // from Connect(), names a description of its own.
        return Begin(L"<JPData><L><JobProperties PPDFileName='" + String(JP_SOURCE_DIR).ToStdWstring() +
                     L"/companion/servers/sample/descriptions/en/press.ppd'/></L></JPData>");
    }

    /// Opens the window, and ends it with OK.
    void Show(void* session, const std::wstring& document, const std::function<void(QZControlInfo&)>& act)
    {
        // The comma runs act for its effects and then returns true. The callback holds act by
        // reference, so it may run only during this call, and every Show sets it anew.
        window.user = [&](JPUISession& ui) { return act(ui.GetModel()), true; };
        ASSERT_EQ(Open(session, document), 0);
    }

    /// The result of the last window, as the next one takes it.
    std::wstring HandBack(const std::wstring& flags) const
    {
        // Works on a copy, so result stays as the window left it. The element goes directly before
        // the list of jobs; a result without that list makes insert throw.
        std::wstring document = result;
        return document.insert(document.find(L"<ListOfJobs>"), L"<JobConfiguration Flags='" + flags + L"'/>");
    }

    /// What the result tells the imposition plug-in of the host.
    String ForImposition(const wchar_t* key) const
    {
        // Drops all text before the imposition list, so that an equal key earlier in the result is
        // not read instead.
        const wxString list = wxString(result).Mid(wxString(result).Find("<ImposeProperties"));
        // The quote before the key keeps PageSize from matching the end of CustomPageSize. The key
        // has to be in the list, since a failed search is not reported.
        const wxString opening = wxString(L"\"") + key + L"\" value=\"";
        return list.Mid(list.Find(opening) + opening.length()).BeforeFirst(L'"');
    }
};
}  // namespace

TEST_F(Papers, OfDocumentsStayWithAndWithoutTheServer)
{
    void* const online = Connect();
    void* const offline = BeginOffline();
    const std::pair<KeyValue, const wchar_t*> sizes[] = {
        {{Key::PageSize, L"SRA3"}, kNoCustomSize},
        {{Key::PageSize, kPageSize.customOption}, L"400.00 500.00"}};
    for (const std::wstring flags : {L"4", L"8", L"128"})
        for (const auto& [size, lengths] : sizes)
            for (void* first : {online, offline}) {
                SCOPED_TRACE((String(flags) + L" " + size.value).utf8_string() +
                             (first == online ? " online" : ""));
                Show(first, L"<J><JobConfiguration Flags='" + flags + L"'/><L><JobProperties/></L></J>",
                     [&, size = size, lengths = lengths](QZControlInfo& model) {
                         EXPECT_EQ(model.SetControlSetting(size.key, size.value), kOk);
                         model.SetCustomSize(size, lengths);
                     });
                // Each round checks the result of the window before it and then replaces that
                // result through Show, so the checks must come first. With an online start the
                // windows run online, offline, online, offline, online.
                for (void* next : {offline, online, offline, online}) {
                    EXPECT_EQ(ForImposition(L"PageSize"), size.value);
                    EXPECT_EQ(ForImposition(L"CustomPageSize"), lengths);
                    Show(next, HandBack(flags), [size = size](const QZControlInfo& model) {
                        EXPECT_EQ(model.GetSetting(Key::PageSize), size.value);
                        EXPECT_EQ(model.GetSetting(Key::QZPrintSize), kSameAsPageSize);
                    });
                }
            }
}

TEST_F(Papers, ThatAHotFolderLeavesToTheDocumentAreNamedNowhere)
{
    for (void* session : {Connect(), BeginOffline()})
        for (const std::wstring name : {L"PageSize", L"QZUserPageSize"}) {
            Show(session,
                 L"<J><JobConfiguration Flags='4'/><L><JobProperties><KeyValue key='" + name +
                     L"' value='\u00FF'/></JobProperties></L></J>",
                 [](const QZControlInfo& model) {
                     EXPECT_TRUE(IsUnknownSetting(model.GetSetting(Key::PageSize)));
                 });
            // Here the search text has no quote in front, so it also finds CustomPageSize and
            // QZUserPageSize.
            EXPECT_EQ(std::wstring(result).find(L"PageSize\" value"), std::wstring::npos) << String(name);
        }
}
