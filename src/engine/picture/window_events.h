#pragma once

#include <glm/glm.hpp>

union SDL_Event;

// Turns what happens to the window into input and into the application's events.
namespace WindowEvents {
// The window's size in its own units, and the picture's in pixels.
void Handle(const SDL_Event& event, glm::ivec2 window, glm::ivec2 picture);
// The window is out of sight: the game sleeps.
bool IsAsleep();
// For whom the picture is: somebody plays, or only watches, or has another program before them.
enum class Audience { Player, Onlooker, Nobody };
Audience TheAudience();
// Before each frame: tells the game of a sleep that no event has told of, as that of a closed laptop.
void NoticeSleep();
// Before each frame, too: shows or hides the screen keyboard as the game wants it, and tells the input method what has
// become of its text and where the caret is. The sizes are those of Handle.
void FollowTextInput(glm::ivec2 window, glm::ivec2 picture);
}  // namespace WindowEvents
