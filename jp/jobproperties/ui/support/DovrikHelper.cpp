#include "DovrikHelper.h"

#include "jp/jobproperties/ui/drawing/CUPaintDC.h"
#include "jp/jobproperties/ui/drawing/Fonts.h"
#include "jp/jobproperties/ui/drawing/UIText.h"
#include "jp/jobproperties/ui/drawing/VYXBitmapFactory.h"
#include "jp/jobproperties/ui/drawing/ValueTexts.h"
#include "jp/platform/Locale.h"
#include "jp/platform/Paths.h"

#include <climits>
#include <fstream>

#include <wx/bmpbuttn.h>
#include <wx/datetime.h>
#include <wx/dcclient.h>
#include <wx/tokenzr.h>

namespace
{
constexpr int kButtonPadding = 5;
constexpr int kButtonHeight = 15;

/// Lines that stay narrower than the width; a piece that is wider has a line of its own.
wxString JoinInLines(const wxArrayString& pieces, const wxWindow* window, int width, int height,
                     const wxFont* font = nullptr)
{
    const auto measure = [&](const wxString& text) {
        wxSize size;
        window->GetTextExtent(text, &size.x, &size.y, nullptr, nullptr, font);
        return size.x;
    };
    const int most = height < 0 ? INT_MAX : std::max(height / window->GetCharHeight(), 1);
    int lines = 1;
    wxString joined, line;
    for (const wxString& piece : pieces) {
        if (!line.empty() && measure(line + piece) >= width) {
            joined << line;
            if (++lines > most) return joined;
            joined << '\n';
            line.clear();
        }
        line << piece;
    }
    return joined + line;
}

/// The size of the label's picture, at least as large as that.
wxSize MeasureLabel(const wxString& label, const wxFont& font, const wxBitmapButton& button,
                    const wxSize& smallest)
{
    wxSize size;
    button.GetTextExtent(label, &size.x, &size.y, nullptr, nullptr, &font);
    size.x += 2 * kButtonPadding;
    size.IncTo(smallest);
    return size;
}

/// The label in black and in gray, over the icon if there is one.
void SetPictures(wxBitmapButton& button, const wxString& label, const wxFont& font, const wxSize& size,
                 const wxPoint& textAt, long align, const wxBitmap& icon, int iconX)
{
    const auto draw = [&](const wxColour& color) {
        const wxBitmap text = VYXBitmapFactory::CreateTextBitmap(size, textAt, font, label, color, align, 0);
        if (!icon.IsOk()) return text;
        return VYXBitmapFactory::MergeBitmaps(text, icon, wxPoint(iconX, (size.y - icon.GetHeight()) / 2));
    };
    button.SetBitmapLabel(draw(*wxBLACK));
    button.SetBitmapDisabled(draw(wxColour(190, 190, 190)));
}
}  // namespace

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

wxString DovrikHelper::WrapLongName(const wxString& text, const wxWindow* window, int width, int height)
{
    if (window->GetTextExtent(text).x <= width) return text;
    wxArrayString characters;
    for (const wxUniChar character : text)
        characters.push_back(character);
    return JoinInLines(characters, window, width, height);
}

