// Makes the dialogs that the editor opens. They are ready to be shown: ShowModal answers wxID_OK when the
// user has confirmed.
#pragma once

#include "EntryTask.h"

#include <memory>

class JPDlgContainer;
class MixedMediaEditor;
class wxWindow;

/// Null for a kind that has no dialog.
std::unique_ptr<JPDlgContainer> MakeEntryDialog(MixedMediaEditor& editor, wxWindow* parent,
                                                const EntryTask& task);
/// "Media": the job's own medium.
std::unique_ptr<JPDlgContainer> MakeGlobalMediaDialog(MixedMediaEditor& editor, wxWindow* parent);
/// "Media Exceptions": the list of page ranges.
std::unique_ptr<JPDlgContainer> MakeExceptionsDialog(MixedMediaEditor& editor, wxWindow* parent);
