#pragma once

#include "engine/clip_player.h"
#include "net/given_items.h"
#include "ui/ui_component.h"

// One card of the picnic. It shows what the server says of it, and never turns by itself.
class UIFlipCardGameSlot : public UIComponent {
public:
    void OnCreate() override;
    void Set(int32_t index, int32_t packageID, int32_t flipped);
    // The same, but a pair that has just been found leaps up and flies away.
    void Refresh(int32_t index, int32_t packageID, int32_t flipped);
    // A flip is there: cards that lie face down wait for a finger.
    void OnActive(int32_t flipped);
    void SetDisable();

private:
    using Items = WebRequestAPI::Items;
    void OnFlip();
    void OnFlipped(const Items& previous, const Items& given);
    static Routine RewardsAction(Items previous, Items given, glm::vec3 position);
    void LieStill();

    int32_t m_index = 0;
    int32_t m_flipped = 0;  // as it was drawn last
    Ref<ClipPlayer> m_animation;
};
