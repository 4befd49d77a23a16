#include "JPUIUserAuth.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/controls/texts/JPUIEditText.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"
#include "jp/jobproperties/ui/widgets/displays/CNStaticBitmap.h"
#include "jp/platform/User.h"

#include <algorithm>

#include <wx/button.h>
#include <wx/statline.h>
#include <wx/stattext.h>
#include <wx/utils.h>

namespace
{
/// The lock is in the header.
constexpr int kBoxFlags = UIFlag::CheckRow & ~UIFlag::Lock;

String DescribeRights(long rights)
{
    if (rights == 0)
        return UILanguageManager::Localize(
            L"Validation successful!\nHowever, you do not have any\nVexon "
            L"printing privileges. Please\ncheck with your admin.");
    String text = UILanguageManager::Localize(L"Validation successful!\nYour printing privileges are:\n");
    if (rights & SDM_RIGHT_BLACK_AND_WHITE) text += UILanguageManager::Localize(L"B&W printing\n");
    if (rights & SDM_RIGHT_COLOR) text += UILanguageManager::Localize(L"Color printing\n");
    return text;
}
}  // namespace

// ---------------------------------------------------------------------- Building

JPUIUserAuth::JPUIUserAuth(long session, wxWindow* parent, const KeyValue& subGroup, const Strings& keys)
    : JPFeatureControls(session, parent, subGroup)
{
    AddIntroduction();
    AddRow(AddUI(Key::JPUserAuthWindows, kBoxFlags));
    for (const String& key : WithoutHidden(keys))
        AddField(key);
    AddValidateButton();
    GetLayoutSizer()->Add(new wxStaticLine(this), 0, wxEXPAND | wxLEFT | wxRIGHT, Spacing::Margin);
    GetLayoutSizer()->AddSpacer(Spacing::Controls);
    AddRow(AddUI(Key::JPUserAuthGuest, kBoxFlags));
}

void JPUIUserAuth::AddIntroduction()
{
    String text = UILanguageManager::Localize(
        L"Please choose Windows login if you are already logged on\nor "
        L"type in your domain\\username and password or select\nI'm a "
        L"Guest.");
    // In a translation, the backslash before "nome" has been read as a line break.
    text.Replace(L"\nome", L"\\nome", true);

    auto* picture =
        new CNStaticBitmap(this, wxID_ANY, SharedBitmaps::GetCommonBitmap(CommonBitmap::UserAuthPassword),
                           wxDefaultPosition, JPUIBase::GetControlIconSize());
    accessibility::SetName(picture, UILanguageManager::Localize1(m_kvGroup.value));
    auto* row = new wxBoxSizer(wxHORIZONTAL);
    row->Add(picture, 0, wxRIGHT, Spacing::Related);
    row->Add(UIText::CreateStaticUI(this, text), 0, wxALIGN_CENTER_VERTICAL);
    GetLayoutSizer()->Add(row, 0, wxLEFT, Spacing::Margin);
    GetLayoutSizer()->AddSpacer(Spacing::Controls);
}

void JPUIUserAuth::AddField(const String& key)
{
    auto* field = Add(new JPUIEditText(m_sessionId, this, key, UIFlag::Icon | UIFlag::SingleLine));
    wxWindow* text = field->GetUIHandle();
    text->SetMinSize({Spacing::WidestChoice, text->GetMinHeight()});
    AddRow(field);
}

void JPUIUserAuth::AddValidateButton()
{
    m_pValidate = new wxButton(this, wxID_ANY, UILanguageManager::Localize1(L"&Validate"));
    m_pValidate->Bind(wxEVT_BUTTON, [this](wxCommandEvent&) {
        ShowMessage(this, HandleValidate(), UILanguageManager::Localize(L"Validation Results"));
    });
    AddRow(m_pValidate, GetIndent());
}

// ---------------------------------------------------------------------- Showing

bool JPUIUserAuth::IsOn(const String& key) const
{
    const String value = Model().GetSetting(key);
    return value.CompareNoCase(kTrue) == 0 || value.CompareNoCase(L"ON") == 0;
}

