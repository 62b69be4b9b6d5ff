/*
 * Waits out the film's length when there is one, and otherwise goes straight on; either way the
 * routine ends by opening the title.
 */
#include "scenes/ui_splash.h"

#include "core/scene_controller.h"
#include "engine/sound/video_player.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UISplash);

void UISplash::OnShow() {
    FilmScreen::OnShow();
    StartRoutine(Play());
}

Routine UISplash::Play() {
    if (HasFilm()) {
        co_await StartFilm();
        co_await Seconds(static_cast<float>(m_videoPlayer->Length()));
    }
    SceneController::Title(true, {}, [] { SceneController::AppFirst = true; });
}
