// One row of the list of tabs: the page, the text and the look of a tab, beside a drawing of it. The list
// has only as many rows as it shows, and fills them anew as it scrolls.
#pragma once

#include "TabRecords.h"

#include <array>
#include <functional>

#include <wx/panel.h>

class CNChoice;
class CNTextCtrl;
class JPUISession;
class wxCheckBox;
class wxStaticBitmap;

/// What the user can choose for the texts, and how it reads.
struct TabTextChoices {
    enum Attribute { Font, Size, Color, Rotation, Alignment, kAttributeCount };

    TabTextChoices(const JPUISession& session, const Strings& fonts, const Strings& fontSizes);

    std::array<wxString, kAttributeCount> names;
    std::array<Strings, kAttributeCount> entries;
    /// Other printers print the texts in black.
    bool isColorDevice;
};

class UITabText : public wxPanel
{
public:
    enum class Change { Place, Text, Attributes };

    UITabText(wxWindow* parent, const TabTextChoices& choices, std::function<void(Change)> changed);

    void SetSettings(const TabRecords::Record& record, bool showAttributes);
    /// Place and text.
    void GetSettings(TabRecords::Record& record) const;
    const VYX_TEXT_ATTRIBUTES& GetAttributes() const { return m_attributes; }
    void SetPosition(int position);
    void EnablePage(bool enable);
    /// The widths of page and text; the look has the rest.
    void SetColumnWidths(int page, int text);

    CNTextCtrl* GetPageField() const { return m_page; }
    /// Those that take the focus, in the order of the Tab key.
    std::vector<wxWindow*> GetFields() const;

private:
    void CreateAttributes(const TabTextChoices& choices);
    void ShowAttributes();
    void ShowPreview();
    void OnPaint(wxPaintEvent&);

    const std::function<void(Change)> m_changed;
    CNTextCtrl* m_page = nullptr;
    wxCheckBox* m_before = nullptr;
    CNTextCtrl* m_text = nullptr;
    wxPanel* m_look = nullptr;
    std::array<CNChoice*, TabTextChoices::kAttributeCount> m_choices{};
    /// How many entries each choice has for every tab.
    std::array<int, TabTextChoices::kAttributeCount> m_ownEntries{};
    wxStaticBitmap* m_preview = nullptr;
    int m_position = 1;
    VYX_TEXT_ATTRIBUTES m_attributes;
    bool m_updating = false;
};
