// What the bus asks of GTK's own widgets, also of those that close meanwhile. A complaint of GTK fails the
// test.
#include "tests/windows/WindowTest.h"
#include "toolkit/accessibility/Views.h"

#include <gtk/gtk-a11y.h>
#include <gtk/gtk.h>

#include <wx/button.h>
#include <wx/checkbox.h>
#include <wx/dialog.h>
#include <wx/listbox.h>
#include <wx/radiobut.h>
#include <wx/sizer.h>
#include <wx/slider.h>
#include <wx/stattext.h>
#include <wx/textctrl.h>

using namespace ui_test;

namespace
{
using View = std::shared_ptr<AtkObject>;

// Takes over the caller's reference to the object: the shared pointer drops it when the list goes.
// The objects therefore outlive their widgets, which the last round of the test needs. A parent is
// stored ahead of its children.
void Collect(AtkObject* object, std::vector<View>& views)
{
    views.emplace_back(object, g_object_unref);
    for (int i = 0, count = atk_object_get_n_accessible_children(object); i < count; ++i)
        Collect(atk_object_ref_accessible_child(object, i), views);
}

bool IsDefunct(AtkObject* object)
{
    const std::shared_ptr<AtkStateSet> states(atk_object_ref_state_set(object), g_object_unref);
    return atk_state_set_contains_state(states.get(), ATK_STATE_DEFUNCT);
}

// The answers are thrown away, but those that are allocated must be freed. What counts is that
// asking draws no complaint, even for a closed widget.
void Ask(AtkObject* object)
{
    atk_object_get_name(object);
    atk_object_get_role(object);
    atk_attribute_set_free(atk_object_get_attributes(object));
    AtkRelationSet* relations = atk_object_ref_relation_set(object);
    // Accepts null, unlike g_object_unref, so an object without relations passes.
    g_clear_object(&relations);
    if (ATK_IS_VALUE(object)) {
        double number = 0;
        char* text = nullptr;
        atk_value_get_value_and_text(ATK_VALUE(object), &number, &text);
        g_free(text);
        atk_value_get_increment(ATK_VALUE(object));
        atk_range_free(atk_value_get_range(ATK_VALUE(object)));
    }
    if (ATK_IS_TABLE_CELL(object)) {
        // A null array would draw a complaint here, so a cell has to return an array even when it
        // has no headers.
        g_ptr_array_unref(atk_table_cell_get_row_header_cells(ATK_TABLE_CELL(object)));
        int extent = 0;
        atk_component_get_extents(ATK_COMPONENT(object), &extent, &extent, &extent, &extent, ATK_XY_SCREEN);
    }
}

class Views : public WindowTest
{
protected:
    Views()
    {
        accessibility::InstallViews();
        dialog->SetSizer(new wxBoxSizer(wxVERTICAL));
        const wxString mailboxes[] = {"Front desk", "Prepress"};
        for (wxWindow* child : std::initializer_list<wxWindow*>{
                 new wxStaticText(dialog, wxID_ANY, "Copies"),
                 new wxTextCtrl(dialog, wxID_ANY),
                 new wxCheckBox(dialog, wxID_ANY, "Collate"),
                 new wxRadioButton(dialog, wxID_ANY, "Off"),
                 new wxButton(dialog, wxID_ANY, "Reset"),
                 new wxSlider(dialog, wxID_ANY, 1, 0, 5),
                 new wxListBox(dialog, wxID_ANY, wxDefaultPosition, wxSize(150, 100), 2, mailboxes),
             })
            dialog->GetSizer()->Add(child);
        // GTK lends the accessible object, while Collect keeps what it gets, hence the extra
        // reference.
        Collect(ATK_OBJECT(g_object_ref(gtk_widget_get_accessible(dialog->GetHandle()))), views);
    }

    wxDialog* const dialog = new wxDialog(nullptr, wxID_ANY, "Views");
    std::vector<View> views;
};
}  // namespace

TEST_F(Views, AnswerBeforeWhileAndAfterTheirWindowIsShown)
{
    // The dialog and its seven controls are 8 objects, so more than 12 proves that the walk met
    // further ones.
    ASSERT_GT(views.size(), 12u);
    for (const View& view : views)
        Ask(view.get());
    ShowAndActivate(dialog);
    for (const bool gone : {false, true}) {
        // Deleted at once rather than with Destroy(), which would put off the end of a top-level
        // window until the event loop is idle.
        if (gone) delete dialog;
        for (const View& view : views) {
            SCOPED_TRACE(G_OBJECT_TYPE_NAME(view.get()));
            EXPECT_EQ(IsDefunct(view.get()), gone);
            Ask(view.get());
            // Before the dialog goes, the number of children is not asked.
            EXPECT_TRUE(!gone || atk_object_get_n_accessible_children(view.get()) == 0);
        }
    }
}
