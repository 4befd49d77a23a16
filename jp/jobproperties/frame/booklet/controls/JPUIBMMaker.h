// The booklet type as the user chooses it: the kind of the booklet and the edge of its binding, which are one
// setting.
#pragma once

#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"
#include "jp/jobproperties/ui/framework/JPUIBaseControl.h"

class CNComboBoxBase;

class JPUIBMMaker : public JPUIBaseControl
{
public:
    JPUIBMMaker(long session, wxWindow* parent, int flags);

    ControlKind GetUIType() const override { return ControlKind::BookletMaker; }
    void EnableUI(bool enable) override;
    bool SetUISetting(const wxString& option) override;
    bool GetUISetting(wxString& option) override;
    using JPUIBaseControl::GetUISelection;
    using JPUIBaseControl::SetUISelection;
    /// "Saddle, Left Binding"
    void GetUISelection(wxString& name) override;

private:
    void ShowEdges(BookletKind kind, std::optional<BindingEdge> edge);
    void EnableEdges();

    const OfferedBooklets m_offers;
    const std::vector<BookletKind> m_kinds;
    /// Of the kind that is shown.
    std::vector<BindingEdge> m_edges;
    CNComboBoxBase* m_pTypeChoice = nullptr;
    CNComboBoxBase* m_pBindingChoice = nullptr;
};
