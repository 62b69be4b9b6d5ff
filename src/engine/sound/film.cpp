/*
 * Loads .mp4 files as films that hold the whole file in memory. Open takes size and length from a
 * reader that it then drops; each Read starts a new one on the same bytes.
 */
#include "engine/sound/film.h"

#include "engine/resources.h"
#include "engine/sound/media.h"
#include "engine/sound/sound_clip.h"

namespace {
[[maybe_unused]] const bool s_loads = Resources::AddLoader<Film>(
    {".mp4"},
    [](Resources::File& file) { return Film::Open(file.path, std::make_shared<std::string>(std::move(file.bytes))); },
    Resources::Thread::Any);
}  // namespace

// Defined here because destroying m_sound needs the complete SoundClip.
Film::~Film() = default;

std::unique_ptr<Film> Film::Open(const std::string& name, std::shared_ptr<const std::string> file) {
    const auto reader = FilmReader::Open(file);
    if (!reader) return nullptr;
    auto film = std::unique_ptr<Film>(new Film);
    film->m_name = name;
    film->m_size = reader->Size();
    film->m_length = reader->Length();
    film->m_sound = SoundClip::Open(name, file);
    // Last, since moving leaves `file` null.
    film->m_file = std::move(file);
    return film;
}

std::unique_ptr<FilmReader> Film::Read() const { return FilmReader::Open(m_file); }
