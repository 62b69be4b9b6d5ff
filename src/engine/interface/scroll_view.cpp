/*
 * Moves a content rectangle within a window by drag, wheel and glide. All of them go through
 * Position, SetPosition and Overshoot, which a subclass can replace to scroll without moving the
 * content. While a drag lasts, OnLateFrame measures its speed; afterwards it glides on with it or
 * brings the content back inside.
 */
#include "engine/interface/scroll_view.h"

#include "engine/interface/rect.h"
#include "engine/scene_object.h"
#include "engine/time.h"

REGISTER_COMPONENT(ScrollView);

void ScrollView::OnCreate() {
    // A view that is itself called "Content" isn't taken for its own content.
    if (!m_content)
        if (SceneObject* content = Owner()->Find("Content"); content && content != Owner())
            m_content = content->Get<Rect>();
}

void ScrollView::OnDisable() {
    m_dragged = false;
    m_velocity = glm::vec2(0);
}

glm::vec2 ScrollView::WindowSize() const {
    const Rect* window = Get<Rect>();
    return window ? window->Size() : glm::vec2(0);
}

glm::vec2 ScrollView::Position() const { return m_content ? m_content->AnchoredPosition() : glm::vec2(0); }
void ScrollView::SetPosition(glm::vec2 position) {
    if (m_content) m_content->SetAnchoredPosition(position);
}

// Answers what must be added to a position to bring it back within its limits, without moving
// anything. Content whose top would stand at 370 in a window that ends at 400 gives 30.
glm::vec2 ScrollView::Overshoot(glm::vec2 position) const {
    const Rect* window = Get<Rect>();
    if (!m_content || !window) return glm::vec2(0);
    const Area view = window->Local();
    const glm::vec2 moved = position - m_content->AnchoredPosition();
    const Area content = m_content->Local().Moved(glm::vec2(m_content->Owner()->LocalPosition()) + moved);
    glm::vec2 back(0);
    // What is smaller than the window keeps to its upper left corner.
    if (content.min.x > view.min.x || content.Size().x <= view.Size().x)
        back.x = view.min.x - content.min.x;
    else if (content.max.x < view.max.x)
        back.x = view.max.x - content.max.x;
    if (content.max.y < view.max.y || content.Size().y <= view.Size().y)
        back.y = view.max.y - content.max.y;
    else if (content.min.y > view.min.y)
        back.y = view.min.y - content.min.y;
    return back * Along();
}

glm::vec2 ScrollView::NormalizedPosition() const {
    const Rect* window = Get<Rect>();
    if (!m_content || !window) return {0, 1};
    const Area view = window->Local();
    const Area content = m_content->Local().Moved(m_content->Owner()->LocalPosition());
    const glm::vec2 hidden = content.Size() - view.Size();
    return {hidden.x > 0 ? (view.min.x - content.min.x) / hidden.x : 0,
            hidden.y > 0 ? (view.min.y - content.min.y) / hidden.y : 1};
}

void ScrollView::SetNormalizedPosition(glm::vec2 position) {
    if (!m_content) return;
    const glm::vec2 hidden = glm::max(m_content->Size() - WindowSize(), glm::vec2(0));
    StopMovement();
    // Content goes the opposite way to the view, hence current minus wanted: from 1 to 0.5 with
    // 600 units hidden moves it up by 300.
    SetPosition(Position() + (NormalizedPosition() - position) * hidden * Along());
}

glm::vec2 ScrollView::VisibleShare() const {
    return m_content ? glm::min(WindowSize() / glm::max(m_content->Size(), glm::vec2(1)), glm::vec2(1)) : glm::vec2(1);
}

glm::vec2 ScrollView::ToUnits(glm::vec2 pixels) const {
    const glm::vec3 scale = Owner()->WorldScale();
    return pixels / glm::max(glm::vec2(scale), glm::vec2(1e-4f));
}

DragHandler* ScrollView::Across() const {
    return Owner()->Parent() ? Owner()->Parent()->GetInParents<DragHandler>() : nullptr;
}

void ScrollView::OnBeginDrag(const PointerEvent& event) {
    const glm::vec2 way = glm::abs(event.position - event.start);
    // Only a view that scrolls one way can be dragged across. A vertical one that is pulled by
    // (30, 10) hands the whole drag to the handler around it, and keeps it if there is none.
    const bool isAcross = m_horizontal != m_vertical && (way.x > way.y) != m_horizontal;
    m_outer = isAcross ? Across() : nullptr;
    if (m_outer) return m_outer->OnBeginDrag(event);
    m_dragged = true;
    m_velocity = glm::vec2(0);
    m_dragFrom = m_before = Position();
}

