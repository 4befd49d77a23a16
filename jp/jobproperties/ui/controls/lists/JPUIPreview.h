// Which master of the server a job of variable data is printed on. One button shows the master's pages; in a
// driver that is connected, another asks the server which masters it has now.
#pragma once

#include "JPUIComboBox.h"

class JPUIPreview : public JPUIComboBox
{
public:
    JPUIPreview(long session, wxWindow* parent, const String& keyword, int flags);

    ControlKind GetUIType() const override { return ControlKind::Preview; }
    bool SetUIFromControl() override;
    void EnableUI(bool enable) override;
    void UpdateButton() override;
    void UpdateUIShowHide() override { UpdateButton(); }
    void SetOptions(const Strings& options, bool resize) override;

private:
    void AddButtons();
    /// The description may list more masters than the server has room for.
    void BlockSurplusMasters();
    void PreviewMaster();
    void UpdateMasters();

    // Either may be null.
    wxButton* m_pPreviewButton = nullptr;
    wxButton* m_pUpdateButton = nullptr;
};
