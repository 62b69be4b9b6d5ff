#pragma once

#include "ui/ui_component.h"

// A child in the album.
class UIChildBookMarkSlot : public UIComponent {
public:
    void Set(const std::string& id);
    void OnCreate() override;

private:
    void OnClick();

    std::string m_id;
};
