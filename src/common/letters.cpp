#include "common/letters.h"

#include <algorithm>
#include <memory>
#include <unicode/ubrk.h>
#include <unicode/uchar.h>
#include <unicode/utf8.h>

namespace {
struct Close {
    void operator()(UBreakIterator* breaks) const { ubrk_close(breaks); }
    void operator()(UText* text) const { utext_close(text); }
};

// How many letters there are up to `most`, and where the last one of them ends.
std::pair<size_t, size_t> Walk(std::string_view text, size_t most) {
    UErrorCode error = U_ZERO_ERROR;
    const std::unique_ptr<UText, Close> view(
        utext_openUTF8(nullptr, text.data(), static_cast<int64_t>(text.size()), &error));
    const std::unique_ptr<UBreakIterator, Close> breaks(ubrk_open(UBRK_CHARACTER, "", nullptr, 0, &error));
    if (U_SUCCESS(error)) ubrk_setUText(breaks.get(), view.get(), &error);
    if (U_FAILURE(error)) return {0, 0};
    size_t count = 0, end = 0;
    while (count < most) {
        const int32_t next = ubrk_next(breaks.get());
        if (next == UBRK_DONE) break;
        end = static_cast<size_t>(next);
        ++count;
    }
    return {count, end};
}
}  // namespace

size_t Letters::Count(std::string_view text) { return Walk(text, text.size()).first; }
std::string_view Letters::First(std::string_view text, size_t count) {
    return text.substr(0, Walk(text, count).second);
}

std::string_view Letters::Trimmed(std::string_view text) {
    const auto* bytes = reinterpret_cast<const uint8_t*>(text.data());
    int32_t begin = 0, end = static_cast<int32_t>(text.size());
    UChar32 letter = 0;
    for (int32_t next = begin; next < end; begin = next) {
        U8_NEXT(bytes, next, end, letter);
        if (!u_isUWhiteSpace(letter)) break;
    }
    for (int32_t before = end; before > begin; end = before) {
        U8_PREV(bytes, begin, before, letter);
        if (!u_isUWhiteSpace(letter)) break;
    }
    return text.substr(static_cast<size_t>(begin), static_cast<size_t>(end - begin));
}
