/*
 * Draws the card board from GameEvent::UserFlipCard and offers the button that fits its state:
 * flip, earn a flip by film or pass, ask for a new board, or read a closing word. OnShow lays the
 * cards out at once, while ShowBoard goes through each slot's Refresh, so that a newly matched
 * pair can fly away. OnFlip starts a choice, during which refreshes leave the cards alone until
 * ShowBoard ends it. The slots send the flip themselves and come back with ShowBoard and, for an
 * emptied board, OnClear.
 */
#include "events/ui_flip_card_game.h"

#include <map>

#include "common/flip_board.h"
#include "common/game_day.h"
#include "common/game_util.h"
#include "core/countdown_timer.h"
#include "core/sound_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "events/event_end.h"
#include "events/flip_card_requests.h"
#include "hud/next_day.h"
#include "hud/time_text.h"
#include "hud/todays_events.h"
#include "net/server_sync_time.h"
#include "player/game_event.h"
#include "player/item_container.h"
#include "shop/advertisement_manager.h"
#include "ui/game_notification_manager.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIFlipCardGame);

namespace {
constexpr int32_t TimeLeftText = 96, NewFlipsText = 2507, ThatWasAllText = 2508;

const GameEvent::EventFlipCardData& Board() { return *GameEvent::UserFlipCard; }
}  // namespace

UIBase::ArgumentPtr UIFlipCardGame::Sample() {
    if (!GameEvent::UserFlipCard) {
        GameEvent::EventFlipCardData board{.m_availableFlip = true};
        // Two cards for each reward, side by side: rewards {a, b} give the setting {a, a, b, b}.
        // m_flipped then gets as many entries, since both lists are read with the same index.
        for (const int32_t package : FlipBoard::Rewards(0)) board.m_setting.insert(board.m_setting.end(), 2, package);
        board.m_flipped.resize(board.m_setting.size());
        GameEvent::UserFlipCard = std::make_unique<GameEvent::EventFlipCardData>(board);
    }
    return nullptr;
}

void UIFlipCardGame::OnCreate() {
    UIBase::OnCreate();
    AddClickListener("Btn_Ok", "OnOk", [this] {
        // HasTomorrow is asked at the click, not when the button appears, because the day may have
        // changed while the screen stood open.
        GameNotificationManager::Toast(HasTomorrow() ? Text(Words::ThatWasAllForToday) : FarewellText());
    });
    AddClickListener<&UIFlipCardGame::Hide>("Btn_Close");
    AddClickListener<&UIFlipCardGame::OnFlip>("Btn_FlipCard");
    AddClickListener<&UIFlipCardGame::OnInfo>("Btn_Info");
    AddClickListener<&UIFlipCardGame::OnAdvertisement>("Btn_Advertisement");
    AddClickListener<&UIFlipCardGame::OnAdvertisementPass>("Btn_AdvertisementPass");
    AddClickListener<&UIFlipCardGame::OnRefreshFlipCardSetting>("Btn_RefreshFlipCardSetting");
    m_timer = GetInChildren<CountdownTimer>(true);
}

void UIFlipCardGame::OnShow() {
    UIBase::OnShow();
    // Drops a choice left over from an earlier showing, which would keep OnRefresh from drawing
    // the cards.
    m_isChoosing = false;
    if (!GameEvent::UserFlipCard) return;
    // Set draws without the flight, so pairs found earlier are simply absent. The shorter of the
    // two lists bounds the loop.
    for (size_t i = 0; i < std::min(m_slots.size(), Board().m_setting.size()); ++i)
        m_slots[i]->Set(static_cast<int32_t>(i), Board().m_setting[i], Board().m_flipped[i]);
    SetText("Expired", EventEndText(m_eventID));
    m_clear->Owner()->SetActive(false);
    ShowButtons();
    ShowRewards();
    ShowCountdown();
}

void UIFlipCardGame::OnRefresh() {
    UIBase::OnRefresh();
    SetText("Expired", EventEndText(m_eventID));
    // ShowBoard would end a running choice, and during a lock it would let a matched pair fly
    // before RewardsAction, which holds one, has shown it.
    if (!m_isChoosing && !UIManager::Instance().IsScreenLock()) ShowBoard();
}

void UIFlipCardGame::ShowBoard() {
    m_isChoosing = false;
    if (!GameEvent::UserFlipCard) return;
    for (size_t i = 0; i < std::min(m_slots.size(), Board().m_setting.size()); ++i)
        m_slots[i]->Refresh(static_cast<int32_t>(i), Board().m_setting[i], Board().m_flipped[i]);
    ShowButtons();
    ShowRewards();
    ShowCountdown();
}

void UIFlipCardGame::ShowButton(std::string_view name, bool shown) { GetButton(name)->Owner()->SetActive(shown); }

void UIFlipCardGame::ShowButtons() {
    const bool hasPass = UserData::UserInventory->HasPass();
    const bool isOpen = FlipBoard::IsOpen(Board().m_flipped);
    // The conditions narrow step by step, so exactly one of the five buttons shows. If the day had
    // 5 flips, an open board with 3 used and none available would show the film, or the pass if
    // the player has one; with 5 used it would show Btn_Ok.
    const bool canFlip = isOpen && Board().m_flipCount < FlipBoard::FlipsOfDay();
    const bool mustEarn = canFlip && !Board().m_availableFlip;
    ShowButton("Btn_Ok", isOpen && !canFlip);
    ShowButton("Btn_FlipCard", canFlip && !mustEarn);
    ShowButton("Btn_Advertisement", mustEarn && !hasPass);
    ShowButton("Btn_AdvertisementPass", mustEarn && hasPass);
    ShowButton("Btn_RefreshFlipCardSetting", !isOpen);
    // An open board has nothing to celebrate. On an emptied one the clip is left as it is, as
    // Feast may be playing it.
    if (isOpen) m_clear->Owner()->SetActive(false);
    m_textList["DescText"]->Owner()->SetActive(false);
}

