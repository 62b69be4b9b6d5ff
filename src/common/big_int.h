#pragma once

#include <compare>
#include <concepts>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "engine/reflect.h"

// A whole number of any size: every amount that a player can hold, pay or earn. Copies and behaves like an int; small
// values cost what an int64 costs, and larger ones move to the heap by themselves.
//     BigInt gold = 1'500;
//     gold *= BigInt::Power(10, 30);
//     Log::Info("{}", gold.ToString());
class BigInt {
public:
    BigInt() = default;
    template<std::integral T> BigInt(T value) : m_small(static_cast<int64_t>(value)) {
        if constexpr (std::same_as<std::make_unsigned_t<T>, T> && sizeof(T) == 8)
            if (m_small < 0) *this = FromUnsigned(value);
    }
    explicit BigInt(double value);  // cut toward zero; what isn't a finite number gives 0
    BigInt(const BigInt& other);
    BigInt(BigInt&&) noexcept;
    BigInt& operator=(const BigInt& other);
    BigInt& operator=(BigInt&&) noexcept;
    ~BigInt();

    // How long a number may be that comes from a file or over the line: up to 999.9ZZ, the last that has a short name.
    // No player can get there, and what is much longer would stall whoever reckons with it.
    static constexpr size_t MostDigits = 2109;

    // Decimal digits with an optional sign; a longer number becomes the last one of MostDigits. False (and the number
    // left as it was) for anything else.
    static bool Parse(std::string_view text, BigInt& number);
    // For cells and wire fields: what isn't a number gives 0.
    static BigInt FromText(std::string_view text);
    static BigInt Power(const BigInt& base, uint32_t exponent);

    std::string ToString() const;
    // The nearest value that the type can hold.
    int64_t ToInt64() const;
    int32_t ToInt32() const;
    double ToDouble() const;

    BigInt& operator+=(const BigInt& other);
    BigInt& operator-=(const BigInt& other);
    BigInt& operator*=(const BigInt& other);
    // Quotients are cut toward zero; a remainder has the sign of the dividend. Dividing by 0 throws std::domain_error.
    BigInt& operator/=(const BigInt& other);
    BigInt& operator%=(const BigInt& other);
    BigInt operator-() const { return BigInt(0) -= *this; }

    friend BigInt operator+(BigInt a, const BigInt& b) { return a += b; }
    friend BigInt operator-(BigInt a, const BigInt& b) { return a -= b; }
    friend BigInt operator*(BigInt a, const BigInt& b) { return a *= b; }
    friend BigInt operator/(BigInt a, const BigInt& b) { return a /= b; }
    friend BigInt operator%(BigInt a, const BigInt& b) { return a %= b; }
    friend bool operator==(const BigInt& a, const BigInt& b) { return (a <=> b) == 0; }
    friend std::strong_ordering operator<=>(const BigInt& a, const BigInt& b) {
        if (!a.m_large && !b.m_large) return a.m_small <=> b.m_small;
        return CompareLarge(a, b);
    }

private:
    struct Large;
    struct Release {
        void operator()(Large* number) const;
    };
    friend struct Wide;

    static BigInt FromUnsigned(uint64_t value);
    static std::strong_ordering CompareLarge(const BigInt& a, const BigInt& b);

    int64_t m_small = 0;
    std::unique_ptr<Large, Release> m_large;  // set only for what doesn't fit m_small
};

template<> struct TextForm<BigInt> {
    static std::string Write(const BigInt& number) { return number.ToString(); }
    static bool Read(std::string_view text, BigInt& number) { return BigInt::Parse(text, number); }
};
