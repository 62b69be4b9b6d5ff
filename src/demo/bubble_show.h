#pragma once

#include "bubbles/floating_ui.h"

// A button that has a flock bring every kind of bubble, each its own, or take them away again. A bubble pays when it
// is tapped.
class BubbleShow : public Component {
public:
    void OnCreate() override;
    void OnLateFrame() override { WorldWidget::Sort(*m_canvas); }

    FIELDS(m_flock, m_canvas)

private:
    void Toggle();
    void Carry(FloatingUI::FloatingType kind, SceneObject* bird);

    Ref<SceneObject> m_flock;  // those below it come in the order of the kinds
    Ref<SceneObject> m_canvas;
    std::vector<Ref<FloatingUI>> m_bubbles;
};
