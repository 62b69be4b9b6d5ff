#pragma once

#include <optional>

#include "engine/interface/area.h"
#include "engine/interface/pointer.h"
#include "ui/ui_base.h"

class Rect;

// Dims everything but one thing, a control or something in the world. A light follows it, and a hand shows what to do
// with it as soon as a finger there counts.
class UIHighlight : public UIBase, public ClickHandler {
public:
    enum class ScreenMode { World, UI };
    struct UIArgument : Argument {
        ScreenMode m_mode = ScreenMode::UI;
        Ref<SceneObject> m_target;
        glm::vec2 m_size{0};
        float m_duration = 0;  // 0: until somebody hides it
        bool m_useTouchHandle = true;
        bool m_useTargetRectSize = false;  // as large as the control, whatever m_size says
        bool m_isHeld = false;             // the finger stays down
    };
    // Where the hand asks for a finger, in pixels of the picture.
    struct Request {
        glm::vec2 place{0};
        bool isHeld = false;
    };

    void OnCreate() override;
    void OnShow() override;
    void OnRefresh(ArgumentPtr argument) override;
    bool AndroidFunc_GoBack() override;
    void OnFrame() override;
    void OnPointerClick(const PointerEvent& event) override;
    // The target may be touched from here on.
    void ScreenUnlock();

    std::optional<Request> Asks() const;  // none while the hand isn't there
    std::optional<Area> Shown() const;    // the frame and the hand, in pixels of the picture
    // Whether a thing is what it shows, or a part of that.
    bool IsShowing(const SceneObject& thing) const { return IsShow() && thing.IsBelow(m_target.Get()); }
    bool HasTarget() const;  // it is still there to be seen
    bool IsCovered() const;  // something has opened over it

private:
    // To what the argument names.
    void Turn(bool takesTargetSize);
    const Rect* TargetRect() const;  // none in the world
    void SetSize(const glm::vec2& size);
    void PutFrame();
    void PutHand();
    bool IsTouchFree() const;
    void LockFor(float duration);

    ScreenMode m_mode = ScreenMode::UI;
    Ref<Rect> m_focus;
    Ref<SceneObject> m_target;
    glm::vec2 m_size{0};
    glm::vec3 m_offset{0};  // from the target's pivot to its middle
    Ref<SceneObject> m_touchHandle;
};
