#include "JPGroupControls.h"

#include "ControlFactory.h"
#include "FeatureSubGroups.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/framework/JPPanelHeader.h"
#include "jp/jobproperties/ui/framework/JPUIBaseControl.h"

#include <wx/statbox.h>

JPUIBase* JPGroupControls::CreateUIBase(wxWindow* parent, const String& key, ControlType type, int flags)
{
    const ControlRequest request{*this, parent, key, type, flags};
    JPUIBase* control = CreateGenericControl(request);
    return control ? control : CreateGroupControl(request);
}

JPGroupControlBase* JPGroupControls::GetSubGroupControls(const KeyValue& subGroup)
{
    return new JPGroupControls(m_lSession, this, subGroup);
}

// ---------------------------------------------------------------------- Two columns

void JPGroupControls::LayoutUIs(int first)
{
    // A column that is shorter by less than this does not draw the next control to its side.
    constexpr int kLevel = 22;
    // What a window of the usual size leaves for the right column.
    constexpr int kRightColumnWidth = 264;
    std::array<wxBoxSizer*, 2> columns = {};
    std::array<int, 2> heights = {};

    for (int i = first; i < static_cast<int>(GetUIs().size()); ++i) {
        UIBase_X* control = GetUIs()[i];
        const wxSize size = control->GetEffectiveMinSize();
        const bool isWide = size.x > kColumnWidth - Spacing::Controls;
        // Controls of about the same height stand side by side, in a row of their own.
        const bool isLevel = heights[kRight] > 0 && std::abs(heights[kLeft] - heights[kRight]) < kLevel;
        if (!columns[kLeft] || isWide || isLevel) {
            columns = CreateSizers();
            heights = {};
        }
        Column column = GetReservedColumn(i);
        if (column == kEither)
            column = heights[kLeft] > heights[kRight] && size.x <= kRightColumnWidth ? kRight : kLeft;
        columns[column]->Add(control, 0, wxBOTTOM, Spacing::Controls);
        heights[column] += size.y + Spacing::Controls;
        if (isWide) columns = {};
    }
}

// ---------------------------------------------------------------------- Sub-groups

bool JPGroupControls::CreateSubGroupUI(const String& group, const KeyValue& subGroup)
{
    if (CreateFeatureSubGroup(*this, group, subGroup)) return true;

    const String boxFlags = Model().GetSubGroupBoxFlags(group, subGroup.key);
    if (!boxFlags.empty()) {
        CreateBoxGroup(group, subGroup, boxFlags);
        return false;
    }
    if (Session().GetUiType().customisation && subGroup.key.CompareNoCase(Key::FPCoverPage) == 0) {
        Strings keys;
        Model().GetSubGroupControls(group, subGroup.key, keys);
        for (const String& key : keys)
            Model().SetControlEnabled(key, false);
    }
    return JPGroupControlBase::CreateSubGroupUI(group, subGroup);
}

void JPGroupControls::CreateBoxGroup(const String& group, const KeyValue& subGroup, const String& boxFlags)
{
    Strings keys;
    Model().GetSubGroupControls(group, subGroup.key, keys);
    keys = WithoutHidden(keys);
    if (keys.empty()) return;

    const bool aligned = boxFlags.Contains(L"Align");
    JPUIConfig& config = Session().GetUIConfig();
    const ScopedFlag noIcons(config.m_bShowIcons, false);
    const ScopedFlag labelsInLine(config.m_bAlignedLayout, aligned);

    auto* box = new wxStaticBoxSizer(
        wxVERTICAL, this, wxControl::EscapeMnemonics(UILanguageManager::Localize1(subGroup.value)));
    box->Add(Spacing::WidestChoice, Spacing::Related);
    std::vector<JPUIBase*> controls;
    for (const String& key : keys) {
        JPUIBase* control = Add(GetControlUI(box->GetStaticBox(), key, UIFlag::Row));
        if (!control) continue;
        box->Add(control, 0, wxLEFT | wxRIGHT | wxBOTTOM, Spacing::Controls);
        controls.push_back(control);
    }
    if (aligned) JPUIBase::AlignLabels(controls);
    m_vBoxSizers.push_back(box);
}

void JPGroupControls::AddBoxGroupsToUI()
{
    std::array<wxBoxSizer*, 2> columns = {};
    for (size_t i = 0; i < m_vBoxSizers.size(); ++i) {
        if (i % 2 == 0) columns = CreateSizers();
        // The edge of a box stands under the labels of the controls.
        columns[i % 2]->Add(m_vBoxSizers[i], 0, wxLEFT, JPUIBase::GetIconColumnWidth());
        columns[i % 2]->AddSpacer(Spacing::Controls);
    }
    m_vBoxSizers.clear();
}

// ---------------------------------------------------------------------- States

void JPGroupControls::CreateLockUI(JPPanelHeader* header, const String& key)
{
    m_pLockUI = new JPUIBaseControl(m_lSession, header, key, {}, UIFlag::Lock);
    header->AddBehindTitle(m_pLockUI);
}

void JPGroupControls::UpdateLockHideIcon()
{
    if (m_pLockUI) m_pLockUI->DisplayIcons();
}

void JPGroupControls::UpdateUIs()
{
    JPGroupControlBase::UpdateUIs();
    UpdateLockHideIcon();
}

void JPGroupControls::EnableUIs(bool enable)
{
    JPGroupControlBase::EnableUIs(enable);
    if (m_kvGroup.key == Key::FPFinishing && Model().IsMixedFinishEnabled(-1)) DisableFinishingOfSubsets();
}

/// Each subset of the job has a finishing of its own then.
void JPGroupControls::DisableFinishingOfSubsets()
{
    const QZMMFinishing& finishing = Model().GetMixedMediaInfo()->m_settings->m_finishing;
    KeyValues subGroups;
    finishing.GetSubGroups(subGroups);
    for (const KeyValue& subGroup : subGroups) {
        KeyValues settings;
        finishing.GetKeysInSubGroup(subGroup.key, settings);
        for (const KeyValue& setting : settings)
            EnableUI(setting.key, false);
    }
}
