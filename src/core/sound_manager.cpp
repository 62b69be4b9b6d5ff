/*
 * Plays the theme and the music on one source each, made when first needed, and effects on one
 * source per clip name and runtime. Two volumes multiply: that of a group, which carries the
 * setting and the mute flag, and that of a source, which fades move. Starting music lowers the
 * theme, and its end or a stop raises it again. Fades are tweens tied to their source, so each
 * method that starts a new course first kills those of the old one. Pausing and losing the focus
 * remember where the theme stood, and ResetConfigAndPlay goes on from there.
 */
#include "core/sound_manager.h"

#include "common/tables/game_setting.h"
#include "common/tables/general_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/resource_manager.h"
#include "core/ui_sfx_list.h"
#include "engine/log.h"
#include "engine/preferences.h"
#include "engine/sound/sound.h"
#include "engine/sound/sound_clip.h"
#include "engine/sound/sound_source.h"
#include "engine/tween.h"

namespace {
constexpr float IntroOverlap = 0.5f;  // the theme's loop begins so long before its intro ends
constexpr float MusicChange = 0.5f;   // seconds in which music makes way for the next
// Keeps the divisions by a group's volume from dividing by zero.
constexpr float SmallestVolume = 1e-3f;
constexpr float Silence = 0.005f;

Tween Fade(SoundSource& source, float volume, float delay, float duration, std::function<void()> onEnd = {}) {
    return Tweens::To<&SoundSource::Volume, &SoundSource::SetVolume>(&source, volume, duration,
                                                                     {.delay = delay, .onEnd = std::move(onEnd)});
}

void PlayFromStart(SoundSource& source, const SoundClip* clip, bool loop) {
    // Stopped first, so that the same clip begins anew as well.
    source.Stop();
    source.SetClip(clip);
    source.SetLooping(loop);
    source.Play();
}

bool Exists(const SoundClip* clip) {
    if (!clip) Log::Error("there is no audio clip");
    return clip != nullptr;
}
}  // namespace

void SoundManager::OnCreate() {
    for (Kind* kind : {&m_main, &m_bgm, &m_sfx}) {
        kind->isMute = Preferences::GetBool(std::string("Mute") + kind->name);
        Sound::Group(kind->name).SetVolume(kind->Effective());
    }
    Sound::SetOutputListener(WhileThere(this, [this] {
        if (m_mainSource && !m_mainSource->IsPlaying()) ResetConfigAndPlay();
    }));
}

void SoundManager::Init() {
    m_isPaused = false;
    // This sets the groups; the mute flags stay as they are.
    for (Kind* music : {&m_main, &m_bgm}) SetVolume(*music, 1);  // the scene that was left may have lowered them
    // An earlier routine may still be waiting for its intro to end, and would start its loop over
    // the new theme.
    m_mainTheme.Stop();
    m_mainTheme = StartRoutine(PlayMainTheme());
}

Routine SoundManager::PlayMainTheme() {
    // The theme that was chosen on this device goes before the default one.
    const int32_t id =
        Preferences::Has("MainThemeID") ? Preferences::GetInt("MainThemeID") : GameSetting::Int("DefaultMainThemeID");
    const auto* theme = TableDataManager::GetData<DSMaintheme>(id);
    if (!theme) co_return;
    const auto* intro = ResourceManager::LoadAssetResource<SoundClip>(theme->Intro);
    const auto* loop = ResourceManager::LoadAssetResource<SoundClip>(theme->Loop);
    if (intro) {
        PlayMAIN(intro, false);
        co_await Until([this, intro] {
            // A paused source doesn't play either, so without this line the pause would count as
            // the end of the intro and start the loop.
            if (m_isPaused) return false;
            // An intro of 10 seconds hands over at 9.5. The first half has to come first: it is
            // true when there is no source, and so keeps the second from using it.
            return !IsPlayingMAIN(intro) || m_mainSource->PlayTime() >= intro->Length() - IntroOverlap;
        });
    }
    // Not through PlayMAIN, which would end the music and set the theme back to full volume.
    if (loop) PlayFromStart(MainSource(), loop, true);  // whatever has lowered the theme since
}

void SoundManager::SetMute(Kind& kind, bool mute) {
    kind.isMute = mute;
    Preferences::SetBool(std::string("Mute") + kind.name, mute);
    Sound::Group(kind.name).SetVolume(kind.Effective());
}

void SoundManager::SetVolume(Kind& kind, float volume) {
    kind.volume = std::clamp(volume, 0.0f, 1.0f);
    Sound::Group(kind.name).SetVolume(kind.Effective());
}

SoundSource* SoundManager::MakeSource(const Kind& kind) {
    auto* source = Owner()->Add<SoundSource>();
    source->SetGroup(kind.name);
    return source;
}

SoundSource& SoundManager::MainSource() {
    if (!m_mainSource) m_mainSource = MakeSource(m_main);
    return *m_mainSource;
}

SoundSource& SoundManager::BgmSource() {
    if (!m_bgmSource) m_bgmSource = MakeSource(m_bgm);
    return *m_bgmSource;
}

