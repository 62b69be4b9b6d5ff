#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include <glm/glm.hpp>

// Decodes sounds and films that lie in memory. The only place that reads with the library for it; FilmWriter writes.

class MediaStream;

// Reads a sound, or the sound of a film, from its start to its end. Samples are 16 bits, one or two channels.
class SoundReader {
public:
    // Null when there is no sound in it.
    static std::unique_ptr<SoundReader> Open(std::shared_ptr<const std::string> file);
    ~SoundReader();

    int Rate() const { return m_rate; }  // samples a second, of each channel
    int Channels() const { return m_channels; }
    int64_t Length() const { return m_length; }  // in samples of a channel

    // The next piece, channels in turn; empty at the end. It stays until the next call.
    std::span<const int16_t> Read();

private:
    SoundReader(std::unique_ptr<MediaStream> stream);

    struct Converter;
    std::unique_ptr<MediaStream> m_stream;
    std::unique_ptr<Converter> m_converter;
    std::vector<int16_t> m_samples;
    int m_rate, m_channels;
    int64_t m_length;
};

// Reads the pictures of a film.
class FilmReader {
public:
    // Null when there are no pictures in it.
    static std::unique_ptr<FilmReader> Open(std::shared_ptr<const std::string> file);
    ~FilmReader();

    const glm::ivec2& Size() const { return m_size; }
    double Length() const { return m_length; }  // seconds

    // Goes to the picture that is on show at a time. False when that is the one from the last call, or none.
    bool GoTo(double seconds);
    // That picture, four bytes a pixel, the top row first.
    std::span<const uint8_t> Picture();

private:
    FilmReader(std::unique_ptr<MediaStream> stream);

    struct Frames;
    std::unique_ptr<MediaStream> m_stream;
    std::unique_ptr<Frames> m_frames;
    std::vector<uint8_t> m_picture;
    glm::ivec2 m_size;
    double m_length;
};
