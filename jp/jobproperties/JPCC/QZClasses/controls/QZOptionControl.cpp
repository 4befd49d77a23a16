/*
 * Keeps the options of one control, finds them by key, and answers what blocks them and what they
 * block. Options stand either in the offered list or among those left out; the control owns both,
 * and one index by key covers both, so a hidden option is still found. A new setting is first
 * matched to a key and then checked against constraints, the chosen printer and mixed media, in
 * that order. An option must leave the lists and the index, and then lose the constraints and
 * conditions that name it, before it is deleted. Replacing the whole list carries constraints over
 * to new options of equal keys. A variant for page ranges also accepts texts that are no options.
 */
#include "QZOptionControl.h"

#include "jp/core/Lists.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/PrintRange.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZCustomSizeInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"

#include <algorithm>
#include <unordered_set>

namespace
{
// Looks at the characters alone: "1-4,7" passes, but so do "7-2" and "-", and a text with a blank
// fails.
bool IsPageRange(const String& text)
{
    return !text.empty() && text.find_first_not_of(L"0123456789,;-") == String::npos;
}

/// It holds always, and its conflict is solved with the user's consent.
bool IsPlain(const QZConstraint& constraint)
{
    // A constraint that passes can be put back from a (keyword, option key) pair, so
    // SetDynamicOptoins copies only the others.
    return constraint.m_resolvable && !constraint.m_autoSolved && !constraint.m_useGroups;
}

/// Which options the loaded jobs may have, their own printers say.
bool AreOfOtherPrinters(const QZControlInfo& model)
{
    const QZMultiJobInfo* info = model.GetMultiJobInfo();
    const std::vector<int>& jobs = model.m_loadedJobs;
    // The test for an empty list is needed because all_of is true when there are no jobs. One
    // loaded job of this model's own printer is enough for false.
    return info && !jobs.empty() &&
           std::all_of(jobs.begin(), jobs.end(), [&](int job) { return &info->GetPrinter(job) != &model; });
}
}  // namespace

QZOptionControl::QZOptionControl(QZControlInfo* model, const String& keyword, const String& group,
                                 CTRL_UITYPE type, const String& flags, const String& name)
    : QZSettingControl(model, keyword, group, type, flags, name)
{
}

QZOptionControl::~QZOptionControl()
{
    // Brings the hidden options back into m_options, so that the removal and the deletion below
    // reach them too.
    ListAllOptions();
    QZOption::RemoveControlledConstraints(m_options, nullptr);
    // What is left here is controlled by the control as a whole. The list shrinks while the
    // constraints go, so the loop reads its end afresh and relies on every pass taking something
    // out. A constraint without a blocked option belongs to no option that could remove it, so it
    // is just detached.
    while (!m_controlled.empty()) {
        QZConstraint* const constraint = m_controlled.back();
        if (constraint->m_blocked)
            constraint->m_blocked->RemoveConstraints(m_keyword);
        else
            constraint->SetControllingOption(nullptr);
    }
    for (QZOption* option : m_options)
        delete option;
}

// The order matters to IndexOptions, where the first option of a key wins. The visitor must not
// add or remove options, since both lists are being walked.
template <typename Visit>
void QZOptionControl::VisitAllOptions(Visit visit) const
{
    std::for_each(m_options.begin(), m_options.end(), visit);
    std::for_each(m_leftOut.begin(), m_leftOut.end(), visit);
}

void QZOptionControl::RemoveAllConstraints()
{
    // Hidden options have constraints as well. They stay in the offered list afterwards, so this
    // does not suit a control that goes on being shown.
    ListAllOptions();
    for (QZOption* option : m_options)
        option->RemoveAllConstraints();
}

// ---------------------------------------------------------------------- Settings

QZOption* QZOptionControl::GetCurrent() const
{
    // The index covers hidden options, so the current option may be one that is not offered.
    return GetOptionByOptionKeyword(m_setting);
}

bool QZOptionControl::IsOptionActive(const QZOption* option) const
{
    // Compares keys rather than pointers: of two options with the same key, both are active.
    return option && option->m_control == this && option->m_key == m_setting;
}

