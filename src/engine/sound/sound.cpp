#include "engine/sound/sound.h"

#include <atomic>
#include <deque>

#include <SDL.h>

#include "engine/log.h"
#include "engine/sound/mixer.h"
#include "engine/sound/sound_source.h"
#include "engine/time.h"
#include "engine/world.h"

namespace {
constexpr int Rate = 44100;
constexpr int PieceLength = 1024;  // samples the device asks for at once

SDL_AudioDeviceID s_device = 0;
bool s_isLost = false;  // there was an output, and now there is none
float s_untilNextTry = 0;
std::atomic<bool> s_outputChanged = false;
std::function<void()> s_outputListener;

std::deque<SoundGroup>& Groups() {
    static std::deque<SoundGroup> groups;
    return groups;
}

void Fill(void*, uint8_t* buffer, int size) {
    Sound::TheMixer().Mix({reinterpret_cast<float*>(buffer), static_cast<size_t>(size) / sizeof(float)}, Rate);
}

int WatchOutputs(void*, SDL_Event* event) {
    const bool isOutput = event->type == SDL_AUDIODEVICEADDED || event->type == SDL_AUDIODEVICEREMOVED;
    if (isOutput && !event->adevice.iscapture) s_outputChanged = true;
    return 0;
}

// A sound server that starts anew takes a moment, and doesn't say when it is back.
void LookForLostOutput() {
    constexpr float TriesEvery = 3;
    if (!s_isLost || (s_untilNextTry -= Time::UnscaledDelta()) > 0) return;
    s_untilNextTry = TriesEvery;
    Sound::Open();
}

[[maybe_unused]] const bool s_inFrame = [] {
    World::AddStep(World::Phase::Input, [] {
        if (!Sound::IsOpen()) Sound::TheMixer().Advance(Time::UnscaledDelta());
        LookForLostOutput();
        if (s_outputChanged.exchange(false) && s_outputListener) s_outputListener();
    });
    World::AddStep(World::Phase::LateUpdate, &SoundSource::ApplyAll);
    World::AddReset([] {
        for (SoundGroup& group : Groups()) group.SetVolume(1);
        s_outputListener = {};
    });
    return true;
}();
}  // namespace

bool Sound::Open() {
    const bool wasLost = s_isLost, hadOne = s_device || wasLost;
    Close();
    TheMixer();
    [[maybe_unused]] static const int closesAtExit = std::atexit(&Close);  // before the mixer goes
    SDL_AudioSpec wanted{};
    wanted.freq = Rate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = PieceLength;
    wanted.callback = &Fill;
    const bool isReady = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0;
    if (isReady) s_device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (!s_device) {
        if (!wasLost) Log::Warning("no sound: {}", SDL_GetError());
        if (isReady) SDL_QuitSubSystem(SDL_INIT_AUDIO);
        s_isLost = hadOne;
        return false;
    }
    // From now on only this one is asked: another would take the loudspeaker from a sound server that starts anew.
    SDL_SetHint(SDL_HINT_AUDIODRIVER, SDL_GetCurrentAudioDriver());
    SoundSource::PrepareAll();
    SDL_PauseAudioDevice(s_device, 0);
    SDL_PumpEvents();  // the outputs that are there report themselves; only what comes later is a change
    SDL_FlushEvents(SDL_AUDIODEVICEADDED, SDL_AUDIODEVICEREMOVED);
    SDL_AddEventWatch(&WatchOutputs, nullptr);
    return true;
}

void Sound::Close() {
    s_isLost = false;
    if (!s_device) return;
    SDL_DelEventWatch(&WatchOutputs, nullptr);
    SDL_CloseAudioDevice(std::exchange(s_device, 0));
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

bool Sound::IsOpen() { return s_device != 0; }

SoundGroup& Sound::Group(std::string_view name) {
    for (SoundGroup& group : Groups())
        if (group.Name() == name) return group;
    return Groups().emplace_back(name);
}

void Sound::SetOutputListener(std::function<void()> listener) { s_outputListener = std::move(listener); }

Mixer& Sound::TheMixer() {
    static Mixer mixer;
    return mixer;
}
