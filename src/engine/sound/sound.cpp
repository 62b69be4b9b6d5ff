#include "engine/sound/sound.h"

#include <atomic>
#include <deque>
#include <limits>

#include <SDL.h>

#include "engine/background.h"
#include "engine/log.h"
#include "engine/sound/mixer.h"
#include "engine/sound/sound_source.h"
#include "engine/time.h"
#include "engine/world.h"

namespace {
constexpr int PieceLength = 1024;  // samples the device asks for at once

SDL_AudioDeviceID s_device = 0;
std::optional<float> s_untilNextTry;  // to open the present output, after a change
bool s_isMissed = false;              // there was none at the last try
bool s_isHeard = false;               // by somebody who needs no loudspeaker
std::atomic<bool> s_outputChanged = false;
std::function<void()> s_outputListener;

std::deque<SoundGroup>& Groups() {
    static std::deque<SoundGroup> groups;
    return groups;
}

void Fill(void*, uint8_t* buffer, int size) {
    Sound::TheMixer().Mix({reinterpret_cast<float*>(buffer), static_cast<size_t>(size) / sizeof(float)}, Sound::Rate);
}

int WatchOutputs(void*, SDL_Event* event) {
    const bool isOutput = event->type == SDL_AUDIODEVICEADDED || event->type == SDL_AUDIODEVICEREMOVED;
    if (isOutput && !event->adevice.iscapture) s_outputChanged = true;
    return 0;
}

// 0: there is none. A sound server that hangs lets one wait for half a minute.
SDL_AudioDeviceID OpenDevice() {
    SDL_AudioSpec wanted{};
    wanted.freq = Sound::Rate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = PieceLength;
    wanted.callback = &Fill;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return 0;
    const SDL_AudioDeviceID device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (!device) SDL_QuitSubSystem(SDL_INIT_AUDIO);
    return device;
}

void PlayThrough(SDL_AudioDeviceID device) {
    s_device = device;
    // From now on only this driver is asked: another would take the loudspeaker from a sound server that starts anew.
    SDL_SetHint(SDL_HINT_AUDIODRIVER, SDL_GetCurrentAudioDriver());
    SoundSource::PrepareAll();
    SDL_PauseAudioDevice(device, 0);
    SDL_PumpEvents();  // the outputs that are there report themselves; only what comes later is a change
    SDL_FlushEvents(SDL_AUDIODEVICEADDED, SDL_AUDIODEVICEREMOVED);
    SDL_AddEventWatch(&WatchOutputs, nullptr);
}

// A sound server that starts anew takes a moment, and doesn't say when it is back. The game goes on meanwhile.
void FollowOutput() {
    static constexpr float TriesEvery = 3;
    if (s_outputChanged.exchange(false)) {
        Sound::Close();
        s_untilNextTry = 0;
    }
    if (!s_untilNextTry || (*s_untilNextTry -= Time::UnscaledDelta()) > 0) return;
    s_untilNextTry = std::numeric_limits<float>::infinity();
    const auto open = [] {
        const SDL_AudioDeviceID device = OpenDevice();
        SDL_TLSCleanup();  // what SDL keeps for each thread that isn't its own
        return device;
    };
    Background::Run(open, [](std::optional<SDL_AudioDeviceID> device) {
        const bool isWanted = s_untilNextTry.has_value();  // nobody has closed it meanwhile
        if (device.value_or(0) == 0) {
            if (isWanted) s_untilNextTry = TriesEvery;
            if (!std::exchange(s_isMissed, true)) Log::Warning("no sound: the output has gone");
            return;
        }
        s_untilNextTry.reset();
        s_isMissed = false;
        PlayThrough(*device);
        if (!isWanted) return Sound::Close();
        if (s_outputListener) s_outputListener();
    });
}

// Without a loudspeaker sound goes by the game's clock.
void PassTime() {
    static double lag = 0;  // samples that the last frame was too short for
    if (Sound::IsOpen()) return;
    if (!s_isHeard) return Sound::TheMixer().Advance(Time::UnscaledDelta());
    const double samples = Time::UnscaledDelta() * Sound::Rate + lag;
    std::vector<float> piece(2 * static_cast<size_t>(samples));
    lag = samples - std::floor(samples);
    SoundSource::AwaitAll();
    Sound::TheMixer().Mix(piece, Sound::Rate);
}

[[maybe_unused]] const bool s_inFrame = [] {
    World::AddStep(World::Phase::Input, &PassTime);
    World::AddStep(World::Phase::LateUpdate, &SoundSource::ApplyAll);
    World::AddStep(World::Phase::LateUpdate, &FollowOutput);
    World::AddReset([] {
        for (SoundGroup& group : Groups()) group.SetVolume(1);
        s_outputListener = {};
    });
    return true;
}();
}  // namespace

bool Sound::Open() {
    Close();
    TheMixer();
    [[maybe_unused]] static const int closesAtExit = std::atexit(&Close);  // before the mixer goes
    const SDL_AudioDeviceID device = OpenDevice();
    if (device)
        PlayThrough(device);
    else
        Log::Warning("no sound: {}", SDL_GetError());
    return IsOpen();
}

void Sound::Close() {
    s_untilNextTry.reset();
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

void Sound::SetEar(Ear* ear) {
    s_isHeard = ear;
    TheMixer().SetEar(ear);
}

Mixer& Sound::TheMixer() {
    static Mixer mixer;
    return mixer;
}
