/*
 * Gathers the animations once, at creation, and restarts them at each enabling, so one that is
 * added later stays as it is.
 */
#include "core/ease_auto_rewinder.h"

#include "engine/eased_animation.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(EaseAutoRewinder);

void EaseAutoRewinder::OnCreate() {
    const std::vector<EasedAnimation*> found = Owner()->GetAllInChildren<EasedAnimation>(true);
    m_animations.assign(found.begin(), found.end());
}

void EaseAutoRewinder::OnEnable() {
    for (const Ref<EasedAnimation>& animation : m_animations)
        if (animation) animation->Restart();
}
