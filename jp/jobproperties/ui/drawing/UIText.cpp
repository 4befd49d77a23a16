/*
 * Measures, shortens, pads and wraps text, and builds labels and messages from it. The shortening
 * and wrapping functions work on the caller's string and return whether they changed it. Both
 * search for the break by halving, with a measuring function made from a window or a device
 * context. Wrapping goes from WrapText to Wrap, which finds each line that is too wide and leaves
 * the choice of the break to BreakLine. Fonts are only ever lowered to a window's size, not
 * raised.
 */
#include "UIText.h"

#include "Fonts.h"
#include "Messages.h"
#include "UIResourceManager.h"
#include "jp/core/UILanguageManager.h"
#include "jp/platform/gtk/Look.h"

#include <algorithm>
#include <vector>

#include <wx/dc.h>
#include <wx/stattext.h>

namespace
{
constexpr int kSmallLabelSize = 10;
constexpr size_t kMostTextsMeasured = 24;

using Measure = std::function<int(const wxString&)>;

// Keeps the bare pointer, so the window must outlive the returned function.
Measure MeasureIn(const wxWindow* window)
{
    return [window](const wxString& text) { return window->GetTextExtent(text).x; };
}

wxFont LoweredTo(wxFont font, const wxWindow* window)
{
    const double size = window->GetFont().GetFractionalPointSize();
    if (size < font.GetFractionalPointSize()) font.SetFractionalPointSize(size);
    return font;
}

/// Japanese and Chinese characters are about twice as wide as others.
size_t RoughWidth(const wxString& text)
{
    // Characters from here on count twice: five characters with three wide ones give 8.
    constexpr wchar_t kFirstWideCharacter = 0x2E80;
    const wchar_t* first = text.wc_str();
    return text.length() +
           std::count_if(first, first + text.length(), [](wchar_t c) { return c >= kFirstWideCharacter; });
}

bool Shorten(wxString& text, int width, const Measure& measure)
{
    // A text exactly as wide as the width is shortened too, and a single character is left alone.
    if (text.length() < 2 || measure(text) < width) return false;
    const int room = width - measure(UIText::kEllipsis);
    // One character is taken to fit without being measured, so at least one stays before the
    // ellipsis.
    size_t fits = 1;
    // Beginnings of `fits` characters have room and those of `tooLong` do not, until the two are
    // neighbors. If 4 of 10 characters fit, it tries 5, 3 and 4.
    for (size_t tooLong = text.length(); tooLong - fits > 1;) {
        const size_t middle = (fits + tooLong) / 2;
        (measure(text.Left(middle)) < room ? fits : tooLong) = middle;
    }
    text = text.Left(fits) + UIText::kEllipsis;
    return true;
}

struct WrapRules {
    /// The character that does not fit any more begins the next line.
    bool keepWithinWidth = false;
    // For text without blanks between words: a blank or comma then ends the line only if it is the
    // last character, and otherwise MayBreakBetween decides.
    bool breakAnywhere = false;
};

/// Whether a Japanese or Chinese line may end between the two.
bool MayBreakBetween(wxUniChar before, wxUniChar after)
{
    static const wxString neverFirst = L"、。，．・：；？！ー」』）】ぁぃぅぇぉっゃゅょァィゥェォッャュョ";
    static const wxString neverLast = L"「『（【";
    return neverFirst.Find(after) == wxNOT_FOUND && neverLast.Find(before) == wxNOT_FOUND;
}

/// Ends a line whose last character has made it too wide, and returns how many characters that used up.
size_t BreakLine(wxString& line, const WrapRules& rules)
{
    size_t gap = line.rfind(' ');
    if (gap == wxString::npos) gap = line.rfind(',');
    if (gap != wxString::npos && (!rules.breakAnywhere || gap == line.length() - 1)) {
        line.Truncate(gap);
        // The blank is used up but belongs to neither line: "hello wo" leaves "hello" and uses 6
        // characters.
        return gap + 1;
    }
    // A single character is used up even if it is too wide. The result is thus at least 1 on every
    // path, which Wrap needs in order to end.
    if (!rules.keepWithinWidth || line.length() < 2) return line.length();
    size_t end = line.length() - 1;
    // Moves the break back past forbidden pairs. In four letters followed by "。" the break moves
    // from 4 to 3, so the last letter goes to the next line with the mark.
    while (rules.breakAnywhere && end > 0 && !MayBreakBetween(line[end - 1], line[end]))
        --end;
    // No permitted place was found, so the last character alone moves on.
    if (end == 0) end = line.length() - 1;
    line.Truncate(end);
    return end;
}

/// Empty when no line had to be broken.
wxArrayString Wrap(const wxString& text, int width, const Measure& measure, const WrapRules& rules)
{
    wxArrayString lines;
    bool broken = false;
    for (wxString rest : wxSplit(text, '\n', '\0')) {
        const size_t before = lines.size();
        // Each round removes at least one character from `rest`.
        while (!rest.empty() && measure(rest) > width) {
            size_t fits = 0;
            size_t tooLong = rest.length();
            while (tooLong - fits > 1) {
                const size_t middle = (fits + tooLong) / 2;
                (measure(rest.Left(middle)) <= width ? fits : tooLong) = middle;
            }
            // Holds one character more than fits, which is what BreakLine expects.
            wxString line = rest.Left(tooLong);
            rest.erase(0, BreakLine(line, rules));
            lines.push_back(line);
            broken = true;
        }
        // An empty paragraph keeps its blank line, but one that the breaks used up completely adds
        // none.
        if (!rest.empty() || lines.size() == before) lines.push_back(rest);
    }
    return broken ? lines : wxArrayString();
}

bool WrapText(const wxWindow* window, wxString& text, int width, const WrapRules& rules, bool alignRight,
              int maxLines)
{
    const Measure measure = MeasureIn(window);
    wxArrayString lines = Wrap(text, width, measure, rules);
    // Text that needed no break is left as it is, without right alignment.
    if (lines.empty()) return false;

    if (maxLines > 0 && lines.size() > static_cast<size_t>(maxLines)) {
        lines.resize(maxLines);
        wxString& last = lines.back();
        // The ellipsis replaces the last three characters; the minimum keeps a shorter line from
        // underflowing the unsigned length.
        last = last.Left(last.length() - std::min<size_t>(last.length(), 3)) + UIText::kEllipsis;
    }
    if (alignRight)
        for (wxString& line : lines)
            while (measure(line) <= width)
                line.Prepend(' ');
    text = wxJoin(lines, '\n', '\0');
    return true;
}

/// A plain label is measured three times as it is made, and builds a whole widget whenever it is asked for
/// its font. Pages are mostly labels.
class Label : public wxStaticText
{
public:
    // The widget is made by Create in the body, not by the base constructor, so that the overrides
    // below are already in force. While m_made is false they answer with a dummy size; afterwards
    // that cached size must be discarded before the real one is set.
    Label(wxWindow* parent, const wxString& text)
    {
        Create(parent, wxID_ANY, text);
        platform::NeverWrap(this);
        m_made = true;
        InvalidateBestSize();
        SetInitialSize();
    }

