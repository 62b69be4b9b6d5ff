/*
 * Does whole-number arithmetic in an int64 as long as the result fits, and in GMP beyond that.
 * Each operator tries the short way first; when an operand is large or the result overflows, Wide
 * lifts both sides to GMP and Wide::Store puts the result back. Store keeps the rule that the rest
 * relies on: m_large is set only for a value outside int64, and m_small is 0 then.
 */
#include "common/big_int.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>
#include <stdexcept>

#include <gmpxx.h>

static_assert(sizeof(long) == 8, "GMP's own numbers must hold an int64");

struct BigInt::Large {
    mpz_class value;
};

// Any BigInt as GMP sees it, and the way back.
struct Wide {
    // Copies the value, so an operator may name the same number on both sides, as in x *= x, and
    // still overwrite it at the end.
    explicit Wide(const BigInt& number) : value(number.m_large ? number.m_large->value : mpz_class(number.m_small)) {}

    static void Store(mpz_class&& value, BigInt& number) {
        // Results that have shrunk come back to the int64 here: the largest int64 plus 1 goes to
        // the heap, and taking 1 away again frees it.
        if (value.fits_slong_p()) {
            number.m_small = value.get_si();
            number.m_large.reset();
        } else {
            number.m_small = 0;
            number.m_large.reset(new BigInt::Large{std::move(value)});
        }
    }

    mpz_class value;
};

BigInt::BigInt(double value) {
    // GMP can't convert infinities or NaN; the number keeps its initial 0.
    if (!std::isfinite(value)) return;
    Wide::Store(mpz_class(value), *this);
}

BigInt::BigInt(const BigInt& other)
    : m_small(other.m_small), m_large(other.m_large ? new Large(*other.m_large) : nullptr) {}
BigInt::BigInt(BigInt&&) noexcept = default;
BigInt& BigInt::operator=(const BigInt& other) {
    m_small = other.m_small;
    if (this != &other) m_large.reset(other.m_large ? new Large(*other.m_large) : nullptr);
    return *this;
}
BigInt& BigInt::operator=(BigInt&&) noexcept = default;
BigInt::~BigInt() = default;

// The header only declares Large, and delete needs the complete type.
void BigInt::Release::operator()(Large* number) const { delete number; }

BigInt BigInt::FromUnsigned(uint64_t value) {
    BigInt number;
    Wide::Store(mpz_class(static_cast<unsigned long>(value)), number);
    return number;
}

bool BigInt::Parse(std::string_view text, BigInt& number) {
    if (text.starts_with('+')) {
        text.remove_prefix(1);
        // Without this, "+-5" would pass as -5 once its plus is gone.
        if (text.starts_with('-')) return false;
    }
    const std::string_view digits = text.substr(text.starts_with('-') ? 1 : 0);
    if (digits.empty() || !std::ranges::all_of(digits, [](char c) { return c >= '0' && c <= '9'; })) return false;
    // Leading zeros don't count toward the limit. The replacement has exactly MostDigits digits,
    // so the call goes only one level deep.
    if (const size_t first = digits.find_first_not_of('0'); first != digits.npos && digits.size() - first > MostDigits)
        return Parse((text.starts_with('-') ? "-" : "") + std::string(MostDigits, '9'), number);
    int64_t small = 0;
    // The text is known to be digits with at most a minus, so from_chars can fail only because the
    // value is out of range, and GMP takes over.
    if (std::from_chars(text.data(), text.data() + text.size(), small).ec == std::errc())
        number = small;
    else
        Wide::Store(mpz_class(std::string(text), 10), number);
    return true;
}

BigInt BigInt::FromText(std::string_view text) {
    BigInt number;
    Parse(text, number);
    return number;
}

BigInt BigInt::Power(const BigInt& base, uint32_t exponent) {
    mpz_class result;
    // An exponent of 0 gives 1, even for base 0. MostDigits doesn't limit the result.
    mpz_pow_ui(result.get_mpz_t(), Wide(base).value.get_mpz_t(), exponent);
    BigInt number;
    Wide::Store(std::move(result), number);
    return number;
}

std::string BigInt::ToString() const { return m_large ? m_large->value.get_str() : std::to_string(m_small); }

int64_t BigInt::ToInt64() const {
    if (!m_large) return m_small;
    // A large value lies outside int64, so its sign alone tells which end is nearest.
    return sgn(m_large->value) < 0 ? std::numeric_limits<int64_t>::min() : std::numeric_limits<int64_t>::max();
}

int32_t BigInt::ToInt32() const {
    return static_cast<int32_t>(
        std::clamp<int64_t>(ToInt64(), std::numeric_limits<int32_t>::min(), std::numeric_limits<int32_t>::max()));
}

double BigInt::ToDouble() const { return m_large ? m_large->value.get_d() : static_cast<double>(m_small); }

BigInt& BigInt::operator+=(const BigInt& other) {
    int64_t sum = 0;
    if (!m_large && !other.m_large && !__builtin_add_overflow(m_small, other.m_small, &sum))
        m_small = sum;
    else
        Wide::Store(Wide(*this).value + Wide(other).value, *this);
    return *this;
}

BigInt& BigInt::operator-=(const BigInt& other) {
    int64_t difference = 0;
    if (!m_large && !other.m_large && !__builtin_sub_overflow(m_small, other.m_small, &difference))
        m_small = difference;
    else
        Wide::Store(Wide(*this).value - Wide(other).value, *this);
    return *this;
}

BigInt& BigInt::operator*=(const BigInt& other) {
    int64_t product = 0;
    if (!m_large && !other.m_large && !__builtin_mul_overflow(m_small, other.m_small, &product))
        m_small = product;
    else
        Wide::Store(Wide(*this).value * Wide(other).value, *this);
    return *this;
}

// The smallest int64 divided by -1 doesn't fit, so it takes the long way too.
static bool DividesSmall(int64_t dividend, int64_t divisor) {
    return divisor != -1 || dividend != std::numeric_limits<int64_t>::min();
}

BigInt& BigInt::operator/=(const BigInt& other) {
    // Must come before either way of dividing: an int64 division by 0 is undefined, and GMP's ends
    // the program instead of throwing.
    if (other == 0) throw std::domain_error("BigInt: division by 0");
    if (!m_large && !other.m_large && DividesSmall(m_small, other.m_small))
        m_small /= other.m_small;
    else
        Wide::Store(Wide(*this).value / Wide(other).value, *this);
    return *this;
}

BigInt& BigInt::operator%=(const BigInt& other) {
    if (other == 0) throw std::domain_error("BigInt: division by 0");
    // The smallest int64 % -1 is undefined in C++ although the remainder is 0. Both ways agree on
    // signs: -7 % 2 is -1.
    if (!m_large && !other.m_large && DividesSmall(m_small, other.m_small))
        m_small %= other.m_small;
    else
        Wide::Store(Wide(*this).value % Wide(other).value, *this);
    return *this;
}

std::strong_ordering BigInt::CompareLarge(const BigInt& a, const BigInt& b) {
    // GMP's cmp promises only a sign, which the comparison with 0 turns into an ordering.
    return cmp(Wide(a).value, Wide(b).value) <=> 0;
}
