/*
 * Writes amounts as short texts with units and reads them back, and holds small helpers for words,
 * filled-in texts, ids, base64, addresses and sizes. Amounts are cut by their decimal digits:
 * GetSize finds the unit and the digits to show, and GetUnit joins them. UnitToValue goes the
 * other way, with UnitValue turning the letters into a power of 1000. Upper and lower case are
 * told apart for the letters A to Z alone, whatever the locale.
 */
#include "common/game_util.h"

#include <algorithm>
#include <array>
#include <cstring>
#include <optional>
#include <stdexcept>

#include <fmt/format.h>

#include "engine/encoding.h"
#include "engine/random.h"

namespace {
constexpr int32_t Letters = 26;
// 26 single letters and 676 pairs, 702 units together.
constexpr int32_t LastUnit = Letters + Letters * Letters;  // ZZ

bool IsDigit(char c) { return c >= '0' && c <= '9'; }
bool IsCapital(char c) { return c >= 'A' && c <= 'Z'; }
char ToLowerLetter(char c) { return IsCapital(c) ? static_cast<char>(c - 'A' + 'a') : c; }

// Unit 0 has no name, 1 to 26 are A to Z, and the pairs follow: 28 leaves pair 1, which is AB.
std::string UnitName(int32_t unit) {
    if (unit == 0) return {};
    if (unit <= Letters) return {static_cast<char>('A' + unit - 1)};
    const int32_t pair = unit - Letters - 1;
    return {static_cast<char>('A' + pair / Letters), static_cast<char>('A' + pair % Letters)};
}

template<class Keep> std::string Filter(std::string_view text, Keep keep) {
    std::string kept;
    std::ranges::copy_if(text, std::back_inserter(kept), keep);
    return kept;
}

[[noreturn]] void Refuse(std::string_view text) {
    throw std::invalid_argument("\"" + std::string(text) + "\" is not an amount");
}

// Looks at the letters and passes over digits and signs. No capital means a unit of 1, since 1000
// to the power 0 is 1; AB gives 1 + 26 + 0 + 1 = 28, the reverse of UnitName. Small letters, or
// more than two capitals, are refused.
BigInt UnitValue(std::string_view text) {
    const std::string letters = Filter(text, IsCapital);
    if (letters.size() > 2 || std::ranges::any_of(text, [](char c) { return c >= 'a' && c <= 'z'; })) Refuse(text);
    int32_t unit = 0;
    if (letters.size() == 1) unit = 1 + letters[0] - 'A';
    if (letters.size() == 2) unit = 1 + Letters + (letters[0] - 'A') * Letters + (letters[1] - 'A');
    return BigInt::Power(1000, static_cast<uint32_t>(unit));
}
}  // namespace

GameUtil::BigInteger::Size GameUtil::BigInteger::GetSize(const BigInt& value) {
    const std::string digits = value.ToString();
    // 1234567 has 7 digits, so unit 2, one whole digit and the tenth 2: 1.2B.
    const auto unit = static_cast<int32_t>(digits.size() - 1) / 3;
    // Past ZZ there are no names left, so larger amounts stay at 999.9ZZ.
    if (unit > LastUnit) return {999, LastUnit, 9};
    const size_t wholeDigits = digits.size() - static_cast<size_t>(unit) * 3;
    return {std::stoi(digits.substr(0, wholeDigits)), unit, digits[wholeDigits] - '0'};
}

std::string GameUtil::BigInteger::GetUnit(const BigInt& value) {
    // GetSize needs a digit behind the whole ones, which smaller amounts don't have. Negative
    // amounts end here too and are written in full.
    if (value < 1000) return value.ToString();
    const Size size = GetSize(value);
    return fmt::format("{}.{}{}", size.whole, size.tenth, UnitName(size.unit));
}

BigInt GameUtil::BigInteger::UnitToValue(std::string_view text) {
    const size_t point = text.find('.');
    const std::string_view head = text.substr(0, point);
    // Without a point the letters are sought in the whole text, so 12A works as well as 12.0A.
    const std::string_view tail = point == text.npos ? text : text.substr(point + 1);
    const BigInt unit = UnitValue(tail);
    BigInt whole;
    if (point == text.npos) {
        if (!BigInt::Parse(Filter(text, IsDigit), whole)) Refuse(text);
        return whole * unit;
    }
    if (!BigInt::Parse(head, whole)) Refuse(text);
    // The unit is divided first, so without letters 1 / 10 is 0 and the digits after the point add
    // nothing: 1.5 is 1.
    return whole * unit + unit / 10 * BigInt::FromText(Filter(tail, IsDigit));
}

std::string GameUtil::CountText(const BigInt& count) { return "x" + BigInteger::GetUnit(count); }

bool GameUtil::IsSameWord(std::string_view a, std::string_view b) {
    return std::ranges::equal(a, b, {}, ToLowerLetter, ToLowerLetter);
}

