// The media controls of one entry: size, catalog entry, size name, and the other properties that its kind
// has. They edit a list of settings and write nothing to the jobs. A choice in one fills in the others.
#pragma once

#include "jp/jobproperties/specialview/mixedmedia/EntryTask.h"
#include "jp/jobproperties/ui/framework/UIBase_X.h"

class JPDlgContainer;
class JPUIBase;
class JPUIComboBox;
class JPUIContainer;
class JPUIPageSize;
class JPUISizeName;
class JPUISortPC;
class MixedMediaEditor;

class JPUIMedia : public UIBase_X
{
public:
    /// The controls join the container's list. The parent lies in a JPDlgContainer. With `bothCovers` one
    /// medium serves both covers, each of which has a print side.
    JPUIMedia(MixedMediaEditor& editor, wxWindow* parent, JPUIContainer& container, const EntryTask& task,
              bool bothCovers = false);

    /// Of a property that is missing, the control stays as it is. From now on it counts as unchanged.
    void ShowSettings(const KeyValues& settings);
    /// What the controls show now is the entry's own, and counts as unchanged.
    void TakeShownAsUnchanged() { ShowSettings({}); }
    /// As ShowSettings, but as if the user had chosen them.
    void ChooseSettings(const KeyValues& settings);
    /// As the controls show them; "*" leaves a property to the document.
    KeyValues GetSettings() const;
    /// Those that the user has changed since ShowSettings: all that an existing entry, or several jobs, take.
    KeyValues GetChangedSettings() const;
    /// Every control has a value that the others allow.
    bool IsComplete() const { return GetOpenKeys().empty(); }
    /// The keywords of those that have none.
    Strings GetOpenKeys() const;
    /// Shows which these are.
    void MarkOpen() const;
    void EnableUIs(bool enable);

    bool HasControl(const UIBase_X* control) const;
    /// The n-th control of the keyword, or null.
    JPUIBase* Find(const String& keyword, int n = 0) const;
    /// The user has changed the control; what depends on it follows.
    void Follow(JPUIBase& changed);
    /// Without print only what a blank sheet has can be chosen; the rest goes back to its first option.
    void SetPrinted(bool printed);
    /// A spread decides by itself on which sides of the cover it lies.
    void ShowPrintSides(bool shown);
    /// Grays the options that don't go together with the other controls and with `more`.
    void MarkClashes(const KeyValues& more = {});
    /// Shows what the other group shows. Print sides change over.
    void CopyFrom(JPUIMedia& other);

    /// The properties are no longer those of the catalog entry.
    void DropMedium(const JPUIBase* changed = nullptr);

    // ---- For the dialog: the rest of what a medium of the catalog brings along.
    void ShowFamilyMember(const String& family, const String& member);
    /// A medium may fix its properties.
    void EnableRelatedControls();

private:
    void CreateControls(const EntryTask& task, bool bothCovers);
    bool IsCoverTrayOffered() const;
    Strings OrderProperties(const EntryTask& task, bool bothCovers) const;

    bool IsOpen(JPUIBase& control) const;
    KeyValue GetSetting(JPUIBase& control) const;
    String GetMedium() const;
    bool NamesMedium() const;
    /// By its lengths when it is custom.
    String GetPageSize(bool& custom) const;
    /// Lists the media of the size that is chosen, and this one.
    void SortCatalog(const String& medium);
    void ListSizeNames(const String& family, bool ofPageSize);
    void TakeSizeName();
    bool MediumHas(JPUIBase& control) const;
    bool Turn(JPUIBase& changed);
    void FollowCatalog();
    void FollowProperty(JPUIBase& changed);
    void EnableByModel();
    void DisableForImposition();
    void EnableTabImage(bool byUser);
    void SwapSides(JPUIComboBox& side) const;

    MixedMediaEditor& m_editor;
    JPDlgContainer& m_dialog;
    JPUIContainer& m_container;
    const enumMMSettingType m_kind;
    std::vector<JPUIBase*> m_controls;
    JPUIPageSize* m_size = nullptr;
    JPUISortPC* m_catalog = nullptr;
    JPUISizeName* m_sizeName = nullptr;
    /// The one whose sizes are listed.
    String m_family;
    bool m_isPrinted = true;
    KeyValues m_shown;
    /// The control that the user turns, what was there before its first value, and after the last act.
    const JPUIBase* m_turned = nullptr;
    KeyValues m_start;
    KeyValues m_last;
};
