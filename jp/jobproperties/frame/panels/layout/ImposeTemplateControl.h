// The imposition template of the selected job, and the button for the editor. Templates, chooser and editor
// are those of the imposition plug-in, which works on one job at a time.
#pragma once

#include "jp/jobproperties/jpmanager/rules/JobSnapshot.h"
#include "jp/jobproperties/jpmanager/rules/TurnedSetting.h"
#include "jp/jobproperties/ui/controls/lists/JPUIComboPopup.h"
#include "jp/jobproperties/ui/framework/BoundToPage.h"

#include <map>
#include <vyxjp/impose.h>

/// For "Inch", "MM" or "Point".
IMPOSE_UNIT GetImposeUnitFromJPUnit(const wxString& unit);

class ImposeTemplateControl : public JPUIComboPopup, public BoundToPage
{
public:
    ImposeTemplateControl(long session, wxWindow* parent);

    /// Exactly one job is selected, and it is of a kind that can be imposed.
    bool CanImpose() const;
    /// Some selected job is imposed or names a template.
    bool IsImposed() const;
    /// It is changing the imposition; the jobs are being shown again meanwhile.
    bool IsBusy() const { return m_bBusy; }

    /// As the job was imposed last.
    void BeginImposition();
    void EndImposition();
    /// The selected jobs get back the imposition that they came with.
    void RestoreImposition();
    /// BeginImposition starts with the default template again.
    void ForgetImpositions();
    /// The plug-in is asked again when the list is next shown.
    void RefreshImposeTemplates();

    bool SetUIFromControl() override;
    bool OptionKeyToDisplayString(const String& key, String& display) override;
    void ResetItems(bool) override {}

private:
    static constexpr int kNoJob = -1;

    struct Imposition {
        String templateKey;
        KeyValues settings;
        /// The job with it, and without.
        JobSnapshot with, without;
        /// What he was turning with it.
        TurnedSetting turned;
        /// As the plug-in would write it, if it comes from the editor.
        KeyValues layout = {};
    };

    /// kNoJob unless exactly one is selected.
    int GetJob() const;
    IMPOSE_UNIT GetUnit() const;
    /// The setting, with the option that an empty one stands for.
    String GetTemplate();
    void FetchTemplates();

    void OnShowDropDown(wxCommandEvent& event) override;
    void OnButton(wxCommandEvent& event) override;
    void OnChooserClosed(const wxCommandEvent& event);
    void EditTemplate();
    bool ConfirmLossOfCustomImposition();
    void Apply(const String& key);
    /// Whole, as long as nothing else has changed.
    bool BringBack(const Imposition& former);
    void TellWindow();

    /// (path, name), in the order of the entries.
    KeyValues m_templates;
    /// Whose list that is.
    int m_nTemplateJob = kNoJob;
    /// What BeginImposition brings back, by job.
    std::map<int, Imposition> m_ended;
    /// What he has made in the editor, and may choose again; some of it no template can bring back.
    std::map<int, Imposition> m_edited;
    /// The chooser may write it as long as it is open.
    int m_nChooserSelection = 0;
    bool m_bBusy = false;
};
