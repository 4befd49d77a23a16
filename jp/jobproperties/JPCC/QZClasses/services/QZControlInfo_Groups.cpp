#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZControl.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZGroupControl.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZIconInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/description/QZEnglishTexts.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"

#include <algorithm>

// ---------------------------------------------------------------------- Icons

int QZControlInfo::GetControlIconInfo(const String& keyword, std::vector<ICON_INFO>& rows) const
{
    return m_iconInfo->GetControlIconInfo(keyword, rows);
}

int QZControlInfo::ControlHasIcon(const String& keyword, bool& has) const
{
    const QZSettingControl* control = FindSettingControl(keyword);
    if (!control) return kFailed;
    has = !control->m_icons.empty();
    return kOk;
}

int QZControlInfo::GetControlOptionIconId(const String& keyword, const String& key, int& id) const
{
    const QZSettingControl* control = FindSettingControl(keyword);
    return control ? control->GetOptionIconId(key, id) : kFailed;
}

int QZControlInfo::GetGroupIconId(const String& group, int& id) const
{
    return m_registry->GetGroupIconId(group, id);
}

char QZControlInfo::GetGroupHotKey(const String& group) const
{
    return m_registry->GetGroupHotKey(group);
}

// ---------------------------------------------------------------------- Groups

int QZControlInfo::CreateGroup(const KeyValue& group, bool atFront)
{
    return m_registry->CreateGroup(group, atFront);
}

int QZControlInfo::RemoveGroup(const String& group)
{
    return m_registry->RemoveGroup(group);
}

bool QZControlInfo::FindGroup(const String& group) const
{
    return m_registry->GetGroup(group) >= 0;
}

int QZControlInfo::GetGroups(KeyValues& out, bool withWindowOnly) const
{
    return m_registry->GetGroups(out, withWindowOnly);
}

int QZControlInfo::GetGroupControls(const String& group, Strings& out, bool ownOnly) const
{
    return m_registry->GetGroupControls(group, out, ownOnly);
}

int QZControlInfo::GetGroupSettingsControlKeys(const String& group, Strings& out, bool withSubGroups) const
{
    return m_registry->GetGroupSettingsControlKeys(group, out, withSubGroups);
}

void QZControlInfo::GetAllControls(std::vector<QZControl*>& out) const
{
    m_registry->GetAllControls(out);
}

int QZControlInfo::GetControlGroup(const String& keyword, KeyValue& group) const
{
    return m_registry->GetControlGroup(keyword, group);
}

int QZControlInfo::SetGroupName(const String& group, const String& name)
{
    return m_registry->SetGroupName(group, name);
}

// ---------------------------------------------------------------------- Sub-groups

int QZControlInfo::GetSubGroupControls(const String& group, const String& subGroup, Strings& out) const
{
    return m_registry->GetSubGroupControls(group, subGroup, out);
}

int QZControlInfo::GetControlGroupSubGroup(const String& keyword, KeyValue& group, KeyValue& subGroup) const
{
    return m_registry->GetControlGroupSubGroup(keyword, group, subGroup);
}

void QZControlInfo::CreateSubGroup(const String& group, const KeyValue& subGroup, const String& boxFlags)
{
    m_registry->CreateSubGroup(group, subGroup, boxFlags);
}

int QZControlInfo::GetSubGroups(const String& group, KeyValues& out) const
{
    return m_registry->GetSubGroups(group, out);
}

String QZControlInfo::GetSubGroupBoxFlags(const String& group, const String& subGroup) const
{
    return m_registry->GetSubGroupBoxFlags(group, subGroup);
}

int QZControlInfo::GetSubGroupName(const String& group, const String& subGroup, String& name) const
{
    return m_registry->GetSubGroupName(group, subGroup, name);
}

int QZControlInfo::SetSubGroupName(const String& group, const String& subGroup, const String& name)
{
    return m_registry->SetSubGroupName(group, subGroup, name);
}

// ---------------------------------------------------------------------- Languages

const KeyValues& QZControlInfo::GetLocStrings() const
{
    if (m_englishTexts) {
        KeyValues texts = m_englishTexts->Get();
        StrUtl::AppendSets(m_szLocStrings, texts, false);
        m_szLocStrings.swap(texts);
        m_englishTexts.reset();
    }
    return m_szLocStrings;
}

void QZControlInfo::AddLocStrings(const KeyValue& entry)
{
    m_szLocStrings.push_back(entry);
}

void QZControlInfo::SetLocalizeString(const String& context, const String& key, const String& text)
{
    if (context.empty()) {
        if (SetControlName(key, text) != kOk) SetGroupName(key, text);
    } else if (context == Key::QZ_WATERMARK) {
        SetControlOptionName(context, key, L"[" + text + L"]");
    } else if (SetControlOptionName(context, key, text) != kOk) {
        SetSubGroupName(context, key, text);
    }
}

void QZControlInfo::ClearLocalString()
{
    m_englishTexts.reset();
    KeyValues().swap(m_szLocStrings);
}

// ---------------------------------------------------------------------- Switches for each host

int QZControlInfo::AddVYXKeyValue(const String& flag, const String& scope)
{
    const bool isOldName = m_bConvert && flag == L"QZMixedMediaInsertion";
    m_szQZKeyValues.emplace_back(isOldName ? String(L"QZEnableMixedMediaInsertion") : flag, scope);
    return kOk;
}

String QZControlInfo::GetScopedAttrValueString(const String& flag, const String& scope) const
{
    for (const KeyValue& pair : m_szQZKeyValues)
        if (pair.key == flag && pair.value.CompareNoCase(scope.wc_str()) == 0) return scope;
    return {};
}

void QZControlInfo::RemoveUnnecessaryFont(const String& name)
{
    const auto isFont = [&name](const String& font) { return font.CompareNoCase(name.wc_str()) == 0; };
    const auto found = std::find_if(m_fonts.begin(), m_fonts.end(), isFont);
    if (found != m_fonts.end()) m_fonts.erase(found);
}

// ---------------------------------------------------------------------- Mixed media of a job dialog

// An imposition counts its covers in its own way. The cover of a bound book is no matter of an imposition.

void QZControlInfo::PrepareStartPICJob(int job, int binding)
{
    constexpr int kNoImposition = 0;
    const bool isBook = IsWrapCoverBook(GetSetting(Key::QZRIPBooklet, job));
    if (m_mixedMediaInfo)
        m_mixedMediaInfo->m_settings->PrepareStartJob(job, isBook ? kNoImposition : binding);
}

void QZControlInfo::PrepareSavePICJob(int job, int binding, bool duplex)
{
    if (!m_mixedMediaInfo) return;
    QZMixedMediaSettings& entries = *m_mixedMediaInfo->m_settings;
    if (!IsWrapCoverBook(GetSetting(Key::QZRIPBooklet, job)))
        entries.PrepareSaveJob(job, binding, duplex);
    else if (entries.IsCurrentDataOf(job))  // its cover keeps its form
        entries.GetSettingData(job)->CopySettings(*entries.GetSettingData(kSelectedJobs));
}
