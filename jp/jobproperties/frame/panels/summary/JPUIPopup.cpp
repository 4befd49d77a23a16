/*
 * Edits one setting in a pop-up window around a single control. The constructors put that control
 * into the Editor, a set of page controls that hands the user's events to OnCommand. React then
 * decides whether an event leaves the pop-up open, is written at once, or closes it. Run takes a
 * snapshot of the jobs, shows the window, and at the end either writes the control's value or
 * restores the snapshot. m_bChanged carries from OnCommand to Run whether there is anything to
 * write.
 */
#include "JPUIPopup.h"

#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/frame/groups/JPGroupControls.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/summary/SettingTexts.h"
#include "jp/jobproperties/ui/controls/lists/JPUIListBox.h"
#include "jp/jobproperties/ui/controls/numbers/JPUIMargin.h"
#include "jp/jobproperties/ui/controls/radios/JPUIRadioButton.h"
#include "jp/jobproperties/ui/controls/ranges/PageSheetsRangeUI.h"
#include "jp/jobproperties/ui/framework/RestoreJobs.h"
#include "jp/jobproperties/ui/widgets/WidgetSupport.h"
#include "jp/jobproperties/ui/widgets/choice/CNListBox.h"
#include "jp/jobproperties/ui/widgets/fields/CNFloatSpinCtrl.h"

#include <wx/radiobut.h>

namespace
{
// Stay leaves the value in the control until the pop-up closes. Apply writes it at once and keeps
// the pop-up open. Confirm closes with OK, and the writing is left to Run.
enum class Reaction { Stay, Apply, Confirm };

Reaction React(JPUIBase& control, wxEventType event)
{
    // Typing and ticking are steps on the way for a date or a page range. A tick in a DateTime
    // control gives Stay, while any other event from it gives Confirm.
    const bool goesOn = event == wxEVT_TEXT || event == wxEVT_CHECKBOX;
    switch (control.GetUIType()) {
        case ControlKind::Choice:
        case ControlKind::ComboBox:
        case ControlKind::CheckBox:
        case ControlKind::RadioButtons:
        case ControlKind::PaperCatalog:
        case ControlKind::PageSize:
        case ControlKind::ColorMode:
        case ControlKind::OutputProfile:
        case ControlKind::ComboBoxWithText:
        case ControlKind::Preview:
        case ControlKind::NUp:
            return Reaction::Confirm;
        case ControlKind::DateTime:
            return goesOn ? Reaction::Stay : Reaction::Confirm;
        case ControlKind::PageRange:
            // A radio button ends this only if the range is valid as it stands. Otherwise the user
            // still has to type the pages.
            return goesOn || !control.IsCurrentSettingValid() ? Reaction::Stay : Reaction::Confirm;
        case ControlKind::ClearInk:
            return event == wxEVT_RADIOBUTTON || event == wxEVT_CHECKBOX ? Reaction::Apply : Reaction::Stay;
        case ControlKind::PageDeviceMapping:
        case ControlKind::CheckBoxWithButton:
            // Their dialogs start from the model.
            return event == wxEVT_CHECKBOX ? Reaction::Apply : Reaction::Confirm;
        default:
            // A list closes the pop-up by itself. A switch opens what stands below it.
            return event == wxEVT_CHECKBOX ? Reaction::Apply : Reaction::Stay;
    }
}

/// What the control of clear coat or of a station takes in.
Strings GetInkKeys(const QZControlInfo& model, const String& keyword)
{
    Strings keys;
    // "*QZColorant1Area" has the sub-group "FPColorant1Area".
    if (wxString area; keyword.StartsWith(Key::QZColorant, &area)) {
        model.GetSubGroupControls(Key::FPColorant, Key::FPColorant + area, keys);
        return keys;
    }
    // Every other keyword is looked up in the image group, under both of these sub-groups.
    for (const wchar_t* subGroup : {Key::FPClearCoat, Key::FPClearDryInk})
        model.GetSubGroupControls(Key::FPImage, subGroup, keys);
    return keys;
}
}  // namespace

/// Holds the control, and leaves it to the pop-up when that writes.
class JPUIPopup::Editor : public JPGroupControls
{
public:
    // The reference is only stored here, because the pop-up is still under construction when it
    // makes its editor.
    Editor(long session, JPUIPopup& popup) : JPGroupControls(session, &popup, {}), m_popup(popup)
    {
        SetScrollRate(0, 0);
        // The closing of a drop-down list is treated like a command, but only when it comes from a
        // window of the controls held here.
        Bind(wxEVT_COMMAND_DROPDOWN_CLOSED, [this](wxCommandEvent& event) {
            if (HasUI(wxDynamicCast(event.GetEventObject(), wxWindow))) OnCommandEvent(event);
        });
    }

