/*
 * Gathers callbacks from the arguments it is shown or refreshed with, and runs them in order when
 * the player closes it.
 */
#include "hud/ui_camera.h"

#include "ui/screen_samples.h"

REGISTER_SCREEN(UICamera);

void UICamera::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UICamera::OnClose>("Btn_Close");
}

void UICamera::OnRefresh(ArgumentPtr argument) {
    UIBase::OnRefresh(argument);
    if (const auto opened = std::dynamic_pointer_cast<UIArgument>(argument)) AddCallback(opened->m_callback);
}

void UICamera::OnShow() {
    UIBase::OnShow();
    if (const auto opened = GetArgument<UIArgument>()) AddCallback(opened->m_callback);
}

bool UICamera::AndroidFunc_GoBack() {
    OnClose();
    return true;
}

void UICamera::AddCallback(std::function<void()> callback) {
    if (callback) m_callback.push_back(std::move(callback));
}

void UICamera::OnClose() {
    Hide();
    // The list is emptied before the calls, so a callback that adds another one adds it for the
    // next closing and doesn't change the list being walked.
    for (const auto& callback : std::exchange(m_callback, {})) callback();
}
