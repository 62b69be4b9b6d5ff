/*
 * Turns an order such as walk, charge or feed into a Doing: a bundle of callbacks that is put into
 * the queue of an AI. Its m_prepare starts the clip and mostly the clock, its m_doing takes the
 * passing time and answers true once the thing is over, and its m_finished, where there is one,
 * runs through RunOnce. The doings come from one shared pool and hold bare pointers to their AI. A
 * walk keeps its present waypoint in the doing, but the rest of the way in the AI's m_navigation,
 * which the next search for a way writes into as well.
 */
#include "actors/character_behavior_unit.h"

#include "actors/character_affection_manager.h"
#include "actors/character_ai.h"
#include "actors/character_anim.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "actors/character_photosynthesis_updater.h"
#include "actors/character_ui.h"
#include "bubbles/floating_ui.h"
#include "core/game_util_ground.h"
#include "core/island.h"
#include "core/resource_manager.h"
#include "core/sound_manager.h"
#include "engine/picture/camera.h"
#include "engine/random.h"
#include "engine/scene_object.h"
#include "engine/tween.h"

// A deque, because growing at its end leaves the doings already handed out where they are; their
// pointers stay good.
std::deque<Doing> CharacterBehaviorUnit::CachedPool;

namespace {
using State = CharacterAnimationState;
using Behavior = CharacterBehaviorUnit::BehaviorType;

// To either side, so what counts as in front is 90 degrees wide in all.
constexpr float FacingAngle = 45;  // degrees aside that still count as before somebody
constexpr float TurnSeconds = 0.3f;

// Whoever gets something new to do looks ahead again.
Doing* NewDoing(CharacterBaseAI* ai) {
    // This happens as the doing is made, not when its turn comes. The doings that look at
    // something call GetDoing themselves and leave the gaze alone until they begin.
    if (auto* resident = dynamic_cast<CharacterAI*>(ai)) resident->ResetLookAt();
    return CharacterBehaviorUnit::GetDoing();
}

// Things given with priority one after another come in reverse: first A, then B leaves B in front.
void Queue(CharacterBaseAI* ai, Doing* doing, bool priority) {
    if (priority)
        ai->AddFirstDoing(doing);
    else
        ai->AddLastDoing(doing);
}

void Show(CharacterBaseAI* ai, Behavior status, State state) {
    ai->BehaviorStatus = status;
    ai->m_owner->PlayAnimation(state, true);
}

// The action is taken out before it runs, so a later tick finds nothing to call, and it stays
// alive in the local variable even if it changes the doing that held it.
void RunOnce(std::function<void()>& action) {
    if (const auto once = std::exchange(action, nullptr)) once();
}

// How long the clip is that has just begun.
float ClipSeconds(const CharacterBaseAI* ai) {
    // Needs the clip to be started first, as it asks what plays on layer 0 now. With nothing
    // playing it says one second.
    const ClipState* clip = ai->m_owner->m_animation->GetCurState(0);
    return clip ? clip->Length() : 1;
}

// Until the clip ends, unless it says how long.
Doing* Idle(CharacterBaseAI* ai, Behavior status, State state, std::optional<float> seconds = {}) {
    Doing* doing = NewDoing(ai);
    doing->m_prepare = [=] {
        // The time can be set no earlier than here, since the length is that of the clip just
        // begun. It ends one update step before the clip does; seconds given by the caller count
        // in full.
        Show(ai, status, state);
        doing->Last(seconds ? *seconds : ClipSeconds(ai) - Island::UpdateStep);
    };
    doing->m_doing = [doing](float) { return doing->IsTimeUp(); };
    return doing;
}

glm::vec3 SeenFromAbove(const glm::vec3& way) { return {way.x, 0, way.z}; }

// The heading around the upright axis, where zero looks along +Z: a way of (1, 0, 0) gives 90
// degrees. Height plays no part.
glm::quat Along(const glm::vec3& way) { return glm::angleAxis(std::atan2(way.x, way.z), glm::vec3(0, 1, 0)); }

void Turn(SceneObject* body, const glm::vec3& way, float share) {
    const glm::quat from = body->Rotation();
    const glm::quat to = Along(way);
    // A quaternion and its negative are the same rotation, so the sign is chosen that gives the
    // shorter turn. The share is capped at 1, which glm::lerp demands, and the blend has to be
    // brought back to length 1.
    body->SetRotation(glm::normalize(glm::lerp(from, glm::dot(from, to) < 0 ? -to : to, std::min(share, 1.0f))));
}

// Whether that is before them. Until then they turn there, step by step.
bool Faces(CharacterBaseAI* ai, const glm::vec3& way, float dt) {
    const glm::vec3 aside = SeenFromAbove(way);
    const glm::vec3 forward = SeenFromAbove(ai->Owner()->Forward());
    // Looking along (0, 0, 1), a way of (1, 0, 2) gives 0.89, above the 0.71 of 45 degrees, and
    // counts as faced; (1, 0, 0) gives 0 and they turn.
    const float cosine = glm::dot(aside, forward) / (glm::length(aside) * glm::length(forward));
    // A way without any horizontal length makes the cosine NaN, and each comparison with NaN is
    // false. Written as >= instead, this would keep them turning without end.
    if (!(cosine < std::cos(glm::radians(FacingAngle)))) return true;  // also when it is right above or below them
    // Begun once and not on each tick, or the clip would never get past its start.
    if (!ai->m_owner->m_animation->IsCurrentStateType(State::Turn)) ai->m_owner->PlayAnimation(State::Turn, true);
    // The share is of what is left, so the turn slows down towards its end: a dt of 0.1 closes
    // about a tenth of the remaining angle.
    Turn(ai->Owner(), aside, dt);
    return false;
}

// Moves one tick along the way and answers true on reaching the last waypoint.
bool WalkOn(CharacterBaseAI* ai, Doing& doing, float dt) {
    SceneObject* const body = ai->Owner();
    const glm::vec3 way = doing.m_nextPosition - body->Position();
    // A way straight up or down has no heading; Along would make it +Z and swing them round.
    if (way.x != 0 || way.z != 0) Turn(body, way, ai->m_roll * dt);
    // Normalizing a zero vector would put NaN into the position. The height is part of the step,
    // so slopes are climbed, though arriving is judged from above.
    if (way != glm::vec3(0)) body->SetPosition(body->Position() + glm::normalize(way) * ai->m_velocity * dt);
    if (!CharacterBehaviorUnit::CheckStoppingDistance(body->Position(), doing.m_nextPosition)) return false;
    // Arriving means within StoppingDistance, so at the end of the way the body is set exactly on
    // the target. At the waypoints between it just heads for the next one.
    if (ai->m_navigation.empty()) {
        body->SetPosition(doing.m_nextPosition);
        return true;
    }
    doing.m_nextPosition = ai->m_navigation.front();
    ai->m_navigation.pop_front();
    return false;
}

// Getting up needs a doing of its own, as the one that sat in the sun is dropped here and can't
// wait for the clip.
void EndCharging(CharacterAI* ai) {
    ai->ResetDoingNow(false);
    Doing* getUp = NewDoing(ai);
    getUp->m_prepare = [ai] { ai->m_owner->PlayAnimation(State::ChargeEnd, true); };
    getUp->m_doing = [ai](float) { return !ai->m_owner->m_animation->IsPlaying(0, State::ChargeEnd); };
    ai->AddFirstDoing(getUp);
}

void ForceCharge(CharacterModel& resident) {
    // A tap that comes after the charging has ended earns no affection and shows no effects.
    if (!resident.m_photosynthesisUpdater->IsCharging()) return;
    constexpr float Life = 5;
    SceneObject* const everybody = CharacterManager::Instance().Owner();
    CharacterAffectionManager::Instance().Doing(CharacterAffectionManager::Force_Charge, *resident.m_data);
    ResourceManager::SpawnEffect("Prefab/FX/FX_EN_ClamAfter", resident.m_uiTarget->Position(), Life, everybody);
    ResourceManager::SpawnEffect("Prefab/FX/FX_EN_Clock", resident.Owner()->Position(), Life, everybody);
    resident.m_photosynthesisUpdater->FinishCharging();
    EndCharging(resident.GetAI<CharacterAI>());
}

// The bubble over somebody who needs light. It goes with whatever ends that, also when they are called away.
class ChargingBubble {
public:
    explicit ChargingBubble(CharacterModel& resident) : m_ui(resident.m_ui) {
        const Island* island = Island::Instance();
        SceneObject* canvas = island ? island->WorldSpaceCanvas() : nullptr;
        SceneObject* tip = resident.m_photosynthesisUpdater->Owner()->Find("Bone043");
        // Without a canvas or the bone to hang it on there is no bubble, and the destructor then
        // has nothing to undo.
        m_bubble = canvas && tip ? FloatingUI::Get(FloatingUI::Charging, canvas) : nullptr;
        if (!m_bubble) return;
        m_bubble->Active(tip);
        m_bubble->SetScaler(100, 50, 0.4f, 0.75f);  // there may be many
        // The lambda holds a bare reference to the resident, hence the wrapper that is given the
        // resident too.
        m_bubble->SetCallBack(WhileThere(&resident, [&resident] { ForceCharge(resident); }));
        m_ui->m_floatingUI = m_bubble;
    }
    ~ChargingBubble() {
        if (!m_bubble) return;
        // By now the place may belong to another bubble, which must stay.
        if (m_ui && m_ui->m_floatingUI == m_bubble) m_ui->m_floatingUI = nullptr;
        m_bubble->Owner()->SetActive(false);
    }
    // With a copy, the first of the two to go would switch off the bubble that the other still
    // holds.
    ChargingBubble(const ChargingBubble&) = delete;
    ChargingBubble& operator=(const ChargingBubble&) = delete;

private:
    Ref<CharacterUI> m_ui;
    Ref<FloatingUI> m_bubble;
};

// At a feast one sits in the sun though one is full.
bool NeedsLight(const CharacterAI& ai) { return ai.Energy() && ai.Energy()->IsCharging(); }

std::unique_ptr<ChargingBubble> BubbleOver(const CharacterAI& ai) {
    auto* resident = dynamic_cast<CharacterModel*>(ai.m_owner.Get());
    // Whoever has some other bubble already keeps that one and gets none for charging.
    const bool isFree = NeedsLight(ai) && resident->m_ui && !resident->m_ui->m_floatingUI;
    return isFree ? std::make_unique<ChargingBubble>(*resident) : nullptr;
}

// Null where there is no way.
Doing* Walk(CharacterBaseAI* ai, State state, const glm::vec3& target) {
    SceneObject* const body = ai->Owner();
    if (!GameUtil::CalculatePath(ai->m_pathCalculator, target, *body, ai->m_navigation)) {
        // Whoever finds no way may be standing off the ground, so they are put back on it near
        // where they are.
        if (const auto ground = GameUtil::GroundAround(body->Position())) body->SetPosition(*ground);
        return nullptr;
    }
    Doing* doing = NewDoing(ai);
    // Relies on CalculatePath leaving at least one waypoint when it succeeds. The first moves into
    // the doing at once, so the way starts from where they stand now, not where they will be when
    // their turn comes.
    doing->m_nextPosition = ai->m_navigation.front();
    ai->m_navigation.pop_front();
    doing->m_prepare = [=] { Show(ai, Behavior::Walk, state); };
    doing->m_doing = [=](float dt) { return WalkOn(ai, *doing, dt); };
    return doing;
}
}  // namespace

