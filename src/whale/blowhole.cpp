/*
 * Runs the blowhole's animations and effects, keeps its bubbles in step with the charges the
 * player has left, and puts props on the whale. OnCreate has to come first, since it finds the
 * scene objects and fills the two bubble lists that Init and OnUpdate use. Both of those pass the
 * charge count to ShowCharges, while props go through m_propAgent, whether newly set or restored
 * from the player's records.
 */
#include "whale/blowhole.h"

#include "actors/character_anim.h"
#include "common/tables/table_data_manager.h"
#include "common/tables/whale_rows.h"
#include "core/camera_manager.h"
#include "core/resource_manager.h"
#include "data/signed_in.h"
#include "engine/scene_object.h"
#include "player/blow_hole_interaction_reward_contoller.h"
#include "player/whale_deco.h"
#include "tutorial/guide.h"
#include "whale/blowhole_ui.h"
#include "whale/emotion_ui.h"
#include "whale/whale_prop_agent.h"

REGISTER_COMPONENT(Blowhole);

using State = CharacterAnimationState;

void Blowhole::OnCreate() {
    FacilitiesBase::OnCreate();
    for (SceneObject* bubble : Ref(Owner()->Find("InteractionRewardEffectTarget"))->Children()) {
        // Hidden before ShowCharges first runs, which would otherwise pop the bubbles beyond the
        // count.
        bubble->SetActive(false);
        m_particles.push_back(bubble);
    }
    // Sized once to match m_particles: OnUpdate uses the same index for both.
    m_makingWay.resize(m_particles.size());
    m_blowholePoint = Owner()->Find("BlowHolePoint");
    m_effectTarget = Owner()->Find("UIEffectTarget");
    m_interactionRewardPointTarget = Owner()->Find("InteractionRewardPointTarget");
    m_emotionTarget = Owner()->Find("UIEmotionTarget");
    m_animation = Owner()->GetInChildren<CharacterAnim>(true);
    m_propAgent = Owner()->GetInChildren<WhalePropAgent>(true);
    m_animation->m_stateNames = {{State::Idle, {{"BK_BH_00_Idle", 10000}}},
                                 {State::Event1, {{"BK_BH_00_Touch", 10000}}},
                                 {State::Event2, {{"BK_BH_00_out", 10000}}}};
}

void Blowhole::Init(SceneObject* worldSpaceCanvas) {
    FacilitiesBase::Init(worldSpaceCanvas);
    RestoreProps();
    if (!IsLock()) ShowCharges(UserData::CurrentBlowHoleInteractionRewardCount);
    m_emotionUI = EmotionUI::Get();
    if (!m_emotionUI) return;
    m_emotionUI->Active(&*m_emotionTarget);
    m_emotionUI->SetMessageType(EmotionUI::MessageType::Left);
}

void Blowhole::InitUI(SceneObject* worldSpaceCanvas) { MakeMark("UI/Common/BlowholeUI", worldSpaceCanvas); }

void Blowhole::Play() {
    FacilitiesBase::Play();
    m_animation->Play(State::Idle, true, true);
}

void Blowhole::Pause() {
    FacilitiesBase::Pause();
    m_animation->Stop();
}

// Without a fade: whoever is tickled twice starts twice.
void Blowhole::OnAction() {
    if (m_pause) return;
    ResourceManager::SpawnEffect("Prefab/FX/BowHole_Touch_Particle", 5, &*m_blowholePoint);
    m_animation->Play(State::Event1, false);
}

void Blowhole::OnFountain() {
    if (m_pause) return;
    constexpr float ShowSeconds = 10;
    constexpr float RainbowSeconds = 18;
    Guide::LeaveAlone(RainbowSeconds);  // a guide would lay its veil over it
    CameraManager::Instance().SetCameraFX("Prefab/RainyScreen", ShowSeconds);
    ResourceManager::SpawnEffect("Prefab/FX/BowHole Particle System", ShowSeconds, &*m_blowholePoint);
    ResourceManager::SpawnEffect("Prefab/FX/Rainbow", RainbowSeconds, nullptr);
    m_animation->Play(State::Event2, true);
}

// Polls the count in UserData and redraws the bubbles only when it differs from the one shown
// last. This goes on during a pause, in which the animation stands still.
void Blowhole::OnUpdate(float dt) {
    if (m_isPlayed && !m_pause) m_animation->Process(dt);
    if (UserData::CurrentBlowHoleInteractionRewardCount != m_currentBlowHoleInteractionRewardCount)
        ShowCharges(UserData::CurrentBlowHoleInteractionRewardCount);
    for (size_t i = 0; i < m_particles.size(); ++i)
        if (m_particles[i]->IsActive()) m_makingWay[i].Update(*m_particles[i], dt);
}

bool Blowhole::SetProp(const DSWhale_Prop& prop, const std::function<void(const ActiveProp&)>& callback) {
    // The lambda holds prop and callback by reference, so it may only run before SetProp returns.
    return m_propAgent && m_propAgent->SetProp(prop, [&](const ActiveProp& placed) {
        const auto& record = static_cast<const PropData&>(*placed.m_data);
        // The record kept is a copy, filed under the key of the prop's table row, by which
        // RestoreProps finds the row again.
        UserData::UserWhaleDeco->m_datas.Add(prop.Key(), std::make_shared<PropData>(record));
        if (callback) callback(placed);
    });
}

// A kind that the tables no longer know isn't shown, but its records stay.
void Blowhole::RestoreProps() {
    if (!m_propAgent || !UserData::IsInit()) return;
    for (const auto& [kind, props] : UserData::UserWhaleDeco->m_datas)
        if (const DSWhale_Prop* row = TableDataManager::GetData<DSWhale_Prop>(kind))
            for (const auto& prop : props) m_propAgent->SetProp(*row, prop);
}

void Blowhole::ShowCharges(int32_t count) {
    m_currentBlowHoleInteractionRewardCount = count;
    // With five bubbles and a count of 2, those at 0 and 1 show and the other three hide. A count
    // above the number of bubbles shows them all, a count of 0 none.
    for (size_t i = 0; i < m_particles.size(); ++i) {
        SceneObject& bubble = *m_particles[i];
        const bool isThere = static_cast<int32_t>(i) < count;
        // Only a bubble that was showing pops. The effect is spawned at its position, not under
        // it, since the bubble is switched off right after.
        if (bubble.IsActiveSelf() && !isThere)
            ResourceManager::SpawnEffect("Prefab/FX/Pop", bubble.Position(), 2, nullptr);
        bubble.SetActive(isThere);
    }
}
