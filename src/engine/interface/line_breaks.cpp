#include "engine/interface/line_breaks.h"

#include <algorithm>
#include <map>
#include <memory>

#include <unicode/ubrk.h>
#include <unicode/uchar.h>
#include <unicode/uscript.h>

#include "engine/log.h"
#include "engine/utf8.h"

namespace {
using Breaks = std::vector<uint32_t>;

struct CloseRules {
    void operator()(UBreakIterator* rules) const { ubrk_close(rules); }
};

Breaks Find(std::string_view text, const std::string& language, UBreakIteratorType kind) {
    static std::map<std::pair<std::string, UBreakIteratorType>, std::unique_ptr<UBreakIterator, CloseRules>> known;
    auto& rules = known[{language, kind}];
    UErrorCode error = U_ZERO_ERROR;
    if (!rules) {
        char locale[64];
        int32_t parsed = 0;
        uloc_forLanguageTag(language.c_str(), locale, sizeof locale, &parsed, &error);
        rules.reset(ubrk_open(kind, locale, nullptr, 0, &error));
    }
    Breaks breaks;
    UText* view = utext_openUTF8(nullptr, text.data(), static_cast<int64_t>(text.size()), &error);
    if (U_SUCCESS(error)) ubrk_setUText(rules.get(), view, &error);
    if (U_FAILURE(error)) {
        Log::Error("No rules for breaking lines: {}", u_errorName(error));
    } else {
        for (int32_t at = ubrk_next(rules.get()); at != UBRK_DONE; at = ubrk_next(rules.get()))
            if (at < static_cast<int32_t>(text.size())) breaks.push_back(static_cast<uint32_t>(at));
    }
    utext_close(view);
    return breaks;
}

bool IsOf(UScriptCode script, char32_t letter) {
    UErrorCode error = U_ZERO_ERROR;
    return uscript_getScript(static_cast<UChar32>(letter), &error) == script;
}
bool IsOneOf(std::u32string_view letters, char32_t letter) { return letters.find(letter) != letters.npos; }
bool IsOfWord(char32_t letter) { return u_isalnum(static_cast<UChar32>(letter)); }

char32_t LetterAt(std::string_view text, size_t at) { return Utf8::Next(text, at); }
// The letter before that byte, which moves to its beginning; 0 at the beginning of the text.
char32_t LetterBefore(std::string_view text, size_t& at) {
    if (at == 0) return 0;
    at = Utf8::Before(text, at);
    return LetterAt(text, at);
}

// Whether a phrase of Japanese begins where ICU sees one. Its dictionary lacks many words, and cuts them.
bool BeginsPhrase(std::string_view text, size_t at) {
    constexpr std::u32string_view Particles = U"はがをにのてで", Stems = U"きぎちみびりえけげせねべめれ";
    const char32_t next = LetterAt(text, at);
    const bool isKana = IsOf(USCRIPT_HIRAGANA, next) || next == U'ー';
    if (!isKana && !IsOf(USCRIPT_HAN, next)) return true;
    const char32_t before = LetterBefore(text, at);
    if (!IsOf(USCRIPT_HIRAGANA, before)) return !IsOfWord(before);  // else an ending, or the rest of a compound
    if (isKana) return IsOneOf(Particles, before) && LetterBefore(text, at) != U'を';
    return !IsOneOf(Stems, before);  // 立ち寄る
}

Breaks InJapanese(std::string_view text) {
    constexpr std::u32string_view Polite = U"おご";
    Breaks breaks;
    for (size_t at : Find(text, "ja-u-lw-phrase", UBRK_LINE)) {
        size_t before = at;
        if (IsOneOf(Polite, LetterBefore(text, before)) && IsOf(USCRIPT_HAN, LetterAt(text, at))) at = before;  // お店
        if (at > (breaks.empty() ? 0 : breaks.back()) && BeginsPhrase(text, at))
            breaks.push_back(static_cast<uint32_t>(at));
    }
    return breaks;
}

// The general rules break Chinese behind each character.
Breaks InChinese(std::string_view text, const std::string& language) {
    const Breaks lines = Find(text, language, UBRK_LINE), words = Find(text, language, UBRK_WORD);
    Breaks breaks;
    std::ranges::set_intersection(lines, words, std::back_inserter(breaks));
    return breaks;
}

// The general rules break Korean between any syllables; its readers expect signs and buttons to keep words whole.
Breaks InKorean(std::string_view text) {
    Breaks breaks = Find(text, "ko", UBRK_LINE);
    std::erase_if(breaks, [text](size_t at) {
        const char32_t next = LetterAt(text, at);
        return IsOfWord(next) && IsOfWord(LetterBefore(text, at));
    });
    return breaks;
}

// No line of Thai begins with the sign of repetition, or with a single letter of a name that no dictionary has.
Breaks InThai(std::string_view text) {
    const Breaks all = Find(text, "th", UBRK_LINE);
    Breaks breaks;
    for (size_t i = 0; i < all.size(); ++i) {
        const size_t end = i + 1 < all.size() ? all[i + 1] : text.size();
        std::string_view word = text.substr(all[i], end - all[i]);
        while (word.ends_with(' ')) word.remove_suffix(1);
        if (Utf8::Count(word) > 1) breaks.push_back(all[i]);
    }
    return breaks;
}
}  // namespace

Breaks LineBreaks(std::string_view text, const std::string& language) {
    if (language.starts_with("ja")) return InJapanese(text);
    if (language.starts_with("zh")) return InChinese(text, language);
    if (language.starts_with("ko")) return InKorean(text);
    if (language.starts_with("th")) return InThai(text);
    return Find(text, language, UBRK_LINE);
}
