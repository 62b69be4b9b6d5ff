/*
 * Reckons the places of equal cells from their index alone, so nothing is stored per item. The
 * index gives row and column; the row sets the place along the scrolling axis, the column the one
 * across.
 */
#include "engine/interface/recycling_grid.h"

#include "engine/interface/rect.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(RecyclingGrid);

int RecyclingGrid::Columns() const {
    if (m_columns > 0) return m_columns;
    const int across = 1 - Axis();
    const float padding = across == 0 ? m_padding.x + m_padding.z : m_padding.y + m_padding.w;
    // The last column needs no spacing behind it, so one is added: 320 wide, cells of 100 and
    // spacing of 10 give 330 / 110 = 3 columns. The 0.01 keeps rounding from losing one.
    const float room = WindowSize()[across] - padding + m_spacing[across] + 0.01f;
    return std::max(1, static_cast<int>(room / std::max(1.0f, m_cell[across] + m_spacing[across])));
}

double RecyclingGrid::StartOf(int index) const {
    return PaddingBefore() + double(RowOf(index)) * (m_cell[Axis()] + m_spacing[Axis()]);
}

double RecyclingGrid::EndOfAll() const {
    return m_count > 0 ? StartOf(m_count - 1) + m_cell[Axis()] + PaddingBehind() : 0;
}

int RecyclingGrid::IndexAt(double place) const {
    // Gives the first item of the row; the gap behind a row still belongs to it, and places before
    // the first row give 0.
    const double row = std::floor((place - PaddingBefore()) / (m_cell[Axis()] + m_spacing[Axis()]));
    return std::max(0, static_cast<int>(row)) * Columns();
}

void RecyclingGrid::Place(int index, Rect& item) {
    const int axis = Axis();
    const int across = 1 - axis;
    const float step = m_cell[across] + m_spacing[across];
    // The columns stand together in the middle of what the padding leaves.
    const float before = across == 0 ? m_padding.x : m_padding.y;
    const float behind = across == 0 ? m_padding.z : m_padding.w;
    const float spare = WindowSize()[across] - before - behind - step * float(Columns()) + m_spacing[across];
    glm::vec2 corner;
    corner[axis] = PlaceOf(index);
    corner[across] = before + std::max(0.0f, spare / 2) + step * float(ColumnOf(index));
    const glm::vec2 start(0, RunsUp() ? 0 : 1);
    item.SetAnchors(start, start);
    item.SetSize(m_cell);
    // Goes from the cell's corner to the item's pivot, with y negative when counted from the top.
    item.SetAnchoredPosition(glm::vec2(corner.x, RunsUp() ? corner.y : -corner.y) + m_cell * (item.Pivot() - start));
}
