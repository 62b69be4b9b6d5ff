#pragma once

#include "engine/interface/part.h"

// Puts the rectangles below its object side by side, one above the other, or into a grid, in their order. Those that
// are switched off or floating are left out. With the rectangle's own hug=Height it grows with them. Where there is too
// little room, those that are larger than their own size because of what they hold give way.
class LayoutGroup : public InterfacePart {
public:
    enum class Direction : uint8_t { Column, Row, Grid };

    void SetDirection(Direction direction) { m_direction = direction; }
    void SetPadding(const glm::vec4& leftTopRightBottom) { m_padding = leftTopRightBottom; }
    void SetSpacing(glm::vec2 spacing) { m_spacing = spacing; }
    void SetCell(glm::vec2 size) { m_cell = size; }

    // Gives each rectangle its slot within the group's own.
    void Arrange(const Area& own) const;

    glm::vec2 ContentSize(float width) const override;
    LOOKS_FOLLOW_FIELDS()
    FIELDS(m_direction, m_padding, m_spacing, m_align, m_spread, m_columns, m_cell)

private:
    struct Item;
    std::vector<Item> Items(glm::vec2 room) const;
    void ArrangeGrid(std::span<const Item> items, glm::vec2 topLeft, glm::vec2 room) const;
    void ArrangeLine(std::vector<Item> items, glm::vec2 topLeft, glm::vec2 room) const;
    // Along the group's direction. Answers what is left over.
    float ShareRoom(std::span<Item> items, float room) const;
    int ColumnsIn(float width) const;

    Direction m_direction = Direction::Column;
    glm::vec4 m_padding{0};  // left, top, right, bottom
    glm::vec2 m_spacing{0};
    glm::vec2 m_align{0.5f, 1};  // where the whole lies in spare room: 0 left or bottom, 1 right or top
    bool m_spread = false;       // everything as wide as the column, or as high as the row
    int m_columns = 0;           // of a grid; 0: as many as fit
    glm::vec2 m_cell{100};       // of a grid
};
