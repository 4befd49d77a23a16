#include "JPUIContainer.h"

#include "JPDlgContainer.h"
#include "SettingDialogs.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZControl.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/rules/BorrowedModel.h"
#include "jp/jobproperties/jpmanager/rules/LengthUnits.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/jobproperties/jpmanager/rules/TurnedSetting.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/widgets/WidgetEvents.h"

wxDEFINE_EVENT(wxEVT_COMMAND_DOCUMENT_SIZE, wxCommandEvent);

namespace
{
bool AskForSolution(long session, wxWindow* parent, const String& title, const String& documentSize,
                    KeyValues& settings)
{
    const auto solution =
        SettingDialogs::Of(session).ResolveConflict(session, parent, {title, documentSize, false});
    if (solution) StrUtl::AppendSets(solution->settings, settings, false);
    return solution.has_value();
}
}  // namespace

JPUIContainer::JPUIContainer(long session, wxWindow* parent, const String& name, const wxPoint& pos,
                             const wxSize& size, long style)
{
    Create(session, parent, name, pos, size, style);
}

bool JPUIContainer::Create(long session, wxWindow* parent, const String& name, const wxPoint& pos,
                           const wxSize& size, long style)
{
    m_sessionId = session;
    if (!UIContainer_X::Create(parent, name, pos, size, style)) return false;
    Bind(wxEVT_LEFT_UP, &JPUIContainer::OnLButtonUp, this);
    Bind(wxEVT_COMMAND_CNTEXTARROW_DROPDOWN, &JPUIContainer::OnShowDropDown, this);
    Bind(wxEVT_COMMAND_DOCUMENT_SIZE, &JPUIContainer::OnDocumentSizeEvent, this);
    return true;
}

JPUISession& JPUIContainer::Session() const
{
    return *GetControlData(m_sessionId);
}

QZControlInfo& JPUIContainer::Model() const
{
    return Session().GetModel();
}

std::vector<JPUIBase*> JPUIContainer::GetControls() const
{
    std::vector<JPUIBase*> controls;
    for (UIBase_X* listed : GetUIs())
        if (auto* control = dynamic_cast<JPUIBase*>(listed)) controls.push_back(control);
    return controls;
}

JPUIBase* JPUIContainer::GetUIBaseFromUIId(int id)
{
    return dynamic_cast<JPUIBase*>(UIContainer_X::GetUIBaseFromUIId(id));
}

JPUIBase* JPUIContainer::GetUIBaseFromKeyword(const String& key)
{
    return FindOwnControl(key);
}

JPUIBase* JPUIContainer::FindOwnControl(const String& key)
{
    return dynamic_cast<JPUIBase*>(GetUIBaseFromKeyword(key, 0));
}

void JPUIContainer::GetUIControlKeys(Strings& keys, bool)
{
    for (const UIBase_X* control : GetUIs())
        control->GetKeys(keys);
}

bool JPUIContainer::HasUI(const wxWindow* window) const
{
    return std::find(GetUIs().begin(), GetUIs().end(), window) != GetUIs().end();
}

void JPUIContainer::SetInsideDialog(bool inDialog)
{
    for (UIBase_X* control : GetUIs())
        control->SetInDialog(inDialog);
}

bool JPUIContainer::IsUsersAct(int id)
{
    const JPUIBase* control = m_bUIInit ? nullptr : GetUIBaseFromUIId(id);
    return control && control->IsShown() && !control->IsUpdating();
}

bool JPUIContainer::OnUIEvents(int id)
{
    if (!IsUsersAct(id)) return true;
    JPUIBase* control = GetUIBaseFromUIId(id);
    SetControlFromUI(control);
    UpdateUI(control, true);
    return true;
}

bool JPUIContainer::SetControlFromUI(int id)
{
    return SetControlFromUI(GetUIBaseFromUIId(id));
}

bool JPUIContainer::SetControlFromUI(JPUIBase* control)
{
    if (!control || control->IsUpdating() || control->GetDialogOn()) return false;
    String value;
    // A range, or an entry whose dialog makes a choice of its own.
    if (!control->GetUISetting(value)) return HandleConstraint(control, control->SetControlFromUI());
    return Choose(*control, value, [control] { return control->SetControlFromUI(); });
}

bool JPUIContainer::SetControlSetting(JPUIBase* control, const String& value)
{
    if (!control || control->IsUpdating()) return false;
    return Choose(*control, value, [&] { return control->SetControlSetting(value); });
}

