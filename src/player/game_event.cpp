/*
 * Keeps the list of live events and the player's record in each of them, all in static members.
 * Each Load takes one kind of server data and replaces what was held of it; the records are
 * separate from the list and stay when an event leaves it. Whether an event runs is decided at the
 * time of asking, by comparing its expiry with the present time. Shop checks, season rewards and
 * drifting treasures combine these records with the settings, the inventory and the purchases.
 */
#include "player/game_event.h"

#include "common/game_util.h"
#include "common/lottery_logic.h"
#include "common/purchase_rule.h"
#include "common/tables/event_rows.h"
#include "common/tables/game_setting.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/server_parameter.h"
#include "data/signed_in.h"
#include "engine/random.h"
#include "net/server_sync_time.h"
#include "player/item_container.h"
#include "player/purchase_record.h"
#include "player/season_pass_container.h"

std::vector<GameEvent::GameEventData> GameEvent::Data = OfPlayer(Data);
std::unique_ptr<GameEvent::EventSurpriseShopData> GameEvent::UserEventSurpriseShop = OfPlayer(UserEventSurpriseShop);
std::unique_ptr<GameEvent::EventSeasonPassData> GameEvent::UserEventSeasonPass = OfPlayer(UserEventSeasonPass);
std::unique_ptr<GameEvent::EventFlipCardData> GameEvent::UserFlipCard = OfPlayer(UserFlipCard);
std::unique_ptr<GameEvent::EventLootingData> GameEvent::UserLooting = OfPlayer(UserLooting);
std::vector<GameEvent::EventLootingModelData> GameEvent::EventLootingData::Models = OfPlayer(Models);
int32_t GameEvent::SeasonPassProductID = OfPlayer(SeasonPassProductID);
DateTime GameEvent::LastRefresh = OfPlayer(LastRefresh);

// Replaces the whole list and leaves out events that aren't open. Pointers from GetEvent are
// invalid after this.
void GameEvent::Load(const std::vector<ServerParameter::Event>& datas) {
    Clear();
    for (const ServerParameter::Event& data : datas)
        if (data.open) Data.push_back({data.id, data.eventID, DateTime::FromText(data.expire)});
}

void GameEvent::Load(const ServerParameter::EventSurpriseShop& data) {
    // Set here as well as with the season's own record, so HasSeasonPass knows the product
    // whichever of the two arrives.
    SeasonPassProductID = GameSetting::EventInt("SeasonPassProductID");
    UserEventSurpriseShop = std::make_unique<EventSurpriseShopData>(
        EventSurpriseShopData{data.seed, data.count, DateTime::FromText(data.lastPurchase, Now())});
}

void GameEvent::Load(const ServerParameter::EventFlipCard& data) {
    UserFlipCard = std::make_unique<EventFlipCardData>(
        EventFlipCardData{data.seed, data.clear, data.setting, data.flipped, data.flipCount,
                          DateTime::FromText(data.lastFlipCard, Now()), data.availableFlip});
}

void GameEvent::Load(const ServerParameter::EventLooting& data) {
    UserLooting = std::make_unique<EventLootingData>(EventLootingData{
        data.seed, data.watchingAdvertisementCount, DateTime::FromText(data.lastWatchingAdvertisement, Now())});
    // The treasures are static and not part of the record. A new record therefore leaves those
    // still drifting in place, and this call only drops the expired and fills up the rest.
    EventLootingData::Rebuild();
}

// The progress starts empty and is filled level by level below. The quest container has to exist
// before its own Load, which also receives the reset flag.
void GameEvent::Load(const ServerParameter::EventSeasonPass& data, bool reset) {
    SeasonPassProductID = GameSetting::EventInt("SeasonPassProductID");
    UserEventSeasonPass =
        std::make_unique<EventSeasonPassData>(EventSeasonPassData{data.seed,
                                                                  {},
                                                                  data.refreshCount,
                                                                  std::make_shared<SeasonPassContainer>(),
                                                                  DateTime::FromText(data.lastRefreshQuest)});
    for (const ServerParameter::EventSeasonPassLevel& level : data.progress)
        UserEventSeasonPass->m_progress.push_back({level.level, level.free, level.pay});
    UserEventSeasonPass->m_doing->Load(data.doing, reset);
}

// Of all the records, only the season's quests are saved from here. Without a season record there
// is nothing to do.
void GameEvent::Save() {
    if (UserEventSeasonPass) UserEventSeasonPass->m_doing->Save();
}

// A product that no event sells has an empty name here and is never over.
bool GameEvent::IsOver(int32_t productID) {
    const std::string_view event = EventThatSells(productID);
    return !event.empty() && !Has(event);
}

// The limit itself counts as sold out: with 3 allowed, a count of 3 is enough. Without a shop
// record nothing is sold out.
bool GameEvent::IsSoldOutToday(int32_t productID) {
    return UserEventSurpriseShop && productID == GameSetting::EventInt("SurpriseShopDailyProductID") &&
           UserEventSurpriseShop->m_count >= GameSetting::EventInt("SurpriseShopDailyRepeatPurchasesCount");
}

