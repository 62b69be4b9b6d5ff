#include "actors/character_behavior_unit.h"

#include "actors/character_ai.h"
#include "core/game_util_ground.h"
#include "core/layers.h"
#include "engine/picture/camera.h"
#include "engine/scene_object.h"
#include "engine/tween.h"

REGISTER_COMPONENT(CharacterAI);

void CharacterBehaviorUnit::OnLookAtMainCamera(CharacterAI* ai, bool, bool) {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    const glm::vec3 way = camera->Owner()->Position() - ai->Owner()->Position();
    Tweens::TurnInWorld(ai->Owner(), glm::angleAxis(std::atan2(way.x, way.z), glm::vec3(0, 1, 0)), 0.3f);
}

void CharacterBehaviorUnit::OnWalk(CharacterBaseAI* ai, const glm::vec3& target, bool) {
    glm::vec3 place, normal;
    if (GameUtil::RaycastPointAndNormal(target, place, normal, true, 1 << Layers::Ground))
        ai->Owner()->SetPosition(place);
}
