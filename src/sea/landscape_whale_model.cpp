/*
 * Makes the whale at sea react: a tap brings a move, emotion points and now and then a message, a
 * long press asks for its mood anew, and its face follows the mood in UserWhaleEmotion. Taps draw
 * their moves from m_emotionQueue, which Tickle() empties and a delayed call fills again.
 * OnUpdate() eases the face and advances the animation, and counts on coming in even steps.
 * Touches reach the bubble through LandscapeController::Instance(), so the model belongs in that
 * scene. The two small components at the end set up facility parts and land once, when they are
 * created.
 */
#include "sea/landscape_whale_model.h"

#include "actors/character_anim.h"
#include "common/game_util.h"
#include "common/lottery_logic.h"
#include "common/tables/facility_rows.h"
#include "common/tables/game_setting.h"
#include "core/camera_manager.h"
#include "core/resource_manager.h"
#include "core/sound_manager.h"
#include "data/signed_in.h"
#include "engine/picture/camera.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/random.h"
#include "engine/scene_object.h"
#include "engine/world/collider.h"
#include "engine/world/physics.h"
#include "facilities/land_mark.h"
#include "net/server_sync_time.h"
#include "player/facilities_container.h"
#include "player/whale_emotion.h"
#include "sea/landscape_controller.h"
#include "whale/emotion_ui.h"

REGISTER_COMPONENT(LandscapeWhaleModel);
REGISTER_COMPONENT(LandscapeWhaleProp);
REGISTER_COMPONENT(LandscapeWhaleLand);

namespace {
using State = CharacterAnimationState;
// LandscapeController::OnFeeding() asks for the meal as Event5, so Eat has to stay that state.
constexpr State TailMove = State::Event1, HandMove = State::Event2, EyeClose = State::Event3, Lib = State::Event4,
                Eat = State::Event5;
}  // namespace

void LandscapeWhaleModel::OnCreate() {
    TouchableObject::OnCreate();
    if (!m_animation) m_animation = GetInChildren<CharacterAnim>(true);
    // OnUpdate() writes to "Happy" without asking whether it exists, so faces lacking it must stay
    // out of this list.
    for (MeshRenderer* each : Owner()->GetAllInChildren<MeshRenderer>(true))
        if (each->FindWeight("Happy")) m_renderers.emplace_back(each);
    m_animation->m_stateNames = {{State::Idle, {{"Idle", 10000}}},  {TailMove, {{"TailMove", 10000}}},
                                 {HandMove, {{"HandMove", 10000}}}, {EyeClose, {{"EyeClose", 10000}}},
                                 {Lib, {{"Lib", 10000}}},           {Eat, {{"Eat", 10000}}}};
    PlayAnimation(State::Idle, true);
    m_longPressGesture.SetTarget(Owner());
    m_longPressGesture.OnChange = [this](Gesture& gesture) { OnLongPress(gesture.Now()); };
    // Without user data the queue stays empty, and Tickle() then does no more than blink.
    if (!UserData::IsInit()) return;
    m_landscapeTabIncreaseEmotionPoint = {GameSetting::Float("LandscapeTabIncreaseEmotionPointMin"),
                                          GameSetting::Float("LandscapeTabIncreaseEmotionPointMax")};
    SetEmotionQueue();
}

// Idle is played as the base, while the moves are blended in together with a blink. Other states
// are ignored, EyeClose on its own included, and fade matters for Idle alone.
void LandscapeWhaleModel::PlayAnimation(State type, bool fade) {
    if (type == State::Idle) return m_animation->Play(type, fade, true);
    if (type != TailMove && type != HandMove && type != Lib && type != Eat) return;
    m_animation->Blend(type);
    m_animation->Blend(EyeClose);
}

void LandscapeWhaleModel::SetEmotionQueue() {
    m_emotionQueue = {};
    std::vector moves{TailMove, HandMove};
    // Each move goes in once, in an order that varies with the millisecond, so neither is repeated
    // before the other has had its turn.
    for (const State each : GameUtil::ShuffleArray(moves, Now().Millisecond())) m_emotionQueue.push(each);
}

