/*
 * Closes itself m_delay seconds after it has opened, or sooner at a new touch or the back key;
 * both ways end in HideAndTell.
 */
#include "ui/ui_dimmed_notification.h"

#include "engine/input.h"
#include "engine/time.h"
#include "ui/game_notification_manager.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UIDimmedNotification);

UIBase::ArgumentPtr UIDimmedNotification::Sample() { return std::make_shared<DimmedNotificationArgument>(); }

void UIDimmedNotification::OnShowFinished() {
    CallLater("Hide", m_delay, [this] { Hide(); });
}

void UIDimmedNotification::OnLateFrame() {
    constexpr double LeastSeconds = 1;
    const bool goesOn = Input::BackPressed() || std::ranges::any_of(Input::Touches(), [](const Input::Touch& touch) {
                            return touch.phase == Input::Touch::Phase::Began;
                        });
    if (!goesOn || IsClosing()) return;
    // It stays for a second at least: a touch 0.4 seconds after it was shown hides it 0.6 seconds
    // later.
    CallLater("Hide", float(std::max(LeastSeconds - (Time::Running() - ShownSince()), 0.0)), [this] { Hide(); });
}

void UIDimmedNotification::Hide() { HideAndTell(); }
