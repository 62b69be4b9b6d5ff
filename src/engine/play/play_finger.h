#pragma once

#include <functional>

#include <glm/glm.hpp>

class SceneObject;

// The finger of somebody who plays. It takes its time, while the game goes on. Places are in pixels of the picture.
class PlayFinger {
public:
    // From the units of plays, whose screen has 1080 × 1920.
    static glm::vec2 ToPixels(glm::vec2 units);

    // How it lets one frame pass.
    explicit PlayFinger(std::function<void()> frame) : m_frame(std::move(frame)) {}

    void Tap(glm::vec2 place) const;
    // Goes down, moves evenly and lifts.
    void Press(glm::vec2 from, glm::vec2 to, double seconds) const;
    static constexpr double DragSeconds = 0.4;
    void Drag(glm::vec2 from, glm::vec2 units) const;
    // Two of them around the middle, which end that many times as far apart.
    void Pinch(float factor) const;
    // A tap on a control, and a name where the game asks for one.
    void Use(const SceneObject& control, glm::vec2 place) const;
    void Back() const;

    void PassFrame() const { m_frame(); }
    void Pass(double seconds) const;

private:
    std::function<void()> m_frame;
};
