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
    if (const bool isVisible = IsToBeSeen(); isVisible != m_isVisible) {
        m_isVisible = isVisible;
        m_animation->Owner()->SetActive(isVisible);
        Owner()->SetLayer(isVisible ? Layers::Inhabitants : Layers::Unseen);
    }
    if (m_ai) m_ai->Process(dt);
    if (!m_ai || !m_ai->IsAboutToBegin()) m_animation->Process(dt);
}

bool CharacterBaseModel::IsToBeSeen() const {
    const bool isShown = CharacterManager::Instance().IsShow;
    if (IgnoreShowFlag || !CameraManager::IsInstaniated()) return isShown || IgnoreShowFlag;
    const GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    const SceneObject* figure = m_animation->Owner();
    if (camera.IsFocusingObject(figure->Id()) || camera.IsFocusingObject(Owner()->Id())) return true;
    return isShown && !camera.IsBeforeTarget(figure->Position(), !m_isVisible);
}

void CharacterBaseModel::SampleAnimation(const std::string& clip, float time) {
    for (const Ref<ClipPlayer>& part : m_animation->m_clipAnimators) part->Sample(clip, time);
}

Routine CharacterBaseModel::Show() {
    co_await NextFixedStep();
    m_animation->Owner()->SetActive(true);
}
