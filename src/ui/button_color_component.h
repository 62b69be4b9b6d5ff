/*
 * Two components tint a list of labels or images to match the button on their own object. Creation
 * already runs the per-frame check, so the first colour needn't wait for a frame, and after that
 * ButtonWatch answers only on a change.
 */
#pragma once

#include "engine/interface/image.h"
#include "engine/interface/label.h"
#include "ui/button_watch.h"

// Colours texts, or icons, by whether their button can be used.
class ButtonTextColorComponent : public Component {
public:
    void OnCreate() override { OnLateFrame(); }
    void OnLateFrame() override;
    FIELDS(Texts, ActivedColor, DisabledColor)

private:
    std::vector<Ref<Label>> Texts;
    glm::vec4 ActivedColor{1};
    glm::vec4 DisabledColor{0.5f, 0.5f, 0.5f, 1};
    ButtonWatch m_button;
};

class ButtonIconColorComponent : public Component {
public:
    void OnCreate() override { OnLateFrame(); }
    void OnLateFrame() override;
    FIELDS(Icons, ActivedColor, DisabledColor)

private:
    std::vector<Ref<Image>> Icons;
    glm::vec4 ActivedColor{1};
    glm::vec4 DisabledColor{0.5f, 0.5f, 0.5f, 1};
    ButtonWatch m_button;
};