bool QZOptionControl::HasOption(const QZOption* option) const
{
    return option && option->m_control == this;
}

int QZOptionControl::GetOptionName(const String& key, String& name) const
{
    const QZOption* option = GetOptionByOptionKeyword(key);
    name = option ? option->m_name : String();
    return option ? kOk : kFailed;
}

// Returns the position in the offered list, not kOk. `duplicate` says how many options of that
// name to pass over, and it counts down only on a match. With the name at positions 0 and 3 and a
// duplicate of 1, position 0 is skipped (1 > 0) and 3 is returned (0 > 0 is false). The key is
// empty on failure.
int QZOptionControl::GetOptionKey(const String& name, String& key, int duplicate) const
{
    key.clear();
    for (size_t i = 0; i < m_options.size(); ++i) {
        if (!m_options[i]->HasName(name) || duplicate-- > 0) continue;
        key = m_options[i]->m_key;
        return static_cast<int>(i);
    }
    return kFailed;
}

int QZOptionControl::IsValidValue(const String& key) const
{
    return GetOptionByOptionKeyword(key) ? kOk : kFailed;
}

// An exact key wins over one that differs in case, and the option's own spelling is returned. A
// value that matches nothing comes back unchanged, so the result is not proof that it is valid;
// IsValidValue tells that.
String QZOptionControl::SetValidSetting(const String& value) const
{
    if (GetOptionByOptionKeyword(value)) return value;
    const QZOption* option = FindByAnyCase(value);
    return option ? option->m_key : value;
}

QZOption* QZOptionControl::FindByAnyCase(const String& value) const
{
    // An empty or unknown setting stands for no option, so it must not be matched to one.
    if (value.empty() || IsUnknownSetting(value)) return nullptr;
    const auto found = std::find_if(m_options.begin(), m_options.end(), [&](const QZOption* option) {
        return option->m_key.length() == value.length() && option->m_key.CmpNoCase(value) == 0;
    });
    return found == m_options.end() ? nullptr : *found;
}

// Reports a conflict but does not change the setting. A value that is no option gives kOk, because
// validity is not judged here.
int QZOptionControl::HandleConstraints(const String& value)
{
    if (!m_model->m_checksValues || m_model->m_loadedJobs.empty() || AreOfOtherPrinters(*m_model)) return kOk;
    QZOption* option = GetOptionByOptionKeyword(value);
    if (!option) option = FindByAnyCase(value);
    if (!option) return kOk;

    // Found out once, because it both helps to find what blocks and decides the result: an option
    // that the printer lacks gives kPrinterConflict even if an ordinary constraint was found
    // first.
    const bool unavailable = IsUnavailable(option);
    QZConstraint* blocking = FindBlockingConstraint(option, unavailable);
    if (!blocking) return kOk;
    m_model->SetConstraintInfo(new QZConstraint(this, option, true, false, true), blocking);
    return unavailable ? kPrinterConflict : kConstrained;
}

QZConstraint* QZOptionControl::FindBlockingConstraint(const QZOption* option, bool unavailable)
{
    QZConstraint* blocking = nullptr;
    // The null keeps mixed media out of this first question. It is asked last, because its answer
    // may have to be replaced by another constraint.
    if (option->IsOptionConstrained(this, nullptr, &blocking)) return blocking;

    if (unavailable)
        return new QZConstraint(m_model, {Key::QZVVPreference, m_model->GetSetting(Key::QZVVPreference)},
                                true, true, true);

    if (!option->IsOptionConstrainedByMixedMedia(this, m_model->GetMixedMediaInfo(), &blocking))
        return nullptr;
    // What blocks is set in an entry, so only giving up the mixed media would help the job. The insertion
    // type describes the next entry; nobody gives up the others for it.
    if (blocking && m_keyword == Key::QZMMInsType) return blocking;
    return new QZConstraint(m_model, {Key::QZMMInUse, kTrue}, true, true, true);
}

