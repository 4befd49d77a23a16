// The "Job View" below the settings of a driver: a header that folds, and two panels side by side. For one
// job they show its page and its mixed-media pages; for several, their names and their settings in columns.
// It changes no setting. Whether it is open is kept in the session's configuration.
#pragma once

#include "JPJobMediaView.h"

#include <wx/panel.h>

class JPJobOverviewPanelHeader;
class JPUIContainer;
class JPUIJobViewPanel1;
class JPUIJobViewPanel2;

class JPUIJobOverview : public wxPanel
{
public:
    JPUIJobOverview(long session, wxWindow* parent);

    /// Takes the selected jobs and all their settings anew.
    void UpdateJobs();
    /// The group that the main window shows now, or null, and its name.
    void SetCurrentGroupUI(JPUIContainer* group, const String& title);
    /// An empty keyword stands for all, that of mixed media for its entries.
    void UpdateJobOverviewSetting(const String& key, const String& value);

private:
    void ShowPageArea(bool show);

    JPUISession& m_session;
    JPJobMediaView m_mediaView;
    JPJobOverviewPanelHeader* const m_pHeader;
    JPUIJobViewPanel1* const m_pNames;
    JPUIJobViewPanel2* const m_pValues;
};
