/*
 * Checks shaping and line layout on real sentences in many languages. Shaping gives glyphs, each
 * tied to a byte of the source text, and the byte offsets where a line may break; the layout then
 * places glyphs on lines within a width. The current language is state shared through Fonts, so a
 * test that sets it affects everything shaped afterwards until it is set again.
 */
#include <gmock/gmock.h>

#include "engine/interface/rect.h"
#include "engine/interface/text_layout.h"

namespace {
class TextTest : public testing::Test {
protected:
    // Without this, a test that ends in Thai or Korean would pass its language on to the next one.
    void TearDown() override { Fonts::SetLanguage("en"); }

    // What stands on each line.
    static std::vector<std::string> LinesOf(const std::string& text, float width, float size = 20) {
        const TextLayout layout(text, {.size = size}, width);
        std::vector<std::string> lines;
        for (const TextLayout::Line& line : layout.Lines()) {
            // The half unit allows for rounding. Every caller gets this width check along with the
            // lines.
            EXPECT_LE(line.width, width + 0.5f) << text;
            const auto byte = [&](uint32_t glyph) { return layout.Glyphs()[glyph].glyph.byte; };
            const size_t from = byte(line.firstGlyph);
            // endGlyph is one past the line's last glyph, so it names the first glyph of the next
            // line. The last line has no such glyph and runs to the end of the text instead.
            const size_t end = &line == &layout.Lines().back() ? text.size() : byte(line.endGlyph);
            // Only blanks are trimmed from the end; a newline stays, which is why a forced break
            // shows up as "one\n".
            lines.push_back(text.substr(from, end - from));
            while (lines.back().ends_with(' ')) lines.back().pop_back();
        }
        return lines;
    }
};

TEST_F(TextTest, EveryLanguageHasItsLetters) {
    const std::pair<const char*, const char*> texts[] = {{"ko", "거대한 고래를 키워 보세요"},
                                                         {"ja", "大きなクジラを育てよう"},
                                                         {"en", "Feed the giant whale!"},
                                                         {"zh-Hans", "喂养巨大的鲸鱼"},
                                                         {"zh-Hant", "餵養巨大的鯨魚"},
                                                         {"de", "Füttere den großen Wal"},
                                                         {"fr", "Nourrissez la baleine – ça œuvre"},
                                                         {"es", "¡Alimenta a la ballena! ñ"},
                                                         {"pt", "Alimente a baleia, coração"},
                                                         {"ru", "Накормите гигантского кита"},
                                                         {"id", "Beri makan paus raksasa"},
                                                         {"it", "Nutri la balena, perché è più"},
                                                         {"th", "ให้อาหารวาฬยักษ์ที่นี่"},
                                                         {"vi", "Hãy cho cá voi khổng lồ ăn ngữ"}};
    for (const auto& [language, text] : texts) {
        Fonts::SetLanguage(language);
        const auto run = Fonts::Shape(text, "\1");
        EXPECT_GT(run->width, 3) << language;
        // Glyph 0 is what a font gives for a character it lacks.
        for (const Fonts::Glyph& glyph : run->glyphs) EXPECT_NE(glyph.id, 0u) << language << " at byte " << glyph.byte;
    }
}

// 骨 is one Unicode character for all these languages, so only the language can decide which form
// is drawn.
TEST_F(TextTest, ChineseCharactersTakeTheShapesOfTheLanguage) {
    const auto glyph = [](const char* language) {
        Fonts::SetLanguage(language);
        const Fonts::Glyph first = Fonts::Shape("骨", "\1")->glyphs.front();
        // A glyph id means something only within its face, so the two are compared together.
        return std::pair(first.face, first.id);
    };
    EXPECT_NE(glyph("ja"), glyph("zh-Hans"));
    EXPECT_NE(glyph("zh-Hans"), glyph("zh-Hant"));

    // A text in another language than the game's, such as that language's own name.
    const auto japanese = glyph("ja");
    // The game's language is now Korean, so only the third argument of Shape can bring the
    // Japanese form.
    Fonts::SetLanguage("ko");
    const Fonts::Glyph named = Fonts::Shape("骨", "\1", "ja")->glyphs.front();
    EXPECT_EQ(std::pair(named.face, named.id), japanese);
    // If Korean drew the same glyph, the check above would pass even with the argument ignored.
    EXPECT_NE(glyph("ko"), japanese);
}

TEST_F(TextTest, LinesBreakByTheRulesOfTheLanguage) {
    using testing::ElementsAre;
    EXPECT_THAT(LinesOf("The whale is hungry", 110), ElementsAre("The whale", "is hungry"));
    EXPECT_THAT(LinesOf("one\ntwo", 500), ElementsAre("one\n", "two"));
    EXPECT_GT(LinesOf("Donaudampfschifffahrt", 80).size(), 2u) << "a word that is too long is cut";
    Fonts::SetLanguage("ja");
    EXPECT_THAT(LinesOf("クジラは元気だ。", 150), ElementsAre("クジラは", "元気だ。"))
        << "no line begins with a full stop";
    Fonts::SetLanguage("ko");
    EXPECT_THAT(LinesOf("거대한 고래를 키워", 150), ElementsAre("거대한 고래를", "키워"));
    Fonts::SetLanguage("th");
    EXPECT_THAT(LinesOf("ให้อาหารวาฬยักษ์", 100), ElementsAre("ให้อาหาร", "วาฬยักษ์")) << "Thai writes no spaces";
}

TEST_F(TextTest, LinesBreakBetweenWordsAlsoWhereNoBlanksStand) {
    // Each bar marks an expected break and is removed before shaping. A blank belongs to the piece
    // before the break, hence "고래가 |".
    const std::pair<const char*, const char*> texts[] = {{"ja", "来てくれて|うれしいな"},
                                                         {"ja", "街角の|お店の|パンくずを|目当てに|来ます。"},
                                                         {"ja", "ふきだしを|タップして|建てよう。"},
                                                         {"ja", "写真を|保存するため、|許可して|ください。"},
                                                         {"ja", "石切り場|3階"},
                                                         {"ja", "しーっ。|本が|夢を|見ています。"},
                                                         {"zh-hans", "睡懒觉，|然后|把|梦|全|讲给|你|听。"},
                                                         {"zh-hant", "今天|就到|這裡，|明天|見！"},
                                                         {"ko", "고래가 |배고파 |보여요. |먹여 |줘요!"},
                                                         {"th", "พอล|ลี่|ไป|ช้า ๆ"}};
    for (const auto& [language, pieces] : texts) {
        std::string text = pieces, found;
        std::erase(text, '|');
        size_t from = 0;
        // Breaks are byte offsets in rising order. For "石切り場|3階" the first piece is four
        // characters of three bytes, so the break is at 12.
        for (const uint32_t at : Fonts::Shape(text, "\1", language)->breaks) {
            found += text.substr(from, at - from) + "|";
            from = at;
        }
        // The rest is added without a bar, so a break reported at the very end of the text would
        // fail.
        EXPECT_EQ(found + text.substr(from), pieces) << language;
    }
}

TEST_F(TextTest, TagsColourAndEmbolden) {
    const TextLayout::Look look{.size = 20, .bold = false};
    const TextLayout layout("a<color=#ff0000>b</color><b>c</b><i>", look, 0);
    // Three letters plus the three characters of "<i>" make six.
    ASSERT_EQ(layout.Glyphs().size(), 6u) << "an unknown tag stands as it is";
    EXPECT_FALSE(layout.Glyphs()[0].tinted);
    EXPECT_EQ(layout.Glyphs()[1].colour, glm::vec4(1, 0, 0, 1));
    EXPECT_FALSE(layout.Glyphs()[2].tinted);
    // Bold comes from a different face, so the plain first letter serves as the comparison.
    EXPECT_NE(layout.Glyphs()[2].glyph.face, layout.Glyphs()[0].glyph.face);
}

TEST_F(TextTest, ARunningNumberDoesntJitter) {
    const auto pens = [](std::string_view text, bool even) {
        std::vector<float> pens;
        const TextLayout layout(text, {.evenDigits = even}, 0);
        // A pen is where a glyph starts, so the width of the last digit shows only in the position
        // of the A behind it.
        for (const TextLayout::Glyph& each : layout.Glyphs()) pens.push_back(each.pen.x);
        return pens;
    };
    // The digits must differ in width to begin with, or the next check would prove nothing.
    ASSERT_NE(pens("1.17A", false), pens("4.80A", false));
    EXPECT_EQ(pens("1.17A", true), pens("4.80A", true));
}

TEST_F(TextTest, NoLineEndsInALonelyWord) {
    const TextLayout::Look look{.size = 20};
    const std::string text = "Good morning! The whale has slept well.";
    // Just too narrow for one line, so plain layout pushes only the end of the sentence down.
    const float width = TextLayout::WidthOf(text, look) - 10;
    ASSERT_LT(TextLayout(text, look, width).Lines().back().width, width / 4);
    const TextLayout balanced = TextLayout::Balanced(text, look, width);
    ASSERT_EQ(balanced.Lines().size(), 2u);
    EXPECT_GT(balanced.Lines().back().width, width * 0.4f);
    // Here the text's own newline already splits it into short lines, and balancing must leave the
    // extent as it was.
    EXPECT_EQ(TextLayout::Balanced("Good morning!\nSleep well.", look, width).Extent(),
              TextLayout("Good morning!\nSleep well.", look, width).Extent());
}

TEST_F(TextTest, TooMuchTextShrinksOrIsCut) {
    const TextLayout::Look look{.size = 40};
    const std::string text = "A whale carries a small world on its back";
    // One room is wide and low, the other narrow and high, so the text wraps differently in each.
    for (const glm::vec2 room : {glm::vec2(300, 100), {150, 200}}) {
        const TextLayout fitting = TextLayout::Fitting(text, look, 8, room, true);
        EXPECT_LT(fitting.Size(), 40);
        EXPECT_GT(fitting.Extent().y, room.y * 0.6f) << "no smaller than needed";
        EXPECT_LE(fitting.Extent().y, room.y + 0.5f);
    }
    // The word has no blank, so a second line could only come from cutting it.
    EXPECT_EQ(TextLayout::Fitting("Überspringen", look, 8, {180, 100}, true).Lines().size(), 1u) << "words stay whole";
    const TextLayout cut = TextLayout::Cut(text, look, {300, 60}, false);
    EXPECT_LE(cut.Extent().x, 300.5f);
    // The lower bound catches a cut that drops far more text than the width demands.
    EXPECT_GT(cut.Extent().x, 240);
    // Text that already fits keeps its natural width.
    EXPECT_FLOAT_EQ(TextLayout::Cut("short", look, {300, 60}, false).Extent().x, TextLayout::WidthOf("short", look));
}
}  // namespace
