#pragma once

#include "engine/interface/recycling_view.h"

// Equal cells in rows from the top (or in columns from the left, when it scrolls horizontally). See RecyclingView for
// its use. Everything about its shape may be changed while it shows.
class RecyclingGrid : public RecyclingView {
public:
    // Across the direction of scrolling; 0: as many as fit.
    void SetColumns(int columns) { Change(m_columns, columns); }
    void SetCell(glm::vec2 cell) { Change(m_cell, cell); }
    void SetSpacing(glm::vec2 spacing) { Change(m_spacing, spacing); }
    int Columns() const;
    int RowOf(int index) const { return index / Columns(); }
    int ColumnOf(int index) const { return index % Columns(); }

    LOOKS_FOLLOW_FIELDS(EndOfAll())
    FIELDS_AFTER(RecyclingView, m_columns, m_cell, m_spacing)

protected:
    double StartOf(int index) const override;
    double ExtentOf(int) const override { return m_cell[Axis()]; }
    double EndOfAll() const override;
    int IndexAt(double place) const override;
    void ForgetExtents() override {}
    void Place(int index, Rect& item) override;

private:
    template<class T> void Change(T& field, const T& value) {
        if (field == value) return;
        field = value;
        Fill();
    }

    int m_columns = 0;
    glm::vec2 m_cell{100};
    glm::vec2 m_spacing{0};
};