void LandscapeWhaleModel::OnTouchEvent(const glm::vec3& screenPoint) {
    TouchableObject::OnTouchEvent(screenPoint);
    const Ray ray = CameraManager::Instance().m_mainCamera->ScreenToRay(screenPoint);
    // The effect needs a hit on this very object. The sound, the points and the move below come
    // with any touch.
    if (const auto hit = Physics::Raycast(ray); hit && hit->collider->Owner() == Owner()) SpawnTouchEffect(hit->point);
    SoundManager::Instance().PlaySFX("Sound/FX/Button/SD_Ui_etc_06");
    // Emptied before it is called, so it runs once, and a callback that it might set itself isn't
    // wiped afterwards.
    if (const auto callback = std::exchange(m_touchCallback, {})) callback();

    const glm::vec2& worth = m_landscapeTabIncreaseEmotionPoint;
    // The cast drops the fraction: 2.9 gives 2 points.
    const auto points = static_cast<int32_t>(Random::Between(worth.x, worth.y));
    EmotionUI* bubble = LandscapeController::Instance()->m_emotionUI.Get();
    // The points come first in the condition, so they count even when there is no bubble or it is
    // already speaking.
    if (UserData::UserWhaleEmotion->IncreaseEmotionPoint(points) && bubble && !bubble->IsActiveMessage()) {
        const int32_t weight = GameSetting::Int("RandomMessageWeight");
        // A weight of 3000 is drawn against 7000, so a message comes three times in ten.
        if (LotteryLogic::Draw<bool>({{true, weight}, {false, 10000 - weight}})) bubble->OnRandomMessage();
    }
    Tickle();
}

// Two moves, then it only blinks, until it has got its breath back.
void LandscapeWhaleModel::Tickle() {
    constexpr float BreathSeconds = 5;
    // Taps during the pause end here and don't start the pause over; the moves return 5 seconds
    // after the second one, however often the whale is touched.
    if (m_emotionQueue.empty()) return m_animation->Blend(EyeClose);
    const State next = m_emotionQueue.front();
    m_emotionQueue.pop();
    PlayAnimation(next, true);
    if (m_emotionQueue.empty()) CallLater("SetEmotionQueue", BreathSeconds, [this] { SetEmotionQueue(); });
}

// Held for a while, it shows again how it feels.
void LandscapeWhaleModel::OnLongPress(Gesture::State state) {
    constexpr float HoldSeconds = 3;
    if (state == Gesture::State::Began) {
        m_pressed = Now();
        CallLater("RefreshEmotion", HoldSeconds, [] { UserData::UserWhaleEmotion->Refresh = true; });
    } else if (state == Gesture::State::Ended || state == Gesture::State::Failed) {
        // Let go after 2 seconds, the refresh is called off. After 3 it has had its time and there
        // is nothing to cancel.
        if (Now().SecondsSince(m_pressed) < HoldSeconds) CancelCall("RefreshEmotion");
    }
}

void LandscapeWhaleModel::OnUpdate(float step) {
    if (!Owner()->IsActive()) return;
    // This goes by ticks and not by step: at 60 ticks a second a face needs 100 of them, about 1.7
    // seconds, from blank to full.
    constexpr float ChangePerTick = 0.01f;
    const WhaleEmotionState mood =
        UserData::IsInit() ? UserData::UserWhaleEmotion->m_status : WhaleEmotionState::Normal;
    const auto move = [](float weight, bool on) {
        return std::clamp(weight + (on ? ChangePerTick : -ChangePerTick), 0.0f, 1.0f);
    };
    // When the mood turns from Good to Bad, one weight falls while the other rises, so the faces
    // blend. Any other mood lets both sink to 0.
    m_happy = move(m_happy, mood == WhaleEmotionState::Good);
    m_sad = move(m_sad, mood == WhaleEmotionState::Bad);
    for (const Ref<MeshRenderer>& face : m_renderers) {
        *face->FindWeight("Happy") = m_happy;
        // OnCreate() made sure of "Happy" alone, so "Sad" may be missing.
        if (float* sad = face->FindWeight("Sad")) *sad = m_sad;
    }
    m_animation->Process(step);
}

void LandscapeWhaleModel::SpawnTouchEffect(const glm::vec3& position) {
    constexpr float LifeSeconds = 5;
    ResourceManager::SpawnEffect("Prefab/FX/FX_WH_Touch", position, LifeSeconds,
                                 LandscapeController::Instance()->Owner());
}

void LandscapeWhaleProp::OnCreate() {
    if (!UserData::IsInit()) return;
    const FacilitiesData* facility = UserData::UserFacilities->Get(m_facilitiesID);
    Owner()->SetActive(facility);
    const SceneObject* parts = Owner()->Find("Object");
    if (!facility || !parts) return;
    // A part shows if it is the facility's base block or its name is among the unlocked ones; the
    // rest are switched off. This is settled on creation and not followed up later.
    for (SceneObject* part : parts->Children())
        part->SetActive((facility->m_setting && facility->m_setting->BaseBlockObject == part->Name()) ||
                        std::ranges::count(facility->m_unlockedGameObjects, part->Name()) > 0);
}

void LandscapeWhaleLand::OnCreate() {
    if (UserData::IsInit()) Need<LandMark>().Rebuild();
}
