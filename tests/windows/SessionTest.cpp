/*
 * Opens the windows of job properties on a session with the sample server and lets a test work
 * them through a Driver. Run takes a complete window, embedded in a panel or as a modal dialog,
 * and closes it again, while the session stays for questions about its settings. ControlsTest puts
 * its own main window behind the session instead, which passes each refresh on to the containers
 * of the test. Questions that controls would put to the user go to ScriptedDialogs, which answers
 * with what the test has prepared. Windows have to go before the session that they use.
 */
#include "SessionTest.h"

#include "SourceDir.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ConstraintsSuspended.h"
#include "jp/jobproperties/ui/drawing/UIResourceManager.h"
#include "jp/platform/LibraryFile.h"

#include <wx/dialog.h>
#include <wx/intl.h>

namespace ui_test
{
namespace
{
/// Room for the view that a driver embeds.
const wxSize kHostViewSize(760, 700);
}  // namespace

SessionTest::~SessionTest()
{
    // The string table, translations and font are shared by the whole process, so they are put
    // back for the next test, after the session that used them has gone.
    m_session.reset();
    UILanguageManager::DeleteStringTable();
    wxTranslations::Set(nullptr);
    UIResourceManager::SetUIFontInfo(wxLANGUAGE_ENGLISH_US);
}

void SessionTest::UseLanguage(wxLanguage language)
{
    m_language = sample.services.language = language;
    // Only Japanese is told apart; any other language gets "de".
    m_locale = language == wxLANGUAGE_JAPANESE ? "ja" : "de";
    sample.services.languageShortName = m_locale;
    UIResourceManager::SetUIFontInfo(language);
    EXPECT_TRUE(UILanguageManager().LoadStringTable(JP_SOURCE_DIR "/assets/lang", language));
    // The program's locale stays as it is.
    wxFileTranslationsLoader::AddCatalogLookupPathPrefix(platform::LibraryFolder() + "/Resources");
    // Set takes ownership, so nothing deletes this here; the Set(nullptr) of the destructor frees
    // it.
    auto* catalogs = new wxTranslations;
    catalogs->SetLanguage(wxLocale::GetLanguageInfo(language)->GetCanonicalWithRegion());
    catalogs->AddCatalog("ColorManagement");
    wxTranslations::Set(catalogs);
}

void SessionTest::OpenSession(const JobIds& jobs, JPUIScope scope)
{
    m_session.reset();
    const CTRL_SCOPE login = UiType::FromScope(scope).driver ? SCOPE_DRIVER : SCOPE_APPLICATION;
    if (!jobs.empty()) {
        // Connects for the first jobs and again only when the kind of login changes. Two runs with
        // application scope connect once but add their jobs twice; a driver scope after them
        // connects anew.
        if (m_connectedAs != login) sample.Connect({login, "admin", m_locale});
        m_connectedAs = login;
        sample.AddJobs(jobs);
    }
    m_session = sample.Open(scope);
}

JPRETURN_CODE SessionTest::Run(const WindowMaker& maker, const JobIds& jobs,
                               const std::function<void(Driver&)>& use, JPUIScope scope)
{
    OpenSession(jobs, scope);
    sample.services.makeWindow = maker;
    // An embedded view has no dialog to end with a code, so this value is what Run returns for it.
    JPRETURN_CODE result = JP_RETURN_CANCELLED;
    if (Session().GetUiType().embedded) {
        wxWindow* view = new wxPanel(Window(), wxID_ANY, wxDefaultPosition, kHostViewSize);
        Add(view);
        EXPECT_TRUE(Session().CreateDrvUIs(Slot(), nullptr, view, m_language));
        for (wxWindow* child : view->GetChildren())
            child->SetSize(kHostViewSize);
        Session().GetMainUI().RunModally();
        ShowWindow();
        Driver window(view);
        use(window);
    } else {
        // Has to be registered before CreateUIs, which does not return until the dialog is closed;
        // `use` runs inside that call.
        dialogs.Expect([&use](wxDialog& dialog) {
            Driver window(&dialog);
            use(window);
            // After a press of OK the dialog is no longer modal and its result stands. Otherwise
            // it is closed here, or CreateUIs would not return.
            if (dialog.IsModal()) dialog.Close();
        });
        result = Session().CreateUIs(Slot(), nullptr, nullptr, m_language, nullptr);
    }
    Session().GetUIManager().EndUI();
    return result;
}

std::string SessionTest::Setting(const String& keyword) const
{
    const String value = Model().GetSetting(keyword);
    return IsUnknownSetting(value) ? "(differs)" : value.utf8_string();
}

std::string SessionTest::JobSetting(int job, const String& keyword) const
{
    // Carries the keyword in and the value out.
    KeyValue setting(keyword);
    Model().GetJobControlSetting(job, setting);
    return setting.value.utf8_string();
}

std::string SessionTest::Outgoing(const String& key, int job) const
{
    return StrUtl::GetValue(sample.GetOutgoing(job), key).utf8_string();
}

std::optional<SettingDialogs::Solution> ScriptedDialogs::ResolveConflict(long session, wxWindow*,
                                                                         const Conflict& conflict)
{
    // Recorded before the answer is looked up, so `conflicts` also holds those that were
    // unexpected or cancelled.
    conflicts.push_back(conflict);
    if (m_solutions.empty()) {
        ADD_FAILURE() << "Unexpected conflict";
        return {};
    }
    const std::optional<KeyValues> settings = m_solutions.front();
    m_solutions.pop_front();
    // An entry without settings stands for Cancel. It has already been taken from the queue, so
    // the next conflict gets the next answer.
    if (!settings) return {};
    const Solution solution{*settings};
    // Without applyOnOK the settings are only returned. With it they are also written to the model
    // here, before returning.
    if (!conflict.applyOnOK) return solution;

    JPUISession& owner = *GetControlData(session);
    Strings keys;
    StrUtl::GetStringArray(*settings, keys, false);
    // Lives until the function returns and so spans the whole loop, in which the settings are
    // written one at a time.
    const ConstraintsSuspended suspended(owner.GetModel(), keys);
    for (const KeyValue& setting : *settings)
        EXPECT_EQ(owner.GetModel().SetControlSetting(setting.key, setting.value), kOk) << setting.key;
    return solution;
}

std::optional<String> ScriptedDialogs::EditCustomSize(long, wxWindow*, const CustomSize& request)
{
    EXPECT_TRUE(onCustomSize) << "Unexpected dialog of the custom size";
    // EXPECT_TRUE does not leave the function, so the handler is tested again before the call.
    // Unlike a queued solution, it stays and answers later requests too.
    return onCustomSize ? onCustomSize(request) : std::nullopt;
}

std::optional<String> ScriptedDialogs::ChooseFromPaperCatalog(long, wxWindow*, JPPaperCatalog& catalog,
                                                              const String& selection)
{
    EXPECT_TRUE(onPaperCatalog) << "Unexpected dialog of the paper catalog";
    return onPaperCatalog ? onPaperCatalog(catalog, selection) : std::nullopt;
}

/// Hands what the session asks of the main window to all containers.
class ControlsTest::MainWindow : public SessionWindow
{
public:
    explicit MainWindow(ControlsTest& test) : m_test(test) {}

