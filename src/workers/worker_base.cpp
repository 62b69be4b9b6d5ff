/*
 * Lets a worker stand, turn, walk and rest in front of their facility, and answers touches on
 * them. The controller is what moves; the collider is set after it by hand, and the clips play on
 * the model below it. A set of absence bits decides whether the model is seen, so a show, a rest
 * and the counter can overlap. A rest puts a puppet in the worker's place, which borrows the
 * camera's handler and the things left behind until EndRest takes them back. Walks find a path
 * first and then pass its points to WalkAlong, which subclasses can also call directly.
 */
#include "workers/worker_base.h"

#include "actors/character_anim.h"
#include "actors/dummy_model.h"
#include "common/tables/facility_rows.h"
#include "common/tables/game_define.h"
#include "common/tables/inhabitant_rows.h"
#include "core/camera_manager.h"
#include "core/game_util_ground.h"
#include "core/island.h"
#include "core/layers.h"
#include "core/sound_manager.h"
#include "engine/path.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/picture/model_renderer.h"
#include "engine/scene_object.h"
#include "engine/text_template.h"
#include "engine/time.h"
#include "engine/tween.h"
#include "engine/world/collider.h"
#include "facilities/facilities_base.h"
#include "ui/ui_manager.h"
#include "workers/ui_facilities_worker_focusing.h"

REGISTER_COMPONENT(WorkerBase);

namespace {
using State = CharacterAnimationState;

constexpr glm::vec3 Chest{0, 0.3f, 0};
constexpr float TurnSeconds = 0.25f;
constexpr float RestSeconds = 10;
// In OnMove a gap to the goal between these two gets a point of its own: less counts as arrived,
// more is left as the path has it.
constexpr float Close = 0.01f, Step = 0.5f;

// What these two have in their hands stays when they are hidden.
bool LeavesThingsBehind(int32_t workerID) { return workerID == 10001 || workerID == 10004; }

// The part of a model that moves, without the models of what belongs to it.
MeshRenderer* BodyOf(const SceneObject& model) {
    // Models that belong to the worker may be children too, so the first mesh with a skeleton is
    // taken for the body.
    for (const SceneObject* part : model.Children())
        if (auto* body = part->Get<MeshRenderer>(); body && body->HasSkeleton()) return body;
    return nullptr;
}
}  // namespace

// The last digits of both ids run together: worker 10001 wears 2012001, and worker 10015 wears
// 2012015.
const std::map<int32_t, int32_t> WorkerBase::WorkerPartIDs = [] {
    std::map<int32_t, int32_t> hats;
    for (int32_t i = 1; i <= 15; ++i) hats[10000 + i] = 2012000 + i;
    return hats;
}();

// Houses without a worker are left out, and without an island the list is empty.
std::vector<WorkerBase*> WorkerBase::All() {
    std::vector<WorkerBase*> workers;
    if (const Island* island = Island::Instance())
        for (const SceneObject* house : island->Houses())
            if (WorkerBase* worker = house->Need<FacilitiesBase>().Worker()) workers.push_back(worker);
    return workers;
}

WorkerBase* WorkerBase::Find(int32_t workerID) {
    const std::vector<WorkerBase*> all = All();
    const auto found = std::ranges::find(all, workerID, &WorkerBase::m_workerID);
    return found == all.end() ? nullptr : *found;
}

