/*
 * Ties one control to one keyword of the model. SetUIFromControl carries the model's value to the
 * widgets, and SetControlFromUI carries the selection back through SetControlSetting, which writes
 * it and then runs what follows a change. A refresh holds the flag of Updating(), and both writing
 * methods return early while it is up, so that a refresh cannot write back what it has just shown.
 * Options are looked up in m_printer but settings are kept in Model(), so option keys are
 * translated on the way between the two. Lock and show/hide changes reach the model first and the
 * main window last.
 */
#include "JPUIBaseControl.h"

#include "JPUIContainer.h"
#include "SharedBitmaps.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ConstraintsSuspended.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ForeignSettings.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"
#include "jp/jobproperties/jpmanager/rules/JobSnapshot.h"
#include "jp/jobproperties/jpmanager/rules/OneJobAtATime.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/widgets/fields/CNSpinCtrl.h"

#include <wx/button.h>
#include <wx/textctrl.h>

namespace
{
struct OnOff {
    const wchar_t* on;
    const wchar_t* off;
};
/// In the order in which they are tried; the last pair stays when none fits.
constexpr OnOff kOnOffKeys[] = {{L"ON", L"OFF"}, {kTrue, kFalse}, {L"Yes", L"No"}, {L"SEPSIM", L"SEPOUT"}};

/// The main window's control of a keyword, in the customization tool alone.
JPUIBase* CustomizedControl(const JPUISession& session, const String& key)
{
    // The result is also null when the main window has no such control for the key, so callers
    // must test it.
    if (!session.GetUiType().customization) return nullptr;
    return dynamic_cast<JPUIBase*>(session.GetMainUI().GetUIBaseFromKeyword(key));
}
}  // namespace

JPUIBaseControl::JPUIBaseControl(long session, wxWindow* parent, const String& keyword, int flags)
    : JPUIBase(session, parent, keyword, flags), m_printer(FindPrinter())
{
    Model().ControlHasIcon(keyword, m_bHasIcon);
}

JPUIBaseControl::JPUIBaseControl(long session, wxWindow* parent, const String& keyword, const String& label,
                                 int flags)
    : JPUIBase(session, parent, keyword, label, flags), m_printer(FindPrinter())
{
    Model().ControlHasIcon(keyword, m_bHasIcon);
}

// Runs in the initializer lists of the constructors, so it may use only the base part, which is
// complete by then. The simple UI takes the printer of the selection if that one has the keyword;
// otherwise the model itself serves, and translations then run from the model to itself.
QZControlInfo& JPUIBaseControl::FindPrinter() const
{
    if (!IsSimpleUI()) return Model();
    QZControlInfo& printer = Session().GetPrinterOfSelection();
    return printer.FindOptionControl(m_strKey) ? printer : Model();
}

bool JPUIBaseControl::GetControlSetting(String& value)
{
    return Model().GetControlCurrentSetting(m_strKey, value) >= 0;
}

// Ignores whether the read succeeds: the text stays empty if the model leaves it untouched, and
// IsSettingChanged then compares with that.
String JPUIBaseControl::GetSetting()
{
    String value;
    GetControlSetting(value);
    return value;
}

// The option carries the model's key, so it is translated before m_printer is asked. It counts as
// free unless the printer sets the flag.
bool JPUIBaseControl::IsBlocked(const KeyValue& option) const
{
    bool blocked = false;
    m_printer.IsControlOptionConstrained({option.key, Translate(option, Model(), m_printer)}, blocked);
    return blocked;
}

bool JPUIBaseControl::IsHiddenInTool()
{
    return Session().GetUiType().customization && !GetControlShowHide();
}

bool JPUIBaseControl::SetUIFromControl()
{
    const auto updating = Updating();
    String value;
    bool shown = GetControlSetting(value);
    // With an index setting, "2" selects entry 2 directly. The unknown setting must not be read as
    // a number, so it goes by its key.
    if (shown && m_bIndexSetting && !IsUnknownSetting(value))
        SetUISelection(LeadingNumber(value));
    else if (shown)
        shown = SetUISetting(value);
    // Needed after a failure too, because the button depends on the show/hide state and not on the
    // value.
    UpdateUIShowHide();
    return shown;
}

