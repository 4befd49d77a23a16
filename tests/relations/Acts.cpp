/*
 * Thinks up random acts for a window of the user interface and carries them out with simulated
 * input. ThinkOfAct and ThinkOfActInDialog collect what the enabled widgets allow and pick one,
 * drawing every choice from the caller's Random. An Act names its widget by text and index and
 * holds no pointer, so DoAct looks the widget up again and returns false if it cannot be used.
 * ThinkOfWayBack reads the present state to build the opposite act, so it has to be called before
 * DoAct. Tell writes acts as C++ initializers that can be pasted into a test.
 */
#include "Acts.h"

#include "jp/core/Lists.h"
#include "jp/jobproperties/specialview/summary/JPSummaryUI.h"
#include "jp/jobproperties/ui/controls/radios/JPUICustomRadios.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"

#include <cmath>
#include <set>

#include <wx/button.h>
#include <wx/checkbox.h>
#include <wx/clipbrd.h>
#include <wx/radiobut.h>
#include <wx/textctrl.h>

using namespace ui_test;

namespace
{
bool IsKeyword(const std::string& target)
{
    // An empty target is allowed here: comparing from position 0 does not throw, and the result is
    // simply false.
    return target.compare(0, 1, "*") == 0;
}

/// The widgets that belong to the target; a dialog's own fields have none.
Driver Around(const Driver& window, const std::string& target)
{
    // The keyword should be known to exist in the window; DoAct and ThinkOfWayBack ask Has()
    // before they come here.
    return IsKeyword(target) ? Driver(window.Find(wxString::FromUTF8(target))) : window;
}

template <typename Widget>
Widget* Usable(const Driver& window, int index)
{
    // The index counts disabled widgets too, as AddFields does when it makes one. It therefore
    // still means the same field after another has been enabled or disabled. Null stands both for
    // no such widget and for a disabled one.
    const std::vector<Widget*> widgets = window.All<Widget>();
    const bool exists = index < int(widgets.size());
    return exists && widgets[index]->IsEnabled() ? widgets[index] : nullptr;
}

std::vector<CNComboBoxBase*> Lists(const Driver& window)
{
    // The popup of a combo box is of the same base class and would otherwise be counted as a list
    // of its own.
    std::vector<CNComboBoxBase*> lists;
    for (CNComboBoxBase* list : window.All<CNComboBoxBase>())
        if (list->IsEnabled() && !dynamic_cast<CNComboPopup*>(list)) lists.push_back(list);
    return lists;
}

/// Of a list, such as that of a catalog's media; or a cell of the summary.
struct Row {
    // Borrowed from the window, so a Row is good only until the window changes. The code here uses
    // rows right after Rows() and keeps only their text and column in an Act.
    accessibility::Items* list;
    int row;
    int column;
    /// The first that it says.
    std::string text;
};

/// Those that can be edited.
void AddCells(JPSummaryUI& table, std::vector<Row>& rows)
{
    for (int row = 0; row < table.GetAccessibleRowCount(); ++row) {
        const accessibility::Item name = table.GetAccessibleItem(row, 0);
        // A row that can be expanded is a heading over others and has no value to edit.
        if (name.states & accessibility::kExpandable) continue;
        // Column 0 holds the name of the setting, so jobs start at 1. All cells of a row share
        // that name as text, and the column tells the jobs apart.
        for (int job = 1; job < table.GetAccessibleColumnCount(); ++job)
            if (!(table.GetAccessibleItem(row, job).states & accessibility::kDisabled))
                rows.push_back({&table, row, job, name.text.utf8_string()});
    }
}

std::vector<Row> Rows(const Driver& window)
{
    std::vector<Row> rows;
    for (wxWindow* widget : window.All<wxWindow>()) {
        auto* list = dynamic_cast<accessibility::Items*>(widget);
        // Combo boxes are left to Lists(), so that their entries are not offered a second time as
        // rows.
        if (!list || dynamic_cast<CNComboBoxBase*>(widget) || !widget->IsEnabled()) continue;
        if (auto* summary = dynamic_cast<JPSummaryUI*>(widget)) {
            AddCells(*summary, rows);
            continue;
        }
        for (int row = 0; row < list->GetAccessibleRowCount(); ++row)
            for (int column = 0; column < list->GetAccessibleColumnCount(); ++column)
                if (const wxString text = list->GetAccessibleItem(row, column).text; !text.empty()) {
                    rows.push_back({list, row, column, text.utf8_string()});
                    // Leaves only the loop over the columns: a row is listed once, by its first
                    // text that is not empty, and a row without text not at all.
                    break;
                }
    }
    return rows;
}

std::vector<wxButton*> Buttons(const Driver& window, const std::string& label)
{
    // Disabled buttons are included, since ThinkOfAct counts them as well when it numbers buttons
    // with equal labels.
    std::vector<wxButton*> buttons;
    for (wxButton* button : window.All<wxButton>())
        if (button->GetLabelText().utf8_string() == label) buttons.push_back(button);
    return buttons;
}

/// Not far from the present one, and as exact.
std::string ThinkOfNumber(const wxString& present, Random& random)
{
    constexpr double kShort = 20;
    double number = 0;
    // A field that holds no plain number, or nothing, gets one of these samples, among them a
    // range and a fraction.
    if (!present.ToCDouble(&number))
        return Pick<std::string>({"1", "2", "3", "4", "10", "2-3", "7.5", "300", "420"}, random);
    // The new number is written with as many decimals as the old one: "7.85" has 2, "12" has 0.
    const int decimals = present.Contains(".") ? int(present.AfterLast('.').length()) : 0;
    // From 0.00 to 0.99. For 7.85 the first branch gives 7 - 1 plus 0, 1 or 2 plus this part, so
    // 6.00 to 8.99; as it asks for more than 1, the result is never negative. The other branch
    // multiplies by 0.50 to 1.49, which makes 50 to 149 out of 100. Zero would stay zero that way
    // and becomes a digit from 0 to 8.
    const double part = double(random() % 100) / 100;
    // "6.85" in place of "7.85": the "6" that comes first could be meant as well.
    if (decimals > 0 && number > 1 && number < kShort && random() % 2)
        number = std::floor(number) - 1 + double(random() % 3) + part;
    else
        number = number == 0 ? double(random() % 9) : (0.5 + part) * number;
    return wxString::Format("%.*f", decimals, number).utf8_string();
}

void AddFields(const Driver& window, const std::string& target, Random& random, Acts& acts)
{
    const std::vector<wxTextCtrl*> fields = window.All<wxTextCtrl>();
    // The position among all text fields goes into the act, with those skipped here counted,
    // because Usable() counts the same way.
    for (size_t i = 0; i < fields.size(); ++i)
        if (fields[i]->IsEnabled() && fields[i]->IsEditable())
            acts.push_back({Act::Type, {}, target, ThinkOfNumber(fields[i]->GetValue(), random), int(i)});
}

void AddRadios(const Driver& window, const std::string& target, Acts& acts)
{
    // The unit in which a booklet's lengths are shown is no setting, and stays after Cancel.
    const auto isUnit = [&](const std::string& label) {
        // A control whose key ends in "Unit" keeps these two labels, because there the unit is the
        // setting itself.
        return !wxString(target).EndsWith("Unit") && (label == "Millimeters" || label == "Inches");
    };
    // The selected button is left out, as pressing it would change nothing. With a keyword the act
    // is a Choose of the label; without one, the label is all there is to go by and the act is a
    // Press.
    for (const wxRadioButton* radio : window.All<wxRadioButton>())
        if (const std::string label = radio->GetLabelText().utf8_string();
            radio->IsEnabled() && !radio->GetValue() && !isUnit(label))
            acts.push_back(target.empty() ? Act{Act::Press, {}, label} : Act{Act::Choose, {}, target, label});
}

bool PromisesDialog(const wxString& label)
{
    // These lead out of the library.
    static const std::set<std::string> kOutside = {"Print Summary...", "Check for driver update...",
                                                   "Customize..."};
    return label.EndsWith("...") && !kOutside.count(label.utf8_string());
}

/// Entries that promise a dialog go to `openers`.
void AddEntries(const Driver& window, const std::string& target, Random& random, Acts& acts, Acts& openers)
{
    for (const CNComboBoxBase* list : Lists(window)) {
        // One entry is picked per list, so a long list does not crowd out other acts. Entries for
        // dialogs are all passed on, even the selected one, since a dialog can be opened again.
        std::vector<std::string> entries;
        for (int i = 0; i < list->GetCount(); ++i) {
            const wxString entry = list->GetString(i);
            // Separators consist of dashes and blanks only, so the search finds no other character
            // in them. The same test leaves out empty entries.
            if (!list->IsSelectable(i) || entry.find_first_not_of("- ") == wxString::npos) continue;
            if (PromisesDialog(entry))
                openers.push_back({Act::Choose, {}, target, entry.utf8_string()});
            else if (i != list->GetSelection())
                entries.push_back(entry.utf8_string());
        }
        if (!entries.empty()) acts.push_back({Act::Choose, {}, target, Pick(entries, random)});
    }
}

std::optional<Act> ThinkOfChange(JPUIBase& control, Random& random, Acts& openers)
{
    const std::string key = control.GetKey().utf8_string();
    const Driver inside(&control);
    Acts acts;
    AddEntries(inside, key, random, acts, openers);
    // Only the first box of a control is considered, just as FindBox looks only at the first. A
    // box in the undetermined state is offered a Check.
    if (const wxCheckBox* box = Usable<wxCheckBox>(inside, 0))
        acts.push_back({box->Get3StateValue() == wxCHK_CHECKED ? Act::Clear : Act::Check, {}, key});
    AddRadios(inside, key, acts);
    AddFields(inside, key, random, acts);
    // At most one act comes from each control, whatever number of fields and entries it has. In
    // ThinkOfAct all controls thus weigh the same.
    return acts.empty() ? std::nullopt : std::optional(Pick(acts, random));
}

bool Write(wxTextCtrl& field, const wxString& text, bool atOnce)
{
    Focus(&field);
    // A number that is refused keeps the focus.
    if (!field.HasFocus()) return false;
    // With everything selected, the new text replaces the old instead of being added to it.
    field.SelectAll();
    if (atOnce) {
        {
            // The inner block closes the clipboard again before Ctrl+V is pressed, as the field
            // has to open it itself to paste. The data object belongs to the clipboard once it is
            // set, so it is not deleted here.
            const wxClipboardLocker clipboard;
            wxTheClipboard->SetData(new wxTextDataObject(text));
        }
        PressKey('V', wxMOD_CONTROL);
    } else {
        TypeText(text);
    }
    // Who leaves a number that is out of range is told, and gets the nearest one.
    PressKey(WXK_TAB);
    return true;
}

bool Choose(const Driver& window, const Driver& control, const Act& act)
{
    const wxString value = wxString::FromUTF8(act.value);
    const auto lists = Lists(control);
    // Lists without a keyword can't be told apart by the act, so the value is offered to each
    // until one takes it.
    if (act.target.empty())
        return AnyOf(lists, [&](CNComboBoxBase* list) { return list->Choose(list->FindString(value)); });
    const wxWindow* radio = control.FindButton(value);
    // The value has to be an entry of one of the lists or the label of an enabled radio button.
    // Otherwise the act counts as not possible, and window.Choose is not called.
    if (!std::any_of(lists.begin(), lists.end(), [&](auto* list) { return list->FindString(value) >= 0; }) &&
        !(radio && radio->IsEnabled()))
        return false;
    window.Choose(wxString::FromUTF8(act.target), value);
    return true;
}

/// Of a keyword, or in a dialog the one with this label.
wxCheckBox* FindBox(const Driver& window, const std::string& target)
{
    if (IsKeyword(target)) return Usable<wxCheckBox>(Around(window, target), 0);
    for (wxCheckBox* box : window.All<wxCheckBox>())
        if (box->IsEnabled() && box->GetLabelText().utf8_string() == target) return box;
    return nullptr;
}

bool SetBox(wxCheckBox* box, wxCheckBoxState wanted)
{
    // False means only that there is no usable box. A box that already has the wanted state gives
    // true without a click, and so does one that the clicks could not bring there.
    if (!box) return false;
    // One that says that jobs differ may take two clicks; one whose first click is refused gets no second.
    // Nor does one that holds only for some of the jobs, and says so from then on.
    for (wxCheckBoxState before = box->Get3StateValue(); before != wanted; before = box->Get3StateValue()) {
        // From undetermined to unchecked, the first click may give checked; that is a change, so
        // the loop clicks once more.
        ClickInView(box);
        const wxCheckBoxState after = box->Get3StateValue();
        if (after == before || after == wxCHK_UNDETERMINED) break;
    }
    return true;
}

bool Press(const Driver& window, const Act& act)
{
    const wxString label = wxString::FromUTF8(act.target);
    // Real buttons come first, then whatever else FindButton knows by that label, such as radio
    // buttons, and rows of lists last. A label that several of these share goes to the first kind.
    if (const auto buttons = Buttons(window, act.target); act.index < int(buttons.size())) {
        if (!buttons[act.index]->IsEnabled()) return false;
        ClickInView(buttons[act.index]);
        return true;
    }
    if (const wxWindow* button = window.FindButton(label)) {
        if (button->IsEnabled()) window.Press(label);
        return button->IsEnabled();
    }
    for (const Row& row : Rows(window))
        if (row.text == act.target && (act.index == 0 || act.index == row.column))
            return row.list->PressAccessibleItem(row.row, row.column);
    return false;
}
}  // namespace

