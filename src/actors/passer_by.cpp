/*
 * Runs the visit of somebody who doesn't live here. OnCreate remembers where they stood; OnEnable
 * puts them back there and starts Stay, so the same object serves for many visits. Leave ends a
 * visit by switching the object off, and the next OnEnable begins anew.
 */
#include "actors/passer_by.h"

#include <cmath>

#include "actors/dummy_model.h"
#include "core/camera_manager.h"
#include "core/game_util_ground.h"
#include "core/island.h"
#include "core/sound_manager.h"
#include "engine/path.h"
#include "engine/scene_object.h"
#include "engine/tween.h"
#include "ui/ui_manager.h"

void PasserBy::OnCreate() {
    m_model = Owner()->Get<DummyModel>();
    m_start = Owner()->Position();
    m_identity = Owner()->Rotation();
    m_model->SetTouchCallBack([this] { OnTouchEvent(); });
}

void PasserBy::OnEnable() {
    Owner()->SetPosition(m_start);
    Owner()->SetRotation(m_identity);
    StartRoutine(Stay());
}

void PasserBy::OnTouchEvent() {
    SoundManager::Instance().PlaySFX("Sound/FX/Tutorial/SD_Npc_Normal");
    if (Island* island = Island::Instance())
        island->OnFocusIn(*Owner(), *m_model->m_pivot, UIManager::Instance().IsShowUI<class UICamera>(), travelerID);
}

void PasserBy::TurnTowards(SceneObject& body, const glm::vec3& direction) {
    constexpr float Seconds = 0.25f;
    constexpr std::string_view Name = "TurnTowards";
    if (direction.x == 0 && direction.z == 0) return;
    // An earlier turn gives way to the new one. The name tells it from the walk, which is a tween
    // of the same body.
    Tweens::Kill(&body, Finish::Stop, Name);
    // The angle is measured from the z axis: (0, 0, 1) gives 0 degrees, (1, 0, 0) gives 90.
    Tweens::TurnInWorld(&body, glm::angleAxis(std::atan2(direction.x, direction.z), glm::vec3(0, 1, 0)), Seconds,
                        {.name = Name});
}

Routine PasserBy::Walk(Ref<SceneObject> body, std::vector<glm::vec3> points, float seconds) {
    if (!body) co_return;
    points.insert(points.begin(), body->Position());
    const auto go = [way = Path(points), points, body, passed = size_t{0}](float share) mutable {
        body->SetPosition(way.At(share));
        const size_t reached = way.PointReached(share);
        // Turns at the very start and then once for each point reached, not in every frame.
        if (reached == passed && share > 0) return;
        passed = reached;
        // With points A, B, C they look along AB from A and along BC from B; at C the limit keeps
        // them looking along BC.
        const size_t next = std::min(reached + 1, points.size() - 1);
        TurnTowards(*body, points[next] - points[next - 1]);
    };
    co_await Tweens::Value(0, 1, seconds, go, {.ease = Ease::Linear, .of = body.Get()});
}

bool PasserBy::FindWayFrom(const SceneObject& mark) {
    const glm::vec3 here = Owner()->Position();
    if (GameUtil::CalculatePath(m_pathCalculator, here, mark, m_navigation)) return true;
    m_navigation.clear();
    if (const auto ground = GameUtil::GroundAround(here)) Owner()->SetPosition(*ground);
    return false;
}

bool PasserBy::IsLookedAt() const {
    return CameraManager::IsInstaniated() && CameraManager::Instance().m_worldCamera->IsFocusingObject(Owner()->Id());
}

Routine PasserBy::Leave() {
    // IsLookedAt goes first, as it makes sure that there is a camera manager to ask.
    const auto isTaken = [this] { return IsLookedAt() && CameraManager::Instance().m_worldCamera->IsPhotographing(); };
    if (isTaken()) {
        m_model->PlayAnimation(CharacterAnimationState::Idle, true);
        co_await Until{[isTaken] { return !isTaken(); }};
    }
    // Asked again, because the camera may have turned away during the wait.
    if (IsLookedAt()) UIManager::Instance().Hide<class UITravelerFocusing>();
    Owner()->SetActive(false);
}