// Jobs that share a custom size agree only if its width and height agree too. If two jobs both
// have the custom size but widths of 200 and 300, the common key is known while the width is not,
// so the unknown setting is returned. A side without a control is passed over.
String QZOptionControl::GetMultipleJobsSetting(const std::vector<int>& jobs) const
{
    const String common = QZSettingControl::GetMultipleJobsSetting(jobs);
    const QZCustomSizeInfo* customSize = m_model->FindCustomSizeInfo({m_keyword, common});
    if (jobs.size() < 2 || !customSize) return common;
    for (const String& keyword : {customSize->GetWidthKey(), customSize->GetHeightKey()}) {
        const QZSettingControl* side = m_model->FindSettingControl(keyword);
        if (side && IsUnknownSetting(side->GetMultipleJobsSetting(jobs))) return GetUnknownSetting();
    }
    return common;
}

// ---------------------------------------------------------------------- The list of options

int QZOptionControl::AddOption(const KeyValue& option, bool atFront)
{
    // An empty key is refused, but a key that exists is not: the list may hold it twice.
    // CreateOptions is the one that looks first.
    if (option.key.empty()) return kFailed;
    QZOption* const added = new QZOption(this, option);
    // The index holds views of the option's own text, so an entry must be gone before its option
    // is deleted.
    const std::wstring_view key = added->m_key.ToStdWstring();
    if (atFront) {
        m_options.insert(m_options.begin(), added);
        // An option put in front takes over its key, and emplace would not overwrite the old
        // entry. One added at the end leaves an existing entry alone.
        m_byKey.erase(key);
    } else {
        m_options.push_back(added);
    }
    m_byKey.emplace(key, added);
    return kOk;
}

int QZOptionControl::CreateOptions(const KeyValues& options)
{
    // Stops at the first empty key; the options handled before it stay added or renamed.
    for (const KeyValue& option : options) {
        if (QZOption* present = GetOptionByOptionKeyword(option.key))
            present->m_name = option.value;
        else if (AddOption(option, false) != kOk)
            return kFailed;
    }
    return kOk;
}

int QZOptionControl::DeleteOption(int position)
{
    if (position < 0 || position >= static_cast<int>(m_options.size())) return kFailed;
    QZOption* const option = m_options[position];
    m_options.erase(m_options.begin() + position);
    const auto indexed = m_byKey.find(option->m_key.ToStdWstring());
    // The key of a listed option always has an entry, but the entry may point to a twin and must
    // then stay. With the keys A, A, B the index has two entries; deleting the first A leaves one
    // entry for two options, and that difference makes the rebuild below find the second A.
    if (indexed->second == option) m_byKey.erase(indexed);
    // Another option may have the same key.
    if (m_byKey.size() < m_options.size() + m_leftOut.size()) IndexOptions();
    Discard({option});
    return kOk;
}

int QZOptionControl::DeleteAllOptions()
{
    ListAllOptions();
    // The list and the index are emptied first, so that nothing finds an option while Discard is
    // deleting it.
    const std::vector<QZOption*> options = std::exchange(m_options, {});
    m_byKey.clear();
    Discard(options);
    return kOk;
}

// The options must already be out of both lists and the index. Constraints they control in any
// control go first, then conditions that name them, since either would keep a pointer to a deleted
// option. Taking all options together needs just one walk through the model for the conditions.
void QZOptionControl::Discard(const std::vector<QZOption*>& options)
{
    QZOption::RemoveControlledConstraints(options, nullptr);
    ReplaceConditions(*m_model, options, nullptr);
    for (QZOption* option : options)
        delete option;
}

void QZOptionControl::ReplaceConditions(const QZControlInfo& model, const std::vector<QZOption*>& from,
                                        QZOption* to)
{
    // The walk below visits every option of every option control, so it is made only if some
    // option really is a condition.
    std::vector<const QZOption*> conditions;
    std::copy_if(from.begin(), from.end(), std::back_inserter(conditions),
                 [](const QZOption* option) { return option->m_isCondition; });
    if (conditions.empty()) return;

    std::vector<QZControl*> controls;
    model.GetAllControls(controls);
    for (QZControl* control : controls)
        if (control->IsOptionControl())
            for (const QZOption* condition : conditions)
                static_cast<QZOptionControl*>(control)->ReplaceCondition(condition, to);
}