void WorkerBase::OnCreate() {
    TouchableObject::OnCreate();
    m_collider = Owner()->Add<CapsuleCollider>();
    m_collider->SetHeight(3);
    m_collider->SetRadius(0.7f);  // so much as stands out of the house beside them
    m_controller = Owner()->Find("Controller");
    FollowWithCollider();
    m_pivot = m_controller->Position();

    m_controller->GetInChildren<ModelRenderer>(true);  // which brings the clips
    ClipPlayer* clips = nullptr;
    for (const SceneObject* child : m_controller->Children())
        if (!clips) clips = child->GetInChildren<ClipPlayer>(true);
    m_animation = Ref(clips)->Owner()->GetOrAdd<CharacterAnim>();
    m_animation->m_clipAnimators = {clips};
    // The default clip is registered as the Idle state, so that code which works with states can
    // play it. A model without a default clip gets no states here.
    if (const ClipState* usual = clips->DefaultClip()) {
        m_animation->m_stateNames = {{State::Idle, {{usual->Name(), 1}}}};
        m_animation->Play(State::Idle, false, true);
    }

    m_handler = SceneObject::Create("Handler", &*m_controller);
    m_handler->SetLocalPosition(Chest);
    // The order counts, as each call overwrites part of the one before: first the whole tree, then
    // the owner alone, then the tree that moves. Things that stay behind are put back among the
    // belongings further down.
    Owner()->SetLayerOfTree(Layers::Belongings);
    Owner()->SetLayer(Layers::Inhabitants);
    m_controller->SetLayerOfTree(Layers::Inhabitants);
    if (!LeavesThingsBehind(m_workerID)) return;
    for (SceneObject* thing : m_animation->Owner()->Children()) {
        if (!thing->Get<ModelRenderer>()) continue;
        thing->SetLayerOfTree(Layers::Belongings);
        m_things.emplace_back(thing);
    }
}

void WorkerBase::FollowWithCollider() { m_collider->SetCenter(m_controller->LocalPosition()); }

// A mark is switched off as soon as it is asked for, since only its place matters, and that can
// still be read afterwards.
SceneObject* WorkerBase::Mark(std::string_view name) const {
    SceneObject* mark = &*Ref(Owner()->Find(name));
    mark->SetActive(false);
    return mark;
}

std::vector<glm::vec3> WorkerBase::MarksOf(std::string_view name) const {
    std::vector<glm::vec3> places;
    for (const SceneObject* each : Mark(name)->Children()) places.push_back(each->Position());
    return places;
}

void WorkerBase::OnShow(Absence ended) {
    // Only the bit that ended is cleared. With a show and a rest together the value is 3; when the
    // show ends it is 2, and the model stays hidden.
    m_absences &= static_cast<uint8_t>(~static_cast<uint8_t>(ended));
    ShowModel();
}

void WorkerBase::OnHide(Absence begins) {
    // A rest has to end before the new bit is set, so that its own bit and the puppet are gone by
    // then. Absence::Rest must not come this way: SetRelaxing passes it when m_relaxing is already
    // true, and the rest would end at once.
    if (begins == Absence::Show || begins == Absence::Counter) GetUp();
    m_absences |= static_cast<uint8_t>(begins);
    ShowModel();
}

void WorkerBase::OnLateFrame() {
    m_makingWay.Update(*m_controller, Time::Delta());
    // Asked after the update, so that the answer belongs to this frame.
    SetInReach(!m_relaxing && !m_makingWay.IsAside());  // whoever rests has a body of their own there
}

void WorkerBase::ShowModel() {
    const bool isShown = m_absences == 0;
    SceneObject* model = m_animation->Owner();
    if (!LeavesThingsBehind(m_workerID)) return model->SetActive(isShown);
    // For these two only the body's renderer is switched, because switching off the whole model
    // would take the things below it out of the picture as well.
    if (MeshRenderer* body = BodyOf(*model)) body->SetEnabled(isShown);
}

void WorkerBase::PlayAnimation(State state, bool fade) {
    m_animation->Play(state, fade, state == State::Walk || state == State::Turn);
}

Routine WorkerBase::OnAnimation(State state) {
    PlayAnimation(state, true);
    const ClipState* clip = m_animation->GetCurState(0);
    // The end is taken from the clock in advance, because a hidden model can't be relied on to
    // finish its clip. A clip of 2 seconds then holds the routine for 2 seconds, seen or not.
    const double end = Time::Now() + (clip ? clip->Length() : 0);
    co_await NextFrame{};
    // Whoever is hidden moves no more, and yet takes as long.
    co_await Until([this, state, end] {
        return !m_animation->IsPlaying(0, state) && (m_animation->IsActive() || Time::Now() >= end);
    });
}

