#include "JPBasicPanel.h"

#include "HintPreference.h"
#include "jp/core/Numbers.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/frame/JPFrame.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/quickaccess/JPDlgBasicView.h"
#include "jp/jobproperties/ui/controls/HintCtrl.h"

#include <map>

namespace
{
constexpr wchar_t kUnscaled[] = L"100";

/// The shortcuts that this printer knows.
struct Content {
    Strings settings;
    /// By their group.
    std::multimap<String, KeyValue> subGroups;
};

Content GetContent(const JPUISession& session)
{
    const QZControlInfo& model = session.GetModel();
    Content content;
    for (const String& key : Shortcuts::GetCurrent(session)) {
        if (model.FindQZControlFromKeyword(key)) {
            if (!model.IsControlHidden(key)) content.settings.push_back(key);
            continue;
        }
        const String group = session.GetSubgroupGroupName(key);
        String name;
        if (!group.empty() && model.GetSubGroupName(group, key, name) >= 0)
            content.subGroups.emplace(group, KeyValue(key, name));
    }
    return content;
}
}  // namespace

// ---------------------------------------------------------------------- The controls

void JPBasicControls::AddGroupControls()
{
    if (!Session().IsBasicXPSDrvr() && HintPreference::IsDue(Session().GetUiType().id)) AddHint();

    const Content content = GetContent(Session());
    AddControls(content.settings);
    if (JPUIBase* mode = GetUIBaseFromKeyword(Model().GetColorModeKey())) {
        Strings keys;
        Model().GetSubGroupControls(Key::FPColor, Key::FPColorMode, keys);
        mode->CreateAndAddCtrlsFromKeys(WithoutHidden(keys));
    }
    for (const auto& [group, subGroup] : content.subGroups)
        CreateSubGroupUI(group, subGroup);
    AddBoxGroupsToUI();
}

void JPBasicControls::AddHint()
{
    m_pHintCtrl = new HintCtrl(
        this, UILanguageManager::Localize(
                  L"Click the customize button to add your favorite print settings to this tab"));
    GetLayoutSizer()->Prepend(m_pHintCtrl, 0, wxALIGN_RIGHT | wxRIGHT, Spacing::Tight);
    Bind(wxEVT_COMMAND_HINT_CTRL_CLOSE, [this](wxCommandEvent&) {
        HintPreference::Dismiss(Session().GetUiType().id);
        DynamicLayout();
    });
}

void JPBasicControls::CloseHintControl()
{
    if (m_pHintCtrl) m_pHintCtrl->Close();
}

bool JPBasicControls::IsScaleFixed()
{
    if (Model().m_iBMVersion != kBookletMaker2 ||
        Model().GetSpecialOption(Key::QZHandleNupInDriver).CompareNoCase(kTrue) != 0)
        return false;
    return LeadingInt(Model().GetSetting(Key::QZNUpOption)) >= 2;
}

void JPBasicControls::EnableUIs(bool enable)
{
    JPGroupControls::EnableUIs(enable);
    if (IsScaleFixed()) EnableUI(Key::QZScale, false);
}

bool JPBasicControls::EnableControlUI(const String& key)
{
    const bool found = JPGroupControls::EnableControlUI(key);
    if (key == Key::QZScale && IsScaleFixed()) EnableUI(key, false);
    return found;
}

void JPBasicControls::UpdateUIs()
{
    EnableUIs(true);
    JPGroupControls::UpdateUIs();
}

void JPBasicControls::UpdateUIFromControl(const String& key, wxWindow* source)
{
    JPGroupControls::UpdateUIFromControl(key, source);
    if (key == Key::QZNUpOption) EnableControlUI(Key::QZScale);
}

void JPBasicControls::UpdateUI(UIBase_X* changed, bool byUser)
{
    JPGroupControls::UpdateUI(changed, byUser);
    if (!byUser) return;
    if (changed->GetKey() == Key::QZOutProfile) UpdateUIs();
    if (changed->HasKey(Key::QZNUpOption) && GetUIBaseFromKeyword(Key::QZScale) && IsScaleFixed()) {
        Model().SetControlSetting(Key::QZScale, kUnscaled);
        UpdateControls({Key::QZScale}, true);
        EnableUI(Key::QZScale, false);
    }
}

// ---------------------------------------------------------------------- The page

bool JPBasicPanel::HasContent() const
{
    const Content content = GetContent(Session());
    return !content.settings.empty() || !content.subGroups.empty();
}

JPGroupControlBase* JPBasicPanel::CreateControlUI()
{
    return new JPBasicControls(m_sessionId, this, GetGroup());
}

void JPBasicPanel::AddButtons()
{
    JPGroupPanel::AddButtons();
    if (!Session().IsBasicXPSDrvr())
        AddHeaderButton(UILanguageManager::Localize1(L"C&ustomize") + "...", [this] { Customize(); });
}

void JPBasicPanel::Reset()
{
    JPGroupPanel::Reset();
    GetControlUI()->UpdateUIs();
}

void JPBasicPanel::Customize()
{
    // What is typed but not valid would go with the controls.
    if (!GetControlUI()->ValidateSettings()) return;
    static_cast<JPBasicControls*>(GetControlUI())->CloseHintControl();
    JPFrame::Of(m_sessionId)->GetGroupContainer().BuildAllGroupPanelControls();
    if (JPDlgBasicView(m_sessionId, this).ShowModal() != wxID_OK) return;
    RebuildControlUI();
    JPFrame::Of(m_sessionId)->ShowJobOverview(*this);
}