void QZOptionControl::ReplaceCondition(const QZOption* from, QZOption* to)
{
    VisitAllOptions([=](QZOption* option) { option->ReplaceCondition(from, to); });
}

void QZOptionControl::IndexOptions()
{
    // Offered options are visited first and emplace keeps the first entry, so an offered option
    // wins over a hidden one with the same key.
    m_byKey.clear();
    VisitAllOptions([this](QZOption* option) { m_byKey.emplace(option->m_key.ToStdWstring(), option); });
}

int QZOptionControl::AddPrinterDefault(bool atFront)
{
    // A default that is hidden counts as present and stays hidden.
    if (!GetOptionByOptionKeyword(m_ppdDefault.key)) AddOption(m_ppdDefault, atFront);
    return kOk;
}

void QZOptionControl::SetOptionOrder(const std::vector<QZOption*>& options)
{
    // Starting from the full list lets hidden options return. With the options A, B, C and the
    // order C, A, C, the offered list becomes C, A and B is left out. Nothing is deleted and the
    // index stays valid, as it covers both lists. The pointers must be options of this control,
    // which is not checked.
    ListAllOptions();
    // Each option belongs to the control once, whatever the order says.
    std::unordered_set<const QZOption*> listed;
    std::vector<QZOption*> ordered;
    for (QZOption* option : options)
        if (listed.insert(option).second) ordered.push_back(option);
    std::copy_if(m_options.begin(), m_options.end(), std::back_inserter(m_leftOut),
                 [&](const QZOption* option) { return listed.count(option) == 0; });
    m_options = std::move(ordered);
}

// The order is applied even if creating an option failed, and keys that are still missing are
// passed over. The failure is returned all the same.
int QZOptionControl::OfferOptions(const KeyValues& options)
{
    const int result = CreateOptions(options);
    std::vector<QZOption*> offered;
    for (const KeyValue& option : options)
        if (QZOption* present = GetOptionByOptionKeyword(option.key)) offered.push_back(present);
    SetOptionOrder(offered);
    return result;
}

// Hidden options go to the end. The index needs no change, because it holds them already.
void QZOptionControl::ListAllOptions()
{
    m_options.insert(m_options.end(), m_leftOut.begin(), m_leftOut.end());
    m_leftOut.clear();
}

QZOption* QZOptionControl::GetOptionByOptionKeyword(const String& key) const
{
    const auto found = m_byKey.find(key.ToStdWstring());
    return found == m_byKey.end() ? nullptr : found->second;
}

int QZOptionControl::GetOptionByIndex(int index, String& key) const
{
    if (index < 0 || index >= static_cast<int>(m_options.size())) return kFailed;
    key = m_options[index]->m_key;
    return kOk;
}

int QZOptionControl::GetOptionCount(int& count) const
{
    count = static_cast<int>(m_options.size());
    return kOk;
}

int QZOptionControl::GetCurrentOptionIndex(int& index) const
{
    // Fails for a current option that is hidden as well as for a setting that is no option. The
    // null from GetCurrent is never found in the list.
    const auto found = std::find(m_options.begin(), m_options.end(), GetCurrent());
    if (found == m_options.end()) return kFailed;
    index = static_cast<int>(found - m_options.begin());
    return kOk;
}

// Adds to what the caller's list already holds. GetOptionKeys uses the same order, so two lists
// that start empty match by position.
int QZOptionControl::GetOptionNames(Strings& names) const
{
    for (const QZOption* option : m_options)
        names.push_back(option->m_name);
    return kOk;
}

int QZOptionControl::GetOptionKeys(Strings& keys) const
{
    for (const QZOption* option : m_options)
        keys.push_back(option->m_key);
    return kOk;
}

int QZOptionControl::GetOptionInstalledKeys(Strings& keys) const
{
    // Ordinary conflicts with other settings do not count here: an option blocked by one of those
    // is still listed.
    for (const QZOption* option : m_options)
        if (option->m_enabled && !IsBlockedByInstallableOptions(option)) keys.push_back(option->m_key);
    return kOk;
}

