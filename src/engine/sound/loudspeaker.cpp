#include "engine/sound/loudspeaker.h"

#include <thread>

#include <SDL.h>
#include <pulse/pulseaudio.h>

#include "engine/sound/mixer.h"
#include "engine/sound/sound.h"

using namespace std::chrono_literals;

namespace {
constexpr int PieceLength = 2048;     // samples the device asks for at once; a busy machine is late with shorter ones
constexpr auto LongestPause = 500ms;  // between two pieces
constexpr auto Patience = 300ms;      // for the last ones

// Whether PulseAudio runs without any output, as it does while the only headphones are unplugged.
bool HasServerWithoutOutput() {
    pa_mainloop* const loop = pa_mainloop_new();
    pa_context* const server = pa_context_new(pa_mainloop_get_api(loop), "Brinefold");
    const auto runUntil = [loop](auto isDone) {
        for (bool goesOn = true; goesOn && !isDone();) goesOn = pa_mainloop_iterate(loop, 1, nullptr) >= 0;
    };
    bool lacksOutput = false;
    pa_context_connect(server, nullptr, PA_CONTEXT_NOFLAGS, nullptr);
    const auto state = [server] { return pa_context_get_state(server); };
    runUntil([&] { return state() == PA_CONTEXT_READY || !PA_CONTEXT_IS_GOOD(state()); });
    const pa_server_info_cb_t take = [](pa_context*, const pa_server_info* info, void* result) {
        *static_cast<bool*>(result) = info && !(info->default_sink_name && info->default_source_name);
    };
    if (pa_operation* const question = pa_context_get_server_info(server, take, &lacksOutput)) {
        runUntil([question] { return pa_operation_get_state(question) != PA_OPERATION_RUNNING; });
        pa_operation_unref(question);
    }
    pa_context_disconnect(server);
    pa_context_unref(server);
    pa_mainloop_free(loop);
    return lacksOutput;
}

// Looks for outputs. SDL copies the name of the one that PulseAudio prefers, and crashes where there is none.
bool InitAudio() {
    const char* const drivers = SDL_GetHint(SDL_HINT_AUDIODRIVER);  // null: all that it knows
    if ((!drivers || std::string_view(drivers).find("pulse") != std::string_view::npos) && HasServerWithoutOutput()) {
        SDL_SetError("the sound server has no output");
        return false;
    }
    return SDL_InitSubSystem(SDL_INIT_AUDIO) == 0;
}
}  // namespace

void Loudspeaker::Open() {
    const std::lock_guard lock(m_mutex);
    m_isWanted = true;
    m_failure.reset();
    if (!std::exchange(m_hasThread, true)) std::thread([this] { Run(); }).detach();
    m_changed.notify_all();
}

void Loudspeaker::Close() {
    std::unique_lock lock(m_mutex);
    m_isWanted = false;
    m_failure.reset();
    m_changed.notify_all();
    m_changed.wait_for(lock, Patience, [this] { return !m_isBusy; });
}

bool Loudspeaker::IsHeard() const { return Clock::now() - m_lastAsked.load() < LongestPause; }

std::optional<std::string> Loudspeaker::Failure() const {
    const std::lock_guard lock(m_mutex);
    return m_failure;
}

void Loudspeaker::Run() {
    for (std::unique_lock lock(m_mutex);;) {
        m_changed.wait(lock, [this] { return m_isWanted; });
        m_isBusy = true;
        m_hasChanged = false;
        lock.unlock();
        const uint32_t device = OpenDevice();
        lock.lock();
        if (device) {
            m_changed.wait(lock, [this] { return !m_isWanted || m_hasChanged; });
            lock.unlock();
            CloseDevice(device);
            lock.lock();
        } else if (std::exchange(m_isWanted, false)) {
            m_failure = SDL_GetError();
        }
        m_isBusy = false;
        m_changed.notify_all();
    }
}

// 0: there is none.
uint32_t Loudspeaker::OpenDevice() {
    SDL_AudioSpec wanted{};
    wanted.freq = Sound::Rate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = PieceLength;
    wanted.callback = &Fill;
    wanted.userdata = this;
    const bool hasDriver = InitAudio();
    const SDL_AudioDeviceID device = hasDriver ? SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0) : 0;
    // From now on only this driver is asked, or sound servers if there was none: another would take the loudspeaker
    // from a server that starts anew.
    if (device || m_beginnings == 0)
        SDL_SetHint(SDL_HINT_AUDIODRIVER, device ? SDL_GetCurrentAudioDriver() : "pulseaudio,pipewire");
    if (device) {
        SDL_AddEventWatch(&Watch, this);  // outputs that were there have reported themselves by now
        SDL_PauseAudioDevice(device, 0);
    } else if (hasDriver) {
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }
    return device;
}

void Loudspeaker::CloseDevice(uint32_t device) {
    SDL_DelEventWatch(&Watch, this);
    SDL_CloseAudioDevice(device);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    m_lastAsked = Clock::time_point();
}

void Loudspeaker::Fill(void* self, uint8_t* buffer, int size) {
    auto* loudspeaker = static_cast<Loudspeaker*>(self);
    const Clock::time_point now = Clock::now();
    if (now - loudspeaker->m_lastAsked.exchange(now) > LongestPause) ++loudspeaker->m_beginnings;
    Sound::TheMixer().Mix({reinterpret_cast<float*>(buffer), static_cast<size_t>(size) / sizeof(float)}, Sound::Rate);
}

int Loudspeaker::Watch(void* self, SDL_Event* event) {
    const bool isOutput = event->type == SDL_AUDIODEVICEADDED || event->type == SDL_AUDIODEVICEREMOVED;
    if (!isOutput || event->adevice.iscapture) return 0;
    auto* loudspeaker = static_cast<Loudspeaker*>(self);
    const std::lock_guard lock(loudspeaker->m_mutex);
    loudspeaker->m_hasChanged = true;
    loudspeaker->m_changed.notify_all();
    return 0;
}
