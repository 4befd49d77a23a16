// "Manage Local Presets": lists the user's presets with what each holds, and deletes, renames, imports and
// exports them. It changes the store at once; the caller writes the file afterwards.
#pragma once

#include "LocalPresets.h"
#include "PresetSummary.h"
#include "jp/jobproperties/ui/framework/UIDlgContainer.h"

class CNBitmapExpandButton;
class CNListBox;
class CNText;
class wxButton;

class JPDlgPresets : public UIDlgContainer
{
public:
    using Describe = std::function<PresetSummary::Lines(const String& name)>;

    /// `current` is the preset in use, or empty.
    JPDlgPresets(const JPUISession& session, wxWindow* parent, LocalPresets& presets, const String& current,
                 Describe describe);

    bool IsModified() const { return m_bModified; }
    /// What the preset in use is called now; empty when it was deleted or replaced.
    const String& GetCurrentName() const { return m_strCurrent; }

    // What Export All and Import All do with the file that the user has chosen. A failure is told.
    void ExportPresets(String path);
    void ImportPresets(const String& path);

private:
    wxSizer* CreateList();
    wxSizer* CreateButtons();
    wxSizer* CreateDetailsTitle();

    /// Selects the preset of that name, else the one nearest to that position.
    void InitPresets(const String& select, int position = 0);
    String GetSelectedName() const;
    void ShowSelection();
    void ShowDetails(bool show);

    void DeletePreset();
    void RenamePreset();
    /// Empty when the user cancels.
    String ChooseFile(const wxString& title, long style);
    void ForgetIfCurrent(const String& name);

    const JPUISession& m_session;
    LocalPresets& m_presets;
    const Describe m_describe;
    String m_strCurrent;
    bool m_bModified = false;

    CNListBox* m_pList = nullptr;
    /// Those that need a preset.
    std::vector<wxButton*> m_presetButtons;
    wxButton* m_pClose = nullptr;
    CNBitmapExpandButton* m_pDetailsToggle = nullptr;
    CNText* m_pDetails = nullptr;
};
