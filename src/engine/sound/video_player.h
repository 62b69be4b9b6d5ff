#pragma once

#include <functional>
#include <memory>

#include "engine/component.h"
#include "engine/reflect.h"
#include "engine/resources.h"
#include "engine/sound/film.h"

class FilmReader;
class SoundSource;
class Texture;

// Shows a film on a texture, which a RawImage or a material can take. Its sound comes from a SoundSource on the same
// object. The film follows what is heard, and the game's clock where nothing is.
class VideoPlayer : public Component {
public:
    VideoPlayer();
    ~VideoPlayer() override;

    const Film* ItsFilm() const { return m_film; }
    void SetFilm(const Film* film);
    double Length() const { return m_film ? m_film->Length() : 0; }
    bool IsLooping() const { return m_loop; }
    void SetLooping(bool loop) { m_loop = loop; }

    // Gets the first picture ready within the next frames; playing without it does the same first.
    void Prepare();
    bool IsPrepared() const { return m_reader != nullptr; }
    // The film's picture; null until it is prepared. It stays the same texture while the film does.
    const std::shared_ptr<Texture>& Picture() const { return m_picture; }

    void Play();
    void Pause();
    void Stop();  // and back to the start
    bool IsPlaying() const { return m_isPlaying; }
    double PlayTime() const { return m_time; }
    void SetPlayTime(double seconds);

    void SetPrepared(std::function<void()> prepared) { m_prepared = std::move(prepared); }
    // At the end of the film, and of each round of a looping one.
    void SetEnded(std::function<void()> ended) { m_ended = std::move(ended); }

    void OnEnable() override;
    void OnDisable() override { Pause(); }
    void OnFrame() override;

    FIELDS(m_film, m_loop, m_playOnEnable)

private:
    void Open();
    void Show();
    void PlaySound();
    void Advance();

    const Film* m_film = nullptr;
    bool m_loop = false;
    bool m_playOnEnable = false;

    std::unique_ptr<FilmReader> m_reader;
    std::shared_ptr<Texture> m_picture;
    Ref<SoundSource> m_sound;
    bool m_isWanted = false;  // to be prepared
    bool m_isPlaying = false;
    double m_time = 0;
    std::function<void()> m_prepared, m_ended;
};