void SoundManager::PlayMAIN(const SoundClip* clip, bool loop) {
    if (!Exists(clip)) return;
    // Comes before SetVolume, since it also kills the theme's fades, which would go on changing
    // the volume.
    ForgetBGM();
    MainSource().SetVolume(1);
    // A clip that plays already is only brought back to full volume.
    if (!IsPlayingMAIN(clip)) PlayFromStart(MainSource(), clip, loop);
}

void SoundManager::PlayMAIN(std::string_view path, bool loop) {
    if (const auto* clip = ResourceManager::LoadAssetResource<SoundClip>(path)) PlayMAIN(clip, loop);
}

bool SoundManager::IsPlayingMAIN(const SoundClip* clip) const {
    return m_mainSource && m_mainSource->Clip() == clip && m_mainSource->IsPlaying();
}

// To an absolute volume, though never above the player's.
void SoundManager::FadeMAIN(float volume, float delay, float duration) {
    // The group multiplies by its own volume, so that is divided out here. With the group at 0.5,
    // a wish for 0.25 sets the source to 0.5, which sounds as 0.25; a wish for 1 would give 2 and
    // is cut to 1, which sounds as 0.5.
    if (m_mainSource)
        Fade(*m_mainSource, std::min(1.0f, volume / std::max(m_main.volume, SmallestVolume)), delay, duration);
}

void SoundManager::PlayBGM(const SoundClip* clip, Music music) {
    if (!Exists(clip)) return;
    m_wantedBGM = clip;
    SoundSource& source = BgmSource();
    Tweens::Kill(&source);
    // Also drops a return of the theme that still waits for the end of an earlier clip; it would
    // raise the theme in the middle of this one.
    Tweens::Kill(m_mainSource.Get());
    FadeMAIN(music.mainVolume, 0, music.fadeInDuration);

    // One source plays all music, so the old clip has to fade out before the new one can have it.
    // The delay is spent before the fade out.
    if (music.isFade && source.IsPlaying()) {
        BGMFadeOutIn(clip, music.loop, music.delay, music.fadeInDuration, MusicChange);
    } else if (music.isFade) {
        BGMFadeIn(clip, music.loop, music.delay, music.fadeInDuration);
    } else {
        source.SetVolume(1);
        PlayFromStart(source, clip, music.loop);
        // A clip that doesn't loop brings the theme back by itself: after 12 seconds for one of 12
        // seconds.
        if (!music.loop) FadeMAIN(1, static_cast<float>(clip->Length()), music.fadeInDuration);
    }
}

void SoundManager::PlayBGM(std::string_view path, Music music) {
    const auto* clip = ResourceManager::LoadAssetResource<SoundClip>(path);
    // Compared with the wanted clip, not the source's: while A fades out for B the source still
    // holds A, yet a second call for B must not begin the fade again. The wanted clip stays set
    // after the music has ended, hence the question whether anything plays.
    const bool isHeard = IsPlayingBGM() && clip == m_wantedBGM;
    if (clip && !isHeard) PlayBGM(clip, music);
}

void SoundManager::BGMFadeIn(const SoundClip* clip, bool loop, float delay, float fadeInDuration) {
    if (!Exists(clip)) return;
    SoundSource& source = BgmSource();
    Tweens::Kill(&source);
    source.SetVolume(0);
    // The clip runs from now on, in silence until the delay is over.
    PlayFromStart(source, clip, loop);
    Fade(source, 1, delay, fadeInDuration);
    if (!loop) FadeMAIN(1, static_cast<float>(clip->Length()) + delay, fadeInDuration);
}

void SoundManager::BGMFadeOut(float delay, float fadeOutDuration) {
    if (!IsPlayingBGM()) return;
    // Otherwise PlayBGM by path would take the same clip for playing during this fade, ignore the
    // call and let it go silent.
    m_wantedBGM = nullptr;
    Tweens::Kill(m_bgmSource.Get());
    Fade(*m_bgmSource, 0, delay, fadeOutDuration, [this] { m_bgmSource->Stop(); });
}

void SoundManager::BGMFadeOutIn(const SoundClip* clip, bool loop, float delay, float fadeInDuration,
                                float fadeOutDuration) {
    SoundSource& source = BgmSource();
    Tweens::Kill(&source);
    // The delay is used up here, so the fade in gets 0. The clip is changed only at the end, when
    // the old one can't be heard.
    Fade(source, 0, delay, fadeOutDuration,
         [this, clip, loop, fadeInDuration] { BGMFadeIn(clip, loop, 0, fadeInDuration); });
}

Routine SoundManager::BGMFade(float fromVol, float toVol, float delay, float duration) {
    if (delay > 0) co_await Seconds{delay};
    // Asked after the wait, in which the source may have been removed.
    if (!m_bgmSource) co_return;
    const float full = std::max(m_bgm.volume, SmallestVolume);  // which the group has
    Tweens::Kill(m_bgmSource.Get());
    // Whoever ends this fade may have begun other music, in silence: only its own end stops what plays.
    const auto endInSilence = [this] {
        // A small limit instead of exactly 0; a fade to an audible volume leaves the music
        // playing.
        if (m_bgmSource->Volume() < Silence) m_bgmSource->Stop();
    };
    // Both ends are given as they should sound, and divided by the group's volume as in FadeMAIN:
    // with the group at 0.8, 0.4 becomes 0.5.
    co_await Tweens::Value(std::min(1.0f, fromVol / full), std::min(1.0f, toVol / full), duration,
                           [this](float volume) { m_bgmSource->SetVolume(volume); },
                           {.ease = Ease::Linear, .of = m_bgmSource.Get(), .onEnd = endInSilence});
}

