#include "core/touchable_object.h"

#include "core/layers.h"
#include "engine/interface/interface.h"
#include "engine/interface/touch_target.h"
#include "engine/scene_object.h"
#include "ui/ui_manager.h"

namespace {
// The ground and the whale's skin are what one sees everywhere else.
bool IsThingAt(glm::vec2 place) {
    constexpr int Background = 1 << Layers::Ground | 1 << Layers::Skin;
    const SceneObject* thing = TouchTarget::InWorld(place);
    return thing && !(Background >> thing->Layer() & 1) && thing->GetInParents<TouchableObject>();
}
[[maybe_unused]] const bool s_isKnown = (Interface::SetThingFinder(&IsThingAt), true);
}  // namespace

void TouchableObject::OnCreate() {
    m_tapGesture.SetTarget(Owner());
    m_tapGesture.OnChange = [this](Gesture& tap) {
        if (!UIManager::IsInstaniated() || UIManager::Instance().IsScreenLock()) return;
        const bool isThere = Owner()->IsActive() && !m_layerInReach;  // they may have left since the finger came down
        if (tap.Now() == Gesture::State::Ended && isThere) OnTouchEvent({tap.Focus(), 0});
    };
}

void TouchableObject::SetInReach(bool isInReach) {
    if (isInReach != m_layerInReach.has_value()) return;
    if (!isInReach) {
        m_layerInReach = Owner()->Layer();
        return Owner()->SetLayer(Layers::Unseen);
    }
    if (Owner()->Layer() == Layers::Unseen) Owner()->SetLayer(*m_layerInReach);  // or a stage has them by now
    m_layerInReach.reset();
}
