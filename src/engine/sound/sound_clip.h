#pragma once

#include <atomic>
#include <memory>
#include <span>
#include <string>
#include <thread>
#include <vector>

#include "engine/reflect.h"
#include "engine/resources.h"

// A sound that sources can play: Resources::Load<SoundClip>("Sound/Coin"). Its length is known at once; it is
// decoded in the background from the first time it is heard, faster than it plays, and never on a silent device.
class SoundClip {
public:
    // Null when there is no sound in the file.
    static std::unique_ptr<SoundClip> Open(std::string name, std::shared_ptr<const std::string> file);
    // Made by the program: one or two channels, in turn.
    SoundClip(std::string name, int rate, int channels, const std::vector<int16_t>& samples);

    const std::string& Name() const { return m_name; }
    double Length() const { return static_cast<double>(m_length) / m_rate; }  // seconds
    int Rate() const { return m_rate; }
    int Channels() const { return m_channels; }
    int64_t SampleCount() const { return m_length; }  // of one channel

    // Begins decoding, unless that was done before.
    void Prepare() const;
    // What is decoded so far, channels in turn. Any thread may ask.
    std::span<const int16_t> Samples() const {
        const size_t ready = m_ready.load(std::memory_order_acquire);  // first: until then there may be no memory
        return {m_samples.get(), ready};
    }
    // After Prepare, waits until so many of one channel are there, or all: for those who are faster than the ear.
    void Await(int64_t count) const;

private:
    size_t Total() const { return static_cast<size_t>(m_length) * m_channels; }

    std::string m_name;
    int m_rate;
    int m_channels;
    int64_t m_length;
    mutable std::shared_ptr<const std::string> m_file;  // until it is being decoded
    mutable std::unique_ptr<int16_t[]> m_samples;
    mutable std::atomic<size_t> m_ready = 0;
    mutable std::jthread m_decoding;
};
