/*
 * Adds, tests and removes the rules by which one option blocks another, and keeps the record of
 * the latest conflict. Side turns keyword pairs into controls and options, and Block attaches a
 * constraint to the blocked option. SetConstraintInfo stores the two halves of a conflict, which
 * GetConstraintInfo later turns into pairs for the caller. Rules for "same as page size" are
 * logged when they are added, so that they can be taken out again.
 */
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZConstraintHandler.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"

#include <algorithm>
#include <cwchar>

namespace
{
/// An option by (keyword, option key); without an option key the whole control.
struct Side {
    // Control and option are looked up once. The pointers are borrowed from the model, so a Side
    // must be made anew after the options of its control have been replaced.
    Side(const QZControlInfo& model, const KeyValue& pair)
        : control(model.FindOptionControl(pair.key)),
          option(control ? control->GetOptionByOptionKeyword(pair.value) : nullptr),
          isWhole(pair.value.empty())
    {
    }

    // An unknown option key is not the same as none: an empty key means the whole control and
    // exists, while a key that the control lacks does not.
    bool Exists() const { return control && (option || isWhole); }

    QZOptionControl* control;
    QZOption* option;
    bool isWhole;
};

void Block(const Side& controlling, QZOption* blocked, bool autoSolved)
{
    if (blocked->FindConstraint(controlling.control, controlling.option)) return;
    auto* constraint = new QZConstraint(controlling.control, controlling.option, true, true, false);
    constraint->m_autoSolved = autoSolved;
    blocked->AddConstraint(constraint);
}

void Block(const Side& controlling, const Side& blocked, bool autoSolved)
{
    if (blocked.option) return Block(controlling, blocked.option, autoSolved);
    // Blocking a whole control spares the options that are off, which stay as a way out of the
    // conflict.
    for (QZOption* option : blocked.control->GetOptions())
        if (!option->IsOff()) Block(controlling, option, autoSolved);
}

/// The record keeps what belongs to it; of an option's constraint, which may go at any time, it keeps a copy.
void Store(std::unique_ptr<QZConstraint>& side, QZConstraint* constraint)
{
    // reset() with the pointer that it already holds would delete the object and keep a dangling
    // pointer, so this case must leave first.
    if (constraint == side.get()) return;
    // Null clears the record. A temporary constraint that blocks no option is taken over as it is,
    // so the caller must not delete it afterwards.
    if (!constraint || (constraint->m_temporary && !constraint->GetBlockedOption())) {
        side.reset(constraint);
        return;
    }
    // The constructor does not take m_autoSolved, so it is carried over by hand.
    const bool autoSolved = constraint->m_autoSolved;
    side = std::make_unique<QZConstraint>(constraint->m_control, constraint->m_option, constraint->m_enabled,
                                          constraint->m_resolvable, true);
    side->m_autoSolved = autoSolved;
}
}  // namespace

int QZControlInfo::AddConstraint(const KeyValue& controlling, const KeyValue& blocked, bool bothWays,
                                 bool autoSolved)
{
    const Side from(*this, controlling);
    const Side to(*this, blocked);
    // Both ends are checked before the first change, so a failure leaves no half of a two-way
    // rule. With bothWays and a whole control as the controlling side, the options of that control
    // that are not off are blocked one by one.
    if (!from.Exists() || !to.Exists()) return kFailed;
    Block(from, to, autoSolved);
    if (bothWays) Block(to, from, autoSolved);
    return kOk;
}

int QZControlInfo::HandleConstraints(const KeyValues& pairs)
{
    // Pairs come two by two, the controlling one first. Five pairs give two rules, and the fifth
    // is ignored. A rule about a control that the model lacks is skipped, because the result of
    // AddConstraint is not used.
    for (size_t i = 0; i + 1 < pairs.size(); i += 2)
        AddConstraint(pairs[i], pairs[i + 1], false, false);
    m_szExtraConstraintConditions.clear();
    m_szConstraintControlOptions.clear();
    HandleSpecialConstraints();
    CreateBookletCoverInTypeConstraints();
    return kOk;
}

void QZControlInfo::DeleteConstraints()
{
    m_requested.reset();
    m_conflicting.reset();

    Strings sizes;
    // The sizes are copied first because RemoveConstraintsFromSameAsPageSize erases its entry from
    // the map, which would break a loop over the map itself.
    for (const auto& [size, added] : m_sameAsPageSizeConstraints)
        sizes.push_back(size);
    for (const String& size : sizes)
        RemoveConstraintsFromSameAsPageSize(size);

    std::vector<QZControl*> controls;
    GetAllControls(controls);
    for (QZControl* control : controls)
        if (control->IsOptionControl())
            for (QZOption* option : static_cast<QZOptionControl*>(control)->GetOptions())
                option->RemoveTemporaryConstraints();
}