float WorkerBase::OnTurn(const glm::vec3& toward, State state) {
    PlayAnimation(state, true);
    return Face(toward) ? TurnSeconds : 0;
}

bool WorkerBase::Face(const glm::vec3& toward) {
    const glm::vec3 way{toward.x, 0, toward.z};
    // Leaves out directions that are almost straight up or down, such as (0, 5, 0), and the zero
    // vector, which could not be normalized below.
    if (glm::length(way) <= 1e-4f * glm::length(toward)) return false;
    SceneObject* const body = &*m_controller;
    // A turn still under way jumps to its end first, so two turns never pull at the same body.
    Tweens::Kill(body, Finish::Complete, "Turn");
    Tweens::TurnInWorld(body, glm::quatLookAtLH(glm::normalize(way), {0, 1, 0}), TurnSeconds, {.name = "Turn"});
    return true;
}

Routine WorkerBase::OnMove(glm::vec3 position, float duration) { return OnMove(position, State::Walk, duration); }

Routine WorkerBase::OnMove(glm::vec3 position, State state, float duration) {
    // Fewer than two points make no stretch to walk. The worker is then set on the ground where
    // they are, and the routine ends at once without a walking clip.
    if (!GameUtil::CalculatePath(m_pathCalculator, position, *m_controller, m_navigation) || m_navigation.size() < 2) {
        glm::vec3 ground, normal;
        if (GameUtil::RaycastPointAndNormal(m_controller->Position(), ground, normal, true, 1 << Layers::Ground))
            m_controller->SetPosition(ground);
        FollowWithCollider();
        co_return;
    }
    std::vector<glm::vec3> steps(m_navigation.begin(), m_navigation.end());
    // A way may end a step short, but whoever sits down wants their chair.
    const glm::vec3 goal = GameUtil::GroundAround(position).value_or(steps.back());
    // If the path ends 0.3 before the goal, the goal becomes one more point. A gap of 0.8 is left
    // alone, as the goal may lie where nobody can walk.
    if (const float rest = glm::distance(steps.back(), goal); rest > Close && rest < Step) steps.push_back(goal);
    co_await WalkAlong(std::move(steps), state, duration);
}

bool WorkerBase::HasStraightWayTo(const glm::vec3& place) {
    constexpr float Most = 1.5f;
    const float distance = glm::distance(m_controller->Position(), place);
    // For a place 4 units away the way may be up to 6.5 long: 1.5 times the distance, and half a
    // unit to spare for short ways. This overwrites m_navigation, which a walk under way doesn't
    // mind, since OnMove has copied its points.
    return GameUtil::CalculatePath(m_pathCalculator, place, *m_controller, m_navigation) &&
           Path(std::vector(m_navigation.begin(), m_navigation.end())).Length() < Most * distance + Step;
}

Routine WorkerBase::WalkAlong(std::vector<glm::vec3> steps, State state, float duration) {
    const Path path(steps);
    // Needs at least two steps. The turn towards the first stretch is waited for, so that nobody
    // sets off sideways.
    co_await Seconds{OnTurn(steps[1] - steps[0])};
    PlayAnimation(state, true);
    if (ClipState* clip = m_animation->GetCurState(0); clip && duration > 0)
        clip->speed = path.Length() / duration / Pace(state);
    co_await Tweens::Value(0, 1, duration,
                           [this, steps, path, reached = size_t(0)](float share) mutable {
                               m_controller->SetPosition(path.At(share));
                               FollowWithCollider();
                               // A long frame can pass several points at once. The loop catches up
                               // with each, and the last turn decides where they look.
                               for (const size_t now = path.PointReached(share); reached < now;) {
                                   ++reached;
                                   Face(steps[reached] - steps[reached - 1]);
                               }
                           },
                           {.ease = Ease::Linear, .of = this});
}

glm::vec3 WorkerBase::RestingPlace() const { return m_controller->Position(); }

