/*
 * Lays out items of different extents along the scrolling axis, each taken for the usual extent
 * until it is measured. For a counted list, m_sums is a binary indexed tree over extents with
 * their spacing, so finding a start, finding an index and learning an extent take logarithmic
 * time. An endless list has no such tables and uses one extent for all. With snapping, SnapTo
 * chooses a target and Settles moves the offset there over the frames.
 */
#include "engine/interface/recycling_list.h"

#include <bit>

#include "engine/interface/rect.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(RecyclingList);

void RecyclingList::ForgetExtents() {
    const size_t count = m_count == Endless ? 0 : static_cast<size_t>(m_count);
    m_extents.assign(count, m_usualExtent);
    m_sums.assign(count + 1, 0);
    // The lowest set bit of i tells how many items entry i sums up, ending with item i - 1: entry
    // 6 covers the two items 4 and 5.
    for (size_t i = 1; i <= count; ++i) m_sums[i] = double(m_usualExtent + m_spacing) * double(i & (~i + 1));
}

void RecyclingList::KeepExtents() {
    // The old extents are taken out before ForgetExtents resets the table; those whose index still
    // exists are then learned again.
    const std::vector<float> known = std::exchange(m_extents, {});
    ForgetExtents();
    for (size_t i = 0; i < std::min(known.size(), m_extents.size()); ++i) Learn(i, known[i]);
}

void RecyclingList::Learn(size_t index, float extent) {
    const float grown = extent - std::exchange(m_extents[index], extent);
    // Only the difference goes into the entries that cover the item: with 8 items, index 4 changes
    // entries 5, 6 and 8.
    for (size_t i = index + 1; grown != 0 && i < m_sums.size(); i += i & (~i + 1)) m_sums[i] += grown;
}

void RecyclingList::SetSpacing(float spacing) {
    m_spacing = spacing;
    // The sums contain the spacing, so they are built anew, and measured extents fall back to the
    // usual one.
    ForgetExtents();
    Redraw();
}

double RecyclingList::StartOf(int index) const {
    if (m_count == Endless) return PaddingBefore() + double(index) * (m_usualExtent + m_spacing);
    double start = PaddingBefore();
    // Each step clears the lowest set bit: the start of item 6 is entry 6 plus entry 4. An index
    // of m_count is allowed and gives the end, with one spacing too many.
    for (size_t i = static_cast<size_t>(std::clamp(index, 0, m_count)); i > 0; i &= i - 1) start += m_sums[i];
    return start;
}

double RecyclingList::ExtentOf(int index) const {
    return m_count == Endless || index < 0 || index >= m_count ? m_usualExtent : m_extents[static_cast<size_t>(index)];
}

double RecyclingList::EndOfAll() const {
    if (m_count == 0) return 0;
    return StartOf(m_count == Endless ? m_lastIndex : m_count) - m_spacing + PaddingBehind();
}

int RecyclingList::IndexAt(double place) const {
    place -= PaddingBefore();
    if (m_count == Endless)
        return std::clamp(static_cast<int>(std::floor(place / (m_usualExtent + m_spacing))), m_firstIndex, m_lastIndex);
    size_t index = 0;
    // Descends the tree by halving steps. With four items of 100, no spacing and place 250, step 4
    // is too far (400), step 2 fits and leaves 50, step 1 is too far: index 2. It relies on no
    // item having a negative extent with its spacing.
    for (size_t step = std::bit_floor(std::max<size_t>(m_extents.size(), 1)); step > 0; step /= 2)
        if (index + step < m_sums.size() && m_sums[index + step] <= place) place -= m_sums[index += step];
    return std::min(static_cast<int>(index), std::max(0, m_count - 1));
}

double RecyclingList::Measure(int index, Rect& item) {
    const float extent = item.Measure(m_content->Size())[Axis()];
    const float grown = extent - static_cast<float>(ExtentOf(index));
    if (grown == 0) return 0;
    if (m_count == Endless) {
        // One measured item sets the extent of all, so every start moves with it.
        m_usualExtent = extent;
        return grown;
    }
    Learn(static_cast<size_t>(index), extent);
    return grown;
}

void RecyclingList::Place(int index, Rect& item) {
    const int axis = Axis();
    Anchors anchors = item.Place();
    const bool fromLowEnd = axis == 0 || RunsUp();
    anchors.min[axis] = anchors.max[axis] = fromLowEnd ? 0.0f : 1.0f;
    item.SetPlace(anchors);
    glm::vec2 position = item.AnchoredPosition();
    const float extent = static_cast<float>(ExtentOf(index));
    // From the top, y counts downwards: place 200, extent 100 and a pivot in the middle give -250.
    position[axis] =
        fromLowEnd ? PlaceOf(index) + extent * anchors.pivot[axis] : -PlaceOf(index) - extent * (1 - anchors.pivot.y);
    item.SetAnchoredPosition(position);
}