std::string Tell(const Acts& acts)
{
    // Indexed by the kind of the act, so the order has to follow that of the enumeration.
    constexpr const char* kKinds[] = {"Choose", "Check", "Clear", "Type", "Press"};
    std::string text;
    for (const Act& act : acts) {
        text += (text.empty() ? "{Act::" : ", {Act::") + std::string(kKinds[act.kind]);
        for (const std::string& part : {act.page, act.target, act.value})
            text += ", \"" + part + "\"";
        // Initializers go by position: the index has to be written, even as 0, when inner acts
        // follow it. Without them a 0 can be left out.
        if (act.index > 0 || !act.inside.empty()) text += ", " + std::to_string(act.index);
        if (!act.inside.empty()) text += ", {" + Tell(act.inside) + "}";
        text += "}";
    }
    return text;
}

std::optional<Act> ThinkOfAct(const Driver& window, Random& random, const Acts& done)
{
    // Other buttons are pressed only if their label promises a dialog. One such as "Cancel" is
    // never chosen from the buttons.
    static const std::set<std::string> kCommands = {"Reset", "Delete", "Add", "Remove", "Next >"};
    Acts acts;
    Acts openers;
    std::set<String> keys;
    for (const String& key : window.Keywords()) {
        // Keywords that appear more than once are considered once. They are noted before the
        // checks below, so a window whose controls are all disabled still counts as one with
        // keywords.
        if (!key.StartsWith("*") || !keys.insert(key).second) continue;
        JPUIBase* control = window.Find(key);
        if (!control || !window.IsEnabled(key) || control->GetUIType() == ControlKind::DateTime) continue;
        if (const std::optional<Act> act = ThinkOfChange(*control, random, openers)) acts.push_back(*act);
    }
    std::map<std::string, int> buttons;
    for (const wxButton* button : window.All<wxButton>()) {
        const std::string label = button->GetLabelText().utf8_string();
        // Counted before the test for being enabled, to agree with the numbering in Buttons(). If
        // the first of two "Add" buttons is disabled, the second still has index 1.
        const int index = buttons[label]++;
        if (!button->IsEnabled()) continue;
        if (PromisesDialog(button->GetLabelText())) openers.push_back({Act::Press, {}, label, {}, index});
        if (kCommands.count(label)) acts.push_back({Act::Press, {}, label, {}, index});
    }
    if (const std::vector<Row> rows = Rows(window); !rows.empty()) {
        // A single row stands for all of them, or a catalog with hundreds of media would leave
        // little chance for anything else.
        const Row& row = Pick(rows, random);
        acts.push_back({Act::Press, {}, row.text, {}, row.column});
    }
    // The lists of presets and of the color dialogs have no keywords.
    if (keys.empty()) AddEntries(window, {}, random, acts, openers);
    // The modes of the layout have no keyword.
    for (JPUICustomRadios* modes : window.All<JPUICustomRadios>())
        if (modes->GetKey().empty()) AddRadios(Driver(modes), {}, acts);
    const auto isDone = [&](const Act& opener) {
        return AnyOf(done, [&](const Act& act) {
            // Kind and page are not compared: the same target, value and index are enough to call
            // a dialog visited.
            return std::tie(act.target, act.value, act.index) ==
                   std::tie(opener.target, opener.value, opener.index);
        });
    };
    EraseIf(openers, isDone);
    // A page has few of them, and much behind them.
    if (!openers.empty() && (acts.empty() || random() % 2)) return Pick(openers, random);
    return acts.empty() ? std::nullopt : std::optional(Pick(acts, random));
}

