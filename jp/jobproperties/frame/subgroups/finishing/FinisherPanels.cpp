#include "FinisherPanels.h"

#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/controls/JPUICheckBox.h"

// ---------------------------------------------------------------------- Fold

JPUIFold::JPUIFold(long session, wxWindow* parent, const KeyValue& subGroup, const Strings& keys,
                   FinisherForm form)
    : JPFinisherControls(session, parent, subGroup)
{
    ShareLock(Key::QZFold);
    Strings others = keys;
    if (form == FinisherForm::Booklet && Has(keys, Key::QZFold)) {
        AddRow(AddChoice(Key::QZFold, {kFalse, L"CollateHalfFold", L"SpineHalfFold"}));
        others = WithoutBuilt(keys);
    }
    AddControls(others);
    ShowOnlyFor({Key::QZFold, L"SpineHalfFold"}, Key::QZPressAdjustment);
    JPUIBase* crease = GetUIBaseFromKeyword(Key::QZDummyCrease);
    // The tool edits no boxes here, but the lock of the fold holds for this one too.
    if (crease && Session().GetUiType().customization)
        crease->Hide();
    else
        ShowOnlyFor({Key::QZFold, L"CollateHalfFold"}, Key::QZDummyCrease);
}

// ---------------------------------------------------------------------- Crease and slit

JPUICrease::JPUICrease(long session, wxWindow* parent, const KeyValue& subGroup, const Strings& keys,
                       FinisherForm form)
    : JPFinisherControls(session, parent, subGroup)
{
    if (form == FinisherForm::Page) {
        AddControls(keys);
    } else {
        if (Has(keys, Key::QZCrease)) AddRow(AddChoice(Key::QZCrease, {kFalse, L"Perfect"}));
        if (Has(keys, Key::QZCreaseType)) AddRow(AddUI(Key::QZCreaseType));
    }
    ShowOnlyFor({Key::QZCrease, L"Perfect"}, Key::QZCreaseType);
}

JPUISlit::JPUISlit(long session, wxWindow* parent, const KeyValue& subGroup, const Strings& keys)
    : JPFinisherControls(session, parent, subGroup)
{
    ShareLock(Key::QZSlit);
    // The unit stands above the lengths, and the slit of the body below them.
    Strings ordered;
    for (const wchar_t* key : {Key::QZSlit, Key::QZSlitUnit})
        if (Has(keys, key)) ordered.emplace_back(key);
    StrUtl::AppendKeys(keys, ordered, true);
    if (Has(keys, Key::QZBodySlit)) {
        StrUtl::DeleteKey(ordered, Key::QZBodySlit);
        ordered.emplace_back(Key::QZBodySlit);
    }
    AddControls(ordered);
}

// ---------------------------------------------------------------------- Trimmers

JPUITrim::JPUITrim(long session, wxWindow* parent, const KeyValue& subGroup, const Strings& keys)
    : JPFinisherControls(session, parent, subGroup)
{
    if (Has(keys, Key::QZTrimmer)) AddRow(AddUI(Key::QZTrimmer));
}

JPUIFinisherProfile::JPUIFinisherProfile(long session, wxWindow* parent, const KeyValue& subGroup,
                                         const Strings& keys, FinisherForm form)
    : JPFinisherControls(session, parent, subGroup)
{
    const Strings profiles = {Key::QZTUProfileBody, Key::QZTUProfileCover};
    Strings others = keys;
    if (form == FinisherForm::Booklet) {
        if (!Model().IsControlHidden(Key::QZEngageQT861)) {
            m_engage = Add(new JPUICheckBox(m_sessionId, this, Key::QZEngageQT861, UIFlag::CheckRow));
            AddRow(m_engage);
        }
        EraseIf(others, [&](const String& key) { return !Has(profiles, key); });
    }
    AddControls(others);
    for (const String& key : profiles)
        if (JPUIBase* profile = GetUIBaseFromKeyword(key)) profile->SetResortItems(true);
}

void JPUIFinisherProfile::UpdateUIFromControl(const String& key, wxWindow* source)
{
    JPFinisherControls::UpdateUIFromControl(key, source);
    if (key != Key::QZEngageQT861) return;
    for (JPUIBase* control : GetControls())
        ApplyRules(*control);
}

void JPUIFinisherProfile::ApplyRules(JPUIBase& control)
{
    JPFinisherControls::ApplyRules(control);
    // On the finishing page a profile can be chosen before the unit is engaged.
    if (!m_engage || m_engage == &control || Model().GetSetting(Key::QZEngageQT861) == kTrue) return;
    control.EnableUI(false);
    control.AddDisabledKey(Key::QZEngageQT861);
}
