#pragma once

#include "common/big_int.h"
#include "ui/ui_component.h"

class ClipPlayer;

// Plays the clip of its object when the player has got points for videos, once no popup is in the way any more.
class UIHeaderGetAdsPointAnimation : public UIComponent {
public:
    void OnCreate() override;
    void OnLateFrame() override;

private:
    Ref<ClipPlayer> m_animation;
    BigInt m_advertisementPoint;  // seen last
};