std::optional<Act> ThinkOfActInDialog(const Driver& dialog, Random& random)
{
    // Fields and boxes of a dialog need no keyword.
    Acts acts;
    AddFields(dialog, {}, random, acts);
    AddRadios(dialog, {}, acts);
    // The label is the only thing by which FindBox can find a box without a keyword again, so
    // boxes without one are passed over.
    for (const wxCheckBox* box : dialog.All<wxCheckBox>())
        if (box->IsEnabled() && !box->GetLabelText().empty())
            acts.push_back({box->Get3StateValue() == wxCHK_CHECKED ? Act::Clear : Act::Check,
                            {},
                            box->GetLabelText().utf8_string()});
    // Half of the time the general choice is made, which adds buttons, lists and rows. No acts are
    // passed as done, so a dialog inside this one may be opened repeatedly.
    if (acts.empty() || random() % 2) return ThinkOfAct(dialog, random, {});
    return Pick(acts, random);
}

std::optional<Act> ThinkOfWayBack(const Driver& page, const Act& act)
{
    // Page and index are kept from the act; only what differs on the way back is replaced.
    Act back = act;
    // The modes of the layout have no keyword.
    if (act.kind == Act::Press) {
        // Emptied so that it also serves as the answer: it is filled only if the label belongs to
        // one of these groups and another or the same button is selected there. Other presses have
        // no way back.
        back.target.clear();
        for (JPUICustomRadios* modes : page.All<JPUICustomRadios>()) {
            const std::vector<wxRadioButton*> radios = Driver(modes).All<wxRadioButton>();
            const auto isMeant = [&](auto* radio) {
                return radio->GetLabelText().utf8_string() == act.target;
            };
            if (!AnyOf(radios, isMeant)) continue;
            for (const wxRadioButton* radio : radios)
                if (radio->GetValue()) back.target = radio->GetLabelText().utf8_string();
        }
        return back.target.empty() ? std::nullopt : std::optional(back);
    }
    if (!IsKeyword(act.target) || !page.Has(wxString::FromUTF8(act.target))) return std::nullopt;
    if (act.kind == Act::Type) {
        const wxTextCtrl* field = Usable<wxTextCtrl>(Around(page, act.target), act.index);
        if (field) back.value = field->GetValue().utf8_string();
    } else if (act.kind == Act::Choose) {
        back.value = page.Shown(wxString::FromUTF8(act.target)).utf8_string();
    } else if (const wxCheckBox* box = FindBox(page, act.target)) {
        // Clicking cannot be relied on to bring this state back, so no way back is offered.
        if (box->Get3StateValue() == wxCHK_UNDETERMINED) return std::nullopt;
        back.kind = box->Get3StateValue() == wxCHK_CHECKED ? Act::Check : Act::Clear;
    }
    // Equal acts would change nothing. This also covers a field or box that was not found, because
    // the copy is then still unaltered. An empty earlier value of a field or list is given up as
    // well, since there is nothing to enter or choose.
    const bool isSame = back.kind == act.kind && back.value == act.value;
    return isSame || (act.kind != act.Check && act.kind != act.Clear && back.value.empty())
               ? std::nullopt
               : std::optional(back);
}

bool DoAct(const Driver& window, const Act& act, bool atOnce)
{
    const wxString key = wxString::FromUTF8(act.target);
    // Checked before Around() looks the control up. Targets without a star are labels or empty,
    // and the functions below search for them.
    if (IsKeyword(act.target) && (!window.Has(key) || !window.IsEnabled(key))) return false;
    const Driver target = Around(window, act.target);
    switch (act.kind) {
        case Act::Choose:
            return Choose(window, target, act);
        case Act::Check:
            return SetBox(FindBox(window, act.target), wxCHK_CHECKED);
        case Act::Clear:
            return SetBox(FindBox(window, act.target), wxCHK_UNCHECKED);
        case Act::Press:
            // Given the whole window and not the target, because the target of a press is itself
            // the label to look for.
            return Press(window, act);
        case Act::Type:
            wxTextCtrl* field = Usable<wxTextCtrl>(target, act.index);
            return field && Write(*field, wxString::FromUTF8(act.value), atOnce);
    }
    return false;
}
