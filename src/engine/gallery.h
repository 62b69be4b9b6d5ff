#pragma once

#include <filesystem>
#include <functional>
#include <string>

#include "engine/replaceable.h"

// The player's own pictures and films, which stay when the game goes. Under a play they lie below the player's private
// folder.
class Gallery : public Replaceable<Gallery> {
public:
    enum class Kind { Picture, Film };
    enum class Permission { Granted, Denied };
    using OnSaved = std::function<void(bool isSaved)>;

    virtual ~Gallery() = default;
    // Where that album lies, as players know the folder: "Pictures/Island".
    virtual std::string FolderOf(Kind kind, const std::string& album) const = 0;
    // Puts a copy of the file into the album of that name. The copy's name gets the file's extension if it
    // has none. The file may go as soon as this returns. Without permission nothing is saved and nobody called;
    // otherwise `done` hears of it in a later frame, when the copy outlasts even a power cut.
    virtual Permission Save(Kind kind, const std::filesystem::path& file, const std::string& album,
                            const std::string& name, OnSaved done) = 0;

    static Gallery& Instance();
};
