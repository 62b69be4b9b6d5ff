/*
 * Compares the player's advertisement points with the amount seen last in each late frame, and
 * plays a clip and a sound when they have grown.
 */
#include "hud/ui_header_get_ads_point_animation.h"

#include "core/sound_manager.h"
#include "data/signed_in.h"
#include "engine/clip_player.h"
#include "player/item_container.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UIHeaderGetAdsPointAnimation);

void UIHeaderGetAdsPointAnimation::OnCreate() {
    UIComponent::OnCreate();
    m_animation = Get<ClipPlayer>();
    if (UserData::IsInit()) m_advertisementPoint = UserData::UserInventory->AdvertisementPoint();
}

void UIHeaderGetAdsPointAnimation::OnLateFrame() {
    if (!UserData::IsInit() || !UIManager::IsInstaniated()) return;
    const BigInt points = UserData::UserInventory->AdvertisementPoint();
    if (points == m_advertisementPoint) return;
    const UIManager& screens = UIManager::Instance();
    // Leaves before the new amount is stored, so a gain behind one of these screens is still
    // noticed afterwards.
    for (const eCanvasType canvas : {eCanvasType::System, eCanvasType::Popup, eCanvasType::Front})
        if (screens.IsShowUI(canvas)) return;
    if (points > m_advertisementPoint) {
        m_animation->Play();
        SoundManager::Instance().PlaySFX("Sound/FX/Button/SD_Ui_GachaA_01");
    }
    // Also stored after a loss, so that the next gain is measured from there.
    m_advertisementPoint = points;
}
