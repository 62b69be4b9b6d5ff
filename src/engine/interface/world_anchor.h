#pragma once

#include "engine/interface/part.h"
#include "engine/interface/pointer.h"
#include "engine/scene_object.h"

// Keeps its object over a thing of the 3D world: it follows the target in every picture and shrinks with the distance
// to the camera. What lies behind the camera isn't shown.
class WorldAnchor : public InterfacePart, public Afloat {
public:
    SceneObject* Target() const { return m_target.Get(); }
    void SetTarget(SceneObject* target) { m_target = target; }

    // The largest scale at the nearest distance or closer, the smallest at the farthest or beyond.
    struct Proximity {
        float farthest = 100;
        float nearest = 50;
        float smallest = 1;
        float largest = 1;
        FIELDS(farthest, nearest, smallest, largest)
    };
    void SetProximity(const Proximity& proximity) { m_proximity = proximity; }

    void OnEnable() override;
    void OnDisable() override;
    void Enter(Brush::Context& context, const Area&) const override {
        if (m_isHidden) context.opacity = 0, context.interactable = context.stopsTouch = false;
    }
    LOOKS_FOLLOW_FIELDS(m_isHidden)
    FIELDS(m_target, m_offset, m_proximity)

    // Puts all of them where their targets are seen now.
    static void PlaceAll();

private:
    Ref<SceneObject> m_target;
    glm::vec3 m_offset{0};  // in the world
    Proximity m_proximity;
    bool m_isHidden = true;
};
