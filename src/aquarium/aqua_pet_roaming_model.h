#pragma once

#include <vector>

#include "aquarium/aqua_pet_model.h"

class ClipPlayer;

// Walks over the ground of the bowl: a way of its own, again and again, with a rest after each round.
class AquaPetRoamingModel : public AquaPetModel {
public:
    void OnCreate() override;
    void OnStart() override;

    std::string m_walk = "Walk", m_idle = "Idle";  // its clips
    float m_speed = 60;                            // seconds that a round takes

    FIELDS_AFTER(AquaPetModel, m_walk, m_idle, m_speed)

private:
    void ChooseWay();
    void Roaming();
    void OnComplete();
    void StandOnGround();

    std::vector<glm::vec3> m_waypoint;
    Ref<ClipPlayer> m_animation;  // on the model, which stands on the ground below this object
};
