/*
 * Holds a running routine and a callback from the argument of the latest showing until a tap on
 * the skip button uses them up.
 */
#include "ui/ui_coroutine_skip.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UICoroutineSkip);

void UICoroutineSkip::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UICoroutineSkip::OnSkip>("Btn_Skip");
}

void UICoroutineSkip::OnShow() {
    UIBase::OnShow();
    const auto scene = GetArgument<UIArgument>();
    SetActive("ScreenBlock", scene && scene->m_blockScreen);
    m_coroutine = scene ? scene->m_coroutine : RoutineHandle();
    m_finished = scene ? scene->m_finished : nullptr;
}

void UICoroutineSkip::OnSkip() {
    Hide();
    // Emptied before use, so that a second tap can't run the callback again.
    std::exchange(m_coroutine, {}).Stop();
    if (const auto finished = std::exchange(m_finished, nullptr)) finished();
}