    wxVisualAttributes GetDefaultAttributes() const override { return platform::LookAttributes(*this); }

    bool SetFont(const wxFont& font) override
    {
        // A font set while the widget is being created does not count as the label's own.
        m_ownFont = m_made;
        return wxStaticText::SetFont(font);
    }

private:
    wxSize DoGetBestSize() const override
    {
        if (!m_made) return {1, 1};
        // Without a font of its own, the label is measured by the platform code, with one pixel
        // added to the width.
        if (!m_ownFont) return platform::MeasureLabel(*this, GetLabelText()) + wxSize(1, 0);
        wxSize size = wxStaticText::DoGetBestSize();
        // GTK may measure in the former font until the label is drawn.
        constexpr int kSlack = 3;
        size.IncTo(GetTextExtent(GetLabelText()) + wxSize(kSlack, 0));
        return size;
    }

    bool m_made = false;
    bool m_ownFont = false;
};
}  // namespace

wxFont UIText::GetUIFont(const wxWindow* window)
{
    const wxFont font = UIResourceManager::GetUIFont();
    return window ? LoweredTo(font, window) : font;
}

void UIText::GetDC(wxDC& dc, const wxWindow* window)
{
    dc.SetFont(GetUIFont(window));
}

// Unlike for GetUIFont, the window must not be null here.
int UIText::GetUICharWidth(const wxWindow* window)
{
    const wxFont font = GetUIFont(window);
    int width = 0;
    window->GetTextExtent("g", &width, nullptr, nullptr, nullptr, &font);
    return width;
}

int UIText::GetUICharHeight(const wxWindow* window)
{
    const wxFont font = GetUIFont(window);
    int height = 0;
    window->GetTextExtent("H", nullptr, &height, nullptr, nullptr, &font);
    return height;
}

void UIText::SetAllWindowsFont(wxWindow* window, const wxFont& font)
{
    for (wxWindow* child : window->GetChildren())
        SetAllWindowsFont(child, font);
    // Setting a font makes GTK work out the window's style anew.
    const wxFont lowered = LoweredTo(font, window);
    // Each window is lowered against its own present size, so a child at 9 points given a font of
    // 11 gets the new face at 9. Repeated calls therefore cannot enlarge it again.
    if (lowered != window->GetFont()) window->SetFont(lowered);
}

wxSize UIText::GetStringSize(const wxString& text, const wxWindow* window)
{
    return window->GetTextExtent(text);
}