String JPUIUserAuth::GetShownText(const String& key)
{
    JPUIBase* field = GetUIBaseFromKeyword(key);
    return field ? field->GetUIText() : String();
}

void JPUIUserAuth::SetUISettings()
{
    JPFeatureControls::SetUISettings();
    ShowSystemUser();
}

void JPUIUserAuth::UpdateUIFromControl(const String& key, wxWindow* source)
{
    JPFeatureControls::UpdateUIFromControl(key, source);
    if (key != Key::QZAllow3rdPartyUserAuth && !GetUIBaseFromKeyword(key)) return;
    if (key == Key::JPUserAuthWindows || key == Key::QZUserAuthName) ShowSystemUser();
    EnableValidateButton();
}

/// A job that came with the system's login need not name the user. The field does, and writes nothing.
void JPUIUserAuth::ShowSystemUser()
{
    JPUIBase* name = GetUIBaseFromKeyword(Key::QZUserAuthName);
    if (name && IsOn(Key::JPUserAuthWindows) && !IsOn(Key::JPUserAuthGuest) &&
        !Session().GetUiType().customization)
        name->SetUISetting(platform::UserName());
}

void JPUIUserAuth::UpdateUI(UIBase_X* changed, bool byUser)
{
    if (!byUser || !changed->HasKey(Key::JPUserAuthWindows) || IsOn(Key::JPUserAuthWindows)) return;
    // The name that is shown is the user's to change from now on, and the password is due.
    SetControlFromUI(GetUIBaseFromKeyword(Key::QZUserAuthName));
    if (JPUIBase* password = GetUIBaseFromKeyword(Key::QZUserAuthPwd)) password->GetUIHandle()->SetFocus();
}

// ---------------------------------------------------------------------- States

void JPUIUserAuth::ApplyRules(JPUIBase& control)
{
    if (Session().GetUiType().customization)
        EnableUI(&control, false);
    else
        JPFeatureControls::ApplyRules(control);
}

void JPUIUserAuth::EnableUIs(bool enable)
{
    JPFeatureControls::EnableUIs(enable);
    EnableValidateButton();
}

bool JPUIUserAuth::IsUserAuthControlsLocked() const
{
    const Strings keys = {Key::QZUserAuthName, Key::QZUserAuthPwd, Key::JPUserAuthWindows,
                          Key::JPUserAuthGuest};
    return std::none_of(keys.begin(), keys.end(), [this](const String& key) {
        bool enabled = false;
        Model().GetControlEnabled(key, enabled);
        return enabled;
    });
}

void JPUIUserAuth::EnableValidateButton()
{
    const bool checkedElsewhere = IsOn(Key::QZAllow3rdPartyUserAuth) && IsOn(Key::JPUserAuthGuest);
    m_pValidate->Enable(Model().m_bBidi && !checkedElsewhere && !IsUserAuthControlsLocked() &&
                        !Session().GetUiType().customization);
}

bool JPUIUserAuth::StandsForAll(const String& key) const
{
    return key == Key::JPUserAuthWindows;
}

// ---------------------------------------------------------------------- Asking the server

String JPUIUserAuth::HandleValidate()
{
    if (IsOn(Key::JPUserAuthGuest))
        return UILanguageManager::Localize(
            L"Validation successful!\nHowever,you do not have any Vexon printing "
            L"privileges. Please\ncheck with your admin.");

    const bool bySystem = IsOn(Key::JPUserAuthWindows) && !Model().IsEngineUserAuthSupported();
    const String name = GetShownText(Key::QZUserAuthName);
    const String password = GetShownText(Key::QZUserAuthPwd);
    long rights = 0;
    const wxBusyCursor waiting;
    const long result = Session().GetServer().ValidateUserAuthentication(
        bySystem ? SDM_LOGIN_SYSTEM : SDM_LOGIN_PASSWORD, name.wc_str(), password.wc_str(), &rights);
    if (result == SDM_OK) return DescribeRights(rights);
    if (result != SDM_NOT_VALIDATED)
        return UILanguageManager::Localize(L"The server could not check the login. Please try again later.");
    return UILanguageManager::Localize(
        L"Sorry! The username or password was incorrect.\nPlease check and try again.");
}
