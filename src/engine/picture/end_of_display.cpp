#include "engine/picture/end_of_display.h"

#include <cstdlib>

#include <X11/Xlib.h>

#include "engine/world.h"

void QuitWithDisplay() {
    XSetIOErrorHandler([](Display*) {
        World::Quit();
        std::quick_exit(EXIT_SUCCESS);  // what is left of the window and its pictures bears no touch
        return 0;
    });
}
