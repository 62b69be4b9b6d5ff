#pragma once

#include "engine/scene_object.h"
#include "ui/ui_component.h"

// A row of a cupboard with cells side by side (style cupboardShelf). What has no place in it isn't shown.
template<class Cell> class CupboardShelf : public UIComponent {
public:
    void OnCreate() override {
        UIComponent::OnCreate();
        for (Cell* cell : Owner()->template GetAllInChildren<Cell>(true)) m_slots.emplace_back(cell);
    }

protected:
    // fill(cell, number)
    template<class Fill> void ForEach(size_t count, const Fill& fill) {
        for (size_t i = 0; i < m_slots.size(); ++i) {
            m_slots[i]->Owner()->SetActive(i < count);
            if (i < count) fill(*m_slots[i], i);
        }
    }

private:
    std::vector<Ref<Cell>> m_slots;
};
