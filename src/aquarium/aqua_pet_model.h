#pragma once

#include "engine/component.h"
#include "engine/reflect.h"

class AquariumPropAgent;

// On the template of a pet that doesn't ride on a path: each looks another way. Outside a bowl, as on the stage of a
// screen, it keeps its pose.
class AquaPetModel : public Component {
public:
    void OnCreate() override;

    bool m_useRandomRotation = true;
    float m_randomRotationRange = 180;  // in degrees, to either side

    FIELDS(m_useRandomRotation, m_randomRotationRange)

protected:
    Ref<AquariumPropAgent> m_bowl;
};
