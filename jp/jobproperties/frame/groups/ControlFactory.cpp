/*
 * Turns a control type and its keyword into a new control. Both entry points switch on the type;
 * where that does not settle the class, a helper looks at the keyword, the session's
 * configuration, the form of the ink or the group of the area. Some controls get the flags of the
 * request and others fixed ones, so a change of the caller's flags does not show everywhere. Null
 * is an ordinary answer: the type is not in that switch, the helper does not take the keyword, or
 * the control is already there. SizeName is in both switches, and the generic one takes it only in
 * the simple UI.
 */
#include "ControlFactory.h"

#include "JPGroupControlBase.h"
#include "jp/colormanagement/settings/JPUIColorMode.h"
#include "jp/colormanagement/settings/JPUIOutputProfile.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/rules/Inks.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/mappings/pagedevice/PageDeviceControls.h"
#include "jp/jobproperties/mappings/variabledata/EnhancedTJControl.h"
#include "jp/jobproperties/ui/controls/JPUICheckBox.h"
#include "jp/jobproperties/ui/controls/JPUIThreeSideTrim.h"
#include "jp/jobproperties/ui/controls/coating/ClearDryInkUI.h"
#include "jp/jobproperties/ui/controls/coating/JPClearCoatRadio.h"
#include "jp/jobproperties/ui/controls/layout/JPUINUp.h"
#include "jp/jobproperties/ui/controls/layout/JPUIScale.h"
#include "jp/jobproperties/ui/controls/lists/JPUIComboBoxWithTextCtl.h"
#include "jp/jobproperties/ui/controls/lists/JPUIListBox.h"
#include "jp/jobproperties/ui/controls/lists/JPUIMailBoxNum.h"
#include "jp/jobproperties/ui/controls/lists/JPUIPreview.h"
#include "jp/jobproperties/ui/controls/media/JPUIDocumentSize.h"
#include "jp/jobproperties/ui/controls/media/JPUIPaperCatalog.h"
#include "jp/jobproperties/ui/controls/media/JPUISizeName.h"
#include "jp/jobproperties/ui/controls/numbers/JPUIMargin.h"
#include "jp/jobproperties/ui/controls/numbers/JPUISpinCtrl.h"
#include "jp/jobproperties/ui/controls/radios/JPUIRadioButtonWithButton.h"
#include "jp/jobproperties/ui/controls/ranges/EnhanceImagePageRangeControl.h"
#include "jp/jobproperties/ui/controls/ranges/JPUIPageRange.h"
#include "jp/jobproperties/ui/controls/texts/JPDocumentServerPwdTextCtrl.h"
#include "jp/jobproperties/ui/controls/texts/JPMakeReadyEditTextControl.h"
#include "jp/jobproperties/ui/controls/texts/JPUIDateTime.h"

