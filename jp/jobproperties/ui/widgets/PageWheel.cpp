/*
 * Passes a wheel event to the nearest window that scrolls vertically, from the widget outwards and
 * short of the top-level window.
 */
#include "PageWheel.h"

#include <wx/scrolwin.h>

bool ScrollPage(wxWindow* widget, wxMouseEvent& wheel)
{
    for (wxWindow* around = widget; !around->IsTopLevel(); around = around->GetParent()) {
        auto* page = dynamic_cast<wxScrolledWindow*>(around);
        if (!page || page->GetScrollLines(wxVERTICAL) == 0) continue;
        page->HandleOnMouseWheel(wheel);
        return true;
    }
    return false;
}

void ScrollPageWhenWhole(wxWindow* list, wxWindow* rows)
{
    rows->Bind(wxEVT_MOUSEWHEEL, [list](wxMouseEvent& event) {
        // Without a scroll bar both are 0, which counts as whole too.
        const bool isWhole = list->GetScrollRange(wxVERTICAL) <= list->GetScrollThumb(wxVERTICAL);
        event.Skip(!isWhole || !ScrollPage(list, event));
    });
}
