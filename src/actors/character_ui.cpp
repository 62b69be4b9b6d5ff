#include "actors/character_ui.h"

REGISTER_COMPONENT(CharacterUI);

CharacterUI* CharacterUI::Create() {
    SceneObject* canvas = SceneCanvas();
    SceneObject* widget = canvas ? Take("UI/Common/CharacterUI", canvas) : nullptr;
    if (!widget) return nullptr;
    widget->SetActive(true);  // nobody else gets it
    return widget->Get<CharacterUI>();
}

void CharacterUI::Init(SceneObject* target, CharacterData* data) {
    m_characterData = data;
    m_uiElement->SetTarget(target);
}

void CharacterUI::Init(SceneObject* target, ChildData* data) {
    m_childData = data;
    m_uiElement->SetTarget(target);
}
