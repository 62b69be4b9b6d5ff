/*
 * Finds the bowl above a pet and, if there is one and m_useRandomRotation is set, gives the pet a
 * random side and a random turn about the vertical.
 */
#include "aquarium/aqua_pet_model.h"

#include "aquarium/aquarium_prop_agent.h"
#include "engine/random.h"

REGISTER_COMPONENT(AquaPetModel);

void AquaPetModel::OnCreate() {
    m_bowl = Owner()->GetInParents<AquariumPropAgent>();
    if (!m_bowl || !m_useRandomRotation) return;
    const float side = Random::Between(-1, 1) < 0 ? -1.0f : 1.0f;  // a mirror image
    Owner()->SetLocalScale({side, 1, 1});
    const float turn = Random::Between(-m_randomRotationRange, m_randomRotationRange);
    Owner()->SetRotation(glm::angleAxis(glm::radians(turn), glm::vec3(0, 1, 0)));
}
