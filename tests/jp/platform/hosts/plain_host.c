/* A program without any window. With a second argument it expects that there is no display. */
#include "dialog_module.h"

#include <signal.h>

int main(int argc, char** argv)
{
    DialogModule module;
    void* handle = load_module(argv[1], &module);
    CHECK(1, handle);

    for (int i = 1; i <= 2; ++i) {
        if (argc > 2) {
            CHECK(2, !module.start());
            CHECK(3, !module.parent_for(0));
            CHECK(4, module.run_program(i) == -1);
            continue;
        }
        CHECK(5, module.start());
        raise(SIGCHLD); /* as when a child of the host ends: nothing of the former start may hear it */
        CHECK(6, module.show_dialog(0, 40 + i) == 40 + i);
        CHECK(7, module.run_program(i) == i);
        module.stop(); /* the only start's: a full stop */
    }
    CHECK(8, dlclose(handle) == 0);
    return 0;
}
