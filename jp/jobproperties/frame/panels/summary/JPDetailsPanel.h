// The summary page: a table in place of controls, and the button that prints it.
#pragma once

#include "jp/jobproperties/frame/groups/JPGroupPanel.h"

#include <memory>

class JobsTable;
class SummaryPrinter;

class JPDetailsControls : public JPGroupControls
{
public:
    using JPGroupControls::JPGroupControls;

    JobsTable& GetTable() const { return *m_pSummaryUI; }

    void AddGroupControls() override;
    bool IsEmpty() const override { return false; }
    // Whatever has changed, the table reads what it shows from the model.
    void SetUISettings() override;
    void UpdateUIFromControl(const String&, wxWindow*) override { SetUISettings(); }

private:
    JobsTable* m_pSummaryUI = nullptr;
};

class JPDetailsPanel : public JPGroupPanel
{
public:
    JPDetailsPanel(long session, wxWindow* parent, const KeyValue& group);
    ~JPDetailsPanel() override;

    void Selected(bool selected) override;
    bool GetShowOverview() const override { return false; }
    bool IsDetailsPanel() const override { return true; }

    /// What is printed.
    wxString BuildHTML() const;

protected:
    JPGroupControlBase* CreateControlUI() override;
    void AddButtons() override;

private:
    void OnBtnPrintProperties();

    /// From the first print on: it remembers what the user has chosen in the print dialog.
    std::unique_ptr<SummaryPrinter> m_pHtmlPrinter;
};
