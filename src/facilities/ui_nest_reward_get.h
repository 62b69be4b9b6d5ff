#pragma once

#include "net/given_items.h"
#include "ui/ui_base.h"

class ClipPlayer;

// An egg cracks, and there is the day's present.
class UINestRewardGet : public UIBase {
public:
    struct UIArgument : Argument {
        int32_t m_nestID = 0;
    };

    void OnCreate() override;
    void OnShow() override;

    FIELDS_AFTER(UIBase, m_animation)

private:
    using Items = WebRequestAPI::Items;
    void OnReward(const Items& previous, const Items& rewards);

    Ref<ClipPlayer> m_animation;  // of the egg
    int32_t m_nestID = 0;
};
