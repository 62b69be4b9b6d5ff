#pragma once

#include <memory>
#include <string>

#include <glm/glm.hpp>

class FilmReader;
class SoundClip;

// A film that a VideoPlayer can show: Resources::Load<Film>("Videos/Opening").
class Film {
public:
    // Null when there are no pictures in the file.
    static std::unique_ptr<Film> Open(const std::string& name, std::shared_ptr<const std::string> file);
    ~Film();

    const std::string& Name() const { return m_name; }
    const glm::ivec2& Size() const { return m_size; }
    double Length() const { return m_length; }                // seconds
    const SoundClip* Sound() const { return m_sound.get(); }  // null: it is silent
    // For one who shows it; each reads at its own pace.
    std::unique_ptr<FilmReader> Read() const;

private:
    Film() = default;

    std::string m_name;
    std::shared_ptr<const std::string> m_file;
    glm::ivec2 m_size{0};
    double m_length = 0;
    std::unique_ptr<SoundClip> m_sound;
};
