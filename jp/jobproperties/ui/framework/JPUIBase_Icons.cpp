// The picture of the chosen option, the lock icon and the show/hide icon.
#include "JPUIBase.h"
#include "SharedBitmaps.h"
#include "jp/core/Lists.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/widgets/buttons/CNBitmapButtonBase.h"
#include "jp/jobproperties/ui/widgets/displays/CNStaticBitmap.h"

namespace
{
/// What the customization tool can neither lock nor hide.
constexpr const wchar_t* kNotCustomizable[] = {
    // Pads
    Key::QZNumberOfPads, Key::QZOffsetPad, Key::QZPadBackCoverSize, Key::QZPadBackCoverTray, Key::QZPadCover,
    Key::QZPadPrinting, Key::QZPCPadCover, Key::QZSheetsInPad,
    // Creases
    Key::QZCrease, Key::QZCreasePos1, Key::QZCreasePos2, Key::QZCreasePos3, Key::QZCreasePos4,
    Key::QZCreaseType, Key::QZCreaseUnit,
    // Cover page and offset
    Key::QZCoverPagePaperCatalog, Key::QZPrintCover, Key::QZOffsetBoundary, Key::QZOffsetFreq,
    Key::QZOffsetWithinJob,
    // Specialty colors
    Key::QZColorant1Area, Key::QZColorant1Graphic, Key::QZColorant1Image, Key::QZColorant1Pass,
    Key::QZColorant1PrintOrder, Key::QZColorant1Spot, Key::QZColorant1Text, Key::QZColorant1_LimitCoverage,
    Key::QZColorant1_RangeType, Key::QZColorant1_RangeValue, Key::QZColorant_NoTonerLimit,
    Key::QZColorant2Area, Key::QZColorant2Graphic, Key::QZColorant2Image, Key::QZColorant2Pass,
    Key::QZColorant2Spot, Key::QZColorant2Text, Key::QZColorantQual,
    // Clear coat and clear ink
    Key::QZClearCoat, Key::QZClearCoatFormName, Key::QZClearCoatTessel, Key::QZClearCoatPass,
    Key::QZGraphicClearCoat, Key::QZImageClearCoat, Key::QZSpotColorClearCoat, Key::QZTextClearCoat,
    Key::QZClearDryInk_GlossReduction, Key::QZClearDryInk_LimitCoverage, Key::QZClearDryInk_PrintClearOnly,
    Key::QZClearDryInk_RangeType, Key::QZClearDryInk_RangeValue};
/// Likewise on a printer with more than four colorants.
constexpr const wchar_t* kColorantKeys[] = {Key::QZColorMode, Key::QZProcessNColorants,
                                            Key::QZProcessColorantsSpotOnly};
/// Likewise where slip sheets have a sub-group of their own.
constexpr const wchar_t* kSlipSheetKeys[] = {Key::QZSlipsheet, Key::QZSlipSheetBoundary, Key::QZSlipSheetFreq,
                                             Key::QZSlipSheetPaperCatalog};

/// The parts of the layout group, for JPUISession::EnableBookletUI.
enum LayoutPart { kNormalLayout, kGangUpLayout, kBookletLayout };

// The comparison ignores case. The length of the array is deduced, so a list can grow without a
// count to keep in step.
template <size_t N>
bool IsAmong(const String& key, const wchar_t* const (&keys)[N])
{
    return std::any_of(keys, keys + N,
                       [&key](const wchar_t* listed) { return key.CompareNoCase(listed) == 0; });
}

// Holds if the model has the slip sheet control and files its paper under FPFinishing and
// FPSlipSheet. A negative result means that the lookup failed, so the keys are not looked at then.
bool HasSlipSheetSubGroup(const QZControlInfo& model)
{
    KeyValue group;
    KeyValue subGroup;
    return model.FindQZControlFromKeyword(Key::QZSlipsheet) &&
           model.GetControlGroupSubGroup(Key::QZSlipSheetPaperCatalog, group, subGroup) >= 0 &&
           group.key.CompareNoCase(L"FPFinishing") == 0 && subGroup.key.CompareNoCase(L"FPSlipSheet") == 0;
}

// Shows one of the two states of an icon. bitmapOf gives the picture for a state, plain and under
// the mouse; GetLockedBitmap and GetShowHideBitmap have the form for it.
void ShowState(CNBitmapCheckBox& icon, bool checked, const wxBitmap& (*bitmapOf)(bool, bool),
               const String& name, const wchar_t* englishTip)
{
    // The localized tip doubles as the record of the state on show. The two states of an icon
    // therefore need different texts, or a change between them would not be drawn.
    const wxString tip = UILanguageManager::Localize(englishTip);
    // Every change in the window comes by here.
    if (icon.GetToolTipText() == tip) return;
    icon.SetChecked(checked);
    icon.SetBitmapLabel(bitmapOf(checked, false));
    icon.SetHoverBitmap(bitmapOf(checked, true));
    icon.SetToolTip(tip);
    // For a control named Copies with a locked value, the accessible name is "Copies: This value
    // is locked."
    accessibility::SetName(&icon, name.empty() ? tip : name + UILanguageManager::Localize(L": ") + tip);
}
}  // namespace

