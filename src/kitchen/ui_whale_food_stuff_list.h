#pragma once

#include "ui/ui_component.h"

// What the birds can bring of one grade, and from which level of the whale on.
class UIWhaleFoodStuffList : public UIComponent {
public:
    void OnCreate() override;
    void OnEnable() override;
    FIELDS_AFTER(UIComponent, m_type, m_prefab)

private:
    std::string m_type;         // of FoodPile::Grades
    Ref<SceneObject> m_prefab;  // the others are copies of it; it doesn't show itself
};
