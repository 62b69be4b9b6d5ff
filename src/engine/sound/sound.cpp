/*
 * Ties the mixer and the loudspeaker to the frames of the game. While the loudspeaker asks for
 * samples, its own thread drives the mixer; otherwise PassTime does so once a frame. FollowOutput
 * polls the loudspeaker for new beginnings and failures, so the callbacks run within a frame and
 * not on the loudspeaker's thread.
 */
#include "engine/sound/sound.h"

#include <deque>

#include "engine/log.h"
#include "engine/sound/loudspeaker.h"
#include "engine/sound/mixer.h"
#include "engine/sound/sound_source.h"
#include "engine/time.h"
#include "engine/world.h"

namespace {
bool s_hasEar = false;
std::function<void()> s_missing, s_outputListener;

// A deque, because Group hands out references, which have to outlast later additions at the end.
std::deque<SoundGroup>& Groups() {
    static std::deque<SoundGroup> groups;
    return groups;
}

Loudspeaker& TheLoudspeaker() {
    static Loudspeaker& loudspeaker = *new Loudspeaker;
    return loudspeaker;
}

// A sound server that starts anew takes a moment, and doesn't say when it is back.
void FollowOutput() {
    static constexpr float TriesEvery = 3;
    static float untilNextTry = TriesEvery;
    static int beginnings = 0;
    static bool isMissed = false;
    Loudspeaker& loudspeaker = TheLoudspeaker();
    if (const int now = loudspeaker.Beginnings(); std::exchange(beginnings, now) != now) {
        isMissed = false;
        SoundSource::PrepareAll();
        if (s_outputListener) s_outputListener();
    }
    const std::optional<std::string> failure = loudspeaker.Failure();
    if (!failure) return;
    // Warns once for each loss: the flag falls when the loudspeaker begins again.
    if (!std::exchange(isMissed, true)) {
        Log::Warning("no sound: {}", *failure);
        if (s_missing) s_missing();
    }
    if ((untilNextTry -= Time::UnscaledDelta()) > 0) return;
    untilNextTry = TriesEvery;
    // Clears the failure, so the timer rests until this try has failed too.
    loudspeaker.Open();
}

// Without a loudspeaker sound goes by the game's clock.
void PassTime() {
    static double lag = 0;  // samples that the last frame was too short for
    if (Sound::IsHeard()) return;
    if (!s_hasEar) return Sound::TheMixer().Advance(Time::UnscaledDelta());
    // A frame of 0.0165 seconds makes 727.65 samples: 727 are mixed and 0.65 carried over, so the
    // next such frame makes 728.
    const double samples = Time::UnscaledDelta() * Sound::Rate + lag;
    std::vector<float> piece(2 * static_cast<size_t>(samples));
    lag = samples - std::floor(samples);
    // The mixer leaves out voices that aren't decoded far enough, and the ear would hear a result
    // that depends on the decoder's speed.
    SoundSource::AwaitAll();
    Sound::TheMixer().Mix(piece, Sound::Rate);
}

[[maybe_unused]] const bool s_inFrame = [] {
    World::AddStep(World::Phase::Input, &PassTime);
    World::AddStep(World::Phase::LateUpdate, &SoundSource::ApplyAll);
    World::AddStep(World::Phase::LateUpdate, &FollowOutput);
    World::AddReset([] {
        // The groups themselves stay, since references to them may be held.
        for (SoundGroup& group : Groups()) group.SetVolume(1);
        s_outputListener = {};
    });
    return true;
}();
}  // namespace

void Sound::Open(std::function<void()> missing) {
    s_missing = std::move(missing);
    TheLoudspeaker().Open();
}

void Sound::Close() { TheLoudspeaker().Close(); }

bool Sound::IsHeard() { return TheLoudspeaker().IsHeard(); }

SoundGroup& Sound::Group(std::string_view name) {
    for (SoundGroup& group : Groups())
        if (group.Name() == name) return group;
    return Groups().emplace_back(name);
}

void Sound::SetOutputListener(std::function<void()> listener) { s_outputListener = std::move(listener); }

void Sound::SetEar(Ear* ear) {
    // Tells PassTime whether samples have to be mixed at all. The ear isn't owned, and has to be
    // unset before it is destroyed.
    s_hasEar = ear;
    TheMixer().SetEar(ear);
}

Mixer& Sound::TheMixer() {
    static Mixer& mixer = *new Mixer;  // for the loudspeaker, which may outlast main
    return mixer;
}
