// The base of the dialogs that edit an entry of mixed media. Its controls edit a list; only SaveSettings
// writes. The title, the media group and the buttons look alike in all of them.
//
// A derived dialog's constructor makes its controls from top to bottom, with AddMedia among them, and ends
// with Start.
#pragma once

#include "jp/jobproperties/specialview/mixedmedia/EntryTask.h"
#include "jp/jobproperties/ui/controls/media/MediaRules.h"
#include "jp/jobproperties/ui/framework/JPDlgContainer.h"

class JPUIMedia;
class MixedMediaEditor;

class JPDlgMixedMedia : public JPDlgContainer, public MediaRules
{
public:
    /// `position` is where the user left such a dialog.
    JPDlgMixedMedia(MixedMediaEditor& editor, wxWindow* parent, const EntryTask& task, const String& title,
                    const wxPoint& position);

protected:
    /// The controls for an entry of that kind, at the end of the sizer. A cover dialog has two such groups.
    JPUIMedia& AddMedia(wxSizer& sizer, enumMMSettingType kind);
    /// Shows the first values, enables what depends on them, and gives the dialog its size and place.
    void Start();

    /// After each change, and once in Start: whether the dialog can be confirmed.
    virtual bool IsComplete() const;
    /// OK was pressed. False, after a message, keeps the dialog open.
    virtual bool SaveSettings() { return true; }
    /// At every close.
    virtual void SaveLocation(const wxPoint& /*position*/) {}

    MixedMediaEditor& m_editor;
    const EntryTask m_task;
};
