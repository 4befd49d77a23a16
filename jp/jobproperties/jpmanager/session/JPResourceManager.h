// The files of one session, and the ids of its windows.
//
// Window positions and presets lie in a folder that the next session of the same name finds again. The files
// of jobs lie in a private folder and go with the session. A folder that cannot be made is not reported: the
// caller's file operations fail.
#pragma once

#include "jp/core/String.h"

#include <wx/arrstr.h>

class JPResourceManager
{
public:
    /// Windows that are built once, and those that come and go.
    enum IdSource { kPopupIds = 1, kWindowIds = 2 };

    /// `name` may be any text; it stands for one folder directly in `dataFolder`.
    JPResourceManager(const wxString& dataFolder, const wxString& name);
    ~JPResourceManager();
    JPResourceManager(const JPResourceManager&) = delete;
    JPResourceManager& operator=(const JPResourceManager&) = delete;

    /// From 10000 or, for pop-ups, 30000. Each source starts again where the toolkit's ids end.
    int GetNewId();
    /// `reset` starts the source that was in force again.
    void SetIdSource(IdSource source, bool reset);

    wxString GetUIConfigFileName() const;
    wxString GetSPDFileName() const;
    // These make the folder of presets.
    wxString GetPresetPath() const;
    wxString GetPresetsFileName() const;
    wxString GetTabPresetsFileName() const;

    /// Makes the folder of a job, whatever text its id is; empty when there is no private folder.
    wxString GetJobTempPath(const wxString& jobId);
    /// Appends the full paths of all files in it and below it.
    void GetJobFileNames(const wxString& jobId, wxArrayString& names) const;

private:
    int& GetCounter() { return m_iIdSource == kPopupIds ? m_iNextPopupId : m_iNextId; }

    IdSource m_iIdSource = kWindowIds;
    int m_iNextId;
    int m_iNextPopupId;
    wxString m_strTempPath;
    /// Empty until a job needs it.
    wxString m_jobsFolder;
};