void WorkerBase::SetRelaxing() {
    if (m_relaxing) return;
    const Ref puppet = CreateFrom("Model/CH/Dummy/WorkerFolk", Owner());
    puppet->SetPosition(RestingPlace());
    puppet->SetRotation(m_controller->Rotation());
    if (const auto* model = m_animation->Owner()->Get<ModelRenderer>())
        Ref(puppet->GetInChildren<ModelRenderer>())->ColourLike(*model);
    m_dummy = &puppet->Need<DummyModel>();
    m_relaxing = true;
    // The local pose is kept, so each thing lies beside the puppet as it lay beside the model.
    for (const Ref<SceneObject>& thing : m_things) thing->SetParent(&*puppet, Keep::LocalPose);
    OnHide(Absence::Rest);
    m_dummy->SetTouchCallBack([this] { OnTouchEvent({}); });
    m_dummy->PlayAnimation(State::RestStart, true);
    if (const auto hat = WorkerPartIDs.find(m_workerID); hat != WorkerPartIDs.end())
        if (const auto* prop = TableDataManager::GetData<DSCharacter_Prop>(hat->second)) m_dummy->SetParts(*prop);
    m_handler->SetParent(&*puppet);
    Tweens::Move(&*m_handler, Chest, TurnSeconds);
    m_rest = StartRoutine(Relaxing(RestSeconds));
}

void WorkerBase::GetUp() {
    if (!m_relaxing) return;
    // The routine is stopped first, or it would later call EndRest again for a puppet that no
    // longer exists.
    m_rest.Stop();
    EndRest();
}

void WorkerBase::EndRest() {
    Tweens::Kill(&*m_handler);
    m_handler->SetParent(&*m_controller);
    m_handler->SetLocalPosition(Chest);
    // The handler and the things must leave the puppet before it is destroyed, or they would go
    // with it.
    for (const Ref<SceneObject>& thing : m_things) thing->SetParent(m_animation->Owner(), Keep::LocalPose);
    m_dummy->Owner()->DestroyNow();
    m_relaxing = false;
    OnShow(Absence::Rest);
}

Routine WorkerBase::Relaxing(float relaxingTime) {
    co_await Seconds{relaxingTime};
    // The rest lasts longer while the player is taking photographs of this worker, so that nobody
    // vanishes from the picture.
    co_await Until{[this] { return !IsLookedAt() || !CameraManager::Instance().m_worldCamera->IsPhotographing(); }};
    // Called directly and not through GetUp, which would stop this very routine before the screens
    // are closed.
    EndRest();
    if (!IsLookedAt()) co_return;
    UIManager::Instance().Hide<class UIFacilitiesWorkerStoryPopup>();
    if (auto* screen = UIManager::Instance().GetUI<UIFacilitiesWorkerFocusing>()) screen->OnClose();
}

void WorkerBase::OnTouchEvent(const glm::vec3& /*screenPoint*/) {
    if (!CameraManager::IsInstaniated()) return;
    // While the camera is free, a touch opens their screen. Once it is taken, a touch on the
    // worker in focus plays their tune again, provided that no music is playing and their tune
    // isn't one that loops.
    if (!CameraManager::Instance().m_worldCamera->IsTaken()) {
        using enum UIFacilitiesWorkerFocusing::Mode;
        if (Island::Instance())
            UIFacilitiesWorkerFocusing::Open(*this, UIManager::Instance().IsShowUI<class UICamera>() ? Camera : Info);
    } else if (IsLookedAt() && !SoundManager::Instance().IsPlayingBGM()) {
        const auto* row = TableDataManager::GetData<DSFacilities_Worker>(m_workerID);
        if (row && !row->LoopingBGM) UIFacilitiesWorkerFocusing::PlayTune(*row);
    }
}

bool WorkerBase::IsLookedAt() const {
    if (!CameraManager::IsInstaniated()) return false;
    const GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    return camera.m_mode == GameCamera3D::Mode::Focus && camera.IsFocusingObject(m_controller->Id());
}
