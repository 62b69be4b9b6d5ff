/*
 * Adds voices up into stereo pieces, with linear interpolation between samples and a ramp of the
 * volume across each piece. Mix starts from the tails that LetGo left, adds the voices, applies
 * the fade for sleep, clamps, and shows the result to the ear. One lock guards this state between
 * threads, and it isn't recursive: what runs within Change, an Ear included, mustn't call Change
 * again.
 */
#include "engine/sound/mixer.h"

#include "engine/sound/sound_clip.h"

namespace {
// Brings a voice that has passed the end back to the start, or to rest there.
void WrapAround(Voice& voice) {
    const auto length = static_cast<double>(voice.clip->SampleCount());
    if (voice.at < length) return;
    voice.isPlaying = voice.loop;
    voice.at = voice.loop ? std::fmod(voice.at, length) : 0;
}

void Add(Voice& voice, std::span<float> out, int rate) {
    const SoundClip& clip = *voice.clip;
    const std::span<const int16_t> samples = clip.Samples();
    const auto length = static_cast<size_t>(clip.SampleCount());
    const auto channels = static_cast<size_t>(clip.Channels());
    const auto sample = [&](size_t at, size_t channel) {
        // The neighbour of the last sample: the first one in a loop, else the last again.
        if (at >= length) at = voice.loop ? 0 : length - 1;
        const size_t index = at * channels + channel;
        return index < samples.size() ? static_cast<float>(samples[index]) / 32768 : 0.0f;
    };
    const double step = static_cast<double>(clip.Rate()) / rate * voice.pitch;
    // A voice waits for what isn't decoded yet: this piece, and the next, in which it would fade.
    const double end = std::min(voice.at + step * static_cast<double>(out.size()) + 1, static_cast<double>(length));
    // The size of out counts both channels, so that many steps cover two pieces: 4096 values at
    // step 1 need 4097 samples from voice.at on, or all up to the end.
    const bool plays = voice.isPlaying && samples.size() >= static_cast<size_t>(end) * channels;
    const float wanted = plays ? voice.volume : 0;
    const float change = (wanted - voice.heard) / (static_cast<float>(out.size()) / 2);
    // voice.at may have been moved since the last piece; what fades goes on from where it was
    // heard.
    double at = plays ? voice.at : voice.heardAt;
    for (size_t i = 0; i < out.size(); i += 2) {
        voice.heard += change;
        const auto whole = static_cast<size_t>(at);
        const auto part = static_cast<float>(at - static_cast<double>(whole));
        for (size_t side = 0; side < 2; ++side) {
            const size_t channel = std::min(side, channels - 1);
            const float value = sample(whole, channel);
            out[i + side] += voice.heard * (value + (sample(whole + 1, channel) - value) * part);
        }
        at += step;
        if (at < static_cast<double>(length)) continue;
        if (!voice.loop) break;
        at = std::fmod(at, static_cast<double>(length));
    }
    voice.heard = wanted;
    voice.heardAt = at;
    // voice.at stays as it is, so a voice that waits for decoding goes on from the same place.
    if (!plays) return;
    voice.at = at;
    WrapAround(voice);
}
}  // namespace

// Only the pointer is kept: the voice has to stay where it is until Remove.
void Mixer::Add(Voice& voice) {
    Change([&] { m_voices.push_back(&voice); });
}

void Mixer::Remove(Voice& voice) {
    Change([&] {
        LetGo(voice);
        std::erase(m_voices, &voice);
    });
}

void Mixer::LetGo(Voice& voice) {
    // The copy isn't playing, so the free Add fades it from heard to 0 into m_endings at once, and
    // the next Mix needs neither the voice nor its clip for that. With heard at 0, what comes next
    // fades in.
    Voice ending = voice;
    ending.isPlaying = false;
    if (ending.clip && ending.heard > 0) ::Add(ending, m_endings, m_rate);
    voice.heard = 0;
}

void Mixer::Mix(std::span<float> out, int rate) {
    Change([&] {
        m_rate = rate;
        m_endings.resize(out.size());
        std::ranges::copy(m_endings, out.begin());
        // Emptied so that a tail sounds once.
        std::ranges::fill(m_endings, 0.0f);
        const bool standsStill = m_isAsleep && m_loudness == 0;
        for (Voice* voice : m_voices)
            if (!standsStill && voice->clip && (voice->isPlaying || voice->heard > 0)) AddHeard(*voice, out, rate);
        Fade(out, rate);
        for (float& sample : out) sample = std::clamp(sample, -1.0f, 1.0f);
        if (m_ear) m_ear->HearAll(out);
    });
}

void Mixer::AddHeard(Voice& voice, std::span<float> out, int rate) {
    if (!m_ear) return ::Add(voice, out, rate);
    const bool wasSilent = voice.heard == 0;
    m_alone.assign(out.size(), 0);
    ::Add(voice, m_alone, rate);
    // Leaves out a voice that was silent and stays so, as while it waits for decoding.
    if (!wasSilent || voice.heard > 0) m_ear->HearVoice(*voice.clip, wasSilent, m_alone);
    std::ranges::transform(out, m_alone, out.begin(), std::plus());
}

void Mixer::Fade(std::span<float> out, int rate) {
    constexpr float Seconds = 0.6f;
    // At a rate of 44100 the way from 1 to 0 takes 0.6 * 44100 = 26460 pairs.
    const float step = (m_isAsleep ? -1.0f : 1.0f) / (Seconds * static_cast<float>(rate));
    for (size_t i = 0; i < out.size() && (m_isAsleep || m_loudness < 1); i += 2) {
        m_loudness = std::clamp(m_loudness + step, 0.0f, 1.0f);
        out[i] *= m_loudness;
        out[i + 1] *= m_loudness;
    }
}

void Mixer::SetAsleep(bool asleep) {
    Change([&] { m_isAsleep = asleep; });
}

void Mixer::SetEar(Ear* ear) {
    Change([&] { m_ear = ear; });
}

void Mixer::Advance(double seconds) {
    Change([&] {
        for (Voice* voice : m_voices) {
            if (!voice->clip || !voice->isPlaying) continue;
            voice->at += seconds * voice->clip->Rate() * voice->pitch;
            WrapAround(*voice);
        }
    });
}
