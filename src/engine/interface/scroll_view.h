#pragma once

#include "engine/interface/part.h"
#include "engine/interface/pointer.h"
#include "engine/interface/rect.h"

// A window onto a larger content, moved by a finger or the wheel: it glides on, gives at its ends and springs back. A
// drag across its direction goes to the scroll view around it. The content is its child "Content" unless told
// otherwise.
class ScrollView : public InterfacePart, public DragHandler, public WheelHandler {
public:
    Rect* Content() const { return m_content.Get(); }
    void SetDirections(bool horizontal, bool vertical) { m_horizontal = horizontal, m_vertical = vertical; }
    bool IsHorizontal() const { return m_horizontal; }
    bool IsVertical() const { return m_vertical; }

    // Where the window stands: x from the left end (0) to the right one (1), y from the bottom (0) to the top (1).
    virtual glm::vec2 NormalizedPosition() const;
    virtual void SetNormalizedPosition(glm::vec2 position);
    // How much of the content the window shows, 0 to 1.
    virtual glm::vec2 VisibleShare() const;

    // Of the content, in units a second.
    glm::vec2 Velocity() const { return m_velocity; }
    void StopMovement() { m_velocity = glm::vec2(0); }
    bool IsDragged() const { return m_dragged; }

    void OnCreate() override;
    void OnDisable() override;
    void OnLateFrame() override;
    void OnTouched() override { StopMovement(); }
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    bool OnWheel(float notches) override;

    bool TakesTouch(glm::vec2 at, const Area& own) const override { return own.Contains(at); }
    void EnterChildren(Brush::Context& context, const Area& own) const override;
    // So a window that hugs is only as high as what it shows.
    glm::vec2 ContentSize(float width) const override;
    LOOKS_FOLLOW_FIELDS()
    FIELDS(m_content, m_horizontal, m_vertical, m_inertia, m_elastic, m_clip)

protected:
    // How far the content would have to move from there to lie within its limits.
    virtual glm::vec2 Overshoot(glm::vec2 position) const;
    // Where the content lies and is put. Views without a fixed content keep their own account of it.
    virtual glm::vec2 Position() const;
    virtual void SetPosition(glm::vec2 position);
    // The end of a free glide after a drag, or where it should end instead (a snapping list).
    virtual bool Settles(float /*seconds*/) { return false; }
    // Who gets a drag across its direction, or null.
    virtual DragHandler* Across() const;
    glm::vec2 Along() const { return {m_horizontal ? 1 : 0, m_vertical ? 1 : 0}; }
    glm::vec2 WindowSize() const;

    Ref<Rect> m_content;
    bool m_horizontal = false;
    bool m_vertical = true;
    float m_inertia = 0.135f;  // what is left of the speed after a second; 0: stops when let go
    bool m_elastic = true;
    bool m_clip = true;

private:
    glm::vec2 ToUnits(glm::vec2 pixels) const;

    glm::vec2 m_velocity{0};
    glm::vec2 m_dragFrom{0};  // the content's place when the drag began
    glm::vec2 m_before{0};
    bool m_dragged = false;
    Ref<DragHandler> m_outer;  // who gets a drag across the direction
};