    /// The control that answers for the keyword on its page. Where that has several, only one makes it.
    JPUIBase* AddControlOf(const String& keyword)
    {
        Strings keys;
        // The control on the page may answer for several keywords. Its own key is tried first,
        // then the others it lists, and the keyword itself last; the first key for which AddUI
        // makes a control wins.
        if (const UIBase_X* onPage = Session().GetMainUI().GetUIBaseFromKeyword(keyword)) {
            keys.push_back(onPage->GetKey());
            onPage->GetKeys(keys);
            // The control of an ink makes it, not the factory.
            if (dynamic_cast<const PageSheetsRangeUI*>(onPage))
                return Add(new PageSheetsRangeUI(GetSessionId(), this, onPage->GetKey(), keys.back()));
        }
        keys.push_back(keyword);
        for (const String& key : keys)
            if (JPUIBase* control = AddUI(key)) return control;
        return nullptr;
    }

    void OnCommandEvent(wxCommandEvent& event) override
    {
        // Events that IsUsersAct turns down never reach the pop-up, where they could close it or
        // cause a write.
        if (IsUsersAct(GetUIIdOfEvent(event))) m_popup.OnCommand(event);
    }

    /// The pop-up is gone from the screen by then.
    bool OpenConstraintDlg(wxWindow*, bool inDialog) override
    {
        return JPGroupControls::OpenConstraintDlg(m_popup.GetParent(), inDialog);
    }

    wxWindow* GetControlContainer() override { return this; }

private:
    JPUIPopup& m_popup;
};

JPUIPopup::JPUIPopup(long session, wxWindow* owner) : JPDlgPopup(owner), m_pEditor(new Editor(session, *this))
{
    // The pop-up shows around the editor as its frame.
    m_pEditor->SetBackgroundColour(m_pEditor->GetBackgroundColour());
    SetOwnBackgroundColour(wxColour(150, 150, 150));
    SetSizer(new wxBoxSizer(wxVERTICAL));
    GetSizer()->Add(m_pEditor, 1, wxEXPAND | wxALL, 1);
}

JPUIPopup::JPUIPopup(long session, wxWindow* owner, const String& keyword) : JPUIPopup(session, owner)
{
    JPUIBase* control = m_pEditor->AddControlOf(keyword);
    // m_pControl then stays null, and Run returns false without showing anything.
    if (!control) return;
    SetControl(control);
    InitUISetting(keyword);
}

JPUIPopup::JPUIPopup(long session, wxWindow* owner, const String& name, const Strings& items)
    : JPUIPopup(session, owner)
{
    SetControl(m_pEditor->Add(new JPUIListBox(session, m_pEditor, {}, name, items, UIFlag::Indent)));
}

JPUIPopup::JPUIPopup(long session, wxWindow* owner, const String& name, const std::vector<wxBitmap>& bitmaps)
    : JPUIPopup(session, owner)
{
    // The strings are empty labels, one for each picture: three bitmaps give three buttons without
    // text.
    auto* radios = new JPUIRadioButton(session, m_pEditor, {}, name, Strings(bitmaps.size()), UIFlag::None,
                                       Spacing::Controls);
    radios->SetBitmaps(bitmaps);
    SetControl(m_pEditor->Add(radios));
}

void JPUIPopup::SetControl(JPUIBase* control)
{
    m_pControl = control;
    m_pEditor->GetSizer()->Add(control, 1, wxEXPAND | wxALL, Spacing::Related);
    if (auto* list = dynamic_cast<JPUIListBox*>(control)) {
        list->GetListBox()->SetCloseOnClick(true);
        // Its selection follows the pointer without a word.
        m_bChanged = true;
    }
}

void JPUIPopup::InitUISetting(const String& keyword)
{
    const auto updating = m_pControl->Updating();
    if (m_pControl->Model().IsImageShiftSizeKey(keyword))
        m_pControl->SetNewUIName(SettingTexts(m_pControl->Session()).GetName(keyword));
    // The inner controls must be there before SetUISettings below, which fills them together with
    // the outer one.
    if (m_pControl->GetUIType() == ControlKind::ClearInk) {
        m_pControl->CreateAndAddCtrlsFromKeys(
            m_pEditor->WithoutHidden(GetInkKeys(m_pControl->Model(), keyword)));
        m_pControl->UpdateUIToNewName();
    }
    m_pEditor->SetUISettings();
    m_pControl->EnableUI(true);
    if (m_pControl->GetUIType() == ControlKind::ClearInk) m_pEditor->EnableUIs(true);
    m_pControl->DisplayIcons();
    m_pControl->ResetItems(false);
}

void JPUIPopup::FitToControl()
{
    // Hands the size that the controls need up to the editor, so that Fit makes the pop-up just as
    // large. This runs before the window shows, and again when the settings of an ink appear or
    // go.
    m_pEditor->SetMinSize(m_pEditor->GetSizer()->GetMinSize());
    GetSizer()->Fit(this);
}

