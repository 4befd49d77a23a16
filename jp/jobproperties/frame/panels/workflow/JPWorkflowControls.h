// Ties a single job to a workflow of the workflow server: the choice, the editor, and below them the login.
//
// The counterparts of jobs on that server are created, moved, updated or deleted when the window is
// confirmed, and only for what the user has chosen or edited here. Every failure is told.
#pragma once

#include "RelaypathClient.h"
#include "WorkflowFiles.h"
#include "jp/jobproperties/frame/groups/JPGroupControls.h"

#include <map>
#include <memory>
#include <optional>

class WorkflowChoice;

class JPWorkflowControls : public JPGroupControls
{
public:
    using JPGroupControls::JPGroupControls;

    void AddControls(const Strings& keys) override;
    void EnableUIs(bool enable) override;
    void UpdateUI(UIBase_X* changed, bool byUser) override;
    void GetResetKeys(Strings& keys) override;
    bool ResetJobsSettings(bool update) override;
    bool OnOKPrint() override;

private:
    enum class Action { None, Create, Move, Update, Delete };

    /// What the user has done here for one job.
    struct Changes {
        bool chosen = false;
        WorkflowFiles files;
        /// What the server was last told. The window stays open when printing fails, and is confirmed again.
        std::optional<String> sent;
    };

    void AddChoice();
    void AddSetup(const Strings& keys);
    /// The page is closed while several jobs are chosen.
    int GetJob() const;
    Changes& GetChanges() { return m_changes[GetJob()]; }
    String GetSetting(const String& key) const;
    /// What the server knows the job by.
    String GetStoredWorkflow();
    /// Null for one that the server has not listed.
    const Workflow* FindWorkflow(const String& name) const;

    /// Null after a message.
    std::unique_ptr<RelaypathClient> Connect();
    bool GetRelaypathProfiles();
    bool GetRelaypathXMLFiles(const String& name);
    void OnWorkflowChosen();
    void EditWorkflow();
    Action GetPendingAction();
    bool SendChanges(int job);
    bool UploadRelaypathXMLFiles(Action action);

    WorkflowChoice* m_pChoice = nullptr;
    wxButton* m_pRetrieveButton = nullptr;
    std::vector<Workflow> m_workflows;
    /// The server was asked for them, with success or not.
    bool m_bAsked = false;
    std::map<int, Changes> m_changes;
};
