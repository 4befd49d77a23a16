#include "JPLayoutControls.h"

#include "ImposeTemplateControl.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/controls/radios/JPUICustomRadios.h"
#include "jp/jobproperties/ui/support/JPDovrikAnalytics.h"

#include <algorithm>

#include <wx/radiobut.h>

namespace
{
}

JPLayoutControls::JPLayoutControls(long session, wxWindow* parent, const KeyValue& group,
                                   JPUICustomRadios* radios)
    : JPGroupControls(session, parent, group), m_pRadios(radios), m_pControlsSizer(new wxBoxSizer(wxVERTICAL))
{
    if (m_pRadios) m_pRadios->Bind(wxEVT_RADIOBUTTON, [this](wxCommandEvent&) { OnModeChosen(); });
}

// ---------------------------------------------------------------------- Building

void JPLayoutControls::AddGroupControls()
{
    GetSizer()->Add(m_pControlsSizer, 0, wxEXPAND);
    JPGroupControls::AddGroupControls();
    if (!m_pRadios) return;
    m_pTemplate = Add(new ImposeTemplateControl(m_lSession, this));
    m_pTemplate->Hide();
    GetSizer()->Add(m_pTemplate, 0, wxLEFT | wxRIGHT, Spacing::Margin);
    m_pRadios->SetUISelection(long{kNormalRadio});
}

void JPLayoutControls::AddControls(const Strings& keys)
{
    // As an ordinary control it would name a template that nobody applies.
    Strings ordinary = keys;
    StrUtl::DeleteKey(ordinary, Key::QZImposeTemplate);
    JPGroupControls::AddControls(ordinary);
}

// ---------------------------------------------------------------------- The mode

void JPLayoutControls::ShowUIs(LayoutMode mode)
{
    const bool impose = mode == LayoutMode::Impose;
    if (!m_pTemplate || impose == m_bImposeMode) return;
    m_bImposeMode = impose;
    m_pRadios->SetUISelection(long{impose ? kImposeRadio : kNormalRadio});
    m_pControlsSizer->ShowItems(!impose);
    for (JPUIContainer* area : GetSubGroups())
        area->Show(!impose && area->IsOpen());
    m_pTemplate->Show(impose);
    m_pTemplate->Reload();
    EnableUIs(true);
    DynamicLayout();
}

void JPLayoutControls::SetRadioButton()
{
    if (!m_pTemplate || m_bSwitching || m_pTemplate->IsBusy()) return;
    ShowUIs(m_pTemplate->IsImposed() ? LayoutMode::Impose : LayoutMode::Normal);
}

void JPLayoutControls::OnModeChosen()
{
    const bool impose = m_pRadios->GetUISelection() == kImposeRadio;
    m_pRadios->Refresh();
    if (m_bSwitching || impose == m_bImposeMode) return;
    const ScopedFlag switching(m_bSwitching);
    JPDovrikAnalytics::Action("Layout", {std::pair("option", impose ? "Impose" : "Normal")});

    if (!impose) m_pTemplate->EndImposition();
    BookletSettings(Session()).Reset();
    ShowUIs(impose ? LayoutMode::Impose : LayoutMode::Normal);
    if (impose) m_pTemplate->BeginImposition();
}

LayoutMode JPLayoutControls::GetBookletMode() const
{
    return GetBookletSelFromOptionKey(Model().GetSetting(Key::QZRIPBooklet));
}

void JPLayoutControls::RefreshImposeTemplates()
{
    if (m_pTemplate) m_pTemplate->RefreshImposeTemplates();
}

// ---------------------------------------------------------------------- Showing the settings

void JPLayoutControls::SetUISettings()
{
    JPGroupControls::SetUISettings();
    SetRadioButton();
}

void JPLayoutControls::UpdateUIs()
{
    JPGroupControls::UpdateUIs();
    HandleDMTUIUpdate();
}

void JPLayoutControls::UpdateUIFromControl(const String& key, wxWindow* source)
{
    JPGroupControls::UpdateUIFromControl(key, source);
    if (key == Key::QZImposeTemplate) SetRadioButton();
    if (key == Key::QZRIPBooklet) OnBookletTypeChanged(source != nullptr);
}

void JPLayoutControls::OnBookletTypeChanged(bool byUser)
{
    if (byUser && GetBookletMode() != LayoutMode::Booklet)
        BookletSettings(Session()).ResetImposeCoverMediaSetting();
    Session().UpdateNupPageRange();
}

// ---------------------------------------------------------------------- Enabling

void JPLayoutControls::EnableUIs(bool enable)
{
    JPGroupControls::EnableUIs(enable && !m_bImposeMode);
    if (m_pTemplate) EnableImposition(enable);
    HandleDMTUIUpdate();
}

void JPLayoutControls::EnableImposition(bool enable)
{
    const bool possible = enable && m_pTemplate->CanImpose();
    EnableBookletUI(enable, LayoutMode::Normal);
    EnableBookletUI(possible, LayoutMode::Impose);
    m_pTemplate->EnableUI(possible && m_bImposeMode &&
                          Session().ImposeCanModifyJob(Session().GetSelectedJobs().front()));
}

void JPLayoutControls::EnableBookletUI(bool enable, LayoutMode mode)
{
    // Gang-up and booklet are options of the booklet type.
    if (mode == LayoutMode::Gangup || mode == LayoutMode::Booklet) return EnableUI(Key::QZRIPBooklet, enable);
    if (!m_pRadios) return;
    if (mode == LayoutMode::Impose) {
        m_pRadios->EnableRadio(kImposeRadio, enable);
        return;
    }
    const bool locked = Has(Session().GetJobManager().GetLocks(0), Key::QZRIPBooklet);
    m_pRadios->EnableRadio(kNormalRadio,
                           enable && !locked && !Session().IsArchivedJob() && !Session().IsJobReadOnly());
}

/// The user of a customised driver cannot make a booklet without some settings.
void JPLayoutControls::HandleDMTUIUpdate()
{
    Strings keys;
    if (!Session().GetBookletDependantKeys(keys)) return;
    const bool anyHidden = std::any_of(keys.begin(), keys.end(), [this](const String& key) {
        bool shown = true;
        Model().GetControlShowHide(key, shown);
        return !shown;
    });
    EnableBookletUI(!anyHidden || GetBookletMode() != LayoutMode::Normal, LayoutMode::Booklet);
}

// ---------------------------------------------------------------------- Resetting

void JPLayoutControls::GetResetKeys(Strings& keys)
{
    JPGroupControls::GetResetKeys(keys);
    // Templates, and the booklets of the newer booklet makers, bring their own medium.
    if (Model().m_iBMVersion < kBookletMaker3 && !Session().IsImposeUIOn()) return;
    keys.insert(keys.end(), {Model().GetPaperSizeKey(), Key::QZPCMID});
    if (Model().IsPCFamilySupported()) keys.emplace_back(Key::QZSizeName);
}

void JPLayoutControls::ResetJobsSettings(bool update)
{
    if (m_pTemplate) m_pTemplate->RestoreImposition();
    JPGroupControls::ResetJobsSettings(update);
    Session().GetMainUI().UpdateUISettings();
}

void JPLayoutControls::ResetDefaultSettings()
{
    if (!m_pTemplate) return;
    m_pTemplate->ForgetTemplates();
    Session().SetJobImposeSetting({});
}
