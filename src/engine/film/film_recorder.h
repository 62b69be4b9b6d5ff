#pragma once

#include <filesystem>
#include <functional>
#include <memory>

#include "engine/film/film_writer.h"

class SoundClip;

// Films the world as the main camera shows it, without the interface over it, and puts music to it. Encoding runs
// beside the game: when it can't follow, the film loses pictures, and the game none. Where time is virtual, the game
// waits instead, and draws for the film alone. The film's time is Time::Now(), so it leaves out what the game does.
class FilmRecorder {
public:
    struct Settings : FilmWriter::Settings {
        const SoundClip* music = nullptr;  // goes round for as long as the film lasts; none: silence
        double musicFrom = 0;              // seconds of the clip
    };
    // The camera runs from here on. What can't be filmed is told by Finish.
    FilmRecorder(std::filesystem::path file, const Settings& settings);
    // A film that wasn't finished leaves no file.
    ~FilmRecorder();

    // The camera runs no longer.
    void Stop();
    // Writes the rest; once. `done` comes in a later frame with the file, or without one if anything has failed.
    void Finish(std::function<void(const std::filesystem::path& file)> done);

private:
    class Studio;
    std::shared_ptr<Studio> m_studio;
};
