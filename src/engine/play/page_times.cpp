/*
 * Keeps a list of the pages that were open, fed by See in each frame, and lets ExpectApart measure
 * the gaps from the last frame of one page to the first of the next.
 */
#include "engine/play/page_times.h"

#include <cmath>
#include <limits>

#include <fmt/core.h>

#include "engine/time.h"

void PageTimes::See(const std::string& page) {
    // The same page counts anew once it was closed. m_isOpen also guards back() while the list is
    // empty.
    const bool isNew = !page.empty() && (!m_isOpen || m_pages.back().name != page);
    m_isOpen = !page.empty();
    if (isNew) m_pages.push_back({page, Time::Running()});
    if (m_isOpen) m_pages.back().closed = Time::Running();
}

PlayResult PageTimes::ExpectApart(double seconds) const {
    std::string text;
    double shortest = std::numeric_limits<double>::infinity();
    for (size_t i = 0; i < m_pages.size(); ++i) {
        // 125.7 seconds read as 2:05.
        const double minutes = std::floor(m_pages[i].opened / 60);
        text +=
            fmt::format("{:3.0f}:{:02.0f}  {}", minutes, std::floor(m_pages[i].opened - 60 * minutes), m_pages[i].name);
        if (i > 0) {
            const double own = m_pages[i].opened - m_pages[i - 1].closed;
            text += fmt::format(", after {:.1f} seconds", own);
            shortest = std::min(shortest, own);
        }
        text += '\n';
    }
    // Fewer than two pages leave it at infinity, which passes.
    if (shortest >= seconds) return PlayResult::Saying(text.empty() ? "no pages\n" : text);
    return PlayResult::Failure(fmt::format("{:g} seconds between two pages", seconds), "\n" + text);
}
