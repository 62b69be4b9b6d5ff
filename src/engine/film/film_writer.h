#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <span>

#include <glm/glm.hpp>

// Writes a film: an MP4 file with H.264 pictures and AAC sound of two channels. The only place that writes with the
// library for it; sound/media.h reads.
class FilmWriter {
public:
    struct Settings {
        glm::ivec2 size{720, 1280};
        int pictureRate = 30;  // a second, at most
        int pictureBits = 10'000'000;
        int wholePictureSeconds = 2;  // players can jump to whole pictures only
        int soundRate = 44100;
        int soundBits = 96'000;
    };
    // As the graphics card hands it out: the lowest row first, four bytes a pixel.
    struct Picture {
        glm::ivec2 size{0};
        bool isBlueFirst = false;
        std::unique_ptr<uint8_t[]> bytes;
    };

    // Null, with a line in the log, when it can't be written there.
    static std::unique_ptr<FilmWriter> Open(const std::filesystem::path& file, const Settings& settings);
    ~FilmWriter();

    // Shows from that second on; each comes later than the one before.
    void AddPicture(const Picture& picture, double seconds);
    // The next piece, from -1 to 1, the two channels in turn: SoundPiece samples of each, only the last may be shorter.
    static constexpr int SoundPiece = 1024;
    void AddSound(std::span<const float> samples);
    // False, with a line in the log, when anything since Open has failed: then the file is of no use.
    bool Finish();

private:
    struct Streams;
    explicit FilmWriter(std::unique_ptr<Streams> streams);
    std::unique_ptr<Streams> m_streams;
};