bool SoundManager::IsPlayingBGM(const SoundClip* clip) const { return IsPlayingBGM() && m_bgmSource->Clip() == clip; }

bool SoundManager::IsPlayingBGM() const { return m_bgmSource && m_bgmSource->IsPlaying(); }

void SoundManager::StopBGM(bool fade, float delay, float fadeOutDuration) {
    // Without music the theme is left alone, with any fade it is in.
    if (!IsPlayingBGM()) return;
    Tweens::Kill(m_mainSource.Get());
    // The theme rises over this time even when the music is cut off without a fade.
    FadeMAIN(1, 0, fadeOutDuration);
    if (fade) return BGMFadeOut(delay, fadeOutDuration);
    Tweens::Kill(m_bgmSource.Get());
    m_bgmSource->Stop();
}

void SoundManager::ForgetBGM() {
    // Removes the source itself, and with it what it plays; BgmSource makes a new one when music
    // is next wanted.
    if (m_bgmSource) Owner()->Remove(m_bgmSource.Get());
    Tweens::Kill(m_mainSource.Get());
}

void SoundManager::PauseBGM() {
    if (IsPlayingBGM()) m_bgmSource->Pause();
}

void SoundManager::ResumeBGM() {
    if (m_bgmSource && !m_bgmSource->IsPlaying()) m_bgmSource->Play();
}

void SoundManager::PlaySFX(const SoundClip* clip, float delay, float runtime, float pitch) {
    if (!Exists(clip)) return;
    // A clip "Coin" with a runtime of 1.5 has the key "Coin.1.5". A new key gives an empty
    // reference, which the next line fills in the map itself, as it does for a source that has
    // gone.
    Ref<SoundSource>& source = m_sfxSources[fmt::format("{}.{}", clip->Name(), runtime)];
    if (!source) source = MakeSource(m_sfx);
    const auto play = [source = source.Get(), clip, runtime, pitch] {
        source->SetPitch(pitch);
        PlayFromStart(*source, clip, runtime > 0);
        // The stop of an earlier start may still be due. With a runtime of 3, started at 0 and
        // again at 2, it would end the second sound at 3 instead of 5.
        source->CancelCall("Stop");
        if (runtime > 0) source->CallLater("Stop", runtime, [source] { source->Stop(); });
    };
    if (delay > 0)
        source->CallLater("Play", delay, play);
    else
        play();
}

void SoundManager::PlaySFX(std::string_view path, float delay, float runtime, float pitch) {
    if (const auto* clip = ResourceManager::LoadAssetResource<SoundClip>(path)) PlaySFX(clip, delay, runtime, pitch);
}

void SoundManager::StopAll() {
    // Has to come before the fade of the theme, which it would kill.
    ForgetBGM();
    FadeMAIN(1, 0, MusicChange);
    for (const auto& [key, source] : std::exchange(m_sfxSources, {}))
        if (source) Owner()->Remove(source.Get());
}

void SoundManager::PauseMusic() {
    // A second call would find the music already paused and note that there was none to resume.
    if (m_isPaused) return;
    m_isPaused = true;
    m_hadBGM = IsPlayingBGM();
    PauseBGM();
    if (!m_mainSource) return;
    m_mainRunningTime = m_mainSource->PlayTime();
    m_mainSource->Pause();
}

void SoundManager::ResumeMusic() {
    // The flag has to be cleared before ResetConfigAndPlay, which does nothing while it is set.
    // Without a pause before it, the call has no effect.
    if (!std::exchange(m_isPaused, false)) return;
    ResetConfigAndPlay();
    // Only music that the pause has interrupted: ResumeBGM by itself also starts a source that had
    // stopped before.
    if (m_hadBGM) ResumeBGM();
}

void SoundManager::ResetConfigAndPlay() {
    if (!m_mainSource || m_isPaused) return;
    m_mainSource->SetPlayTime(m_mainRunningTime);
    m_mainSource->Play();
}

void SoundManager::OnFocus(bool gained) {
    // During a pause the remembered time is that of PauseMusic and must stay, and the theme must
    // not start when the focus comes back.
    if (!m_mainSource || m_isPaused) return;
    if (!gained)
        m_mainRunningTime = m_mainSource->PlayTime();
    else if (!m_mainSource->IsPlaying())
        ResetConfigAndPlay();
}

const UISFXList& SoundManager::ButtonSFX() {
    // Lives on after the call, so that a reference can be returned even when the list can't be
    // loaded.
    static const UISFXList none;
    const auto* list = ResourceManager::LoadAssetResource<UISFXList>("App/UISFXList");
    return list ? *list : none;
}