std::string GameUtil::ToLower(std::string_view word) {
    std::string lower(word);
    std::ranges::transform(lower, lower.begin(), ToLowerLetter);
    return lower;
}

// Goes through the text once and appends values to the result, so a value that itself contains {0}
// isn't filled in again.
std::string GameUtil::Detail::FillIn(std::string_view text, std::initializer_list<std::string> values) {
    std::string filled;
    while (!text.empty()) {
        // A place is three characters with one digit, so {10} is left as it stands. A sign below
        // '0' wraps round to a huge number, and values.size() stands for no place.
        const size_t place =
            text.size() > 2 && text[0] == '{' && text[2] == '}' ? size_t(text[1] - '0') : values.size();
        if (place < values.size())
            filled += values.begin()[place];
        else
            filled += text[0];
        text.remove_prefix(place < values.size() ? 3 : 1);
    }
    return filled;
}

std::string GameUtil::NewGuid() {
    std::array<uint8_t, 16> bytes;
    Random::FillSecure(bytes);
    bytes[6] = (bytes[6] & 0x0F) | 0x40;  // as the standard marks a random one
    // The two highest bits become 10, so the fourth group begins with 8, 9, a or b.
    bytes[8] = (bytes[8] & 0x3F) | 0x80;
    std::string guid;
    for (size_t i = 0; i < bytes.size(); ++i) {
        // Hyphens before these bytes make groups of 8, 4, 4, 4 and 12 digits.
        if (i == 4 || i == 6 || i == 8 || i == 10) guid += '-';
        guid += fmt::format("{:02x}", bytes[i]);
    }
    return guid;
}

float GameUtil::CalcDuration(int64_t begin, int64_t end) {
    constexpr float SpeedMin = 20, SpeedMax = 3000, DurationMax = 1.2f;
    if (begin >= end) return 0;
    const auto distance = static_cast<float>(end - begin);
    // Between 20 and 3000 the quotient is 1, a full second. Smaller distances take less, 10 half a
    // second; larger ones take more, 3300 1.1 seconds, up to the limit from 3600 on.
    return std::min(distance / std::clamp(distance, SpeedMin, SpeedMax), DurationMax);
}

std::string GameUtil::ToBase64Url(std::string_view bytes) {
    std::string text = Encoding::ToBase64(bytes);
    // The padding can go because FromBase64Url works it out again from the length.
    std::erase(text, '=');
    std::ranges::replace(text, '/', '_');
    std::ranges::replace(text, '+', '-');
    return text;
}

std::string GameUtil::ToBase64Url(uint64_t number) {
    char bytes[sizeof number];
    // The bytes are taken as they lie in memory, so the text depends on the byte order of the
    // machine. Eight bytes make 11 characters.
    std::memcpy(bytes, &number, sizeof number);
    return ToBase64Url(std::string_view(bytes, sizeof bytes));
}

std::string GameUtil::FromBase64Url(std::string_view text) {
    std::string standard(text);
    // Rounds the length up to a multiple of four, which standard base64 has: 11 characters get one
    // '=', 12 get none.
    standard.resize((standard.size() + 3) / 4 * 4, '=');
    std::ranges::replace(standard, '_', '/');
    std::ranges::replace(standard, '-', '+');
    const std::optional<std::string> bytes = Encoding::FromBase64(standard);
    if (!bytes) throw std::invalid_argument("\"" + std::string(text) + "\" is not base64");
    return *bytes;
}

std::string_view GameUtil::StripPrefix(std::string_view text, std::string_view prefix) {
    return text.starts_with(prefix) ? text.substr(prefix.size()) : text;
}

std::string_view GameUtil::StripPostfix(std::string_view text, std::string_view postfix, bool exactMatch) {
    const size_t at = text.rfind(postfix);
    // Without exactMatch whatever follows the postfix goes too: "a.b.c" without ".b" is "a".
    return at == text.npos || (exactMatch && at + postfix.size() != text.size()) ? text : text.substr(0, at);
}

std::string GameUtil::FormatBytes(int64_t bytes) {
    int64_t divisor = int64_t(1) << 30;
    for (const char* unit : {"gb", "mb", "kb", "bytes"}) {
        if (bytes > divisor) return fmt::format("{:.2f} {}", double(bytes) / double(divisor), unit);
        divisor >>= 10;
    }
    return "0 bytes";
}

// Works byte by byte, so a letter of several bytes becomes several escapes: "é" in UTF-8 is
// %C3%A9. The cast to unsigned keeps bytes above 127 from being written as negative numbers.
std::string GameUtil::EscapeURL(std::string_view text) {
    std::string escaped;
    for (const char c : text)
        if (IsDigit(c) || IsCapital(c) || (c >= 'a' && c <= 'z') || std::string_view("-_.~").find(c) != text.npos)
            escaped += c;
        else
            escaped += fmt::format("%{:02X}", static_cast<uint8_t>(c));
    return escaped;
}