void JPUIPopup::SetUISelection(int index)
{
    if (m_pControl) m_pControl->SetUISelection(long{index});
}

int JPUIPopup::GetUISelection() const
{
    return m_pControl ? static_cast<int>(m_pControl->GetUISelection()) : wxNOT_FOUND;
}

bool JPUIPopup::Run(const wxRect& cell)
{
    if (!m_pControl) return false;
    FitToControl();
    // Taken before the window opens, because an Apply writes to the jobs while it is still open,
    // and Escape has to undo that too.
    const JobSnapshot before(m_pEditor->Model());

    // Arrow keys start from what is chosen, and a lock icon is not what the user came for.
    const ControlKind kind = m_pControl->GetUIType();
    wxWindow* focus = kind == ControlKind::ListBox ? m_pControl->GetUIHandle() : nullptr;
    if (kind == ControlKind::RadioButtons || kind == ControlKind::PageRange || kind == ControlKind::ColorMode)
        focus = FindChosenRadio(*m_pControl);
    // Each round shows the window again. It ends with a value that passes, or when the user
    // cancels.
    while (CNPopup::ShowModal(cell, focus) == wxID_OK) {
        // A chooser has no key: its caller reads GetUISelection, and nothing is written. An
        // untouched control also counts as success.
        if (!m_bChanged || m_pControl->GetKey().empty()) return true;
        // The focus is passed by address, so that the validation can choose where the next round
        // starts.
        if (!m_pControl->ValidateSetting(&focus)) continue;
        return m_pEditor->SetControlFromUI(m_pControl);
    }

    RestoreJobs(m_pEditor->Session(), before);
    return false;
}

/// One of its settings closes others, and has an explanation.
void JPUIPopup::UpdateInk(const JPUIBase* changed)
{
    if (m_pControl->GetUIType() != ControlKind::ClearInk) return;
    // The changed control already shows what the user entered. The others are reloaded, as their
    // values may depend on it.
    for (JPUIBase* control : m_pEditor->GetControls())
        if (control != changed) control->Reload();
    m_pEditor->EnableUIs(true);
    m_pControl->UpdateUIShowHide();
    FitToControl();
}

void JPUIPopup::OnCommand(const wxCommandEvent& event)
{
    // While the control has a dialog of its own on, its events are ignored and cannot close the
    // pop-up beneath it.
    if (m_pControl->GetDialogOn()) return;
    // The settings of an ink are controls inside that of its area.
    if (JPUIBase* part = m_pEditor->GetUIBaseFromUIId(m_pEditor->GetUIIdOfEvent(event)); part != m_pControl) {
        m_pEditor->SetControlFromUI(part);
        UpdateInk(part);
        return;
    }
    // The lock has done its work itself, and the setting stays.
    m_bChanged = !m_pControl->IsLockedUI(event.GetEventObject());
    // A click on the lock icon makes m_bChanged false and the reaction Confirm: the pop-up closes
    // with OK, and Run returns true without writing.
    const Reaction reaction = m_bChanged ? React(*m_pControl, event.GetEventType()) : Reaction::Confirm;
    if (reaction == Reaction::Apply) {
        m_pEditor->SetControlFromUI(m_pControl);
        UpdateInk(m_pControl);
    }
    // When an arrow key moves through radio buttons, each step sends an event that would confirm.
    // The flag keeps the pop-up open, and m_bChanged remembers that Run has something to write.
    if (reaction == Reaction::Confirm && !m_bArrowKey) ClosePopup(wxID_OK);
}

bool JPUIPopup::OnPopupKey(const wxKeyEvent& event)
{
    const int key = PlainKeyCode(event);
    // Also in a text of several lines: it wraps, and takes no line breaks.
    if (m_pControl->GetUIType() == ControlKind::EditText &&
        (key == WXK_RETURN || (key == WXK_TAB && !event.ShiftDown()))) {
        // Shift+Tab does not get here and goes to the base class.
        ClosePopup(wxID_OK);
        return true;
    }
    m_bArrowKey = key == WXK_UP || key == WXK_DOWN || key == WXK_LEFT || key == WXK_RIGHT;
    // CallAfter waits until the key has been handled. A command that the key causes still sees the
    // flag, and a later mouse click confirms again.
    if (m_bArrowKey) CallAfter([this] { m_bArrowKey = false; });
    return JPDlgPopup::OnPopupKey(event);
}

bool JPUIPopup::IsMouseCancelable() const
{
    // For these kinds a click outside the pop-up may cancel. Elsewhere, as with a text, such a
    // click must not lose what was entered.
    const ControlKind kind = m_pControl->GetUIType();
    return kind == ControlKind::ListBox || kind == ControlKind::PageSize ||
           kind == ControlKind::PaperCatalog || kind == ControlKind::Preview;
}
