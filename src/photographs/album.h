#pragma once

#include <filesystem>
#include <functional>

#include "engine/gallery.h"

namespace Album {
// Puts a copy of what the player has taken into the game's album among their own pictures and films, and says so; or
// says why not. `saved` comes only with a success.
void Keep(Gallery::Kind kind, const std::filesystem::path& file, std::function<void()> saved = {});
}  // namespace Album
