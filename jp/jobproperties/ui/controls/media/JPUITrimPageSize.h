// The page size of a job that is trimmed on three sides. It is enabled exactly while the trimmer, and nothing
// else, holds the ordinary control disabled, and can offer only what the trimmer takes, after entries that
// open the catalog and the custom size dialog. A text below it names the medium of the catalog.
#pragma once

#include "JPUIPageSize.h"

class JPUITrimPageSize : public JPUIPageSize
{
public:
    /// Beside those of UIFlag.
    enum : int { kOfferCatalog = 0x1000, kOfferCustomSize = 0x2000 };

    JPUITrimPageSize(long session, wxWindow* parent, const String& keyword, bool limited, int flags);
    JPUITrimPageSize(long session, wxWindow* parent, const String& keyword, const String& label,
                     const Strings& options, bool limited, int flags);

    /// Without limits the list holds all sizes and nothing else. The setting stays as it is.
    void ReloadUI(bool limited);

    ControlKind GetUIType() const override { return ControlKind::ComboBox; }
    int GetOptionStartIndex() override { return m_nOptionStartIndex; }
    void EnableUI(bool enable) override;
    bool SetUIFromControl() override;
    int SetControlFromUI() override;
    void UpdateControlSetting() override;

private:
    void CreateUIs(const Strings& names, bool limited);
    void InitRanges(bool limited);
    SizeRanges GetCustomRanges() const;
    void FillList(const Strings& names, bool limited, bool withCommands);
    void UpdateMediumName();

    int m_nCatalogCommand = wxNOT_FOUND;
    int m_nCustomCommand = wxNOT_FOUND;
    int m_nOptionStartIndex = 0;
};
