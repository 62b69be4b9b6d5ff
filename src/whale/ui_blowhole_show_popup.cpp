#include "whale/ui_blowhole_show_popup.h"

#include "common/game_util.h"
#include "common/tables/game_define.h"
#include "data/localization.h"
#include "economy/facilities_logic.h"
#include "net/web_request_api.h"
#include "player/item_container.h"
#include "player/user_data.h"
#include "shop/advertisement_manager.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIBlowholeShowPopup);

namespace {
constexpr auto Video = AdvertisementManager::AdvertisementType::FountainShow;
}

void UIBlowholeShowPopup::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIBlowholeShowPopup::Hide>("Btn_Close");
    AddClickListener<&UIBlowholeShowPopup::OnAdvertisement>("Btn_Advertisement");
    AddClickListener<&UIBlowholeShowPopup::OnAdvertisementPass>("Btn_AdvertisementPass");
}

void UIBlowholeShowPopup::OnShow() {
    UIBase::OnShow();
    const auto argument = GetArgument<UIArgument>();
    m_callback = argument ? argument->m_callback : nullptr;

    const int32_t pass = GameDefine::AdvertisementPassItemID();
    const bool hasPass = UserData::UserInventory->Have(pass, 1);
    GetButton("Btn_Advertisement")->Owner()->SetActive(!hasPass);
    GetButton("Btn_AdvertisementPass")->Owner()->SetActive(hasPass);
    SetText("AdvertisementPassText", GameUtil::Format(Text(97), UserData::UserInventory->GetCount(pass).ToString()));

    const auto [gold, hearts] = FacilitiesLogic::GetFountainRewards();
    SetText("GoldText", GameUtil::BigInteger::GetUnit(gold));
    SetText("HeartText", GameUtil::BigInteger::GetUnit(hearts));
}

void UIBlowholeShowPopup::OnAdvertisement() {
    AdvertisementManager& videos = AdvertisementManager::Instance();
    if (!videos.IsAcitvieAdvertisement(Video)) return;
    videos.ShowAdvertisement(
        Video, {}, {}, [] { UIManager::Instance().SetScreenLock(); }, [] { UIManager::Instance().SetScreenUnlock(); },
        [self = Ref(this)] {
            if (self) self->Begin();
        });
}

void UIBlowholeShowPopup::OnAdvertisementPass() {
    UIManager::Instance().SetScreenLock();
    WebRequestAPI::AdvertisementPass(AdvertisementManager::AdvertisementID(Video), [self = Ref(this)] {
        UIManager::Instance().SetScreenUnlock();
        if (self) self->Begin();
    });
}

void UIBlowholeShowPopup::Begin() {
    if (m_callback) m_callback();
    Hide();
}
