#pragma once

#include <vector>

#include "engine/component.h"

class EasedAnimation;

// Starts every eased animation on and below its object anew, each time the object is switched on.
class EaseAutoRewinder : public Component {
public:
    void OnCreate() override;
    void OnEnable() override;

private:
    std::vector<Ref<EasedAnimation>> m_animations;
};
