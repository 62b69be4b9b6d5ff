/*
 * Shows how long the player was away and what that earned, and reports the choice through a
 * callback. The plain button and the base class's OnEarned both end in Take, with false or true;
 * the popup itself adds nothing to the player's gold or hearts.
 */
#include "scenes/ui_offline_popup.h"

#include "common/game_util.h"
#include "common/tables/game_setting.h"
#include "data/localization.h"
#include "player/capability_rebuild.h"
#include "player/offline_manager.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UIOfflinePopup);

namespace {
constexpr int32_t MinutesText = 77;

std::string Minutes(int32_t seconds) { return GameUtil::Format(Text(MinutesText), seconds / 60); }
}  // namespace

void UIOfflinePopup::OnCreate() {
    UIFilmOffer::OnCreate();
    AddClickListener<&UIOfflinePopup::Hide>("Btn_Close");
    AddClickListener<&UIOfflinePopup::OnNoAdvertisement>("Btn_NoAdvertisement");
    // The time may have grown while the popup stood open, so it is drawn anew when idling ends.
    OfflineManager::Instance().OnChangeStatusEvent.Add(this, [this](bool isIdle) {
        if (!isIdle && IsShow()) ShowAmounts();
    });
}

void UIOfflinePopup::OnShow() {
    UIFilmOffer::OnShow();
    const auto argument = GetArgument<UIArgument>();
    // Set at each showing, also to null, so that no callback is left from the last time.
    m_callback = argument ? argument->m_callback : nullptr;

    const std::string times = "x" + std::to_string(GameSetting::Int("OfflineAdvertisementRewardCycle"));
    SetText("AdvertisementTimes", times);
    SetText("AdvertisementPassTimes", times);

    ShowAmounts();
}

void UIOfflinePopup::ShowAmounts() {
    const OfflineManager& manager = OfflineManager::Instance();
    const int32_t most = manager.OfflineAllowableTime();
    // Time beyond the allowance doesn't count: of 9000 seconds with 7200 allowed, 7200 are paid
    // and the bar is full.
    const int32_t seconds = std::min(manager.AccumulatedTime, most);
    SetText("OfflineTime", Minutes(seconds));
    SetText("TotalTime", Minutes(most));
    GetImage("TimeProgress")->SetFillAmount(static_cast<float>(seconds) / static_cast<float>(std::max(most, 1)));
    SetText("GoldText", GameUtil::BigInteger::GetUnit(UserData::NormalizedRegenPerGoldNotContainBuff() * seconds));
    SetText("HeartText", GameUtil::BigInteger::GetUnit(UserData::NormalizedRegenPerHeartNotContainBuff() * seconds));
}

void UIOfflinePopup::Take(bool advertisement) {
    if (m_callback) m_callback(advertisement);
    Hide();
}
