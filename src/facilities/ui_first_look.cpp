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
#include "player/child_container.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIFirstLook);

namespace {
constexpr float LeapSeconds = 1.05f;
constexpr float LookSeconds = 9;     // from the leap on
constexpr float LongerSeconds = 3;   // at least, after a touch
constexpr float StirSeconds = 0.9f;  // from one time to the next
constexpr float LongWait = 2;

// How the player watches. Whoever taps before there is anything to see has meant the last screen, or can't wait.
struct Visit {
    bool hasBegun = false;
    bool isLeft = false;
};

// Somebody on the island whom the player has yet to see.
ChildModel* FindUnseen() {
    for (const ChildData& child : UserData::UserChildren->GetAll())
        if (auto* body = child.m_isUnseen ? CharacterManager::Instance().Get<ChildModel>(child.Key) : nullptr)
            return body;
    return nullptr;
}

// The whole hatchery stands behind them, wherever they leap.
void GoWith(GameCamera3D& camera, SceneObject& child, std::optional<float> seconds) {
    constexpr glm::vec2 Arms{1.6f, 6};  // between which the player may choose
    constexpr float Far = 3, Rise = 0.22f;
    constexpr float Room = 5;  // as far as the bed, and the eye
    camera.OnFocusing(child.Find("Pivot"), Arms.x, Arms.y, &child);
    camera.SetRoom(Room);
    camera.OnPhotographing(true);
    camera.SetCameraDistance(Far);
    camera.ApproachFrom(glm::normalize(child.Forward() + glm::vec3(0, Rise, 0)), seconds);
}

// Once they have landed, there is hardly anything else but them.
void ComeCloser(GameCamera3D& camera, const SceneObject& child) {
    constexpr float Near = 2.3f, Seconds = 4;
    const auto come = [&camera, asked = camera.CameraDistance()](float distance) mutable {
        if (camera.CameraDistance() == asked) camera.SetCameraDistance(asked = distance);
    };
    Tweens::Value(camera.CameraDistance(), Near, Seconds, come,
                  {.ease = Ease::InOutSine, .delay = LeapSeconds, .of = &child});
}

// Out of the bed and once over, in a high arc. Whoever looks goes with the body, and needn't nod.
void Leap(const ChildModel& child, const glm::vec3& to) {
    constexpr float Height = 0.75f;
    constexpr glm::vec3 Middle{0, 0.35f, 0};
    SceneObject* figure = child.m_animation->Owner();
    SceneObject* body = child.Owner();
    const auto fly = [=, from = body->Position()](float share) {
        const glm::quat turn = glm::angleAxis(glm::two_pi<float>() * share, glm::vec3(1, 0, 0));
        const glm::vec3 way = glm::mix(from, to, share), jump(0, 4 * Height * share * (1 - share), 0);
        body->SetPosition(way);
        figure->SetPosition(way + jump + body->Rotation() * (Middle - turn * Middle));
        figure->SetLocalRotation(turn);
    };
    Tweens::Value(0, 1, LeapSeconds, fly, {.ease = Ease::Linear, .of = figure});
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
// Then it stays as long as somebody looks, or would see it crawl past on the way to the next one.
Routine BeginToLive(Ref<ChildModel> child, glm::vec3 landing) {
    using State = CharacterAnimationState;
    constexpr float TouchesGround = 0.46f;  // in the clip in which it sits down
    child->AI()->SetPause(true);
    CharacterAnim& body = *child->m_animation;
    const auto play = [&body](const char* clip, const char* effect = "", const char* sound = "") {
        body.Play(State::Point, clip, true, false, true, effect, sound);
        return Seconds{body.GetCurState(0)->Length()};
    };
    SoundManager::Instance().PlaySFX("Sound/Voice/Jump");
    body.Play(State::Point, std::string("MN_BS_00_Diving01_2"), false, true);
    Leap(*child, landing);
    co_await Seconds{LeapSeconds - TouchesGround};
    const Seconds toSit = play("MN_BB_00_Sitdown");
    co_await Seconds{TouchesGround};
    ResourceManager::SpawnEffect("Prefab/FX/Plop", child->Owner()->Position(), 4, CharacterManager::Instance().Owner());
    SoundManager::Instance().PlaySFX("Sound/Plop");
    co_await Seconds{toSit.seconds - TouchesGround};
    co_await play("MN_BB_00_Getup");
    co_await play("MN_BS_00_Givemehug", "Prefab/FX/Hearts", "Sound/Voice/Hug");
    co_await play("MN_BB_00_Sitdown");
    body.Play(State::Point, std::string("MN_BB_00_Look"), true, true);
    co_await Until(
        [ai = child->AI()] { return !ai->IsFocused() && !CameraManager::Instance().m_worldCamera->IsOnItsWay(); });
    child->AI()->SetPause(false);
    CrawlOn(*child);
}

// Whoever turns around it sees its back for a moment, and then it turns as well.
void FacePlayer(SceneObject& child) {
    constexpr float Quickness = 4;
    constexpr glm::vec3 Up{0, 1, 0};
    const glm::vec3 ahead = child.Forward();
    const glm::vec3 way = CameraManager::Instance().m_worldCamera->Owner()->Position() - child.Position();
    const float turn = std::remainder(std::atan2(way.x, way.z) - std::atan2(ahead.x, ahead.z), glm::two_pi<float>());
    child.SetRotation(glm::angleAxis(turn * std::min(Quickness * Time::Delta(), 1.0f), Up) * child.Rotation());
}

// Until the player has seen enough of them.
Routine LookAt(IslandStage* stage, Ref<ChildModel> child, Ref<SceneObject> bed, Ref<SceneObject> landing,
               std::shared_ptr<Visit> visit) {
    SceneObject* body = child->Owner();
    MakeRoomAt(landing->Position());
    body->SetPosition(bed->Position());
    body->SetRotation(landing->Rotation());
    GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    const bool isAtBed = camera.Hero() == bed.Get();  // since before they had a name
    GoWith(camera, *body, isAtBed ? std::optional(LeapSeconds) : std::nullopt);
    co_await Until([=, &camera] { return isAtBed || visit->isLeft || !camera.IsOnItsWay(); });
    if (!child) co_return;
    UIFirstLook::Stir(*bed);
    stage->Show(*child);
    child->SetUnseen(false);
    child->StartRoutine(BeginToLive(child, landing->Position()));
    ComeCloser(camera, *body);
    const double landed = Time::Now() + LeapSeconds;
    for (double end = Time::Now() + LookSeconds; child && !visit->isLeft && Time::Now() < end; co_await NextFrame{}) {
        visit->hasBegun = Time::Now() >= landed;
        if (!Input::Touches().empty())
            end = std::max(end, Time::Now() + LongerSeconds);
        else if (!camera.IsOnItsWay())
            FacePlayer(*body);
    }
    if (child) Tweens::Kill(body);
}

// One after the other, until the player has left.
Routine LookAtAll(IslandStage* stage, Ref<SceneObject> bed, Ref<SceneObject> landing,
                  std::function<bool()> isAnyToCome) {
    const auto visit = std::make_shared<Visit>();
    UIManager::Instance().ShowUI<UIFirstLook>({
        .m_onTap = [visit] { visit->isLeft |= visit->hasBegun; },
        .m_onLeave = [visit] { visit->isLeft = true; },
    });
    do {
        const double begin = Time::Now();
        for (double stirs = begin; !visit->isLeft && !FindUnseen() && isAnyToCome(); co_await NextFrame{}) {
            visit->hasBegun |= Time::Now() >= begin + LongWait;  // and may take longer
            if (Time::Now() < stirs) continue;
            UIFirstLook::Stir(*bed);
            stirs += StirSeconds;
        }
        const Ref newborn = FindUnseen();
        if (!newborn) break;
        *visit = {};
        co_await LookAt(stage, newborn, bed, landing, visit);
    } while (!visit->isLeft || FindUnseen());
    UIManager::Instance().Hide<UIFirstLook>();
    if (!visit->isLeft) CameraManager::Instance().m_worldCamera->OnFocusing(nullptr, 0, 0);
}
}  // namespace

bool UIFirstLook::IsAnyToSee() { return FindUnseen() != nullptr; }

void UIFirstLook::Stir(SceneObject& bed) {
    constexpr glm::vec3 Heaved{1.04f, 1.5f, 1.04f};
    constexpr float Seconds = 0.13f;
    ResourceManager::SpawnEffect("Prefab/FX/Stirs", 2, &bed);
    Tweens::Kill(&bed, Finish::Complete);
    Tweens::Scale(&bed, Heaved, Seconds, {.rounds = 2, .yoyo = true});
}

Routine UIFirstLook::AtNewborns(IslandStage* stage, Ref<SceneObject> bed, Ref<SceneObject> landing,
                                std::function<bool()> isAnyToCome) {
    try {
        co_await LookAtAll(stage, bed, landing, isAnyToCome);
    } catch (...) {
        UIManager::Instance().Hide<UIFirstLook>();
        while (ChildModel* newborn = FindUnseen()) newborn->SetUnseen(false);
        throw;
    }
}

void UIFirstLook::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIFirstLook::OnTap>("Btn_Touch");
}

void UIFirstLook::OnTap() {
    const auto opened = GetArgument<UIArgument>();
    if (opened && opened->m_onTap) opened->m_onTap();
}

bool UIFirstLook::AndroidFunc_GoBack() {
    const auto opened = GetArgument<UIArgument>();
    if (opened && opened->m_onLeave) opened->m_onLeave();
    return true;
}
