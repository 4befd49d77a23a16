// The feature model of a print server's device, with all that the server tells, and the server's jobs in it.
#pragma once

#include "PrintServer.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"

#include <memory>

class ServerModel
{
public:
    explicit ServerModel(const std::string& address, int device = 0, CTRL_SCOPE scope = SCOPE_APPLICATION,
                         const std::string& locale = "en");

    /// Starts a session with these jobs of the server, all selected.
    void OpenJobs(const std::vector<std::string>& ids);
    /// Writes what the user changed.
    void SaveJobs();
    /// As the server stores it.
    KeyValues GetJob(int job, bool changedOnly);

    /// What the window does when an entry of the catalog is picked; the size only for a family.
    int PickMedium(const String& id, const String& sizeName = {});

    std::string GetSetting(const String& keyword) const;

    PrintServer server;
    std::unique_ptr<QZControlInfo> model;
    /// For a job that lacks the setting.
    KeyValues defaults;

private:
    void LoadDescription();
    void SetServerValues();
    void SetColour();
    void SetSizeCatalog();
    void SetPaperCatalog();
    void SetDefaults(const KeyValues& ofColour);
    void SetDynamicOptions(const std::map<String, KeyValues>& options);
    void AddMedium(int job, KeyValues& settings) const;
    void LoadJob(int job, KeyValues attributes);
    void SplitJob(const KeyValues& attributes, KeyValues& settings, KeyValues& mixedMedia) const;

    std::vector<std::string> m_ids;
};
