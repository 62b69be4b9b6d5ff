/*
 * Records the mix for as long as the object lives. The constructor writes a header without a size
 * and registers with Sound; from then on HearAll appends samples, and HearVoice keeps count and
 * loudness for each clip. The destructor unregisters and writes the header again with the real
 * size. Find gathers what was heard, for Tell and for both expectations.
 */
#include "engine/play/play_ear.h"

#include <fmt/format.h>

#include "engine/resources.h"
#include "engine/sound/sound.h"
#include "engine/sound/sound_clip.h"

namespace {
// Before the samples: two channels of 16 bits.
struct WaveHeader {
    char riff[4] = {'R', 'I', 'F', 'F'};
    // Counts what follows this field: the header has 44 bytes, so it is the sound and 36 more.
    uint32_t sizeBelow;
    char wave[8] = {'W', 'A', 'V', 'E', 'f', 'm', 't', ' '};
    uint32_t formatSize = 16;
    uint16_t isPlain = 1;
    uint16_t channels = 2;
    uint32_t rate = Sound::Rate;
    // Two channels of two bytes make four bytes for each moment.
    uint32_t bytesASecond = Sound::Rate * 4;
    uint16_t bytesAtOnce = 4;
    uint16_t bits = 16;
    char data[4] = {'d', 'a', 't', 'a'};
    uint32_t size;

    explicit WaveHeader(uint32_t soundSize) : sizeBelow(soundSize + sizeof(WaveHeader) - 8), size(soundSize) {}
};

template<class T> void Write(std::ofstream& file, const T* values, size_t count) {
    file.write(reinterpret_cast<const char*>(values), static_cast<std::streamsize>(count * sizeof(T)));
}
}  // namespace

PlayEar::PlayEar(const std::filesystem::path& file) : m_file(file, std::ios::binary), m_loudness(Sound::Rate) {
    const WaveHeader header(0);
    Write(m_file, &header, 1);
    Sound::SetEar(this);
}

PlayEar::~PlayEar() {
    // Comes first, so that no more samples arrive while the header is written over.
    Sound::SetEar(nullptr);
    const WaveHeader header(m_size);
    m_file.seekp(0);
    Write(m_file, &header, 1);
}

void PlayEar::HearVoice(const SoundClip& clip, bool begins, std::span<const float> piece) {
    // Made with the first piece and found again later. The clip's name serves as its path unless
    // Resources knows a better one in Find.
    Heard& heard = m_heard.try_emplace(&clip, clip.Name(), 0, Loudness(Sound::Rate)).first->second;
    heard.count += begins;
    heard.loudness.Add(piece);
}

void PlayEar::HearAll(std::span<const float> piece) {
    m_samples.resize(piece.size());
    // The range from -1 to 1 is spread over 16 bits: 0.5 becomes 16384.
    std::ranges::transform(piece, m_samples.begin(),
                           [](float sample) { return static_cast<int16_t>(std::lround(sample * 32767)); });
    Write(m_file, m_samples.data(), m_samples.size());
    m_size += static_cast<uint32_t>(m_samples.size() * sizeof(int16_t));
    m_loudness.Add(piece);
}

std::vector<PlayEar::Heard> PlayEar::Find(const std::string& part) const {
    std::vector<Heard> found;
    Sound::TheMixer().Change([&] {
        for (const auto& [clip, heard] : m_heard) {
            const std::string_view path = Resources::PathOf(clip);
            found.push_back(heard);
            if (!path.empty()) found.back().path = path;
        }
    });
    // An empty part is found in every path and so keeps them all.
    std::erase_if(found, [&](const Heard& heard) { return heard.path.find(part) == heard.path.npos; });
    // The negative count puts the most frequent first; equal ones go by path.
    std::ranges::sort(found, {}, [](const Heard& heard) { return std::pair(-heard.count, heard.path); });
    return found;
}

std::string PlayEar::Tell() const {
    std::string text;
    for (const Heard& heard : Find(""))
        text += fmt::format("{:4} x {:38} {:6.1f} LUFS\n", heard.count, heard.path, heard.loudness.Most());
    const double most = Sound::TheMixer().Change([this] { return m_loudness.Most(); });
    return text + fmt::format("       {:38} {:6.1f} LUFS\n", "all together", most);
}

PlayResult PlayEar::ExpectHeard(const std::string& part) const {
    return Find(part).empty() ? PlayResult::Failure("to hear " + part, "\n" + Tell()) : PlayResult();
}

PlayResult PlayEar::ExpectUnheard(const std::string& part) const {
    return Find(part).empty() ? PlayResult()
                              : PlayResult::Failure(part.empty() ? "silence" : "not to hear " + part, "\n" + Tell());
}