// ---------------------------------------------------------------------- One option

int QZOptionControl::GetOptionEnabled(const String& key, bool& enabled) const
{
    const QZOption* option = GetOptionByOptionKeyword(key);
    if (!option) return kFailed;
    enabled = option->m_enabled;
    return kOk;
}

int QZOptionControl::SetOptionEnabled(const String& key, bool enabled)
{
    QZOption* option = GetOptionByOptionKeyword(key);
    if (!option) return kFailed;
    option->m_enabled = enabled;
    return kOk;
}

int QZOptionControl::SetOptionAvailableBits(const String& key, int bits)
{
    QZOption* option = GetOptionByOptionKeyword(key);
    if (!option) return kFailed;
    option->m_availableBits = bits;
    return kOk;
}

int QZOptionControl::SetOptionName(const String& key, const String& name)
{
    QZOption* option = GetOptionByOptionKeyword(key);
    if (!option) return kFailed;
    option->m_name = name;
    return kOk;
}

// ---------------------------------------------------------------------- Questions about options

bool QZOptionControl::IsUnavailable(const QZOption* option) const
{
    // All bits set is the default and means every printer, so there is no need to look for the
    // chosen one.
    if (option->m_availableBits == -1) return false;
    const QZOptionControl* printers = m_model->FindOptionControl(Key::QZVVPreference);
    return printers && !option->IsAvailableOn(printers->GetCurrent());
}

bool QZOptionControl::IsBlockedByInstallableOptions(const QZOption* option) const
{
    const std::vector<QZConstraint*>& constraints = option->GetConstraints();
    // Some constraints have no controlling control, so that is tested before its group is read. An
    // inactive constraint does not count.
    return std::any_of(constraints.begin(), constraints.end(), [](const QZConstraint* constraint) {
        return constraint->m_control && constraint->m_control->m_group == Key::InstallableOptions &&
               constraint->IsActive();
    });
}

int QZOptionControl::IsOptionConstrained(const String& key, bool& constrained, QZConstraint** out) const
{
    constrained = false;
    const QZOption* option = GetOptionByOptionKeyword(key);
    if (!option) return kFailed;
    // If the printer's lack of the option is the sole reason, the answer is true without a
    // constraint in `out`, so callers must not take one for granted. For jobs of other printers
    // the answer is always false.
    constrained = !AreOfOtherPrinters(*m_model) &&
                  (option->IsOptionConstrained(option->m_control, m_model->GetMixedMediaInfo(), out) ||
                   IsUnavailable(option));
    return kOk;
}

int QZOptionControl::IsOptionConstrainedyInstallableOptions(const String& key, bool& constrained) const
{
    const QZOption* option = GetOptionByOptionKeyword(key);
    if (!option) return kFailed;
    constrained = IsBlockedByInstallableOptions(option);
    return kOk;
}

int QZOptionControl::IsOptionConstrainedyInstallableOptions(bool& constrained) const
{
    // Asks about the current setting. If that is no option, the call fails and `constrained` keeps
    // its old value.
    return IsOptionConstrainedyInstallableOptions(m_setting, constrained);
}

// Lists the enabled constraints, whether or not they are active at the moment, and adds them to
// what `out` already holds.
int QZOptionControl::GetOptionConstrainingControls(const String& key, KeyValues& out) const
{
    const QZOption* option = GetOptionByOptionKeyword(key);
    if (!option) return kFailed;
    for (const QZConstraint* constraint : option->GetConstraints())
        if (constraint->m_enabled)
            out.emplace_back(constraint->GetControlKeyword(), constraint->GetOptionKey());
    return kOk;
}

void QZOptionControl::GetBlockedOptions(const QZOption* by, Strings& keys) const
{
    // The controlled constraints have no order, may name an option twice, reach into other
    // controls and may lack a blocked option. Collecting them first and then walking the offered
    // list gives each offered option once, in list order, and drops the rest.
    std::unordered_set<const QZOption*> blocked;
    for (const QZConstraint* constraint : by->GetControlledConstraints())
        blocked.insert(constraint->GetBlockedOption());
    for (const QZOption* option : m_options)
        if (blocked.count(option)) keys.push_back(option->m_key);
}

