/*
 * Builds the text of a preview: the thing's own description, and below it a line on how to get it
 * while the player has none. ItemDescription and TreatDescription take that line from Source,
 * which asks SourceOf about the item; HelperDescription makes its own from the helper's row. An
 * empty source adds nothing, so no bare line break is left at the end.
 */
#include "hud/item_description.h"

#include "common/game_util.h"
#include "common/item_source.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/tables/whale_rows.h"
#include "data/localization.h"
#include "player/character_container.h"
#include "player/item_container.h"
#include "player/npc_container.h"
#include "player/quest_container.h"

namespace {
constexpr int32_t InShopText = 20359, InExchangeText = 20360, ForWishText = 20361, ForLaterWishText = 20364,
                  LastOfSeasonText = 20228;

std::string Source(int32_t itemID) {
    // The order of the checks decides when an item has several sources: box, exchange, last of
    // season, wish. A last-of-season item therefore doesn't name its wish.
    const auto [box, exchange, wish, isLastOfSeason] = SourceOf(TableDataManager::Instance(), itemID);
    if (box) return GameUtil::Format(Text(InShopText), Localization::GetText(box->Title_));
    if (exchange)
        return GameUtil::Format(Text(InExchangeText),
                                Localization::GetText<DSItem>(exchange->SubstituteItemID, "Title_"));
    if (isLastOfSeason) return Text(LastOfSeasonText);
    if (!wish) return "";
    const std::string title =
        GameUtil::Format(Localization::GetText<DSWhale_Quest>(wish->QuestID, "Title_"), wish->Value);
    // What is done before the whale wishes for it brings nothing yet.
    return GameUtil::Format(Text(UserData::UserQuest->Get(wish->Key()) ? ForWishText : ForLaterWishText), title);
}
}  // namespace

std::string ItemDescription(const DSItem& item) {
    const std::string& says = Localization::GetText(item.Desc_);
    const int32_t id = item.Key();
    // Either is enough to drop the source: one in the inventory or one held by a character.
    if (UserData::UserInventory->Has(id) || UserData::UserCharacter->GetHoldItemCount(id) > 0) return says;
    const std::string source = Source(id);
    return source.empty() ? says : says + '\n' + source;
}

std::string HelperDescription(const DSNpc& kind) {
    const std::string& says = Localization::GetText(kind.Desc_);
    const auto* treat = RowOf<DSItem>(kind.InitRequiredItemID);
    // Without a row for the treat there is no price to name, and a helper the player already has
    // needs none.
    if (!treat || UserData::UserNpc->Get(kind.Key())) return says;
    const std::string price = Localization::GetText(treat->Title_) + ' ' + GameUtil::CountText(kind.InitRequiredValue);
    return says + '\n' + GameUtil::Format(Text(InExchangeText), price);
}

std::string TreatDescription(int32_t itemID) {
    const std::string source = Source(itemID);
    const std::string& name = Localization::GetText<DSItem>(itemID, "Title_");
    return source.empty() ? name : name + '\n' + source;
}
