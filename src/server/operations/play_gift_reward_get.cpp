/*
 * Opens a present with two parts: one drawn by weight from gold, hearts or growth items, and one
 * that comes whatever the draw says. Gold and hearts are worked out from the rates in the request,
 * the rest comes from packages. Both parts are granted and sent back.
 */
#include <algorithm>

#include "common/lottery_logic.h"
#include "common/tables/event_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/present_operations.h"
#include "server/selling.h"
#include "server/server_steps.h"

namespace {
constexpr int32_t AllWeights = 100;
constexpr const char* GrowthItems = "treats";

// What the player makes in so many seconds, and never nothing.
std::vector<ServerParameter::Item> Income(std::string_view currency, const std::string& rate, int32_t seconds) {
    // A rate of 2 over 60 seconds makes 120; a rate of 0 still makes 1.
    return {{CurrencyID(currency), std::max(ReadRate(rate) * seconds, BigInt(1)).ToString()}};
}

// When a present is there, only the game knows. It holds gold, hearts, or what helpers grow on, and always seashells.
WebResponse::PlayGiftRewardGet PlayGiftRewardGet(Call& call, const WebRequest::PlayGiftRewardGet& request) {
    const auto* present = RowOf<DSPlaygift>(request.playGiftID);
    if (!present) throw Refusal("There is no such present.");
    const int32_t gold = present->GoldTimeRewardActiveWitght, hearts = present->HeartTimeRewardActiveWitght;
    enum class Content : uint8_t { Growth, Hearts, Gold } content{};
    // Growth gets what the other two leave of 100: with gold 30 and hearts 50 it weighs 20. With
    // 70 and 50 it weighs 0, as the lower bound keeps the weight from going negative.
    LotteryLogic::Choice<Content>(
        {{Content::Growth, std::max(AllWeights - gold - hearts, 0)}, {Content::Hearts, hearts}, {Content::Gold, gold}},
        content);
    WebResponse::PlayGiftRewardGet reply;
    if (content == Content::Gold)
        reply.rewards = Income("gold", request.RegenPerGold, present->GoldTimeRewardValue);
    else if (content == Content::Hearts)
        reply.rewards = Income("heart", request.RegenPerHeart, present->HeartTimeRewardValue);
    else
        reply.rewards = ContentsOf(DrawPackage(GrowthItems));
    reply.guaranteedRewards = ContentsOf(DrawPackage(present->GuaranteedRewardType));
    GrantItems(call, reply.rewards);
    GrantItems(call, reply.guaranteedRewards);
    return reply;
}
const Operation operation(PlayGiftRewardGet);
}  // namespace
