#pragma once

#include <cstdint>
#include <random>
#include <string>
#include <string_view>
#include <utility>

#include "common/big_int.h"

// Small operations that every part of the game shares. Rooms above add theirs: data/localization.h,
// ui/ellipsised_text.h, core/game_util_ground.h, actors/traveling.h.
namespace GameUtil {
// Amounts as players read them: 999, 1.0A, 12.3B … 999.9Z, 1.0AA, each unit a thousand of the one before. The digit
// after the point is cut, never rounded.
class BigInteger {
public:
    struct Size {
        int32_t whole = 0;  // 1 to 999
        int32_t unit = 0;   // 1 for A
        int32_t tenth = 0;
    };

    static std::string GetUnit(const BigInt& value);
    static Size GetSize(const BigInt& value);  // of 1000 and more
    // The digit that such a text shows after the point: 2 for 1234.
    static int32_t GetPoint(int32_t value) { return value % 1000 / 100; }
    // What such a text stands for, cut to what it shows. Signs are dropped, and the digits after the point count as
    // tenths together (1.25A is 3500). Throws std::invalid_argument for what can't be an amount.
    static BigInt UnitToValue(std::string_view text);
};

// How many there are of an item, beside its icon: x3 or x1.2A.
std::string CountText(const BigInt& count);

// Words of the tables are the same in any case of their letters.
bool IsSameWord(std::string_view a, std::string_view b);
std::string ToLower(std::string_view word);
// The enumerator of that name, or the other one for a word that names none.
template<class E> E EnumOf(std::string_view word, E otherwise = {}) {
    const auto names = TypeOf<E>().enumerators;
    for (size_t i = 0; i < names.size(); ++i)
        if (!names[i].empty() && IsSameWord(names[i], word)) return static_cast<E>(i);
    return otherwise;
}

namespace Detail {
std::string FillIn(std::string_view text, std::initializer_list<std::string> values);

template<class T> std::string ToText(const T& value) {
    if constexpr (std::is_integral_v<T>)
        return std::to_string(value);
    else
        return std::string(value);
}
}  // namespace Detail

// A text of the tables with its places {0}, {1} … filled in; places without a value stay.
template<class... T> std::string Format(std::string_view text, const T&... values) {
    return Detail::FillIn(text, {Detail::ToText(values)...});
}

// Sets of flags in the bits of a number.
inline bool CheckBitField(int32_t field, int32_t flag) { return (flag & ~field) == 0; }
inline int32_t SetBitField(int32_t field, int32_t flag) { return field | flag; }

// Shuffles in place; the same seed gives the same order.
template<class List> List& ShuffleArray(List& list, int32_t seed) {
    std::minstd_rand random(static_cast<uint32_t>(seed));
    for (size_t i = 0; i + 1 < std::size(list); ++i) {
        using std::swap;
        swap(list[i], list[i + random() % (std::size(list) - i)]);
    }
    return list;
}

// Seconds that a counter takes to run up from one value to another.
float CalcDuration(int64_t begin, int64_t end);

// A name that nothing else has, or ever had: 36 characters, like "9f0c2a4e-…".
std::string NewGuid();

// Base64 that may stand in a web address or a file name.
std::string ToBase64Url(std::string_view bytes);
std::string ToBase64Url(uint64_t number);
std::string FromBase64Url(std::string_view text);

std::string_view StripPrefix(std::string_view text, std::string_view prefix);
// Cuts at the last postfix; with exactMatch only when the text ends there.
std::string_view StripPostfix(std::string_view text, std::string_view postfix, bool exactMatch);
std::string FormatBytes(int64_t bytes);  // "4.77 mb"
std::string EscapeURL(std::string_view text);

// How many pixels of the picture the device's keyboard covers, so that a text field can stand above it. None: the
// devices that the game runs on either have real keys or don't tell.
inline float GetDeviceKeyboardHeight(bool /*includeInput*/) { return 0; }
}  // namespace GameUtil
