#pragma once

#include "engine/component.h"
#include "engine/reflect.h"

class Rect;

// Marks the place of a scene from which its whale speaks.
class WhaleMouth : public Component {};

// The bubble with the whale's words (style whaleSpeech): over its mouth, to which the tip points, as far as the screen
// has room, and beside what a guide shows.
class WhaleSpeech : public Component {
public:
    void OnEnable() override;
    void OnLateFrame() override;
    FIELDS(m_tip)

private:
    glm::vec2 PlaceOfMouth() const;

    Ref<Rect> m_tip;
    Ref<SceneObject> m_mouth;
};