int JPUIBaseControl::SetControlFromUI()
{
    if (IsUpdating()) return kOk;
    const long index = GetUISelection();
    // A choice that is not selectable is taken back by showing the model's value again; nothing is
    // written.
    if (!IsSelectable(static_cast<int>(index))) {
        UpdateUIFromControl();
        return kFailed;
    }
    // For an index setting this text is already the value: entry 2 gives "2". Otherwise
    // GetUISetting replaces it with an option key. The entry for differing values goes by key as
    // well, since its index would be stored like that of a real option.
    String value = StrFmt::GetTxt(index);
    // A text without an option key must not pass for values that differ.
    const bool byIndex = m_bIndexSetting && !(m_bUnknownShown && GetUIText() == GetUnknownSettingName());
    if (byIndex ? index < 0 : !GetUISetting(value)) return kFailed;
    return SetControlSetting(value);
}

int JPUIBaseControl::SetControlSetting(const String& value)
{
    if (IsUpdating()) return kFailed;
    // Has to be found before the write, after which GetSetting would give the new value.
    const bool changed = IsSettingChanged(value);
    // Also for a change that waits for the solution of a conflict.
    m_formerSettings = SettingRules(Session()).Remember({m_strKey});
    // Choosing the unknown setting with several jobs loaded gives each selected job its own
    // default back. That happens before the write below, and a refusal there ends the call.
    const bool jobsKeepTheirs = IsUnknownSetting(value) && Session().IsMultiJobLoaded();
    if (jobsKeepTheirs && changed && !GiveBackOwnSettings()) return kFailed;
    const int result = jobsKeepTheirs ? Model().SetControlCurrentSetting(m_strKey, value)
                       : changed      ? SetCheckedInEachJob(Session(), {m_strKey, value})
                                      : Model().SetControlSetting(m_strKey, value);
    // An unchanged value has been written again by now, but it is not recorded as a choice and
    // UpdateControlSetting does not run.
    if (result < 0 || !changed) return result;
    // Dialogs can still be cancelled.
    if (!jobsKeepTheirs && !IsInDialog()) Model().GetMultiJobInfo()->KeepChoice({m_strKey, value});
    UpdateControlSetting();
    // What a job has got back may be the printer's default.
    if (jobsKeepTheirs && !IsInDialog())
        for (const int job : Session().GetSelectedJobs())
            Model().GetMultiJobInfo()->ForgetChoice(job, m_strKey);
    // The printers of some jobs lack it, or all of them an option.
    const bool isRefused = Model().FindOptionControl(m_strKey) && IsSettingChanged(value);
    // The widgets still show what the user picked. If the model now reads back as unknown or as
    // another value, they are reloaded to show what was really stored.
    if (!jobsKeepTheirs && (IsSettingUnknown() || isRefused)) SetUIFromControl();
    return result;
}

// Sets the selected jobs to their defaults one at a time, all or nothing: if the user rejects the
// solution of one conflict, the jobs already changed are put back too.
bool JPUIBaseControl::GiveBackOwnSettings()
{
    const std::vector<int> jobs = Session().GetSelectedJobs();
    const JobSnapshot before(Model());
    bool isAccepted = true;
    {
        ShownJobs alone(Model());
        for (const int job : jobs) {
            KeyValue own(m_strKey);
            // Jobs without a default for the keyword, or already at it, are left alone and can
            // cause no conflict.
            if (Model().GetJobControlDefaultSetting(job, own) < 0 ||
                own.value == Model().GetSetting(own.key, job))
                continue;
            // The job is shown alone so that the write and its conflict concern only this one.
            // After a refusal the condition below stops at isAccepted, so later jobs are not
            // written.
            alone.Show({job});
            // What was chosen meanwhile may stand against it.
            isAccepted = isAccepted && (!IsConflict(SetCheckedInEachJob(Session(), own)) ||
                                        Session().GetMainUI().OpenConstraintDlg(this));
        }
    }
    // Comes after the block, when `alone` is gone, so that the result is shown or restored for the
    // whole selection.
    if (isAccepted)
        Session().ShowChanges(before.GetChanges(), false);
    else
        before.Restore();
    return isAccepted;
}

