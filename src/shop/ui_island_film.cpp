/*
 * Plays a film while a ring fills with the time passed, and reports when the ring is full and when
 * the showing is closed.
 */
#include "shop/ui_island_film.h"

#include "engine/sound/video_player.h"
#include "engine/time.h"

REGISTER_COMPONENT(UIIslandFilm);

void UIIslandFilm::OnCreate() {
    OutsideScreen::OnCreate();
    AddClickListener<&UIIslandFilm::Close>("Btn_CloseFilm");
    m_film = GetInChildren<VideoPlayer>();
    m_film->SetPrepared([this] { m_rawImageList["Film"]->SetTexture(m_film->Picture().get()); });
}

void UIIslandFilm::OnFrame() {
    OutsideScreen::OnFrame();
    // Read before the time is added, so just one frame reports: going from 5.99 to 6.01 of 6
    // seconds passes the return below, and later frames don't.
    const bool wasWatched = m_time >= m_seconds;
    m_time += Time::Delta();
    GetImage("Ring")->SetFillAmount(std::min(m_time / m_seconds, 1.0f));
    if (wasWatched || m_time < m_seconds) return;
    GetButton("Btn_CloseFilm")->SetShines(true);
    if (m_onWatched) m_onWatched();
}

void UIIslandFilm::Close() {
    Owner()->Destroy();
    if (const auto closed = std::exchange(m_onClosed, nullptr)) closed();
}
