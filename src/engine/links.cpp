#include "engine/links.h"

#include <algorithm>

#include "engine/log.h"
#include "engine/programs.h"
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

    if (Programs::Start({"xdg-open", link})) return true;
    Log::Warning("nothing here opens links");
    return false;
}
