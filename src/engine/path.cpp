/*
 * Cuts the curve into short straight pieces once, in the constructor, and notes beside each of
 * their ends the length walked so far. A question by share becomes a length, PieceAt() finds the
 * piece it falls in, and the caller reckons on from there. Without points both lists stay empty
 * and with one point they hold one entry; the callers of PieceAt() turn such cases away first, as
 * it needs a whole piece.
 */
#include "engine/path.h"

Path::Path(std::span<const glm::vec3> points, int samples) : m_points(points.size()), m_samples(std::max(samples, 1)) {
    if (points.empty()) return;
    // The curve needs a point before the first and after the last: each end goes straight on.
    const auto point = [&](int64_t i) {
        const int64_t last = std::ssize(points) - 1;
        if (i < 0) return last > 0 ? 2.0f * points[0] - points[1] : points[0];
        if (i > last) return last > 0 ? 2.0f * points[last] - points[last - 1] : points[last];
        return points[i];
    };
    m_line.push_back(points[0]);
    m_reached.push_back(0);
    for (int64_t i = 0; i + 1 < std::ssize(points); ++i) {
        const glm::vec3 a = point(i - 1), b = point(i), c = point(i + 1), d = point(i + 2);
        for (int sample = 1; sample <= m_samples; ++sample) {
            const float t = static_cast<float>(sample) / static_cast<float>(m_samples);
            const glm::vec3 at =
                0.5f * (2.0f * b +
                        t * ((c - a) + t * ((2.0f * a - 5.0f * b + 4.0f * c - d) + t * (3.0f * b - a - 3.0f * c + d))));
            // Reckoned before the push, while the line still ends in the point before.
            m_reached.push_back(m_reached.back() + glm::distance(m_line.back(), at));
            m_line.push_back(at);
        }
    }
}

// The piece starts at the last entry that isn't above the length. With 0, 2 and 5 reached, a
// length of 2 gives piece 1; a length of 5 would give 2, where nothing follows, and is held at 1.
size_t Path::PieceAt(float length) const {
    const auto after = std::ranges::upper_bound(m_reached, length);
    return std::clamp<int64_t>(after - m_reached.begin() - 1, 0, std::ssize(m_reached) - 2);
}

glm::vec3 Path::At(float share) const {
    if (m_line.empty()) return {0, 0, 0};
    if (m_line.size() == 1 || share <= 0) return m_line.front();
    if (share >= 1) return m_line.back();
    const float length = share * Length();
    const size_t piece = PieceAt(length);
    const float pieceLength = m_reached[piece + 1] - m_reached[piece];
    const float along = pieceLength > 0 ? (length - m_reached[piece]) / pieceLength : 0;
    return glm::mix(m_line[piece], m_line[piece + 1], along);
}

glm::vec3 Path::DirectionAt(float share) const {
    if (Length() <= 0) return {0, 0, 0};
    size_t piece = PieceAt(std::clamp(share, 0.0f, 1.0f) * Length());
    // Points that lie on each other give no direction: the next piece with a length does, or else the last one.
    while (piece + 2 < m_line.size() && m_line[piece] == m_line[piece + 1]) ++piece;
    while (piece > 0 && m_line[piece] == m_line[piece + 1]) --piece;
    return glm::normalize(m_line[piece + 1] - m_line[piece]);
}

size_t Path::PointReached(float share) const {
    if (m_points == 0) return 0;
    if (share >= 1) return m_points - 1;
    if (m_points == 1 || share <= 0) return 0;
    // With 10 samples, piece 25 lies between points 2 and 3, so point 2 was the last.
    return PieceAt(share * Length()) / static_cast<size_t>(m_samples);
}
