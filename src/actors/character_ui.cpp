/*
 * Runs the production of one resident or child and shows the heart it yields. Each tick OnUpdate
 * fades the widget and hands the record to Produce, which counts the cycle down, shows a heart
 * once it is over and collects it when the waiting time has run out. ShowHeart settles m_gain and
 * Collect uses it up, whether a tap or the clock asks. The pointer that is set tells whose record
 * it is, so each Init clears the other.
 */
#include "actors/character_ui.h"

#include "actors/character_affection_manager.h"
#include "actors/character_logic.h"
#include "actors/heart.h"
#include "bubbles/floating_ui.h"
#include "bubbles/gain_value_ui.h"
#include "common/tables/game_setting.h"
#include "core/island.h"
#include "engine/scene_object.h"
#include "player/character_data.h"
#include "player/child_container.h"

REGISTER_COMPONENT(CharacterUI);

CharacterUI* CharacterUI::Create() {
    auto* widget = Take<CharacterUI>("UI/Common/CharacterUI", SceneCanvas());
    if (!widget) return nullptr;
    widget->Owner()->SetActive(true);  // nobody else gets it
    if (Island* island = Island::Instance()) island->Refresh();
    return widget;
}

void CharacterUI::OnCreate() {
    WorldWidget::OnCreate();
    m_harvested = Owner()->Find("Harvested");
    m_heart = m_harvested->Get<Heart>();
    m_harvested->SetActive(false);
    AddClickListener<&CharacterUI::OnTap>("Harvested");
}

void CharacterUI::Init(SceneObject* target, CharacterData* data) {
    m_characterData = data;
    m_childData = nullptr;
    m_uiElement->SetTarget(target);
}

void CharacterUI::Init(SceneObject* target, ChildData* data) {
    m_childData = data;
    m_characterData = nullptr;
    m_uiElement->SetTarget(target);
}

// What they bring shows in a wave.
void CharacterUI::OnTap() {
    // A heart 300 units from the tapped one shows its gain after 300 / 600 = 0.5 seconds, one at
    // distance 0 without delay.
    constexpr float WaveSpeed = 600;  // units of the canvas in a second
    for (const Heart* each : m_heart->Crowd())
        if (auto* somebody = each->Owner()->GetInParents<CharacterUI>())
            somebody->TakeHeart(glm::distance(each->Place(), m_heart->Place()) / WaveSpeed);
}

void CharacterUI::TakeHeart(float secondsToGain) {
    const bool isCollected = m_characterData ? Collect(*m_characterData, secondsToGain)
                                             : m_childData && Collect(*m_childData, secondsToGain);
    if (!isCollected) return;
    m_harvested->SetActive(false);
    // Only residents gain affection, and only by a tap: Produce calls Collect directly and doesn't
    // come through here.
    if (m_characterData)
        CharacterAffectionManager::Instance().Doing(CharacterAffectionManager::Gain_Heart, *m_characterData);
}

void CharacterUI::OnUpdate(float dt) {
    if (!Owner()->IsActive()) return;
    MakeWay(dt);
    if (m_characterData) Produce(*m_characterData, dt);
    if (m_childData) Produce(*m_childData, dt);
}

void CharacterUI::MakeWay(float dt) {
    constexpr float FadeSeconds = 0.25f;
    const float wanted = m_floatingUI ? 0 : 1, now = m_canvas->Opacity();
    if (now == wanted) return;
    // With dt = 0.05 the opacity moves by at most 0.05 / 0.25 = 0.2, so a full fade takes about
    // five ticks. The clamp keeps the last step from overshooting.
    m_canvas->SetOpacity(now + std::clamp(wanted - now, -dt / FadeSeconds, dt / FadeSeconds));
    m_canvas->SetStopsTouch(wanted > 0);  // it would lie before the one whose heart it is
    m_heart->SetEnabled(wanted > 0);
}

template<class Who> void CharacterUI::Produce(Who& who, float dt) {
    if (who.m_productionCycle > 0) {
        who.m_productionCycle -= dt;
        if (m_harvested->IsActiveSelf()) m_harvested->SetActive(false);
        return;
    }
    if (who.m_productionAutoAcquire <= 0)
        Collect(who);
    else
        who.m_productionAutoAcquire -= dt;
    // A heart just collected by the clock is still active, so no new one is made over it; the
    // branch above hides it once the cycle runs again.
    if (!m_harvested->IsActiveSelf()) ShowHeart(who);
}

template<class Who> void CharacterUI::ShowHeart(const Who& who) {
    m_info = {};
    m_gain = 0;
    // On a refusal the heart stays hidden, and Produce asks again in the next tick.
    if (!CharacterLogic::OnHarvested(who, m_gain, m_info)) return;
    SetIcon("Icon",
            m_info.m_2x ? "UI/Common/Resources/UI_Common_icon_heart2" : "UI/Common/Resources/UI_Common_icon_heart");
    m_harvested->SetActive(true);
}

template<class Who> bool CharacterUI::Collect(Who& who, float secondsToGain) {
    if (!CharacterLogic::OnHarvestedGain(who, m_gain)) return false;
    // The gain is copied into the callback, because m_gain is cleared below and may belong to the
    // next heart by the time the label shows.
    if (m_gain > 0) CallLater("ShowGain", secondsToGain, [this, gain = m_gain] { ShowGain(gain); });
    m_gain = 0;
    return true;
}

void CharacterUI::ShowGain(const BigInt& gain) const {
    GainValueUI* label = Owner()->IsActive() ? GainValueUI::Get() : nullptr;
    if (!label) return;
    label->Active(m_uiElement->Target());
    label->Init(GameSetting::Int("CharacterProductItemID"), gain);
}
