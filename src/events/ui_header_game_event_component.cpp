#include "common/flip_board.h"
#include "common/game_util.h"
#include "common/tables/event_rows.h"
#include "common/tables/game_define.h"
#include "common/tables/game_setting.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/countdown_timer.h"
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
#include "player/user_data.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UIHeaderGameEventComponent);

namespace {
constexpr float GlowSeconds = 60;

bool CanOpenChest() {
    const auto* box = TableDataManager::GetData<DSProducts>(GameSetting::EventInt("SurpriseShopRandomBoxProductID"));
    return box && UserData::UserInventory->Have(box->SubstituteItemID, box->SubstituteItemValue);
}

bool HasFreeFlip() {
    const GameEvent::EventFlipCardData& cards = *GameEvent::UserFlipCard;
    return FlipBoard::IsOpen(cards.m_flipped) && cards.m_availableFlip &&
           cards.m_flipCount < GameSetting::EventInt("FlipCardDailyFreeCount");
}

bool HasFilmForTreasures() { return !GameEvent::UserLooting->IsSoldOutToday(); }

bool HasSeasonPresent() {
    const SeasonProgress progress = GameEvent::ProgressOfSeason();
    const bool hasPass = GameEvent::HasSeasonPass();
    const auto hasPresent = [&](const DSSeasonpass_Setting& level) {
        const auto taken = GameEvent::TakenOfSeason(level.Key());
        return progress.IsReached(level.Key()) && (!taken.m_free || (hasPass && !taken.m_pay));
    };
    if (std::ranges::any_of(TableDataManager::TableOf<DSSeasonpass_Setting>(), hasPresent)) return true;
    return !progress.IsTop() &&
           std::ranges::any_of(GameEvent::UserEventSeasonPass->m_doing->GetAll(), &SeasonPassQuestData::IsClaimable);
}

struct EventKind {
    std::string_view type, screen;
    bool sellsForMoney;
    int32_t unlockFacilitiesID;
    bool (*isKnown)();  // the player's own part of it has arrived
    bool (*invites)();
};
constexpr EventKind Kinds[]{
    {"surpriseshop", "UISurprise", false, GameDefine::SurpriseShopUnlockFacilitiesID,
     [] { return !!GameEvent::UserEventSurpriseShop; }, &CanOpenChest},
    {"seasonpass", "UISeasonPass", true, GameDefine::SeasonPassUnlockFacilitiesID,
     [] { return !!GameEvent::UserEventSeasonPass; }, &HasSeasonPresent},
    {"flipcard", "UIFlipCardGame", false, GameDefine::FlipCardUnlockFacilitiesID,
     [] { return !!GameEvent::UserFlipCard; }, &HasFreeFlip},
    {"looting", "UILooting", false, GameDefine::LootingUnlockFacilitiesID, [] { return !!GameEvent::UserLooting; },
     &HasFilmForTreasures},
};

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
        m_unlockFacilitiesID = kind->unlockFacilitiesID;
        if (!kind->isKnown()) return Hide();
        if (!UnlockCheck()) return;
        SetActive("PlayEvent_Noti", kind->invites());
    }
    CountDaysLeft(*m_timer, *this, event->m_expire, [this] {
        Log::Info("{} expired", m_eventID);
        Hide();
    });
    // Events with the same facility share it.
    if (m_unlockFacilitiesID != 0) GlowOnce(*GetButton("Btn_PlayEvent")->Owner(), GlowName(), GlowSeconds);
}

bool UIHeaderGameEventComponent::UnlockCheck() {
    if (m_unlockFacilitiesID == 0 || UserData::UserFacilities->Has(m_unlockFacilitiesID)) return true;
    Hide();
    return false;
}

std::string UIHeaderGameEventComponent::GlowName() const { return fmt::format("{}-Lock", m_unlockFacilitiesID); }

void UIHeaderGameEventComponent::OnPlayEvent() {
    StopGlow(*GetButton("Btn_PlayEvent")->Owner(), GlowName());
    const EventKind* kind = KindOf(m_eventID);
    if (!kind) return;
    WithTodaysEvents([kind] {
        UIManager& screens = UIManager::Instance();
        const auto open = [kind] { UIManager::Instance().ShowUI(kind->screen); };
        if (kind->sellsForMoney)
            screens.StartRoutine(screens.GetPrices(open));
        else
            open();
    });
}
