#include "engine/terminal.h"

#include <csignal>

void Terminal::Write(std::FILE* output, std::string_view text) {
    std::fwrite(text.data(), 1, text.size(), output);
    std::fflush(output);
}

// The signal isn't ignored, since the programs that this one starts would inherit that.
void Terminal::OutliveReaders() {
    std::signal(SIGPIPE, [](int) {});
}
