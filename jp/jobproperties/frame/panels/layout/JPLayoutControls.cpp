#include "JPLayoutControls.h"

#include "ImposeTemplateControl.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/frame/JPFrame.h"
#include "jp/jobproperties/frame/booklet/pages/Bm4UIAdvanced.h"
#include "jp/jobproperties/frame/booklet/pages/BmUIGangupPrint.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/rules/TurnedSetting.h"
#include "jp/jobproperties/jpmanager/session/ImpositionSnapshot.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/controls/radios/JPUICustomRadios.h"
#include "jp/jobproperties/ui/support/JPDovrikAnalytics.h"

namespace
{
/// For the statistics, whatever the language is.
const char* GetEnglishName(LayoutMode mode)
{
    switch (mode) {
        case LayoutMode::Gangup:
            return "Gangup";
        case LayoutMode::Booklet:
            return "Booklet";
        case LayoutMode::Impose:
            return "Impose";
        default:
            return "Normal";
    }
}

/// Templates, and the booklets of the newer booklet makers, bring their own medium.
Strings GetMoreResetKeys(const JPUISession& session, int job)
{
    const QZControlInfo& model = session.GetModel();
    const bool hasPages = model.m_iBMVersion >= kBookletMaker3;
    if (!hasPages && !session.IsImposeUIOn()) return {};
    Strings keys = {model.GetPaperSizeKey(), Key::QZPCMID};
    if (model.IsPCFamilySupported()) keys.emplace_back(Key::QZSizeName);
    if (hasPages) StrUtl::AppendKeys(GetKeysOfOtherGroups(session, job), keys, true);
    return keys;
}
}  // namespace

JPLayoutControls::JPLayoutControls(long session, wxWindow* parent, const KeyValue& group,
                                   JPUICustomRadios* radios, std::vector<LayoutMode> modes)
    : JPGroupControls(session, parent, group),
      m_pRadios(radios),
      m_modes(std::move(modes)),
      m_pControlsSizer(new wxBoxSizer(wxVERTICAL))
{
    if (m_pRadios) m_pRadios->Bind(wxEVT_RADIOBUTTON, [this](wxCommandEvent&) { OnModeChosen(); });
}

BookletModes& JPLayoutControls::Modes() const
{
    return JPFrame::Of(m_sessionId)->GetBookletModes();
}

bool JPLayoutControls::HasPages() const
{
    return Model().m_iBMVersion >= kBookletMaker3;
}

/// Of its radio button; -1 for a mode that there is not.
int JPLayoutControls::IndexOf(LayoutMode mode) const
{
    const auto found = std::find(m_modes.begin(), m_modes.end(), mode);
    return found == m_modes.end() ? -1 : static_cast<int>(found - m_modes.begin());
}

/// Of the mode that the jobs share; -1 while they differ, so that each mode can be chosen for all.
int JPLayoutControls::GetSharedMode() const
{
    const bool differ =
        m_mode == LayoutMode::Normal && HasPages() && IsUnknownSetting(Model().GetSetting(Key::QZRIPBooklet));
    return differ ? wxNOT_FOUND : IndexOf(m_mode);
}

// ---------------------------------------------------------------------- Building

void JPLayoutControls::AddGroupControls()
{
    GetSizer()->Add(m_pControlsSizer, 0, wxEXPAND);
    JPGroupControls::AddGroupControls();
    if (IndexOf(LayoutMode::Impose) < 0) return;
    m_pTemplate = Add(new ImposeTemplateControl(m_sessionId, this));
    m_pTemplate->Hide();
    GetSizer()->Add(m_pTemplate, 0, wxLEFT | wxRIGHT, Spacing::Margin);
}

void JPLayoutControls::AddControls(const Strings& keys)
{
    // As an ordinary control it would name a template that nobody applies.
    Strings ordinary = keys;
    StrUtl::DeleteKey(ordinary, Key::QZImposeTemplate);
    JPGroupControls::AddControls(ordinary);
}

bool JPLayoutControls::CreateSubGroupUI(const String& group, const KeyValue& subGroup)
{
    if (HasPages() && subGroup.key == Key::FPBookletMaker) return false;
    return JPGroupControls::CreateSubGroupUI(group, subGroup);
}

JPGroupControlBase* JPLayoutControls::GetPage(LayoutMode mode)
{
    if (mode != LayoutMode::Gangup && mode != LayoutMode::Booklet) return nullptr;
    JPGroupControlBase*& page = m_pages[mode];
    if (page) return page;
    if (mode == LayoutMode::Gangup)
        page = new BmUIGangupPrint(m_sessionId, this);
    else
        page = new Bm4UIAdvanced(m_sessionId, this);
    GetSizer()->Add(page, 0, wxEXPAND);
    return page;
}

// ---------------------------------------------------------------------- The mode

void JPLayoutControls::ShowUIs(LayoutMode mode)
{
    if (mode == m_mode || IndexOf(mode) < 0) return;
    ShowPage(mode);
    m_mode = mode;
    m_pRadios->SetUISelection(long{GetSharedMode()});
    if (m_pTemplate) {
        m_pTemplate->Show(mode == LayoutMode::Impose);
        m_pTemplate->Reload();
    }
    EnableUIs(true);
    DynamicLayout();
}

