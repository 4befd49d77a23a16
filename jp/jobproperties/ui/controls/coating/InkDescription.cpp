/*
 * Adds a framed text of fixed width to the end of a row, and replaces the text on demand.
 */
#include "InkDescription.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/ui/framework/Spacing.h"
#include "jp/jobproperties/ui/framework/UIBase_X.h"

#include <wx/statbox.h>
#include <wx/stattext.h>

InkDescription::InkDescription(wxWindow* parent, wxSizer* row)
{
    auto* frame = new wxStaticBoxSizer(wxVERTICAL, parent, UILanguageManager::Localize(L"Description"));
    m_text = UIText::CreateStaticUI(frame->GetStaticBox(), {});
    m_text->SetMinSize({kWidth, wxDefaultCoord});
    frame->Add(m_text, 0, wxALL, Spacing::Related);
    row->AddSpacer(Spacing::Margin);
    row->Add(frame);
}

void InkDescription::Show(wxString text)
{
    // A line that just fits is wider on the screen by a pixel.
    UIText::SetMultiLinesLocale(m_text, text, kWidth - Spacing::Tight);
    // Compared after wrapping, since the label holds wrapped text. An unchanged text costs no new
    // layout.
    if (text == m_text->GetLabelText()) return;
    // SetLabelText shows an ampersand as it is, where SetLabel would take it for a mnemonic.
    m_text->SetLabelText(text);
    // The number of lines may have changed, and with it the height needed.
    UIBase_X::LayoutParent(m_text);
}
