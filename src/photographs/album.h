#pragma once

#include <filesystem>
#include <functional>

#include "engine/gallery.h"
#include "engine/ref.h"

class Button;

namespace Album {
// Puts a copy of what the player has taken into the game's album among their own pictures and films, and says so; or
// says why not. The button that was tapped for it rests meanwhile. `saved` comes only with a success.
void Keep(Gallery::Kind kind, const std::filesystem::path& file, Ref<Button> button, std::function<void()> saved = {});
}  // namespace Album
