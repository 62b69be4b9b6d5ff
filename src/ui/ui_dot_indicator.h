#pragma once

#include "ui/ui_component.h"

class Rect;

// One of the dots below a row of pages; the current page's is wider.
class UIDotIndicator : public UIComponent {
public:
    void Set(int index, std::function<void(int)> callback);
    void Select(int index);

    void OnCreate() override;
    FIELDS_AFTER(UIComponent, m_activeColor, m_defaultColor)

private:
    void OnSelect();

    glm::vec4 m_activeColor{1};
    glm::vec4 m_defaultColor{1};
    int m_index = 0;
    Ref<Rect> m_rt;
    glm::vec2 m_sizeDelta{0};
    std::function<void(int)> m_callback;
};
