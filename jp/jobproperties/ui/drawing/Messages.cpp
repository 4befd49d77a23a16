/*
 * Shows a modal message box and returns the chosen answer as a style flag. ShowMessage builds the
 * box on the stack, runs it through RunNested and turns the button's id back into its flag with
 * the table from which the buttons were made. The error, warning and question functions only
 * choose caption and style.
 */
#include "Messages.h"

#include "UIText.h"
#include "jp/core/UILanguageManager.h"
#include "jp/platform/gtk/Look.h"
#include "jp/platform/gtk/Toolkit.h"
#include "toolkit/accessibility/Accessible.h"

#include <wx/artprov.h>
#include <wx/button.h>
#include <wx/msgdlg.h>
#include <wx/sizer.h>
#include <wx/statbmp.h>
#include <wx/stattext.h>

namespace
{
constexpr int kNarrowestText = 220;
constexpr int kWidestText = 380;
constexpr int kIconSize = 32;
constexpr int kMargin = 16;
constexpr int kButtonGap = 10;

// The flag both requests the button in a style and reports it as the answer; the id links the two
// while the dialog runs.
struct Answer {
    int flag;
    int id;
    const wchar_t* label;
};
/// From left to right, as in all dialogs: the affirmative one comes last.
constexpr Answer kAnswers[] = {
    {wxCANCEL, wxID_CANCEL, Localizable(L"&Cancel")},
    {wxNO, wxID_NO, Localizable(L"&No")},
    {wxYES, wxID_YES, Localizable(L"&Yes")},
    {wxOK, wxID_OK, Localizable(L"&OK")},
};

// Wraps each paragraph by itself. The '\0' turns off the escape character, so backslashes in the
// text survive splitting and joining.
wxString Wrapped(const wxString& text, const wxWindow* window)
{
    wxArrayString lines = wxSplit(text, '\n', '\0');
    for (wxString& line : lines)
        UIText::SetMultiLinesLocale(window, line, kWidestText);
    return wxJoin(lines, '\n', '\0');
}

/// The toolkit's own box would follow the desktop's theme and language.
class MessageBox : public wxMessageDialogBase
{
public:
    MessageBox(wxWindow* parent, const wxString& text, const wxString& caption, long style)
    {
        m_message = text;
        m_caption = caption;
        m_dialogStyle = style;
        Create(parent, wxID_ANY, caption);
        platform::UseLibraryLook(this);
        accessibility::SetDescription(this, text);
        // Ensures that there is a button to close the box with.
        if (!(style & wxYES_NO)) style |= wxOK;

        auto* all = new wxBoxSizer(wxVERTICAL);
        all->Add(CreateMessage(text, style), 1, wxEXPAND | wxALL, kMargin);
        all->Add(CreateButtons(style), 0, wxALIGN_RIGHT | wxLEFT | wxRIGHT | wxBOTTOM, kMargin);
        SetSizerAndFit(all);
        CenterOnParent();
        // Escape picks the most cautious button present: Cancel, then No, then OK.
        SetEscapeId(style & wxCANCEL ? wxID_CANCEL : style & wxNO ? wxID_NO : wxID_OK);
    }

private:
    wxSizer* CreateMessage(const wxString& text, long style)
    {
        auto* row = new wxBoxSizer(wxHORIZONTAL);
        // An icon flag in the style wins; otherwise a box with Yes gets the question mark.
        const long icon = style & wxICON_MASK ? style : style & wxYES ? wxICON_QUESTION : wxICON_INFORMATION;
        const wxBitmap bitmap = wxArtProvider::GetBitmap(wxArtProvider::GetMessageBoxIconId(icon),
                                                         wxART_MESSAGE_BOX, wxSize(kIconSize, kIconSize));
        if (bitmap.IsOk()) row->Add(new wxStaticBitmap(this, wxID_ANY, bitmap), 0, wxRIGHT, kMargin);

        // Made empty first, because the wrapping needs an existing label to measure in its font.
        wxStaticText* label = UIText::CreateStaticUI(this, {});
        // SetLabelText shows an ampersand as itself, not as a mnemonic.
        label->SetLabelText(Wrapped(text, label));
        label->SetMinSize({std::max(kNarrowestText, label->GetBestSize().x), wxDefaultCoord});
        row->Add(label, 1, wxALIGN_CENTER_VERTICAL);
        return row;
    }

    wxSizer* CreateButtons(long style)
    {
        auto* row = new wxBoxSizer(wxHORIZONTAL);
        const int preferred = style & wxNO_DEFAULT ? wxNO : style & wxYES ? wxYES : wxOK;
        for (const Answer& answer : kAnswers) {
            if (!(style & answer.flag)) continue;
            auto* button = new wxButton(this, answer.id, UILanguageManager::Localize1(answer.label));
            // The id passed on here becomes the result of ShowModal.
            button->Bind(wxEVT_BUTTON, [this](wxCommandEvent& event) { EndModal(event.GetId()); });
            row->Add(button, 0, wxLEFT, kButtonGap);
            // Only the preferred button goes on to become the default and take the focus.
            if (answer.flag != preferred) continue;
            button->SetDefault();
            button->SetFocus();
        }
        return row;
    }
};
}  // namespace

int ShowMessage(wxWindow* parent, const wxString& text, const wxString& caption, long style)
{
    MessageBox box(parent ? wxGetTopLevelParent(parent) : nullptr, text, caption, style);
    int id = wxID_CANCEL;
    platform::RunNested([&] { id = box.ShowModal(); });
    for (const Answer& answer : kAnswers)
        if (answer.id == id) return answer.flag;
    // An id that is not in the table counts as cancelled.
    return wxCANCEL;
}

void ShowError(wxWindow* parent, const wxString& text)
{
    ShowMessage(parent, text, UILanguageManager::Localize(L"Error"), wxOK | wxICON_ERROR);
}

void ShowWarning(wxWindow* parent, const wxString& text)
{
    ShowMessage(parent, text, UILanguageManager::Localize(L"Warning"), wxOK | wxICON_WARNING);
}

bool AskYesNo(wxWindow* parent, const wxString& text, const wxString& caption)
{
    // Escape answers No here, since the box has no Cancel button.
    return ShowMessage(parent, text, caption, wxYES_NO | wxICON_WARNING) == wxYES;
}
