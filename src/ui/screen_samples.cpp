/*
 * Maps screen names to their makers; the first one registered for a name stays, as emplace leaves
 * an existing entry alone.
 */
#include "ui/screen_samples.h"

namespace {
// Built at first use, so static initialisers elsewhere can register in any order.
std::map<std::string, ScreenSamples::Maker, std::less<>>& Makers() {
    static std::map<std::string, ScreenSamples::Maker, std::less<>> makers;
    return makers;
}
}  // namespace

void ScreenSamples::Register(std::string_view screen, Maker make) { Makers().emplace(screen, make); }

ScreenSamples::Maker ScreenSamples::Find(std::string_view screen) {
    const auto found = Makers().find(screen);
    return found == Makers().end() ? nullptr : found->second;
}
