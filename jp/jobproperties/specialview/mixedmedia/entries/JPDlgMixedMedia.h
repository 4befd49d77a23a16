// The base of the dialogs that edit an entry of mixed media. Its controls edit a list; only SaveSettings
// writes. The title, the media group and the buttons look alike in all of them.
//
// A derived dialog's constructor makes its controls from top to bottom, with AddMedia among them, calls
// SetContents, shows what is edited (JPUIMedia::ShowSettings), and ends with Start.
#pragma once

#include "BookPaperRules.h"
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

    // JPDlgContainer.
    bool OnUIEvents(int id) override;
    bool OnDialogClose(int code) override;
    int GetUIGroupNum(JPUIBase* control) override;
    int DisplayStringToOptionKey(const String& keyword, const String& display, String& key) override;
    int OptionKeyToDisplayString(const String& keyword, const String& key, String& display) override;
    void PopulateFamilyPaperCatalog(const String& family, const String& member, JPUIBase* control) override;

    // MediaRules.
    bool AllowsCatalogRow(const wxWindow& control, int row) override;
    bool AllowsCustomSize(const wxWindow& control, const String& size) override;

protected:
    /// The controls for an entry of that kind, at the end of the sizer. A cover dialog has two such groups.
    JPUIMedia& AddMedia(wxSizer& sizer, enumMMSettingType kind, bool bothCovers = false);
    /// "Define Media for Page(s): 3-5" on a band above the rest.
    void AddTitle(wxSizer& sizer, const wxString& text, const wxString& range = {});
    /// OK reads `apply` and leaves the dialog open, for the next entry; Cancel reads "Close".
    void StayOpen(const wxString& apply);
    /// Enables what depends on the first values, and gives the dialog its size and place.
    void Start();

    /// The user has changed a control. What its media group does has been done.
    virtual void OnChange(JPUIBase& /*control*/) {}
    /// What the media group goes together with, beside its own controls.
    virtual KeyValues GetSettingsBeside(const JPUIMedia& /*media*/) const { return {}; }
    /// After each change, and once in Start: the keywords whose values are missing or don't go together. With
    /// any, the dialog can't be confirmed.
    virtual Strings GetOpenKeys() const;
    bool IsComplete() const { return GetOpenKeys().empty(); }
    /// OK was pressed. False, after a message, keeps the dialog open.
    virtual bool SaveSettings() { return true; }
    /// At every close.
    virtual void SaveLocation(const wxPoint& /*position*/) {}

    /// Brings grays and OK in step with the controls.
    void UpdateState();
    JPUIMedia* FindMedia(const UIBase_X* control) const;
    /// The index of the edited entry, which may have moved since the dialog was opened; -1 for a new one.
    int GetEditIndex() const;

    MixedMediaEditor& m_editor;
    const EntryTask m_task;

private:
    void EnableConfirm();
    bool Confirm();

    const BookPaperRules m_bookRules;
    std::vector<JPUIMedia*> m_media;
    int m_mediaId = -1;
    bool m_staysOpen = false;
    bool m_written = false;
};
