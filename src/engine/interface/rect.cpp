/*
 * Works out where a rectangle lies in its parent's and how large it is, and writes the place to
 * the owner's local position. Settle does so from anchors, margins and content, SettleIn from the
 * slot of a layout group. Both end in MoveOwner, which remembers the place it set, so that
 * TakeUpMoves can later add to m_position what others have moved. Size() prefers m_given and
 * otherwise asks up the chain of parents.
 */
#include "engine/interface/rect.h"

#include "engine/interface/canvas.h"
#include "engine/interface/layout_group.h"
#include "engine/picture/device.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(Rect);

std::string TextForm<Anchors>::Write(const Anchors& a) {
    const auto pair = [](glm::vec2 v) { return TextForm<glm::vec2>::Write(v); };
    std::string text = pair(a.min) + " " + pair(a.max) + " " + pair(a.pivot);
    std::string tight;
    // Read splits the three pairs at spaces, so the space behind a comma within a pair has to go:
    // "0, 1" becomes "0,1".
    for (size_t i = 0; i < text.size(); ++i)
        if (text[i] != ' ' || text[i - 1] != ',') tight += text[i];
    return tight;
}

bool TextForm<Anchors>::Read(std::string_view text, Anchors& anchors) {
    if (text.find(',') != text.npos) {
        const size_t first = text.find(' ');
        const size_t second = text.find(' ', first + 1);
        if (first == text.npos || second == text.npos) return false;
        const auto read = [](std::string_view part, glm::vec2& v) { return TextForm<glm::vec2>::Read(part, v); };
        return read(text.substr(0, first), anchors.min) &&
               read(text.substr(first + 1, second - first - 1), anchors.max) &&
               read(text.substr(second + 1), anchors.pivot);
    }
    // Words build on a centered point. "fill-top" sets min.y, max.y and pivot.y to 1; x stays
    // unnamed, so it spans 0 to 1 below with its pivot at 0.5.
    Anchors read;
    bool fill = false;
    bool side = false;
    glm::bvec2 named(false);
    while (!text.empty()) {
        const size_t dash = std::min(text.find('-'), text.size());
        const std::string_view word = text.substr(0, dash);
        text.remove_prefix(std::min(dash + 1, text.size()));
        const auto keepTo = [&](int axis, float to) {
            read.min[axis] = read.max[axis] = read.pivot[axis] = to;
            named[axis] = side = true;
        };
        if (word == "left")
            keepTo(0, 0);
        else if (word == "right")
            keepTo(0, 1);
        else if (word == "bottom")
            keepTo(1, 0);
        else if (word == "top")
            keepTo(1, 1);
        else if (word == "x" && fill)
            keepTo(1, 0.5f);
        else if (word == "y" && fill)
            keepTo(0, 0.5f);
        else if (word == "fill")
            fill = true;
        else if (word != "center")
            return false;
    }
    for (const int axis : {0, 1})
        if (fill && !named[axis]) {
            read.min[axis] = 0;
            read.max[axis] = 1;
        }
    // Assigned only here, so an unknown word leaves the caller's anchors as they were.
    anchors = read;
    return true;
}

Rect* Rect::ParentRect() const {
    const SceneObject* parent = Owner()->Parent();
    return parent ? parent->Get<Rect>() : nullptr;
}

glm::vec4 Rect::Kept() const {
    constexpr float Widest = 1700;
    if (m_notch == Notch::Ignored) return glm::vec4(0);
    const float pixelsPerUnit = CanvasKeeper::PixelsPerUnit();
    const glm::vec2 notch = glm::vec2(Device::Notch()) / pixelsPerUnit;
    // A window 2000 units wide leaves (2000 - 1700) / 2 = 150 on each side; up to 1700 nothing is
    // kept.
    const float aside = std::max(0.0f, (static_cast<float>(Device::Size().x) / pixelsPerUnit - Widest) / 2);
    // In the order of margins: left, top, right, bottom. Covered turns the signs around, and a
    // negative margin lets the rectangle grow outwards again.
    return glm::vec4(aside, notch.y, aside, notch.x) * (m_notch == Notch::Clear ? 1.0f : -1.0f);
}

glm::vec4 Rect::Margin() const { return m_margin + Kept(); }

static bool HoldsSomething(const SceneObject& object) {
    return std::ranges::any_of(object.Components(),
                               [](const auto& each) {
                                   const auto* part = dynamic_cast<const InterfacePart*>(each.get());
                                   return part && part->HasContent();
                               }) ||
           std::ranges::any_of(object.Children(), [](const SceneObject* child) { return HoldsSomething(*child); });
}

bool Rect::IsLeftOut() const { return m_hidesEmpty && !HoldsSomething(*Owner()); }

// A spanned axis follows the parent: 400 wide with margins of 20 on both sides gives 360. The
// other axes take m_size and ignore the parent.
glm::vec2 Rect::SizeIn(glm::vec2 parent) const {
    const glm::vec2 span = m_at.max - m_at.min;
    const glm::vec4 margin = Margin();
    glm::vec2 size = m_size;
    if (span.x > 0) size.x = span.x * parent.x - margin.x - margin.z;
    if (span.y > 0) size.y = span.y * parent.y - margin.y - margin.w;
    return glm::max(size, glm::vec2(0));
}

glm::vec2 Rect::Measure(glm::vec2 parent) { return GrownFrom(SizeIn(parent)); }

