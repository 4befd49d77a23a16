// Makes the control of each media property in a dialog for an entry. It offers only what no conflict with the
// job excludes, and the document's own setting where the entry may keep that.
#pragma once

#include "jp/jobproperties/specialview/mixedmedia/EntryTask.h"

class JPUIBase;
class JPUIComboBox;
class JPUISession;
class MixedMediaEditor;
class QZControlInfo;
class wxSizer;
class wxWindow;

class PropertyControls
{
public:
    PropertyControls(MixedMediaEditor& editor, wxWindow* parent, const EntryTask& task);

    /// An empty label stands for the keyword's own. The control shows what a new entry starts from.
    JPUIBase* Make(const String& keyword, const String& label = {}) const;
    /// For the job's own setting, with all options.
    JPUIBase* MakeForJob(const String& keyword) const;

    /// Lists go into two columns by turns; check boxes stand below them, then lengths with their units.
    static wxSizer* LayOut(const std::vector<JPUIBase*>& controls);

private:
    /// Parallel lists; the key "-1" belongs to the document's own setting.
    struct Options {
        Strings names;
        Strings keys;

        void RemoveName(const String& name);
        void RemoveKey(const String& key);
        void Remove(size_t index);
    };

    Options GetOptions(const String& keyword) const;
    void RemoveCustomSizes(Options& options, const String& keyword) const;
    void RemoveOtherThanTabs(Options& options) const;
    Strings GetSizesOfMedia() const;
    void RemoveFamiliesWithoutSize(Options& options) const;
    void NameBackCoverSide(Options& options) const;
    void NameDocumentSetting(Options& options, const String& keyword) const;
    void RemoveUnwanted(Options& options, const String& keyword) const;
    String GetLabel(const String& keyword) const;
    JPUIBase* MakeField(const String& keyword, const String& label) const;
    String GetCustomSize() const;
    JPUIComboBox* MakeList(const String& keyword, const String& label, const Options& options) const;
    void ShowInitialValue(JPUIBase& field) const;
    void SelectDefault(JPUIBase& list) const;
    bool IsForTab() const { return m_task.kind == MM_TAB; }

    MixedMediaEditor& m_editor;
    JPUISession& m_session;
    QZControlInfo& m_model;
    wxWindow* const m_parent;
    const EntryTask& m_task;
};
