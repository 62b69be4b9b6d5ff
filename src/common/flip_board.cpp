/*
 * Reads the limits and rewards of the cards from the event settings, and tells whether a board has
 * unmatched cards; an empty board has none.
 */
#include "common/flip_board.h"

#include <algorithm>

#include <fmt/format.h>

#include "common/tables/game_setting.h"

bool FlipBoard::IsOpen(const std::vector<int32_t>& cards) {
    return std::ranges::any_of(cards, [](int32_t card) { return card == Down || card == Up; });
}

int32_t FlipBoard::FlipsOfDay() {
    return GameSetting::EventInt("FlipCardDailyFreeCount") + GameSetting::EventInt("FlipCardDailyAdvertisementCount");
}

std::vector<int32_t> FlipBoard::Rewards(int32_t cleared) {
    const char* series = cleared > 0 ? "FlipCardRepeatReward" : "FlipCardFirstReward";
    std::vector<int32_t> packages;
    // The names count from 0: for a first board and a count of 2, FlipCardFirstReward-0 and
    // FlipCardFirstReward-1.
    for (int32_t i = 0; i < GameSetting::EventInt("FlipCardLimitedRewardCount"); ++i)
        packages.push_back(GameSetting::EventInt(fmt::format("{}-{}", series, i)));
    return packages;
}