void JPLayoutControls::ShowPage(LayoutMode mode)
{
    if (JPGroupControlBase* former = GetPage(m_mode)) {
        UseSubGroup(former, false);
        former->Hide();
    }
    const bool normal = mode == LayoutMode::Normal;
    m_pControlsSizer->ShowItems(normal);
    for (JPUIContainer* area : GetSubGroups())
        area->Show(normal && area->IsOpen());
    if (JPGroupControlBase* page = GetPage(mode)) {
        page->SetUISettings();
        page->UpdateUIs();
        page->Show();
        UseSubGroup(page, true);
    }
}

void JPLayoutControls::SetRadioButton()
{
    if (!m_pRadios || m_bSwitching || (m_pTemplate && m_pTemplate->IsBusy())) return;
    if (m_pTemplate && m_pTemplate->IsImposed())
        ShowUIs(LayoutMode::Impose);
    else
        ShowUIs(HasPages() ? Modes().GetMode() : LayoutMode::Normal);
    m_pRadios->SetUISelection(long{GetSharedMode()});
}

void JPLayoutControls::OnModeChosen()
{
    const long chosen = m_pRadios->GetUISelection();
    if (m_bSwitching || chosen < 0 || chosen == GetSharedMode()) return;
    JPDovrikAnalytics::Action("Layout", {std::pair("option", GetEnglishName(m_modes[chosen]))});
    {
        const ScopedFlag switching(m_bSwitching);
        if (EnterMode(m_modes[chosen])) ShowUIs(m_modes[chosen]);
    }
    Session().UpdatePageRangeUI();
    Session().UpdatePageRangeUIForSpecialtyToner();
    m_pRadios->SetUISelection(long{GetSharedMode()});
}

bool JPLayoutControls::EnterMode(LayoutMode mode)
{
    if (mode == LayoutMode::Impose) {
        Modes().Reset();
        ShowUIs(mode);
        m_pTemplate->BeginImposition();
        return true;
    }
    const ImpositionSnapshot before(Session());
    const bool wasImposed = m_mode == LayoutMode::Impose;
    if (wasImposed) m_pTemplate->EndImposition();
    if (Modes().Select(mode)) return true;
    if (wasImposed) before.Restore();
    return false;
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
    EnableRadios(true);
}

void JPLayoutControls::UpdateUIFromControl(const String& key, wxWindow* source)
{
    JPGroupControls::UpdateUIFromControl(key, source);
    if (key == Key::QZImposeTemplate || key == Key::QZRIPBooklet) SetRadioButton();
    if (key != Key::QZRIPBooklet) return;
    EnableRadios(true);  // its lock may be what has changed
}

void JPLayoutControls::GetUIControlKeys(Strings& keys, bool withSubGroupMarkers)
{
    JPGroupControls::GetUIControlKeys(keys, withSubGroupMarkers);
    if (!HasPages()) return;
    if (withSubGroupMarkers) keys.push_back(L" " + UILanguageManager::Localize1(L"Booklet"));
    Strings booklet;
    Model().GetSubGroupControls(m_kvGroup.key, Key::FPBookletMaker, booklet);
    StrUtl::AppendKeys(WithoutHidden(booklet), keys, true);
}

// ---------------------------------------------------------------------- Enabling

void JPLayoutControls::EnableUIs(bool enable)
{
    JPGroupControls::EnableUIs(enable && m_mode == LayoutMode::Normal);
    if (JPGroupControlBase* page = GetPage(m_mode)) page->EnableUIs(enable && Modes().Allows(m_mode));
    if (m_pTemplate)
        m_pTemplate->EnableUI(enable && m_mode == LayoutMode::Impose && m_pTemplate->CanImpose() &&
                              Session().ImposeCanModifyJob(Session().GetSelectedJobs().front()));
    EnableRadios(enable);
}

void JPLayoutControls::EnableRadios(bool enable)
{
    for (const LayoutMode mode : m_modes)
        EnableBookletUI(enable, mode);
}

void JPLayoutControls::EnableBookletUI(bool enable, LayoutMode mode)
{
    if (!HasPages() && (mode == LayoutMode::Gangup || mode == LayoutMode::Booklet))
        return EnableUI(Key::QZRIPBooklet, enable && Modes().Allows(mode));
    if (!m_pRadios || IndexOf(mode) < 0) return;
    const bool possible = mode != LayoutMode::Impose || m_pTemplate->CanImpose();
    m_pRadios->EnableRadio(IndexOf(mode), enable && possible && Modes().Allows(mode));
}

// ---------------------------------------------------------------------- Resetting

Strings JPLayoutControls::GetMoreResetKeys(int job)
{
    JobManager& jobs = Session().GetJobManager();
    const int own = jobs.TurnTo(job).job;
    const OtherPrinter* printer = jobs.FindOtherPrinter(job);
    return ::GetMoreResetKeys(printer ? printer->GetSession() : Session(), own);
}

bool JPLayoutControls::ResetJobsSettings(bool update)
{
    const ImpositionSnapshot before(Session());
    if (m_pTemplate) {
        // What he turns goes back first: with another imposition, the jobs are not as he left them.
        Strings keys;
        GetResetKeys(keys);
        keys.emplace_back(Key::QZImposeTemplate);
        Session().GetTurnedSetting().TakeBack(keys);
        m_pTemplate->RestoreImposition();
    }
    const bool isReset = Modes().ResetPage([&] { return JPGroupControls::ResetJobsSettings(update); });
    if (!isReset) before.Restore();
    Session().GetMainUI().UpdateUISettings();
    return isReset;
}

void JPLayoutControls::ResetDefaultSettings()
{
    if (!m_pTemplate) return;
    m_pTemplate->ForgetImpositions();
    Session().SetJobImposeSetting({});
}
