/*
 * Hides the screen at a tap and then runs the caller's callback, if one was given.
 */
#include "ui/ui_touchable_screen.h"

#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UITouchableScreen);

void UITouchableScreen::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UITouchableScreen::OnTouch>("Btn_Touch");
}

void UITouchableScreen::OnShow() {
    UIBase::OnShow();
    UIManager::Instance().SetScreenLock(2);
}

void UITouchableScreen::OnTouch() {
    // Taken before Hide, so that the callback runs with the screen already down.
    const auto argument = GetArgument<UIArgument>();
    Hide();
    if (argument && argument->m_callback) argument->m_callback();
}

bool UITouchableScreen::AndroidFunc_GoBack() {
    UIManager::Instance().AskToQuit();
    return true;
}