bool JPUIContainer::Choose(JPUIBase& control, const std::optional<String>& value,
                           const std::function<int()>& write)
{
    TurnedSetting& turned = Session().GetTurnedSetting();
    const String key = value ? control.GetTurnedKey(*value) : String();
    const bool isTurned = !key.empty();
    TurnedSetting::Choice choice = [&] {
        // What he has chosen is still to be read from it.
        const auto writing = control.Writing();
        return turned.Begin(isTurned ? key : control.GetKey(), isTurned);
    }();
    // The jobs may have it again by now.
    const bool isBack = isTurned && control.GetTurnedKey(*value) != key;
    const String given = Model().GetSetting(control.GetKey());
    const int result = isBack ? kOk : write();
    // He has chosen it now, also where the job came with the printer's default.
    if (isBack && !control.IsInDialog() && !IsUnknownSetting(*value))
        Model().GetMultiJobInfo()->KeepChoice({control.GetKey(), *value});
    const bool isDone = HandleConstraint(&control, result);
    const bool isTaken = isDone && result != kFailed;
    Strings takenBack = turned.End(std::move(choice), !isTurned || isTaken);
    // It shows what he has chosen, of which a part may still be missing.
    const auto writing = control.Writing(isTaken && !isBack);
    if (isTaken && Model().GetSetting(control.GetKey()) != given)
        StrUtl::DeleteKey(takenBack, control.GetKey());
    if (!control.IsInDialog()) {
        Session().ShowChanges(takenBack, true);
    } else {
        // The windows behind a dialog are told when it closes.
        for (const String& key : takenBack)
            UpdateUIFromControl(key, nullptr);
    }
    return isDone;
}

bool JPUIContainer::HandleConstraint(JPUIBase* control, int result)
{
    if (result == kPrinterConflict) {
        TellPreferredPrinter(control);
        control->Reload();
        return false;
    }
    if (result != kConstrained) {
        if (result == kFailed && !control->KeepsRefusedInput()) control->Reload();
        return true;
    }
    if (control->IsInDialog() && HandleSpecialConstraint(control)) return true;
    // The solution's consequences depend on the whole choice. Refused, it goes back.
    const JobSnapshot before(Model());
    control->WriteBeside();
    {
        const auto dialogOn = control->DialogOn();
        if (!OpenBaseConstraintDlg(control, control->IsInDialog())) {
            before.Restore();
            control->Reload();
            return false;
        }
    }
    control->OnConflictResolved();
    control->UpdateControlSetting();
    return true;
}

void JPUIContainer::TellPreferredPrinter(JPUIBase* control)
{
    String name;
    Model().GetControlOptionNameFromKey(Key::QZVVPreference, Model().GetSetting(Key::QZVVPreference), name,
                                        kSelectedJobs);
    wxString text = UILanguageManager::Localize(
        L"This option is not selectable because you have chosen the prefered printer %s.");
    text.Replace(L"%s", name, false);
    const auto dialogOn = control->DialogOn();
    ShowMessage(control, text, UILanguageManager::Localize(L"Attention"));
}

bool JPUIContainer::OpenBaseConstraintDlg(JPUIBase* control, bool inDialog)
{
    wxWindow* parent = control->GetParent();
    if (!parent->IsTopLevel() && parent->GetParent()) parent = parent->GetParent();
    if (!OpenConstraintDlg(parent, inDialog)) {
        control->Reload();
        return false;
    }
    const auto updating = control->Updating();
    control->ResetItems(false);
    return true;
}

bool JPUIContainer::OpenConstraintDlg(wxWindow* parent, bool)
{
    JPUIBase* pageSize = GetUIBaseFromKeyword(Key::PageSize);
    const SettingDialogs::Conflict conflict{UILanguageManager::Localize(L"Conflict"),
                                            pageSize ? pageSize->GetUIText() : String()};
    const JobSnapshot before(Model());
    const auto solution = SettingDialogs::Of(m_sessionId).ResolveConflict(m_sessionId, parent, conflict);
    if (!solution) return false;

    JPDlgContainer* dialog = JPDlgContainer::Of(this);
    if (dialog && dialog == GetParent()) {
        SetUISettings();
        for (JPUIBase* control : GetControls())
            control->DisplayIcons();
        return true;
    }

    Strings keys = KeysOf(solution->settings);
    StrUtl::AppendKeys(before.GetChanges(), keys, true);
    UpdateControls(keys, true);
    return true;
}

bool JPUIContainer::OpenJobConstraintDlg(wxWindow* parent, int job, KeyValues& settings)
{
    String title = UILanguageManager::Localize(L"Conflict");
    const String name = Session().IsMultiJobLoaded() ? Session().GetJobManager().GetJobName(job) : String();
    if (!name.empty()) title += UILanguageManager::Localize(L": ") + name;
    return AskForSolution(m_sessionId, parent, title, {}, settings);
}

bool JPUIContainer::OpenJobConstraintDlg(wxWindow* parent, KeyValues& settings, const String& documentSize)
{
    return AskForSolution(m_sessionId, parent, UILanguageManager::Localize(L"Conflict"), documentSize,
                          settings);
}

void JPUIContainer::SetJobControlSettings(int job, const KeyValues& settings)
{
    for (const KeyValue& setting : settings) {
        Model().SetJobControlSetting(job, setting);
        Model().GetMultiJobInfo()->SetOnOwnPrinter(job, setting);
    }
}

void JPUIContainer::UpdateControls(const Strings& keys, bool notify)
{
    const auto isShownHere = [this](const String& key) { return GetUIBaseFromKeyword(key) != nullptr; };
    Session().ShowChanges(keys, notify && AnyOf(keys, isShownHere));
}

