/*
 * Splits UTF-8 texts into the letters that people see, with the character breaks of ICU, and
 * counts, cuts and filters by them. Walk hands out one letter at a time, and the functions built
 * on it differ in what they do with each and when they stop. AsName puts the others together: it
 * drops what can't be drawn, trims, cuts to length, trims again and thins out piled accents. If
 * ICU can't set up its iterator, Walk hands out nothing, so Count answers 0, AsName is empty and
 * AreDrawn stays true.
 */
#include "common/letters.h"

#include <algorithm>
#include <memory>
#include <unicode/ubrk.h>
#include <unicode/uchar.h>
#include <unicode/uscript.h>
#include <unicode/utf8.h>

#include "engine/utf8.h"

namespace {
// No letter of any language has more, and no family of emoji.
constexpr int MostMarks = 4, MostParts = 12;

// ICU's handles have closing functions of their own, one for each kind.
struct Close {
    void operator()(UBreakIterator* breaks) const { ubrk_close(breaks); }
    void operator()(UText* text) const { utext_close(text); }
};

// Takes one letter after the other, as long as that answers true.
template<class F> void Walk(std::string_view text, const F& take) {
    UErrorCode error = U_ZERO_ERROR;
    // The view refers to the bytes of the text without copying them. Declared before the iterator,
    // it is closed after it.
    const std::unique_ptr<UText, Close> view(
        utext_openUTF8(nullptr, text.data(), static_cast<int64_t>(text.size()), &error));
    const std::unique_ptr<UBreakIterator, Close> breaks(ubrk_open(UBRK_CHARACTER, "", nullptr, 0, &error));
    if (U_SUCCESS(error)) ubrk_setUText(breaks.get(), view.get(), &error);
    if (U_FAILURE(error)) return;
    size_t begin = 0;
    // Over a UTF-8 view the breaks are byte positions, so they can cut the text directly.
    for (int32_t end = 0; (end = ubrk_next(breaks.get())) != UBRK_DONE; begin = static_cast<size_t>(end))
        if (!take(text.substr(begin, static_cast<size_t>(end) - begin))) return;
}

bool IsSeen(UChar32 letter) {
    // Joiners and other invisible format signs pass as graphic, so the second test has to take
    // them out.
    return u_isgraph(letter) && !u_hasBinaryProperty(letter, UCHAR_DEFAULT_IGNORABLE_CODE_POINT);
}

// Lines run from left to right, and the typefaces hold the scripts that are still written, but for their rarest signs.
// Anything else would be an empty box.
bool IsDrawn(std::string_view letter) {
    UErrorCode error = U_ZERO_ERROR;
    for (size_t at = 0; at < letter.size();) {
        const auto sign = static_cast<UChar32>(Utf8::Next(letter, at));
        const UScriptCode script = uscript_getScript(sign, &error);
        // Signs that several scripts share have no script of their own, so their list of scripts
        // is asked for Arabic as well.
        const bool runsLeft =
            uscript_isRightToLeft(script) || uscript_hasScript(sign, USCRIPT_ARABIC);  // as its commas
        // ICU orders the usages from not encoded to recommended; below limited use are the unknown
        // and the historic scripts.
        if (runsLeft || uscript_getUsage(script) < USCRIPT_USAGE_LIMITED_USE) return false;
    }
    return true;
}
}  // namespace

size_t Letters::Count(std::string_view text) {
    size_t count = 0;
    // The new count is never 0 here, so it reads as true and the walk goes on to the end.
    Walk(text, [&](std::string_view) { return ++count; });
    return count;
}

std::string_view Letters::First(std::string_view text, size_t count) {
    size_t end = 0;
    Walk(text, [&](std::string_view letter) {
        // Stops at the letter after the last one wanted; with a count of 0 that is the first.
        if (count-- == 0) return false;
        end += letter.size();
        return true;
    });
    return text.substr(0, end);
}

std::string_view Letters::Trimmed(std::string_view text) {
    const auto* bytes = reinterpret_cast<const uint8_t*>(text.data());
    int32_t begin = 0, end = static_cast<int32_t>(text.size());
    UChar32 letter = 0;
    // A blank moves begin on, while the break leaves it before the first other sign. In a text of
    // blanks begin reaches the end, the second loop doesn't run, and the result is empty.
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

bool Letters::AreDrawn(std::string_view text) {
    bool areDrawn = true;
    // An assignment, not a comparison: it keeps the answer and ends the walk at the first letter
    // that can't be drawn.
    Walk(text, [&](std::string_view letter) { return areDrawn = IsDrawn(letter); });
    return areDrawn;
}

std::string Letters::AsName(std::string_view text) {
    std::string drawn, name;
    Walk(text, [&](std::string_view letter) {
        if (IsDrawn(letter)) drawn += letter;
        return true;
    });
    bool isSeen = false;
    // Trimmed before the cut so that leading blanks don't use up the twelve letters, and after it
    // because the twelfth may be a blank.
    Walk(Trimmed(First(Trimmed(drawn), MostOfName)), [&](std::string_view letter) {
        const auto* bytes = reinterpret_cast<const uint8_t*>(letter.data());
        const auto end = static_cast<int32_t>(letter.size());
        int marks = 0;
        UChar32 part = 0;
        for (int32_t begin = 0, next = 0, parts = 0; next < end && parts < MostParts; begin = next, ++parts) {
            U8_NEXT(bytes, next, end, part);
            // Marks that take no width of their own, and enclosing ones; spacing marks aren't
            // counted.
            const bool isMark = U_GET_GC_MASK(part) & (U_GC_MN_MASK | U_GC_ME_MASK);
            // Drops the rest of this letter: of a base with six accents, the base and four remain.
            if (isMark && ++marks > MostMarks) break;
            name += letter.substr(static_cast<size_t>(begin), static_cast<size_t>(next - begin));
            // An accent alone doesn't make a name visible.
            isSeen |= !isMark && IsSeen(part);
        }
        return true;
    });
    return isSeen ? name : "";
}
