// A window that shows the mixed media of the selected jobs. While it lives, the editor tells it of changes,
// whoever has made them.
#pragma once

#include <vector>

class MixedMediaEditor;

class MixedMediaView
{
public:
    /// Entries, chapters or what they share have changed: everything is read again from the model.
    virtual void ShowMixedMedia() = 0;
    /// The user shall find these entries selected, the first one in sight.
    virtual void SelectEntries(const std::vector<int>& /*entries*/) {}

protected:
    explicit MixedMediaView(MixedMediaEditor& editor);
    ~MixedMediaView();
    MixedMediaView(const MixedMediaView&) = delete;
    MixedMediaView& operator=(const MixedMediaView&) = delete;

private:
    friend class MixedMediaEditor;

    /// Null once the editor has gone.
    MixedMediaEditor* m_editor;
};
