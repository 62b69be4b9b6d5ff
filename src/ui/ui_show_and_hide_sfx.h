#pragma once

#include "engine/component.h"
#include "engine/reflect.h"

// The sounds with which a screen comes and goes, by their numbers in the list of interface sounds; 0 is silent.
class UIShowAndHideSFX : public Component {
public:
    void OnPlayShowSFX() const;
    void OnPlayHideSFX() const;
    FIELDS(m_show, m_disableShowSFX, m_hide, m_disableHideSFX)

private:
    int32_t m_show = 0;
    bool m_disableShowSFX = false;
    int32_t m_hide = 0;
    bool m_disableHideSFX = true;
};