void UIFlipCardGame::ShowRewards() {
    // Each reward takes its pair out of the count, so a package listed twice is won once per pair.
    // With rewards {7, 7, 9} and two matched cards of 7, the first 7 is won and leaves 0 cards,
    // and the second is not.
    std::map<int32_t, int> found;  // cards of each package
    for (size_t i = 0; i < Board().m_setting.size(); ++i)
        if (Board().m_flipped[i] == FlipBoard::Matched) ++found[Board().m_setting[i]];
    const std::vector<int32_t> rewards = FlipBoard::Rewards(Board().m_clear);
    for (size_t i = 0; i < std::min(m_rewardSlots.size(), rewards.size()); ++i) {
        const bool isWon = found[rewards[i]] >= 2;
        if (isWon) found[rewards[i]] -= 2;
        m_rewardSlots[i]->Set(rewards[i], isWon);
    }
}

void UIFlipCardGame::ShowCountdown() {
    const bool isDone = FlipBoard::IsOpen(Board().m_flipped) && Board().m_flipCount >= FlipBoard::FlipsOfDay();
    // A countdown from an earlier call has to stop here, or it would go on writing over the
    // farewell and end in CompleteTimer.
    if (!isDone || !HasTomorrow()) m_timer->StopTimer();
    if (!isDone) return;
    if (!HasTomorrow()) return SetText("RemainText", FarewellText());
    const auto tell = [this](float remain) {
        if (remain > 0)
            SetText("RemainText", GameUtil::Format(Text(TimeLeftText), Text(NewFlipsText), ClockText(remain)));
    };
    CountToNextDay(*m_timer, tell, [this] { CompleteTimer(); });
}

// The last day of the picnic brings no more flips.
bool UIFlipCardGame::HasTomorrow() const {
    const GameEvent::GameEventData* event = GameEvent::GetEvent(m_eventID);
    // The event must outlast the start of the next game day: an expiry exactly at that moment
    // gives false, one second later gives true. An event that is no longer found gives false as
    // well.
    return event && event->m_expire > BeginningOfGameDay(Now()).AddDays(1);
}

std::string UIFlipCardGame::FarewellText() const {
    // HasTomorrow is false for two reasons, and they are told apart here: the event is in its last
    // day, or it is gone.
    return Text(GameEvent::GetEvent(m_eventID) ? ThatWasAllText : Words::ItsLastDayIsOver);
}

void UIFlipCardGame::CompleteTimer() { WithTodaysEvents(WhileThere(this, &UIFlipCardGame::ShowBoard)); }

void UIFlipCardGame::OnInfo() {
    UIManager::Instance().ShowUI("UIFlipCard");
    Hide();
}

void UIFlipCardGame::OnFlip() {
    WithTodaysEvents(WhileThere(this, [this] {
        // Nothing is turned yet. The flag keeps OnRefresh from calling Set on the cards, which
        // would make them unclickable again; the card that is clicked then sends the request.
        m_isChoosing = true;
        for (size_t i = 0; i < std::min(m_slots.size(), Board().m_flipped.size()); ++i)
            m_slots[i]->OnActive(Board().m_flipped[i]);
        for (const char* name : {"Btn_FlipCard", "Btn_Advertisement", "Btn_AdvertisementPass"}) ShowButton(name, false);
        m_textList["DescText"]->Owner()->SetActive(true);
    }));
}

void UIFlipCardGame::OnAdvertisement() { Earn(&UIFlipCardGame::Watch); }
void UIFlipCardGame::OnAdvertisementPass() { Earn(&UIFlipCardGame::SpendPass); }

void UIFlipCardGame::Earn(void (UIFlipCardGame::*pay)()) {
    WithTodaysEvents(WhileThere(this, [this, pay] {
        // Looked at inside the callback rather than at the click, so that a flip which has become
        // available meanwhile costs neither film nor pass.
        if (Board().m_availableFlip)
            ShowBoard();
        else
            (this->*pay)();
    }));
}

void UIFlipCardGame::Watch() {
    // A chain of three steps: the film, the request that reports it, and OnFlip as that request's
    // callback. A pass skips the first.
    const auto flip = WhileThere(this, &UIFlipCardGame::OnFlip);
    AdvertisementManager::Instance().Watch(AdvertisementManager::AdvertisementType::FlipCardGame,
                                           [flip] { WebRequestAPI::WatchingAdvertisementFlipCardEvent(flip); });
}

void UIFlipCardGame::SpendPass() {
    WebRequestAPI::AdvertisementPassFlipCardEvent(WhileThere(this, &UIFlipCardGame::OnFlip));
}

void UIFlipCardGame::OnRefreshFlipCardSetting() {
    WebRequestAPI::RefreshFlipCardSetting(WhileThere(this, &UIFlipCardGame::ShowBoard));
}

void UIFlipCardGame::OnClear() {
    // The items may land after the screen was closed, and then there is no feast.
    if (IsShow()) StartRoutine(Feast());
}

Routine UIFlipCardGame::Feast() {
    co_await EndOfFrame{};
    // Waits until the reward popup is closed, so that the clip and its sound don't play while it
    // is still up.
    co_await Until([] { return !UIManager::Instance().IsShowUI<class UIRewardItemPopup>(); });
    m_clear->Owner()->SetActive(true);
    m_clear->Play();
    SoundManager::Instance().PlaySFX("Sound/Facilities/SD_Ui_CreatB_01", 0.5f);
}
