#pragma once

#include <filesystem>
#include <fstream>
#include <map>
#include <string>
#include <vector>

#include "engine/play/play_result.h"
#include "engine/sound/loudness.h"
#include "engine/sound/mixer.h"

// Writes all that a play lets one hear into a file (.wav), and keeps in mind which sounds these were.
class PlayEar : public Ear {
public:
    explicit PlayEar(const std::filesystem::path& file);
    ~PlayEar() override;
    bool IsWriting() const { return m_file.good(); }

    // Each sound, how often it began, and how loud it was at most.
    std::string Tell() const;
    // Whether one was heard whose path has that part.
    PlayResult ExpectHeard(const std::string& part) const;
    PlayResult ExpectUnheard(const std::string& part) const;

    void HearVoice(const SoundClip& clip, bool begins, std::span<const float> piece) override;
    void HearAll(std::span<const float> piece) override;

private:
    struct Heard {
        std::string path;
        int count = 0;
        Loudness loudness;
    };
    std::vector<Heard> Find(const std::string& part) const;

    std::ofstream m_file;
    uint32_t m_size = 0;  // bytes of sound in it
    std::vector<int16_t> m_samples;
    Loudness m_loudness;
    std::map<const SoundClip*, Heard> m_heard;
};
