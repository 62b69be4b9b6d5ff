#pragma once

#include <string>
#include <string_view>

// Walking through texts letter by letter. Damaged bytes count as one letter each.
namespace Utf8 {
// The letter that begins at `at`, which moves behind it.
inline char32_t Next(std::string_view text, size_t& at) {
    const auto byte = [&](size_t i) { return i < text.size() ? static_cast<uint8_t>(text[i]) : 0u; };
    const uint32_t first = byte(at);
    const int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : first >= 0xC0 ? 1 : 0;
    char32_t letter = more ? first & (0x3Fu >> more) : first;
    for (int i = 1; i <= more; ++i) {
        if ((byte(at + i) & 0xC0) != 0x80) return ++at, 0xFFFD;
        letter = letter << 6 | (byte(at + i) & 0x3F);
    }
    at += more + 1;
    return (first >= 0x80 && first < 0xC0) || letter > 0x10FFFF ? 0xFFFD : letter;
}

// Where the letter before that byte begins.
inline size_t Before(std::string_view text, size_t at) {
    if (at) --at;
    while (at && (static_cast<uint8_t>(text[at]) & 0xC0) == 0x80) --at;
    return at;
}

inline size_t Count(std::string_view text) {
    size_t count = 0;
    for (size_t at = 0; at < text.size(); ++count) Next(text, at);
    return count;
}
}  // namespace Utf8
