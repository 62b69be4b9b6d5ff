#include "ui/ui_highlight.h"

#include "engine/interface/interface.h"
#include "engine/interface/rect.h"
#include "engine/picture/camera.h"
#include "engine/picture/device.h"
#include "engine/time.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIHighlight);

void UIHighlight::OnCreate() {
    UIBase::OnCreate();
    m_focus = Ref(Owner()->Find("Focus"))->Get<Rect>();
    m_touchHandle = Owner()->Find("Touch");
}

void UIHighlight::Place(const UIArgument& argument) {
    m_target = argument.m_target;
    m_mode = argument.m_mode;
    m_size = argument.m_size;
    m_touchHandle->SetActive(false);
    m_focus->SetSize(glm::vec2(0));
    const Rect* rect = m_target ? m_target->Get<Rect>() : nullptr;
    m_offset = rect ? glm::vec3(-m_size * (rect->Pivot() - 0.5f), 0) : glm::vec3(0);
    PutFrame();
    CancelCall("Hide");
    CancelCall("ScreenUnlock");
}

void UIHighlight::TakeTargetRect() {
    const Rect* rect = m_target ? m_target->Get<Rect>() : nullptr;
    if (!rect) return;
    m_size = rect->Size();
    m_offset = glm::vec3(-m_size * (rect->Pivot() - 0.5f), 0);
}

void UIHighlight::PutFrame() {
    glm::vec3 at(0);
    if (m_target) at = m_target->Position();
    if (m_target && m_mode == ScreenMode::World && Camera::Main()) at = Camera::Main()->WorldToScreen(at);
    SceneObject* focus = m_focus->Owner();
    focus->SetPosition({at.x, at.y, 0});
    focus->SetLocalPosition(focus->LocalPosition() + m_offset);
    TurnHand();
}

void UIHighlight::TurnHand() {
    constexpr glm::vec2 Reach{115, 130};  // of the hand: to the right of the frame's middle, and below the frame
    const glm::vec2 low = Interface::ToLocal(*m_focus->Owner(), glm::vec2(0));
    const glm::vec2 high = Interface::ToLocal(*m_focus->Owner(), Device::Size());
    const bool isLow = -low.y < m_size.y / 2 + Reach.y && high.y > -low.y;
    m_touchHandle->SetLocalScale({high.x < Reach.x ? -1 : 1, isLow ? -1 : 1, 1});
}

void UIHighlight::LockFor(float duration) {
    if (duration > 0) {
        CallLater("Hide", duration, [this] { Hide(); });
        return;
    }
    SetActive("Lock", true);
    CallLater("ScreenUnlock", 1.5f, [this] { ScreenUnlock(); });
}

void UIHighlight::OnShow() {
    UIBase::OnShow();
    const auto argument = GetArgument<UIArgument>();
    if (!argument) return;
    Place(*argument);
    if (argument->m_useTargetRectSize) TakeTargetRect();
    if (argument->m_duration > 0) ScreenUnlock();
    LockFor(argument->m_duration);
}

void UIHighlight::OnRefresh() {
    const auto argument = GetArgument<UIArgument>();
    if (!argument) return;
    Place(*argument);
    TakeTargetRect();
    if (argument->m_duration > 0) ScreenUnlock();
    LockFor(argument->m_duration);
}

void UIHighlight::OnRefresh(ArgumentPtr newArgument) {
    UIBase::OnRefresh(std::move(newArgument));
    const auto argument = GetArgument<UIArgument>();
    if (!argument) return;
    Place(*argument);
    if (argument->m_duration > 0) SetActive("Lock", false);
    LockFor(argument->m_duration);
}

void UIHighlight::ScreenUnlock() {
    const auto argument = GetArgument<UIArgument>();
    SetActive("Lock", false);
    m_touchHandle->SetActive(argument && argument->m_useTouchHandle);
}

void UIHighlight::OnFrame() {
    if (!m_target) return m_focus->SetSize(glm::vec2(0));
    Interface::Refresh();  // where the target stands now, not a frame ago
    if (const auto argument = GetArgument<UIArgument>(); argument && argument->m_useTargetRectSize) TakeTargetRect();
    PutFrame();
    m_focus->SetSize(glm::mix(m_focus->Size(), m_size, std::min(1.0f, 4 * Time::Delta())));
}

bool UIHighlight::AndroidFunc_GoBack() {
    UIManager::Instance().AskToQuit();
    return true;
}
