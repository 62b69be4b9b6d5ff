#pragma once

#include <functional>
#include <vector>

#include "engine/interface/part.h"
#include "engine/interface/pointer.h"

// Something to tap. What it looks like is up to the graphics on and below its object; it sinks a little while a finger
// is on it, and turns to the colour of sand when it can't be used or its time hasn't come. However small it is, a
// finger has the room that it needs.
class Button : public InterfacePart, public PressHandler, public ClickHandler {
public:
    bool IsInteractable() const { return m_interactable; }
    void SetInteractable(bool interactable) { m_interactable = interactable; }
    // Not yet: too dear, closed, in use. It looks as if it couldn't be used, but takes taps, to say why.
    bool Waits() const { return m_waits; }
    void SetWaits(bool waits) { m_waits = waits; }
    // What one has come for, and can have now: the Enter key presses it, too.
    bool Leads() const { return m_leads && m_interactable && !m_waits; }
    // Out of what it stands on: the back key presses it, too.
    bool LeadsBack() const { return m_back; }
    void SetLeadsBack(bool back) { m_back = back; }
    // Free, or reached: the rounded rectangle on its object glows.
    void SetShines(bool shines);

    void AddListener(std::function<void()> onClick) { m_onClick.push_back(std::move(onClick)); }
    // As a tap does, if it can be used.
    void Click();

    void OnPointerDown(const PointerEvent&) override;
    void OnPointerUp(const PointerEvent&) override;
    void OnPointerClick(const PointerEvent&) override { Click(); }
    void OnDisable() override;

    // Off for what hovers close to other things that a finger wants: then only its rectangle takes touches, and where
    // nothing of it is seen only those that nothing else wants.
    bool IsRoomy() const { return m_roomy; }
    // More than its rectangle: what a finger needs, or at least its rim, also while the button shrinks from a tap.
    static Area ReachOf(const Area& own, float scale);

    void Enter(Brush::Context& context, const Area& own) const override;
    void EnterChildren(Brush::Context& context, const Area&) const override { context.sunk = 0; }
    LOOKS_FOLLOW_FIELDS(m_sunk)
    FIELDS(m_interactable, m_waits, m_mutes, m_leads, m_back, m_roomy, m_pressScale)

private:
    Routine Sink(float to);

    bool m_interactable = true;
    bool m_waits = false;
    bool m_mutes = true;  // not for buttons that mark a state by being off, such as tabs
    bool m_leads = false;
    bool m_back = false;
    bool m_roomy = true;
    float m_pressScale = 0.96f;
    std::vector<std::function<void()>> m_onClick;
    float m_sunk = 0;
    RoutineHandle m_sinking;
};