// ---------------------------------------------------------------------- Questions

int QZControlInfo::IsControlOptionConstrained(const KeyValue& option, bool& constrained) const
{
    constrained = false;
    const QZOptionControl* control = FindOptionControl(option.key);
    return control ? control->IsOptionConstrained(option.value, constrained) : kFailed;
}

int QZControlInfo::IsControlOptionConstrainedByOption(const KeyValue& tested, const KeyValue& testing,
                                                      bool& blocked) const
{
    blocked = false;
    const Side first(*this, tested);
    const Side second(*this, testing);
    // A tested keyword without an option control or an unknown testing option is a failure. An
    // unknown tested option is kOk and not blocked.
    if (!first.control || !second.option) return kFailed;
    if (!first.option) return kOk;
    // For QZVVPreference there is a second way to be blocked: without a rule between the two, the
    // tested option may still not be available on the testing one.
    blocked = first.option->IsOptionConstrainedByOption(second.option, nullptr) ||
              (testing.key == Key::QZVVPreference && !first.option->IsAvailableOn(second.option));
    return kOk;
}

int QZControlInfo::IsControlOptionConstrainedBySettings(const KeyValue& option, const KeyValues& settings,
                                                        bool& constrained) const
{
    constrained = false;
    // Settings without a value and the option's own keyword are passed over. Leaving at the first
    // hit is needed, as the next call would set constrained back to false. A failed lookup counts
    // as no conflict.
    for (const KeyValue& setting : settings) {
        if (setting.value.empty() || setting.key == option.key) continue;
        IsControlOptionConstrainedByOption(option, setting, constrained);
        if (constrained) break;
    }
    return kOk;
}

int QZControlInfo::IsControlOptionConstrainedByInstallableOptions(const KeyValue& option,
                                                                  bool& constrained) const
{
    const QZOptionControl* control = FindOptionControl(option.key);
    return control ? control->IsOptionConstrainedyInstallableOptions(option.value, constrained) : kFailed;
}

int QZControlInfo::IsControlOptionConstrainedByInstallableOptions(const String& keyword,
                                                                  bool& constrained) const
{
    const QZOptionControl* control = FindOptionControl(keyword);
    return control ? control->IsOptionConstrainedyInstallableOptions(constrained) : kFailed;
}

int QZControlInfo::GetControlOptionConstrainingControls(const KeyValue& option, KeyValues& out) const
{
    const QZOptionControl* control = FindOptionControl(option.key);
    return control ? control->GetOptionConstrainingControls(option.value, out) : kFailed;
}

int QZControlInfo::GetControlOptionConstrainingInfo(const KeyValue& option, KeyValues& changes,
                                                    bool& constrained)
{
    constrained = false;
    if (!FindQZControlFromKeyword(option.key)) return kFailed;
    QZSettingControl* control = FindSettingControl(option.key);
    // A control that holds no setting ends as unconstrained. Otherwise the control handles the
    // constraints of this value, and GetConstraintInfo then reads the conflict record, so nothing
    // may replace that record in between.
    const int result = control ? control->HandleConstraints(option.value) : kOk;
    if (result != kConstrained && result != kPrinterConflict) return kOk;
    constrained = true;
    KeyValues conflict;
    GetConstraintInfo(conflict, changes);
    return kOk;
}

int QZControlInfo::GetConstraintInfo(KeyValues& conflict, KeyValues& changes)
{
    // Without both halves there is nothing to report, which still is kOk. If the requested half
    // has no control in this model, the pair kept in m_requestedElsewhere is reported in its
    // place, without changes.
    if (!m_requested || !m_conflicting) return kOk;
    if (!m_requested->m_control) {
        if (!m_requestedElsewhere.key.empty()) conflict.push_back(m_requestedElsewhere);
        return kOk;
    }
    return QZConstraintHandler(this, {m_requested.get(), m_conflicting.get()})
        .GetConstraintInfo(conflict, changes);
}

