// "Customize Quick Access": the user moves shortcuts between the available ones and an ordered list. It ends
// with wxID_OK only when that list has changed, which is in the session's UI configuration then.
#pragma once

#include "Shortcuts.h"
#include "jp/jobproperties/ui/framework/JPDlgContainer.h"

class CNVerticalHeaderCtrl;
class wxListBox;

class JPDlgBasicView : public JPDlgContainer
{
public:
    /// All pages of the main window must be built.
    JPDlgBasicView(long session, wxWindow* parent);

    bool OnDialogClose(int code) override;

private:
    void CreateUI();
    wxButton* MakeButton(const wxString& label, std::function<void()> action);
    void InitUI(const Strings& keys);
    /// At the end of its group; a key that is not on offer goes nowhere.
    void AddAvailable(const String& key);
    void UpdateButtons();

    void AddTo();
    void RemoveFrom();
    /// Gathers the selected rows into one block, one row above the first or below the last.
    void MoveSel(bool up);
    bool Save();

    // The rows of the current list.
    /// Ascending.
    std::vector<int> GetSelection() const;
    KeyValues TakeSelection();
    /// They are selected then.
    void Insert(const KeyValues& shortcuts, int position);

    const std::vector<Shortcuts::Group> m_groups;
    /// Row for row.
    Strings m_arrCurrentKeys;
    Strings m_keysAtStart;
    CNVerticalHeaderCtrl* m_pAvailableList = nullptr;
    wxListBox* m_pCurrentList = nullptr;
    wxButton* m_pAdd = nullptr;
    wxButton* m_pRemove = nullptr;
    wxButton* m_pMoveUp = nullptr;
    wxButton* m_pMoveDown = nullptr;
};
