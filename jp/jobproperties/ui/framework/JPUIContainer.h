// The container of the setting controls of one UI session. It turns the user's change into a write to the
// model, has conflicts solved, and brings every window in step.
//
//   Topic                                   Source file
//   The road of a change, conflicts         JPUIContainer.cpp
//   Reset to defaults                       JPUIContainer_Reset.cpp
//   Sub-headers and layout                  JPUIContainer_Layout.cpp
#pragma once

#include "JPUIBase.h"
#include "UIContainer_X.h"

class JPPanelHeader;
class JPUIMixedMedia;
struct JobPlace;

/// The document-size control asks its container to check the print size again.
wxDECLARE_EVENT(wxEVT_COMMAND_DOCUMENT_SIZE, wxCommandEvent);

/// What the container needs of the document-size control to answer that event.
class DocumentSizeControl
{
public:
    virtual void TransferDocSizeConstraintsToSameAsPageSize() = 0;
    virtual void ResetDocumentSizeControl() = 0;

protected:
    ~DocumentSizeControl() = default;
};

class JPUIContainer : public UIContainer_X
{
public:
    JPUIContainer() = default;
    JPUIContainer(long session, wxWindow* parent, const String& name = {},
                  const wxPoint& pos = wxDefaultPosition, const wxSize& size = wxDefaultSize, long style = 0);
    bool Create(long session, wxWindow* parent, const String& name = {},
                const wxPoint& pos = wxDefaultPosition, const wxSize& size = wxDefaultSize, long style = 0);

    long GetSessionId() const { return m_sessionId; }
    JPUISession& Session() const;
    QZControlInfo& Model() const;

    // ---- The controls
    /// AddUIBase for a control that was just made.
    template <typename Control>
    Control* Add(Control* control)
    {
        AddUIBase(control);
        return control;
    }
    /// Those of the list that are job-property controls; a copy.
    std::vector<JPUIBase*> GetControls() const;
    JPUIBase* GetUIBaseFromUIId(int id) override;
    using UIContainer_X::GetUIBaseFromKeyword;
    /// A group also looks into its sub-groups.
    virtual JPUIBase* GetUIBaseFromKeyword(const String& key);
    /// Appends the keywords of all controls.
    virtual void GetUIControlKeys(Strings& keys, bool withSubGroupMarkers = false);
    virtual bool HasUI(const wxWindow* window) const;
    virtual bool IsEmpty() const { return GetUIs().empty(); }
    void SetInsideDialog(bool inDialog);
    /// While it is set, no event counts.
    virtual void SetUIInit(bool filling) { m_bUIInit = filling; }

    // ---- From the user to the model. False: the control takes no change now, or a conflict was left
    // unsolved and the control shows the model's value again.
    bool OnUIEvents(int id) override;
    /// The event with this UI id would be the user's act.
    bool IsUsersAct(int id);
    bool SetControlFromUI(JPUIBase* control);
    virtual bool SetControlFromUI(int id);
    bool SetControlSetting(JPUIBase* control, const String& value);
    /// One choice of the user: what `write` does for the control, the solution of a conflict, and all that
    /// follows. `value` is what it writes, if that is a value of the setting and nothing beside it.
    bool Choose(JPUIBase& control, const std::optional<String>& value, const std::function<int()>& write);
    bool HandleConstraint(JPUIBase* control, int result);
    /// For a control in a dialog: true when the container has dealt with the conflict itself.
    virtual bool HandleSpecialConstraint(JPUIBase* /*control*/) { return false; }
    bool OpenBaseConstraintDlg(JPUIBase* control, bool inDialog);
    /// Writes the solution, if the user accepts it.
    virtual bool OpenConstraintDlg(wxWindow* parent, bool inDialog);
    /// These two write nothing; the solution comes back in `settings`.
    bool OpenJobConstraintDlg(wxWindow* parent, int job, KeyValues& settings);
    bool OpenJobConstraintDlg(wxWindow* parent, KeyValues& settings, const String& documentSize);
    void SetJobControlSettings(int job, const KeyValues& settings);

    // ---- From the model to the windows
    /// Every window that shows one of the keywords. With `notify` the main window learns of a change.
    void UpdateControls(const Strings& keys, bool notify);
    /// The control of the keyword, unless it is the source, and what depends on it here.
    virtual void UpdateUIFromControl(const String& key, wxWindow* source);
    /// Every control shows the model's value.
    virtual void SetUISettings();
    /// Icons and dependent states of every control; no value is loaded.
    virtual void UpdateUIs();
    void UpdateUIOptions(const String& key, const Strings& options);
    virtual void ResetUIOptions(const String& key);
    virtual void UpdateControlShowHide(const String& /*key*/, bool /*shown*/) {}
    virtual void UpdateControlLocked(const String& /*key*/, bool /*locked*/) {}
    virtual void ApplyDefaults() {}

