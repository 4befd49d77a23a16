#include "DovrikHelper.h"

#include "jp/jobproperties/ui/drawing/CUPaintDC.h"
#include "jp/jobproperties/ui/drawing/Fonts.h"
#include "jp/jobproperties/ui/drawing/UIText.h"
#include "jp/jobproperties/ui/drawing/VYXBitmapFactory.h"

#include <wx/bmpbuttn.h>
#include <wx/dcclient.h>

wxString DovrikHelper::TruncateLongName(const wxString& text, TruncateType type, const wxWindow* window,
                                        int width, const wxFont* font)
{
    constexpr size_t kExtension = 3;
    wxClientDC dc(const_cast<wxWindow*>(window));
    dc.SetFont(font ? *font : window->GetFont());
    if (dc.GetTextExtent(text).x < width) return text;

    const bool withEnd = type == kBeforeExtension && text.length() > kExtension;
    const wxString end = withEnd ? "." + text.Right(kExtension) : wxString();
    const wxRect room(0, 0, width - 1 - dc.GetTextExtent(end).x, 0);
    return GetTruncateText(&dc, text, room, type == kInMiddle) + end;
}

wxString DovrikHelper::WrapString(const wxString& text, const wxWindow* window, int width)
{
    wxString wrapped = text;
    UIText::SetMultiLinesLocale(window, wrapped, width);
    return wrapped;
}

wxString DovrikHelper::WrapLongNameWithNewLine(const wxString& text, const wxWindow* window, int width)
{
    constexpr size_t kFewParagraphs = 5;
    wxArrayString paragraphs = wxSplit(text, '\n', '\0');
    const int maxLines = paragraphs.size() > kFewParagraphs ? 2 : 3;
    wxString wrapped;
    for (wxString& paragraph : paragraphs) {
        UIText::SetMultiLinesLocale(window, paragraph, width, false, maxLines);
        wrapped << paragraph << '\n';
    }
    return wrapped;
}

void DovrikHelper::AssignBitmaps(const wxString& label, wxBitmapButton& button)
{
    constexpr int kPadding = 5;
    const wxSize smallest(80, 15);
    const wxFont font = VYXFont_DefaultBold();
    wxSize size;
    button.GetTextExtent(label, &size.x, &size.y, nullptr, nullptr, &font);
    size.x += 2 * kPadding;
    size.IncTo(smallest);

    const auto draw = [&](const wxColour& colour) {
        return VYXBitmapFactory::CreateTextBitmap(size, wxDefaultPosition, font, label, colour,
                                                  wxALIGN_CENTER, 0);
    };
    button.SetBitmapLabel(draw(*wxBLACK));
    button.SetBitmapDisabled(draw(wxColour(190, 190, 190)));
}
