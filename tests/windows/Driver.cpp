/*
 * Finds the widgets below one window and works them as a user would, for tests of dialogs. The
 * shown windows are collected anew for a query; actions look up a widget by the key of its control
 * or by its label, scroll it into view and then click or type. What cannot be found or used is
 * recorded as a test failure and the action is skipped, so the test goes on. The same walk also
 * serves a check of the layout, which returns its findings as text.
 */
#include "Driver.h"

#include "jp/jobproperties/ui/framework/JPPanelHeader.h"
#include "jp/jobproperties/ui/framework/UIContainer_X.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"
#include "jp/jobproperties/ui/widgets/choice/CNListBox.h"

#include <wx/bookctrl.h>
#include <wx/button.h>
#include <wx/checkbox.h>
#include <wx/radiobut.h>
#include <wx/statbox.h>
#include <wx/stattext.h>
#include <wx/textctrl.h>

namespace ui_test
{
namespace
{
// A parent comes ahead of its children. A hidden window hides all below it, and a dialog opened
// from here is left out, though it is a child. The window at the top is taken without these tests.
void CollectShown(wxWindow* window, std::vector<wxWindow*>& found)
{
    found.push_back(window);
    for (wxWindow* child : window->GetChildren())
        if (child->IsShown() && !child->IsTopLevel()) CollectShown(child, found);
}

wxString Plain(wxString label)
{
    // "Sa&ve\nas..." becomes "Save as", so tests can leave out access keys, line breaks and the
    // trailing dots.
    label = wxControl::RemoveMnemonics(label);
    // Long ones take several lines.
    label.Replace("\n", " ");
    label.EndsWith("...", &label);
    return label;
}

bool IsPressable(const wxWindow* window)
{
    return dynamic_cast<const wxAnyButton*>(window) || dynamic_cast<const wxCheckBox*>(window) ||
           dynamic_cast<const wxRadioButton*>(window);
}

/// Brings the widget in sight; false, and a failure, when it cannot be used.
bool Reach(wxWindow* widget, const wxString& what)
{
    // IsEnabled also counts disabled parents. The failure is recorded here, so callers just stop.
    if (!widget || !widget->IsEnabled()) {
        ADD_FAILURE() << what.utf8_string() << (widget ? " is disabled" : " is not on the screen");
        return false;
    }
    Settle();
    // The whole control first, as that is scrolled to when the widget gets the focus.
    wxWindow* control = widget;
    // Climbs to the control that holds the widget. Without one it ends at the top-level window,
    // and the next loop has nothing to do.
    while (!control->IsTopLevel() && !dynamic_cast<UIBase_X*>(control))
        control = control->GetParent();
    for (wxWindow* around = control; !around->IsTopLevel(); around = around->GetParent())
        if (dynamic_cast<wxScrolledWindow*>(around)) UIBase_X::MakeVisible(around, control);
    // Then the widget itself, which may still lie outside the view when its control is larger than
    // that.
    for (wxWindow* around = widget; !around->IsTopLevel(); around = around->GetParent())
        if (dynamic_cast<wxScrolledWindow*>(around)) UIBase_X::MakeVisible(around, widget);
    Settle();
    return true;
}

// An index past the end gives null, and so does a negative one, which turns into a huge size_t.
template <typename Widget>
Widget* Nth(const std::vector<Widget*>& widgets, size_t n = 0)
{
    return n < widgets.size() ? widgets[n] : nullptr;
}

wxString Describe(const wxWindow* window)
{
    const wxRect place = window->GetRect();
    const wxString label = window->GetLabel();
    return wxString::Format("%s \"%s\" (%d,%d %dx%d) in \"%s\"", window->GetClassInfo()->GetClassName(),
                            label.empty() ? window->GetName() : label, place.x, place.y, place.width,
                            place.height, window->GetParent()->GetName());
}

bool IsCut(const wxWindow* window)
{
    if (!IsPressable(window) && !dynamic_cast<const wxStaticText*>(window)) return false;
    if (window->GetLabel().empty() || window->HasFlag(wxST_ELLIPSIZE_END | wxST_ELLIPSIZE_MIDDLE))
        return false;
    // The toolkit makes push buttons wider than their text needs.
    const int needed = dynamic_cast<const wxAnyButton*>(window)
                           ? window->GetTextExtent(wxControl::RemoveMnemonics(window->GetLabel())).x
                           : window->GetBestSize().x;
    return window->GetSize().x < needed;
}

bool SticksOut(const wxWindow* window)
{
    const wxWindow* parent = window->GetParent();
    if (const auto* scrolled = dynamic_cast<const wxScrolledWindow*>(parent)) {
        // A child's position counts from the visible part. Scrolled down by 50, a child at -30
        // really lies at 20, which is compared with the whole virtual area.
        const wxRect place(scrolled->CalcUnscrolledPosition(window->GetPosition()), window->GetSize());
        return !wxRect(scrolled->GetVirtualSize()).Contains(place);
    }
    // GTK counts the place of a page from the window around the notebook.
    if (dynamic_cast<const wxBookCtrlBase*>(parent)) return false;
    return !wxRect(parent->GetSize()).Contains(window->GetRect());
}
}  // namespace

std::vector<wxWindow*> Driver::ShownWindows() const
{
    std::vector<wxWindow*> found;
    if (m_window) CollectShown(m_window, found);
    return found;
}

// A control that lies inside the last one found replaces it. With n past the matches the result is
// null, without a failure; Need is the one that complains.
JPUIBase* Driver::Find(const String& key, int n) const
{
    std::vector<JPUIBase*> found;
    for (JPUIBase* control : All<JPUIBase>()) {
        if (!control->HasKey(key)) continue;
        // Of a composite control and its part, the part counts.
        if (!found.empty() && found.back()->IsDescendant(control)) found.pop_back();
        found.push_back(control);
    }
    // An icon alone, as in a sub-header, is not the setting's control.
    std::stable_partition(found.begin(), found.end(), [](JPUIBase* control) {
        // Such icons move behind the others but can still be reached with a higher n. The order is
        // kept otherwise, which std::partition would not promise.
        return !dynamic_cast<JPPanelHeader*>(control->GetParent()) || control->GetUIHandle();
    });
    return Nth(found, n);
}

JPUIBase* Driver::Need(const String& key) const
{
    JPUIBase* control = Find(key);
    if (!control) ADD_FAILURE() << "no control of " << key.utf8_string() << " is on the screen";
    return control;
}

Driver Driver::Within(const String& key) const
{
    // A control that is not there has been reported by Need. The driver then has no window and
    // finds nothing, so callers need no test for null.
    return Driver(Need(key));
}

Strings Driver::Keywords() const
{
    Strings keys;
    for (const JPUIBase* control : All<JPUIBase>())
        if (!control->GetKey().empty()) keys.push_back(control->GetKey());
    return keys;
}

String Driver::Shown(const String& key) const
{
    JPUIBase* control = Need(key);
    return control ? control->GetUIText() : String();
}

bool Driver::IsChecked(const String& key) const
{
    const wxCheckBox* box = Nth(Within(key).All<wxCheckBox>());
    if (!box) ADD_FAILURE() << key.utf8_string() << " has no check box";
    return box && box->IsChecked();
}

bool Driver::IsEnabled(const String& key) const
{
    const JPUIBase* control = Need(key);
    // The inner widget decides where there is one, as it can be disabled while the control around
    // it is not.
    return control && (control->GetUIHandle() ? control->GetUIHandle() : control)->IsEnabled();
}

Strings Driver::Entries(const String& key) const
{
    const Driver inside = Within(key);
    Strings entries;
    const auto take = [&entries](const auto* list) {
        // Goes on only while the entries grow in step with i. After a drop-down with 3 entries,
        // the list box stops at once, since 3 is not 0; so the first list with entries wins.
        for (int i = 0; list && entries.size() == size_t(i) && i < list->GetCount(); ++i)
            entries.push_back(list->GetString(i));
    };
    take(Nth(inside.All<CNComboBoxBase>()));
    take(Nth(inside.All<CNListBox>()));
    if (!entries.empty()) return entries;
    for (const wxRadioButton* radio : inside.All<wxRadioButton>())
        entries.push_back(radio->GetLabelText());
    return entries;
}

wxWindow* Driver::FindButton(const wxString& label) const
{
    for (wxWindow* window : ShownWindows())
        if (IsPressable(window) &&
            (Plain(window->GetLabel()) == Plain(label) || window->GetToolTipText() == label))
            return window;
    return nullptr;
}

bool Driver::ShowsText(const wxString& text) const
{
    const std::vector<wxStaticText*> labels = All<wxStaticText>();
    return std::any_of(labels.begin(), labels.end(), [&text](const wxStaticText* label) {
        wxString shown = label->GetLabelText();
        shown.Replace("\n", " ");
        return shown.Contains(text);
    });
}

void Driver::Choose(const String& key, const wxString& entry) const
{
    const Driver inside = Within(key);
    const wxString what = "\"" + entry + "\" of " + key;
    for (CNComboBoxBase* combo : inside.All<CNComboBoxBase>()) {
        if (combo->FindString(entry) == wxNOT_FOUND) continue;
        if (Reach(combo, what) && !combo->Choose(combo->FindString(entry)))
            ADD_FAILURE() << what.utf8_string() << " cannot be chosen";
        Settle();
        return;
    }
    if (inside.PressItem(entry)) return;
    // The last resort. Without such a button Reach gets null and reports the entry as not on the
    // screen.
    if (wxWindow* radio = inside.FindButton(entry); Reach(radio, what)) Click(radio);
}

void Driver::Type(const String& key, const wxString& text, int field) const
{
    wxTextCtrl* entry = Nth(Within(key).All<wxTextCtrl>(), field);
    if (!Reach(entry, "the field of " + key)) return;
    Focus(entry);
    entry->SelectAll();
    // An empty text has no keys to press; Back deletes the selection instead.
    if (text.empty())
        PressKey(WXK_BACK);
    else
        TypeText(text);
}

void Driver::Toggle(const String& key) const
{
    if (wxCheckBox* box = Nth(Within(key).All<wxCheckBox>()); Reach(box, "the check box of " + key))
        Click(box);
}

void Driver::Check(const String& key, bool checked) const
{
    // Clicks just when the state differs, so a repeated call changes nothing.
    if (IsChecked(key) != checked) Toggle(key);
}

void Driver::ClickLock(const String& key) const
{
    ClickIcon(key, &JPUIBase::IsLockedUI);
}

void Driver::ClickShowHide(const String& key) const
{
    ClickIcon(key, &JPUIBase::IsShowHideUI);
}

void Driver::ClickIcon(const String& key, bool (JPUIBase::*isIcon)(const wxObject*) const) const
{
    wxWindow* icon = nullptr;
    // Looks in every shown control with the key, not just in the one that Find prefers, as an icon
    // may stand alone in another.
    for (JPUIBase* control : All<JPUIBase>())
        for (wxWindow* window :
             control->HasKey(key) ? Driver(control).ShownWindows() : std::vector<wxWindow*>())
            if (!icon && (control->*isIcon)(window)) icon = window;
    if (Reach(icon, "the icon of " + key)) Click(icon);
}

bool Driver::PressItem(const wxString& text) const
{
    for (wxWindow* window : ShownWindows()) {
        auto* items = dynamic_cast<accessibility::Items*>(window);
        // Drop-downs are passed over here; Choose handles their entries.
        if (!items || dynamic_cast<CNComboBoxBase*>(window)) continue;
        for (int row = 0; row < items->GetAccessibleRowCount(); ++row) {
            if (items->GetAccessibleItem(row, 0).text != text) continue;
            if (Reach(window, text) && !items->PressAccessibleItem(row, 0))
                ADD_FAILURE() << text.utf8_string() << " cannot be pressed";
            Settle();
            // Also after a failed press: the item was found and the failure is recorded, so
            // callers must not look further.
            return true;
        }
    }
    return false;
}

void Driver::Press(const wxString& label) const
{
    wxWindow* target = FindButton(label);
    // A button comes first, then an item of a list, then the title of a panel header.
    if (!target && PressItem(label)) return;
    for (JPPanelHeader* header : All<JPPanelHeader>())
        if (!target && header->GetTitle() == label) target = header;
    if (Reach(target, "\"" + label + "\"")) Click(target);
}

void ClickInView(wxWindow* widget)
{
    if (Reach(widget, "what is clicked")) Click(widget);
}

wxString Driver::LayoutFaults() const
{
    Settle();
    wxString faults;
    for (const wxWindow* parent : ShownWindows()) {
        std::vector<const wxWindow*> placed;
        for (const wxWindow* child : parent->GetChildren()) {
            if (!child->IsShown() || child->IsTopLevel() || child->GetRect().IsEmpty()) continue;
            if (IsCut(child)) faults << "cut: " << Describe(child) << "\n";
            if (SticksOut(child)) faults << "sticks out: " << Describe(child) << "\n";
            // A static box surrounds its siblings, so it would overlap them by design. Being cut
            // or sticking out is still checked above.
            if (dynamic_cast<const wxStaticBox*>(child)) continue;
            // Compares with the siblings before it, so a pair is reported once.
            for (const wxWindow* other : placed)
                if (other->GetRect().Intersects(child->GetRect()))
                    faults << "overlap: " << Describe(child) << " and " << Describe(other) << "\n";
            placed.push_back(child);
        }
    }
    return faults;
}
}  // namespace ui_test
