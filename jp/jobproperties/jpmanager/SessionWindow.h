// The main window, as sessions and controls see it.
//
// The class is also the window that does nothing: it stands in while a session has no window, so nobody tests
// for null. The real window overrides every operation; a test overrides those that it watches.
#pragma once

#include "UiType.h"
#include "jp/core/Results.h"
#include "jp/core/String.h"

#include <wx/language.h>

class JPUISession;
class MixedMediaPanel;
class UIBase_X;
class wxPoint;
class wxWindow;

/// What a window is made from.
struct WindowRequest {
    int slot;
    UiType type;
    /// The host's view for the embedded type, else the parent of the dialog; may be null.
    wxWindow* parent;
    /// The title of the dialog.
    String caption;
};

class SessionWindow
{
public:
    virtual ~SessionWindow() = default;

    // ------------------------------------------------------------------ Life

    /// Font and texts of the language, the groups, then the whole content. The session knows the window by
    /// now, so that the controls find it.
    virtual bool CreateContent(wxLanguage) { return true; }
    /// In place of that, for a host that opens single media dialogs: the mixed-media panel alone, hidden.
    virtual void CreateMixedMediaContent(wxLanguage) {}
    /// Loads the session's jobs.
    virtual void SetJobs() {}
    /// Runs the dialog; true when it ended with OK. The embedded view is only shown, and answers false.
    virtual bool RunModally() { return false; }
    virtual bool IsOnScreen() const { return false; }
    /// The user ended the dialog with Print, Plan or a job action, which have saved the jobs already.
    virtual bool HasPrinted() const { return false; }
    virtual bool HasPlanned() const { return false; }
    /// Destroys the windows at once, and this object if it is one of them. A window that goes in any other
    /// way says so with JPUIManager::ForgetWindow.
    virtual void DestroyUI() {}

    /// Closes the dialogs over the window, and the window itself without saving.
    virtual void EndForLostServer() {}

    /// Every control holds a value that can be saved; the window says which does not.
    virtual bool ValidateSettings() { return false; }
    /// Applies the user's choice of jobs to the model and shows them.
    virtual void SelectJobs() {}

    // ------------------------------------------------------------------ The controls of a keyword

    /// They show the model's setting again, but for `source`, which has made the change.
    virtual void UpdateUIFromControl(const String& /*keyword*/, wxWindow* /*source*/ = nullptr,
                                     int /*skippedPanel*/ = -1)
    {
    }
    /// The same for all keywords.
    virtual void UpdateUISettings() {}
    /// The user has changed these settings: the preset chooser and the message about processing again follow.
    virtual void SettingChanged(const Strings& /*keywords*/) {}
    /// They take the model's enabled state.
    virtual void EnableControlUI(const String& /*keyword*/) {}
    virtual void EnableUIs(const String& /*keyword*/, bool /*enable*/) {}
    virtual void UpdateControlShowHide(const String& /*keyword*/, bool /*shown*/) {}
    virtual void UpdateControlLocked(const String& /*keyword*/, bool /*locked*/) {}
    /// Replaces the texts that they offer.
    virtual void UpdateUIOptions(const String& /*keyword*/, const Strings& /*names*/) {}
    /// They take their options from the model again.
    virtual void ResetUIOptions(const String& /*keyword*/) {}
    virtual UIBase_X* GetUIBaseFromKeyword(const String& /*keyword*/) { return nullptr; }

    // ------------------------------------------------------------------ Groups, summary, job view, presets

    /// Appends the keywords that the group shows; false when the window has no group panels to ask.
    virtual bool GetUIGroupControlKeys(const String& /*group*/, Strings& /*keywords*/) { return false; }
    /// Brings the group panel that holds the window to the front.
    virtual void SelectGroupPanel(wxWindow*) {}
    virtual void SelectGroupPanel(const String& /*group*/) {}
    /// Appends (key, name) of the groups that have a panel.
    virtual void GetUIGroups(KeyValues& /*groups*/) {}
    virtual String GetSelectedPanelTitle() { return {}; }
    /// The name of a setting, and the text of one of its values, as the window shows them.
    virtual int GetControlUIName(const String& /*keyword*/, String& /*name*/) { return kFailed; }
    virtual int OptionKeyToDisplayStringUIFormat(const String& /*keyword*/, const String& /*value*/,
                                                 String& /*text*/, int /*job*/)
    {
        return kFailed;
    }
    /// As if the user had chosen it alone.
    virtual void SelectJob(int /*job*/) {}
    /// The summary will show the setting anew.
    virtual void AddSummaryUpdateKey(const String& /*keyword*/) {}
    /// An empty keyword stands for the whole job view.
    virtual void UpdateJobOverviewSetting(const String& /*keyword*/, const String& /*value*/) {}
    /// Shows the pages of a master for variable data.
    virtual void PreviewMaster(wxWindow* /*parent*/, const String& /*jobId*/) {}
    /// While it is held, the preset chooser keeps its entry when settings change.
    virtual void HoldPreset(bool) {}
    /// The chooser shows none.
    virtual void EndPreset() {}
    /// Beside the buttons; an empty text takes it away. The text is translated already.
    virtual void ShowEditPresetMessage(const String& /*text*/) {}
    /// In the customization tool OK is there only while some setting is shown.
    virtual void EnableOKButton(bool) {}

    // ------------------------------------------------------------------ The layout group

    virtual void ShowLayoutUIs(int /*mode*/) {}
    virtual bool SelectBooklet(int /*mode*/) { return false; }
    virtual void EnableBookletUI(bool /*enable*/, int /*part*/) {}
    virtual void ResetBookletControls() {}
    virtual void RefreshImposeTemplates() {}

    // ------------------------------------------------------------------ Mixed media

    virtual MixedMediaPanel* GetMixedMediaUI() { return nullptr; }
    /// How a property of a mixed-media entry reads.
    virtual int GetMixedMediaValueName(const String& /*keyword*/, const String& /*value*/, String& /*name*/)
    {
        return kFailed;
    }

    // ------------------------------------------------------------------ Dialogs and the screen

    /// Shows the model's last conflict over `parent`, or over the main window for null. True when the user
    /// has accepted the solution, which is applied then.
    virtual bool OpenConstraintDlg(wxWindow* /*parent*/) { return false; }
    /// The same for the model of a session that has no window of its own.
    virtual bool OpenConstraintDlgOf(JPUISession& /*session*/, wxWindow* /*parent*/) { return false; }
    /// Solves the last conflict of that session's model, if nobody need be asked and none of the `kept`
    /// settings changes. False: nothing was written.
    virtual bool SolveUnasked(JPUISession& /*session*/, const Strings& /*kept*/) { return false; }
    /// Tells the user that something failed; the text is translated already.
    virtual void ShowError(const String& /*text*/) {}
    virtual bool IsDialogMaximized() const { return false; }
    virtual bool IsOnPrimaryDisplay(const wxPoint&) const { return false; }
};
