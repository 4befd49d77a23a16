/*
 * Keeps the controls of a booklet block in step with the selected jobs and builds them in a common
 * form. A refresh, a related change or an edit by the user ends in ShowAll, which runs the
 * ShowStates of the derived block and lays it out again only if some part really appeared or
 * vanished. The functions that add a control for a setting return null where it is not offered,
 * and Place and ShowOnlyIf accept that null.
 */
#include "BookletBlock.h"

#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/controls/JPUICheckBox.h"
#include "jp/jobproperties/ui/controls/lists/JPUIComboBox.h"
#include "jp/jobproperties/ui/controls/numbers/JPUIMargin.h"

std::optional<BookletType> GetBookletType(const JPUISession& session)
{
    return BookletType::Find(session.GetModel().GetSetting(Key::QZRIPBooklet));
}

BookletBlock::BookletBlock(long session, wxWindow* parent, const String& key, const String& title)
    : JPFeatureControls(session, parent, KeyValue(key, title))
{
}

// ---------------------------------------------------------------------- Showing

void BookletBlock::SetUISettings()
{
    JPFeatureControls::SetUISettings();
    ShowAll();
}

void BookletBlock::UpdateUIFromControl(const String& key, wxWindow* source)
{
    JPFeatureControls::UpdateUIFromControl(key, source);
    // The name of a medium stands below its size.
    if (Model().IsBookletKey(key) || key == Key::QZPCMID || GetUIBaseFromKeyword(key)) ReadJobs(source);
}

void BookletBlock::UpdateUI(UIBase_X* changed, bool byUser)
{
    // ReadJobs reloads controls, so answering changes that are not the user's could set it off
    // again.
    if (byUser) ReadJobs(changed);
}

void BookletBlock::EnableUIs(bool enable)
{
    JPFeatureControls::EnableUIs(enable);
    ShowAll();
}

void BookletBlock::ReadJobs(const wxWindow* source)
{
    // What is typed now stays as it is typed.
    wxWindow* focus = wxWindow::FindFocus();
    // IsDescendant is true for the control itself as well as for the windows inside it, so a field
    // within a compound control protects the whole control.
    for (JPUIBase* control : GetControls())
        if (control->CanUpdate(source) && !(focus && control->IsDescendant(focus))) control->Reload();
    ShowAll();
}

void BookletBlock::ShowAll()
{
    ShowStates();
    // The mark is cleared before the layout runs, so a change made during the layout is marked
    // anew and not lost.
    if (std::exchange(m_bStatesChanged, false)) DynamicLayout();
}

void BookletBlock::ShowOnlyIf(bool shown, wxWindow* part)
{
    // wxWindow::Show returns false if the window was already in that state, which keeps repeated
    // calls from asking for a layout.
    if (part && part->Show(shown)) m_bStatesChanged = true;
}

// ---------------------------------------------------------------------- The jobs and the printer

bool BookletBlock::Offers(const String& key) const
{
    return !Model().IsControlHidden(key);
}

bool BookletBlock::CanEdit(const String& key) const
{
    // This value counts if the model leaves it untouched. The model, the area and the rules must
    // all agree.
    bool enabled = true;
    Model().GetControlEnabled(key, enabled);
    return enabled && IsAreaEnabled() && Rules().Allows(key);
}

// ---------------------------------------------------------------------- Building

JPUIBase* BookletBlock::AddChoice(const String& key)
{
    return Offers(key) ? Add(new JPUIComboBox(m_sessionId, this, key, UIFlag::Row)) : nullptr;
}

JPUIBase* BookletBlock::AddCheckBox(const String& key)
{
    return Offers(key) ? Add(new JPUICheckBox(m_sessionId, this, key, UIFlag::CheckRow)) : nullptr;
}

JPUIBase* BookletBlock::AddLength(wxWindow* parent, const String& key, int flags)
{
    const bool alone = flags & UIFlag::NoLabel;
    return Offers(key) ? Add(new JPUIMargin(m_sessionId, parent, key, flags | UIFlag::NoUnitChoice, !alone))
                       : nullptr;
}

JPUIBase* BookletBlock::AddButton(const String& label, std::function<void()> press)
{
    auto* button = new JPUIBase(m_sessionId, this, wxID_ANY, label + L"...");
    // The callback moves into the handler and lives as long as the binding, so whatever it
    // captures must live as long too.
    button->Bind(wxEVT_BUTTON, [press = std::move(press)](wxCommandEvent&) { press(); });
    return button;
}

void BookletBlock::Place(wxSizer* column, wxWindow* control)
{
    if (control) column->Add(control, 0, wxBOTTOM, Spacing::Controls);
}

void BookletBlock::AddLine(wxSizer* sizer)
{
    auto* line = new wxBoxSizer(wxHORIZONTAL);
    // A sizer item has one border width for all its sides. The wider left margin therefore needs
    // this inner sizer, while the outer item keeps the usual spacing.
    line->Add(sizer, 1, wxLEFT, Spacing::Margin + GetIndent());
    GetLayoutSizer()->Add(line, 0, wxEXPAND | wxRIGHT | wxBOTTOM, Spacing::Controls);
}
