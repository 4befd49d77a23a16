// The base of every modal setting dialog. Its controls write to the model as the user changes them. OK checks
// them and shows what has changed in the main window; any other end gives the jobs back as they were.
//
// A derived dialog's constructor makes its controls as children of the dialog and lists them (Add), calls
// SetContents, then SetUISettings, UpdateUIs and AdjustPosition.
#pragma once

#include "JPUIContainer.h"
#include "UIDlgContainer.h"
#include "jp/jobproperties/jpmanager/rules/TurnedSetting.h"

class JPDlgContainer : public UIDlgContainer
{
public:
    JPDlgContainer(long session, wxWindow* parent, const String& title,
                   const wxPoint& pos = wxDefaultPosition, const wxSize& size = wxDefaultSize,
                   long style = wxDEFAULT_DIALOG_STYLE);

    long GetSessionId() const { return m_sessionId; }
    JPUISession& Session() const;
    QZControlInfo& Model() const;
    /// What SetContainer is given must be a JPUIContainer.
    JPUIContainer& Container() const;
    /// The setting dialog that a window lies in, or null.
    static JPDlgContainer* Of(wxWindow* window);

    JPUIBase* GetUIBaseFromUIId(int id) override;
    JPUIBase* GetUIBaseFromKeyword(const String& key, int n = 0) override;
    /// Which of several controls for one keyword belong together with this one.
    virtual int GetUIGroupNum(JPUIBase* /*control*/) { return 0; }

    /// Centers a dialog without a position; keeps any other on the screen.
    void AdjustPosition();
    virtual void SetUISettings();
    virtual void UpdateUIs();
    virtual bool SetControlFromUI(int id);
    virtual bool ValidateSettings();
    bool OnUIEvents(int id) override;
    bool OnDialogClose(int code) override;

    virtual void RestoreLocks() {}

    // ---- For dialogs that edit a list of settings, not the model (JPDlgContainer_Lists.cpp)
    virtual int DisplayStringToOptionKey(const String& keyword, const String& display, String& key);
    virtual int OptionKeyToDisplayString(const String& keyword, const String& key, String& display);
    /// Appends what the control shows; a page-size control gives two pairs.
    void SetSettingsFromUI(KeyValues& settings, JPUIBase* control);
    void SetUIFromSettings(const KeyValues& settings, JPUIBase* control);

    // ---- Paper catalog and size names (JPDlgContainer_Catalog.cpp). `control` is the one that asks.
    /// False when the entry differs from disabled controls; `conflicts` gets their (keyword, name). An `id`
    /// holds over the name.
    bool CanPaperCatalogPopulated(const String& name, KeyValues& conflicts, int group, const String& id = {});
    virtual void PopulatePaperCatalog(const String& name, JPUIBase* control);
    virtual void PopulateFamilyPaperCatalog(const String& name, const String& family, JPUIBase* control);
    virtual int PopulateSizeId(const String& sizeName, const String& family, JPUIBase* control);
    virtual int SelectSizeId(const String& sizeName, JPUIBase* control);
    virtual int GetSelectedSizeId(String& sizeName, JPUIBase* control);
    virtual int UpdateSizeId();
    virtual void EnablePCControls(JPUIBase* control);
    virtual void EnableDisablePCControls(JPUIBase* control);

protected:
    UIBase_X* CreateButtonContainer(int id, const String& label) override;

    const long m_sessionId;
    /// What Cancel gives back.
    JobSnapshot m_before;
    const TurnedSetting m_turnedBefore;

private:
    void ShowSettings(const KeyValues& settings, JPUIBase* asking);
    String GetDisplayTextOfValue(JPUIBase& control, const String& value);
    void SelectText(JPUIBase& control, const String& text, const String& value);
    bool DiffersFromCatalogEntry(JPUIBase& control, const KeyValue& wanted, const KeyValues& entry);

    const wxPoint m_askedPosition;
};
