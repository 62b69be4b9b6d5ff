#include <gtest/gtest.h>

#include "common/letters.h"

TEST(LettersTest, AreCountedAsPeopleDo) {
    for (const auto& [text, count] : {std::pair("", 0u),
                                      {"Moby", 4},
                                      {"고래", 2},
                                      {"e\u0301te\u0301", 3},                             // accents on their own
                                      {"\U0001F469\u200D\U0001F469\u200D\U0001F467", 1},  // a family
                                      {"\U0001F1EB\U0001F1EF", 1},                        // a flag
                                      {"น้ำ", 1}})
        EXPECT_EQ(Letters::Count(text), count) << text;
}

TEST(LettersTest, NoneIsCutInHalf) {
    const std::string family = "\U0001F469\u200D\U0001F469\u200D\U0001F467", accent = "e\u0301";
    EXPECT_EQ(Letters::First("abc" + family + accent + "x", 4), "abc" + family);
    EXPECT_EQ(Letters::First("abc" + family + accent + "x", 5), "abc" + family + accent);
    EXPECT_EQ(Letters::First("abc", 12), "abc");
    EXPECT_EQ(Letters::First("abc", 0), "");
}

TEST(LettersTest, BlanksOfAllLanguagesGoFromBothEnds) {
    for (const auto& [text, trimmed] : {std::pair(" \t Moby \n", "Moby"),
                                        {"\u3000モビー\u3000", "モビー"},
                                        {"\u00A0a b\u00A0", "a b"},
                                        {" \u3000 ", ""},
                                        {"", ""}})
        EXPECT_EQ(Letters::Trimmed(text), trimmed);
}