namespace
{
bool IsSimpleUI(const ControlRequest& request)
{
    return request.area.Session().GetUIConfig().m_bSimpleUI;
}

// Goes by the group that the area stands for, not by the keyword, so one keyword can get different
// flags on different pages.
bool IsInBannerPage(const ControlRequest& request)
{
    return request.area.Model().IsBannerPageSubGroup(request.area.GetGroup().key);
}

/// The simple UI has a list that is always open in place of the drop-down.
template <typename DropDown>
JPUIBase* CreateList(const ControlRequest& request)
{
    // In the simple UI neither `DropDown` nor `flags` has an effect: a note list and an output
    // profile both become a plain JPUIListBox, a row with an indent.
    const auto& [area, parent, key, type, flags] = request;
    JPUIBase* list = nullptr;
    if (IsSimpleUI(request))
        list = new JPUIListBox(area.GetSessionId(), parent, key, UIFlag::Row | UIFlag::Indent);
    else
        list = new DropDown(area.GetSessionId(), parent, key, flags);
    // Both settings follow the type and are made on either class, so the choice of UI does not
    // change them. SortedNoteComboBox, for example, gives false here and true below. OutputProfile
    // has no sorted variant of its own and is therefore named among the sorted types.
    list->SetIndexSetting(type == ControlType::IndexComboBox);
    list->SetResortItems(type == ControlType::SortedComboBox || type == ControlType::SortedNoteComboBox ||
                         type == ControlType::OutputProfile);
    return list;
}

// Note and Text both end here, so the keyword picks the class and the type plays no part. The two
// special fields are tested first; every other keyword falls through to the plain text field. All
// three get Row, whatever flags the request has.
JPUIBase* CreateText(const ControlRequest& request)
{
    const auto& [area, parent, key, type, flags] = request;
    const long session = area.GetSessionId();
    if (JPMakeReadyEditTextControl::IsMakeReadyKey(key))
        return new JPMakeReadyEditTextControl(session, parent, key, UIFlag::Row);
    if (key.CompareNoCase(Key::QZDSPassword) == 0)
        return new JPDocumentServerPwdTextCtrl(session, parent, key, UIFlag::Row);
    return new JPUIEditText(session, parent, key, UIFlag::Row);
}

JPUIBase* CreatePageSize(const ControlRequest& request)
{
    auto* size = new JPUIPageSize(request.area.GetSessionId(), request.parent, request.key, UIFlag::Row);
    size->ShowText(true);
    return size;
}

JPUIBase* CreateDocumentSize(const ControlRequest& request)
{
    return new JPUIDocumentSize(request.area.GetSessionId(), request.parent, request.key, UIFlag::Icon);
}

// Sorting is switched on here because this class does not pass through CreateList. There SizeName
// is not among the sorted types, so the list that the simple UI shows for it is not set to sort.
JPUIBase* CreateSizeName(const ControlRequest& request)
{
    auto* names = new JPUISizeName(request.area.GetSessionId(), request.parent, request.key, UIFlag::Row);
    names->SetResortItems(true);
    return names;
}

JPUIBase* CreateMediaSelection(const ControlRequest& request)
{
    const auto& [area, parent, key, type, flags] = request;
    // Two keywords are accepted, and any other gives null. The flags of the request count for the
    // cover on the banner page alone: with Icon it gets Icon there, but Row in another group, and
    // the slip sheet gets Row in both.
    const bool cover = key.CompareNoCase(Key::QZCoverPagePaperCatalog) == 0;
    if (!cover && key.CompareNoCase(Key::QZSlipSheetPaperCatalog) != 0) return nullptr;
    return new JPUIRadioButtonWithButton(area.GetSessionId(), parent, key,
                                         cover && IsInBannerPage(request) ? flags : UIFlag::Row,
                                         UILanguageManager::Localize1(L"Define"));
}

/// Clear coat with forms has a panel of its own for what belongs to it.
JPUIBase* CreateClearInk(const ControlRequest& request)
{
    // The form comes from the session's ink for this keyword, as the type is ClearDryInk in each
    // case. A List ink takes the same way as an ordinary combo box, and so becomes the open list
    // in the simple UI.
    switch (Ink(request.area.Session(), request.key).GetForm()) {
        case Ink::Form::List:
            return CreateList<JPUIComboBox>(request);
        case Ink::Form::Areas:
            return new ClearDryInkUI(request.area.GetSessionId(), request.parent, request.key, UIFlag::Row);
        default:
            return new JPClearCoatRadio(request.area.GetSessionId(), request.parent, request.key,
                                        UIFlag::Row);
    }
}

/// Its two keywords ask for it in turn, and get one control.
template <typename Scale>
JPUIBase* CreateScale(const ControlRequest& request)
{
    // A parent that keeps controls itself is asked first; the cast gives null for a plain window,
    // and then the area is asked. The second keyword gets null only if the control made for the
    // first has been listed there in the meantime. This function does not list it, so the caller
    // has to do that between the two requests, or there will be two controls.
    auto* container = dynamic_cast<UIContainer_X*>(request.parent);
    if ((container ? container : &request.area)->GetUIBaseFromKeyword(request.key, 0)) return nullptr;
    // The keywords are fixed, not taken from the request: whichever of the two asks first, the
    // control is made for the model's scale-to-fit keyword together with QZScale.
    return new Scale(request.area.GetSessionId(), request.parent, request.area.Model().GetScaleToFitKey(),
                     Key::QZScale);
}

JPUIBase* CreateMapping(const ControlRequest& request)
{
    // Two types share this function and the keyword alone decides, so a new mapping keyword needs
    // a line here even if its type is already in the switch. Without one it gets null.
    const auto& [area, parent, key, type, flags] = request;
    const long session = area.GetSessionId();
    if (key.CompareNoCase(Key::QZUseSPDMediaMapping) == 0)
        return new JPUISPDMediaMapping(session, parent, key);
    if (key.CompareNoCase(Key::QZUseSPDOutputMapping) == 0)
        return new JPUISPDOutputTray(session, parent, key);
    return key.CompareNoCase(Key::QZEnhancedTJ) == 0 ? new EnhancedTJControl(session, parent, key) : nullptr;
}
}  // namespace