    // ---- Enabling: true enables only what the model has enabled
    void EnableUIs(bool enable) override;
    void EnableUI(JPUIBase* control, bool enable);
    void EnableUI(const String& key, bool enable);
    /// False when the keyword has no control here.
    virtual bool EnableControlUI(const String& key);
    virtual void EnableUpdatedKey(const String& key);

    // ---- Reset to defaults (JPUIContainer_Reset.cpp)
    /// False when the user has cancelled it for every job.
    virtual bool ResetJobsSettings(bool update);
    virtual void GetResetKeys(Strings& keys) { GetUIKeysToBeReset(keys); }
    void GetUIKeysToBeReset(Strings& keys);
    /// What this job gets back as well. Beside jobs of another kind, its controls are not shown.
    virtual Strings GetMoreResetKeys(int /*job*/) { return {}; }
    /// `keys` grows by what the solutions of conflicts changed. The jobs that were reset.
    std::vector<int> ResetJobsControlSettings(Strings& keys, bool update);
    /// False, and the job as before, when the user cancels a conflict.
    bool RestoreControlDefaultSettings(const Strings& keys, int job, Strings& changed);
    /// `own`: the job on its own printer, as it was before the reset.
    int RestoreControlDefaultSetting(const String& key, int job, const JobPlace& own);
    bool RestoreMixedMediaDefaultSettings(int job, const JobPlace& own, Strings& changed);
    /// Writes the defaults of the printer description; no widget is reloaded.
    void RestorePPDDefaults(const Strings& keys);
    virtual void ResetUIUnit();
    virtual JPUIMixedMedia* GetMixedMediaUI() { return nullptr; }
    bool IsDocumentSizeControlEnabled() const;
    bool HandlePrintSizeConstraintForSameAsPageSize();

    // ---- As a group or sub-group (JPUIContainer_Layout.cpp)
    virtual KeyValue GetGroup() const { return {}; }
    /// The title of the sub-header; empty without one.
    virtual String GetGroupName() const;
    /// The header above this container, in its parent.
    JPPanelHeader* GetSubHeader() const { return m_pSubHeader; }
    void SetSubHeader(JPPanelHeader* header) { m_pSubHeader = header; }
    /// A null sizer stands for the layout sizer.
    virtual JPPanelHeader* AddSubHeader(const String& title, bool expanded,
                                        const wxBitmap& bitmap = wxNullBitmap, wxSizer* sizer = nullptr);
    virtual bool IsOpen() const { return m_bOpen; }
    /// The new state; showing or hiding is the caller's.
    virtual bool ToggleUI() { return m_bOpen = !m_bOpen; }
    virtual bool SubGroupHasBorder() const { return false; }

    virtual wxSizer* GetLayoutSizer() { return GetSizer(); }
    /// The outermost of the containers that lie in each other.
    wxWindow* GetControlContainer() override;
    virtual void FitSize() {}
    virtual void DisplayStaticIcons() {}
    /// After controls were shown or hidden.
    void DynamicLayout();
    /// Scrolls the window so that this container and its header show.
    virtual void SetUIVisible(wxWindow* scrolled);
    static void SetSameWidth(wxSizer* a, wxSizer* b, wxSizer* c = nullptr);
    static void SetSameHeight(wxSizer* a, wxSizer* b);

protected:
    /// Also what no control shows here. A reason that is no setting is its own value.
    bool Describe(const String& key, String& name, String& value) override;
    /// A click on the container itself, or on a sub-header, which is then the event's object.
    virtual void OnLButtonUp(wxMouseEvent& event) { event.Skip(); }
    virtual void OnShowDropDown(wxCommandEvent& /*event*/) {}
    virtual void OnDocumentSizeEvent(wxCommandEvent& event);

    long m_sessionId = 0;

private:
    /// Not in a sub-group, which is asked by itself.
    JPUIBase* FindOwnControl(const String& key);
    void TellPreferredPrinter(JPUIBase* control);
    bool AskForResetSolution(const String& key, int job, KeyValues& solution);
    void CreateSameAsPageSizeConstraintForDocumentSizeOption(const Strings& keys, bool before);

    JPPanelHeader* m_pSubHeader = nullptr;
    bool m_bOpen = true;
    bool m_bUIInit = false;
};
