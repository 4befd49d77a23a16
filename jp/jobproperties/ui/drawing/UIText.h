// Measuring, shortening and wrapping texts, and the texts of dates. Widths are pixels. Classes derive from
// UIText only to call these without the prefix. Main thread only.
#pragma once

#include <functional>
#include <optional>

#include <wx/arrstr.h>
#include <wx/font.h>
#include <wx/gdicmn.h>

class wxDateTime;
class wxDC;
class wxStaticText;
class wxWindow;

class UIText
{
public:
    /// Stands for what was cut off.
    static constexpr const char* kEllipsis = "...";

    /// The UI font, lowered to the window's size when that is smaller. The window may be null.
    static wxFont GetUIFont(const wxWindow* window);
    static void GetDC(wxDC& dc, const wxWindow* window);
    static int GetUICharWidth(const wxWindow* window);
    static int GetUICharHeight(const wxWindow* window);
    /// Gives the window and all within it the font, lowered to each one's present size.
    static void SetAllWindowsFont(wxWindow* window, const wxFont& font);

    // Measured in the window's own font.
    static wxSize GetStringSize(const wxString& text, const wxWindow* window);
    /// Of a long list only the longest texts are measured.
    static int GetStringsMaxWidth(const wxArrayString& texts, const wxWindow* window);
    static int GetStringsMaxWidth(size_t count, const std::function<const wxString&(size_t)>& textAt,
                                  const wxWindow* window);

    /// Pads with as many blanks as fit the width.
    static void SetStringWidth(wxString& text, int width, const wxWindow* window);
    /// Pads all but the empty ones to the widest, whose width it returns.
    static int SetStringsSameWidth(wxArrayString& texts, const wxWindow* window);
    /// One line for each value, behind its padded name.
    static wxString MakeToolTipString(const wxWindow* window, const wxArrayString& names,
                                      const wxArrayString& values);

    /// Ends a text that is not narrower than the width with "..."; true when it did. One character stays.
    static bool GetDottedText(wxString& text, int width, const wxWindow* window);
    static bool GetDottedText(wxDC& dc, wxString& text, int width);

    /// Breaks lines at blanks, else at commas, else anywhere; false, and no change, when the text fits.
    static bool SetMultiLines(const wxWindow* window, wxString& text, int width, bool alignRight = false);
    /// Likewise, but Japanese and Chinese break at any character, no line is wider than the width, and what
    /// exceeds `maxLines` is cut with "...".
    static bool SetMultiLinesLocale(const wxWindow* window, wxString& text, int width,
                                    bool alignRight = false, int maxLines = -1);

    /// A label that shows the text as it is, ampersands too.
    static wxStaticText* CreateStaticUI(wxWindow* parent, const wxString& text, bool smallFont = false);

    /// "Numeric value must be between ..." in a message box whose caption names the setting. After a fraction
    /// in a field for whole numbers, it asks for one of these.
    static void DisplayNumericErrorMessage(wxWindow* parent, const wxString& name, long min, long max,
                                           bool isFraction = false);
    static void DisplayNumericErrorMessage(wxWindow* parent, const wxString& name, const wxString& min,
                                           const wxString& max, bool isFraction = false);

    /// The locale's words for the halves of the day; none where the clock has 24 hours.
    static std::optional<std::pair<wxString, wxString>> GetAmPmStrings();
    /// With a 24-hour clock `ampm` stays as it is.
    static void GetTimeStrings(const wxDateTime& time, wxString& ampm, wxString& hour, wxString& minute,
                               wxString& second);
    static wxString GetStandardTime(const wxDateTime& time);
    /// The locale's date and the short name of the weekday.
    static wxString GetStandardDate(const wxDateTime& date);
    /// Date and time for a text that starts with the seconds since 1970; otherwise empty.
    static wxString ConvertDateTimeToLocalFormat(const wxString& seconds);
};

/// Clears the context with the window's background color.
void EraseWindowBackground(wxWindow* window, wxDC& dc);
