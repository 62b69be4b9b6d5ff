#pragma once

#include <functional>

#include "engine/component.h"
#include "engine/reflect.h"

class Rect;

// The little bounce of a button that was tapped.
class ButtonScale : public Component {
public:
    void DoTouchScale(std::function<void()> callback);
    // The callbacks of bounces under way don't come.
    void ForgetCallbacks();
    static void ForgetAllCallbacks();  // those of all buttons
    // Whether a button still bounces, and does after that what it was tapped for.
    static bool IsAnswering();
    // Whether one has just done that: a show that it brings may take the next tick of the island to begin.
    static bool HasJustAnswered();
    bool HasToAnswer() const;  // the same of this one

    void OnCreate() override;
    void OnDisable() override;
    FIELDS(m_clickScale, m_duration, m_tweenTarget)

private:
    glm::vec3 m_clickScale{0.95f};
    float m_duration = 0.1f;  // each way
    glm::vec3 m_originScale{1};
    Ref<Rect> m_tweenTarget;
};