// Takes the first doing whose m_paused is set, which marks it as free, and adds one to the pool
// when all are busy.
Doing* CharacterBehaviorUnit::GetDoing() {
    const auto free = std::ranges::find(CachedPool, true, &Doing::m_paused);
    Doing& doing = free == CachedPool.end() ? CachedPool.emplace_back() : *free;
    doing.m_paused = false;
    return &doing;
}

bool CharacterBehaviorUnit::CheckStoppingDistance(const glm::vec3& source, const glm::vec3& destination,
                                                  float stoppingDistance) {
    // From (0, 0, 0) to (0.03, 5, 0.04) is 0.05, so that is arrived in spite of the height. An
    // infinite distance counts as arrived too, or such a walk would never end.
    const float distance = glm::length(SeenFromAbove(destination - source));
    return distance <= stoppingDistance || std::isinf(distance);
}

void CharacterBehaviorUnit::OnIdle(CharacterBaseAI* ai, State state, bool priority) {
    Queue(ai, Idle(ai, Behavior::Idle, state), priority);
}

void CharacterBehaviorUnit::OnIdle(CharacterBaseAI* ai, float duration, State state, bool priority) {
    Queue(ai, Idle(ai, Behavior::Idle, state, duration), priority);
}

void CharacterBehaviorUnit::OnStanding(CharacterBaseAI* ai) {
    CharacterAnim& animation = *ai->m_owner->m_animation;
    const auto& clips = animation.m_stateNames[State::Idle];
    // The idle clip with the greatest weight, and the first of them where several are equal. A
    // body without idle clips gets nothing to do here.
    const auto usual = std::ranges::max_element(clips, {}, &CharacterAnim::AnimationData::m_weight);
    if (usual == clips.end()) return;
    animation.Play(State::Idle, usual->m_name, false, true);
    animation.Skip(Random::Between(0.0f, 1.0f));
    Doing* doing = NewDoing(ai);
    doing->m_prepare = [=] {
        const ClipState* clip = ai->m_owner->m_animation->GetCurState(0);
        // The clip runs from now on, but the doing may begin later, so what is left is measured
        // then. At 9 seconds into a clip of 4, the present round is at 1 and 3 remain, less the
        // update step.
        const float over = clip ? std::fmod(clip->time, clip->Length()) : 0;
        doing->Last(ClipSeconds(ai) - over - Island::UpdateStep);
    };
    doing->m_doing = [doing](float) { return doing->IsTimeUp(); };
    ai->AddFirstDoing(doing);
}