bool QZControlInfo::IsAutoSolvedConstraint(const KeyValue& requested, const KeyValue& conflicting) const
{
    // Whoever chooses a booklet or a part of its cover need not be asked about the rest of the cover.
    if (IsOneOf(requested.key, {Key::QZRIPBooklet, Key::QZBookCoverInType, Key::QZBookCoverTray}) &&
        IsOneOf(conflicting.key,
                {Key::QZBookCoverInType, Key::QZBookCoverTray, Key::QZBookFrCover, Key::QZBookBkCover}))
        return true;
    const Side side(*this, requested);
    if (!side.option) return false;
    // The rule is sought first by the exact conflicting option, then by its whole control, for
    // which the option key is empty.
    const QZConstraint* constraint = side.option->GetConstraintPtr(conflicting);
    if (!constraint) constraint = side.option->GetConstraintPtr(KeyValue(conflicting.key));
    return constraint && constraint->m_autoSolved;
}

bool QZControlInfo::GetConstraintTextColor(long& color) const
{
    const String text = GetSpecialOption(Key::QZConstraintTextRGB);
    if (text.empty()) return false;
    int red = 0;
    int green = 0;
    int blue = 0;
    std::swscanf(text.wc_str(), L"RGB(%d,%d,%d)", &red, &green, &blue);
    // Red sits in the lowest byte: "RGB(255,128,0)" gives 255 + 128 * 256 = 33023. The mask keeps
    // a number above 255 from spilling into its neighbor. Components that could not be read are
    // still 0.
    color = (red & 0xff) | (green & 0xff) << 8 | (blue & 0xff) << 16;
    return true;
}

// ---------------------------------------------------------------------- The conflict record

void QZControlInfo::SetConstraintInfo(QZConstraint* requested, QZConstraint* conflicting)
{
    m_requestedElsewhere = KeyValue();
    Store(m_requested, requested);
    Store(m_conflicting, conflicting);
}

void QZControlInfo::SetConstraintInfo(const KeyValue& conflicting, const KeyValue& requested)
{
    // Mind the order: this overload takes the conflicting side first, the other one the requested
    // side. m_requestedElsewhere is set last because the inner call clears it.
    SetConstraintInfo(new QZConstraint(this, requested, true, false, true),
                      new QZConstraint(this, conflicting, true, true, true));
    m_requestedElsewhere = requested;
}

// ---------------------------------------------------------------------- Constraint handling of controls

bool QZControlInfo::GetControlConstraintEnabled(const String& keyword) const
{
    const QZSettingControl* control = FindSettingControl(keyword);
    return control && control->ConstraintEnabled();
}

bool QZControlInfo::SetControlConstraintEnabled(const String& keyword, bool enabled)
{
    QZControl* control = FindQZControlFromKeyword(keyword);
    if (!control) return false;
    // The former state goes back to the caller, who can restore it later. A missing control gives
    // false.
    const bool former = control->ConstraintEnabled();
    control->ConstraintEnabled(enabled);
    return former;
}

void QZControlInfo::SetControlsConstraintEnabled(const Strings& keywords, std::vector<bool>& saved,
                                                 bool enabled)
{
    // Keywords without a control add an entry too, so positions in saved match those in keywords.
    // For this, saved should start empty and go to RestoreControlsConstraintEnabled with the same
    // list.
    for (const String& keyword : keywords)
        saved.push_back(SetControlConstraintEnabled(keyword, enabled));
}

void QZControlInfo::RestoreControlsConstraintEnabled(const Strings& keywords, const std::vector<bool>& saved)
{
    for (size_t i = 0; i < std::min(keywords.size(), saved.size()); ++i)
        SetControlConstraintEnabled(keywords[i], saved[i]);
}

int QZControlInfo::DisableConstraints(const String& keywordA, const String& keywordB, bool disable)
{
    QZOptionControl* a = FindOptionControl(keywordA);
    QZOptionControl* b = FindOptionControl(keywordB);
    // Both controls must exist before either is touched, so the rules are switched in both
    // directions or not at all.
    if (!a || !b) return kFailed;
    a->DisableConstraints(keywordB, disable);
    b->DisableConstraints(keywordA, disable);
    return kOk;
}

void QZControlInfo::SetControlConstrainedControlsEnabled(const String& keyword, bool disable)
{
    // Despite the name, true switches the rules off and false switches them on.
    const QZOptionControl* control = FindOptionControl(keyword);
    if (!control) return;
    const auto disableAll = [disable](const std::vector<QZConstraint*>& constraints) {
        for (QZConstraint* constraint : constraints)
            if (constraint->GetBlockedOption()) constraint->m_enabled = !disable;
    };
    // First come the rules set by the control as a whole, then for each option those that block it
    // and those by which it blocks others.
    disableAll(control->GetControlledConstraints());
    for (const QZOption* option : control->GetOptions()) {
        disableAll(option->GetConstraints());
        disableAll(option->GetControlledConstraints());
    }
}

