/*
 * Chooses between two clips for the small whale and starts one only when the choice has changed.
 */
#include "hud/ui_footer_landscape_button.h"

#include "engine/clip_player.h"
#include "player/whale_deco.h"

REGISTER_COMPONENT(UIFooterLandscapeButton);

void UIFooterLandscapeButton::OnCreate() {
    UIComponent::OnCreate();
    m_animation = Get<ClipPlayer>();
}

// Badges change often, but the whale greets only once.
void UIFooterLandscapeButton::OnRefresh() {
    const std::string_view clip = UserData::UserWhaleDeco->m_visualChanged ? "MiniWhale_Upgrade" : "MiniWhale";
    // OnEnable empties m_playing, so the clip starts again whenever the button comes back.
    if (std::exchange(m_playing, clip) != clip) m_animation->Play(clip);
}
