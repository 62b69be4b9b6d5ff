#include "facilities/ui_statue_controller.h"

#include "engine/scene_object.h"
#include "facilities/statue.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UIStatueController);

void UIStatueController::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIStatueController::Hide>("Btn_Close");
}

void UIStatueController::OnShow() {
    UIBase::OnShow();
    const auto argument = GetArgument<UIArgument>();
    m_statue = argument ? argument->m_statue : nullptr;
    SetActive("Hint", true);
    m_moveGesture.emplace();
    m_moveGesture->SetThreshold(0.01f);
    m_moveGesture->SetMostFingers(1);
    m_moveGesture->OnChange = [this](Gesture& pan) {
        if (pan.Now() == Gesture::State::Executing) Move(pan.Delta());
    };
}

void UIStatueController::Move(const glm::vec2& delta) {
    if (!m_statue || delta == glm::vec2(0)) return;
    SetActive("Hint", false);
    m_statue->MoveAlong(-glm::normalize(glm::vec3(delta.x, 0, delta.y)));
}

void UIStatueController::Hide() {
    UIBase::Hide();
    m_moveGesture.reset();
    const auto argument = GetArgument<UIArgument>();
    if (argument && argument->m_callback) std::exchange(argument->m_callback, {})();
}