int QZControlInfo::EnableControlOptionConstraints(const KeyValue& a, const KeyValue& b, bool& state,
                                                  bool toggleExtra)
{
    const Side first(*this, a);
    const Side second(*this, b);
    // A whole control is not enough here: both pairs must name an existing option.
    if (!first.option || !second.option) return kFailed;
    return first.option->EnableOptionConstraints(second.option, state, toggleExtra, true);
}

// ---------------------------------------------------------------------- Constraints that come and go

int QZControlInfo::SetControlConstraint(const String& keyword,
                                        const std::pair<String, KeyValues>& constraints, const String& prefix)
{
    QZOptionControl* control = FindOptionControl(keyword);
    return control ? control->SetOptionConstraints(constraints, prefix) : kFailed;
}

int QZControlInfo::SetControlDynamicOptions(const String& keyword, const KeyValues& options,
                                            std::vector<std::pair<String, KeyValues>>& constraints)
{
    QZOptionControl* control = FindOptionControl(keyword);
    if (!control) return kFailed;
    // Sizes new to the control must be found before SetDynamicOptoins puts them there, and the
    // controls that block the custom size are read before it as well. For other keywords the list
    // stays empty and the options are just replaced.
    Strings unknownSizes;
    if (keyword == GetPaperSizeKey())
        for (const KeyValue& option : options)
            if (!control->GetOptionByOptionKeyword(option.key)) unknownSizes.push_back(option.key);
    const KeyValue custom(keyword, GetCustomPaperSizeOptionKey());
    KeyValues blocking;
    if (!unknownSizes.empty()) control->GetOptionConstrainingControls(custom.value, blocking);

    const int result = control->SetDynamicOptoins(options, constraints);

    // The description cannot name the sizes that only the server knows: its rules for custom sizes hold.
    const Side customSize(*this, custom);
    // customSize is looked up after the replacement, because an option found earlier may be gone
    // by now.
    for (const String& size : unknownSizes) {
        if (!blocking.empty()) constraints.emplace_back(size, blocking);
        const Side side(*this, {keyword, size});
        if (!customSize.option || !side.option) continue;
        // Rules are needed in both directions. The first loop copies what blocks the custom size;
        // the second lets the new size block what the custom size blocks, leaving out rules that
        // use groups.
        for (const QZConstraint* constraint : customSize.option->GetConstraints())
            side.option->AddConstraint(new QZConstraint(*constraint));
        for (const QZConstraint* constraint : customSize.option->GetControlledConstraints())
            if (!constraint->m_useGroups && constraint->GetBlockedOption())
                Block(side, constraint->GetBlockedOption(), constraint->m_autoSolved);
    }
    return result;
}

int QZControlInfo::SetOptionExtendedConstraints(QZOption* target, const KeyValue& source,
                                                const Strings& exclude)
{
    QZOptionControl* control = FindOptionControl(source.key);
    return control ? control->SetOptionExtendedConstraints(source.value, target, exclude) : kFailed;
}

int QZControlInfo::SaveControlOptoinConstraints(const String& keyword, const String& key)
{
    QZOptionControl* control = FindOptionControl(keyword);
    return control ? control->SaveOptionConstraint(key) : kFailed;
}

int QZControlInfo::RestoreControlOptoinConstraints(const String& keyword, const String& key)
{
    QZOptionControl* control = FindOptionControl(keyword);
    return control ? control->RestoreOptionConstraint(key) : kFailed;
}

int QZControlInfo::AddControlOptionConstraints(const KeyValue& target, const KeyValue& source)
{
    QZOptionControl* control = FindOptionControl(target.key);
    return control ? control->AddOptionConstraints(target.value, FindOptionControl(source.key), source.value)
                   : kFailed;
}

int QZControlInfo::UpdateOptionConstraints(QZOption* from, QZOption* to)
{
    if (!from || !to) return kFailed;
    // The two steps belong together: the constraints controlled by the first option move to the
    // second, and conditions are then replaced so that they refer to the second as well.
    from->MoveControlledConstraints(to, nullptr);
    QZOptionControl::ReplaceConditions(*this, {from}, to);
    return kOk;
}

int QZControlInfo::RemoveOptionConstraints(QZOption* option)
{
    // Null counts as success here, while UpdateOptionConstraints reports it as a failure.
    if (!option) return kOk;
    QZOption::RemoveControlledConstraints({option}, nullptr);
    return kOk;
}

// ---------------------------------------------------------------------- Same as page size

