/*
 * Checks how Letters counts, cuts, trims and filters text in units that a reader sees as one
 * letter, however many code points each takes. AsName turns any text into an acceptable name,
 * perhaps an empty one, while IsName tells whether a text can stand as it is. Accepted names are
 * also shaped with the game's fonts, so that the filter and the fonts stay in step.
 */
#include <gtest/gtest.h>

#include "common/letters.h"
#include "engine/interface/fonts.h"

TEST(LettersTest, AreCountedAsPeopleDo) {
    // These are extended grapheme clusters: joined emoji, pairs of regional indicators and the
    // Thai vowel after its consonant each count as one.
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
    // The limit counts letters, not bytes: a, b, c and the whole family make four.
    EXPECT_EQ(Letters::First("abc" + family + accent + "x", 4), "abc" + family);
    EXPECT_EQ(Letters::First("abc" + family + accent + "x", 5), "abc" + family + accent);
    EXPECT_EQ(Letters::First("abc", 12), "abc");
    EXPECT_EQ(Letters::First("abc", 0), "");
}

TEST(LettersTest, NamesCanBeSeenAndKeepToTheirLine) {
    const std::string pile = "\u0301\u0302\u0303\u0304", emoji = "\U0001F469\u200D", jamo = "\u1100";
    const auto times = [](int count, const std::string& text) {
        std::string all;
        for (int i = 0; i < count; ++i) all += text;
        return all;
    };
    // Twelve letters of the first text end in a blank, which is trimmed again after the cut. A
    // letter keeps four marks at most here, and an endless chain of emoji or jamo comes back as
    // twelve code points. Hebrew and Arabic characters are dropped before the letters are counted,
    // otherwise twelve of them would leave no room for Moby. Marks with nothing to stand on and
    // characters that show nothing give an empty name.
    for (const auto& [text, name] : {std::pair<std::string, std::string>("  Moby of the Seven Seas", "Moby of the"),
                                     {"Zo" + times(1000, pile) + "e", "Zo" + pile + "e"},
                                     {times(4000, emoji), times(6, emoji)},
                                     {times(4000, jamo), times(12, jamo)},
                                     {"\u3164\u200B\u2800\u00AD", ""},
                                     {"שָׁלוֹם", ""},
                                     {"مَرحبًا يا حوت", ""},
                                     {"Moby شًكرًا!", "Moby !"},
                                     {times(12, "א") + "Moby", "Moby"},
                                     {"ـMoby؟", "Moby"},
                                     {"\U00013000\uE000", ""},  // of the pyramids, and of nobody
                                     {"\u0301\uFE0F", ""},
                                     {"", ""}})
        EXPECT_EQ(Letters::AsName(text), name) << text.substr(0, 100);
    // The family is 11 code points long and still one letter. The flag is spelled with invisible
    // tag characters, which must be kept inside it.
    for (const char* name : {"\U0001F468\U0001F3FD\u200D\U0001F469\U0001F3FD\u200D\U0001F467\U0001F3FD\u200D\U0001F466"
                             "\U0001F3FD",                                                              // a family
                             "\U0001F3F4\U000E0067\U000E0062\U000E0073\U000E0063\U000E0074\U000E007F",  // a flag
                             "ที่รัก", "नमस्ते", "Việt", "e\u0323\u0302", "1"})
        EXPECT_TRUE(Letters::IsName(name)) << name;
}

// Whales of all the world, and what the young make of their names.
TEST(LettersTest, WhatCanBeANameIsDrawn) {
    for (const char* name :
         {"whale",    "φάλαινα", "кит",    "고래",     "くじら", "クジラ",     "鯨魚", "ㄐㄧㄥ", "วาฬ",
          "ປາວານ",    "ត្រីបាឡែន", "ဝေလငါး", "ཉ་ཆེན",     "ह्वेल",    "তিমি",       "ਵ੍ਹੇਲ",  "વ્હેલ",    "ତିମି",
          "திமிங்கலம்", "తిమింగలం",  "ತಿಮಿಂಗಿಲ",  "തിമിംഗലം", "තල්මසා",  "ვეშაპი",     "կետ",  "ዓሣ ነባሪ", "ক্\u200Cষ",
          "𝓜𝓸𝓫𝔂",     "★Moby✿",  "꧁Moby꧂", "ᏣᎳᎩ",      "♛☽✧",    "\U0001F433", "฿oss", "नमस्ते।"}) {
        EXPECT_TRUE(Letters::IsName(name)) << name;
        // The length 1 is given explicitly because "\0" read as a C string would be empty. Both
        // styles are shaped, since a character may be drawn in one and missing in the other. Glyph
        // 0 is what a font uses for characters it lacks.
        for (const char* bold : {"\0", "\1"})
            for (const Fonts::Glyph& glyph : Fonts::Shape(name, {bold, 1})->glyphs) EXPECT_NE(glyph.id, 0u) << name;
    }
}

TEST(LettersTest, BlanksOfAllLanguagesGoFromBothEnds) {
    // Blanks inside the text stay, and a text of nothing but blanks becomes empty.
    for (const auto& [text, trimmed] : {std::pair(" \t Moby \n", "Moby"),
                                        {"\u3000モビー\u3000", "モビー"},
                                        {"\u00A0a b\u00A0", "a b"},
                                        {" \u3000 ", ""},
                                        {"", ""}})
        EXPECT_EQ(Letters::Trimmed(text), trimmed);
}