// Null also stands for the types that CreateGroupControl knows, such as PaperCatalog or DateTime,
// so it is no sign of an error.
JPUIBase* CreateGenericControl(const ControlRequest& request)
{
    const auto& [area, parent, key, type, flags] = request;
    const long session = area.GetSessionId();
    switch (type) {
        case ControlType::ComboBox:
        case ControlType::IndexComboBox:
        case ControlType::SortedComboBox:
            return CreateList<JPUIComboBox>(request);
        case ControlType::NoteComboBox:
        case ControlType::SortedNoteComboBox:
            return CreateList<JPUIComboBoxWithTextCtl>(request);
        case ControlType::SizeName:
            // Outside the simple UI the answer is null, which leaves the type to
            // CreateGroupControl and its JPUISizeName. A caller that uses both functions must ask
            // this one first, or the simple UI would not get its open list.
            return IsSimpleUI(request) ? CreateList<JPUIComboBox>(request) : nullptr;
        case ControlType::PageSize:
            return CreatePageSize(request);
        case ControlType::DocumentSize:
            return CreateDocumentSize(request);
        case ControlType::RadioButtons:
            return new JPUIRadioButton(session, parent, key, UIFlag::Row);
        // NoWidget is added to the flags of the request and does not replace them, so the layout
        // that the caller chose stays in force on the banner page.
        case ControlType::RadioWithControls:
            // The banner page adds the buttons itself, each with its controls.
            return new JPUIRadioButton(session, parent, key,
                                       IsInBannerPage(request) ? flags | UIFlag::NoWidget : flags);
        case ControlType::Spin:
            return new JPUISpinCtrl(session, parent, key, flags);
        case ControlType::FloatSpin:
            return new JPUIFloatSpin(session, parent, key, UIFlag::Row);
        case ControlType::UnitSize:
            return new JPUIUnitSize(session, parent, key, flags, wxHORIZONTAL, L"Point");
        case ControlType::Note:
        case ControlType::Text:
            return CreateText(request);
        case ControlType::UserAuthName:
            return new JPUIEditText(session, parent, key, UIFlag::Row | UIFlag::SingleLine);
        case ControlType::ClearDryInk:
            return CreateClearInk(request);
        case ControlType::ScaleToFit:
            return CreateScale<JPUIScale>(request);
        case ControlType::Scale:
            return CreateScale<JPUIScale2>(request);
        case ControlType::PageDeviceMapping:
        case ControlType::EnhancedVariableData:
            return CreateMapping(request);
        case ControlType::NUp:
            return new JPUINUp(session, parent, key, UIFlag::Row);
        case ControlType::CheckBox: {
            // Only plain Row is exchanged for CheckRow, the row layout for check boxes. A
            // combination such as Row with Indent is not equal to Row and passes unchanged, as
            // does Icon. The three-side trim gets the same result as an ordinary box.
            const int boxFlags = flags == UIFlag::Row ? UIFlag::CheckRow : flags;
            if (key == Key::QZTrimmerCrossProcess)
                return new JPUIThreeSideTrim(session, parent, key, boxFlags);
            return new JPUICheckBox(session, parent, key, boxFlags);
        }
        default:
            return nullptr;
    }
}

// Has the types that CreateGenericControl leaves out, and SizeName for the full UI. The simple UI
// is not excluded here: a SizeName request gets JPUISizeName in either one.
JPUIBase* CreateGroupControl(const ControlRequest& request)
{
    const auto& [area, parent, key, type, flags] = request;
    const long session = area.GetSessionId();
    switch (type) {
        case ControlType::PaperCatalog:
            return new JPUIPaperCatalog(session, parent, key, UIFlag::Row);
        case ControlType::SizeName:
            return CreateSizeName(request);
        case ControlType::PageRange:
            return new JPUIPageRange(session, parent, key, UIFlag::Row | UIFlag::NoLabel);
        case ControlType::EnhanceRange:
            return new EnhanceImagePageRangeControl(session, parent, key, UIFlag::Row);
        case ControlType::MasterPreview:
            return new JPUIPreview(session, parent, key, UIFlag::Row);
        case ControlType::MailboxNumber:
            return new JPUIMailBoxNum(session, parent, key, UIFlag::Row);
        case ControlType::DateTime:
            return new JPUIDateTime(session, parent, key, UIFlag::CheckRow);
        // The simple UI keeps the margins but does not offer a choice of unit; NoUnitChoice is
        // added to Row, so the layout is the same in both.
        case ControlType::UnitRange:
            return new JPUIMargin(session, parent, key,
                                  IsSimpleUI(request) ? UIFlag::Row | UIFlag::NoUnitChoice : UIFlag::Row,
                                  true);
        case ControlType::MediaSelection:
            return CreateMediaSelection(request);
        case ControlType::PunchHoleType:
            return new JPUIPunchHoleType(session, parent, key, UIFlag::Icon);
        case ControlType::ColorMode:
            return new JPUIColorMode(session, parent, key, flags);
        // JPUIOutputProfile is what the full UI gets. In the simple UI CreateList puts its list
        // box in this place, and the entries are set to be sorted in both.
        case ControlType::OutputProfile:
            return CreateList<JPUIOutputProfile>(request);
        default:
            return nullptr;
    }
}
