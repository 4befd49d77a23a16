// All widgets in one window, enabled and disabled. With JP_SCREENSHOTS it leaves pictures to look at.
#include "WidgetTest.h"
#include "jp/jobproperties/ui/drawing/Fonts.h"
#include "jp/jobproperties/ui/drawing/PictureImage.h"
#include "jp/jobproperties/ui/widgets/buttons/CNBitmapExpandButton.h"
#include "jp/jobproperties/ui/widgets/buttons/CNRadioGroup.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"
#include "jp/jobproperties/ui/widgets/choice/CNListBox.h"
#include "jp/jobproperties/ui/widgets/datetime/CNDateTime.h"
#include "jp/jobproperties/ui/widgets/displays/CNText.h"
#include "jp/jobproperties/ui/widgets/fields/CNFloatSpinCtrl.h"
#include "jp/jobproperties/ui/widgets/fields/CNSpinCtrl.h"
#include "jp/jobproperties/ui/widgets/fields/CNTextCtrl.h"
#include "jp/jobproperties/ui/widgets/lists/CNListCtrl.h"
#include "jp/jobproperties/ui/widgets/lists/CNVerticalHeaderCtrl.h"

#include <set>

#include <wx/radiobut.h>
#include <wx/sizer.h>
#include <wx/stattext.h>

namespace
{
// A panel that builds its widgets in its constructor, row by row. The panel is their parent and
// destroys them, so plain pointers are enough; just the two that the test clicks on are kept.
class Shelf : public wxPanel
{
public:
    explicit Shelf(wxWindow* parent) : wxPanel(parent)
    {
        SetSizer(new wxBoxSizer(wxVERTICAL));
        AddFields();
        AddButtons();
        AddLists();
    }

    CNComboBox* combo = nullptr;
    CNDateTime* date = nullptr;

private:
    // The sizer only arranges the windows, which must already have the panel as their parent.
    void AddRow(std::initializer_list<wxWindow*> windows)
    {
        auto row = new wxBoxSizer(wxHORIZONTAL);
        for (wxWindow* window : windows)
            row->Add(window, 0, wxALIGN_CENTER_VERTICAL | wxALL, 4);
        GetSizer()->Add(row);
    }

    void AddFields()
    {
        combo = new CNComboBox(this, wxID_ANY);
        for (const char* text :
             {"Printer's default", "Black && White", "Coated gloss 170, long grain, from tray 3"})
            combo->Append(text);
        combo->Append("Transparency", false);
        // The size_t selects the constructor that takes a count and a value: one element, which is
        // 1.
        combo->AddSeparateLines(wxArrayInt(size_t{1}, 1));
        // Index 3 is the entry appended with false, so the closed box is seen showing that one.
        combo->SetSelection(3);
        auto spin = new CNSpinCtrl(this, wxID_ANY);
        spin->ChangeValue(100);
        auto decimal = new CNFloatSpinCtrl(this, wxID_ANY, -5000, 5000);
        // In hundredths, so it shows as -48.25; a negative value is part of the picture.
        decimal->ChangeValue(-4825);
        decimal->SetRangeFormat("(%s - %s) mm");
        auto text = new CNTextCtrl(this, wxID_ANY);
        text->ChangeValue("Text");
        AddRow(
            {combo, spin, decimal, decimal->GetRangeControl(), text, new wxButton(this, wxID_ANY, "Native")});
    }

    void AddButtons()
    {
        date = new CNDateTime(this, wxID_ANY, true, false);
        const wxBitmap picture = PictureBitmap(FindPicture(PictureSet::Shared, 1));
        auto button = new CBmpButton(this, wxID_ANY, picture);
        auto collapsed = new CNBitmapExpandButton(this, wxID_ANY);
        auto expanded = new CNBitmapExpandButton(this, wxID_ANY);
        expanded->SetExpanded(true);
        // A braced list is evaluated from left to right, so "Cut & stack" becomes radio button 0
        // and "Fold" 1. The selection can be set only after both have been added.
        AddRow({date, button, collapsed, expanded, m_radios.Add(this, wxID_ANY, "Cut & stack"),
                m_radios.Add(this, wxID_ANY, "Fold")});
        m_radios.SetSelection(1);
    }

    void AddLists()
    {
        const wxSize size(160, 110);
        auto box = new CNListBox(this, wxID_ANY);
        box->Init({{"Plain"}, {"Coated", false}, {"Recycled"}}, 2);
        auto report = new CNListCtrl(this, wxID_ANY, wxDefaultPosition, size);
        report->CreateListCtrlHeaders(wxSplit("Weight in grams,Name", ','), {}, 70);
        // InsertItem fills column 0 and returns the row, in which SetItem then fills column 1.
        report->SetItem(report->InsertItem(0, "80"), 1, "Plain");
        auto groups = new CNVerticalHeaderCtrl(this, wxID_ANY, wxDefaultPosition, size, 99);
        for (const char* group : {"Media", "Layout", "Color"})
            for (const char* label : {"First", "Second"})
                groups->AddString(group, label, label);
        // Groups start open, so this closes Layout, and the picture has both states. Position 1
        // below is the first entry of Media, as its header is position 0.
        groups->ExpandCollapseGroup(1);
        groups->SetSelection(1, true);
        auto text = new CNText(this, wxID_ANY, wxDefaultPosition, size, wxBORDER_SIMPLE);
        text->m_arrLines = wxSplit("Media,,Size: A4,Type: Plain", ',');
        // The empty piece between the two commas above kept this place free for the rule.
        text->m_arrLines[1] = CNText::Rule();
        text->m_vFonts = {{0, VYXFont_DefaultBold(), *wxBLUE}, {2, VYXFont_Default(), *wxBLACK}};
        // The members above are set directly, so the control has to be told afterwards to take
        // them up.
        text->UpdateUI();
        AddRow({box, report, groups, text});
    }

    CNRadioGroup m_radios;
};

using Gallery = WidgetTest;

TEST_F(Gallery, TabReachesEveryEnabledWidgetOnceAndChangesNothing)
{
    Shelf* shelf = Add(new Shelf(Window()));
    Shelf* disabled = Add(new Shelf(Window()));
    // Disabling the panel disables its children with it, so Tab has to pass over this whole shelf.
    disabled->Disable();
    ShowWindow();
    Focus(shelf->combo);
    SaveScreenshot(Window(), "widgets");

    std::set<wxWindow*> reached;
    // Tab goes round until a window comes up a second time. A widget that held the focus, or a
    // shorter circle, would end the loop early and leave the count too low.
    while (reached.insert(wxWindow::FindFocus()).second) {
        EXPECT_TRUE(shelf->IsDescendant(wxWindow::FindFocus()));
        PressKey(WXK_TAB);
    }
    // Four fields, the date and four parts of the time, four buttons, the radio group, four lists.
    EXPECT_EQ(reached.size(), 18u);
    EXPECT_THAT(Events(), IsEmpty());

    // Opened only after the events were checked, so the clicks cannot disturb that result. Escape
    // closes the list before the calendar is opened.
    Click(shelf->combo);
    SaveScreenshot(Window(), "widgets-list");
    PressKey(WXK_ESCAPE);
    Click(shelf->date->GetDateField());
    SaveScreenshot(Window(), "widgets-calendar");
}
}  // namespace
