/*
 * Creates a text field whose shape, masking and permitted characters follow from the keyword's
 * flags and maximum length, and moves its text to and from the model. Typing is restricted by the
 * field itself, while the least length is checked afterwards on the values in the model, for each
 * job. Text set by code sends no event, so the folder button has to report its change separately.
 * Derived controls share ShowSettingError for their own messages.
 */
#include "JPUIEditText.h"

#include "jp/core/Numbers.h"
#include "jp/core/Results.h"
#include "jp/core/StrFmt.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/widgets/FieldLook.h"
#include "jp/jobproperties/ui/widgets/fields/CNTextCtrl.h"
#include "jp/platform/gtk/Toolkit.h"

#include <algorithm>

#include <wx/button.h>
#include <wx/dir.h>
#include <wx/dirdlg.h>

namespace
{
/// From this maximum length on, a text gets more room than a drop-down.
constexpr int kLongText = 32;
constexpr int kLinesOfLongText = 6;

/// What the display of a printer can show.
wxString LcdCharacters(bool comma, bool blank)
{
    wxString characters = comma ? L"_-,." : L"_-.";
    for (const auto& [first, last] : {std::pair(L'a', L'z'), std::pair(L'A', L'Z'), std::pair(L'0', L'9')})
        for (wchar_t character = first; character <= last; ++character)
            characters += character;
    return blank ? characters + L' ' : characters;
}
}  // namespace

JPUIEditText::JPUIEditText(long session, wxWindow* parent, const String& keyword, int flags)
    : JPUIBaseControl(session, parent, keyword, flags)
{
}

JPUIEditText::JPUIEditText(long session, wxWindow* parent, const String& keyword, const String& label,
                           int flags)
    : JPUIBaseControl(session, parent, keyword, label, flags)
{
}

bool JPUIEditText::HasFlag(const wchar_t* flag) const
{
    return Model().ControlHasFlag(m_strKey, flag);
}

// Runs as the initializer of m_pText, after the base class is constructed and before the body of
// either constructor. It must therefore not use m_pText, and overrides in derived classes are not
// reached from here.
CNTextCtrl* JPUIEditText::CreateField()
{
    const int maxLength = Model().GetTextControlMaxLength(m_strKey);
    const bool password = HasFlag(L"Password");
    // A maximum of 31 is still short, 32 is not. TextByLength takes even a small text out of the
    // short form, unless it is a password.
    const bool isShort = maxLength < kLongText && (password || !HasUIFlag(UIFlag::TextByLength));

    wxSize size(Session().GetUIConfig().m_bAlignedLayout ? Spacing::FieldInBox : Spacing::WidestChoice,
                kFieldHeight);
    long style = password ? wxTE_PASSWORD : 0;
    if (!isShort && (password || HasUIFlag(UIFlag::SingleLine))) {
        // One line, as wide as the text needs within the two limits. Long passwords always come
        // here, never to the branch below.
        size.x =
            std::clamp(GetUICharWidth(this) * maxLength, Spacing::NarrowestChoice, Spacing::WidestChoice);
    } else if (!isShort) {
        size.y = kLinesOfLongText * GetUICharHeight(this);
        // Replacing the style loses no masking, because a password cannot reach this branch.
        style = wxTE_MULTILINE | wxBORDER_SIMPLE;
    }

    auto* field = new CNTextCtrl(this, GetUIId(), wxDefaultPosition, size, style);
    // Must precede the tooltip, which is made from the filter set here.
    SetCharacterRules(*field);
    // With a maximum of 0 the field gets neither a limit nor a tooltip.
    if (maxLength > 0) {
        field->SetMaxLength(maxLength);
        field->SetToolTip(CNTextCtrl::GetCharAllowedTip(maxLength, field->m_nFilter));
    }
    AddControl(field);
    return field;
}

