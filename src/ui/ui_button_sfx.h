#pragma once

#include "engine/component.h"
#include "engine/reflect.h"

// The sound of a button, by its number in the list of interface sounds; 0 is silent.
class UIButtonSFX : public Component {
public:
    void SetSFX();
    void OnPlaySFX() const;

    void OnCreate() override { SetSFX(); }
    FIELDS(m_id, m_disabled)

private:
    int32_t m_id = 1;
    std::string m_path;
    bool m_disabled = false;
};
