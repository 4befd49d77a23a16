// The content of the job-properties window, in a dialog of its own or in the view of a host:
//
//     group bar | top panel
//               | the page of one group
//               | job view
//               | command panel
//
//   Topic                              Source file             Work done by
//   Life, pages, the screen            JPFrame.cpp             JPGroupContainer, CBladeTool, JPDialogBox
//   The controls of a keyword          JPFrame_Controls.cpp    JPGroupContainer
//   Jobs, and what follows a change    JPFrame_Jobs.cpp        JPTopPanel, FramePresets
//   Job view and preview               JPFrame_Views.cpp       JPUIJobOverview, JPDlgTabPreview
//   The buttons that end the dialog    JPFrame_Commands.cpp    JPCommandPanel
//   The layout group                   JPFrame_Layout.cpp      JPLayoutControls
//
// The session calls CreateContent, SetJobs, RunModally and DestroyUI, in this order. Main thread only.
#pragma once

#include "jp/jobproperties/frame/booklet/offers/BookletModes.h"
#include "jp/jobproperties/frame/groups/JPGroupContainer.h"
#include "jp/jobproperties/frame/window/JPCommandPanel.h"
#include "jp/jobproperties/jpmanager/SessionWindow.h"

class CBladeTool;
class FramePresets;
class JPDialogBox;
class JPTopPanel;
class JPUIJobOverview;
class MixedMediaEditor;

class JPFrame : public wxPanel, public SessionWindow
{
public:
    /// `dialog` is null in the view of a host.
    JPFrame(long session, wxWindow* parent, JPDialogBox* dialog);
    ~JPFrame() override;

    /// The main window of a session; null while it has none.
    static JPFrame* Of(long session);
    JPGroupContainer& GetGroupContainer() { return m_groups; }

    // ------------------------------------------------------------------ Life, pages, the screen
    // (JPFrame.cpp)

    bool CreateContent(wxLanguage language) override;
    void CreateMixedMediaContent(wxLanguage language) override;
    bool RunModally() override;
    void DestroyUI() override;
    void EndForLostServer() override;
    bool IsOnScreen() const override { return IsShownOnScreen(); }
    /// What the bar and the strips above and below the pages need.
    int GetSmallestWidth() const;

    /// Builds the page if need be.
    void SelectGroupPanel(int index);
    void SelectGroupPanel(wxWindow* window) override;
    void SelectGroupPanel(const String& group) override;
    void GetUIGroups(KeyValues& groups) override;
    String GetSelectedPanelTitle() override;

    bool OpenConstraintDlg(wxWindow* parent) override;
    bool OpenConstraintDlgOf(JPUISession& session, wxWindow* parent) override;
    bool SolveUnasked(JPUISession& session, const Strings& kept) override;
    void ShowError(const String& text) override;
    bool IsDialogMaximized() const override;
    bool IsOnPrimaryDisplay(const wxPoint& point) const override;

    // ------------------------------------------------------------------ The controls of a keyword
    // (JPFrame_Controls.cpp)

    void UpdateUIFromControl(const String& keyword, wxWindow* source = nullptr,
                             int skippedPanel = -1) override;
    void EnableControlUI(const String& keyword) override;
    void EnableUIs(const String& keyword, bool enable) override;
    void UpdateControlShowHide(const String& keyword, bool shown) override;
    void UpdateControlLocked(const String& keyword, bool locked) override;
    void UpdateUIOptions(const String& keyword, const Strings& names) override;
    void ResetUIOptions(const String& keyword) override;
    JPUIBase* GetUIBaseFromKeyword(const String& keyword) override;
    bool GetUIGroupControlKeys(const String& group, Strings& keywords) override;
    int GetControlUIName(const String& keyword, String& name) override;
    int OptionKeyToDisplayStringUIFormat(const String& keyword, const String& value, String& text,
                                         int job) override;

    // ------------------------------------------------------------------ Jobs, and what follows a change
    // (JPFrame_Jobs.cpp)

    void SetJobs() override;
    void SelectJobs() override;
    /// These in place of the user's choice, until the next SelectJobs.
    void LoadSelectedJobs(const std::vector<int>& jobs);
    void SelectJob(int job) override;
    void UpdateUISettings() override;
    void SettingChanged(const Strings& keywords) override;
    void HoldPreset(bool hold) override;
    void EndPreset() override;
    void ShowEditPresetMessage(const String& text) override;

    // ------------------------------------------------------------------ Job view and preview
    // (JPFrame_Views.cpp)

    void UpdateJobOverviewSetting(const String& keyword, const String& value) override;
    void PreviewMaster(wxWindow* parent, const String& jobId) override;
    /// The job view follows the page that is in front, and its settings.
    void ShowJobOverview(const JPGroupPanel& panel);

    // ------------------------------------------------------------------ Mixed media (JPFrame_Views.cpp)

    MixedMediaPanel* GetMixedMediaUI() override;
    int GetMixedMediaValueName(const String& keyword, const String& value, String& name) override;

    // ------------------------------------------------------------------ The buttons (JPFrame_Commands.cpp)

    bool ValidateSettings() override;
    bool HasPrinted() const override { return m_bPrinted; }
    bool HasPlanned() const override { return m_bPlanned; }
    void EnableOKButton(bool enable) override;
    void CloseCancel();
    void ShowBookletMakerHelps(wxWindow* parent);

    // ------------------------------------------------------------------ The layout group
    // (JPFrame_Layout.cpp)

    void ShowLayoutUIs(int mode) override;
    bool SelectBooklet(int mode) override;
    void EnableBookletUI(bool enable, int part) override;
    void ResetBookletControls() override;
    void RefreshImposeTemplates() override;
    BookletModes& GetBookletModes() { return m_bookletModes; }

private:
    JPUISession& Session() const;
    void SetLanguage(wxLanguage language);
    void CreateUIGroups();
    void CreateTopPanel();
    /// The user's wish for another page, which the present one may refuse.
    void ChooseGroupPanel(int index);
    void OnCharHook(wxKeyEvent& event);
    void OnChildCreated(wxWindowCreateEvent& event);
    void SaveUIConfig();

    void UpdateCmdMessage();

    void CreateJobOverviewPanel(wxSizer& column);

    void RunCommand(JPCommandPanel::Command command);
    bool Validate(bool (JPGroupControlBase::*check)());
    bool ValidatePlanSettings();
    /// Before the user leaves it, or its jobs.
    bool ValidateCurrentPage();
    /// What the pages do once the user has confirmed; false when one of them fails.
    bool CommitPages();
    void RunJobAction();
    void RecordButton(const wxString& label) const;
    void LockAll(bool lock);
    void ShowHideAll(bool show);

    const long m_sessionId;
    JPDialogBox* const m_pDialog;
    JPGroupContainer m_groups;
    BookletModes m_bookletModes;
    CBladeTool* m_pBladeTool = nullptr;
    JPTopPanel* m_pTopPanel = nullptr;
    JPUIJobOverview* m_pJobOverview = nullptr;
    JPCommandPanel* m_pCmdPanel = nullptr;
    /// Only drivers show its chooser.
    std::unique_ptr<FramePresets> m_pPresets;
    /// Null for a printer without mixed media.
    std::unique_ptr<MixedMediaEditor> m_pMixedMedia;
    String m_strPresetMessage;
    bool m_bPrinted = false;
    bool m_bPlanned = false;
};
