#include "ui/button_scale.h"

#include "engine/interface/rect.h"
#include "engine/scene_object.h"
#include "engine/tween.h"

REGISTER_COMPONENT(ButtonScale);

void ButtonScale::OnCreate() {
    if (!m_tweenTarget) m_tweenTarget = Get<Rect>();
    if (m_tweenTarget) m_originScale = m_tweenTarget->Owner()->LocalScale();
}

void ButtonScale::DoTouchScale(std::function<void()> callback) {
    SceneObject* target = m_tweenTarget->Owner();
    Tweens::Kill(this);
    Tweens::Scale(target, m_clickScale, m_duration,
                  {.name = "Press", .of = this, .onEnd = [=, this] {
                       Tweens::Scale(target, m_originScale, m_duration,
                                     {.name = "Press", .of = this, .onEnd = callback});
                   }});
}

void ButtonScale::OnDisable() {
    Tweens::Kill(this);
    if (m_tweenTarget) m_tweenTarget->Owner()->SetLocalScale(m_originScale);
}
