/*
 * Checks the helpers of GameUtil and the draws of LotteryLogic: short texts for big numbers,
 * encodings, hashes, timestamps, sheets and weighted choice. Most tests compare fixed inputs with
 * exact results. The lottery tests replace the source of random bytes, which makes each draw
 * repeatable.
 */
#include <filesystem>
#include <fstream>

#include <gmock/gmock.h>

#include "common/csv_helper.h"
#include "common/game_util.h"
#include "common/hash_code.h"
#include "common/lottery_logic.h"
#include "common/unix_time.h"
#include "engine/random.h"

static BigInt Thousand(uint32_t power) { return BigInt::Power(1000, power); }

// Each power of 1000 has its letters: 1 is A, 26 is Z, 27 is AA and 53 is BA. Digits are cut and
// not rounded, so 999,999 stays 999.9A instead of becoming 1.0B. Negative numbers are written out
// whole.
TEST(BigNumberText, CutsToOneDigitAfterThePoint) {
    const std::pair<BigInt, const char*> cases[] = {
        {0, "0"},
        {999, "999"},
        {-1'234'567, "-1234567"},
        {1000, "1.0A"},
        {1999, "1.9A"},
        {999'999, "999.9A"},
        {1'000'000, "1.0B"},
        {1'250'000'000, "1.2C"},
        {Thousand(26), "1.0Z"},
        {Thousand(27), "1.0AA"},
        {Thousand(53) * 12, "12.0BA"},
    };
    for (const auto& [amount, text] : cases) EXPECT_EQ(GameUtil::BigInteger::GetUnit(amount), text);
    // ZZ is power 26 * 26 + 26 = 702, the last one with a name. Anything larger shows the highest
    // text.
    EXPECT_EQ(GameUtil::BigInteger::GetUnit(Thousand(5000)), "999.9ZZ");
}

TEST(BigNumberText, ReadsBackWhatItShows) {
    // Digits after the point are read as a number of tenths of the unit, so 1.25A is 1000 + 25 *
    // 100 = 3500. A minus sign is dropped. KA is power 11 * 26 + 1 = 287.
    const std::pair<const char*, BigInt> cases[] = {
        {"0", 0},  {"567", 567}, {"1.2B", 1'200'000},        {"1.25A", 3500},
        {"-5", 5}, {"3A", 3000}, {"2KA", Thousand(287) * 2}, {"999.9ZZ", Thousand(702) * 999 + Thousand(702) / 10 * 9},
    };
    for (const auto& [text, amount] : cases) EXPECT_EQ(GameUtil::BigInteger::UnitToValue(text), amount) << text;
    for (const char* text : {"", "A", "3ABC", "3a", "x.1A"})
        EXPECT_THROW(GameUtil::BigInteger::UnitToValue(text), std::invalid_argument) << text;
}

TEST(GameUtil, ShortTexts) {
    EXPECT_EQ(GameUtil::FormatBytes(5'000'000), "4.77 mb");
    // The unit changes only above its limit, so exactly 1024 kb is still written in kb.
    EXPECT_EQ(GameUtil::FormatBytes(1'048'576), "1024.00 kb");
    EXPECT_EQ(GameUtil::FormatBytes(500), "500.00 bytes");
    EXPECT_EQ(GameUtil::FormatBytes(1), "0 bytes");
    // With true, only one postfix at the very end goes. With false, the text is cut where the
    // postfix stands, along with what follows it.
    EXPECT_EQ(GameUtil::StripPostfix("a.png.png", ".png", true), "a.png");
    EXPECT_EQ(GameUtil::StripPostfix("a.png.bak", ".png", true), "a.png.bak");
    EXPECT_EQ(GameUtil::StripPostfix("a.png.bak", ".png", false), "a");
    EXPECT_EQ(GameUtil::EscapeURL("a b+c&고"), "a%20b%2Bc%26%EA%B3%A0");
    // Lengths 0 to 3 cover each remainder of the three-byte groups of Base64, and the last text is
    // not valid UTF-8.
    for (const char* bytes : {"", "a", "ab", "abc", "\xff\xfe\xfd"})
        EXPECT_EQ(GameUtil::FromBase64Url(GameUtil::ToBase64Url(std::string_view(bytes))), bytes);
}

TEST(GameUtil, CounterTakesItsTimeButNeverLong) {
    EXPECT_FLOAT_EQ(GameUtil::CalcDuration(10, 10), 0);
    EXPECT_FLOAT_EQ(GameUtil::CalcDuration(0, 10), 0.5f);
    EXPECT_FLOAT_EQ(GameUtil::CalcDuration(0, 500), 1);
    EXPECT_FLOAT_EQ(GameUtil::CalcDuration(0, 6000), 1.2f);
}

// Draws with bytes that the test chooses.
class Lottery : public testing::Test {
protected:
    static char Draw(const LotteryLogic::Weights<char>& weights, uint32_t drawn) {
        Random::SetSecureSource([drawn](std::span<uint8_t> bytes) {
            // Writes the number with its highest byte first. The shift reaches 0 at the fourth
            // byte, so this serves requests of at most four bytes.
            for (size_t i = 0; i < bytes.size(); ++i) bytes[i] = static_cast<uint8_t>(drawn >> (24 - 8 * i));
        });
        char choice = '?';
        const bool found = LotteryLogic::Choice(weights, choice);
        EXPECT_EQ(found, !weights.empty());
        return choice;
    }
    static constexpr uint32_t Quarter = 0x40000000, Most = 0xFFFFFFFF;
};

TEST_F(Lottery, GivesEachItsShare) {
    // The weights add up to 4, so the lowest quarter of the 32-bit range belongs to 'a'. The draws
    // keep 1000 away from the border, which leaves room for rounding there.
    const LotteryLogic::Weights<char> weights{{'a', 1}, {'b', 3}};
    EXPECT_EQ(Draw(weights, 0), 'a');
    EXPECT_EQ(Draw(weights, Quarter - 1000), 'a');
    EXPECT_EQ(Draw(weights, Quarter + 1000), 'b');
    EXPECT_EQ(Draw(weights, Most), 'b');
}

TEST_F(Lottery, AlwaysDrawsSomethingWhenThereIsSomething) {
    // Draw starts with '?', so '\0' shows that Choice resets its result even when it finds
    // nothing.
    EXPECT_EQ(Draw({}, 0), '\0');
    EXPECT_EQ(Draw({{'a', 0}}, 0), 'a');
    EXPECT_EQ(Draw({{'a', 0}, {'b', 0}, {'c', 0}}, 0), 'c');
    // A draw of 0 must pass over 'a', which has no weight. Only when all weights are 0 does the
    // last entry win.
    EXPECT_EQ(Draw({{'a', 0}, {'b', 5}, {'c', 0}}, 0), 'b');
    EXPECT_EQ(Draw({{'a', 1}, {'b', 1}, {'c', 1}}, Most), 'c');
}

TEST(GameUtil, NamesEverythingDifferently) {
    const std::string guid = GameUtil::NewGuid();
    EXPECT_THAT(guid, testing::MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}"));
    EXPECT_NE(guid, GameUtil::NewGuid());
}

TEST_F(Lottery, TellsTheSharesInTheOrderOfTheWeights) {
    // The shares are running sums in percent: 1 of 4 gives 25. The last entry ends at NextAfter100
    // instead of 100, even when its own weight is 0.
    const std::pair<LotteryLogic::Weights<char>, std::vector<float>> cases[] = {
        {{{'a', 1}, {'b', 3}}, {25, LotteryLogic::NextAfter100}},
        {{{'a', 0}, {'b', 1}, {'c', 1}, {'d', 0}}, {0, 50, 100, LotteryLogic::NextAfter100}},
        {{}, {}}};
    for (const auto& [weights, expected] : cases) {
        std::vector<float> shares;
        for (const auto& [alternative, upTo] : LotteryLogic::MakeProbabilityTable(weights)) shares.push_back(upTo);
        EXPECT_EQ(shares, expected);
    }
}

TEST(GameUtil, HashesTextsByTheirUtf16Units) {
    // Each step multiplies by 31, adds the next unit and wraps at 32 bits: (97 * 31 + 98) * 31 +
    // 99 = 96354.
    const std::pair<const char*, int32_t> cases[] = {
        {"", 0}, {"abc", 96354}, {"polygenelubricants", std::numeric_limits<int32_t>::min()}, {"고래", 1'418'936}};
    for (const auto& [text, hash] : cases) EXPECT_EQ(GameUtil::GetHashCode(text), hash) << text;
    EXPECT_EQ(GameUtil::GetKeyChainName("island", "abc"), "island-96354");
}

TEST(GameUtil, CountsSecondsFromTheMorningOf1970) {
    const DateTime noon = DateTime::FromDate(1970, 1, 2, 12);
    EXPECT_EQ(GameUtil::ConvertToUnixTimestamp(noon.AddSeconds(0.9)), 36 * 3600);
    EXPECT_EQ(GameUtil::ConvertFromUnixTimestamp(36 * 3600), noon);
    // The KST functions take the time as Korean clock time, nine hours ahead of UTC: 36 - 9 = 27
    // hours.
    EXPECT_EQ(GameUtil::ConvertToUnixTimestampKST(noon), 27 * 3600);
    EXPECT_EQ(GameUtil::ConvertFromUnixTimestampKST(27 * 3600), noon);
}

TEST(GameUtil, ReadsSheetsOfKoreanWindows) {
    const auto file = std::filesystem::path(testing::TempDir()) / "brinefold-sheet.csv";
    // The bytes are 고래 in the Korean code page, not in UTF-8. The temporary stream closes at the
    // end of this statement, so the file is complete before it is read.
    std::ofstream(file, std::ios::binary) << "whale;\xB0\xED\xB7\xA1,7\r\n\r\nwhale shark;,8\r\n";
    const GameUtil::CSVHelper sheet(file, ",;");
    // Removed before the lookups, so the sheet must have read everything in its constructor. The
    // last check needs the file gone.
    std::filesystem::remove(file);
    EXPECT_EQ(sheet.GetValue("whale", 1), "고래");
    // The beginning of a key is enough to find its row, and the first match wins. The empty field
    // between ; and , keeps its column.
    EXPECT_EQ(sheet.GetValue("whale s", 2), "8");
    EXPECT_EQ(sheet.GetValue("whale", 9), "");
    EXPECT_EQ(sheet.GetValue("otter", 1), "");
    EXPECT_THROW(GameUtil::CSVHelper(file, ","), std::runtime_error);
}