wxString DovrikHelper::WrapStringAscii(const wxString& text, const wxWindow* window, int width, int height)
{
    if (window->GetTextExtent(text).x <= width) return text;
    const auto isLetter = [](wxUniChar c) { return (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z'); };
    wxArrayString pieces;
    bool inRun = false;
    for (const wxUniChar character : text) {
        if (inRun && isLetter(character))
            pieces.back() << character;
        else
            pieces.push_back(character);
        inRun = isLetter(character);
    }
    return JoinInLines(pieces, window, width, height);
}

wxString DovrikHelper::WrapStringEx(const wxString& text, const wxWindow* window, int width,
                                    const wxFont& font)
{
    wxArrayString pieces;
    for (const wxString& word : wxStringTokenize(text, " ", wxTOKEN_STRTOK)) {
        int wordWidth = 0;
        window->GetTextExtent(word, &wordWidth, nullptr, nullptr, nullptr, &font);
        pieces.push_back(" ");
        for (const wxUniChar character : word)
            if (pieces.back() == " " || wordWidth <= width)
                pieces.back() << character;
            else
                pieces.push_back(character);
    }
    // A line that fills the width fits, and begins with its word.
    wxString lines = JoinInLines(pieces, window, width + 1, -1, &font);
    lines.Replace("\n ", "\n");
    return lines.Mid(1);
}

void DovrikHelper::TruncateUptoMaxLine(const wxString& text, int maxLines, wxString& out)
{
    constexpr size_t kDots = 3;
    const wxArrayString lines = wxSplit(text, '\n', '\0');
    if (maxLines < 1 || lines.size() <= size_t(maxLines)) return;

    wxString closing;
    for (const wxUniChar character : text.Right(2))
        if (character == '.' || character == '"') closing << character;
    for (int line = 0; line < maxLines - 1; ++line)
        out << lines[line] << '\n';
    const wxString& last = lines[maxLines - 1];
    out << last.Left(last.length() - std::min(last.length(), kDots + closing.length())) << "..." << closing;
}

// ---------------------------------------------------------------------- Pictures of buttons

void DovrikHelper::AssignBitmaps(const wxString& label, wxBitmapButton& button)
{
    AssignBitmaps(wxNullBitmap, label, button);
}

void DovrikHelper::AssignBitmaps(const wxBitmap& icon, const wxString& label, wxBitmapButton& button)
{
    constexpr int kIconX = 65;
    const wxFont font = VYXFont_DefaultBold();
    SetPictures(button, label, font, MeasureLabel(label, font, button, wxSize(80, kButtonHeight)),
                wxDefaultPosition, wxALIGN_CENTER, icon, kIconX);
}

void DovrikHelper::BitmapsButton(const wxBitmap& icon, const wxString& label, wxBitmapButton& button)
{
    const wxFont font = VYXFont_Default();
    const int textX = 2 * kButtonPadding + (icon.IsOk() ? icon.GetWidth() : 0);
    wxSize size = MeasureLabel(label, font, button, wxSize(0, kButtonHeight));
    size.x = std::max(size.x + textX, 100);
    SetPictures(button, label, font, size, wxPoint(textX, size.y / 2), wxALIGN_CENTER_VERTICAL, icon,
                kButtonPadding);
}

// ---------------------------------------------------------------------- Values

wxString DovrikHelper::FormatFloatUpToTwoDigits(float value)
{
    const wxString text = wxString::Format("%0.2f", value);
    const size_t zeros = text.length() - 1 - text.find_last_not_of('0');
    return text.Left(text.length() - (zeros == 2 ? 3 : zeros));
}

bool DovrikHelper::GetDecimalFormat()
{
    return wxString::Format("%0.1f", 0.0).Contains(",");
}

bool DovrikHelper::GetLocalTimeFromJDFTime(const wxString& jdf, wxString& text)
{
    constexpr int kSecondsPerMinute = 60;
    text.clear();
    wxDateTime time;
    wxString::const_iterator rest;
    if (!time.ParseFormat(jdf, "%Y-%m-%dT%H:%M:%S", &rest)) return false;

    // "Z", "+01:00" or nothing, perhaps behind a fraction of the seconds.
    const wxString zone = wxString(rest, jdf.end()).Right(6);
    long hours = 0;
    long minutes = 0;
    const bool hasOffset =
        zone.length() == 6 && zone.Mid(1, 2).ToLong(&hours) && zone.Mid(4).ToLong(&minutes);
    if (hasOffset || zone.Upper().EndsWith("Z")) {
        const int offset = (hours * kSecondsPerMinute + minutes) * kSecondsPerMinute;
        time.MakeFromTimezone(wxDateTime::TimeZone(zone[0] == '-' ? -offset : offset));
    }
    text = getDateTime(time.GetTicks(), platform::TimeStyle::Short, platform::TimeStyle::Medium);
    return true;
}

wxString DovrikHelper::BuildParamFile(const wxString& folder, const wxString& text)
{
    constexpr unsigned char kMask = 0x5A;
    constexpr unsigned char kStep = 7;
    // The viewer reads a text, which must not end early: these two are written as an escape and a letter.
    constexpr char kEscape = 1;
    std::string content = "<?vyx-viewer-exchange?>";
    unsigned char key = 0x35;
    unsigned char former = 0;
    for (const char byte : std::string(text.mb_str(platform::NarrowConv()))) {
        const unsigned char mixed = byte ^ key ^ kMask;
        const char scrambled = mixed ^ former;
        if (scrambled == 0 || scrambled == kEscape)
            content += {kEscape, static_cast<char>('A' + scrambled)};
        else
            content += scrambled;
        former = mixed;
        key += kStep;
    }
    const wxString path = folder + "/235Param.txt";
    std::ofstream file(platform::ToPath(path), std::ios::binary);
    file << content;
    file.close();
    return file ? path : wxString();
}

wxString DovrikHelper::FormatPaperSourceInfo(const PaperSource& paper)
{
    wxString size = paper.size;
    if (paper.sizeName == "Custom Paper") {
        const UNITS unit = paper.unit == "Inches"        ? UNITS_INCHES
                           : paper.unit == "Millimeters" ? UNITS_MILLIMETERS
                                                         : UNITS_POINTS;
        size = FormatCustomPageSize(wxString::Format("%d %d", paper.customSize.x, paper.customSize.y), unit);
    }
    wxString details = paper.details[0];
    for (const wxString& more : {paper.details[1], paper.details[2], size})
        if (!more.empty()) details << "; " << more;
    return paper.source + ": " + (paper.media.empty() ? details : paper.media + "(" + details + ")");
}