// LCD outranks the other flags. Numeric and Alpha together allow letters and digits, and without a
// flag the field keeps the filter it was created with.
void JPUIEditText::SetCharacterRules(CNTextCtrl& field) const
{
    if (HasFlag(L"LCD")) {
        field.m_nFilter = wxFILTER_INCLUDE_CHAR_LIST;
        field.m_bAllowSpace = HasFlag(L"Space");
        wxTextValidator validator(wxFILTER_INCLUDE_CHAR_LIST);
        validator.SetCharIncludes(LcdCharacters(!HasFlag(L"NoComma"), field.m_bAllowSpace));
        // The field keeps its own copy of the validator, so a local one will do.
        field.SetValidator(validator);
    } else if (HasFlag(L"Numeric")) {
        field.m_nFilter = HasFlag(L"Alpha") ? wxFILTER_ALPHANUMERIC : wxFILTER_NUMERIC;
    } else if (HasFlag(L"Alpha")) {
        field.m_nFilter = wxFILTER_ALPHA;
    }
}

void JPUIEditText::SetUISelection(const wxString& text)
{
    m_pText->ChangeValue(text);
}

void JPUIEditText::GetUISelection(wxString& text)
{
    text = m_pText->GetValue();
}

void JPUIEditText::SetMaxLength(int length)
{
    m_pText->SetMaxLength(length);
}

// All three conditions are needed: an empty field is written as usual for a single job, or where
// the setting is known.
int JPUIEditText::SetControlFromUI()
{
    // Jobs whose texts differ keep them.
    const bool keepsTexts = GetUIText().empty() && IsSettingUnknown() && Session().IsMultiJobLoaded();
    return keepsTexts ? kOk : JPUIBaseControl::SetControlFromUI();
}

bool JPUIEditText::ValidateSetting(wxWindow** bad)
{
    const String flag = Session().GetMinLengthPPDFlag(m_strKey);
    if (flag.empty()) return true;
    // Takes the digits at the end of the flag: one that ends in "n12" gives 12. If the flag is
    // nothing but digits, the search finds no other character, and adding 1 to npos gives 0, the
    // start.
    const int least = LeadingInt(flag.substr(flag.find_last_not_of(L"0123456789") + 1));
    const int most = Model().GetTextControlMaxLength(m_strKey);

    for (int job = 0; job < Session().GetJobManager().GetJobCount(); ++job) {
        KeyValue setting(m_strKey);
        KeyValue former(m_strKey);
        Model().GetJobControlSetting(job, setting);
        Model().GetJobControlDefaultSetting(job, former);
        // An unchanged default passes even if it is too short. With bounds 4 and 8, a new text of
        // 3 characters fails, while 4 and 8 pass.
        if (setting.value.empty() || IsUnknownSetting(setting.value) || setting == former) continue;
        if (const int length = static_cast<int>(setting.value.length()); length >= least && length <= most)
            continue;

        if (bad) *bad = m_pText;
        wxString message = UILanguageManager::Localize(L"Password must be between %d - %d digits.");
        // Each round replaces only the first %d that is left, so the least length must come first.
        for (const int bound : {least, most})
            message.Replace(L"%d", StrFmt::GetTxt(bound), false);
        ShowSettingError(message);
        return false;
    }
    return true;
}

void JPUIEditText::ShowSettingError(const String& text)
{
    const auto dialogOn = DialogOn();
    const wxString caption =
        UILanguageManager::Localize(L"Error") + UILanguageManager::Localize(L": ") + GetUIName();
    ShowMessage(this, text, caption, wxOK | wxICON_ERROR);
    if (!IsSimpleUI()) Session().GetMainUI().SelectGroupPanel(this);
}

void JPUIEditText::OnButton(wxCommandEvent& event)
{
    if (!GetButton() || event.GetEventObject() != GetButton()) return JPUIBaseControl::OnButton(event);
    String path = GetUIText();
    if (!OpenFileBrowse(path)) return;
    SetUISelection(path);
    // SetUISelection was silent, so the new path is announced here as if it had been typed.
    SetParentEvent(wxEVT_TEXT);
}

bool JPUIEditText::OpenFileBrowse(String& path)
{
    const auto dialogOn = DialogOn();
    wxDirDialog chooser(this, GetUIName(), path.empty() ? wxGetHomeDir() : wxString(path));
    // Starts as a cancel, so only a real OK can change the path.
    int answer = wxID_CANCEL;
    platform::RunNested([&] { answer = chooser.ShowModal(); });
    if (answer != wxID_OK || chooser.GetPath().empty() || !wxDir::Exists(chooser.GetPath())) return false;
    path = chooser.GetPath();
    return true;
}
