/*
 * Shows the header button of a live event and opens the event's screen. The table Kinds ties an
 * event type to its screen, its facility, a test for the player's data and a count of what waits,
 * so OnEnable and OnPlayEvent need no case for each type. An event whose type isn't in the table
 * skips the data check, the unlock check and the badge; it still gets the countdown and, if a
 * facility is set, the glow, but a click opens no screen.
 */
#include "common/flip_board.h"
#include "common/game_util.h"
#include "common/tables/event_rows.h"
#include "common/tables/game_define.h"
#include "common/tables/game_setting.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/countdown_timer.h"
#include "core/island.h"
#include "engine/log.h"
#include "events/ui_header_event_components.h"
#include "hud/header_glow.h"
#include "hud/next_day.h"
#include "hud/todays_events.h"
#include "player/facilities_container.h"
#include "player/game_event.h"
#include "player/item_container.h"
#include "player/purchase_record.h"
#include "player/season_pass_container.h"
#include "ui/news_mark.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UIHeaderGameEventComponent);

namespace {
constexpr float GlowSeconds = 60;

// How much waits for the player in each of them.
int ChestsToOpen() {
    // Gives 1 or 0, not a number of chests: if one costs 100 and the player has 300, the result is
    // still 1. A missing product gives 0.
    const auto* box = TableDataManager::GetData<DSProducts>(GameSetting::EventInt("SurpriseShopRandomBoxProductID"));
    return box && UserData::UserInventory->Have(box->SubstituteItemID, box->SubstituteItemValue);
}

int FreeFlips() {
    // OnEnable calls a kind's waiting function only after its isKnown has found the data, so this
    // pointer and those in the functions below may be dereferenced.
    const GameEvent::EventFlipCardData& cards = *GameEvent::UserFlipCard;
    if (!FlipBoard::IsOpen(cards.m_flipped) || !cards.m_availableFlip) return 0;
    // With 3 free flips a day and 1 used, 2 remain. Flips earned by films or passes can take the
    // count past the free ones, and max then gives 0 instead of a negative number.
    return std::max(GameSetting::EventInt("FlipCardDailyFreeCount") - cards.m_flipCount, 0);
}

int FilmsForTreasures() {
    const int32_t films = GameSetting::EventInt("LootingShopDailyRepeatAdvertisementCount");
    return std::max(films - GameEvent::UserLooting->DailyPurchases(), 0);
}

int SeasonPresents() {
    const SeasonProgress progress = GameEvent::ProgressOfSeason();
    const bool hasPass = GameEvent::HasSeasonPass();
    const auto hasPresent = [&](const DSSeasonpass_Setting& level) {
        const auto taken = GameEvent::TakenOfSeason(level.Key());
        // A level counts once, even if its free and its paid present both wait. If the free one
        // was taken, the level still counts for a player with a pass until the paid one is taken
        // too.
        return progress.IsReached(level.Key()) && (!taken.m_free || (hasPass && !taken.m_pay));
    };
    auto presents = std::ranges::count_if(TableDataManager::TableOf<DSSeasonpass_Setting>(), hasPresent);
    // Claimable quests add to the number only below the top level.
    if (!progress.IsTop())
        presents +=
            std::ranges::count_if(GameEvent::UserEventSeasonPass->m_doing->GetAll(), &SeasonPassQuestData::IsClaimable);
    return static_cast<int>(presents);
}

struct EventKind {
    std::string_view type, screen;
    bool sellsForMoney;
    int32_t unlockFacilitiesID;
    bool (*isKnown)();  // the player's own part of it has arrived
    int (*waiting)();
};
constexpr EventKind Kinds[]{
    {"surpriseshop", "UISurprise", false, GameDefine::SurpriseShopUnlockFacilitiesID,
     [] { return !!GameEvent::UserEventSurpriseShop; }, &ChestsToOpen},
    {"seasonpass", "UISeasonPass", true, GameDefine::SeasonPassUnlockFacilitiesID,
     [] { return !!GameEvent::UserEventSeasonPass; }, &SeasonPresents},
    {"flipcard", "UIFlipCardGame", false, GameDefine::FlipCardUnlockFacilitiesID,
     [] { return !!GameEvent::UserFlipCard; }, &FreeFlips},
    {"looting", "UILooting", false, GameDefine::LootingUnlockFacilitiesID, [] { return !!GameEvent::UserLooting; },
     &FilmsForTreasures},
};

// Null means either that the event has no row or that no entry of Kinds has its type; the callers
// treat both alike.
const EventKind* KindOf(int32_t eventID) {
    const auto* event = TableDataManager::GetData<DSGameevent>(eventID);
    if (!event) return nullptr;
    const auto* kind = std::ranges::find_if(
        Kinds, [&](const EventKind& each) { return GameUtil::IsSameWord(each.type, event->EventType); });
    return kind == std::end(Kinds) ? nullptr : kind;
}
}  // namespace

void UIHeaderGameEventComponent::OnCreate() {
    UIComponent::OnCreate();
    AddClickListener<&UIHeaderGameEventComponent::OnPlayEvent>("Btn_PlayEvent");
    if (!m_timer) m_timer = GetInChildren<CountdownTimer>(true);
}

void UIHeaderGameEventComponent::OnEnable() {
    UIComponent::OnEnable();
    const GameEvent::GameEventData* event = GameEvent::GetEvent(m_eventID);
    if (!event) return Hide();
    if (const EventKind* kind = KindOf(m_eventID)) {
        // The kind's facility replaces the one set on the component. It has to be in place before
        // UnlockCheck and GlowName read it.
        m_unlockFacilitiesID = kind->unlockFacilitiesID;
        if (!kind->isKnown()) return Hide();
        // UnlockCheck has already hidden the button when it returns false.
        if (!UnlockCheck()) return;
        NewsMark::Show(*this, "PlayEvent_Noti", kind->waiting());
    }
    CountDaysLeft(*m_timer, *this, event->m_expire, [this] {
        Log::Info("{} expired", m_eventID);
        Hide();
    });
    // Events with the same facility share it.
    if (m_unlockFacilitiesID != 0) GlowOnce(*GetButton("Btn_PlayEvent")->Owner(), GlowName(), GlowSeconds);
}

bool UIHeaderGameEventComponent::UnlockCheck() {
    const Island* island = Island::Instance();
    // While there is an island, the facility must be in the player's record and its house must
    // stand there; without an island the record alone decides. An id of 0 passes in either case.
    const bool isBuilt =
        UserData::UserFacilities->Has(m_unlockFacilitiesID) && (!island || island->HasHouse(m_unlockFacilitiesID));
    if (m_unlockFacilitiesID == 0 || isBuilt) return true;
    Hide();
    return false;
}

std::string UIHeaderGameEventComponent::GlowName() const { return fmt::format("{}-Lock", m_unlockFacilitiesID); }

void UIHeaderGameEventComponent::OnPlayEvent() {
    StopGlow(*GetButton("Btn_PlayEvent")->Owner(), GlowName());
    const EventKind* kind = KindOf(m_eventID);
    if (!kind) return;
    // The pointer can be captured as it is, because it leads into the constant table, which
    // outlives the callback.
    WithTodaysEvents([kind] {
        UIManager& screens = UIManager::Instance();
        const auto open = [kind] { UIManager::Instance().ShowUI(kind->screen); };
        // A screen that sells for money opens as the callback of GetPrices; the others open at
        // once.
        if (kind->sellsForMoney)
            screens.StartRoutine(screens.GetPrices(open));
        else
            open();
    });
}
