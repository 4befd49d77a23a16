/* A GTK program that knows nothing of the library's toolkit and runs its own main loop. */
#include "dialog_module.h"

#include <gtk/gtk.h>

static const char* module_file;
static int ticks;
static int outcome = -1; /* stays so when the main loop ends before the work does */

static gboolean tick(gpointer data)
{
    (void)data;
    ++ticks;
    return G_SOURCE_CONTINUE;
}

static GtkWidget* open_window(const char* text)
{
    GtkWidget* window = gtk_window_new(GTK_WINDOW_TOPLEVEL);
    gtk_container_add(GTK_CONTAINER(window), gtk_entry_new());
    gtk_window_set_title(GTK_WINDOW(window), text);
    gtk_widget_show_all(window);
    return window;
}

static int use_module(void)
{
    DialogModule module;
    void* handle = load_module(module_file, &module);
    CHECK(1, handle);
    CHECK(2, module.start());

    GtkWidget* window = open_window("Host");
    for (int i = 1; i <= 2; ++i) {
        const int before = ticks;
        CHECK(3, module.show_dialog(window, 40 + i) == 40 + i);
        CHECK(4, ticks > before);
    }
    CHECK(5, module.run_program(3) == 3);
    CHECK(6, gtk_main_level() == 1);

    module.stop();
    CHECK(7, dlclose(handle) == 0);
    gtk_widget_destroy(window);
    return 0;
}

static gboolean finish(gpointer window)
{
    gtk_widget_destroy(window);
    outcome = 0;
    gtk_main_quit();
    return G_SOURCE_REMOVE;
}

static gboolean work(gpointer data)
{
    (void)data;
    outcome = use_module();
    if (outcome) {
        gtk_main_quit();
        return G_SOURCE_REMOVE;
    }
    outcome = -1;
    /* The library is closed; the host goes on with a window of its own. */
    g_timeout_add(200, finish, open_window("Host, later"));
    return G_SOURCE_REMOVE;
}

int main(int argc, char** argv)
{
    gtk_init(&argc, &argv);
    module_file = argv[1];
    g_timeout_add(10, tick, NULL);
    g_idle_add(work, NULL);
    gtk_main();
    if (outcome < 0) fprintf(stderr, "the host's main loop ended early\n");
    return outcome;
}
