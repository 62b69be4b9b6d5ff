#pragma once

#include <optional>

#include "engine/interface/part.h"
#include "engine/interface/pointer.h"
#include "engine/picture/camera.h"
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

    // Where the camera sees the target now; none behind it.
    struct Sight {
        glm::vec2 place{0};  // pixels of the picture
        float away = 0;
        float scale = 1;
    };
    std::optional<Sight> SightThrough(const Camera::Lens& lens) const;

    // What somebody who arranges many of them adds to that.
    struct Stance {
        glm::vec2 aside{0};  // pixels
        float size = 1;
        float opacity = 1;
    };
    const Stance& ItsStance() const { return m_stance; }
    void SetStance(const Stance& stance) { m_stance = stance; }

    void OnEnable() override;
    void OnDisable() override;
    void Enter(Brush::Context& context, const Area&) const override {
        const float opacity = m_isHidden ? 0 : m_stance.opacity;
        context.opacity *= opacity;
        if (opacity <= 0) context.interactable = context.stopsTouch = false;
    }
    LOOKS_FOLLOW_FIELDS(m_isHidden, m_stance.opacity)
    FIELDS(m_target, m_offset, m_proximity)

    // Puts all of them where their targets are seen now.
    static void PlaceAll();

private:
    Ref<SceneObject> m_target;
    glm::vec3 m_offset{0};  // in the world
    Proximity m_proximity;
    Stance m_stance;
    bool m_isHidden = true;
};
