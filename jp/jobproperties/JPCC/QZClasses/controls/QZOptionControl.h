// A control with a list of options: page sizes, media types, yes and no. Constraints exist only between
// options.
#pragma once

#include "QZControl.h"
#include "QZOption.h"

#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

/// An option key, and the (keyword, option key) pairs that block it.
using OptionConstraints = std::pair<String, KeyValues>;

/// An unknown option key gives 0x80000000.
class QZOptionControl : public QZSettingControl
{
public:
    QZOptionControl(QZControlInfo* model, const String& keyword, const String& group, CTRL_UITYPE type,
                    const String& flags, const String& name);
    ~QZOptionControl() override;

    int GetSettingType() const override { return SETTING_OPTION; }
    bool IsOptionControl() const override { return true; }
    bool IsOptionActive(const QZOption* option) const override;
    bool ConstraintEnabled() const override { return m_constraintEnabled; }
    void ConstraintEnabled(bool enabled) override { m_constraintEnabled = enabled; }
    bool HasOption(const QZOption* option) const override;
    int RemoveOptionConstraints(QZOption* by) override;
    int UpdateOptionConstraints(QZOption* from, QZOption* to) override;
    void GetBlockedOptions(const QZOption* by, Strings& keys) const override;

    int GetOptionName(const String& key, String& name) const override;
    int GetOptionKey(const String& name, String& key, int duplicate) const override;
    int IsValidValue(const String& key) const override;
    String SetValidSetting(const String& value) const override;
    int HandleConstraints(const String& value) override;
    String GetMultipleJobsSetting(const std::vector<int>& jobs) const override;

    // The list of options.
    int AddOption(const KeyValue& option, bool atFront);
    /// Adds; a key that exists only gets the new name.
    int CreateOptions(const KeyValues& options);
    /// Constraints that name the option go with it.
    int DeleteOption(int position);
    int DeleteAllOptions();
    int AddPrinterDefault(bool atFront);
    const std::vector<QZOption*>& GetOptions() const { return m_options; }
    /// Another order. Options that are left out are not offered; they come back with the next order.
    void SetOptionOrder(const std::vector<QZOption*>& options);
    /// Only these, with these names. They are created where they are missing; the others are left out.
    int OfferOptions(const KeyValues& options);
    QZOption* GetOptionByOptionKeyword(const String& key) const;
    /// Null when the current setting is no option.
    QZOption* GetCurrent() const;
    int GetOptionByIndex(int index, String& key) const;
    int GetOptionCount(int& count) const;
    int GetCurrentOptionIndex(int& index) const;
    int GetOptionNames(Strings& names) const;
    int GetOptionKeys(Strings& keys) const;
    /// Enabled, and not blocked by an installable option.
    int GetOptionInstalledKeys(Strings& keys) const;

    // One option.
    int GetOptionEnabled(const String& key, bool& enabled) const;
    int SetOptionEnabled(const String& key, bool enabled);
    int SetOptionAvailableBits(const String& key, int bits);
    int SetOptionName(const String& key, const String& name);

    // Constraints of the options.
    int IsOptionConstrained(const String& key, bool& constrained, QZConstraint** out = nullptr) const;
    int IsOptionConstrainedyInstallableOptions(const String& key, bool& constrained) const;
    int IsOptionConstrainedyInstallableOptions(bool& constrained) const;
    int GetOptionConstrainingControls(const String& key, KeyValues& out) const;
    int DisableConstraints(const String& controllingKeyword, bool disable);
    /// Every option except "None" and "False" gets a constraint that the given option controls.
    int AddAllOptionConstraints(QZControl* control, QZOption* option);
    int AddOptionConstraints(const String& key, QZOptionControl* source, const String& sourceKey);
    int SaveOptionConstraint(const String& key);
    int RestoreOptionConstraint(const String& key);
    int SetOptionExtendedConstraints(const String& key, QZOption* target, const Strings& exclude);
    int SetOptionConstraints(const OptionConstraints& constraints, const String& prefix);
    /// Replaces the options; what the old ones blocked stays blocked by the new ones of the same keys.
    int SetDynamicOptoins(const KeyValues& options, std::vector<OptionConstraints>& constraints);

    /// The printer chosen in a description for several printers lacks the option.
    bool IsUnavailable(const QZOption* option) const;
    bool IsBlockedByInstallableOptions(const QZOption* option) const;
    /// What the control blocks as a whole.
    const std::vector<QZConstraint*>& GetControlledConstraints() const { return m_controlled; }

    /// What any constraint has as a condition changes with its option: see QZOption::ReplaceCondition.
    static void ReplaceConditions(const QZControlInfo& model, const std::vector<QZOption*>& from,
                                  QZOption* to);

    /// For the end of the model: options may then go in any order.
    void RemoveAllConstraints();

private:
    friend class QZConstraint;

    void ListAllOptions();
    /// Those that are left out come last.
    template <typename Visit>
    void VisitAllOptions(Visit visit) const;
    /// Deletes options that are no longer in the list.
    void Discard(const std::vector<QZOption*>& options);
    void ReplaceCondition(const QZOption* from, QZOption* to);
    /// One of the option's, or a new temporary one for the conflict record; null when nothing blocks.
    QZConstraint* FindBlockingConstraint(const QZOption* option, bool unavailable);
    void IndexOptions();
    QZOption* FindByAnyCase(const String& value) const;
    QZOption* FindForServerKey(const String& key, const String& prefix) const;

    std::vector<QZOption*> m_options;
    std::vector<QZOption*> m_leftOut;
    /// The keys are those of the options themselves.
    std::unordered_map<std::wstring_view, QZOption*> m_byKey;
    std::vector<QZConstraint*> m_controlled;
    bool m_constraintEnabled = true;
};

/// A page-range text ("1-4,7") is a valid value too, and its name is the text itself.
class QZPageRangeControl : public QZOptionControl
{
public:
    using QZOptionControl::QZOptionControl;

    int GetOptionName(const String& key, String& name) const override;
    int GetOptionKey(const String& name, String& key, int duplicate) const override;
    int IsValidValue(const String& key) const override;
    /// Without the blanks that people type.
    String SetValidSetting(const String& value) const override;
};
