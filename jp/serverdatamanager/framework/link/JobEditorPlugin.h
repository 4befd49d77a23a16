// The binary interface of the job-editor plug-in, "libVexonPlugin.so". Library and plug-in share this header
// and one compiler ABI. The order of the virtual functions is part of the interface. Texts are UTF-8.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace job_editor
{
using Texts = std::vector<std::string>;

struct IServer {
    virtual ~IServer() = default;
};

struct ITemplates {
    virtual void List(Texts& keys, Texts& values) = 0;
    virtual void Attributes(const std::string& name, std::map<std::string, std::string>& out) = 0;
    virtual ~ITemplates() = default;
};

struct IApply {
    virtual void Apply0(const Texts& jobs, int value, bool pressQueue) = 0;
    virtual void Reserved() {}
    virtual void Apply1(const Texts& jobs, int value, bool pressQueue) = 0;
    virtual ~IApply() = default;
};

struct IJobs {
    virtual int Type(const std::string& job) = 0;
    virtual ~IJobs() = default;
};

struct IFilter {
    virtual void Filtered(const Texts& jobs, Texts& keys, Texts& values) = 0;
    virtual ~IFilter() = default;
};

/// Each function answers null when it fails.
struct IJobEditor {
    virtual std::shared_ptr<IServer> Connect(const std::string& user, const std::string& password,
                                             const std::string& server) = 0;
    virtual void Reserved1() {}
    virtual void Reserved2() {}
    virtual void Reserved3() {}
    virtual std::shared_ptr<ITemplates> Templates(std::shared_ptr<IServer> server) = 0;
    virtual std::shared_ptr<IApply> Apply(std::shared_ptr<IServer> server) = 0;
    virtual std::shared_ptr<IJobs> Jobs(std::shared_ptr<IServer> server) = 0;
    virtual std::shared_ptr<IFilter> Filter(std::shared_ptr<IServer> server) = 0;
    virtual ~IJobEditor() = default;
};
}  // namespace job_editor

extern "C" {
/// Null on failure.
[[gnu::visibility("default")]] void* GetLogContext(const char* path, int level);
/// The object stays the plug-in's.
[[gnu::visibility("default")]] job_editor::IJobEditor* GetVexonPlugin_1(void* context);
}
