/*
 * Fades m_screen out after two seconds without a touch and back in at the next one. OnShow takes
 * the callback from the argument and resets count and opacity, OnLateFrame counts and starts the
 * fades, and Hide ends with the callback.
 */
#include "sea/ui_landscape_rest_mode.h"

#include "engine/input.h"
#include "engine/interface/opacity_group.h"
#include "engine/time.h"
#include "engine/tween.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UILandscapeRestMode);

void UILandscapeRestMode::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UILandscapeRestMode::Hide>("Btn_Close");
}

void UILandscapeRestMode::OnShow() {
    UIBase::OnShow();
    const auto opened = GetArgument<UIArgument>();
    m_callback = opened ? opened->m_callback : nullptr;
    m_duration = 0;
    Tweens::Kill(m_screen.Get());
    m_screen->SetOpacity(1);
}

void UILandscapeRestMode::OnLateFrame() {
    constexpr float RestSeconds = 2, FadeSeconds = 1;
    const auto fade = [this](float to) {
        Tweens::Kill(m_screen.Get());
        Tweens::To<&OpacityGroup::Opacity, &OpacityGroup::SetOpacity>(m_screen.Get(), to, FadeSeconds);
    };
    m_duration += Time::Delta();
    // Once a fade has brought the opacity below 1, this no longer holds, so a running fade isn't
    // started anew each frame.
    if (m_duration >= RestSeconds && m_screen->Opacity() >= 1) fade(0);
    if (Input::Touches().empty()) return;
    m_duration = 0;
    if (m_screen->Opacity() <= 0) fade(1);
}

void UILandscapeRestMode::Hide() {
    if (!IsShow() || IsClosing()) return;
    UIBase::Hide();
    // Emptied before the call, so the same callback can't run twice.
    if (const auto callback = std::exchange(m_callback, {})) callback();
}
