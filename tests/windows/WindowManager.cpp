/*
 * Runs openbox as a child process for the lifetime of the object: the constructor waits until the
 * screen names it as its window manager, and the destructor ends it.
 */
#include "WindowManager.h"

#include "WindowTest.h"

#include <csignal>
#include <sys/wait.h>

#include <wx/toplevel.h>

// After the toolkit and the test framework, whose names its macros would replace.
#include <gdk/gdkx.h>
#include <gtk/gtk.h>

ui_test::WindowManager::WindowManager()
{
    char program[] = "openbox";
    char* command[] = {program, nullptr};
    // Without DO_NOT_REAP_CHILD, the process could not be awaited by waitpid later.
    const auto flags = GSpawnFlags(G_SPAWN_SEARCH_PATH | G_SPAWN_DO_NOT_REAP_CHILD |
                                   G_SPAWN_STDOUT_TO_DEV_NULL | G_SPAWN_STDERR_TO_DEV_NULL);
    EXPECT_TRUE(g_spawn_async(nullptr, command, nullptr, flags, nullptr, nullptr, &m_process, nullptr));
    EXPECT_TRUE(WaitFor([] {
        return gdk_x11_screen_get_window_manager_name(gdk_screen_get_default()) == std::string("Openbox");
    }));
}

ui_test::WindowManager::~WindowManager()
{
    // 0 means that no process was started; kill would take it for the test's own process group.
    if (m_process <= 0) return;
    kill(m_process, SIGTERM);
    waitpid(m_process, nullptr, 0);
}

wxPoint ui_test::WindowManager::GetFramePosition(const wxTopLevelWindow& window) const
{
    GdkRectangle frame;
    gdk_window_get_frame_extents(gtk_widget_get_window(window.GetHandle()), &frame);
    return {frame.x, frame.y};
}