// ---------------------------------------------------------------------- Constraints that come and go

int QZOptionControl::RemoveOptionConstraints(QZOption* by)
{
    // Only constraints on options of this control go; what `by` blocks elsewhere stays.
    if (by) QZOption::RemoveControlledConstraints({by}, this);
    return kOk;
}

int QZOptionControl::UpdateOptionConstraints(QZOption* from, QZOption* to)
{
    from->MoveControlledConstraints(to, this);
    // Changes conditions within this control only; ReplaceConditions does it for the whole model.
    if (from->m_isCondition) ReplaceCondition(from, to);
    return kOk;
}

int QZOptionControl::DisableConstraints(const String& controllingKeyword, bool disable)
{
    const QZControl* controlling = m_model->FindQZControlFromKeyword(controllingKeyword);
    // A keyword without a control can block nothing, so this is no failure.
    if (!controlling) return kOk;
    VisitAllOptions([=](const QZOption* option) {
        for (QZConstraint* constraint : option->GetConstraints())
            if (constraint->m_control == controlling) constraint->m_enabled = !disable;
    });
    return kOk;
}

int QZOptionControl::AddAllOptionConstraints(QZControl* control, QZOption* option)
{
    // Does not look for constraints that exist already, so a second call with the same option adds
    // a second set.
    VisitAllOptions([=](QZOption* blocked) {
        if (!blocked->IsOff()) blocked->AddConstraint(new QZConstraint(control, option, true, true, false));
    });
    return kOk;
}

int QZOptionControl::AddOptionConstraints(const String& key, QZOptionControl* source, const String& sourceKey)
{
    QZOption* target = GetOptionByOptionKeyword(key);
    const QZOption* from = source ? source->GetOptionByOptionKeyword(sourceKey) : nullptr;
    if (!target || !from) return kFailed;
    // Works on a copy of the list, because the source may be the target itself, and adding to a
    // list while walking it would invalidate the loop. The constraints are copied as well, so the
    // target owns its own.
    const std::vector<QZConstraint*> constraints = from->GetConstraints();
    for (const QZConstraint* constraint : constraints)
        target->AddConstraint(new QZConstraint(*constraint));
    return kOk;
}

int QZOptionControl::SaveOptionConstraint(const String& key)
{
    QZOption* option = GetOptionByOptionKeyword(key);
    if (!option) return kFailed;
    option->SaveConstraints();
    return kOk;
}

int QZOptionControl::RestoreOptionConstraint(const String& key)
{
    QZOption* option = GetOptionByOptionKeyword(key);
    if (!option) return kFailed;
    option->RestoreConstraints();
    return kOk;
}

int QZOptionControl::SetOptionExtendedConstraints(const String& key, QZOption* target, const Strings& exclude)
{
    const QZOption* option = GetOptionByOptionKeyword(key);
    if (!option || !target) return kFailed;
    // The list is copied in case the target is the option itself. The constraints are not: the
    // target borrows them, and they vanish there when this option loses them.
    const std::vector<QZConstraint*> constraints = option->GetConstraints();
    for (QZConstraint* constraint : constraints)
        if (!Has(exclude, constraint->GetControlKeyword())) target->BorrowConstraint(constraint);
    return kOk;
}

// Pairs that name an unknown control or option are skipped and the result is still kOk; only an
// unknown blocked option fails.
int QZOptionControl::SetOptionConstraints(const OptionConstraints& constraints, const String& prefix)
{
    QZOption* option = GetOptionByOptionKeyword(constraints.first);
    if (!option) option = FindForServerKey(constraints.first, prefix);
    if (!option) return kFailed;
    for (const KeyValue& blocking : constraints.second) {
        QZOptionControl* control = m_model->FindOptionControl(blocking.key);
        if (!control) continue;
        QZOption* by = control->GetOptionByOptionKeyword(blocking.value);
        // An empty value means the whole control: no option has an empty key, so `by` is null and
        // that is accepted. A null for any other value means an unknown option. A constraint that
        // exists is not added again, so the call can be repeated.
        if ((!by && !blocking.value.empty()) || option->FindConstraint(control, by)) continue;
        option->AddConstraint(new QZConstraint(control, by, true, true, false));
    }
    return kOk;
}

