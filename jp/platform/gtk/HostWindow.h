// The host's windows as parents of ours. Main thread only.
//
// Hosts hand over an untyped pointer: a toolkit window, when they use the same toolkit; a GTK widget; or
// null. The exported functions turn it into a toolkit window here; behind them there are only toolkit
// windows.
#pragma once

class wxWindow;

namespace platform
{
/// The parent for dialogs, from any widget of the host's window. For null the toolkit's last top-level
/// window, but for those that refuse to be one, or null when there is none.
wxWindow* HostParent(void* handle);

/// The parent for an embedded view, which gives its only child its whole size: the host's empty container
/// when it is a toolkit window, else a panel that fills it and goes with the host's window.
wxWindow* HostView(void* handle);

/// Ends what the two made for this pointer. The host's own windows stay.
void ReleaseHostParent(void* handle);

/// Raises the last shown top-level window, but not in the host program that places its windows itself.
void BringHostToFront();
}  // namespace platform
