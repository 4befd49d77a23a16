#include "FinisherControls.h"

#include "jp/core/Lists.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/rules/LengthUnits.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/controls/lists/JPUIComboBox.h"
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
    Layout();
    ShowDependants();
}

void JPFinisherControls::UpdateUIFromControl(const String& key, wxWindow* source)
{
    JPFeatureControls::UpdateUIFromControl(key, source);
    // A length takes another width with its unit.
    if (!GetLengthsInUnitOf(Model(), key).empty()) Layout();
    if (AnyOf(m_dependants, [&](const auto& row) { return row.second.key == key; })) ShowDependants();
}

JPUIBase* JPFinisherControls::CreateUIBase(wxWindow* parent, const String& key, ControlType type, int flags)
{
    if (!GetLengthsInUnitOf(Model(), key).empty())
        return new JPUIRadioButton(m_sessionId, parent, key, WithLock(flags));
    const bool isBox = type == ControlType::CheckBox;
    return JPFeatureControls::CreateUIBase(parent, key, type, WithLock(isBox ? UIFlag::CheckRow : flags));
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
    return Add(new SomeOptions(m_sessionId, this, key, options));
}