void JPUIContainer::UpdateUIFromControl(const String& key, wxWindow* source)
{
    const Showing showing(Model());
    for (const String& dependant : SettingRules(Session()).GetDependants(key))
        if (FindOwnControl(dependant)) EnableControlUI(dependant);
    for (const String& length : GetLengthsInUnitOf(Model(), key))
        if (JPUIBase* control = FindOwnControl(length)) control->Reload();
    // A description may say what disables a control without listing it among the updates of that keyword.
    for (const UIBase_X* other : std::vector(GetUIs()))
        if (HasKey(Model().GetControlDisabledKeyValue(other->GetKey()), key))
            EnableControlUI(other->GetKey());

    JPUIBase* control = FindOwnControl(key);
    if (!control || !control->CanUpdate(source)) return;
    {
        const auto updating = control->Updating();
        control->ResetCurvePresetItems();
        control->ResetOutputProfileOptions();
        control->UpdateUIFromControl();
    }
    UpdateUI(control, false);
    {
        const auto updating = control->Updating();
        control->DisplayIcons();
        control->ResetItems(true);
    }
    EnableUpdatedKey(control->GetKey());
}

void JPUIContainer::SetUISettings()
{
    const Showing showing(Model());
    for (JPUIBase* control : GetControls())
        control->Reload();
}

void JPUIContainer::UpdateUIs()
{
    for (JPUIBase* control : GetControls()) {
        control->DisplayIcons();
        UpdateUI(control, false);
    }
}

void JPUIContainer::UpdateUIOptions(const String& key, const Strings& options)
{
    JPUIBase* control = GetUIBaseFromKeyword(key);
    if (!control) return;
    const auto updating = control->Updating();
    control->SetOptions(options, true);
}

void JPUIContainer::ResetUIOptions(const String& key)
{
    JPUIBase* control = FindOwnControl(key);
    if (!control) return;
    const auto updating = control->Updating();
    control->ResetOptions();
}

void JPUIContainer::EnableUIs(bool enable)
{
    for (JPUIBase* control : GetControls())
        EnableUI(control, enable);
}

void JPUIContainer::EnableUI(JPUIBase* control, bool enable)
{
    if (!control) return;
    const String& key = control->GetKey();
    Strings reasons;
    if (!control->IsInDialog()) reasons = SettingRules(Session()).GetDisablingKeys(key);
    if (const QZSettingControl* setting = Model().FindSettingControl(key)) {
        StrUtl::AppendKeys(setting->GetDisablingKeys(kSelectedJobs), reasons, true);
        // Where the jobs forbid it, no other setting would help.
        const String refusal = setting->m_enabled ? String() : Session().GetJobManager().GetRefusal(key);
        if (!refusal.empty()) reasons = {refusal};
    }
    // What the model does not know, such as a button, stays as asked.
    if (enable) Model().GetControlEnabled(key, enable);
    control->EnableUI(enable && reasons.empty());
    if (reasons.empty() && !control->IsThisEnabled() && Session().IsHeldByMedium(key))
        reasons.emplace_back(Key::QZPCMID);
    control->SetDisabledKeys(reasons);
}

void JPUIContainer::EnableUI(const String& key, bool enable)
{
    EnableUI(GetUIBaseFromKeyword(key), enable);
}

bool JPUIContainer::EnableControlUI(const String& key)
{
    JPUIBase* control = FindOwnControl(key);
    EnableUI(control, true);
    return control != nullptr;
}

void JPUIContainer::EnableUpdatedKey(const String& key)
{
    KeyValues links;
    Model().GetControlUpdateKeyValues(key, links);
    for (const KeyValue& link : links)
        Session().GetMainUI().EnableControlUI(link.key);
}

bool JPUIContainer::Describe(const String& key, String& name, String& value)
{
    if (!UIContainer_X::Describe(key, name, value)) {
        SessionWindow& window = Session().GetMainUI();
        if (!key.StartsWith(L"*"))
            value = key;
        else if (window.GetControlUIName(key, name) >= 0)
            window.OptionKeyToDisplayStringUIFormat(key, Model().GetSetting(key), value, kSelectedJobs);
        else
            return false;
    }
    if (value.empty() && IsUnknownSetting(Model().GetSetting(key)) && Session().GetSelectedJobs().size() > 1)
        value = UILanguageManager::Localize1(L"multiple jobs selected");
    return true;
}

void JPUIContainer::OnDocumentSizeEvent(wxCommandEvent&)
{
    JPUIBase* control = GetUIBaseFromKeyword(Key::PageSize);
    auto* documentSize = dynamic_cast<DocumentSizeControl*>(control);
    if (!documentSize) return;
    documentSize->TransferDocSizeConstraintsToSameAsPageSize();
    if (HandlePrintSizeConstraintForSameAsPageSize()) {
        SetControlFromUI(control);
    } else {
        documentSize->ResetDocumentSizeControl();
        control->Reload();
    }
    control->ResetItems(false);
}

bool JPUIContainer::HandlePrintSizeConstraintForSameAsPageSize()
{
    JPUIBase* printSize = GetUIBaseFromKeyword(Key::QZPrintSize);
    return !printSize || SetControlFromUI(printSize);
}
