#pragma once

#include <map>
#include <string>
#include <string_view>

#include "core/mono_singleton.h"

class SoundClip;
class SoundSource;
struct UISFXList;

// Everything that is heard: the main theme (MAIN), which never ends; music of scenes and screens (BGM), which lowers
// the theme while it plays; and effects (SFX).
//
//     SoundManager::Instance().PlaySFX("Sound/Coin");
//     SoundManager::Instance().PlayBGM("Music/Aquarium/DeepBlue", {.loop = true, .mainVolume = 0});
//
// Volumes go from 0 to 1, times are seconds. A missing clip is logged and skipped.
class SoundManager : public MonoSingletonDontDestroy<SoundManager> {
public:
    // Starts the main theme from its intro: at every arrival at the title.
    void Init();

    bool MuteMAIN() const { return m_main.isMute; }
    bool MuteBGM() const { return m_bgm.isMute; }
    bool MuteSFX() const { return m_sfx.isMute; }
    // The device remembers these.
    void SetMuteMAIN(bool mute) { SetMute(m_main, mute); }
    void SetMuteBGM(bool mute) { SetMute(m_bgm, mute); }
    void SetMuteSFX(bool mute) { SetMute(m_sfx, mute); }
    // 0 while muted.
    float GetMAINVolume() const { return m_main.Effective(); }
    float GetBGMVolume() const { return m_bgm.Effective(); }
    float GetSFXVolume() const { return m_sfx.Effective(); }
    void SetMAINVolume(float volume) { SetVolume(m_main, volume); }
    void SetBGMVolume(float volume) { SetVolume(m_bgm, volume); }
    void SetSFXVolume(float volume) { SetVolume(m_sfx, volume); }

    // At its own volume: music ends. What plays already goes on.
    void PlayMAIN(const SoundClip* clip, bool loop);
    void PlayMAIN(std::string_view path, bool loop);
    bool IsPlayingMAIN(const SoundClip* clip) const;
    // What plays the theme, for those who ask for its clip and play time. None before the first theme.
    const SoundSource* MainTheme() const { return m_mainSource.Get(); }

    struct Music {
        bool loop = true;
        bool isFade = true;
        float delay = 0;
        float fadeInDuration = 0.5f;
        float mainVolume = 0;  // of the main theme meanwhile
    };
    void PlayBGM(const SoundClip* clip, Music music);
    void PlayBGM(std::string_view path, Music music);
    bool IsPlayingBGM(const SoundClip* clip) const;
    bool IsPlayingBGM() const;
    void StopBGM(bool fade = true, float delay = 0, float fadeOutDuration = 0.5f);
    void PauseBGM();
    void ResumeBGM();

    // Fades of the music by hand; PlayBGM and StopBGM also see to the theme. The first begins the clip from silence,
    // the second ends what plays, the third does both in turn.
    void BGMFadeIn(const SoundClip* clip, bool loop, float delay, float fadeInDuration);
    void BGMFadeOut(float delay, float fadeOutDuration);
    void BGMFadeOutIn(const SoundClip* clip, bool loop, float delay, float fadeInDuration, float fadeOutDuration);
    // Evenly from one volume to another; at 0 the music ends. For whoever has to wait for it.
    Routine BGMFade(float fromVol, float toVol, float delay, float duration);

    // With a runtime the clip loops for so many seconds. Clips of the same name and runtime share a source: the next
    // one starts it anew.
    // The pitch is how many times as high it sounds.
    void PlaySFX(const SoundClip* clip, float delay = 0, float runtime = 0, float pitch = 1);
    void PlaySFX(std::string_view path, float delay = 0, float runtime = 0, float pitch = 1);

    // Music and effects; the main theme plays on.
    void StopAll();
    // After another program has had the loudspeaker: the theme goes on where the game lost the focus.
    void ResetConfigAndPlay();
    // While something within the game has it, such as an advertisement: theme and music go on from where they are.
    void PauseMusic();
    void ResumeMusic();

    // The sounds of buttons and screens.
    static const UISFXList& ButtonSFX();

    void OnCreate() override;
    void OnFocus(bool gained) override;

private:
    struct Kind {
        const char* name;  // of its group in the mixer
        float volume = 1;
        bool isMute = false;
        float Effective() const { return isMute ? 0 : volume; }
    };

    static void SetMute(Kind& kind, bool mute);
    static void SetVolume(Kind& kind, float volume);
    SoundSource* MakeSource(const Kind& kind);
    SoundSource& MainSource();
    SoundSource& BgmSource();

    Routine PlayMainTheme();
    void FadeMAIN(float volume, float delay, float duration);
    void ForgetBGM();  // and all fades of the theme

    // Volumes and mute flags act on the groups, so that fades of the sources need not know of them.
    Kind m_main{"MAIN"}, m_bgm{"BGM"}, m_sfx{"SFX"};
    Ref<SoundSource> m_mainSource;
    Ref<SoundSource> m_bgmSource;
    const SoundClip* m_wantedBGM = nullptr;                // what it plays, or will when something else has faded out
    std::map<std::string, Ref<SoundSource>> m_sfxSources;  // by clip name and runtime
    double m_mainRunningTime = 0;  // where the theme stood when something else got the loudspeaker
    bool m_isPaused = false;       // by PauseMusic, which has stopped the music, too
    bool m_hadBGM = false;
    RoutineHandle m_mainTheme;
};
