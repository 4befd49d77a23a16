/*
 * Asks for the name under which a preset is saved and, if the request wants it, whether it is a
 * local or a server preset. While the user types, OnPresetNameChanged keeps the last acceptable
 * name in m_strName, and the later checks use that instead of the field. Save leads through
 * OnDialogClose to ConfirmName, which refuses reserved names and settles clashes with existing
 * ones before the base class gets to close the dialog.
 */
#include "DlgPresetName.h"

#include "PresetList.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/ui/framework/Spacing.h"
#include "jp/jobproperties/ui/widgets/WidgetSupport.h"
#include "toolkit/accessibility/Accessible.h"

#include <algorithm>

#include <wx/button.h>
#include <wx/radiobut.h>
#include <wx/regex.h>
#include <wx/sizer.h>
#include <wx/stattext.h>
#include <wx/textctrl.h>

namespace
{
constexpr int kFieldWidth = 220;
constexpr size_t kLongestName = 64;
// The indices in m_kinds, in the order in which CreateKinds adds the buttons.
enum { kLocalButton, kServerButton };

bool HasName(const Strings& names, const String& name)
{
    // Case is ignored, so "Draft" and "draft" are the same name.
    return std::any_of(names.begin(), names.end(),
                       [&](const String& used) { return used.CmpNoCase(name) == 0; });
}

wxString WithName(const wxString& message, const String& name)
{
    return WithQuoted(message, L"(" + name + L")");
}
}  // namespace

// The base class is initialized first, so the title is read before the request is moved into
// m_request.
DlgPresetName::DlgPresetName(wxWindow* parent, Request request)
    : UIDlgContainer(parent, request.title), m_request(std::move(request))
{
    auto* grid = new wxFlexGridSizer(2, Spacing::Controls, Spacing::Controls);
    const wxString label = UILanguageManager::Localize(L"Preset Name");
    const wxString colon = UILanguageManager::Localize(L":");
    grid->Add(UIText::CreateStaticUI(this, label + colon), 0, wxALIGN_CENTER_VERTICAL);
    m_pName = new wxTextCtrl(this, wxID_ANY, {}, wxDefaultPosition, wxSize(kFieldWidth, -1));
    accessibility::SetName(m_pName, label);
    m_pName->Bind(wxEVT_TEXT, &DlgPresetName::OnPresetNameChanged, this);
    grid->Add(m_pName, 0, wxEXPAND);
    const wxString allowed = UILanguageManager::Localize(L"Letters, digits, - and _");
    grid->AddSpacer(0);
    grid->Add(UIText::CreateStaticUI(this, allowed));
    accessibility::SetDescription(m_pName, allowed);
    if (m_request.showKind) {
        grid->Add(UIText::CreateStaticUI(this, UILanguageManager::Localize(L"Type") + colon), 0, wxTOP,
                  Spacing::Tight);
        grid->Add(CreateKinds());
    }
    SetContents(grid);

    // The container's OK button serves as Save and stays disabled until there is a name.
    m_pSave = static_cast<wxButton*>(GetUIBaseFromUIId(wxID_OK)->GetUIHandle());
    m_pSave->SetLabel(UILanguageManager::Localize1(L"&Save"));
    m_pSave->Disable();
    GetSizer()->SetSizeHints(this);
    CenterOnParent();
    m_pName->SetFocus();
}

wxSizer* DlgPresetName::CreateKinds()
{
    auto* column = new wxBoxSizer(wxVERTICAL);
    for (const PresetRow::Kind kind : {PresetRow::kLocal, PresetRow::kServer})
        column->Add(m_kinds.Add(this, wxID_ANY, GetPresetsTitle(kind, m_request.prefix)));
    m_kinds.SetSelection(kLocalButton);
    m_kinds.EnableItem(kServerButton, m_request.serverAllowed);
    if (!m_request.serverAllowed && m_request.adminNote)
        column->Add(
            UIText::CreateStaticUI(this, UILanguageManager::Localize(L"(Requires Administrator Login)")), 0,
            wxTOP, Spacing::Tight);
    return column;
}

bool DlgPresetName::IsServerPreset() const
{
    // Without showKind, CreateKinds has not run and m_kinds has no buttons to ask.
    return m_request.showKind && m_request.serverAllowed && m_kinds.GetSelection() == kServerButton;
}

bool DlgPresetName::ValidatePresetName(const wxString& text)
{
    // Finds a character that is no letter, combining mark, number, underscore or hyphen. An empty
    // text passes; the Save button and IsValidName deal with it.
    static const wxRegEx foreign(L"[^\\p{L}\\p{M}\\p{N}_-]");
    return !foreign.Matches(text);
}

void DlgPresetName::OnPresetNameChanged(wxCommandEvent&)
{
    const wxString typed = m_pName->GetValue();
    // A wrong character refuses the whole change, while a long name is cut: after "ab", typing a
    // space brings back "ab", and 70 pasted letters leave the first 64.
    if (ValidatePresetName(typed)) m_strName = typed.Left(kLongestName);
    if (typed != m_strName) RestoreText(*m_pName, m_strName);
    m_pSave->Enable(!m_strName.empty());
}

bool DlgPresetName::IsValidName() const
{
    // The names are reserved as the interface language has them. In English those with a space
    // cannot be typed, but a translation may be a single word.
    Strings reserved = {UILanguageManager::Localize(L"Save Preset"),
                        UILanguageManager::Localize(L"Manage Local Presets"),
                        UILanguageManager::Localize(L"Default")};
    if (IsServerPreset()) reserved.emplace_back(UILanguageManager::Localize(L"Custom"));
    return !m_strName.empty() && !HasName(reserved, m_strName);
}

bool DlgPresetName::ConfirmName()
{
    if (!IsValidName()) {
        ShowError(this, WithName(UILanguageManager::Localize(L"Invalid preset name %s!"), m_strName));
        return false;
    }
    // Names are compared within the chosen kind, so a local and a server preset may share one. A
    // clash on the server is refused, while a local preset can be replaced after a question.
    if (!HasName(IsServerPreset() ? m_request.serverNames : m_request.localNames, m_strName)) return true;
    if (IsServerPreset()) {
        ShowMessage(this, UILanguageManager::Localize(L"Preset name is already in use, choose another name"),
                    GetTitle());
        return false;
    }
    const wxString question =
        UILanguageManager::Localize(L"Preset %s already exists. Do you want to replace it?");
    return ShowMessage(this, WithName(question, m_strName), GetTitle(), wxOK | wxCANCEL | wxICON_WARNING) ==
           wxOK;
}

bool DlgPresetName::OnDialogClose(int code)
{
    // Other codes, such as that of Cancel, skip the check. After a refusal the base class is not
    // called and the user is back at the name.
    if (code != wxID_OK || ConfirmName()) return UIDlgContainer::OnDialogClose(code);
    m_pName->SetFocus();
    return false;
}
