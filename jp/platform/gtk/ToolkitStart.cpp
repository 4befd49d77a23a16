#include "ToolkitStart.h"

#include <cstdio>
#include <gtk/gtk.h>
#include <string_view>
#include <utility>

#include <wx/app.h>
#include <wx/init.h>
#include <wx/scopeguard.h>

namespace
{
ssize_t PassOnAllButTheWarning(void* stream, const char* text, size_t length)
{
    if (std::string_view(text, length).find("gtk_disable_setlocale") == std::string_view::npos)
        std::fwrite(text, 1, length, static_cast<FILE*>(stream));
    return static_cast<ssize_t>(length);
}
}  // namespace

bool platform::InitializeToolkit()
{
    // A desktop without an accessibility bus is nothing to complain of in the host's name.
    const guint silence = g_log_set_handler(
        "dbind", G_LOG_LEVEL_WARNING, [](const char*, GLogLevelFlags, const char*, void*) {}, nullptr);
    wxON_BLOCK_EXIT2(g_log_remove_handler, "dbind", silence);

    // At its first start the toolkit asks GTK to leave the locale alone, and a GTK that the host has started
    // warns that this comes too late. No log handler sees that warning, and the log's writer is the host's to
    // set.
    static bool asked = false;
    if (wxTheApp || std::exchange(asked, true) || !gdk_display_get_default()) return wxInitialize();

    // Never closed: another thread of the host may be writing to it.
    static FILE* const filter =
        fopencookie(stderr, "w", {nullptr, &PassOnAllButTheWarning, nullptr, nullptr});
    if (!filter) return wxInitialize();
    std::setvbuf(filter, nullptr, _IONBF, 0);
    FILE* const real = std::exchange(stderr, filter);
    wxON_BLOCK_EXIT_SET(stderr, real);
    return wxInitialize();
}
