#include "hud/ui_footer_landscape_button.h"

#include "data/localization.h"
#include "data/words.h"
#include "engine/clip_player.h"
#include "player/whale_deco.h"
#include "ui/game_notification_manager.h"

REGISTER_COMPONENT(UIFooterLandscapeButton);

void UIFooterLandscapeButton::OnCreate() {
    UIComponent::OnCreate();
    m_animation = Get<ClipPlayer>();
    AddClickListener<&UIFooterLandscapeButton::OnLocked>("Lock");
}

void UIFooterLandscapeButton::OnLocked() { GameNotificationManager::Toast(Text(Words::OpensLater)); }

// Badges change often, but the whale greets only once.
void UIFooterLandscapeButton::OnRefresh() {
    const std::string_view clip = UserData::UserWhaleDeco->m_visualChanged ? "MiniWhale_Upgrade" : "MiniWhale";
    if (std::exchange(m_playing, clip) != clip) m_animation->Play(clip);
}
