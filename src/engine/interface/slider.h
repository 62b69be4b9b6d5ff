#pragma once

#include <functional>

#include "engine/interface/part.h"
#include "engine/interface/pointer.h"
#include "engine/interface/rect.h"

// A value set by a finger. Its child "Fill" grows with it and its child "Handle" marks it, if there are such.
class Slider : public InterfacePart, public PressHandler, public DragHandler {
public:
    float Value() const { return m_value; }
    void SetValue(float value);
    // From 0 at one end to 1 at the other.
    float Share() const { return m_most == m_least ? 0 : (m_value - m_least) / (m_most - m_least); }
    void SetRange(float least, float most) { m_least = least, m_most = most, SetValue(m_value), Show(); }
    bool IsInteractable() const { return m_interactable; }
    void SetInteractable(bool interactable) { m_interactable = interactable; }
    // Called when the value has changed, whoever changed it.
    void SetOnChanged(std::function<void(float)> changed) { m_onChanged = std::move(changed); }

    void OnCreate() override;
    void OnPointerDown(const PointerEvent& event) override { Follow(event); }
    void OnPointerUp(const PointerEvent&) override {}
    void OnBeginDrag(const PointerEvent& event) override { Follow(event); }
    void OnDrag(const PointerEvent& event) override { Follow(event); }
    void OnEndDrag(const PointerEvent&) override {}

    bool TakesTouch(glm::vec2 at, const Area& own) const override;
    void Enter(Brush::Context& context, const Area&) const override { context.muted |= !m_interactable; }
    LOOKS_FOLLOW_FIELDS()
    FIELDS(m_value, m_least, m_most, m_whole, m_interactable, m_fill, m_handle)

private:
    void Follow(const PointerEvent& event);
    void Show();

    float m_value = 0;
    float m_least = 0;
    float m_most = 1;
    bool m_whole = false;  // whole numbers only
    bool m_interactable = true;
    Ref<Rect> m_fill;
    Ref<Rect> m_handle;
    std::function<void(float)> m_onChanged;
};
