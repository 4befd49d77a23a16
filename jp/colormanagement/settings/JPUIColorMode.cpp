#include "JPUIColorMode.h"

#include "jp/core/Lists.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ConstraintsSuspended.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/controls/JPUICheckBox.h"
#include "jp/jobproperties/ui/controls/lists/JPUIComboBox.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"
#include "jp/jobproperties/ui/framework/UIContainer_X.h"

#include <wx/radiobut.h>
#include <wx/stattext.h>

namespace
{
constexpr wchar_t kMoreThanCMYK[] = L"CMYKPLUS";
constexpr wchar_t kGrayscale[] = L"Grayscale";
constexpr int kIndent = 20;

struct SettingOfMode {
    const wchar_t* key;
    const wchar_t* mode;
};
constexpr SettingOfMode kSettings[] = {
    {Key::QZProcessNColorants, kMoreThanCMYK},
    {Key::QZProcessColorantsSpotOnly, kMoreThanCMYK},
    {Key::QZUseGrayInk, kGrayscale},
};

bool IsMode(const String& option, const wchar_t* mode)
{
    return option.CompareNoCase(mode) == 0;
}

/// The null bitmap for a mode that nobody knows.
wxBitmap GetPicture(const String& mode, const String& printerDefault)
{
    constexpr int kPrinterDefaultIcon = 3050;
    if (IsMode(mode, L"CMYK") || IsMode(mode, kMoreThanCMYK))
        return SharedBitmaps::GetCommonBitmap(CommonBitmap::Cmyk);
    if (IsMode(mode, kGrayscale)) return SharedBitmaps::GetCommonBitmap(CommonBitmap::Grayscale);
    return mode.CompareNoCase(printerDefault) == 0 ? SharedBitmaps::LoadJPBitmap(kPrinterDefaultIcon)
                                                   : wxNullBitmap;
}
}  // namespace

JPUIColorMode::JPUIColorMode(long session, wxWindow* parent, const String& keyword, int flags)
    : JPUIRadioButton(session, parent, keyword, (flags & ~UIFlag::Icon) | UIFlag::NoWidget)
{
    // Each mode shows its picture where other controls have that of their value.
    const bool withPictures = (flags & UIFlag::Icon) && IsIconSupported();
    if (withPictures && GetLabelWindow())
        GetLabelWindow()->GetContainingSizer()->Prepend(GetIconColumnWidth(), 0);
    Strings modes;
    GetPrinter().GetControlOptionKeys(keyword, modes);
    auto* column = new wxBoxSizer(wxVERTICAL);
    for (const String& mode : modes)
        AddMode(mode, withPictures, *column);
    AddSizer(column);
}

bool JPUIColorMode::IsOffered(const String& mode) const
{
    if (!Session().IsCMYKPLUSSupported()) return true;
    int colorSets = 0;
    if (IsMode(mode, kMoreThanCMYK))
        return Model().m_bBidi && Model().GetControlOptionCount(Key::QZProcessNColorants, colorSets) == kOk &&
               colorSets > 0;
    return GetPicture(mode, GetPrinter().GetPrinterDefaultOption(m_strKey)).IsOk();
}

void JPUIColorMode::AddMode(const String& mode, bool withPicture, wxSizer& column)
{
    String name;
    OptionKeyToDisplayString(mode, name);
    wxRadioButton* radio = CreateRadios({name}).front();
    if (!IsOffered(mode)) {
        // A job can have the mode all the same, and then none of the others shows as chosen.
        radio->Hide();
        return;
    }

    auto* row = new wxBoxSizer(wxHORIZONTAL);
    const int indent = withPicture ? GetIconColumnWidth() : 0;
    if (withPicture) {
        const wxBitmap picture = GetPicture(mode, GetPrinter().GetPrinterDefaultOption(m_strKey));
        auto* place = new wxBoxSizer(wxHORIZONTAL);
        place->SetMinSize(indent, 0);
        if (picture.IsOk()) {
            place->Add(CreatePicture(radio, picture));
            // A single mode is nothing to choose.
            int modes = 0;
            radio->Show(GetPrinter().GetControlOptionCount(m_strKey, modes) != kOk || modes > 1);
        }
        row->Add(place);
    }
    row->Add(radio, 0, wxALIGN_CENTER_VERTICAL);
    column.Add(row, 0, wxBOTTOM, Spacing::Tight);
    m_modes.push_back({mode, new wxBoxSizer(wxVERTICAL), radio});
    column.Add(m_modes.back().place, 0, wxLEFT, indent + kIndent);
}

JPUIColorMode::Mode* JPUIColorMode::FindMode(const wchar_t* option)
{
    const auto found = std::find_if(m_modes.begin(), m_modes.end(),
                                    [&](const Mode& mode) { return IsMode(mode.option, option); });
    return found == m_modes.end() ? nullptr : &*found;
}

void JPUIColorMode::CreateAndAddCtrlsFromKeys(const Strings& keys)
{
    UIContainer_X* container = GetUIContainer();
    if (!container || !Session().IsCMYKPLUSSupported()) return;
    for (const auto& [key, option] : kSettings) {
        Mode* mode = FindMode(option);
        // A printer with further colors has no gray ink.
        const bool replaced = IsMode(option, kGrayscale) && FindMode(kMoreThanCMYK);
        if (!mode || replaced || !Has(keys, key)) continue;

        JPUIBase* control = nullptr;
        if (String(key) == Key::QZProcessNColorants)
            control = new JPUIComboBox(m_sessionId, this, key, UIFlag::NoLabel);
        else
            control = new JPUICheckBox(m_sessionId, this, key, UIFlag::CheckRow & ~UIFlag::Icon);
        control->MoveAfterInTabOrder(std::exchange(mode->last, control));
        mode->place->Add(control, 0, wxBOTTOM, Spacing::Related);
        container->AddUIBase(control, IsInDialog());
    }
    InvalidateBestSize();
}

// ---------------------------------------------------------------------- The expert settings

Strings JPUIColorMode::GetExpertKeys() const
{
    Strings keys;
    Model().GetHuevantExpertKeys(keys, false);
    return keys;
}

int JPUIColorMode::SetControlSetting(const String& value)
{
    const ConstraintsSuspended suspended(Model(), GetExpertKeys());
    return JPUIRadioButton::SetControlSetting(value);
}

void JPUIColorMode::UpdateControlLocked(const String& key, bool locked)
{
    if (key != m_strKey || Session().IsCMYKPLUSSupported()) return;
    for (const String& expertKey : GetExpertKeys()) {
        Model().SetControlLocked(expertKey, locked);
        Session().UpdateUIFromControl(expertKey);
    }
}

void JPUIColorMode::UpdateControlShowHide(const String& key, bool shown)
{
    if (key != m_strKey || Session().IsCMYKPLUSSupported()) return;
    for (const String& expertKey : GetExpertKeys()) {
        Model().SetControlShowHide(expertKey, shown);
        Session().UpdateUIFromControl(expertKey);
    }
}