// The offset that brings an item to the snap point.
double RecyclingList::OffsetFor(int index) const { return StartOf(index) + (ExtentOf(index) - Window()) * m_snapPoint; }

double RecyclingList::OffsetToShow(int index, float behind) {
    // An old target would make Settles pull the list back from where it is being sent.
    m_target.reset();
    return m_snaps ? OffsetFor(index) : RecyclingView::OffsetToShow(index, behind);
}

double RecyclingList::LeastOffset() const {
    if (m_count == Endless && m_firstIndex == INT_MIN) return -1e15;
    const int first = m_count == Endless ? m_firstIndex : 0;
    return m_snaps ? OffsetFor(first) : StartOf(first) - PaddingBefore();
}
double RecyclingList::MostOffset() const {
    if (m_count == Endless && m_lastIndex == INT_MAX) return 1e15;
    const int last = m_count == Endless ? m_lastIndex : m_count - 1;
    if (m_snaps) return std::max(LeastOffset(), OffsetFor(last));
    // Content shorter than the window would put the end before the beginning; then both are the
    // same offset.
    return std::max(LeastOffset(), StartOf(last) + ExtentOf(last) + PaddingBehind() - Window());
}

int RecyclingList::NearestIndex() const {
    if (m_count == 0) return 0;
    const double point = m_offset + Window() * m_snapPoint;
    const int index = IndexAt(point);
    // In the gap behind an item the next one may be nearer.
    const double rest = point - StartOf(index) - ExtentOf(index);
    const bool isLast = index == (m_count == Endless ? m_lastIndex : m_count - 1);
    return rest > m_spacing / 2 && !isLast ? index + 1 : index;
}

void RecyclingList::SnapTo(int index) {
    if (m_count != Endless) index = std::clamp(index, 0, std::max(0, m_count - 1));
    m_target = std::clamp(index, m_firstIndex, m_lastIndex);
    StopMovement();
}

void RecyclingList::OnBeginDrag(const PointerEvent& event) {
    RecyclingView::OnBeginDrag(event);
    if (!IsDragged()) return;
    m_target.reset();
    if (m_onBeginDrag) m_onBeginDrag();
}

void RecyclingList::OnEndDrag(const PointerEvent& event) {
    // Asked before the base class handles the end of the drag, as the answer may change there.
    const bool wasDragged = IsDragged();
    RecyclingView::OnEndDrag(event);
    if (!wasDragged) return;
    if (m_onEndDrag) m_onEndDrag();
    // The callback may have called SnapTo itself; its target then stands.
    if (!m_snaps || m_target) return;
    const int nearest = NearestIndex();
    const float speed = glm::dot(Velocity(), Onwards());  // towards later items
    const double passed = m_offset - OffsetFor(nearest);
    // A flick goes one item further only if the nearest is already passed in that direction;
    // otherwise the nearest is itself the next one ahead.
    if (speed > m_flickSpeed && passed >= 0)
        SnapTo(nearest + 1);
    else if (speed < -m_flickSpeed && passed <= 0)
        SnapTo(nearest - 1);
    else
        SnapTo(nearest);
}

bool RecyclingList::Settles(float seconds) {
    if (!m_snaps) return false;
    if (!m_target || m_count == 0) return true;
    const double way = OffsetFor(*m_target) - m_offset;
    if (way == 0) return true;
    // The exponential makes the pace independent of the frame rate: after m_snapSeconds about 37%
    // of the way is left, however many frames that took. The last 0.2 are done at once, since the
    // curve alone would never arrive.
    const double step = std::abs(way) < 0.2 ? way : way * (1 - std::exp(-seconds / m_snapSeconds));
    SetPosition(Position() + Onwards() * static_cast<float>(step));
    return true;
}

void RecyclingList::OnLateFrame() {
    RecyclingView::OnLateFrame();
    if (!m_snaps || !HasBegun() || m_count == 0) return;
    // Covers the cases where no drag has chosen a target, such as after OffsetToShow.
    if (!m_target && !IsDragged()) SnapTo(NearestIndex());
    if (const int nearest = NearestIndex(); nearest != m_nearest) {
        m_nearest = nearest;
        if (m_onNearest) m_onNearest(nearest);
    }
}
