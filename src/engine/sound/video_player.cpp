/*
 * Runs a film in step with its sound. Prepare only marks the film as wanted; the next OnFrame
 * opens the reader and makes the texture, and while the film plays, later frames move the time and
 * show the picture for it.
 */
#include "engine/sound/video_player.h"

#include "engine/log.h"
#include "engine/picture/texture.h"
#include "engine/scene_object.h"
#include "engine/sound/media.h"
#include "engine/sound/sound_clip.h"
#include "engine/sound/sound_source.h"
#include "engine/time.h"

REGISTER_COMPONENT(VideoPlayer);

VideoPlayer::VideoPlayer() = default;
VideoPlayer::~VideoPlayer() = default;

void VideoPlayer::SetFilm(const Film* film) {
    if (film == m_film) return;
    // Stop comes first, since it still needs the old film's length and reader.
    Stop();
    m_film = film;
    m_reader = nullptr;
    m_picture = nullptr;
    m_isWanted = false;
}

void VideoPlayer::Prepare() { m_isWanted = m_film && !m_reader; }

void VideoPlayer::Play() {
    if (!m_film || m_isPlaying) return;
    Prepare();
    m_isPlaying = true;
    if (m_reader) PlaySound();
}

void VideoPlayer::Pause() {
    m_isPlaying = false;
    if (m_sound) m_sound->Pause();
}

void VideoPlayer::Stop() {
    Pause();
    SetPlayTime(0);
}

void VideoPlayer::SetPlayTime(double seconds) {
    m_time = std::clamp(seconds, 0.0, Length());
    // Until the film is open only the time is kept; Open shows the picture for it.
    if (!m_reader) return;
    // When the new time lies past the sound's end, PlaySound returns early, and without this pause
    // the old sound would run on.
    if (m_sound) m_sound->Pause();
    if (m_isPlaying) PlaySound();
    Show();
}

void VideoPlayer::OnEnable() {
    if (m_playOnEnable) Play();
}

void VideoPlayer::Open() {
    m_isWanted = false;
    m_reader = m_film->Read();
    if (!m_reader) {
        m_isPlaying = false;
        Log::Error("the film {} can't be read", m_film->Name());
        return;
    }
    m_picture = std::make_shared<Texture>(m_film->Size(), Texture::Format::Colour);
    Show();
    if (m_isPlaying) PlaySound();
    // Calls a copy, so the callback may set another one while it runs.
    if (const auto prepared = m_prepared) prepared();
}

void VideoPlayer::PlaySound() {
    if (!m_film->Sound() || m_time >= m_film->Sound()->Length()) return;
    if (!m_sound) m_sound = Owner()->GetOrAdd<SoundSource>();
    m_sound->SetClip(m_film->Sound());
    m_sound->SetPlayTime(m_time);
    m_sound->Play();
}

void VideoPlayer::Show() {
    if (m_reader->GoTo(m_time)) m_picture->Update({0, 0}, m_picture->Size(), m_reader->Picture());
}

// A loudspeaker asks for more than a frame's sound at once: between two pieces the film runs on by itself.
void VideoPlayer::Advance() {
    constexpr double LongestPiece = 0.1;
    m_time += Time::UnscaledDelta();
    if (!m_sound || !m_sound->IsPlaying()) return;
    const double heard = m_sound->PlayTime();
    // With 2.0 heard, a time of 1.9 becomes 2.0, 2.05 stays and 2.3 becomes 2.1.
    m_time = std::clamp(m_time, heard, heard + LongestPiece);
}

void VideoPlayer::OnFrame() {
    if (m_isWanted) return Open();
    if (!m_isPlaying) return;
    Advance();
    if (m_time < Length()) return Show();

    // A looping film is still marked as playing, so SetPlayTime starts its sound again too.
    if (m_loop) {
        SetPlayTime(0);
    } else {
        Pause();
        m_time = Length();
    }
    if (const auto ended = m_ended) ended();
}
