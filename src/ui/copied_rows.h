#pragma once

#include <vector>

#include "engine/clone.h"
#include "engine/scene_object.h"

// As many rows as there is something to show: copies of one in the template, which itself isn't shown. They stay for
// the next time.
//
//     m_rows.Begin(*m_row);  // none of them shows
//     for (const Gift& gift : gifts) m_rows.Next().Set(gift);
template<class T> class CopiedRows {
public:
    void Begin(T& model) {
        m_model = &model;
        m_shown = 0;
        model.Owner()->SetActive(false);
        for (const Ref<T>& row : m_rows) row->Owner()->SetActive(false);
    }
    T& Next() {
        SceneObject& model = *m_model->Owner();
        if (m_shown == m_rows.size()) m_rows.emplace_back(&Clone(model, model.Parent())->template Need<T>());
        T& row = *m_rows[m_shown++];
        row.Owner()->SetActive(true);
        return row;
    }

private:
    Ref<T> m_model;
    std::vector<Ref<T>> m_rows;
    size_t m_shown = 0;
};
