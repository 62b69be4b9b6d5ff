#pragma once

#include "ui/ui_component.h"

class Rect;

// What a dish does for the whale. A tap unfolds the words.
class UIWhaleFeedingFoodBuffSlot : public UIComponent {
public:
    void SetBuff(int32_t foodID, int32_t buffID);
    void SetStatus(int32_t foodID, int32_t statusID);

    void OnCreate() override;
    FIELDS_AFTER(UIComponent, m_expansion)

private:
    void Show(std::string_view icon, int32_t foodID);
    void OnTap();

    glm::vec2 m_expansion{0};  // its size when it is unfolded
    glm::vec2 m_sizeDelta{0};  // and when it isn't
    Ref<Rect> m_rt;
};
