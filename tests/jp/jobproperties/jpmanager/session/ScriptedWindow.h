// A window without a display: a test says what its user does, and reads what the session has asked of it.
#pragma once

#include "tests/jp/jobproperties/jpmanager/jobs/EditedJobs.h"

#include <map>

class ScriptedWindow : public SessionWindow
{
public:
    /// From now on the sessions of the sample get this window; it must outlive them.
    explicit ScriptedWindow(SampleJobs& sample)
    {
        sample.services.makeWindow = [this](const WindowRequest& request) {
            caption = request.caption;
            return this;
        };
    }

    bool RunModally() override
    {
        ++runs;
        return user();
    }
    bool HasPrinted() const override { return printed; }
    bool HasPlanned() const override { return planned; }
    bool IsDialogMaximized() const override { return maximized; }
    bool OpenConstraintDlg(wxWindow*) override
    {
        ++conflicts;
        return resolve();
    }
    void ShowError(const String& text) override { errors.push_back(text.utf8_string()); }
    void UpdateUIFromControl(const String& keyword, wxWindow*, int) override { refreshed.push_back(keyword); }
    void UpdateUIOptions(const String& keyword, const Strings& names) override { options[keyword] = names; }
    MixedMediaPanel* GetMixedMediaUI() override { return panel; }

    /// What happens while the dialog is open; true for OK.
    std::function<bool()> user = [] { return true; };
    /// The same for the conflict dialog.
    std::function<bool()> resolve = [] { return false; };
    bool printed = false;
    bool planned = false;
    bool maximized = false;
    MixedMediaPanel* panel = nullptr;

    String caption;
    int runs = 0;
    int conflicts = 0;
    std::vector<std::string> errors;
    Strings refreshed;
    std::map<String, Strings> options;
};

/// Gives the session its window, without running it.
inline void Build(const SampleJobs::Session& session)
{
    ASSERT_TRUE(session->CreateDrvUIs(session->m_sessionId, nullptr, nullptr, wxLANGUAGE_ENGLISH_US));
}