int UIText::GetStringsMaxWidth(const wxArrayString& texts, const wxWindow* window)
{
    return GetStringsMaxWidth(
        texts.size(), [&](size_t i) -> const wxString& { return texts[i]; }, window);
}

// Measures only the texts that RoughWidth ranks highest, at most 24, so long lists stay quick. The
// result is therefore an estimate: a text of few but broad letters may be passed over. No texts
// give 0.
int UIText::GetStringsMaxWidth(size_t count, const std::function<const wxString&(size_t)>& textAt,
                               const wxWindow* window)
{
    std::vector<std::pair<size_t, size_t>> byLength(count);
    for (size_t i = 0; i < count; ++i)
        byLength[i] = {RoughWidth(textAt(i)), i};
    const auto end = byLength.begin() + std::min(count, kMostTextsMeasured);
    // Brings the largest to the front without sorting them. With 24 texts or fewer, `end` is the
    // end of the list and all are measured.
    std::nth_element(byLength.begin(), end, byLength.end(), std::greater<>());

    int widest = 0;
    for (auto text = byLength.begin(); text != end; ++text)
        widest = std::max(widest, window->GetTextExtent(textAt(text->second)).x);
    return widest;
}

// Stops when one more blank would exceed the width; a text that is already wider stays unchanged.
void UIText::SetStringWidth(wxString& text, int width, const wxWindow* window)
{
    while (window->GetTextExtent(text + ' ').x <= width)
        text += ' ';
}

int UIText::SetStringsSameWidth(wxArrayString& texts, const wxWindow* window)
{
    const int widest = GetStringsMaxWidth(texts, window);
    for (wxString& text : texts)
        if (!text.empty()) SetStringWidth(text, widest, window);
    return widest;
}

wxString UIText::MakeToolTipString(const wxWindow* window, const wxArrayString& names,
                                   const wxArrayString& values)
{
    // Padding the names lines up the values behind them. Empty names are not padded.
    wxArrayString lines = names;
    SetStringsSameWidth(lines, window);
    // The values decide the number of lines: surplus names are dropped, and surplus values stand
    // without a name.
    lines.resize(values.size());
    for (size_t i = 0; i < values.size(); ++i)
        lines[i] += values[i];
    return wxJoin(lines, '\n', '\0');
}

bool UIText::GetDottedText(wxString& text, int width, const wxWindow* window)
{
    return Shorten(text, width, MeasureIn(window));
}

bool UIText::GetDottedText(wxDC& dc, wxString& text, int width)
{
    return Shorten(text, width, [&dc](const wxString& part) { return dc.GetTextExtent(part).x; });
}

bool UIText::SetMultiLines(const wxWindow* window, wxString& text, int width, bool alignRight)
{
    return WrapText(window, text, width, {}, alignRight, -1);
}

bool UIText::SetMultiLinesLocale(const wxWindow* window, wxString& text, int width, bool alignRight,
                                 int maxLines)
{
    const wxString language = UIResourceManager::GetLanguageCode();
    // Keeps lines within the width in every language, and allows breaks between characters only
    // for Japanese and Chinese.
    return WrapText(window, text, width, {true, language == "ja" || language == "zh"}, alignRight, maxLines);
}

wxStaticText* UIText::CreateStaticUI(wxWindow* parent, const wxString& text, bool smallFont)
{
    // Doubles ampersands so that the label shows them.
    auto label = new Label(parent, wxControl::EscapeMnemonics(text));
    // Set after creation, so the label counts it as its own font and measures with it.
    if (smallFont) label->SetFont(UIFontOfSize(kSmallLabelSize));
    return label;
}

void UIText::DisplayNumericErrorMessage(wxWindow* parent, const wxString& name, long min, long max,
                                        bool isFraction)
{
    DisplayNumericErrorMessage(parent, name, wxString::Format("%ld", min), wxString::Format("%ld", max),
                               isFraction);
}

void UIText::DisplayNumericErrorMessage(wxWindow* parent, const wxString& name, const wxString& min,
                                        const wxString& max, bool isFraction)
{
    const wxString text =
        isFraction ? UILanguageManager::Localize("Numeric value must be a whole number between %s and %s.")
                   : UILanguageManager::Localize("Numeric value must be between %s and %s.");
    wxString caption = UILanguageManager::Localize("Error");
    if (!name.empty()) caption += UILanguageManager::Localize(": ") + name;
    // The translated text serves as the format, so each translation must keep both %s, the minimum
    // first.
    ShowMessage(parent, wxString::Format(text, min, max), caption, wxOK | wxICON_ERROR);
}

void EraseWindowBackground(wxWindow* window, wxDC& dc)
{
    // Clear fills with the context's background brush, so the caller's brush is saved and put
    // back.
    const wxBrush before = dc.GetBackground();
    dc.SetBackground(window->GetBackgroundColour());
    dc.Clear();
    dc.SetBackground(before);
}
