#include "Programs.h"

#include <cstdlib>
#include <gio/gio.h>
#include <mutex>

namespace
{
std::mutex openerLock;
std::function<bool(const wxString&)> testOpener;  // guarded by openerLock

std::function<bool(const wxString&)> TestOpener()
{
    const std::lock_guard<std::mutex> lock(openerLock);
    return testOpener;
}

bool HasProgram(const char* name)
{
    gchar* path = g_find_program_in_path(name);
    g_free(path);
    return path != nullptr;
}

/// No shell takes part, so nothing in the target is read as a command; GLib reaps the child.
bool Spawn(std::vector<std::string> words)
{
    std::vector<char*> argv;
    for (std::string& word : words)
        argv.push_back(word.data());
    argv.push_back(nullptr);
    const auto flags = static_cast<GSpawnFlags>(G_SPAWN_SEARCH_PATH | G_SPAWN_STDOUT_TO_DEV_NULL);
    return g_spawn_async(nullptr, argv.data(), nullptr, flags, nullptr, nullptr, nullptr, nullptr);
}

/// Scheme, login and path are dropped.
wxString HostAndPort(const std::string& proxy)
{
    const std::string uri = proxy.find("://") == std::string::npos ? "http://" + proxy : proxy;
    const guint16 defaultPort = uri.rfind("https://", 0) == 0 ? 443 : 80;
    GSocketConnectable* parsed = g_network_address_parse_uri(uri.c_str(), defaultPort, nullptr);
    if (!parsed) return {};

    GNetworkAddress* address = G_NETWORK_ADDRESS(parsed);
    wxString host = wxString::FromUTF8(g_network_address_get_hostname(address));
    if (host.Contains(":")) host = "[" + host + "]";
    const wxString result = wxString::Format("%s:%d", host, g_network_address_get_port(address));
    g_object_unref(parsed);
    return result;
}
}  // namespace

bool platform::OpenOutside(const wxString& target)
{
    // The openers would take such a text for an option.
    if (target.empty() || target[0] == '-') return false;
    if (const auto opener = TestOpener()) return opener(target);

    const std::string text = target.utf8_string();
    return HasProgram("xdg-open") ? Spawn({"xdg-open", text}) : Spawn({"gio", "open", text});
}

void platform::SetOpener(std::function<bool(const wxString&)> opener)
{
    const std::lock_guard<std::mutex> lock(openerLock);
    testOpener = std::move(opener);
}

wxString platform::SystemProxy(const char* scheme)
{
    const std::string name = scheme;
    if (name != "http" && name != "https") return {};
    const char* proxy = std::getenv((name + "_proxy").c_str());
    return proxy && *proxy ? HostAndPort(proxy) : wxString();
}

wxString platform::AutomaticProxy(const char* url)
{
    gchar** proxies = g_proxy_resolver_lookup(g_proxy_resolver_get_default(), url, nullptr, nullptr);
    const std::string first = proxies && *proxies ? *proxies : "";
    g_strfreev(proxies);
    return first.rfind("http://", 0) == 0 || first.rfind("https://", 0) == 0 ? HostAndPort(first)
                                                                             : wxString();
}

bool platform::NetworkAvailable()
{
    return g_network_monitor_get_network_available(g_network_monitor_get_default());
}
