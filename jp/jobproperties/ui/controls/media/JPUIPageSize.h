// The page size or print size. One entry stands for the custom size and reads as that size, which a button
// lets the user type. Custom sizes are "width height" in points.
#pragma once

#include "JPUIMediaComboBox.h"

class JPUIPageSize : public JPUIMediaComboBox
{
public:
    /// With UIFlag::NoWidget there is no button and no text either.
    JPUIPageSize(long session, wxWindow* parent, const String& keyword, int flags);
    JPUIPageSize(long session, wxWindow* parent, const String& keyword, const String& label,
                 const Strings& options, int flags);

    ControlKind GetUIType() const override { return ControlKind::PageSize; }
    void ShowButton(bool show);
    /// The size of the document, which there is where the server can print at that size.
    void ShowText(bool show);

    bool SetUIFromControl() override;
    bool SetUISetting(const wxString& key) override;
    void SetOptions(const Strings& options, bool resize) override;
    bool DisplayStringToOptionKey(const String& display, String& key) override;
    /// For the custom option `display` may bring a size in place of the model's. While the control is
    /// updating, the custom entry takes it on.
    bool OptionKeyToDisplayString(const String& key, String& display) override;
    bool IsSettingChanged(const String& value) override;
    int SetControlSetting(const String& value) override;
    void UpdateControlSetting() override;
    void WriteBeside() override;

    String GetCustomSizeText() const override;
    /// For an entry of mixed media: what the custom entry stands for until the user types another size.
    void OfferCustomSize(const String& size);

protected:
    virtual CustomSizeOf GetSubject() const { return CustomSizeOf::Paper; }
    virtual String GetCustomSettingFromControlInfo() const;
    virtual void SetCustomSettingToControlInfo(const String& size);
    virtual void UpdateJPUIConfig(const String& size);
    /// Has the container write what the control shows.
    virtual void ReportCustomSize() { SetParentEvent(wxEVT_TEXT); }

    String GetCustomSizeOptionKey() const;
    /// After the entries were replaced.
    void FindCustomEntry();
    bool IsCustomEntrySelected();
    /// The custom entry, which is added if need be, stands for this size and is selected.
    void UpdateCustomPageSize(const String& size);
    /// Lets the user type a size, and makes it the setting. False when that is cancelled.
    bool EditCustomSize();

private:
    void InitUI(int flags);
    /// Without the entry for values that differ.
    int CountSizes() const;
    String GetCustomSizeName(const String& size) const;
    void SetTextControlLabel();

    /// (name, size): what a Z-fold allows in place of a size of the user's own.
    KeyValues m_customSizeMap;
    int m_nCustomEntry = wxNOT_FOUND;
    String m_strCustomSize;
    wxStaticText* m_pDocumentSize = nullptr;
};
