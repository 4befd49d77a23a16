// A heading across the width of a booklet page. Put it into the page's sizer with wxEXPAND. A control that
// belongs to it, such as the choice of the unit, can stand at its right end:
//
//     auto band = new BookletBand(page, BookletBand::Subtitle, UILanguageManager::Localize(L"Define Trim"));
//     band->AddRight(MakeUnitControl(band));
#pragma once

#include "jp/jobproperties/ui/widgets/CNPanel.h"

class wxStaticText;

class BookletBand : public CNPanel
{
public:
    enum Kind {
        /// The name of the page.
        Title,
        /// Above a block of settings.
        Subtitle,
        /// Above the pictures of one source of content, with an arrow that points to them.
        Source,
        /// The greeting of the first page.
        Welcome,
    };

    BookletBand(wxWindow* parent, Kind kind, const wxString& text);

    void SetText(const wxString& text);
    /// A child of the band.
    void AddRight(wxWindow* child);

    /// Tab passes a text alone.
    bool AcceptsFocusFromKeyboard() const override { return GetChildren().size() > 1; }

private:
    wxStaticText* m_text;
};
