/*
 * Makes clips from files and decodes their samples late. Open reads just the rate, channels and
 * length; Prepare starts a thread that fills a buffer of full size, and Await blocks until enough
 * of it is there. They meet in m_ready, the number of values from the start that are valid.
 */
#include "engine/sound/sound_clip.h"

#include "engine/sound/media.h"

namespace {
std::unique_ptr<SoundClip> Load(Resources::File& file) {
    const size_t folder = file.path.rfind('/');
    return SoundClip::Open(folder == file.path.npos ? file.path : file.path.substr(folder + 1),
                           std::make_shared<std::string>(std::move(file.bytes)));
}
[[maybe_unused]] const bool s_loads = Resources::AddLoader<SoundClip>({".ogg", ".wav"}, &Load, Resources::Thread::Any);
}  // namespace

SoundClip::SoundClip(std::string name, int rate, int channels, const std::vector<int16_t>& samples)
    : m_name(std::move(name)), m_rate(rate), m_channels(channels),
      m_length(static_cast<int64_t>(samples.size()) / channels),
      m_samples(std::make_unique_for_overwrite<int16_t[]>(samples.size())), m_ready(samples.size()) {
    std::ranges::copy(samples, m_samples.get());
}

std::unique_ptr<SoundClip> SoundClip::Open(std::string name, std::shared_ptr<const std::string> file) {
    const auto reader = SoundReader::Open(file);
    if (!reader || reader->Length() <= 0) return nullptr;
    auto clip =
        std::make_unique<SoundClip>(std::move(name), reader->Rate(), reader->Channels(), std::vector<int16_t>());
    clip->m_length = reader->Length();
    clip->m_file = std::move(file);
    return clip;
}

void SoundClip::Prepare() const {
    // No file is left when the samples were given or decoding has begun, so a second call does
    // nothing.
    if (!m_file) return;
    m_samples = std::make_unique_for_overwrite<int16_t[]>(Total());  // a song takes many megabytes
    m_decoding = std::jthread([this, file = std::exchange(m_file, nullptr)](const std::stop_token& stop) {
        const auto reader = SoundReader::Open(file);
        size_t ready = 0;
        while (!stop.stop_requested() && ready < Total()) {
            const std::span<const int16_t> piece = reader->Read();
            if (piece.empty()) break;
            // The length comes from the file's stated duration, and the decoder may yield more:
            // with 100 values left, a piece of 256 is cut to 100.
            const size_t count = std::min(piece.size(), Total() - ready);
            std::ranges::copy(piece.first(count), &m_samples[ready]);
            ready += count;
            // Stored after the copy, with release: whoever acquires this count also sees the
            // samples below it.
            m_ready.store(ready, std::memory_order_release);
            m_ready.notify_all();
        }
        if (stop.stop_requested()) return;
        // What a damaged file lacks is silence.
        std::fill_n(&m_samples[ready], Total() - ready, int16_t{0});
        m_ready.store(Total(), std::memory_order_release);
        m_ready.notify_all();
    });
}

void SoundClip::Await(int64_t count) const {
    // The cap keeps a request beyond the end from waiting for ever. A clip from Open needs Prepare
    // first, or nothing raises m_ready.
    const size_t wanted = std::min(static_cast<size_t>(count) * m_channels, Total());
    for (size_t ready = m_ready; ready < wanted; ready = m_ready) m_ready.wait(ready);
}