void CharacterBehaviorUnit::OnPlayAnimation(CharacterBaseAI* ai, State state) {
    // The status tells this from idling, though both last one clip.
    Queue(ai, Idle(ai, Behavior::CustomAction1, state), false);
}

void CharacterBehaviorUnit::OnWalk(CharacterBaseAI* ai, const glm::vec3& target, bool priority) {
    if (Doing* walk = Walk(ai, State::Walk, target)) Queue(ai, walk, priority);
}

void CharacterBehaviorUnit::OnHold(CharacterBaseAI* ai, const glm::vec3& target, bool priority) {
    // Just the clip differs: the status is Walk here as well.
    if (Doing* walk = Walk(ai, State::Hold, target)) Queue(ai, walk, priority);
}

void CharacterBehaviorUnit::OnWalk(CharacterBaseAI* ai, State state, const glm::vec3& target, float delay,
                                   std::function<void()> prepared, std::function<void()> finished, bool priority) {
    Doing* walk = Walk(ai, state, target);
    if (!walk) return;
    walk->Last(delay);
    // The old m_prepare is copied into the new one before it is replaced. What the caller adds
    // runs after it, so it can override the clip or the status.
    walk->m_prepare = [show = walk->m_prepare, prepared = std::move(prepared)] {
        show();
        if (prepared) prepared();
    };
    walk->m_finished = std::move(finished);
    walk->m_doing = [=](float dt) {
        // While the delay runs, WalkOn isn't called at all and the body stays put.
        if (!walk->IsTimeUp() || !WalkOn(ai, *walk, dt)) return false;
        RunOnce(walk->m_finished);
        return true;
    };
    Queue(ai, walk, priority);
}

