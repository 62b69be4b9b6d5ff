/*
 * Measures the rectangles of an object's children and gives them their places in a column, a row
 * or a grid. ContentSize and Arrange both start from Items and, for a row or a grid, share the
 * same rules for widths and columns, so that the size asked for matches what is placed later.
 * Sizes are changed in the list of items first; Place then hands the result to the rectangle.
 */
#include "engine/interface/layout_group.h"

#include "engine/interface/rect.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(LayoutGroup);

struct LayoutGroup::Item {
    Rect* rect;
    glm::vec2 size;
};

static void Place(Rect* rect, glm::vec2 topLeft, glm::vec2 size) {
    rect->SettleIn({topLeft - glm::vec2(0, size.y), topLeft + glm::vec2(size.x, 0)});
}

std::vector<LayoutGroup::Item> LayoutGroup::Items(glm::vec2 room) const {
    std::vector<Item> items;
    for (const SceneObject* child : Owner()->Children()) {
        if (!child->IsActiveSelf()) continue;
        if (Rect* rect = child->Get<Rect>(); rect && !rect->IsFloating() && !rect->IsLeftOut())
            items.push_back({rect, m_direction == Direction::Grid ? m_cell : rect->Measure(room)});
    }
    return items;
}

int LayoutGroup::ColumnsIn(float width) const {
    if (m_columns > 0) return m_columns;
    // A row of n cells has n - 1 gaps, so one spacing is added to the width before dividing. With
    // a width of 320, cells of 100 and a spacing of 10 this is 330.01 / 110, so 3 columns; the
    // 0.01 guards against rounding just below a whole number.
    return std::max(1, static_cast<int>((width + m_spacing.x + 0.01f) / std::max(1.0f, m_cell.x + m_spacing.x)));
}

glm::vec2 LayoutGroup::ContentSize(float width) const {
    const glm::vec2 padding(m_padding.x + m_padding.z, m_padding.y + m_padding.w);
    std::vector<Item> items = Items({std::max(0.0f, width - padding.x), 0});
    // Shared out before the heights are compared, since a new width can change the height of a
    // text.
    if (m_direction == Direction::Row && width > 0) ShareRoom(items, width - padding.x);
    glm::vec2 size(0);
    if (m_direction == Direction::Grid) {
        const int columns = width > 0 ? ColumnsIn(width - padding.x) : std::max(1, m_columns);
        const int rows = (static_cast<int>(items.size()) + columns - 1) / columns;
        size = (m_cell + m_spacing) * glm::vec2(std::min<int>(columns, int(items.size())), rows) - m_spacing;
    } else {
        const int along = m_direction == Direction::Row ? 0 : 1;
        for (const Item& item : items) {
            size[along] += item.size[along] + m_spacing[along];
            size[1 - along] = std::max(size[1 - along], item.size[1 - along]);
        }
        size[along] -= m_spacing[along];
    }
    // Without items the size is minus one spacing at this point, or zero; the lower limit leaves
    // just the padding.
    return glm::max(size, glm::vec2(0)) + padding;
}

void LayoutGroup::Arrange(const Area& own) const {
    const Area inner{own.min + glm::vec2(m_padding.x, m_padding.w), own.max - glm::vec2(m_padding.z, m_padding.y)};
    const glm::vec2 room = glm::max(inner.Size(), glm::vec2(0));
    const glm::vec2 topLeft(inner.min.x, inner.max.y);
    if (m_direction == Direction::Grid)
        ArrangeGrid(Items(room), topLeft, room);
    else
        ArrangeLine(Items(room), topLeft, room);
}

