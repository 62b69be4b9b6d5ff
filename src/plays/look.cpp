/*
 * Gathers how well somebody could be seen, each sight weighted by the seconds it lasted, and keeps
 * a picture of the worst moment. The averages and shares divide by the seconds added, so HasAny
 * has to hold before they are asked for.
 */
#include "plays/look.h"

#include <algorithm>
#include <filesystem>

#include <fmt/core.h>

#include "engine/picture/device.h"
#include "engine/play/pace.h"
#include "engine/time.h"
#include "plays/sight.h"

void Look::Add(const Sight& sight, float seconds) {
    m_shares.push_back({sight.body, seconds});
    m_seconds += seconds;
    if (sight.hasFace) m_withFace += seconds;
    if (sight.wall > Half) m_withWall += seconds;
    if (sight.body < Enough) m_short += seconds;
    // A run of time grows while the condition holds and starts again at 0 when it doesn't.
    const auto count = [seconds](bool isSo, float& now, float& longest) {
        now = isSo ? now + seconds : 0;
        longest = std::max(longest, now);
    };
    count(sight.body < Half, m_hidden, m_longestHidden);
    count(sight.wall > Half, m_walled, m_longestWalled);
    m_least = std::min(m_least, sight.body);
}

// The median by time: 0.2 for 1 second, 0.6 for 2 and 0.9 for 1 give 0.6, where half of the 4
// seconds is reached.
float Look::Usual() const {
    auto shares = m_shares;
    std::ranges::sort(shares);
    float before = 0;
    for (const auto& [share, seconds] : shares)
        if ((before += seconds) >= m_seconds / 2) return share;
    return 0;
}

float Look::Average() const {
    float sum = 0;
    for (const auto& [share, seconds] : m_shares) sum += share * seconds;
    return sum / m_seconds;
}

void WorstMoment::Note(float seen) {
    constexpr int Width = 540;
    constexpr float Step = 0.1f;
    // A new picture needs a sight worse by more than a step: after 0.75 only one below 0.65
    // counts, which spares captures.
    if (seen >= std::min(Look::Enough, m_seen - Step)) return;
    m_seen = seen;
    m_picture = Device::Capture(Width);
}

std::string WorstMoment::Save(const std::string& name) {
    if (m_picture.colours.empty()) return "";
    const std::string file = fmt::format("out/{}.png", name);
    std::filesystem::create_directories("out");
    m_picture.SavePng(file);
    return file;
}

void PassFrame() { Pace::PassFrame(); }

void Pass(float seconds) {
    for (const double end = Time::Now() + seconds - Time::Tolerance; Time::Now() < end;) PassFrame();
}
