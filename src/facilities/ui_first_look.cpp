#include "facilities/ui_first_look.h"

#include <memory>

#include "actors/character_anim.h"
#include "actors/character_manager.h"
#include "actors/child_model.h"
#include "actors/island_stage.h"
#include "core/camera_manager.h"
#include "core/resource_manager.h"
#include "core/sound_manager.h"
#include "engine/input.h"
#include "engine/scene_object.h"
#include "engine/time.h"
#include "engine/tween.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIFirstLook);

namespace {
constexpr float ApproachSeconds = 1.2f;  // of the camera, before the leap
constexpr float LookSeconds = 9;         // from the leap on
constexpr float LongerSeconds = 3;       // at least, after a touch

// First the whole hatchery stands behind the one who lands, and then there is hardly anything else but them.
void ComeCloser(GameCamera3D& camera, SceneObject& child, const SceneObject& landing) {
    constexpr glm::vec2 Arms{1.6f, 6};  // between which the player may choose
    constexpr float Far = 3, Near = 2.3f, Rise = 0.22f, After = 2.4f, Seconds = 4;
    camera.OnFocusing(child.Find("Pivot"), Arms.x, Arms.y, &child);
    camera.OnPhotographing(true);
    camera.SetCameraDistance(Far);
    camera.ApproachFrom(glm::normalize(landing.Forward() + glm::vec3(0, Rise, 0)));
    const auto come = [&camera, asked = Far](float distance) mutable {
        if (camera.CameraDistance() == asked) camera.SetCameraDistance(asked = distance);
    };
    Tweens::Value(Far, Near, Seconds, come, {.ease = Ease::InOutSine, .delay = After, .of = &child});
}

// Out of the bed and once over, in a high arc.
void Leap(const ChildModel& child, const glm::vec3& from, float seconds) {
    constexpr float Height = 0.9f;
    constexpr glm::vec3 Middle{0, 0.35f, 0};
    SceneObject* figure = child.m_animation->Owner();
    const SceneObject* body = child.Owner();
    const auto fly = [=](float share) {
        const glm::quat turn = glm::angleAxis(glm::two_pi<float>() * share, glm::vec3(1, 0, 0));
        const glm::vec3 way =
            glm::mix(from, body->Position(), share) + glm::vec3(0, 4 * Height * share * (1 - share), 0);
        figure->SetPosition(way + body->Rotation() * (Middle - turn * Middle));
        figure->SetLocalRotation(turn);
    };
    Tweens::Value(0, 1, seconds, fly, {.ease = Ease::Linear, .of = figure});
}

void CrawlOn(const ChildModel& child) {
    child.AI()->ResetDoingNow(true);
    child.AI()->WalkOn();
}

// Whoever sits there crawls on.
void MakeRoomAt(const glm::vec3& place) {
    constexpr float Room = 0.8f;
    for (const ChildModel* child : CharacterManager::Instance().GetLazyCharacters<ChildModel>(0))
        if (glm::distance(child->Owner()->Position(), place) < Room) CrawlOn(*child);
}

// All that it does is for the first time: it flies, sits, gets up on its third try, and wants to be in somebody's arms.
Routine BeginToLive(Ref<ChildModel> child, glm::vec3 bed) {
    using State = CharacterAnimationState;
    constexpr float LeapSeconds = 1.05f, TouchesGround = 0.46f;  // in the clip in which it sits down
    child->AI()->SetPause(true);
    CharacterAnim& body = *child->m_animation;
    const auto play = [&body](const char* clip, const char* effect = "", const char* sound = "") {
        body.Play(State::Point, clip, true, false, true, effect, sound);
        return Seconds{body.GetCurState(0)->Length()};
    };
    SoundManager::Instance().PlaySFX("Sound/Voice/Jump");
    body.Play(State::Point, std::string("MN_BS_00_Diving01_2"), false, true);
    Leap(*child, bed, LeapSeconds);
    co_await Seconds{LeapSeconds - TouchesGround};
    const Seconds toSit = play("MN_BB_00_Sitdown");
    co_await Seconds{TouchesGround};
    ResourceManager::SpawnEffect("Prefab/FX/Plop", child->Owner()->Position(), 4, CharacterManager::Instance().Owner());
    SoundManager::Instance().PlaySFX("Sound/Plop");
    co_await Seconds{toSit.seconds - TouchesGround};
    co_await play("MN_BB_00_Getup");
    co_await play("MN_BS_00_Givemehug", "Prefab/FX/Hearts", "Sound/Voice/Hug");
    co_await play("MN_BB_00_Sitdown");
    child->AI()->SetPause(false);
    CrawlOn(*child);
}
}  // namespace

Routine UIFirstLook::At(Ref<ChildModel> child, Ref<SceneObject> bed, Ref<SceneObject> landing) {
    UIManager& screens = UIManager::Instance();
    co_await Until([=, &screens] { return !child || (screens.IsViewFree() && Input::Touches().empty()); });
    if (!child) co_return;  // it has grown up meanwhile
    SceneObject* body = child->Owner();
    IslandStage stage({.fliesHome = true});
    const auto isLeft = std::make_shared<bool>(false);
    screens.ShowUI<UIFirstLook>({.m_onLeave = [isLeft] { *isLeft = true; }});
    MakeRoomAt(landing->Position());
    body->SetPosition(landing->Position());
    body->SetRotation(landing->Rotation());
    GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    ComeCloser(camera, *body, *landing);
    const double leap = Time::Now() + ApproachSeconds;
    ResourceManager::SpawnEffect("Prefab/FX/Stirs", 2, bed.Get());
    co_await Until([=] { return *isLeft || Time::Now() >= leap; });
    if (child) {
        child->SetUnseen(false);
        child->StartRoutine(BeginToLive(child, bed->Position()));
    }
    co_await Until([=, end = Time::Now() + LookSeconds]() mutable {
        if (!Input::Touches().empty()) end = std::max(end, Time::Now() + LongerSeconds);
        return *isLeft || !child || Time::Now() >= end;
    });
    if (child) Tweens::Kill(body);
    screens.Hide<UIFirstLook>();
    if (!*isLeft) camera.OnLingering(0);  // nobody is torn away from them
    co_await stage.Leave();
}

void UIFirstLook::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIFirstLook::OnLeave>("Btn_Touch");
}

void UIFirstLook::OnLeave() {
    const auto opened = GetArgument<UIArgument>();
    if (opened && opened->m_onLeave) opened->m_onLeave();
}

bool UIFirstLook::AndroidFunc_GoBack() {
    OnLeave();
    return true;
}
