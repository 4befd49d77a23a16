// A window with the drawn widgets, for a client to read. It prints what its widgets report, one line each.

#include "jp/jobproperties/ui/drawing/Messages.h"
#include "jp/jobproperties/ui/widgets/buttons/CNBitmapExpandButton.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"
#include "jp/jobproperties/ui/widgets/datetime/CNDateTime.h"
#include "jp/jobproperties/ui/widgets/displays/CNStaticBitmap.h"
#include "jp/jobproperties/ui/widgets/displays/CNText.h"
#include "jp/jobproperties/ui/widgets/fields/CNSpinCtrl.h"
#include "jp/jobproperties/ui/widgets/lists/CNListCtrl.h"
#include "jp/jobproperties/ui/widgets/lists/CNVerticalHeaderCtrl.h"
#include "jp/platform/gtk/Look.h"

#include <set>

#include <wx/app.h>
#include <wx/dialog.h>
#include <wx/sizer.h>
#include <wx/stattext.h>

namespace
{
// A row asked for again, or for another column, counts once. It is global because the count is
// printed after the dialog and its lists are gone.
std::set<long> g_rowsAsked;

void Report(const wxString& line)
{
    std::puts(line.utf8_str());
}

// A virtual list: it stores no texts but makes each from its row and column when asked. Row 4321
// in column 1 gives 'a' + 1 and the row, so "b4321".
class LongList : public CNListCtrl
{
public:
    // The id is fixed, so a list put in place of another has the same one; a client must still
    // tell them apart.
    LongList(wxWindow* parent, long rows)
        : CNListCtrl(parent, wxID_HIGHEST, wxDefaultPosition, wxSize(320, 200), wxLC_REPORT | wxLC_VIRTUAL)
    {
        InsertColumn(0, "Name", wxLIST_FORMAT_LEFT, 100);
        // Too narrow for its title, which a client should still read whole. With 100 before it and
        // 50 here, the third column starts at 150.
        InsertColumn(1, "Weight of the medium", wxLIST_FORMAT_LEFT, 50);
        InsertColumn(2, "Tray", wxLIST_FORMAT_LEFT, 80);
        SetItemCount(rows);
        accessibility::SetName(this, "Media");
        Bind(wxEVT_LIST_COL_CLICK,
             [](wxListEvent& event) { Report(wxString("sort by ") << event.GetColumn()); });
    }

private:
    wxString OnGetItemText(long row, long column) const override
    {
        g_rowsAsked.insert(row);
        return wxString::Format("%c%ld", static_cast<char>('a' + column), row);
    }
};

// The names and labels given here are what the tests look for, so both have to change together.
class Stage : public wxDialog
{
public:
    Stage() : wxDialog(nullptr, wxID_ANY, "Stage")
    {
        platform::UseLibraryLook(this);
        SetSizer(new wxBoxSizer(wxVERTICAL));
        AddLongList();
        AddGroupedList();
        AddDropDown();
        AddFields();
        AddPictures();
        AddText();
        AddButton("Ask", [this] { ShowMessage(this, "Is this read?", "Question", wxYES_NO); });
        Add(new wxButton(this, wxID_OK, "OK"));
        Fit();
    }

private:
    // Returns the child with its own type, so that callers can go on with it in the same
    // expression. Without a name, the widget is left to report what it has by itself.
    template <typename Child>
    Child* Add(Child* child, const wxString& name = {})
    {
        GetSizer()->Add(child, 0, wxALL, 2);
        if (!name.empty()) accessibility::SetName(child, name);
        return child;
    }

    void AddButton(const wxString& label, std::function<void()> action)
    {
        Add(new wxButton(this, wxID_ANY, label))->Bind(wxEVT_BUTTON, [action](wxCommandEvent&) { action(); });
    }

    void AddLongList()
    {
        m_list = Add(new LongList(this, 5000));
        // This button and the next ones go through m_list instead of a captured list, as Replace
        // exchanges it.
        AddButton("Grow", [this] { m_list->SetItemCount(m_list->GetItemCount() + 10); });
        AddButton("Shrink", [this] { m_list->SetItemCount(3); });
        AddButton("Select two", [this] {
            for (const long row : {2, 4})
                m_list->SetItemState(row, wxLIST_STATE_SELECTED, wxLIST_STATE_SELECTED);
        });
        // A child window is destroyed at once and leaves its sizer. The new list lands at the end,
        // so Layout has to place everything again.
        AddButton("Replace", [this] {
            m_list->Destroy();
            m_list = Add(new LongList(this, 7));
            Layout();
        });
    }

