// The ways to the dialogs in which booklets and gang-up printing are set up for the selected jobs. True when
// the user has confirmed; otherwise every job is as it was.
#pragma once

class wxWindow;
enum class LayoutMode;

/// Step by step. The jobs have to be booklets already.
bool RunBookletWizard(long session, wxWindow* parent);
/// Booklet or Gangup. The jobs are brought into that mode first.
bool EditInMode(long session, wxWindow* parent, LayoutMode mode);