void LayoutGroup::ArrangeGrid(std::span<const Item> items, glm::vec2 topLeft, glm::vec2 room) const {
    const int columns = ColumnsIn(room.x);
    const int count = static_cast<int>(items.size());
    const int rows = (count + columns - 1) / columns;
    const glm::vec2 step = m_cell + m_spacing;
    const glm::vec2 all = step * glm::vec2(std::min(columns, count), rows) - m_spacing;
    const glm::vec2 corner(topLeft.x + (room.x - all.x) * m_align.x, topLeft.y - (room.y - all.y) * (1 - m_align.y));
    for (int i = 0; i < count; ++i) {
        // Seven items in 3 columns leave 2 cells free in the last row; with m_align.x at 0.5 the
        // seventh moves one step aside, to the middle. A full last row gives 0, and a single row
        // is already aligned by the corner.
        const int free = i / columns == count / columns && rows > 1 ? columns - count % columns : 0;  // in its row
        const float aside = step.x * static_cast<float>(free) * m_align.x;
        Place(items[i].rect, corner + glm::vec2(aside + step.x * (i % columns), -step.y * (i / columns)), m_cell);
    }
}

// By how much it is larger than its own size because of what it holds.
static float GrowthOf(const Rect& rect, glm::vec2 size, int axis) {
    const bool hugs = rect.Hugs() == Hug::Both || rect.Hugs() == (axis == 0 ? Hug::Width : Hug::Height);
    return hugs ? std::max(0.0f, size[axis] - rect.OwnSize()[axis]) : 0;
}

float LayoutGroup::ShareRoom(std::span<Item> items, float room) const {
    const int along = m_direction == Direction::Row ? 0 : 1;
    // One spacing is added because the loop takes one off per item, though there is none after the
    // last.
    float spare = room + m_spacing[along];
    float shares = 0;
    float grown = 0;
    for (const Item& item : items) {
        spare -= item.size[along] + m_spacing[along];
        shares += item.rect->Stretch();
        grown += GrowthOf(*item.rect, item.size, along);
    }
    if (spare < 0 && grown > 0) {
        // Capped at 1, so that nothing shrinks below its own size here. With a room of 200 and
        // items of 130 (own size 80) and 100, 30 are lacking and 50 have grown: the share is 0.6
        // and the first ends at 100.
        const float share = std::min(1.0f, -spare / grown);
        spare += share * grown;
        for (Item& item : items) item.size[along] -= share * GrowthOf(*item.rect, item.size, along);
    }
    if (shares == 0) return spare;
    for (Item& item : items) {
        if (item.rect->Stretch() == 0) continue;
        // Stretches of 1 and 3 divide a spare 80 into 20 and 60. If room is still lacking, spare
        // is negative and they shrink, down to zero at the least.
        item.size[along] = std::max(0.0f, item.size[along] + spare * item.rect->Stretch() / shares);
        if (along == 0 && item.rect->Hugs() == Hug::Height)  // a text has more lines, or fewer
            item.size.y = item.rect->GrownFrom({item.size.x, item.rect->OwnSize().y}).y;
    }
    return 0;
}

void LayoutGroup::ArrangeLine(std::vector<Item> items, glm::vec2 pen, glm::vec2 room) const {
    const int along = m_direction == Direction::Row ? 0 : 1;
    const int across = 1 - along;
    const float sign = along == 0 ? 1.0f : -1.0f;
    // What is left over shifts the start by the alignment. It is negative if the items don't fit,
    // and a centred line then runs over both ends.
    pen[along] += sign * ShareRoom(items, room[along]) * (along == 0 ? m_align.x : 1 - m_align.y);
    for (Item& item : items) {
        if (m_spread) item.size[across] = room[across];
        // From 260, of which 60 are growth, a room of 220 takes 40; a room of 150 takes just the
        // 60, and the item stays 200 wide.
        if (m_direction == Direction::Column)  // a text can be written smaller in less width, not in less height
            item.size.x -= std::clamp(item.size.x - room.x, 0.0f, GrowthOf(*item.rect, item.size, 0));
        const float rest = room[across] - item.size[across];
        glm::vec2 corner = pen;
        corner[across] += across == 0 ? rest * m_align.x : -rest * (1 - m_align.y);
        Place(item.rect, corner, item.size);
        pen[along] += sign * (item.size[along] + m_spacing[along]);
    }
}
