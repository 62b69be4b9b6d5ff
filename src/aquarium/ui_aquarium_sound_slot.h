#pragma once

#include "ui/ui_component.h"

struct DSSound;

// A sound of UIAquariumSound.
class UIAquariumSoundSlot : public UIComponent {
public:
    void Set(const DSSound& data);
    void OnPlay();

    void OnCreate() override;

private:
    const DSSound* m_data = nullptr;
};
