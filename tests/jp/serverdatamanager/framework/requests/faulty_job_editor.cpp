// A job-editor plug-in that fails in every way it can.
#include "jp/serverdatamanager/framework/link/JobEditorPlugin.h"

#include <stdexcept>

namespace
{
using namespace job_editor;
using std::shared_ptr;

// The key list gets one entry and the second list none, so the two differ in length. Asking for
// attributes throws.
struct Templates : ITemplates {
    void List(Texts& keys, Texts&) override { keys.push_back("without a name"); }
    void Attributes(const std::string&, std::map<std::string, std::string>&) override
    {
        throw std::runtime_error("no");
    }
};

struct Editor : IJobEditor {
    shared_ptr<IServer> Connect(const std::string& user, const std::string&, const std::string&) override
    {
        // Just the user "refused" gets no server, so the later requests can be reached with
        // others.
        return user == "refused" ? nullptr : std::make_shared<IServer>();
    }
    // The method hides the struct of the same name here, so the struct needs the leading colons.
    shared_ptr<ITemplates> Templates(shared_ptr<IServer>) override { return std::make_shared<::Templates>(); }
    shared_ptr<IApply> Apply(shared_ptr<IServer>) override { return nullptr; }
    shared_ptr<IJobs> Jobs(shared_ptr<IServer>) override { return nullptr; }
    shared_ptr<IFilter> Filter(shared_ptr<IServer>) override { return nullptr; }
} editor;
}  // namespace

void* GetLogContext(const char*, int)
{
    return &editor;
}

IJobEditor* GetVexonPlugin_1(void*)
{
    return &editor;
}
