#include "server/live_events.h"

#include <algorithm>
#include <utility>

#include "common/game_day.h"
#include "common/game_util.h"
#include "common/kept_dates.h"
#include "common/tables/event_rows.h"
#include "common/tables/game_setting.h"
#include "common/tables/table_data_manager.h"
#include "server/flip_cards.h"
#include "server/season.h"
#include "server/selling.h"
#include "server/server_steps.h"

namespace {
// An event of this kind runs for some days of each round. Their pauses lie apart.
struct Rhythm {
    std::string_view type;
    int32_t days, round, shift;
};
constexpr Rhythm Season{"seasonpass", 28, 28, 0}, Picnic{"flipcard", 12, 14, 0};
constexpr Rhythm Rhythms[]{Season, Picnic, {"looting", 12, 14, 4}, {"surpriseshop", 12, 14, 8}};

int32_t DayOfRound(const Rhythm& rhythm, DateTime now) { return (GameDayNumber(now) + rhythm.shift) % rhythm.round; }
DateTime BeginningOfRound(const Rhythm& rhythm, DateTime now) {
    return BeginningOfGameDay(now).AddDays(-DayOfRound(rhythm, now));
}
bool Runs(const Rhythm& rhythm, DateTime now) { return DayOfRound(rhythm, now) < rhythm.days; }
DateTime EndOfSeason(int32_t season) { return DateTime().AddDays((season + 1) * Season.round); }
}  // namespace

int32_t SeasonAt(DateTime now) { return GameDayNumber(now) / Season.round; }

bool HasThisSeason(const Call& call) { return call.player.season == SeasonAt(call.now); }

bool IsOver(std::string_view eventType, DateTime now) {
    const auto* rhythm = std::ranges::find(Rhythms, eventType, &Rhythm::type);
    return rhythm != std::end(Rhythms) && !Runs(*rhythm, now);
}

std::vector<ServerParameter::Event> EventsFor(const Call& call) {
    std::vector<ServerParameter::Event> events;
    for (const DSGameevent& event : TableDataManager::TableOf<DSGameevent>())
        for (const Rhythm& rhythm : Rhythms) {
            if (!GameUtil::IsSameWord(event.EventType, rhythm.type)) continue;
            const bool isThere = rhythm.type != Season.type || HasThisSeason(call);
            // The last second of the last day, so that texts name that day.
            const DateTime end = BeginningOfRound(rhythm, call.now).AddDays(rhythm.days).AddSeconds(-1);
            events.push_back({.id = std::to_string(event.Key()),
                              .eventID = event.Key(),
                              .open = isThere && Runs(rhythm, call.now),
                              .expire = end.ToText()});
        }
    return events;
}

std::vector<ServerParameter::Item> BeginEventDay(Call& call,
                                                 const std::vector<ServerParameter::EventSeasonPassQuest>& counted) {
    Player& player = call.player;
    const bool isNewDay = IsAnotherGameDay(player.lastEventDay, call.now);
    if (!isNewDay && !player.uncountedSeason) return {};
    CountSeasonQuests(call, counted);
    std::vector<ServerParameter::Item> rewards;
    if (player.uncountedSeason)
        rewards = EndSeason(call);
    else if (HasThisSeason(call))  // or else the game still has those quests, and may take what they bring
        rewards = TakeSeasonRewards(call);
    GrantItems(call, rewards);
    BeginDayOfSeason(call);
    if (!isNewDay) return rewards;
    player.lastEventDay = call.now;
    // The game isn't told of cards whose event is over: a film for a flip that it doesn't know to be free would be
    // refused.
    if (Runs(Picnic, call.now)) BeginDayOfFlipCards(call);
    player.surpriseShop.count = 0;
    // The game subtracts what was bought on earlier days.
    const auto* films = FindRecord(call.account, GameSetting::EventInt("LootingShopDailyProductID"));
    player.looting.watchingAdvertisementCount = films ? films->count : 0;
    return rewards;
}

void BeginSeason(Call& call) {
    const int32_t season = SeasonAt(call.now);
    int32_t& last = call.player.season;
    DateTime& began = call.player.seasonBegan;
    if (last == season) {
        began = std::min(began, call.now);  // the clock was ahead then
        return;
    }
    if (Player::PastSeason& only = call.player.pastSeason; only.season >= 0)
        call.player.pastSeasons.push_back(std::exchange(only, {}));
    // What began by a clock that was years behind is the first right season.
    const bool isFirstRight = IsBeforeGame(EndOfSeason(last)) && !IsBeforeGame(call.now);
    const bool isKnown = HasSeason(call, season);
    if (!isFirstRight || isKnown) ChangeSeason(call, season);
    last = season;
    began = isKnown ? std::min(began, call.now) : call.now;
    // Back in it before Services has ended it.
    if (call.player.uncountedSeason == season) call.player.uncountedSeason.reset();
}
