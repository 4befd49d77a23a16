// What a user can do with a setting control, whatever its kind.
#pragma once

#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"
#include "tests/windows/Driver.h"

#include <wx/checkbox.h>
#include <wx/listbox.h>
#include <wx/radiobut.h>
#include <wx/slider.h>
#include <wx/textctrl.h>
#include <wx/weakref.h>

namespace ui_test
{
/// Makes one move after the other until `done`, which is asked after each, says so; false when it never does.
/// Drop-downs begin behind the entry that they show, so that repeated calls go round.
inline bool MoveUntil(JPUIBase& control, const std::function<bool()>& done)
{
    const auto press = [&](wxWindow* widget, int key) {
        if (!widget->IsEnabled()) return false;
        Focus(widget);
        PressKey(key);
        return done();
    };
    const Driver inside(&control);
    for (CNComboBoxBase* list : inside.All<CNComboBoxBase>()) {
        if (dynamic_cast<CNComboPopup*>(list) || !list->IsEnabled()) continue;
        const int shown = list->GetSelection();
        for (int step = 1; step <= list->GetCount(); ++step) {
            list->Choose((shown + step) % list->GetCount());
            Settle();
            if (done()) return true;
        }
    }
    for (wxWindow* widget : inside.All<wxWindow>()) {
        if (dynamic_cast<wxCheckBox*>(widget) || dynamic_cast<wxRadioButton*>(widget)) {
            if (press(widget, WXK_SPACE)) return true;
        } else if (dynamic_cast<wxListBox*>(widget)) {
            if (press(widget, WXK_DOWN)) return true;
        } else if (dynamic_cast<wxTextCtrl*>(widget)) {
            // The text of a number or a time lies in a widget with arrows.
            const bool hasArrows = !dynamic_cast<JPUIBase*>(widget->GetParent());
            if (press(widget, hasArrows ? int(WXK_UP) : '1') ||
                press(widget, hasArrows ? int(WXK_DOWN) : 'A'))
                return true;
        }
    }
    return false;
}

/// One move at each widget that can still be used when its turn comes.
inline void ChangeEverything(const Driver& window)
{
    std::vector<wxWeakRef<wxWindow>> widgets;
    for (wxWindow* widget : window.All<wxWindow>())
        widgets.emplace_back(widget);
    for (const wxWeakRef<wxWindow>& widget : widgets) {
        if (!widget || !widget->IsEnabled() || !widget->IsShownOnScreen()) continue;
        const auto press = [&](int key) {
            Focus(widget);
            PressKey(key);
        };
        if (auto* list = dynamic_cast<CNComboBoxBase*>(widget.get())) {
            // Without it, a field that this choice disables could keep the keys.
            Focus(list);
            if (list->GetCount() > 0) list->Choose((list->GetSelection() + 1) % list->GetCount());
            Settle();
        } else if (dynamic_cast<wxCheckBox*>(widget.get()) || dynamic_cast<wxRadioButton*>(widget.get())) {
            press(WXK_SPACE);
        } else if (dynamic_cast<wxListBox*>(widget.get()) || dynamic_cast<wxSlider*>(widget.get())) {
            press(WXK_DOWN);
        } else if (dynamic_cast<wxTextCtrl*>(widget.get())) {
            press('1');
        }
    }
}
}  // namespace ui_test
