/*
 * Checks BigInt where its values leave the range of 64-bit integers, and how it divides, reads
 * text and converts back to built-in types. Results too large for a literal are compared as
 * decimal text or with numbers that Big parses, so many checks also lean on ToString and FromText.
 */
#include <gtest/gtest.h>

#include "common/big_int.h"

static BigInt Big(std::string_view text) { return BigInt::FromText(text); }

TEST(BigInt, CalculatesAcrossTheEdgeOfSmallNumbers) {
    const BigInt most = std::numeric_limits<int64_t>::max();
    const BigInt least = std::numeric_limits<int64_t>::min();
    EXPECT_EQ((most + 1).ToString(), "9223372036854775808");
    EXPECT_EQ(most + 1 - 1, most);
    EXPECT_EQ((least - 1).ToString(), "-9223372036854775809");
    EXPECT_EQ((-least).ToString(), "9223372036854775808");
    EXPECT_EQ((least / -1).ToString(), "9223372036854775808");
    // With plain int64_t this remainder is undefined, because the quotient 2^63 does not fit.
    EXPECT_EQ(least % -1, 0);
    EXPECT_EQ((most * most).ToString(), "85070591730234615847396907784232501249");
    EXPECT_EQ(most * most / most, most);
    EXPECT_EQ(BigInt(std::numeric_limits<uint64_t>::max()).ToString(), "18446744073709551615");
    EXPECT_EQ(BigInt::Power(10, 30).ToString(), "1" + std::string(30, '0'));

    // The operand is also the target here, so += must not read digits that it has already
    // overwritten.
    BigInt self = most;
    self += self;
    EXPECT_EQ(self / 2, most);
}

TEST(BigInt, DividesTowardZeroAndRefusesZero) {
    // Quotient and remainder belong together: -3 * 2 + -1 = -7. The remainder takes the sign of
    // the dividend.
    EXPECT_EQ(BigInt(-7) / 2, -3);
    EXPECT_EQ(BigInt(-7) % 2, -1);
    EXPECT_EQ(Big("-70000000000000000000") / Big("20000000000000000000"), -3);
    EXPECT_THROW(BigInt(1) / 0, std::domain_error);
    EXPECT_THROW(BigInt::Power(10, 40) % 0, std::domain_error);
}

TEST(BigInt, ReadsDecimalTextsOnly) {
    for (const char* text : {"0", "-5", "0123", "+5", "123456789012345678901234567890"}) {
        BigInt number;
        EXPECT_TRUE(BigInt::Parse(text, number)) << text;
    }
    EXPECT_EQ(Big("0123"), 123);
    EXPECT_EQ(Big(std::string(5000, '0') + "5"), 5);
    // A text that is too long becomes the largest number of MostDigits digits with its sign kept.
    // If MostDigits were 3, this would be -999 + 1000 = 1. Leading zeros do not count toward the
    // length, as the line before shows.
    EXPECT_EQ(Big("-1" + std::string(5000, '0')) + BigInt::Power(10, BigInt::MostDigits), 1) << "no longer than useful";
    BigInt number = 7;
    for (const char* text : {"", "-", "+-5", "1 000", "0x10", "1.5", "12a"})
        EXPECT_FALSE(BigInt::Parse(text, number)) << text;
    // A refused text leaves the target as it was.
    EXPECT_EQ(number, 7);
}

TEST(BigInt, StaysInRangeWhenItNarrows) {
    // Values outside the target type stop at its nearest end instead of wrapping around.
    EXPECT_EQ(Big("99999999999999999999").ToInt64(), std::numeric_limits<int64_t>::max());
    EXPECT_EQ(BigInt(-5'000'000'000).ToInt32(), std::numeric_limits<int32_t>::min());
    EXPECT_EQ(BigInt(1e20).ToString(), "100000000000000000000");
    EXPECT_EQ(BigInt(-2.9), -2);
    EXPECT_DOUBLE_EQ(Big("-100000000000000000000").ToDouble(), -1e20);
    EXPECT_LT(Big("-99999999999999999999"), 1);
    EXPECT_GT(Big("99999999999999999999"), std::numeric_limits<int64_t>::max());
}
