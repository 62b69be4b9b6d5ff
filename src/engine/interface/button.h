#pragma once

#include <functional>
#include <vector>

#include "engine/interface/part.h"
#include "engine/interface/pointer.h"

// Something to tap. What it looks like is up to the graphics on and below its object; it sinks a little while a finger
// is on it, and turns grey when it can't be used.
class Button : public InterfacePart, public PressHandler, public ClickHandler {
public:
    bool IsInteractable() const { return m_interactable; }
    void SetInteractable(bool interactable) { m_interactable = interactable; }
    // Off for buttons that mark a state by being off, such as tabs.
    void SetMutes(bool mutes) { m_mutes = mutes; }

    void AddListener(std::function<void()> onClick) { m_onClick.push_back(std::move(onClick)); }
    void ClearListeners() { m_onClick.clear(); }
    // As a tap does, if it can be used.
    void Click();

    void OnPointerDown(const PointerEvent&) override;
    void OnPointerUp(const PointerEvent&) override;
    void OnPointerClick(const PointerEvent&) override { Click(); }
    void OnDisable() override;

    void Enter(Brush::Context& context, const Area& own) const override;
    LOOKS_FOLLOW_FIELDS(m_sunk)
    FIELDS(m_interactable, m_mutes, m_pressScale)

private:
    Routine Sink(float to);

    bool m_interactable = true;
    bool m_mutes = true;
    float m_pressScale = 0.95f;
    std::vector<std::function<void()>> m_onClick;
    float m_sunk = 0;
    RoutineHandle m_sinking;
};
