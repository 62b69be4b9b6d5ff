/*
 * Plays the whale's change of body as one coroutine and then destroys its own object. LevelUp
 * notes where the main camera stands, looks through ViewPoint while the clip of the grade runs,
 * and moves ViewPoint back to the noted place. Then it sets up the landscape camera with the range
 * of the grade.
 */
#include "sea/whale_level_up.h"

#include <array>

#include "common/tables/game_define.h"
#include "core/camera_manager.h"
#include "core/clip_behaviours.h"
#include "engine/operation.h"
#include "engine/picture/camera.h"
#include "engine/scene_object.h"
#include "engine/tween.h"
#include "sea/landscape_controller.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(WhaleLevelUp);
REGISTER_OPERATION(WhaleLevelUp, OnShowPopup);

namespace {
constexpr float ReturnSeconds = 2;

struct Body {
    const char* model;
    const char* clip;
};
// The index is the grade. Grade 0 has no clip, so LevelUp goes straight to the way back, yet it
// has a range in Ranges.
constexpr std::array<Body, 3> Bodies{{{}, {"02", "WhaleGrade1"}, {"03", "WhaleGrade2"}}};
constexpr std::array Ranges{GameDefine::LandscapeRange1, GameDefine::LandscapeRange2, GameDefine::LandscapeRange3};
}  // namespace

void WhaleLevelUp::OnCreate() {
    m_animation = Owner()->Get<ClipPlayer>();
    m_event = Owner()->Get<AnimationEvent>();
}

Routine WhaleLevelUp::LevelUp(int32_t index) {
    // -1 turns into the largest size_t, so the tests against size() reject it.
    const auto grade = static_cast<size_t>(index);  // below 0, there is none either
    const CameraManager& cameras = CameraManager::Instance();
    SceneObject& view = Owner()->Need("ViewPoint");
    co_await NextFrame{};
    const SceneObject& eye = *cameras.m_mainCamera->Owner();
    // Copied before OnFixedCamera switches the view, as ViewPoint has to travel back to this pose.
    const glm::vec3 position = eye.Position();
    const glm::quat rotation = eye.Rotation();
    const float shift = cameras.m_mainCamera->Shift();
    co_await NextFrame{};

    cameras.m_worldCamera->OnFixedCamera(&view);
    if (grade < Bodies.size() && Bodies[grade].clip) {
        m_event->m_animation = Owner()->Need(Bodies[grade].model).GetInChildren<ClipPlayer>(true);
        const ClipState* clip = m_animation->Find(Bodies[grade].clip);
        m_animation->Play(Bodies[grade].clip);
        if (clip) co_await Seconds{clip->Length()};
    }

    // Turn, move and the wait below last equally long, so the view has arrived when Init takes
    // over.
    Tweens::TurnInWorld(&view, rotation, ReturnSeconds);
    Tweens::MoveInWorld(&view, position, ReturnSeconds);
    cameras.m_worldCamera->SetShift(shift);
    co_await Seconds{ReturnSeconds};
    const LandscapeController* sea = LandscapeController::Instance();
    if (grade < Ranges.size() && sea)
        CameraManager::Instance().Init(sea->m_cameraResetPoint.Get(), GameCamera3D::Mode::Landscape,
                                       sea->m_landscapePivot.Get(), Ranges[grade]);
    // Has to stay last: this component goes with its owner.
    Owner()->DestroyNow();
}

void WhaleLevelUp::OnShowPopup() { UIManager::Instance().ShowUI("UIWhaleVisualChange"); }
