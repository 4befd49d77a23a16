// A window that writes down the events that reach it from its widgets.
#pragma once

#include "jp/jobproperties/ui/widgets/WidgetEvents.h"
#include "tests/windows/WindowTest.h"

#include <gmock/gmock.h>
#include <string>
#include <utility>
#include <vector>

#include <wx/button.h>
#include <wx/dialog.h>

using testing::ElementsAre;
using testing::IsEmpty;
using namespace ui_test;

class WidgetTest : public WindowTest
{
protected:
    static constexpr int kId = 7001;

    WidgetTest()
    {
        Record(wxEVT_COMMAND_CNTEXTARROW_DROPDOWN, "opened");
        Record(wxEVT_CHOICE, "choice");
        Record(wxEVT_TEXT, "text");
        Record(wxEVT_LISTBOX, "list");
        Record(wxEVT_RADIOBUTTON, "radio");
        Record(wxEVT_BUTTON, "button");
        Window()->Bind(wxEVT_COMMAND_DROPDOWN_CLOSED, [this](wxCommandEvent& event) {
            m_events.push_back(event.GetId() == wxID_OK ? "accepted" : "cancelled");
        });
    }

    /// Those since the last call.
    std::vector<std::string> Events() { return std::exchange(m_events, {}); }

    wxButton* AddButton(int id = wxID_ANY) { return Add(new wxButton(Window(), id, "Other")); }

    int lastId = wxID_NONE;

private:
    void Record(wxEventTypeTag<wxCommandEvent> type, const std::string& name)
    {
        Window()->Bind(type, [this, name](wxCommandEvent& event) {
            m_events.push_back(name);
            lastId = event.GetId();
        });
    }

    std::vector<std::string> m_events;
};
