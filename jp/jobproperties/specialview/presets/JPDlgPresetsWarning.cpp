/*
 * Builds the question about one duplicate: a warning picture, the texts, a check box and three
 * buttons that end the dialog with their own ids. JPDlgPresets::ImportPresets makes a new one for
 * a duplicate until AppliesToAll is true, and then reuses that answer.
 */
#include "JPDlgPresetsWarning.h"

#include "PresetList.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"
#include "jp/jobproperties/ui/framework/Spacing.h"

#include <wx/button.h>
#include <wx/checkbox.h>
#include <wx/sizer.h>
#include <wx/statbmp.h>
#include <wx/stattext.h>

namespace
{
constexpr int kTextWidth = 400;
}

JPDlgPresetsWarning::JPDlgPresetsWarning(wxWindow* parent, const String& presetName)
    : UIDlgContainer(parent, UILanguageManager::Localize(L"Import Local Presets"))
{
    wxString message = WithQuoted(UILanguageManager::Localize(L"The preset %s already exists."), presetName);
    // Has to come before the text control is made from `message`, so that a long preset name is
    // wrapped at the width of the column.
    UIText::SetMultiLinesLocale(this, message, kTextWidth);

    auto* texts = new wxBoxSizer(wxVERTICAL);
    texts->SetMinSize(kTextWidth, 0);
    texts->Add(UIText::CreateStaticUI(this, message));
    texts->Add(UIText::CreateStaticUI(
                   this, UILanguageManager::Localize(L"Would you like to replace the existing preset?")),
               0, wxTOP, Spacing::Related);
    m_pApplyToAll = new wxCheckBox(this, wxID_ANY, UILanguageManager::Localize1(L"Apply to all duplicates"));
    texts->Add(m_pApplyToAll, 0, wxTOP, Spacing::Controls);

    auto* question = new wxBoxSizer(wxHORIZONTAL);
    question->Add(new wxStaticBitmap(this, wxID_ANY, SharedBitmaps::GetNamedBitmap("warning_32")), 0, wxRIGHT,
                  Spacing::Margin);
    question->Add(texts);

    auto* all = new wxBoxSizer(wxVERTICAL);
    all->Add(question, 0, wxALL, Spacing::Margin);
    all->Add(CreateButtons(), 0, wxALIGN_RIGHT | wxLEFT | wxRIGHT | wxBOTTOM, Spacing::Margin);
    SetSizerAndFit(all);
    CenterOnParent();
}

wxSizer* JPDlgPresetsWarning::CreateButtons()
{
    auto* row = new wxBoxSizer(wxHORIZONTAL);
    const auto add = [&](int id, const wxString& label) {
        auto* button = new wxButton(this, id, label);
        // The id of the button is also the code that ShowModal returns, which ImportPresets
        // translates into replace, keep or stop.
        button->Bind(wxEVT_BUTTON, [this, id](wxCommandEvent&) { OnDialogClose(id); });
        row->Add(button, 0, wxLEFT, Spacing::Controls);
        return button;
    };
    add(wxID_CANCEL, UILanguageManager::Localize1(L"&Cancel"));
    add(wxID_NO, UILanguageManager::Localize1(L"&No"));
    wxButton* yes = add(wxID_YES, UILanguageManager::Localize1(L"&Yes"));
    // Enter answers Yes, unless the user moves the focus first.
    yes->SetDefault();
    yes->SetFocus();
    return row;
}

bool JPDlgPresetsWarning::AppliesToAll() const
{
    // Can be read after ShowModal, because ending a modal dialog hides it and leaves its controls
    // in place.
    return m_pApplyToAll->GetValue();
}
