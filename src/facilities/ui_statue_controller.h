#pragma once

#include "engine/world/gesture.h"
#include "ui/ui_base.h"

class Statue;

// Nothing but the way back: each movement of the finger moves the statue by a step.
class UIStatueController : public UIBase {
public:
    struct UIArgument : Argument {
        Statue* m_statue = nullptr;
        std::function<void()> m_callback;  // when it is closed
    };

    // The camera flies to the statue, which the player can move from there.
    static void Open(Statue& statue);

    void OnCreate() override;
    void OnShow() override;
    void Hide() override;

private:
    void Move(const glm::vec2& delta);

    std::optional<PanGesture> m_moveGesture;  // while it is open
    Ref<Statue> m_statue;
};
