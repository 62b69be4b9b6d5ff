#pragma once

#include <glm/glm.hpp>

struct SDL_Window;

// Where on the desktop the player wants the window: this device remembers it.
namespace WindowPlace {
// Before it is shown for the first time. A new player's window has that size on a usual screen, and as much of a denser
// one; it is never larger than the desktop.
void Restore(SDL_Window* window, glm::ivec2 usual);
// In each frame. What is kept is where the window came to rest.
void Follow(SDL_Window* window);
// It fills the screen, or has its own place again.
void ToggleFullScreen(SDL_Window* window);

// What the desktop adds to a window, foremost its title bar: nobody knows it before the window has been shown.
constexpr glm::ivec2 UsualFrame{0, 40};
// The largest window of that shape, up to that size, which has room there with its frame.
glm::ivec2 Fit(glm::ivec2 size, glm::ivec2 room, glm::ivec2 frame = UsualFrame);
}  // namespace WindowPlace
