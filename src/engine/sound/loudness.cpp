/*
 * Filters each channel twice, sums the squares by tenths of a second and keeps the highest sum of
 * four neighbouring tenths. Filters and sums carry over between calls of Add, so a sound can come
 * in pieces, each beginning with the first channel.
 */
#include "engine/sound/loudness.h"

#include <numbers>
#include <numeric>

// From the filter as a circuit, (a s² + b s + c) / (s² + damping s + 1), to one of samples.
Loudness::Filter::Filter(double frequency, int rate, std::array<double, 3> above, double damping) {
    // The tangent makes up for the bilinear transform's bending of frequencies, so this one lands
    // exactly.
    const double k = std::tan(std::numbers::pi * frequency / rate);
    const auto [a, b, c] = above;
    const double whole = 1 + damping * k + k * k;
    in = {(a + b * k + c * k * k) / whole, 2 * (c * k * k - a) / whole, (a - b * k + c * k * k) / whole};
    back = {2 * (k * k - 1) / whole, (1 - damping * k + k * k) / whole};
}

double Loudness::Filter::Pass(double sample, size_t side) {
    auto& [first, second] = kept[side];
    const double out = in[0] * sample + first;
    first = in[1] * sample - back[0] * out + second;
    second = in[2] * sample - back[1] * out;
    return out;
}

Loudness::Loudness(int rate)
    : m_tenth(rate / 10), m_head(1682, rate, {1.585, 1.78, 1}, 1.414), m_depth(38.1, rate, {1, 0, 0}, 2) {}

void Loudness::Add(std::span<const float> piece) {
    for (size_t i = 0; i + 1 < piece.size(); i += 2) {
        for (size_t side = 0; side < 2; ++side) {
            const double heard = m_depth.Pass(m_head.Pass(piece[i + side], side), side);
            m_powers[0] += heard * heard;
        }
        if (++m_count < m_tenth) continue;
        m_most = std::max(m_most, std::accumulate(m_powers.begin(), m_powers.end(), 0.0));
        // Brings the oldest tenth to the front to be cleared: 4 1 2 3 becomes 3 4 1 2, then 0 4 1
        // 2.
        std::ranges::rotate(m_powers, m_powers.end() - 1);
        m_powers[0] = m_count = 0;
    }
}

double Loudness::Most() const {
    const double most = std::max(m_most, std::accumulate(m_powers.begin(), m_powers.end(), 0.0));
    const auto samples = static_cast<double>(m_powers.size()) * m_tenth;
    // The small term keeps the logarithm finite: silence gives -120.69.
    return -0.69 + 10 * std::log10(most / samples + 1e-12);
}