bool JPUIBase::IsIconSupported() const
{
    return !IsSimpleUI() && Session().GetUIConfig().m_bShowIcons;
}

// The UI manager can rule out locks altogether. Where document settings are preserved, everything
// but a drop-down has the icon. Elsewhere locks must be savable, and NumCopies, QZImposeTemplate
// and the image shift unit have no icon. The unit's key may be empty, and is then not compared.
bool JPUIBase::IsLockUINeeded() const
{
    const JPUISession& session = Session();
    if (!session.GetUIManager().AllowsLockControls()) return false;
    if (session.GetUiType().preservesDocumentSettings) return !HasUIFlag(UIFlag::DropDown);
    if (!session.GetUiType().savesLocks) return false;
    const String unitKey = Model().GetImageShiftUnitKey();
    return !HasKey(Key::NumCopies) && !HasKey(Key::QZImposeTemplate) && (unitKey.empty() || !HasKey(unitKey));
}

// Can be true only in the customization tool. The first list counts whatever the printer; the
// colorant keys count only if the model has QZProcessNColorants, the slip sheet keys only if
// HasSlipSheetSubGroup holds.
bool JPUIBase::IsDMTUnSupported() const
{
    if (!Session().GetUiType().customization) return false;
    return IsAmong(m_strKey, kNotCustomizable) ||
           (IsAmong(m_strKey, kColorantKeys) && Model().FindQZControlFromKeyword(Key::QZProcessNColorants)) ||
           (IsAmong(m_strKey, kSlipSheetKeys) && HasSlipSheetSubGroup(Model()));
}

// Outside the printing driver the model is not asked and the answer is false, so DisplayLockedIcon
// disables a locked control for the driver's user alone.
bool JPUIBase::IsLockedForUser() const
{
    bool locked = false;
    if (Session().GetUiType().printingDriver) Model().GetControlLocked(m_strKey, locked);
    return locked;
}

wxSize JPUIBase::GetControlIconSize()
{
    return SharedBitmaps::GetControlBitmapSize() + wxSize(2, 2);
}

// Has to match CreateIconUI, which reserves the icon's width and the same distance to its right.
int JPUIBase::GetIconColumnWidth()
{
    return GetControlIconSize().x + Spacing::Related;
}

const wxBitmap& JPUIBase::GetLockedBitmap(bool locked, bool hover)
{
    return locked ? SharedBitmaps::GetLockedBitmap(hover) : SharedBitmaps::GetUnlockedBitmap(hover);
}

const wxBitmap& JPUIBase::GetShowHideBitmap(bool shown, bool hover)
{
    return shown ? SharedBitmaps::GetShowBitmap(hover) : SharedBitmaps::GetHideBitmap(hover);
}

const wxBitmap& JPUIBase::GetArrowBitmap(Arrow direction, bool highlighted)
{
    // The return type is spelled out because the lambda would otherwise return a copy, and the
    // reference handed on would dangle.
    const auto pick = [highlighted](CommonBitmap normal, CommonBitmap selected) -> const wxBitmap& {
        return SharedBitmaps::GetCommonBitmap(highlighted ? selected : normal);
    };
    switch (direction) {
        case Arrow::Left:
            return pick(CommonBitmap::ArrowLeft, CommonBitmap::ArrowLeftSelected);
        case Arrow::Right:
            return pick(CommonBitmap::ArrowRight, CommonBitmap::ArrowRightSelected);
        case Arrow::Down:
            return pick(CommonBitmap::ArrowDown, CommonBitmap::ArrowDownSelected);
        default:
            return pick(CommonBitmap::ArrowUp, CommonBitmap::ArrowUpSelected);
    }
}