int32_t GameEvent::SeasonPointsID() { return GameSetting::EventInt("SeasonPassRequiredItemID"); }
// Progress comes from the amount of the season's item in the inventory, not from the season
// record, which holds the rewards taken.
SeasonProgress GameEvent::ProgressOfSeason() {
    return SeasonProgress::Of(UserData::UserInventory->GetCount(SeasonPointsID()));
}

bool GameEvent::HasSeasonPass() { return PurchaseRecord::Has(SeasonPassProductID); }

bool GameEvent::IsNewDealFree() {
    // Free while the refresh count is still 0; from 1 on it is not. The record is tested before
    // its count is read, as it may be null.
    return HasSeasonPass() && UserEventSeasonPass && UserEventSeasonPass->m_refreshCount <= 0;
}

GameEvent::EventSeasonPassLevelData GameEvent::TakenOfSeason(int32_t level) {
    if (UserEventSeasonPass)
        for (const EventSeasonPassLevelData& each : UserEventSeasonPass->m_progress)
            if (each.m_level == level) return each;
    // A level that the server didn't list counts as one with neither reward taken.
    return {.m_level = level};
}

// An event is over in the very moment of its expiry, not just after it.
bool GameEvent::IsRunning(const GameEventData& event) { return event.m_expire > Now(); }

std::vector<GameEvent::GameEventData> GameEvent::GetEvents() {
    std::vector<GameEventData> running;
    std::ranges::copy_if(Data, std::back_inserter(running), IsRunning);
    return running;
}

// The pointer leads into Data, so use it at once and don't keep it across a Clear or Load. Null
// means that the event is unknown or has ended.
const GameEvent::GameEventData* GameEvent::GetEvent(int32_t eventID) {
    for (const GameEventData& event : Data)
        if (event.m_eventID == eventID && IsRunning(event)) return &event;
    return nullptr;
}

bool GameEvent::Has(std::string_view type) {
    return std::ranges::any_of(Data, [type](const GameEventData& event) {
        if (!IsRunning(event)) return false;
        // The list knows only IDs; the type comes from the event's row. An event without a row
        // matches no type.
        const DSGameevent* row = TableDataManager::GetData<DSGameevent>(event.m_eventID);
        return row && GameUtil::IsSameWord(row->EventType, type);
    });
}

// The difference between the purchases on record and the counter of the record: 12 purchases
// against a counter of 10 make 2.
int32_t GameEvent::EventLootingData::DailyPurchases() const {
    return PurchaseRecord::PurchaseCount(GameSetting::EventInt("LootingShopDailyProductID")) -
           m_watchingAdvertisementCount;
}

bool GameEvent::EventLootingData::IsSoldOutToday() const {
    return DailyPurchases() >= GameSetting::EventInt("LootingShopDailyRepeatAdvertisementCount");
}

void GameEvent::EventLootingData::Rebuild() {
    const DateTime now = Now();
    const int32_t lifeTime = GameSetting::EventInt("LootingModelLifeTime");
    // The life time counts from the appearance, not from the drawing. One that appears at second
    // 100 with a life of 60 is dropped from second 160 on, whether or not it ever got a place.
    std::erase_if(Models, [&](const auto& model) { return model.m_nextSpawnTime.AddSeconds(lifeTime) <= now; });

    LotteryLogic::Weights<const DSLooting_Setting*> weights;
    for (const DSLooting_Setting& kind : TableDataManager::TableOf<DSLooting_Setting>())
        weights.emplace_back(&kind, kind.Weight);
    const int32_t limit = GameSetting::EventInt("LootingLimitedSpawnCount");
    // Fills up to the limit: with 5 allowed and 3 left, two are drawn. The size is made signed so
    // that more treasures than the limit give a negative number and no draw, where an unsigned one
    // would wrap around.
    for (auto missing = limit - static_cast<int32_t>(Models.size()); missing > 0; --missing) {
        const DSLooting_Setting* kind = nullptr;
        // Without a choice, kind would still be null below.
        if (!LotteryLogic::Choice(weights, kind)) return;
        // A new treasure has no place yet, hence the 0, and appears only after a random wait.
        Models.push_back({kind->Key(), 0, now.AddSeconds(Random::Between(kind->SpawnTimeMin, kind->SpawnTimeMax))});
    }
}

// Pass a real place: treasures still waiting carry 0, so a 0 would take away the first of them.
// The gap stays until the next Rebuild.
bool GameEvent::EventLootingData::Consume(int32_t spawnID) {
    const auto model = std::ranges::find(Models, spawnID, &EventLootingModelData::m_spawnID);
    if (model == Models.end()) return false;
    Models.erase(model);
    return true;
}
