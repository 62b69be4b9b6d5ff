/*
 * Readies the video below the screen and plays it from the start. StartFilm uses m_videoPlayer
 * untested, so ask HasFilm first.
 */
#include "scenes/film_screen.h"

#include "engine/sound/video_player.h"

void FilmScreen::OnCreate() {
    UIBase::OnCreate();
    m_videoPlayer = GetInChildren<VideoPlayer>();
}

bool FilmScreen::HasFilm() const { return m_videoPlayer && m_videoPlayer->ItsFilm(); }

Routine FilmScreen::StartFilm() {
    m_videoPlayer->Prepare();
    while (!m_videoPlayer->IsPrepared()) co_await EndOfFrame{};
    // Shown only once the film is prepared, so no empty picture appears meanwhile.
    if (RawImage* target = m_rawImageList["RenderTarget"]) {
        target->SetTexture(m_videoPlayer->Picture().get());
        target->Owner()->SetActive(true);
    }
    m_videoPlayer->SetPlayTime(0);  // it may have been shown before
    m_videoPlayer->Play();
}