bool CharacterBehaviorUnit::OnMeeting(CharacterBaseAI* ai, CharacterBaseModel& target) {
    const auto isNear = [ai](const CharacterBaseModel& other) {
        return CheckStoppingDistance(ai->Owner()->Position(), other.Owner()->Position(), FeedingDistance);
    };
    if (isNear(target)) return true;
    Doing* walk = Walk(ai, State::Walk, target.Owner()->Position());
    if (!walk) return false;
    // The way leads to where the other stood when it was sought, but nearness is measured to where
    // they are now. It ends when they are near, when they are gone, or at the end of the way.
    walk->m_doing = [=, other = Ref(&target)](float dt) {
        if (other && !isNear(*other) && !WalkOn(ai, *walk, dt)) return false;
        // The walk may stop halfway, and the waypoints left over must not stay behind.
        ai->m_navigation.clear();
        return true;
    };
    Queue(ai, walk, false);
    return true;
}

void CharacterBehaviorUnit::OnWandering(CharacterBaseAI* ai, bool priority) {
    if (const auto place = GameUtil::GroundAround(ai->m_spawnPoint, 1)) OnWalk(ai, *place, priority);
}

void CharacterBehaviorUnit::OnCustomAction(CharacterBaseAI* ai, std::function<void()> prepare,
                                           std::function<bool(float)> update, bool priority) {
    Doing* doing = NewDoing(ai);
    doing->m_prepare = std::move(prepare);
    doing->m_doing = std::move(update);
    Queue(ai, doing, priority);
}

