/*
 * Shows a text in a box of fixed width, with an icon for warnings; both setters end in ShowText,
 * which wraps the text to the room left and lays the box out again.
 */
#include "DescriptionBox.h"

#include "jp/jobproperties/ui/drawing/UIText.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"
#include "jp/jobproperties/ui/framework/Spacing.h"
#include "jp/jobproperties/ui/widgets/displays/CNStaticBitmap.h"

#include <wx/intl.h>
#include <wx/sizer.h>
#include <wx/statbox.h>
#include <wx/stattext.h>
#include <wx/tokenzr.h>

namespace
{
wxString Wrapped(const wxWindow* window, const wxString& text, int width)
{
    // Wrapped line by line, keeping empty ones, so that the blank lines between paragraphs
    // survive.
    wxArrayString lines = wxStringTokenize(text, "\n", wxTOKEN_RET_EMPTY_ALL);
    for (wxString& line : lines)
        UIText::SetMultiLinesLocale(window, line, width);
    return wxJoin(lines, '\n', '\0');
}
}  // namespace

DescriptionBox::DescriptionBox(wxWindow* parent, int width, int lines)
    : wxPanel(parent),
      m_width(width),
      m_icon(new CNStaticBitmap(this, wxID_ANY, SharedBitmaps::GetNamedBitmap("warning_32"))),
      m_text(UIText::CreateStaticUI(this, {}))
{
    m_icon->SetLabel(_("Warning"));
    m_icon->Hide();
    auto* box = new wxStaticBoxSizer(wxHORIZONTAL, this, _("Description:"));
    box->Add(m_icon, 0, wxALL, Spacing::Related);
    box->Add(m_text, 1, wxALL, Spacing::Related);
    box->SetMinSize(width, (lines + 1) * GetCharHeight() + 2 * Spacing::Related);
    SetSizer(box);
}

void DescriptionBox::ShowText(const wxString& text, bool alert)
{
    // Repeated calls with the same text cost no new layout.
    if (text == m_shown && alert == m_icon->IsShown()) return;
    m_shown = text;
    m_icon->Show(alert);
    const int frame = 4 * Spacing::Related;
    // The icon takes room from the text: with a width of 400, a spacing of 5 and an icon of 32,
    // 338 remain instead of 380.
    const int room = m_width - frame - (alert ? m_icon->GetBestSize().x + 2 * Spacing::Related : 0);
    // Escaped after wrapping, so doubled ampersands do not count as width.
    m_text->SetLabel(wxControl::EscapeMnemonics(Wrapped(m_text, text, room)));
    Layout();
}
