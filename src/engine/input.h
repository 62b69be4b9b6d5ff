#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <string>
#include <string_view>

#include <glm/glm.hpp>

// What the player's fingers, mouse and keys did in this frame. The window or a play feeds events; they are taken up at
// the start of the next frame, in order and without losing any: a finger that goes down and up between two frames is
// seen as Began in one frame and as Ended in the next. The interface and the gestures (world/) build on this; game code
// rarely needs it.
//
// Positions are pixels of the picture, from its bottom left corner, y up.
namespace Input {
struct Touch {
    enum class Phase : uint8_t { Began, Moved, Held, Ended, Cancelled };

    int32_t id = 0;  // the mouse's is MouseId
    Phase phase = Phase::Began;
    glm::vec2 position{0};
    glm::vec2 delta{0};  // since the last frame
    glm::vec2 start{0};  // where it began
    float time = 0;      // seconds since it began
    bool wakes = false;  // it only woke the game: it may drag the world, but presses nothing

    bool IsOver() const { return phase == Phase::Ended || phase == Phase::Cancelled; }
};
inline constexpr int32_t MouseId = -1;
inline constexpr int32_t KeyboardId = -2;  // of a touch that a key does

enum class Key : uint8_t { Text, Backspace, Delete, Left, Right, Home, End, Enter, SelectAll, Copy, Cut, Paste };

// One stroke of a keyboard: some text, or a key that edits it.
struct Stroke {
    Key key = Key::Text;
    std::string text;  // of Key::Text, UTF-8
    bool shift = false;
};

// In the order in which they began; one that is over is there for one last frame.
std::span<const Touch> Touches();
const Touch* FindTouch(int32_t id);

// The back key (Escape on a desktop) went down in this frame.
bool BackPressed();
// The same, for whoever lies above all others: nobody after it hears of the key.
bool TakeBack();

// What was typed in this frame, in order, and what an input method is still composing after that.
std::span<const Stroke> Strokes();
std::string_view Composition();
// Whoever edits has kept that as it stands: the input method begins anew.
void EndComposition();

// Whoever edits a text says so: the screen keyboard and the input method follow. False also ends the composition.
void SetTextWanted(bool wanted);
bool IsTextWanted();
// Where it is edited: the input method opens its list there.
struct Caret {
    glm::vec2 foot{0};
    float height = 0;

    bool operator==(const Caret&) const = default;
};
void SetCaret(const Caret& caret);
const Caret& TheCaret();

// Notches of the wheel in this frame, positive away from the player, and where the pointer is.
float Wheel();
glm::vec2 Pointer();

// Hears of every frame in which the player does something, before anybody else; a resting finger counts. True: that was
// to wake the game. Then the back key and what was typed are gone, and a finger that has just come presses nothing.
void SetWatcher(std::function<bool()> watcher);
// Real seconds since the last of these frames.
double SecondsAlone();

// For the window and for plays.
void FeedTouch(int32_t id, Touch::Phase phase, glm::vec2 position);
void FeedBack();
void FeedStroke(Stroke stroke);
void FeedComposition(std::string text);
void FeedWheel(float notches, glm::vec2 pointer);
// Somebody is there who touches nothing: the mouse moves, or a film is being taken.
void FeedPresence();

// Takes up what was fed since the last frame. The engine's input phase begins with it.
void BeginFrame(float seconds);
// Lifts every finger as Cancelled: the game lost the focus.
void CancelTouches();
// Forgets everything: the start of a test.
void Reset();
}  // namespace Input
