/*
 * Gives feature sub-groups their common way of building, enabling, locking and hiding controls.
 * Enabling funnels through the virtual ApplyRules, which reads the state kept in m_bEnabled, so a
 * derived class changes the outcome in one place. Locking and hiding ask the virtual StandsForAll
 * whether a keyword speaks for the whole sub-group, and if so the new state is written to the
 * model for the other controls too.
 */
#include "JPFeatureControls.h"

#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/controls/radios/JPUIRadioButton.h"

#include <algorithm>

// A derived class that inherits this constructor is not yet constructed while the controls are
// added, so its overrides are not reached from here.
JPFeatureControls::JPFeatureControls(long session, wxWindow* parent, const KeyValue& subGroup,
                                     const Strings& keys)
    : JPGroupControls(session, parent, subGroup)
{
    AddControls(keys);
}

// ---------------------------------------------------------------------- Building

int JPFeatureControls::GetIndent() const
{
    return Session().GetUIConfig().m_bShowIcons ? JPUIBase::GetIconColumnWidth() : 0;
}

void JPFeatureControls::AddRow(wxWindow* window, int indent)
{
    if (!window) return;
    GetLayoutSizer()->Add(window, 0, wxLEFT, Spacing::Margin + indent);
    GetLayoutSizer()->AddSpacer(Spacing::Controls);
}

JPUIBase* JPFeatureControls::AddRadiosWithControls(const String& key, const KeyValues& below)
{
    if (Model().IsControlHidden(key)) return nullptr;
    constexpr int kFlags = UIFlag::NoLabel | UIFlag::RadiosInColumn;
    auto* radios = Add(new JPUIRadioButton(m_sessionId, this, key, kFlags | UIFlag::NoWidget));

    Strings options;
    Model().GetControlOptionKeys(key, options);
    std::vector<JPUIBase*> controls;
    // The controls run parallel to the options, with null for an option that has none. If `below`
    // holds just AlwaysEnter, that option gets the control and the others get null. The names are
    // compared without regard to case.
    for (const String& option : options) {
        const auto found = std::find_if(below.begin(), below.end(), [&](const KeyValue& pair) {
            return pair.key.CompareNoCase(option) == 0;
        });
        controls.push_back(found == below.end() ? nullptr
                                                : Add(GetControlUI(radios, found->value, UIFlag::NoLabel)));
    }
    radios->AddRadioButtonWithControls(controls, kFlags);
    return radios;
}

// Works on its own copy of the list, so a derived class can place some controls by hand and pass
// the rest to AddControls without building one twice.
Strings JPFeatureControls::WithoutBuilt(Strings keys)
{
    for (const UIBase_X* control : GetUIs())
        StrUtl::DeleteKey(keys, control->GetKey());
    return keys;
}

// ---------------------------------------------------------------------- Enabling

SettingRules JPFeatureControls::Rules() const
{
    return SettingRules(Session());
}

void JPFeatureControls::ApplyRules(JPUIBase& control)
{
    EnableUI(&control, m_bEnabled);
}

void JPFeatureControls::EnableUIs(bool enable)
{
    // Stored before the loop because ApplyRules reads it, and kept so that EnableControlUI can
    // later apply the same state to a single control.
    m_bEnabled = enable;
    for (JPUIBase* control : GetControls())
        ApplyRules(*control);
    for (JPUIContainer* area : GetSubGroups())
        area->EnableUIs(enable);
}

bool JPFeatureControls::EnableControlUI(const String& key)
{
    JPUIBase* control = GetUIBaseFromKeyword(key);
    if (control) ApplyRules(*control);
    return control != nullptr;
}

void JPFeatureControls::UpdateUIFromControl(const String& key, wxWindow* source)
{
    JPGroupControls::UpdateUIFromControl(key, source);
    if (GetUIBaseFromKeyword(key)) UpdateLockHideIcon();
}

// ---------------------------------------------------------------------- Locking and hiding

void JPFeatureControls::ShareLock(const String& key)
{
    // Outside customization, or when the model lacks the keyword, m_sharedLock stays empty.
    // StandsForAll then answers false here and WithLock leaves the controls their own locks.
    if (Session().GetUiType().customization && Model().FindQZControlFromKeyword(key)) m_sharedLock = key;
}

int JPFeatureControls::WithLock(int flags) const
{
    // Adds the lock flag when there is no shared lock, and strips it when there is one, whatever
    // the caller passed in.
    return m_sharedLock.empty() ? flags | UIFlag::Lock : flags & ~UIFlag::Lock;
}

void JPFeatureControls::UpdateControlShowHide(const String& key, bool shown)
{
    JPGroupControls::UpdateControlShowHide(key, shown);
    if (!StandsForAll(key)) return;
    // Hiding can change what may be used, so the enabled state is applied again here; the loop for
    // locking refreshes just the icons.
    for (JPUIBase* control : GetControls()) {
        Model().SetControlShowHide(control->GetKey(), shown);
        control->DisplayIcons();
        ApplyRules(*control);
    }
}

void JPFeatureControls::UpdateControlLocked(const String& key, bool locked)
{
    JPGroupControls::UpdateControlLocked(key, locked);
    if (!StandsForAll(key)) return;
    for (JPUIBase* control : GetControls()) {
        Model().SetControlLocked(control->GetKey(), locked);
        control->DisplayIcons();
    }
}
