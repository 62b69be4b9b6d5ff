#pragma once

#include "events/ui_flip_card_game_slot.h"
#include "events/ui_package_icon_slot.h"
#include "ui/ui_base.h"

class CountdownTimer;

// The picnic: cards on a blanket, two of each. One is turned with each flip of the day, and a pair pays what it shows.
class UIFlipCardGame : public UIBase {
public:
    static ArgumentPtr Sample();

    void OnCreate() override;
    void OnShow() override;
    using UIBase::OnRefresh;
    void OnRefresh() override;

    // As it is now: a pair that was found flies away.
    void ShowBoard();
    // The blanket is empty: a small feast.
    void OnClear();
    // The countdown to new flips is over.
    void CompleteTimer();
    FIELDS_AFTER(UIBase, m_eventID, m_slots, m_rewardSlots, m_clear)

private:
    void OnInfo();
    void OnFlip();
    void OnAdvertisement();
    void OnAdvertisementPass();
    void OnRefreshFlipCardSetting();
    // A film or a pass is offered for a flip, unless a new day has brought one.
    void Earn(void (UIFlipCardGame::*pay)());
    void Watch();
    void SpendPass();

    void ShowButtons();
    void ShowRewards();
    void ShowCountdown();
    bool HasTomorrow() const;
    std::string FarewellText() const;
    void ShowButton(std::string_view name, bool shown);
    Routine Feast();

    int32_t m_eventID = 0;
    bool m_isChoosing = false;  // a card to turn
    std::vector<Ref<UIFlipCardGameSlot>> m_slots;
    std::vector<Ref<UIPackageIconSlot>> m_rewardSlots;
    Ref<ClipPlayer> m_clear;
    Ref<CountdownTimer> m_timer;
};
