// The command events of the widgets. Each travels up from its widget and has it as its event object.
#pragma once

#include <wx/event.h>

/// A drop-down is about to open; its owner may still change the entries. The id is the widget's.
wxDECLARE_EVENT(wxEVT_COMMAND_CNTEXTARROW_DROPDOWN, wxCommandEvent);
/// A drop-down or pop-up has closed. The id tells how: wxID_OK or wxID_CANCEL.
wxDECLARE_EVENT(wxEVT_COMMAND_DROPDOWN_CLOSED, wxCommandEvent);
/// A number field got the focus. The id is the field's.
wxDECLARE_EVENT(wxEVT_COMMAND_CONTROL_HAS_FOCUS, wxCommandEvent);
/// A CNListCtrl that was asked to tell is being painted.
wxDECLARE_EVENT(wxEVT_COMMAND_LISTCTRL_PAINTING, wxCommandEvent);