    void AddGroupedList()
    {
        using List = CNVerticalHeaderCtrl;
        // Two groups with three settings make five rows: Paper, Size, Weight, Finish, Staple.
        // Folding Paper leaves three.
        auto* list =
            Add(new List(this, wxID_ANY, wxDefaultPosition, wxSize(200, 100), List::kSelectable), "Settings");
        list->AddString(L"Paper", L"Size", {});
        list->AddString(L"Paper", L"Weight", {});
        list->AddString(L"Finish", L"Staple", {});
        AddButton("Select last", [list] { list->SetSelection(list->GetCount() - 1, true); });
        AddButton("Explain", [list] { accessibility::SetDescription(list, "For the whole job"); });
    }

    void AddDropDown()
    {
        auto* choice = Add(new CNChoice(this, wxID_ANY), "Fold");
        choice->Append("None");
        choice->Append("Half", false);
        choice->Append("Heading");
        // The array has one element, 2, and not the elements 1 and 2: it is Heading that cannot be
        // chosen.
        choice->AddUnSelectable(wxArrayInt(1, 2));
        choice->AddSeparateLines(wxArrayInt(1, 2));
        choice->SetSelection(0);
        choice->SetToolTip("How sheets are folded");
        choice->Bind(wxEVT_CHOICE, [](wxCommandEvent& event) { Report("fold " + event.GetString()); });
        AddButton("Disable", [choice] { choice->Disable(); });
        AddButton("Refresh", [choice] {
            // Read before it is cleared. The value ends as it began, so a client should hear
            // nothing of it.
            const int selection = choice->GetSelection();
            choice->SetSelection(wxNOT_FOUND);
            choice->SetSelection(selection);
        });
    }

    void AddFields()
    {
        auto* copies = Add(new CNSpinCtrl(this, wxID_ANY), "Copies");
        copies->ChangeValue(4);
        AddButton("More", [copies] { copies->IncreaseValue(true); });
        // IsThisEnabled gives the widget's own state without that of its parents, so two presses
        // return to the start.
        AddButton("Lock", [copies] { copies->Enable(!copies->IsThisEnabled()); });

        // Stands right before a date without a name, which must not take this text for its label.
        Add(new wxStaticText(this, wxID_ANY, "This is about something else."));
        auto* date = Add(new CNDateTime(this, wxID_ANY, false, false));
        date->SetValue(wxDateTime(15, wxDateTime::Jun, 2030, 10, 20, 30));
        date->Bind(wxEVT_TEXT, [date](wxCommandEvent&) {
            Report("date " + wxDateTime(date->GetTicks()).FormatISODate());
        });
    }

    void AddPictures()
    {
        const wxBitmap picture(wxImage(16, 16));
        Add(new CNStaticBitmap(this, wxID_ANY, picture))->SetLabel("Sheet");

        auto* arrow = Add(new CNBitmapExpandButton(this, wxID_ANY), "Details");
        arrow->Bind(wxEVT_BUTTON, [arrow](wxCommandEvent&) { arrow->SetExpanded(!arrow->IsExpanded()); });

        auto* painted = Add(new AUTLTextBitmapButton(this, wxID_ANY, wxDefaultPosition, wxSize(20, 20)));
        painted->SetBitmapLabel(picture);
        // One ampersand marks the access key and two stand for a written one, which leaves "Black
        // & white".
        painted->SetLabel("&Black && white");
        painted->Bind(wxEVT_BUTTON, [](wxCommandEvent&) { Report("painted"); });

        auto* lock = Add(new CNBitmapCheckBox(this, wxID_ANY, picture), "Lock");
        lock->Disable();
        lock->Bind(wxEVT_BUTTON, [](wxCommandEvent&) { Report("lock"); });
    }

    void AddText()
    {
        auto* text = Add(new CNText(this, wxID_ANY, wxDefaultPosition, wxSize(240, 80)), "Chosen");
        text->m_arrLines.Add("Binding");
        text->m_arrLines.Add(CNText::Rule());
        text->m_arrLines.Add("Edge:\tLeft");
        text->UpdateUI();
    }

    LongList* m_list = nullptr;
};

class StageApp : public wxApp
{
    int OnRun() override
    {
        // The modal dialog runs its own event loop, so the usual one is not started. The temporary
        // is destroyed at the end of this line, before the rows are counted.
        Stage().ShowModal();
        Report(wxString("rows asked ") << g_rowsAsked.size());
        return 0;
    }
};
}  // namespace

wxIMPLEMENT_APP(StageApp);
