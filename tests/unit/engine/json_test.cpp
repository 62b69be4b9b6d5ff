/*
 * Puts the JSON writer and reader through structs whose members are declared with FIELDS. Message
 * nests Reward in a list and in an optional, so one round trip passes through nested objects as
 * well as plain values. The other tests feed hand-written JSON to ReadJson, for what it converts,
 * what it skips and what it turns down.
 */
#include "engine/json.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;

namespace {
enum class Weather { Calm, Storm = 5 };
struct Reward {
    int id = 0;
    // A default other than empty shows whether reading touched the field: a null in the list of
    // rewards leaves "1" here.
    std::string count = "1";
    FIELDS(id, count)
};
struct Message {
    int64_t time = 0;
    bool isNew = true;
    float weight = 0.5f;
    std::string text;
    Weather weather = Weather::Calm;
    std::vector<Reward> rewards;
    std::map<int, std::string> names;
    std::optional<Reward> extra;
    std::array<int, 2> pair{};
    FIELDS(time, isNew, weight, text, weather, rewards, names, extra, pair)
};

TEST(Json, WhatIsWrittenReadsBackTheSame) {
    Message message;
    message.time = -9'000'000'000;
    message.weight = 0.1f;
    message.text = "a \"b\"\n\x01 고래 \\";
    message.weather = Weather::Storm;
    message.rewards = {{3, "12345678901234567890"}, {}};
    message.names = {{-1, "x"}, {7, "y"}};
    message.extra = Reward{9, ""};
    const std::string json = WriteJson(message);
    Message again;
    std::string error;
    ASSERT_TRUE(ReadJson(json, again, &error)) << error;
    // Comparing the second writing with the first covers every field, though Message has no
    // comparison of its own.
    EXPECT_EQ(WriteJson(again), json);
    EXPECT_EQ(again.text, message.text);
    EXPECT_EQ(again.extra->id, 9);
    EXPECT_EQ(WriteJson(Reward{}), R"({"id":0,"count":"1"})");
}

TEST(Json, AnotherVersionsMessageIsUnderstood) {
    Message message;
    std::string error;
    // Unknown keys are skipped with all they hold, and null leaves a default. A number read into a
    // text keeps its letters, so 5.50 does not become 5.5. 3.0 passes as a whole number, and the
    // third entry of a pair is dropped.
    ASSERT_TRUE(ReadJson(R"({"new":{"a":[1,{"b":2}]}, "time":"12", "isNew":0, "text":5.50, "weather":"Storm",
                             "rewards":[{"count":18446744073709551615}, null], "weight":2, "extra":null,
                             "names":null, "pair":[3.0, 4, 5]})",
                         message, &error))
        << error;
    EXPECT_EQ(message.time, 12);
    EXPECT_FALSE(message.isNew);
    EXPECT_EQ(message.text, "5.50");
    EXPECT_EQ(message.weather, Weather::Storm);
    ASSERT_EQ(message.rewards.size(), 2u);
    EXPECT_EQ(message.rewards[0].count, "18446744073709551615");
    EXPECT_EQ(message.rewards[1].count, "1");
    EXPECT_FALSE(message.extra);
    EXPECT_THAT(message.pair, ElementsAre(3, 4));
}

TEST(Json, AnErrorTellsItsPlaceAndLeavesTheValue) {
    // The text {"time":3 has nine letters, so its missing end is reported at column 10. The
    // brackets stand under an unknown key: the limit on depth holds for skipped values, too.
    const std::pair<std::string, const char*> cases[] = {
        {R"({"time":3,"rewards":[{"id":1},{"id":"many"}]})", "rewards[1].id: expected a whole number, found \"many\""},
        {R"({"rewards":{"id":1}})", "rewards: expected a list, found an object"},
        {R"({"text":["a"]})", "text: expected a text, found a list"},
        {R"({"pair":[3000000000]})", "pair[0]: expected a whole number up to 2147483647, found 3000000000"},
        {R"({"names":{"7":[]}})", "names.7: expected a text, found a list"},
        {R"({"rewards":5})", "rewards: expected a list, found 5"},
        {R"({"time":3)", "line 1, column 10"},
        {"", "line 1, column 1:"},
        {"{\"text\":\"\xff\"}", "invalid"},
        {R"({"time":3} x)", "column 12"},
        {R"({"unknown":)" + std::string(100'000, '['), "nested too deeply"},
    };
    for (const auto& [json, expected] : cases) {
        Message message;
        std::string error;
        EXPECT_FALSE(ReadJson(json, message, &error)) << json;
        EXPECT_THAT(error, HasSubstr(expected));
        // Some cases hold a good time of 3 before the broken part, so a 0 here means that a failed
        // reading hands over nothing, not even what it had understood.
        EXPECT_EQ(message.time, 0);
    }
}

TEST(Json, BrokenLettersAreReplacedSoThatTheTextStaysReadable) {
    Reward reward{1, "a\xff z"};
    Reward again;
    ASSERT_TRUE(ReadJson(WriteJson(reward), again));
    EXPECT_EQ(again.count, "a\uFFFD z");
}
}  // namespace