void ScrollView::OnDrag(const PointerEvent& event) {
    if (m_outer) return m_outer->OnDrag(event);
    if (!m_dragged) return;
    // From where the drag began, not from the last frame: the position may already hold the
    // elastic resistance, which would then be applied again.
    glm::vec2 position = m_dragFrom + ToUnits(event.position - event.start) * Along();
    const glm::vec2 back = Overshoot(position);
    position += back;
    if (m_elastic) {  // the further it is pulled beyond its end, the less it gives
        const glm::vec2 window = glm::max(WindowSize(), glm::vec2(1));
        const glm::vec2 beyond = glm::abs(back);
        // The pull approaches one window's length but never reaches it. In a window of 400,
        // pulling 400 too far shows about 142.
        position -= glm::sign(back) * (1.0f - 1.0f / (beyond * 0.55f / window + 1.0f)) * window;
    }
    SetPosition(position);
}

void ScrollView::OnEndDrag(const PointerEvent& event) {
    if (m_outer) {
        m_outer->OnEndDrag(event);
        m_outer = nullptr;
    }
    m_dragged = false;
}

// True when something moved. Limits are applied at once, without the elastic pull: 50 units from
// the top, a notch up wants -70 and ends at 0.
bool ScrollView::OnWheel(float notches) {
    // A wheel turns up and down, so what runs sideways leaves it to the page that it lies on, also at that one's end.
    if (!m_vertical)
        if (auto* page = dynamic_cast<ScrollView*>(Across()); page && page->m_vertical && page->VisibleShare().y < 1)
            return page->OnWheel(notches);
    constexpr float UnitsPerNotch = 120;
    const glm::vec2 way = m_vertical ? glm::vec2(0, -notches) : glm::vec2(notches, 0);
    const glm::vec2 wanted = Position() + way * UnitsPerNotch;
    const glm::vec2 position = wanted + Overshoot(wanted);
    if (position == Position()) return false;
    StopMovement();
    SetPosition(position);
    return true;
}

void ScrollView::OnLateFrame() {
    const float seconds = Time::UnscaledDelta();
    // The speed below is divided by this time.
    if (seconds <= 0) return;
    if (m_dragged) {
        // The speed of the last tenth of a second or so, which a resting finger brings to nothing.
        const glm::vec2 now = (Position() - m_before) / seconds;
        // At 60 frames a second each frame counts for a quarter.
        m_velocity = glm::mix(m_velocity, now, std::min(1.0f, seconds * 15));
        m_before = Position();
        return;
    }
    // A subclass that comes to rest in its own way takes over here, and neither spring nor glide
    // runs.
    if (Settles(seconds)) return;
    const glm::vec2 from = Position();
    glm::vec2 position = from;
    const glm::vec2 back = Overshoot(position);
    for (const int axis : {0, 1}) {
        if (std::abs(back[axis]) > 0.01f) {
            // The exponential makes the return take equally long at any frame rate; at 60 frames a
            // second it covers about a fifth of the rest each time.
            position[axis] += back[axis] * (m_elastic ? 1 - std::exp(-seconds * 14) : 1);
            // The spring alone would only come nearer and nearer, so the last half unit is done in
            // one step.
            if (std::abs(back[axis]) < 0.5f) position[axis] = from[axis] + back[axis];
            m_velocity[axis] = 0;
        } else if (m_velocity[axis] != 0) {
            // m_inertia is the share of speed left after a second: 0.1 brings 1000 down to 100,
            // however many frames that takes.
            m_velocity[axis] *= std::pow(m_inertia, seconds);
            if (std::abs(m_velocity[axis]) < 5) m_velocity[axis] = 0;
            position[axis] += m_velocity[axis] * seconds;
        }
    }
    if (position != from) SetPosition(position);
}

glm::vec2 ScrollView::ContentSize(float width) const {
    return m_content ? m_content->Measure({width, 0}) : glm::vec2(-1);
}

void ScrollView::EnterChildren(Brush::Context& context, const Area& own) const {
    if (!m_clip) return;
    constexpr float Rim = 24;  // badges and glows stand out a little beside the way it scrolls
    // Only across the scrolling: a vertical view gains 24 on the left and right, and still cuts
    // exactly at top and bottom.
    const glm::vec2 beside = (glm::vec2(1) - Along()) * Rim;
    context.clip = context.clip.Common(Around(context.placement, {own.min - beside, own.max + beside}));
}
