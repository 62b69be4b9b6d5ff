/*
 * Runs the tick of a character in a fixed order: visibility, making way, reach, AI and animation.
 * Reach needs the results of the two steps before it, and the animation comes last so that it sees
 * what the AI has just begun.
 */
#include "actors/character_base_model.h"

#include "actors/character_anim.h"
#include "actors/character_manager.h"
#include "core/camera_manager.h"
#include "core/layers.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(CharacterBaseModel);

void CharacterBaseModel::OnCreate() {
    TouchableObject::OnCreate();
    m_animation = GetInChildren<CharacterAnim>(true);
    Owner()->SetLayerOfTree(Layers::Inhabitants);
}

void CharacterBaseModel::Process(float dt) {
    if (!CharacterManager::IsInstaniated()) return;
    ShowOrHide();
    m_makingWay.Update(*Owner(), dt, IgnoreShowFlag);
    SetInReach(m_isVisible && !m_makingWay.IsAside());
    if (m_ai) m_ai->Process(dt);
    // While something waits to begin, the animation stands still for this tick. Otherwise an ended
    // clip could give way to Idle for a moment between two things.
    if (!m_ai || !m_ai->IsAboutToBegin()) m_animation->Process(dt);
}

void CharacterBaseModel::ShowOrHide() {
    const bool isVisible = CharacterManager::Instance().IsShow || IgnoreShowFlag || IsLookedAt();
    // The figure is switched only on a change, since enabling it starts its clip over.
    if (std::exchange(m_isVisible, isVisible) != isVisible) m_animation->Owner()->SetActive(isVisible);
}

bool CharacterBaseModel::IsLookedAt() const {
    if (!CameraManager::IsInstaniated()) return false;
    const GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    // The camera may be focusing either the figure or the character itself, and both count.
    return camera.IsFocusingObject(m_animation->Owner()->Id()) || camera.IsFocusingObject(Owner()->Id());
}

void CharacterBaseModel::SampleAnimation(const std::string& clip, float time) {
    for (const Ref<ClipPlayer>& part : m_animation->m_clipAnimators) part->Sample(clip, time);
}

Routine CharacterBaseModel::Show() {
    co_await NextFixedStep();
    m_animation->Owner()->SetActive(true);
}
