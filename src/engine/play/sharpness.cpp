#include "engine/play/sharpness.h"

#include "engine/play/pace.h"

namespace {
constexpr float Sizes[]{1, 0.84f, 0.7f, 0.6f, 0.5f};
constexpr double Late = Pace::FrameSeconds * 1.05;  // clocks and screens are never quite even
constexpr double Comfortable = Pace::FrameSeconds * 0.8;
constexpr int Trial = 60, FirstPatience = 4, MostPatience = 300;  // seconds

// What a frame would take in another size. So much of it goes into pixels: all, for a first try, or about half where a
// machine has found its size, since the rest stays the same.
double InSize(double frame, size_t from, size_t to, double pixels) {
    const double ratio = Sizes[to] / Sizes[from];
    return frame * (1 - pixels + pixels * ratio * ratio);
}
}  // namespace

float Sharpness::After(double seconds) {
    constexpr size_t Fewest = 3;  // one long frame, as a scene takes to load, says nothing
    m_frames.push_back(seconds);
    m_second += std::max(seconds, Pace::FrameSeconds);
    if (m_second < 1 || m_frames.size() < Fewest) return Sizes[m_size];
    const auto middle = m_frames.begin() + static_cast<ptrdiff_t>(m_frames.size() / 2);
    std::ranges::nth_element(m_frames, middle);
    Follow(*middle);
    m_frames.clear();
    m_second = 0;
    return Sizes[m_size];
}

// Once a second, with what a frame takes.
void Sharpness::Follow(double frame) {
    constexpr size_t Last = std::size(Sizes) - 1;
    ++m_sinceFiner;
    if (frame > Late && m_size < Last) {
        m_patience = m_sinceFiner < Trial ? std::min(m_patience * 2, MostPatience) : FirstPatience;
        const size_t before = m_size++;
        while (m_size < Last && InSize(frame, before, m_size, 1) > Late) ++m_size;
        m_calm = 0;
    } else if (m_size > 0 && InSize(frame, m_size, m_size - 1, 0.5) < Comfortable) {
        if (++m_calm < m_patience) return;
        --m_size;
        m_calm = m_sinceFiner = 0;
    } else {
        m_calm = 0;
    }
}
