// A driver's watermarks: the choice among them, the buttons that add, edit and delete one, and a preview.
// They are a sub-group where the printer has a stamping group of its own, and else the whole page.
#pragma once

#include "jp/jobproperties/frame/groups/JPGroupPanel.h"
#include "jp/jobproperties/frame/subgroups/JPFeatureControls.h"

class JPWMPreview;
class QZWatermark;

class JPStampingControls : public JPFeatureControls
{
public:
    /// Empty, for a page.
    JPStampingControls(long session, wxWindow* parent, const KeyValue& group);
    JPStampingControls(long session, wxWindow* parent, const KeyValue& subGroup, const Strings& keys);

    void AddControls(const Strings& keys) override;
    void UpdateUI(UIBase_X* changed, bool byUser) override;
    void UpdateUIFromControl(const String& key, wxWindow* source) override;

private:
    void ApplyRules(JPUIBase& control) override;
    bool StandsForAll(const String& key) const override;

    wxSizer* CreateWatermarkButtons();
    wxSizer* CreateOptions(const Strings& keys);
    /// The number of the job's watermark; 0 for none.
    int GetWatermarkSelection() const;
    void UpdateWatermarkUIs();

    void AddWatermark();
    void EditWatermark();
    void DeleteWatermark();
    /// False when the user cancels.
    bool RunEditor(QZWatermark& watermark, const String& title);
    void ShowChangedList();

    JPUIBase* m_pList = nullptr;
    wxButton* m_pEdit = nullptr;
    wxButton* m_pNew = nullptr;
    wxButton* m_pDelete = nullptr;
    JPWMPreview* m_pPreview = nullptr;
};

class JPStampingPanel : public JPGroupPanel
{
public:
    using JPGroupPanel::JPGroupPanel;

private:
    JPGroupControlBase* CreateControlUI() override;
};