void QZControlInfo::CreateSameAsPageSizeConstraints(const String& pageSize)
{
    const KeyValue sameAs(Key::QZPrintSize, kSameAsPageSize);
    const Side target(*this, sameAs);
    if (!target.option) return;
    const QZOption* source = Side(*this, KeyValue(Key::PageSize, pageSize)).option;
    // The rules of the page size itself come first. If it is missing or has no rules, the print
    // size of the same key lends its own; "CustomPageSize0" is looked up as "CustomPrintSize"
    // there.
    if (!source || source->GetConstraints().empty()) {
        const String key = pageSize == L"CustomPageSize0" ? String(L"CustomPrintSize") : pageSize;
        source = target.control->GetOptionByOptionKeyword(key);
    }
    // Without the second test, a source that is the target itself would double its own rules.
    if (!source || source == target.option) return;

    // Additions are logged as pairs of controlling and blocked side, from which
    // RemoveConstraintsFromSameAsPageSize finds them again.
    auto& added = m_sameAsPageSizeConstraints[pageSize];
    // This is a copy, because constraints are added to options inside the loop and the list of the
    // source could change under it.
    const std::vector<QZConstraint*> constraints = source->GetConstraints();
    for (const QZConstraint* constraint : constraints) {
        const KeyValue controlling(constraint->GetControlKeyword(), constraint->GetOptionKey());
        target.option->AddConstraint(new QZConstraint(*constraint));
        added.emplace_back(controlling, sameAs);
        std::vector<QZOption*> others{constraint->m_option};
        if (!constraint->m_option) {
            // The control blocks it with any option but "None" and "False".
            const QZOptionControl* control = FindOptionControl(controlling.key);
            others = control ? control->GetOptions() : std::vector<QZOption*>();
            EraseIf(others, [](const QZOption* option) { return option->IsOff(); });
        }
        for (QZOption* other : others) {
            // The way back makes "same as page size" block the other option under the same
            // conditions. For a rule by a whole control there is one such constraint per option
            // that is not off.
            auto* back = new QZConstraint(target.control, target.option, constraint->m_enabled,
                                          constraint->m_resolvable, false);
            back->TakeConditions(*constraint);
            other->AddConstraint(back);
            added.emplace_back(sameAs, KeyValue(controlling.key, other->m_key));
        }
    }
}

void QZControlInfo::RemoveConstraintsFromSameAsPageSize(const String& pageSize)
{
    const auto found = m_sameAsPageSizeConstraints.find(pageSize);
    if (found == m_sameAsPageSizeConstraints.end()) return;
    // Options are looked up again by key, so those that have gone are passed over. The newest
    // match is removed, which leaves an older rule between the same two sides in place.
    for (const auto& [controlling, blocked] : found->second) {
        const Side by(*this, controlling);
        if (QZOption* option = Side(*this, blocked).option)
            option->RemoveNewestConstraint(by.control, by.option);
    }
    m_sameAsPageSizeConstraints.erase(found);
}

int QZControlInfo::MixedMediaConstraintDuplex(int job, const String& duplex, String& text) const
{
    const Side side(*this, KeyValue(Key::QZDuplex, duplex));
    // The result is 1 if an entry of the job blocks this duplex and 0 otherwise; an unknown duplex
    // or a model without mixed media gives 0 at once.
    if (!side.option || !m_mixedMediaInfo) return 0;

    std::vector<KeyValues> entries;
    enumMMSettingType kind{};
    KeyValues properties;
    String range;
    for (int index = 0; m_mixedMediaInfo->GetSetting(index, kind, properties, range, job); ++index) {
        // An entry for pages without a range applies to no page and must not block anything.
        if (kind == MM_PAGE_RANGE && range.empty()) continue;
        // An entry that leaves it to the document has no duplex of its own.
        if (QZMMSetting::IsDocumentDefaultSetting(StrUtl::GetValue(properties, Key::QZDuplex)))
            StrUtl::DeleteSet(properties, Key::QZDuplex, false);
        entries.push_back(properties);
    }

    const auto isBlocked = [&](const QZOption* option) {
        return std::any_of(entries.begin(), entries.end(), [&](const KeyValues& entry) {
            return m_mixedMediaInfo->IsOptionConstrainedBySettings(option, side.control, entry, nullptr,
                                                                   false, false);
        });
    };
    if (!isBlocked(side.option)) return 0;
    const std::vector<QZOption*>& options = side.control->GetOptions();
    // text gets the first option, in the order of the control, that no entry blocks. If there is
    // none, it stays as the caller passed it and the result is still 1.
    const auto free = std::find_if_not(options.begin(), options.end(), isBlocked);
    if (free != options.end()) text = (*free)->m_key;
    return 1;
}
