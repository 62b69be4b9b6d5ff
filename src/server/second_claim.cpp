#include "server/second_claim.h"

#include <algorithm>
#include <array>

#include <fmt/core.h>

#include "common/account/inventory.h"
#include "common/game_util.h"
#include "common/wire/event_operations.h"
#include "common/wire/present_operations.h"
#include "common/wire/quest_operations.h"
#include "common/wire/shop_operations.h"
#include "server/operation.h"

namespace {
// What lies on the island and who has watched a film, only the game knows. Of an achievement the next level may be
// reached, too.
constexpr std::array MayComeAgain{
    WebRequest::CompleteAchievements::Endpoint.path, WebRequest::PlayGiftRewardGet::Endpoint.path,
    WebRequest::LootingEventGet::Endpoint.path, WebRequest::WatchingAdvertisement::Endpoint.path,
    WebRequest::RotationShopPurchase::Endpoint.path};

// Several of a kind may be had in a day, each for a film.
bool IsPaidByFilm(std::string_view body) {
    WebRequest::Purchase purchase;
    return ReadJson(body, purchase) && GameUtil::IsSameWord(purchase.PaymentType, "advertisement");
}
}  // namespace

std::string ClaimAgain(const Operation& operation, const Call& done, std::string_view body) {
    if (std::ranges::find(MayComeAgain, operation.Path()) != MayComeAgain.end() || IsPaidByFilm(body)) return {};
    Player player = done.player;
    Call again{.player = player,
               .account = player.account,
               .now = done.now,
               .mark = done.mark,
               .keyDate = done.keyDate,
               .values = done.values,
               .countedByGame = Inventory::CountedByGame(player.account),
               .claim = done.claim,
               .notices = done.notices};
    try {
        operation.Answer(again, body);
    } catch (const Refusal&) {
        return {};
    }
    std::string gains;
    for (const ServerParameter::Item& item : player.account.userInventory) {
        const auto counted = again.countedByGame.find(item.itemID);
        const BigInt before =
            counted != again.countedByGame.end() ? counted->second : Inventory::Count(done.account, item.itemID);
        const BigInt now = BigInt::FromText(item.count);
        if (now < before) return {};  // it was paid for again
        if (now > before) gains += fmt::format(" {} x item {}", (now - before).ToString(), item.itemID);
    }
    return gains.empty() ? gains : fmt::format("{}:{}", operation.Path(), gains);
}