// Most settings have no picture. The place is kept for all, so that the labels of a column line up, and a
// window is made for the first picture.
void JPUIBase::CreateIconUI()
{
    m_pIconPlace = new wxBoxSizer(wxHORIZONTAL);
    bool hasIcon = false;
    Model().ControlHasIcon(m_strKey, hasIcon);
    // The width is reserved in any case, but the height only if the setting has an icon, so that
    // other rows do not grow taller.
    m_pIconPlace->Add(GetControlIconSize().x, hasIcon ? GetControlIconSize().y : 0);
    const bool centerd = HasUIFlag(UIFlag::PlainLabel | UIFlag::LabelInLine);
    GetSizer()->Add(m_pIconPlace, 0, centerd ? wxRIGHT | wxALIGN_CENTER_VERTICAL : wxRIGHT, Spacing::Related);
}

// Deleting a sizer does not delete the windows in it, so the picture is destroyed separately, and
// first. With both pointers null, DisplayUIIcon does nothing from then on and a second call here
// returns at once.
void JPUIBase::HideIcon()
{
    if (!m_pIconPlace) return;
    if (m_pIcon) std::exchange(m_pIcon, nullptr)->Destroy();
    GetSizer()->Remove(std::exchange(m_pIconPlace, nullptr));
    InvalidateBestSize();
}

void JPUIBase::DisplayIcons()
{
    DisplayUIIcon();
    DisplayLockedIcon();
    DisplayShowHideIcon();
}

void JPUIBase::DisplayUIIcon()
{
    if (!m_pIconPlace || ForceSkipIconImageRendering()) return;
    const wxBitmap bitmap = GetUIIconBitmap();
    // Once the window exists, the same bitmap needs no work; before that, an invalid bitmap means
    // that there is still nothing to show. IsSameAs compares the shared data, not the pixels.
    if (m_pIcon ? bitmap.IsSameAs(m_pIcon->GetBitmap()) : !bitmap.IsOk()) return;
    if (m_pIcon) {
        m_pIcon->SetBitmap(bitmap);
    } else {
        m_pIcon = new CNStaticBitmap(this, wxID_ANY, bitmap, wxDefaultPosition, GetControlIconSize());
        accessibility::SetName(m_pIcon, GetNewUIName());
        // Drops the spacer that CreateIconUI put in, or the place would be taken twice.
        m_pIconPlace->Clear();
        m_pIconPlace->Add(m_pIcon);
    }
    // No layout runs here, so the window is put by hand where the sizer has its place.
    m_pIcon->SetSize(wxRect(m_pIconPlace->GetPosition(), GetControlIconSize()));
}

CNBitmapCheckBox* JPUIBase::CreateLockedUI()
{
    if (!m_pLockIcon) m_pLockIcon = new CNBitmapCheckBox(this, wxID_ANY, GetLockedBitmap(false, false));
    return m_pLockIcon;
}

CNBitmapCheckBox* JPUIBase::CreateShowHideUI()
{
    if (!m_pShowHideIcon)
        m_pShowHideIcon = new CNBitmapCheckBox(this, wxID_ANY, GetShowHideBitmap(true, false));
    return m_pShowHideIcon;
}

void JPUIBase::AddLockIcons(wxSizer* row)
{
    // This governs both icons: where no lock is needed, the show/hide icon is left out too.
    if (!IsLockUINeeded() || IsDMTUnSupported()) return;
    const int flags = wxALIGN_CENTER_VERTICAL | wxLEFT;
    row->Add(CreateLockedUI(), 0, flags, 2 * Spacing::Tight);
    if (Session().GetUiType().customization) row->Add(CreateShowHideUI(), 0, flags, Spacing::Tight);
}

bool JPUIBase::IsLockedUI(const wxObject* object) const
{
    // The null test matters: an event without an object would otherwise match an icon that was not
    // made.
    return m_pLockIcon && object == m_pLockIcon;
}

bool JPUIBase::IsShowHideUI(const wxObject* object) const
{
    return m_pShowHideIcon && object == m_pShowHideIcon;
}

