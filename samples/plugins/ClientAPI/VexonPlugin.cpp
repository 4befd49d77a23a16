// A stand-in for the job-editor plug-in: it knows two templates, and applying one only writes to the log.
#include "jp/serverdatamanager/framework/link/JobEditorPlugin.h"
#include "samples/plugins/StandInLog.h"

namespace
{
using namespace job_editor;
using std::shared_ptr;

struct Template {
    const char* key;
    const char* name;
    std::map<std::string, std::string> settings;
};

const Template kTemplates[] = {
    {"booklet", "Booklet", {{"QZRIPBooklet", "TwoUp"}, {"QZStapler", "Center"}, {"PageSize", "A4"}}},
    {"twoside", "Two-sided", {{"QZDuplex", "TopTop"}, {"PageSize", "A4"}}},
};

std::string Joined(const Texts& jobs)
{
    std::string joined;
    for (const std::string& job : jobs)
        joined += (joined.empty() ? "" : ",") + job;
    return joined;
}

struct Services : ITemplates, IApply, IJobs, IFilter {
    void List(Texts& keys, Texts& values) override
    {
        LogCall("List");
        for (const Template& known : kTemplates) {
            keys.push_back(known.key);
            values.push_back(known.name);
        }
    }

    void Attributes(const std::string& name, std::map<std::string, std::string>& out) override
    {
        LogCall("Attributes", name);
        for (const Template& known : kTemplates)
            if (name == known.key || name == known.name) out = known.settings;
    }

    void Apply0(const Texts& jobs, int value, bool flag) override
    {
        LogCall("Apply0", Joined(jobs), value, flag);
    }
    void Apply1(const Texts& jobs, int value, bool flag) override
    {
        LogCall("Apply1", Joined(jobs), value, flag);
    }

    int Type(const std::string& job) override
    {
        LogCall("Type", job);
        return 0;
    }

    void Filtered(const Texts& jobs, Texts& keys, Texts& values) override
    {
        LogCall("Filtered", Joined(jobs));
        keys.push_back(kTemplates[0].key);
        values.push_back(kTemplates[0].name);
    }
};

struct JobEditor : IJobEditor {
    shared_ptr<IServer> Connect(const std::string& user, const std::string&,
                                const std::string& server) override
    {
        LogCall("Connect", user, server);
        return std::make_shared<IServer>();
    }

    shared_ptr<ITemplates> Templates(shared_ptr<IServer>) override { return Open("Templates"); }
    shared_ptr<IApply> Apply(shared_ptr<IServer>) override { return Open("Apply"); }
    shared_ptr<IJobs> Jobs(shared_ptr<IServer>) override { return Open("Jobs"); }
    shared_ptr<IFilter> Filter(shared_ptr<IServer>) override { return Open("Filter"); }

    static shared_ptr<Services> Open(const char* entry)
    {
        LogCall(entry);
        return std::make_shared<Services>();
    }
};

JobEditor editor;
}  // namespace

void* GetLogContext(const char* path, int level)
{
    LogCall("GetLogContext", path, level);
    return &editor;
}

IJobEditor* GetVexonPlugin_1(void* context)
{
    LogCall("GetVexonPlugin_1");
    return static_cast<JobEditor*>(context);
}
