// The dialog that says how many pages a record has, which of them carry a variable page, and which page of
// the chosen master each is printed on. It changes no setting.
#pragma once

#include "RecordLayout.h"
#include "jp/jobproperties/jpmanager/server/PageCounter.h"
#include "jp/jobproperties/ui/framework/JPDlgContainer.h"

class KeyedChoice;
class MappingTable;

class EnhancedTesselDialog : public JPDlgContainer
{
public:
    /// The mapping comes and goes in the form of a job's settings.
    EnhancedTesselDialog(long session, wxWindow* parent, const KeyValues& mapping);

    KeyValues GetData() const;
    /// Counts that were changed without "Continue" make new rows, which the user gets to see first.
    bool ValidateSettings() override;

private:
    /// The widgets of a position stay where they are; a move only changes what they show.
    struct Row {
        wxStaticText* variable;
        wxWindow* up;
        wxWindow* down;
        KeyedChoice* master;
    };

    void CreateUI();
    /// Until then there are no rows, and nothing can be accepted.
    void TakeMasterPages(long pages);
    void EnableEditing(bool enable);
    wxString GetHeaderText();
    wxSizer* CreateCounts();
    CNSpinCtrl* AddCount(wxSizer& grid, const wxString& label);
    wxButton* CreateButton(const wxString& label, std::function<void()> action);

    void ShowLayout(const RecordLayout& layout);
    void AddRow(int position);
    wxWindow* CreateMoveButton(int position, int step);
    void ShowVariablePage(int position);
    void Move(int position, int step);

    bool ValidateRecordValues();
    void ShowRowsForCounts();
    void Tell(const wxString& text);

    const KeyValues m_mapping;
    const String m_strMasterKey;
    const String m_strMasterJob;
    /// (number, text) of the master's pages; one at least, once the server has counted them.
    KeyValues m_masterPages;
    RecordLayout m_layout{1, 1, 1};

    wxWindow* m_pHeader = nullptr;
    CNSpinCtrl* m_pVariablePages = nullptr;
    CNSpinCtrl* m_pTotalPages = nullptr;
    wxWindow* m_pContinue = nullptr;
    wxWindow* m_pDefault = nullptr;
    MappingTable* m_pTable = nullptr;
    std::vector<Row> m_rows;
    std::optional<PageCounter> m_pageCounter;
};