void JPUIBase::DisplayLockedIcon()
{
    // Comes before the test for the icon, so that a locked control is disabled even where no icon
    // stands beside it.
    if (IsLockedForUser()) Disable();
    if (!m_pLockIcon || IsDMTUnSupported()) return;
    const bool locked = GetControlLocked();
    const wchar_t* tip =
        locked ? Localizable(L"This value is locked.") : Localizable(L"This value is unlocked.");
    if (Session().GetUiType().preservesDocumentSettings)
        tip = locked ? Localizable(L"This value is set.") : Localizable(L"This value is not set.");
    ShowState(*m_pLockIcon, locked, GetLockedBitmap, GetNewUIName(), tip);
}

void JPUIBase::DisplayShowHideIcon()
{
    if (!Session().GetUiType().customization || IsDMTUnSupported()) return;
    const bool shown = GetControlShowHide();
    // The widgets of a hidden setting are disabled even if the control has no show/hide icon.
    if (HasMainWidget()) {
        EnableWidgets(shown);
        UpdateUIShowHide();
    }
    if (!m_pShowHideIcon) return;
    ShowState(*m_pShowHideIcon, shown, GetShowHideBitmap, GetNewUIName(),
              shown ? Localizable(L"This value will be shown to the user in driver.")
                    : Localizable(L"This value will be hidden from the user in driver."));

    // The OK button of the window is off while all controls are hidden. Within a dialog the button
    // is left alone.
    wxWindow* ok = IsInDialog() ? nullptr : wxGetTopLevelParent(this)->FindWindow(wxID_OK);
    if (ok) ok->Enable(!Model().IsAllControlsHidden());
}

// Handles the two icons and the button of the pad cover. The test for an empty key keeps a control
// without a keyword from matching an empty pad cover key. Other buttons are passed on to further
// handlers.
void JPUIBase::OnButton(wxCommandEvent& event)
{
    if (IsLockedUI(event.GetEventObject()))
        OnLockClicked(event);
    else if (IsShowHideUI(event.GetEventObject()))
        OnShowHideClicked(event);
    else if (!m_strKey.empty() && m_strKey == Model().GetPadCoverKey())
        Session().EditPadBackCoverMedia(GetParent());
    else
        event.Skip();
}

// In the simple UI the control stands in a pop-up, which closes on these two.
void JPUIBase::OnLockClicked(wxCommandEvent& event)
{
    const bool locked = GetControlLocked();
    if (locked) FocusMainWidget();
    // The result is not looked at. DisplayLockedIcon asks GetControlLocked again, so the icon
    // shows the state that holds even if the change was refused.
    SetControlLocked(!locked);
    DisplayLockedIcon();
    event.Skip(IsSimpleUI());
}

void JPUIBase::OnShowHideClicked(wxCommandEvent& event)
{
    const bool shown = GetControlShowHide();
    // Asked before anything is changed, so that a No leaves the setting and its icon as they were.
    if (!ConfirmBookletDependence(shown)) return;
    SetControlShowHide(!shown);
    DisplayShowHideIcon();
    // The focus comes last, because DisplayShowHideIcon has just enabled the widgets and a
    // disabled one cannot take it.
    if (!shown) FocusMainWidget();
    event.Skip(IsSimpleUI());
}

// A driver's user cannot make a booklet without some settings.
bool JPUIBase::ConfirmBookletDependence(bool hiding)
{
    Strings keys;
    Session().GetBookletDependantKeys(keys);
    const String booklet = Model().GetSetting(Key::QZRIPBooklet);
    // Nothing is asked or changed unless the setting is one of those keys and the booklet is set
    // to kFalse.
    if (!Has(keys, m_strKey) || booklet != kFalse) return true;

    if (hiding &&
        !AskYesNo(this,
                  UILanguageManager::Localize(L"Hiding this control will not allow users to create/edit "
                                              L"Booklet workflow, Do you wish to proceed with this action?"),
                  UILanguageManager::Localize(L"Warning")))
        return false;
    // The normal layout is enabled either way. Gang-up and booklet follow the setting: hiding it
    // turns them off and locks QZRIPBooklet, showing it turns them on and unlocks QZRIPBooklet.
    Session().EnableBookletUI(true, kNormalLayout);
    Session().EnableBookletUI(!hiding, kGangUpLayout);
    Session().EnableBookletUI(!hiding, kBookletLayout);
    Model().SetControlLocked(Key::QZRIPBooklet, hiding);
    return true;
}

// A radio button that gets the focus from code may get chosen.
void JPUIBase::FocusMainWidget()
{
    if (HasMainWidget() && !HasRadioControl()) GetUIHandle()->SetFocus();
}
