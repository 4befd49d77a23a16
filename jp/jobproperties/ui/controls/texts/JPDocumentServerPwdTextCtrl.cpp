/*
 * Checks the password when the field loses the focus and when the window asks for validation. A
 * rejected one is reported, then erased from both the field and the model, so the user starts
 * again from an empty field.
 */
#include "JPDocumentServerPwdTextCtrl.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

namespace
{
constexpr size_t kLeastLength = 4;
}  // namespace

bool JPDocumentServerPwdTextCtrl::IsAcceptable(const String& password) const
{
    // What the job came with is not taken from it.
    String former;
    Model().GetControlDefaultSetting(m_strKey, former);
    // This comes before the length test, so a default of "12" stays acceptable. Otherwise "123"
    // fails, "1234" passes, and "12ab" passes only if the keyword has the Alpha flag.
    if (password.empty() || password == former) return true;
    return password.length() >= kLeastLength &&
           (password.IsNumber() || Model().ControlHasFlag(m_strKey, L"Alpha"));
}

bool JPDocumentServerPwdTextCtrl::ValidateSetting(wxWindow** bad)
{
    if (GetDialogOn()) return false;
    if (IsAcceptable(GetUIText())) return true;

    if (bad) *bad = GetUIHandle();
    {
        // The inner block ends this guard before the panel and the focus change.
        const auto dialogOn = DialogOn();
        ShowError(this, UILanguageManager::Localize(
                            L"The document server password is not valid. Enter a 4-8 digit number."));
    }
    if (!IsSimpleUI()) Session().GetMainUI().SelectGroupPanel(this);
    SetUISelection(wxString());
    // SetUISelection changes the field without a text event, so the empty text has to be written
    // to the model explicitly, and after the field was cleared.
    SetControlFromUI();
    GetUIHandle()->SetFocus();
    return false;
}

void JPDocumentServerPwdTextCtrl::OnKillFocus(wxFocusEvent& event)
{
    // OK makes the same check, and a message now would swallow the click.
    if (IsSimpleUI() || event.GetEventObject() != GetUIHandle() || event.GetWindow()->GetId() == wxID_OK)
        return;
    ValidateSetting(nullptr);
}
