/*
 * Checks links and hands those that pass to xdg-open. Open asks only IsSafe; LeadsSomewhere is a
 * separate question, left to the callers.
 */
#include "engine/links.h"

#include <algorithm>

#include "engine/desktop.h"
#include "engine/log.h"
#include "engine/programs.h"

bool Links::IsSafe(const std::string& link) {
    const bool isPlain = std::ranges::all_of(link, [](char c) { return c > ' ' && c != 0x7f; });
    return isPlain && (link.starts_with("https://") || link.starts_with("market://") || link.starts_with("mailto:"));
}

bool Links::LeadsSomewhere(const std::string& link) {
    const size_t begin = link.find_first_of(":@");
    const size_t host = link.find_first_not_of('/', begin == link.npos ? 0 : begin + 1);
    return host != link.npos && !link.substr(0, link.find('/', host)).ends_with(".example");
}

void Links::Open(const std::string& link) {
    if (!IsSafe(link)) return Log::Warning("\"{}\" is no link that the game opens", link);
    Log::Info("opens {}", link);
    if (Desktop::IsAllowed()) Programs::Start(Programs::Service::Opener, {"xdg-open", link});
}
