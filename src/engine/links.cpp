#include "engine/links.h"

#include <spawn.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

#include "engine/log.h"
#include "engine/time.h"

bool Links::IsSafe(const std::string& link) {
    const bool isPlain = std::ranges::all_of(link, [](char c) { return c > ' ' && c != 0x7f; });
    return isPlain && (link.starts_with("https://") || link.starts_with("market://") || link.starts_with("mailto:"));
}

bool Links::Open(const std::string& link) {
    if (!IsSafe(link)) {
        Log::Warning("\"{}\" is no link that the game opens", link);
        return false;
    }
    Log::Info("opens {}", link);
    if (Time::IsVirtual()) return true;

    // No shell sees the link, only the desktop's opener.
    std::string opener = "xdg-open", argument = link;
    char* const arguments[] = {opener.data(), argument.data(), nullptr};
    pid_t process = 0;
    if (posix_spawnp(&process, opener.c_str(), nullptr, nullptr, arguments, environ) != 0) {
        Log::Warning("nothing here opens links");
        return false;
    }
    std::thread([process] { waitpid(process, nullptr, 0); }).detach();
    return true;
}