void CharacterBehaviorUnit::OnCharging(CharacterAI* ai, float duration) {
    Doing* doing = NewDoing(ai);
    // Three callbacks share this one place for the bubble. A std::function must be copyable, which
    // a unique_ptr isn't, so a shared_ptr holds it; when the callbacks are gone, so is the bubble.
    const auto bubble = std::make_shared<std::unique_ptr<ChargingBubble>>();
    doing->m_prepare = [ai, bubble] {
        Show(ai, Behavior::Charging, State::ChargeStart);
        *bubble = BubbleOver(*ai);
    };
    doing->m_finished = [ai, bubble] {
        ai->m_owner->PlayAnimation(State::ChargeEnd, true);
        bubble->reset();
    };
    doing->m_doing = [=, left = duration](float dt) mutable {
        // The bubble goes as soon as no light is needed, but they stay seated until their time is
        // over.
        if (!NeedsLight(*ai)) bubble->reset();
        left -= dt;
        if (left > 0) return false;
        // Gets up on the first tick past the time, and later ticks wait for that clip. With a
        // duration of 1 and ticks of 0.4, that is the third.
        RunOnce(doing->m_finished);
        return !ai->m_owner->m_animation->IsPlaying(0, State::ChargeEnd);
    };
    ai->ResetDoingNow(false);
    ai->AddFirstDoing(doing);
}

void CharacterBehaviorUnit::OnInteractionNPC(CharacterAI* ai, CharacterBaseModel* target, bool priority,
                                             std::function<void()> callback, std::function<void()> finished) {
    Doing* doing = NewDoing(ai);
    doing->m_duration = DateTime::Max();  // until the feeding has begun
    doing->m_prepare = [ai] { Show(ai, Behavior::InteractionNPC, State::Focusing); };
    doing->m_finished = std::move(finished);
    doing->m_doing = [=, npc = Ref(target), callback = std::move(callback)](float dt) {
        // Max stands for the first part, turning to the helper. Once Last has set a real time, the
        // ticks just wait for it.
        if (doing->m_duration != DateTime::Max()) {
            if (!doing->IsTimeUp()) return false;
            RunOnce(doing->m_finished);
            return true;
        }
        // When the helper goes before the feeding, neither the callback nor finished is called.
        if (!npc) return true;
        if (!Faces(ai, npc->Owner()->Position() - ai->Owner()->Position(), dt)) return false;
        ai->m_owner->PlayAnimation(State::Event1, true);
        // Has to follow PlayAnimation directly, as it measures the clip that has just begun: 2
        // seconds of it make 3 in all.
        doing->Last(ClipSeconds(ai) + 1);
        ai->m_owner->m_animation->PlayQueued(State::Focusing, true);
        npc->AI()->ResetDoingNow(true);
        Tweens::TurnInWorld(npc->Owner(), Along(ai->Owner()->Position() - npc->Owner()->Position()), TurnSeconds);
        if (callback) callback();
        // Comes after the callback and with priority, so the helper eats before doing anything the
        // callback may have queued.
        OnIdle(npc->AI(), State::Event1, true);
        return false;
    };
    Queue(ai, doing, priority);
}

