#pragma once

#include "aquarium/aqua_pet_model.h"

class ClipPlayer;

// Rests low in the water; now and then it rises, stays there for a while, and sinks again. Its clips are Idle, Uprise
// and UpStay.
class AquaPetMarimo : public AquaPetModel {
public:
    void OnCreate() override;
    void OnEnable() override;

    float m_uprising = 0;  // the height that it rises to
    float m_sinking = 0;   // at rest, it lies between the surface of the sand and the square of this below it

    FIELDS_AFTER(AquaPetModel, m_uprising, m_sinking)

private:
    Routine OnUpdate();
    void Play(std::string_view clip);

    Ref<ClipPlayer> m_animation;
    glm::vec3 m_idlePos{0}, m_uprisingPos{0};
};
