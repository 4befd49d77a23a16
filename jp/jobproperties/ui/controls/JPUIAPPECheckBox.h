// The check box in a page's title bar that prefers the PDF engine. It holds for the PDF jobs among the
// selected ones, so it reads and writes the jobs one by one, and shows a third state when only some have it.
#pragma once

#include "jp/jobproperties/ui/framework/JPUIBaseControl.h"

class JPUIAPPECheckBox : public JPUIBaseControl
{
public:
    JPUIAPPECheckBox(long session, wxWindow* parent, const String& keyword);

    ControlKind GetUIType() const override { return ControlKind::CheckBox; }
    /// A wxCheckBoxState.
    void SetUISelection(long state) override;
    /// An option key.
    void SetUISelection(const wxString& key) override;
    long GetUISelection() override { return m_state; }
    void GetUISelection(wxString&) override {}
    /// It stays disabled for jobs that cannot be changed.
    void EnableUI(bool enable) override;
    /// It hides while no job is a PDF job.
    void UpdateUIFromControl() override;

protected:
    void OnCheckBox(wxCommandEvent& event) override;

private:
    /// Of the selected ones. In a hot folder any job may turn out to be one.
    std::vector<int> GetPDFJobs() const;
    long GetStateOfJobs() const;

    wxCheckBox* const m_box;
    String m_strOnKey;
    String m_strOffKey;
    /// The box has moved on by the time a click is reported.
    long m_state = 0;
};