String JPUIBaseControl::GetTurnedKey(const String& value)
{
    return Model().FindOptionControl(m_strKey) && IsSettingChanged(value) ? m_strKey : String();
}

bool JPUIBaseControl::IsSettingChanged(const String& value)
{
    return value != GetSetting();
}

bool JPUIBaseControl::IsSettingUnknown()
{
    return IsUnknownSetting(GetSetting());
}

// When several options share a name, the duplicate count tells which one is meant.
bool JPUIBaseControl::DisplayStringToOptionKey(const String& display, String& key)
{
    const bool unknown = m_bUnknownShown && display == GetUnknownSettingName();
    if (!unknown && m_printer.GetControlOptionKeyFromName(m_strKey, display, key, kSelectedJobs,
                                                          GetDuplicateNameNumbers()) >= 0) {
        key = Translate({m_strKey, key}, m_printer, Model());
        return true;
    }
    // The key is the unknown setting even when the text matches nothing, so only the result tells
    // a real choice of that entry from a failed lookup.
    key = GetUnknownSetting();
    return unknown;
}

// The unknown setting always succeeds, with an empty text when the list has no entry for it.
bool JPUIBaseControl::OptionKeyToDisplayString(const String& key, String& display)
{
    if (!IsUnknownSetting(key))
        return m_printer.GetControlOptionNameFromKey(m_strKey, Translate({m_strKey, key}, Model(), m_printer),
                                                     display, kSelectedJobs) >= 0;
    display = m_bUnknownShown ? GetUnknownSettingName() : String();
    return true;
}

void JPUIBaseControl::GetControlOptionNames(const String& key, Strings& names, bool withUnknown)
{
    m_printer.GetControlOptionNames(key, names);
    if (withUnknown) SetUnknownSetting(names);
}

Strings JPUIBaseControl::GetOptionNames(bool withUnknown)
{
    Strings names;
    GetControlOptionNames(m_strKey, names, withUnknown);
    return names;
}

// The flag must go with the entry, because the conversions and SetControlFromUI recognise the name
// only while it is set. Standing last, the entry leaves the indexes of the real options as they
// are. A second call on the same list would add it twice.
void JPUIBaseControl::SetUnknownSetting(Strings& names)
{
    m_bUnknownShown = true;
    names.push_back(GetUnknownSettingName());
}

String JPUIBaseControl::GetUnknownSettingName() const
{
    return Session().GetUnknownSettingName();
}

bool JPUIBaseControl::IsUnknownSettingAllowed() const
{
    return Session().IsUnknownSettingAllowed(m_strKey);
}

// Takes the model's own spelling of the keys. With {"off", "Left", "Right"} the first pair fits:
// off becomes "off", and as there is no "ON", on becomes the first other key, "Left". With
// {"Left", "off"} it is again "Left", now at index 0. With "off" alone, on stays "ON".
void JPUIBaseControl::InitOnOffKeys(wxString& on, wxString& off) const
{
    Strings keys;
    Model().GetControlOptionKeys(m_strKey, keys);
    for (const OnOff& pair : kOnOffKeys) {
        on = pair.on;
        off = pair.off;
        const auto find = [&keys](const wchar_t* word) {
            return std::find_if(keys.begin(), keys.end(),
                                [word](auto& key) { return key.CompareNoCase(word) == 0; });
        };
        const auto offKey = find(pair.off);
        if (offKey == keys.end()) continue;
        off = *offKey;
        // The first option may be the printer's default, which is neither.
        if (const auto onKey = find(pair.on); onKey != keys.end())
            on = *onKey;
        else if (keys.size() > 1)
            on = keys[offKey == keys.begin() ? 1 : 0];
        return;
    }
}

// Where locks are not saved, a keyword counts as locked when it has a definite setting.
bool JPUIBaseControl::GetControlLocked()
{
    if (Session().GetUiType().savesLocks) {
        bool locked = false;
        Model().GetControlLocked(m_strKey, locked);
        return locked;
    }
    String value;
    return GetControlSetting(value) && !IsUnknownSetting(value);
}