QZOption* QZOptionControl::FindForServerKey(const String& key, const String& prefix) const
{
    // The server shortens names, and writes some of them as the bytes of their UTF-8 text.
    KeyValues names;
    m_model->GetMappedOptionKeys(m_keyword, names);
    const int mapped = StrUtl::FindKey(names, key, true);
    const String name = mapped < 0 ? key : names[mapped].key;
    // A name without a mapping is the key itself, which the caller has already looked up.
    if (mapped >= 0)
        if (QZOption* option = GetOptionByOptionKeyword(name)) return option;
    if (QZOption* option = GetOptionByOptionKeyword(prefix + name)) return option;

    // Each byte becomes two digits: the name "A4" gives the prefix followed by "4134", and "é"
    // gives it followed by "C3A9". The byte must be unsigned, or a value above 7F would be widened
    // as a negative number and give too many digits.
    String hexadecimal = prefix;
    for (const unsigned char byte : StrFmt::UnicodeString2UTF8string(name))
        hexadecimal += wxString::Format(L"%02X", byte);
    return GetOptionByOptionKeyword(hexadecimal);
}

int QZOptionControl::SetDynamicOptoins(const KeyValues& options, std::vector<OptionConstraints>& constraints)
{
    // Hidden options are replaced too, and what blocks them is saved with the rest.
    ListAllOptions();
    // Must run before the index is cleared, because the pairs are looked up by key.
    for (const QZOption* option : m_options) {
        OptionConstraints saved(option->m_key, {});
        GetOptionConstrainingControls(option->m_key, saved.second);
        if (!saved.second.empty()) constraints.push_back(std::move(saved));
    }

    // The old options stay alive outside the list. With the index empty, CreateOptions makes new
    // options instead of renaming the old ones.
    const std::vector<QZOption*> replaced = std::exchange(m_options, {});
    m_byKey.clear();
    const int result = CreateOptions(options);
    // What the old options blocked stays blocked by their successors. What blocked them is put back by the
    // caller, as far as a pair can say it.
    for (QZOption* old : replaced) {
        QZOption* successor = GetOptionByOptionKeyword(old->m_key);
        if (!successor) continue;
        // A pair carries just a keyword and a key, so a constraint with special flags would lose
        // them on the way through the caller. It is copied here instead.
        for (const QZConstraint* constraint : old->GetConstraints())
            if (!IsPlain(*constraint)) successor->AddConstraint(new QZConstraint(*constraint));
        // Has to come before Discard, which removes whatever the old options still control. An
        // option without a successor takes its constraints with it.
        m_model->UpdateOptionConstraints(old, successor);
    }
    Discard(replaced);
    return result;
}

// ---------------------------------------------------------------------- Page ranges

int QZPageRangeControl::GetOptionName(const String& key, String& name) const
{
    // A real option comes first, so its own name is used even if its key looks like a range.
    if (QZOptionControl::GetOptionName(key, name) == kOk) return kOk;
    if (!IsPageRange(key)) return kFailed;
    name = key;
    return kOk;
}

int QZPageRangeControl::GetOptionKey(const String& name, String& key, int duplicate) const
{
    const int position = QZOptionControl::GetOptionKey(name, key, duplicate);
    // A range stands in no list, so it gives kOk instead of a position.
    if (position >= 0 || !IsPageRange(name)) return position;
    key = name;
    return kOk;
}

int QZPageRangeControl::IsValidValue(const String& key) const
{
    return IsPageRange(key) ? kOk : QZOptionControl::IsValidValue(key);
}

String QZPageRangeControl::SetValidSetting(const String& value) const
{
    // "1 - 4, 7" becomes "1-4,7". If the result is no range, the value is passed on with its
    // blanks, since they may belong to an option key.
    const String range = WithoutBlanks(value);
    return IsPageRange(range) ? range : QZOptionControl::SetValidSetting(value);
}
