#include "core/touchable_object.h"

#include "ui/ui_manager.h"

void TouchableObject::OnCreate() {
    m_tapGesture.SetTarget(Owner());
    m_tapGesture.OnChange = [this](Gesture& tap) {
        if (!UIManager::IsInstaniated() || UIManager::Instance().IsScreenLock()) return;
        if (tap.Now() == Gesture::State::Ended) OnTouchEvent({tap.Focus(), 0});
    };
}
