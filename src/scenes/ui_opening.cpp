/*
 * Plays the opening film, in which a clip and a video run side by side; SetRunning starts and
 * halts the two together. The clip alone decides when it is over, and then the screen hides under
 * a fade. A skip halts the film and asks first.
 */
#include "scenes/ui_opening.h"

#include "core/sound_manager.h"
#include "data/localization.h"
#include "engine/clip_player.h"
#include "engine/sound/video_player.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"
#include "ui/ui_message_popup.h"

REGISTER_SCREEN(UIOpening);

namespace {
constexpr const char* ClipName = "Opening";
constexpr float FadeSeconds = 0.25f;
}  // namespace

void UIOpening::OnCreate() {
    FilmScreen::OnCreate();
    m_animation = GetInChildren<ClipPlayer>();
    AddClickListener<&UIOpening::OnSkip>("Btn_Skip");
}

void UIOpening::OnShow() {
    FilmScreen::OnShow();
    m_isRunning = true;
    StartRoutine(Play());
}

Routine UIOpening::Play() {
    // Hide sets it back to 1, so the way out has to lead through there.
    SoundManager::Instance().SetMAINVolume(m_mainVolume);
    co_await StartFilm();
    m_animation->Play(ClipName);
    SetRunning(m_isRunning);  // it may have been asked to stop before it could begin
    co_await EndOfFrame{};
    co_await Until([this] { return IsOver(); });
    UIManager::Instance().FadeOn(FadeSeconds, WhileThere(this, &UIOpening::Hide));
}

bool UIOpening::IsOver() const {
    const auto* clip = m_animation->Find(ClipName);
    // A missing clip counts as over, so the screen closes instead of waiting for ever.
    return !clip || clip->NormalisedTime() >= 1;
}

void UIOpening::Hide() {
    if (!IsShow() || IsClosing()) return;  // it has ended below the question
    FilmScreen::Hide();
    SoundManager::Instance().SetMAINVolume(1);
    UIManager::Instance().FadeOff(FadeSeconds);
}

void UIOpening::OnSkip() {
    if (IsOver()) return;  // the question would outlast the film
    constexpr int32_t SkipText = 42, SkipFilmText = 43;
    SetRunning(false);
    const auto leave = WhileThere(this, &UIOpening::Hide);
    const auto goOn = WhileThere(this, [this] { SetRunning(true); });
    UIMessagePopup::Ask(
        {.m_titleText = Text(SkipText), .m_messageText = Text(SkipFilmText), .m_positive = leave, .m_negative = goOn});
}

void UIOpening::SetRunning(bool running) {
    m_isRunning = running;
    // Speed 0 holds the clip where it is, so the film can't end while the question is open.
    if (auto* clip = m_animation->Find(ClipName)) clip->speed = running ? 1.0f : 0.0f;
    if (running)
        m_videoPlayer->Play();
    else
        m_videoPlayer->Pause();
}