    void UpdateUIFromControl(const String& keyword, wxWindow* source, int) override
    {
        ForAll([&](JPUIContainer& container) { container.UpdateUIFromControl(keyword, source); });
    }
    void UpdateUISettings() override
    {
        ForAll([](JPUIContainer& container) {
            container.SetUISettings();
            container.EnableUIs(true);
            container.UpdateUIs();
        });
    }
    void SettingChanged(const Strings& keywords) override
    {
        // Only collects the keywords for the test to compare; no container is refreshed by this.
        StrUtl::AppendKeys(keywords, m_test.changedKeys, false);
    }
    void EnableControlUI(const String& keyword) override
    {
        ForAll([&](JPUIContainer& container) { container.EnableControlUI(keyword); });
    }
    void EnableUIs(const String& keyword, bool enable) override
    {
        ForAll([&](JPUIContainer& container) { container.EnableUI(keyword, enable); });
    }
    void UpdateControlShowHide(const String& keyword, bool shown) override
    {
        ForAll([&](JPUIContainer& container) { container.UpdateControlShowHide(keyword, shown); });
    }
    void UpdateControlLocked(const String& keyword, bool locked) override
    {
        ForAll([&](JPUIContainer& container) { container.UpdateControlLocked(keyword, locked); });
    }
    void UpdateUIOptions(const String& keyword, const Strings& names) override
    {
        ForAll([&](JPUIContainer& container) { container.UpdateUIOptions(keyword, names); });
    }
    void ResetUIOptions(const String& keyword) override
    {
        ForAll([&](JPUIContainer& container) { container.ResetUIOptions(keyword); });
    }
    UIBase_X* GetUIBaseFromKeyword(const String& keyword) override
    {
        // With the same keyword in several containers, the one added first wins.
        for (JPUIContainer* container : m_test.m_containers)
            if (JPUIBase* control = container->GetUIBaseFromKeyword(keyword)) return control;
        return nullptr;
    }

private:
    template <typename Action>
    void ForAll(Action action)
    {
        // Reads the list at each call, so containers added after Open are reached as well.
        for (JPUIContainer* container : m_test.m_containers)
            action(*container);
    }

    ControlsTest& m_test;
};

ControlsTest::ControlsTest(const std::string& address) : SessionTest(address) {}

ControlsTest::~ControlsTest()
{
    EXPECT_TRUE(settingDialogs.AllAnswered()) << "An expected conflict did not come";
    // Without Open there is no main window, and perhaps no session that the lines below could ask.
    if (!m_mainWindow) return;
    // Controls go before their session.
    Window()->Hide();
    Window()->DestroyChildren();
    Session().GetUIManager().EndUI();
    // The dialogs are a member of this class and are destroyed before the base class closes the
    // session, which must not keep a pointer to them.
    Session().m_pSettingDialogs = nullptr;
}

void ControlsTest::Open(const JobIds& jobs, JPUIScope scope)
{
    OpenSession(jobs, scope);
    m_mainWindow = std::make_unique<MainWindow>(*this);
    // The session gets a plain pointer, and m_mainWindow remains the owner. Must be set before
    // CreateDrvUIs, which asks for the window.
    sample.services.makeWindow = [this](const WindowRequest&) { return m_mainWindow.get(); };
    Session().CreateDrvUIs(Slot(), nullptr, nullptr, sample.services.language);
    Session().m_pSettingDialogs = &settingDialogs;
    Session().GetUIConfig().m_bMultiJobSelected = Session().GetSelectedJobs().size() > 1;
    // The first container is the one that Container() returns, and Make needs its sizer to append
    // controls.
    AddContainer(new JPUIContainer(Slot(), Window()))->SetSizer(new wxBoxSizer(wxVERTICAL));
}

Driver ControlsTest::Show()
{
    // Loads the controls that exist by now, so Make comes before Show.
    m_mainWindow->UpdateUISettings();
    ShowWindow();
    return Driver(Window());
}
}  // namespace ui_test
