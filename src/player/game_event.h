#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "common/date_time.h"
#include "common/season_progress.h"

class SeasonPassContainer;
namespace ServerParameter {
struct Event;
struct EventFlipCard;
struct EventLooting;
struct EventSeasonPass;
struct EventSurpriseShop;
}  // namespace ServerParameter

// The live events that run for the player, and how far they are in each. What the player has of an event stays when it
// ends: ask Has or GetEvent first.
class GameEvent {
public:
    struct GameEventData {
        std::string m_id;  // the server's
        int32_t m_eventID = 0;
        DateTime m_expire;
    };
    struct EventSurpriseShopData {
        std::string m_seed;
        int32_t m_count = 0;  // of its daily product
        DateTime m_lastPurchase;
    };
    struct EventFlipCardData {
        std::string m_seed;
        int32_t m_clear = 0;
        std::vector<int32_t> m_setting, m_flipped;
        int32_t m_flipCount = 0;
        DateTime m_lastFlipCard;
        bool m_availableFlip = false;
    };
    // A treasure that drifts by, or will.
    struct EventLootingModelData {
        int32_t m_id = 0;       // a row of the treasures
        int32_t m_spawnID = 0;  // the place where it shows up; 0 while it has none
        DateTime m_nextSpawnTime;
    };
    struct EventLootingData {
        std::string m_seed;
        int32_t m_watchingAdvertisementCount = 0;
        DateTime m_lastWatchingAdvertisement;

        // How often the product that films bring was had today.
        int32_t DailyPurchases() const;
        bool IsSoldOutToday() const;

        // All treasures, those to come included. They outlive the record.
        static std::vector<EventLootingModelData> Models;
        static std::vector<EventLootingModelData>& GetModels() { return Models; }
        // Drops those whose time is over, and thinks of new ones in their place.
        static void Rebuild();
        // Takes away the one at a place. False when there is none.
        static bool Consume(int32_t spawnID);
    };
    struct EventSeasonPassLevelData {
        int32_t m_level = 0;
        bool m_free = false, m_pay = false;  // rewards taken
    };
    struct EventSeasonPassData {
        std::string m_seed;
        std::vector<EventSeasonPassLevelData> m_progress;
        int32_t m_refreshCount = 0;
        std::shared_ptr<SeasonPassContainer> m_doing;  // today's quests
        DateTime m_lastRefreshQuest;
    };

    static std::vector<GameEventData> Data;  // also those that have ended meanwhile
    // Null until the event was there for the first time.
    static std::unique_ptr<EventSurpriseShopData> UserEventSurpriseShop;
    static std::unique_ptr<EventSeasonPassData> UserEventSeasonPass;
    static std::unique_ptr<EventFlipCardData> UserFlipCard;
    static std::unique_ptr<EventLootingData> UserLooting;
    static int32_t SeasonPassProductID;
    static DateTime LastRefresh;  // when the server told about the events last

    static void Clear() { Data.clear(); }
    static void Load(const std::vector<ServerParameter::Event>& datas);
    static void Load(const ServerParameter::EventSurpriseShop& data);
    static void Load(const ServerParameter::EventFlipCard& data);
    static void Load(const ServerParameter::EventLooting& data);
    static void Load(const ServerParameter::EventSeasonPass& data, bool reset);
    static void Save();

    // What only a live event sells isn't for sale after its end.
    static bool IsOver(int32_t productID);
    // The surprise shop has a product that is sold only so often a day.
    static bool IsSoldOutToday(int32_t productID);

    // The item that the season counts, and how far up it the player's lead.
    static int32_t SeasonPointsID();
    static SeasonProgress ProgressOfSeason();
    static bool HasSeasonPass();
    // The first new deal of the season's quests in a day, for owners of its pass.
    static bool IsNewDealFree();
    // What the player has taken of that level of the season: nothing until then.
    static EventSeasonPassLevelData TakenOfSeason(int32_t level);

    // Those that run now.
    static std::vector<GameEventData> GetEvents();
    static const GameEventData* GetEvent(int32_t eventID);
    static bool Has(std::string_view type);  // "looting", in any case

private:
    static bool IsRunning(const GameEventData& event);
};
