/*
 * Draws one card and sends its flip to the server. Set puts the card into a state at once, Refresh
 * animates the step to Matched, and OnActive makes it clickable while the board waits for a
 * choice. A click leads through OnFlip to OnFlipped: without a gift the board is redrawn straight
 * away, and with one RewardsAction times the redraw, the notification and the flying items.
 */
#include "events/ui_flip_card_game_slot.h"

#include "common/flip_board.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/resource_manager.h"
#include "core/sound_manager.h"
#include "engine/operation.h"
#include "events/flip_card_requests.h"
#include "events/ui_flip_card_game.h"
#include "hud/massive_collecting_item_ui.h"
#include "player/game_event.h"
#include "ui/game_notification_manager.h"
#include "ui/screen_lock.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UIFlipCardGameSlot);
REGISTER_OPERATION(UIFlipCardGameSlot, SetDisable);

namespace {
constexpr const char* Beckons = "FlipCard_select";
constexpr const char* Opens = "FlipCard_open";
constexpr const char* FliesAway = "FlipCard_correct";

void ShowBoard() {
    if (auto* board = UIManager::Instance().GetUI<UIFlipCardGame>(); board && board->IsShow()) board->ShowBoard();
}
}  // namespace

void UIFlipCardGameSlot::OnCreate() {
    UIComponent::OnCreate();
    m_animation = Owner()->Get<ClipPlayer>();
    AddClickListener<&UIFlipCardGameSlot::OnFlip>("Btn_Flip");
}

void UIFlipCardGameSlot::Set(int32_t index, int32_t packageID, int32_t flipped) {
    m_index = index;
    m_flipped = flipped;
    LieStill();
    // Clickable only after OnActive, so each redraw takes the click away again.
    GetButton("Btn_Flip")->SetInteractable(false);
    SetActive("Bg", flipped != FlipBoard::Down);
    SetActive("Glow2", flipped != FlipBoard::Down);
    SetActive("Glow1", false);
    const auto* package = TableDataManager::GetData<DSPackage>(packageID);
    SetIcon("Icon", package ? package->Icon : "");
    Owner()->SetActive(flipped != FlipBoard::Matched);
}

// Only a card that is just being turned finishes that.
void UIFlipCardGameSlot::LieStill() {
    if (m_animation->IsPlaying(Opens)) return;
    m_animation->Stop();
    // Puts the card back to the start of the flight, as the same slot is used again for the next
    // board.
    m_animation->Sample(FliesAway, 0);
}

void UIFlipCardGameSlot::Refresh(int32_t index, int32_t packageID, int32_t flipped) {
    // Only the step to Matched flies. A card already drawn as Matched goes through Set, which
    // keeps it hidden, so a second refresh doesn't repeat the flight.
    if (flipped != FlipBoard::Matched || m_flipped == FlipBoard::Matched) return Set(index, packageID, flipped);
    m_index = index;
    m_flipped = flipped;
    Owner()->SetSiblingIndex(-1);  // over the others
    m_animation->Play(FliesAway);
    ResourceManager::SpawnEffect("UI/GameEvent/eff_open", Owner()->Position(), 5, Owner()->Parent());
}

void UIFlipCardGameSlot::OnActive(int32_t flipped) {
    const bool canBeTurned = flipped == FlipBoard::Down;
    if (canBeTurned) m_animation->Play(Beckons);
    GetButton("Btn_Flip")->SetInteractable(canBeTurned);
    SetActive("Glow1", canBeTurned);
}

void UIFlipCardGameSlot::SetDisable() { Owner()->SetActive(false); }

void UIFlipCardGameSlot::OnFlip() {
    WebRequestAPI::FlipCard(m_index, WhileThere(this, &UIFlipCardGameSlot::OnFlipped));
}

void UIFlipCardGameSlot::OnFlipped(const Items& previous, const Items& given) {
    SoundManager::Instance().PlaySFX("Sound/FX/SD_BG_etc_05");
    m_animation->Play(Opens);
    // The routine is run by UIManager and holds its own copies, so it doesn't depend on this card,
    // which may be hidden before it ends.
    if (given.empty())
        ShowBoard();
    else
        UIManager::Instance().StartRoutine(RewardsAction(previous, given, GetImage("Icon")->Owner()->Position()));
}

// The pair is seen, flies away, and what it brings is shown and flies to its counter. The board may be closed
// meanwhile.
Routine UIFlipCardGameSlot::RewardsAction(Items previous, Items given, glm::vec3 position) {
    // Lasts as long as the routine and keeps UIFlipCardGame::OnRefresh from redrawing the board
    // before the pair has been seen.
    const ScreenLock lock = ScreenLock::Take();
    co_await Seconds{1};
    SoundManager::Instance().PlaySFX("Sound/FX/SD_BG_etc1");
    ShowBoard();
    co_await Seconds{1};
    // Decided now and not when the items land, since a new board could be open by then.
    const bool isCleared = !FlipBoard::IsOpen(GameEvent::UserFlipCard->m_flipped);
    // Tells of the first item only, while the flight below takes all of them. OnFlipped has
    // checked that given isn't empty; previous needs an entry too.
    const auto reward = std::make_shared<RewardItemNotificationArgument>(
        given.front().itemID, BigInt::FromText(previous.front().count), BigInt::FromText(given.front().count));
    reward->m_resultCallback = [given, position, isCleared] {
        // The routine's lock is gone by now, so the flight takes its own. The shared pointer lets
        // the inner callback release it before OnClear.
        const auto lock = std::make_shared<ScreenLock>(ScreenLock::Take());
        MassiveCollectingItemUI::FlyItems(given, position, [isCleared, lock] {
            *lock = {};
            if (auto* board = isCleared ? UIManager::Instance().GetUI<UIFlipCardGame>() : nullptr) board->OnClear();
        });
    };
    GameNotificationManager::Instance().AddLast(reward);
}
