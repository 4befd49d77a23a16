/*
 * Runs a color dialog as one editing session and keeps its description box up to date. ShowModal
 * brackets the session with the editor's Begin and End, and a timer follows the pointer meanwhile.
 * Descriptions come from three sides: the control that gets the focus, the pointer, and a change
 * of settings. A derived class must create its controls first and then call SetColorContents,
 * which makes the box that the descriptions are written to.
 */
#include "ColorDialog.h"

#include "DescriptionBox.h"
#include "jp/jobproperties/ui/drawing/Messages.h"
#include "jp/jobproperties/ui/framework/Spacing.h"
#include "toolkit/accessibility/Accessible.h"

#include <wx/button.h>
#include <wx/intl.h>
#include <wx/sizer.h>
#include <wx/utils.h>

namespace
{
// In milliseconds, as wxTimer counts.
constexpr int kPointerInterval = 100;
}

ColorDialog::ColorDialog(wxWindow* parent, const wxString& title, ColorEditor& editor)
    : UIDlgContainer(wxGetTopLevelParent(parent), title),
      m_editor(editor),
      m_controls(
          editor, [this] { ShowSettings(); }, [this](const ColorControls::Part& part) { Describe(part); }),
      m_pointerTimer(this)
{
    Bind(wxEVT_TIMER, [this](wxTimerEvent&) { FollowPointer(); });
}

void ColorDialog::SetColorContents(wxSizer* contents, int descriptionWidth, int descriptionLines)
{
    m_pDescription = new DescriptionBox(this, descriptionWidth, descriptionLines);
    auto* column = new wxBoxSizer(wxVERTICAL);
    column->Add(contents, 1, wxEXPAND | wxBOTTOM, Spacing::Controls);
    column->Add(m_pDescription, 0, wxEXPAND);

    auto* defaults = new wxButton(this, wxID_ANY, _("Server Defaults"));
    defaults->Bind(wxEVT_BUTTON, [this](wxCommandEvent&) { ResetToServerDefaults(); });
    auto* buttons = new wxBoxSizer(wxHORIZONTAL);
    buttons->Add(defaults);
    SetContents(column, buttons);
    // Gives the controls their first values, so they must all be registered by now.
    m_controls.Refresh();
    ShowAlert();
    CenterOnParent();
}

int ColorDialog::ShowModal()
{
    m_editor.Begin(this);
    // Starting from the present position keeps a resting mouse from replacing the description of
    // the focused control.
    m_lastPointer = wxGetMousePosition();
    m_pointerTimer.Start(kPointerInterval);
    const int code = UIDlgContainer::ShowModal();
    m_pointerTimer.Stop();
    // Only OK keeps the changes; any other way of closing passes false.
    m_editor.End(code == wxID_OK);
    return code;
}

void ColorDialog::ShowSettings()
{
    // Its words follow the choice.
    if (const ColorControls::Part* part = m_controls.FindWindow(FindFocus())) Describe(*part);
}

void ColorDialog::Describe(const ColorControls::Part& part)
{
    if (const auto description = DescribeControl(m_editor, part.key, part.part)) {
        accessibility::SetDescription(part.window, description->text);
        ShowDescription(*description);
    }
}

void ColorDialog::ShowDescription(const ColorDescription& description)
{
    if (description.isWarning)
        m_pDescription->SetAlert(description.text);
    else
        m_pDescription->SetMessage(description.text);
}

void ColorDialog::FollowPointer()
{
    const wxPoint pointer = wxGetMousePosition();
    // The position is not stored while the dialog is inactive or a list is open, so a move made
    // then is still handled at a later tick.
    if (pointer == m_lastPointer || !IsActive() || m_controls.IsListOpen()) return;
    m_lastPointer = pointer;
    if (!GetScreenRect().Contains(pointer)) return;
    if (const ColorControls::Part* part = m_controls.At(pointer)) return Describe(*part);
    if (const auto description = DescribeAt(pointer)) return ShowDescription(*description);
    ShowAlert();
}

void ColorDialog::ShowAlert()
{
    // Without an alert the box keeps its last text.
    if (const wxString alert = GetColorAlert(m_editor); !alert.empty()) m_pDescription->SetAlert(alert);
}

void ColorDialog::ResetToServerDefaults()
{
    if (!AskYesNo(this, _("Reset the color management system to Server Defaults?"), _("Color Management")))
        return;
    m_editor.SetServerDefaults();
    // The reset bypasses the controls' own change handling, so they are refreshed here.
    // ShowSettings comes last, to describe the control that ShowOpeningPage may have focused.
    m_controls.Refresh();
    ShowOpeningPage();
    ShowSettings();
}