glm::vec2 Rect::GrownFrom(glm::vec2 size) const {
    if (m_hug == Hug::None) return size;
    const bool hugsWidth = m_hug != Hug::Height;
    glm::vec2 content(-1);
    // The largest answer of the object's own parts counts, per axis. When only the height hugs, it
    // is measured at the width already known, as text wraps by it.
    for (const auto& each : Owner()->Components())
        if (const auto* part = dynamic_cast<const InterfacePart*>(each.get()))
            content = glm::max(content, part->ContentSize(hugsWidth ? 0 : size.x));
    // On a hugged axis m_size is the lower bound, not the size passed in, which counts only while
    // no part has a content to measure.
    if (hugsWidth && content.x >= 0) size.x = std::max(m_size.x, content.x + m_hugRim.x);
    if (m_hug != Hug::Width && content.y >= 0) size.y = std::max(m_size.y, content.y + m_hugRim.y);
    return size;
}

glm::vec2 Rect::Size() const {
    glm::vec2 size = m_given;
    if (size.x < 0 || size.y < 0) {
        // Between equal anchors the parent's size has no influence, so the walk up the parents
        // ends here.
        const Rect* parent = m_at.min == m_at.max ? nullptr : ParentRect();
        const glm::vec2 own = SizeIn(parent ? parent->Size() : glm::vec2(0));
        for (const int axis : {0, 1})
            if (size[axis] < 0) size[axis] = own[axis];
    }
    return size;
}

// A pivot of (0.5, 0) and a size of 300 by 120 give the corners (-150, 0) and (150, 120).
Area Rect::Local() const {
    const glm::vec2 size = Size();
    return {-m_at.pivot * size, (glm::vec2(1) - m_at.pivot) * size};
}

void Rect::SetSize(glm::vec2 size) {
    // Size() must be read before m_given is cleared, as it may come from there. From 300 to 200,
    // each margin of a spanned axis grows by 50.
    const glm::vec2 less = (Size() - size) / 2.0f;
    m_given = glm::vec2(-1);
    if (m_at.max.x > m_at.min.x)
        m_margin.x += less.x, m_margin.z += less.x;
    else
        m_size.x = size.x;
    if (m_at.max.y > m_at.min.y)
        m_margin.y += less.y, m_margin.w += less.y;
    else
        m_size.y = size.y;
}

glm::vec2 Rect::AnchoredPosition() const {
    const_cast<Rect*>(this)->TakeUpMoves();
    return m_position;
}

void Rect::SetAnchoredPosition(glm::vec2 position) {
    // Has to come before the new position is stored; otherwise Settle would add an earlier move of
    // the owner on top of it.
    TakeUpMoves();
    m_position = position;
    if (const Rect* parent = ParentRect()) Settle(parent->Local());
}

// The object may have been moved as any other (by a tween, to a place in the world): the rectangle keeps that.
void Rect::TakeUpMoves() {
    if (!m_isSettled) return;
    const glm::vec2 now(Owner()->LocalPosition());
    if (now == m_settled) return;
    // Settled at x = 10 and tweened to 30, the rectangle gets 20 more in m_position, so the next
    // Settle leaves it at 30.
    m_position += now - m_settled;
    m_settled = now;
}

void Rect::MoveOwner(glm::vec2 to) {
    m_isSettled = true;
    m_settled = to;
    if (const glm::vec3 now = Owner()->LocalPosition(); glm::vec2(now) != to)
        Owner()->SetLocalPosition(glm::vec3(to, now.z));
}

void Rect::Settle(const Area& parent) {
    // MoveOwner overwrites m_settled at the end, so moves by others must be counted in first.
    TakeUpMoves();
    const glm::vec2 span = m_at.max - m_at.min;
    const glm::vec4 margin = Margin();
    m_given = m_hug == Hug::None ? glm::vec2(-1) : Measure(parent.Size());
    if (m_hug != Hug::None) {
        const glm::vec2 kept(margin.x + margin.z, margin.y + margin.w);
        for (const int axis : {0, 1})
            if (span[axis] == 0 && kept[axis] > 0)
                m_given[axis] = std::min(m_given[axis], std::max(0.0f, parent.Size()[axis] - kept[axis]));
    }
    const glm::vec2 anchored = parent.min + parent.Size() * (m_at.min + span * m_at.pivot);
    // Margins push the edges of a spanned side inwards, which moves the pivot by its share of them.
    glm::vec2 shift(0);
    // With 40 on the left, 0 on the right and the pivot in the middle, the shift is 20: the middle
    // of what is left.
    if (span.x > 0) shift.x = margin.x * (1 - m_at.pivot.x) - margin.z * m_at.pivot.x;
    if (span.y > 0) shift.y = margin.w * (1 - m_at.pivot.y) - margin.y * m_at.pivot.y;
    const glm::vec4 kept = Kept();
    // At a point, only the notch and the wide window push: inwards from the edge it keeps to, and
    // in the middle by half the difference of both sides.
    if (span.x == 0) shift.x += glm::mix(kept.x, -kept.z, m_at.min.x);
    if (span.y == 0) shift.y += glm::mix(kept.w, -kept.y, m_at.min.y);
    // Size() depends on m_given, which therefore has to be final by now.
    if (m_slide != glm::vec2(0)) shift += m_slide * Size();
    MoveOwner(anchored + shift + m_position);
}

// The slot decides alone: anchors, position and margins don't count. The size stays in m_given
// until Settle, SetSize or another slot replaces it.
void Rect::SettleIn(const Area& slot) {
    m_given = slot.Size();
    MoveOwner(slot.min + slot.Size() * m_at.pivot);
}

void Rect::OnCreate() {
    const Rect* parent = ParentRect();
    if (!parent || (parent->Owner()->Get<LayoutGroup>() && !m_floating)) return;  // the group will say
    Settle(parent->Local());
}
