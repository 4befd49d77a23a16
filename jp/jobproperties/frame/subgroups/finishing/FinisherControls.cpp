#include "FinisherControls.h"

#include "jp/core/Lists.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/controls/lists/JPUIComboBox.h"
#include "jp/jobproperties/ui/controls/numbers/JPUIUnitSize.h"
#include "jp/jobproperties/ui/controls/radios/JPUIRadioButton.h"

namespace
{
class SomeOptions : public JPUIComboBox
{
public:
    SomeOptions(long session, wxWindow* parent, const String& key, const Strings& options)
        : JPUIComboBox(session, parent, key, UIFlag::Row), m_options(options)
    {
        ResetOptions();
    }

    void GetControlOptionNames(const String& key, Strings& names, bool withUnknown) override
    {
        JPUIComboBox::GetControlOptionNames(key, names, withUnknown);
        EraseIf(names, [this](const String& name) {
            String option;
            return !DisplayStringToOptionKey(name, option) ||
                   (!IsUnknownSetting(option) && !Has(m_options, option));
        });
    }

private:
    const Strings m_options;
};
}  // namespace

void JPFinisherControls::SetUISettings()
{
    JPFeatureControls::SetUISettings();
    UpdateUnits();
    ShowDependants();
}

void JPFinisherControls::UpdateUIFromControl(const String& key, wxWindow* source)
{
    JPFeatureControls::UpdateUIFromControl(key, source);
    if (key == m_unitKey) UpdateUnits();
    if (AnyOf(m_dependants, [&](const auto& row) { return row.second.key == key; })) ShowDependants();
}

// ---------------------------------------------------------------------- Units

void JPFinisherControls::FollowUnit(const String& unitKey, const LengthDecimals& decimals)
{
    if (Model().IsControlHidden(unitKey)) return;
    m_unitKey = unitKey;
    m_decimals = decimals;
}

JPUIBase* JPFinisherControls::CreateUIBase(wxWindow* parent, const String& key, ControlType type, int flags)
{
    if (!m_unitKey.empty() && key == m_unitKey)
        return new JPUIRadioButton(m_lSession, parent, key, WithLock(flags));
    if (!m_unitKey.empty() && type == ControlType::FloatSpin) {
        m_lengths.push_back(
            new JPUIUnitSize(m_lSession, parent, key, WithLock(flags), wxHORIZONTAL, kPoint, kPoint));
        return m_lengths.back();
    }
    const bool isBox = type == ControlType::CheckBox;
    return JPFeatureControls::CreateUIBase(parent, key, type, WithLock(isBox ? UIFlag::CheckRow : flags));
}

void JPFinisherControls::UpdateUnits()
{
    if (m_lengths.empty()) return;
    ShowLengths(m_lengths, m_unitKey, m_decimals);
    Layout();
}

// ---------------------------------------------------------------------- Options

void JPFinisherControls::ShowOnlyFor(const KeyValue& choice, const String& key)
{
    JPUIBase* control = GetUIBaseFromKeyword(key);
    if (control && GetUIBaseFromKeyword(choice.key)) m_dependants.emplace_back(control, choice);
}

void JPFinisherControls::ShowDependants()
{
    bool changed = false;
    for (const auto& [control, choice] : m_dependants)
        changed |= control->Show(Model().GetSetting(choice.key).CompareNoCase(choice.value) == 0);
    if (changed) DynamicLayout();
}

JPUIBase* JPFinisherControls::AddChoice(const String& key, const Strings& options)
{
    return Add(new SomeOptions(m_lSession, this, key, options));
}
