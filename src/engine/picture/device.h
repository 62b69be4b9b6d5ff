#pragma once

#include <filesystem>
#include <optional>
#include <string>

#include <glm/glm.hpp>

struct Pixels;

// The window and its graphics card, or the same without a display. Textures (texture.h) and shaders (shader.h) are
// drawn here. Game logic never needs an open device: unit tests and the server have none.
namespace Device {
// Whether this machine could show a window: there is a display, and it answers.
bool HasDisplay();
// Opens a window of that size, as window_place.h says, or where the player has left it. Not visible, everything is
// drawn off the screen. False, with a line in the log, when the machine can't draw at all. A process may do it once.
bool Open(glm::ivec2 size, bool visible, const std::string& title);
// What the desktop shows for the window.
void SetIcon(const Pixels& icon);
void Close();
bool IsOpen();
bool IsVisible();

// The size of the picture in pixels. Without a device it is what was asked for last, 1080 × 1920 at first; tests may
// set it.
glm::ivec2 Size();
void SetSize(glm::ivec2 size);
// How much of it the device keeps to itself, below and above, in pixels: a notch, the strip of the home gesture. What
// one taps stays clear of them. Our windows have none; plays and tests set it to see a phone's.
glm::ivec2 Notch();
void SetNotch(glm::ivec2 belowAndAbove);
// Of the display. A picture that nobody sees counts as a phone's, 2.6 inches wide.
float DotsPerInch();

// Whether a graphics card draws, and not the processor. Tests set it.
bool HasGraphicsCard();
void SetGraphicsCard(bool has);
// Of the graphics card, in megabytes; none where it doesn't tell. Tests set it.
std::optional<int> GraphicsMemory();
void SetGraphicsMemory(std::optional<int> megabytes);

// Shakes the device once, where it can.
void Vibrate();
// How many pictures a second the screen can show; 60 where there is none.
float RefreshRate();

// Hands what happened to the window since the last call to the input and the application. Waits while the window is out
// of sight.
void PumpEvents();
// Waits so many seconds, or until something happens to the window.
void AwaitEvent(double seconds);
// Shows what was drawn since the last call.
void Show();

// For the parts of the picture: what they draw from here on is seen.
void BeginPicture();
// What glReadPixels reads, from the lower left corner on.
Pixels Read(glm::ivec2 size);
// Draws the picture as things stand now and reads it back, larger than the window if its shorter side has fewer pixels
// than that; Screenshot saves it as a PNG.
Pixels Capture(int leastSide = 0);
bool Screenshot(const std::filesystem::path& file);
}  // namespace Device
