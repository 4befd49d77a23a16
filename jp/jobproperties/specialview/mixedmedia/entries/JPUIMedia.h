// The media controls of one entry: size, catalog entry, size name, and the other properties that its kind
// has. They edit a list of settings and write nothing to the jobs. A choice in one fills in the others.
#pragma once

#include "jp/jobproperties/specialview/mixedmedia/EntryTask.h"
#include "jp/jobproperties/ui/framework/UIBase_X.h"

class JPUIContainer;
class MixedMediaEditor;

class JPUIMedia : public UIBase_X
{
public:
    /// The controls join the container's list.
    JPUIMedia(MixedMediaEditor& editor, wxWindow* parent, JPUIContainer& container, const EntryTask& task);

    /// Of a property that is missing, the control stays as it is.
    void ShowSettings(const KeyValues& settings);
    /// As the controls show them; "*" leaves a property to the document.
    KeyValues GetSettings() const;
    /// Those that the user has changed since ShowSettings: all that an existing entry, or several jobs, take.
    KeyValues GetChangedSettings() const;
    /// Every control has a value that the others allow.
    bool IsComplete() const;
    void EnableUIs(bool enable);
};