void CharacterBehaviorUnit::OnLookAtMainCamera(CharacterAI* ai, bool wigwag, bool priority) {
    Doing* doing = GetDoing();
    doing->m_prepare = [ai] {
        SoundManager::Instance().PlaySFX("Sound/FX/Tutorial/SD_Npc_Normal");
        Show(ai, Behavior::LookAtMainCamera, State::Focusing);
        if (const Camera* camera = Camera::Main()) ai->SetLookAt(camera->Owner());
    };
    // Runs the first time that they face the camera, and not at all if the attention ends before.
    if (wigwag) doing->m_finished = [ai] { ai->m_owner->PlayAnimation(State::WigWag, true); };
    doing->m_doing = [=](float dt) {
        const Camera* camera = Camera::Main();
        if (ai->IsPause() || !ai->IsInteracting()) return true;
        // They turn against the direction in which the camera looks, not towards the place where
        // it is.
        if (camera && !Faces(ai, -camera->Owner()->Forward(), dt)) return false;
        RunOnce(doing->m_finished);
        const CharacterAnim& animation = *ai->m_owner->m_animation;
        const ClipState* clip = animation.GetCurState(0);
        // The turning clip is broken off, since they face the camera by now; others, such as the
        // waving, may play out. Pointing is left alone.
        const bool isOver = !clip || clip->IsOver() || animation.IsCurrentStateType(State::Turn);
        if (isOver && !animation.IsCurrentStateType(State::Point)) ai->m_owner->PlayAnimation(State::Focusing, true);
        return false;
    };
    Queue(ai, doing, priority);
}

void CharacterBehaviorUnit::OnLookAt(CharacterAI* ai, SceneObject* target, bool priority) {
    Doing* doing = GetDoing();
    doing->m_prepare = [ai, target = Ref(target)] {
        Show(ai, Behavior::LookAt, State::Focusing);
        if (target) ai->SetLookAt(target.Get());
    };
    doing->m_doing = [ai, target = Ref(target)](float dt) {
        if (!target) return true;
        // Measured from m_lookAt, not from the body's own position, while it is the body that
        // turns.
        if (!Faces(ai, target->Position() - ai->m_lookAt->Position(), dt)) return false;
        ai->m_owner->PlayAnimation(State::Focusing, true);
        return true;
    };
    Queue(ai, doing, priority);
}

void CharacterBehaviorUnit::OnTurningToMainCamera(CharacterBaseAI* ai) {
    const auto faces = [ai](float dt) {
        const Camera* camera = Camera::Main();
        // Without a camera there is nothing to turn to, and the doing ends at once.
        return !camera || Faces(ai, -camera->Owner()->Forward(), dt);
    };
    OnCustomAction(ai, {}, faces, false);
}

void CharacterBehaviorUnit::OnHostDecides(CharacterBaseAI* ai) {
    if (!ai->m_pairingHost.m_transform) {  // the host has gone
        ai->m_pairingMode = PairMode::None;
        return;
    }
    if (ai->m_pairingHost.m_hostType != HostType::CharacterAI) return;
    const glm::vec3 host = ai->m_pairingHost.m_transform->Position();
    const glm::vec3 guest = ai->Owner()->Position();
    const glm::vec3 way = guest - host;
    // One unit from the host on the guest's side: with the host at the origin and the guest at (3,
    // 0, 4), that is (0.6, 0, 0.8). On the very same spot there is no side, so +Z is taken.
    glm::vec3 aside = host + (way == glm::vec3(0) ? glm::vec3(0, 0, 1) : glm::normalize(way));
    aside = GameUtil::GroundAround(aside).value_or(aside);
    if (!CheckStoppingDistance(guest, aside)) return OnWalk(ai, aside, false);
    const bool isFed = ai->m_pairingHost.m_transform->Need<CharacterAI>().BehaviorStatus == Behavior::InteractionNPC;
    // Lasts one clip. The guest watches while the host is feeding a helper.
    OnIdle(ai, isFed ? State::Focusing : State::Idle, false);
}
