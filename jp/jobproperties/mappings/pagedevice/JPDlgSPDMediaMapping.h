// The dialog in which each row maps a media type and color that a document may ask for onto an entry of the
// paper catalog. It stays open, with the faulty rows in red, until all are valid. It changes no setting.
#pragma once

#include "jp/jobproperties/JPCC/QZClasses/records/CSPDDataProvider.h"
#include "jp/jobproperties/ui/framework/JPDlgContainer.h"

#include <list>

class KeyedChoice;
class MappingTable;

class JPDlgSPDMediaMapping : public JPDlgContainer
{
public:
    /// A job's settings hold no more.
    static constexpr size_t kMaxRows = 100;

    JPDlgSPDMediaMapping(long session, wxWindow* parent, const std::vector<CSPDMediaRowData>& rows);

    /// After OK.
    const std::vector<CSPDMediaRowData>& GetData() const { return m_accepted; }
    bool ValidateSettings() override;

private:
    struct Row {
        KeyedChoice* type;
        KeyedChoice* color;
        KeyedChoice* entry;
        wxSizer* place;
    };

    void ReadOptions();
    void CreateUI();
    void AddRow(const CSPDMediaRowData& data);
    void RemoveRow(const KeyedChoice* type);
    void RowsChanged();
    bool IsAcceptable(const CSPDMediaRowData& data) const;

    KeyValues m_types;
    KeyValues m_colors;
    KeyValues m_entries;
    /// The items at the end of the lists of names, which name no medium.
    Strings m_placeholders;

    MappingTable* m_pTable = nullptr;
    wxButton* m_pAdd = nullptr;
    wxSizer* m_pError = nullptr;
    std::list<Row> m_rows;
    std::vector<CSPDMediaRowData> m_accepted;
};
