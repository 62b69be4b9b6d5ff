#include "core/touchable_object.h"

#include "core/layers.h"
#include "engine/scene_object.h"
#include "ui/ui_manager.h"

void TouchableObject::OnCreate() {
    m_tapGesture.SetTarget(Owner());
    m_tapGesture.OnChange = [this](Gesture& tap) {
        if (!UIManager::IsInstaniated() || UIManager::Instance().IsScreenLock()) return;
        if (tap.Now() == Gesture::State::Ended) OnTouchEvent({tap.Focus(), 0});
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
