/*
 * Shows the time away, capped at the allowance, with the gold and hearts it is worth, and passes
 * the player's choice to whoever opened the screen. OnShow keeps the callback and picks either the
 * video button or the pass button. Both ways, like taking the plain amount, end in Take, which
 * hands the callback a single flag and hides the popup.
 */
#include "hud/ui_offline_popup.h"

#include "common/game_util.h"
#include "common/tables/game_define.h"
#include "common/tables/game_setting.h"
#include "data/localization.h"
#include "net/web_request_api.h"
#include "player/item_container.h"
#include "player/offline_manager.h"
#include "player/user_data.h"
#include "shop/advertisement_manager.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIOfflinePopup);

namespace {
constexpr auto Video = AdvertisementManager::AdvertisementType::Offline;

// Whole minutes, rounded down: 119 seconds show as 1.
std::string Minutes(int32_t seconds) { return GameUtil::Format(Text(77), seconds / 60); }
}  // namespace

void UIOfflinePopup::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIOfflinePopup::Hide>("Btn_Close");
    AddClickListener<&UIOfflinePopup::OnNoAdvertisement>("Btn_NoAdvertisement");
    AddClickListener<&UIOfflinePopup::OnAdvertisement>("Btn_Advertisement");
    AddClickListener<&UIOfflinePopup::OnAdvertisementPass>("Btn_AdvertisementPass");
    // Idling can end while the popup is open, so the amounts are drawn again; a hidden one draws
    // them in its next OnShow.
    OfflineManager::Instance().OnChangeStatusEvent.Add(this, [this](bool isIdle) {
        if (!isIdle && IsShow()) ShowAmounts();
    });
}

void UIOfflinePopup::OnShow() {
    UIBase::OnShow();
    const auto argument = GetArgument<UIArgument>();
    // Without an argument the callback of an earlier showing is dropped, and Take merely hides.
    m_callback = argument ? argument->m_callback : nullptr;

    const int32_t pass = GameDefine::AdvertisementPassItemID();
    const bool hasPass = UserData::UserInventory->Have(pass, 1);
    GetButton("Btn_Advertisement")->Owner()->SetActive(!hasPass);
    GetButton("Btn_AdvertisementPass")->Owner()->SetActive(hasPass);
    SetText("AdvertisementPassText", GameUtil::Format(Text(97), UserData::UserInventory->GetCount(pass).ToString()));
    const std::string times = "x" + std::to_string(GameSetting::Int("OfflineAdvertisementRewardCycle"));
    SetText("AdvertisementTimes", times);
    SetText("AdvertisementPassTimes", times);

    ShowAmounts();
}

void UIOfflinePopup::ShowAmounts() {
    const OfflineManager& manager = OfflineManager::Instance();
    const int32_t most = manager.OfflineAllowableTime();
    const int32_t seconds = std::min(manager.AccumulatedTime, most);
    SetText("OfflineTime", Minutes(seconds));
    SetText("TotalTime", Minutes(most));
    // With an allowance of 7200 seconds, 10000 count as 7200 and fill the bar; 1800 fill a
    // quarter. An allowance of 0 is divided by as 1.
    GetImage("TimeProgress")->SetFillAmount(static_cast<float>(seconds) / static_cast<float>(std::max(most, 1)));
    SetText("GoldText", GameUtil::BigInteger::GetUnit(UserData::NormalizedRegenPerGoldNotContainBuff() * seconds));
    SetText("HeartText", GameUtil::BigInteger::GetUnit(UserData::NormalizedRegenPerHeartNotContainBuff() * seconds));
}

void UIOfflinePopup::OnAdvertisement() {
    AdvertisementManager& videos = AdvertisementManager::Instance();
    if (!videos.IsAcitvieAdvertisement(Video)) return;
    videos.ShowAdvertisement(
        Video, {}, {}, [] { UIManager::Instance().SetScreenLock(); }, [] { UIManager::Instance().SetScreenUnlock(); },
        [self = Ref(this)] {
            // The popup may be gone when the video ends, so the reference is checked first.
            if (self) self->Take(true);
        });
}

void UIOfflinePopup::OnAdvertisementPass() {
    UIManager::Instance().SetScreenLock();
    WebRequestAPI::AdvertisementPass(AdvertisementManager::AdvertisementID(Video), [self = Ref(this)] {
        // Comes before the check, so that the screen is freed even if the popup no longer exists.
        UIManager::Instance().SetScreenUnlock();
        if (self) self->Take(true);
    });
}

void UIOfflinePopup::Take(bool advertisement) {
    if (m_callback) m_callback(advertisement);
    Hide();
}