int JPUIBaseControl::SetControlLocked(bool locked)
{
    JPUISession& session = Session();
    if (session.GetUiType().savesLocks) {
        Model().SetControlLocked(m_strKey, locked);
        session.UpdateControlLocked(m_strKey, locked);
        if (JPUIBase* control = CustomizedControl(session, m_strKey))
            control->UpdateControlLocked(m_strKey, locked);
    } else if (locked) {
        // Locking has nothing to do here, since only choosing a value makes the keyword locked.
        // Unlocking writes the unknown setting instead, which GetControlLocked reads as not
        // locked.
        return 0;
    } else {
        SetControlSetting(GetUnknownSetting());
        UpdateUIFromControl();
    }
    session.GetMainUI().UpdateUIFromControl(m_strKey, this);
    return 1;
}

bool JPUIBaseControl::GetControlShowHide()
{
    bool shown = true;
    Model().GetControlShowHide(m_strKey, shown);
    return shown;
}

// The model is changed first, since the refreshes that follow read the state from it.
bool JPUIBaseControl::SetControlShowHide(bool shown)
{
    JPUISession& session = Session();
    Model().SetControlShowHide(m_strKey, shown);
    session.UpdateControlShowHide(m_strKey, shown);
    if (JPUIBase* control = CustomizedControl(session, m_strKey)) {
        control->UpdateControlShowHide(m_strKey, shown);
        control->UpdateUIShowHide();
    }
    session.GetMainUI().UpdateUIFromControl(m_strKey, this);
    return true;
}

void JPUIBaseControl::UpdateUIShowHide()
{
    if (!GetButton() || !Session().GetUiType().customization) return;
    // The qualified call passes over overrides, so the button follows the state of this keyword
    // itself.
    GetButton()->Enable(JPUIBaseControl::GetControlShowHide() &&
                        m_strKey.CompareNoCase(Key::QZPCPadCover) != 0);
}

wxBitmap JPUIBaseControl::GetUIIconBitmap()
{
    if (!HasIcon()) return wxNullBitmap;
    // A scale goes on to its usual picture even when unknown. Others get the picture for differing
    // values only if several jobs are selected, and none otherwise.
    if (IsSettingUnknown() && m_strKey != Key::QZScale) {
        const bool differs = Session().GetUIConfig().m_bMultiJobSelected;
        return differs ? SharedBitmaps::GetNamedBitmap("values_differ") : wxNullBitmap;
    }
    String value = GetSetting();
    // Any other value names a control bar of the user's own.
    if (m_strKey == Key::QZControlBar && value != kFalse &&
        value != Model().GetPrinterDefaultOption(m_strKey))
        value = kTrue;
    const int id = Session().GetControlOptionIconId(m_strKey, value);
    return id < 0 ? SharedBitmaps::GetCommonBitmap(CommonBitmap::IconFrame)
                  : SharedBitmaps::GetFramedBitmap(id);
}

// Puts back the earlier selection after a number out of range, writes it, and returns the user to
// the field.
void JPUIBaseControl::HandleRangeErrorMessage(const wxString& min, const wxString& max, long restoreSelection,
                                              wxWindow* focus)
{
    const auto* whole = dynamic_cast<CNSpinCtrl*>(focus);
    DisplayRangeErrorMessage(min, max, whole && whole->IsFraction());
    {
        // The flag must fall before the container writes the control below, because
        // SetControlFromUI does nothing while it is up.
        const auto updating = Updating();
        SetUISelection(restoreSelection);
    }
    if (JPUIContainer* container = FindContainer()) container->SetControlFromUI(this);
    RestoreControlUI();

    SessionWindow& mainWindow = Session().GetMainUI();
    mainWindow.UpdateUIFromControl(m_strKey);
    if (!IsSimpleUI()) mainWindow.SelectGroupPanel(this);

    // Focus comes last, after the refresh and the change of panel. The text is selected so that
    // typing replaces the refused number.
    if (!focus) return;
    focus->SetFocus();
    if (auto* field = dynamic_cast<CNNumberField*>(focus)) field->SelectAll();
    if (auto* text = dynamic_cast<wxTextCtrl*>(focus)) text->SelectAll();
}
