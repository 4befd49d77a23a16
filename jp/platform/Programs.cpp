/*
 * Hands targets to the desktop's opener program and turns proxy settings into host and port.
 * OpenOutside turns down unfit targets, then asks the test opener if one is set, and otherwise
 * starts a child process whose end comes back through the main loop to OnOpenerEnded. Both proxy
 * queries pass what they find through HostAndPort. The test opener is the only state kept here
 * between calls, and a mutex guards it.
 */
#include "Programs.h"

#include <cstdlib>
#include <gio/gio.h>
#include <memory>
#include <mutex>
#include <vector>

namespace
{
std::mutex openerLock;
std::function<bool(const wxString&)> testOpener;  // guarded by openerLock

std::function<bool(const wxString&)> TestOpener()
{
    // The caller gets a copy and runs it after the lock is released, so an opener may itself call
    // SetOpener.
    const std::lock_guard<std::mutex> lock(openerLock);
    return testOpener;
}

bool HasProgram(const char* name)
{
    gchar* path = g_find_program_in_path(name);
    g_free(path);
    return path != nullptr;
}

/// Some openers run as long as the browser does, whose end says nothing about the page.
constexpr gint64 kOpeningTime = 30 * G_USEC_PER_SEC;

struct Opening {
    std::function<void()> failed;
    gint64 start = g_get_monotonic_time();
};

void OnOpenerEnded(GObject* opener, GAsyncResult* result, gpointer data)
{
    // Takes over the Opening that Start allocated, so it is freed on either outcome.
    const std::unique_ptr<Opening> opening(static_cast<Opening*>(data));
    const bool opened = g_subprocess_wait_check_finish(G_SUBPROCESS(opener), result, nullptr);
    // An opener that exits with an error after 2 seconds counts as a failure; one that does so
    // after 45 seconds does not.
    if (!opened && g_get_monotonic_time() < opening->start + kOpeningTime) opening->failed();
}

/// No shell takes part, so nothing in the target is read as a command.
void Start(std::vector<std::string> words, std::function<void()> failed)
{
    // These pointers borrow from words, which must outlive the spawn; the closing null ends the
    // list.
    std::vector<const char*> argv;
    for (const std::string& word : words)
        argv.push_back(word.c_str());
    argv.push_back(nullptr);
    GSubprocess* opener = g_subprocess_newv(argv.data(), G_SUBPROCESS_FLAGS_STDOUT_SILENCE, nullptr);
    if (!opener) return failed();
    g_subprocess_wait_check_async(opener, nullptr, &OnOpenerEnded, new Opening{std::move(failed)});
    g_object_unref(opener);
}

/// Scheme, login and path are dropped.
wxString HostAndPort(const std::string& proxy)
{
    // A bare host:3128 gets a scheme in front, since the parser takes only full URIs.
    const std::string uri = proxy.find("://") == std::string::npos ? "http://" + proxy : proxy;
    const guint16 defaultPort = uri.rfind("https://", 0) == 0 ? 443 : 80;
    GSocketConnectable* parsed = g_network_address_parse_uri(uri.c_str(), defaultPort, nullptr);
    if (!parsed) return {};

    GNetworkAddress* address = G_NETWORK_ADDRESS(parsed);
    wxString host = wxString::FromUTF8(g_network_address_get_hostname(address));
    // An IPv6 host comes back without its brackets; ::1 with port 8080 gives [::1]:8080.
    if (host.Contains(":")) host = "[" + host + "]";
    const wxString result = wxString::Format("%s:%d", host, g_network_address_get_port(address));
    g_object_unref(parsed);
    return result;
}
}  // namespace

void platform::OpenOutside(const wxString& target, std::function<void()> failed)
{
    // The openers would take such a text for an option.
    if (target.empty() || target[0] == '-') return failed();
    if (const auto opener = TestOpener()) return opener(target) ? void() : failed();

    const std::string text = target.utf8_string();
    if (HasProgram("xdg-open"))
        Start({"xdg-open", text}, std::move(failed));
    else
        Start({"gio", "open", text}, std::move(failed));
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
