/*
 * Gathers what the window or a play feeds and turns it into what one frame sees. BeginFrame ages
 * the touches, takes up queued events through TakeUp, moves the fed keys and wheel over, and lets
 * TellWatcher find out whether the input merely woke the game. Readers then see the same touches
 * and strokes until the next BeginFrame, while TakeBack uses up the back key. The composition
 * skips the queue and changes as soon as it is fed. All of it lives in s_state.
 */
#include "engine/input.h"

#include <deque>
#include <utility>

#include "engine/time.h"
#include "engine/world.h"

namespace {
struct TouchEvent {
    int32_t id;
    Input::Touch::Phase phase;
    glm::vec2 position;
};

struct State {
    std::deque<TouchEvent> events;
    std::vector<Input::Touch> touches;

    int fedBacks = 0;
    bool back = false;

    std::vector<Input::Stroke> fedStrokes;
    std::vector<Input::Stroke> strokes;
    std::string composition;
    bool textWanted = false;
    Input::Caret caret;

    float fedWheel = 0;
    float wheel = 0;
    glm::vec2 pointer{0};

    bool fedPresence = false;
    double lastSign = 0;  // Time::Running()
    std::function<bool()> watcher;
};
State s_state;

using Phase = Input::Touch::Phase;

Input::Touch* Find(int32_t id) {
    for (Input::Touch& touch : s_state.touches)
        if (touch.id == id) return &touch;
    return nullptr;
}

// Puts one event into the frame. False when it has to wait for the next: a touch shows only one beginning or end a
// frame, and several moves become one.
bool TakeUp(const TouchEvent& event) {
    Input::Touch* touch = Find(event.id);
    if (event.phase == Phase::Began) {
        if (touch) {
            // A beginning without an end before it: the end was lost.
            if (touch->phase != Phase::Began && !touch->IsOver()) touch->phase = Phase::Cancelled;
            // The event waits until the old touch is gone: two beginnings in a row show as Began,
            // Cancelled and Began again, over three frames.
            return false;
        }
        s_state.touches.push_back({.id = event.id, .position = event.position, .start = event.position});
        return true;
    }
    if (!touch || touch->IsOver()) return true;  // an end without a beginning means nothing
    // The beginning has to be seen for one frame first; this event gets its turn in the next.
    if (touch->phase == Phase::Began) return false;
    touch->phase = event.phase;
    // Adds up over the frame: moves from 10 to 14 and on to 20 give a delta of 10.
    touch->delta += event.position - touch->position;
    touch->position = event.position;
    return true;
}

void TellWatcher() {
    State& state = s_state;
    // The fed presence stands first so that it is reset in any case. Further back, || could skip
    // it and leave it for a later frame.
    const bool isThere = std::exchange(state.fedPresence, false) || !state.touches.empty() || !state.strokes.empty() ||
                         state.back || state.wheel != 0;
    if (isThere) state.lastSign = Time::Running();
    bool wakes = false;
    if (isThere && state.watcher) World::Try(nullptr, "whoever watches the input", [&] { wakes = state.watcher(); });
    if (wakes) {
        state.back = false;
        state.strokes.clear();
        state.wheel = 0;
    }
    // The second finger of a pinch does as the first.
    const bool joins = std::ranges::any_of(state.touches, &Input::Touch::wakes);
    // Set in the frame in which the touch begins and not changed afterwards, so it holds until the
    // finger lifts.
    for (Input::Touch& touch : state.touches)
        if (touch.phase == Phase::Began) touch.wakes = wakes || joins;
}
}  // namespace

std::span<const Input::Touch> Input::Touches() { return s_state.touches; }
const Input::Touch* Input::FindTouch(int32_t id) { return Find(id); }
bool Input::BackPressed() { return s_state.back; }
bool Input::TakeBack() { return std::exchange(s_state.back, false); }
std::span<const Input::Stroke> Input::Strokes() { return s_state.strokes; }
std::string_view Input::Composition() { return s_state.composition; }
void Input::EndComposition() { s_state.composition.clear(); }
void Input::SetTextWanted(bool wanted) {
    s_state.textWanted = wanted;
    if (!wanted) EndComposition();
}
bool Input::IsTextWanted() { return s_state.textWanted; }
void Input::SetCaret(const Caret& caret) { s_state.caret = caret; }
const Input::Caret& Input::TheCaret() { return s_state.caret; }
float Input::Wheel() { return s_state.wheel; }
glm::vec2 Input::Pointer() { return s_state.pointer; }

void Input::SetWatcher(std::function<bool()> watcher) { s_state.watcher = std::move(watcher); }

double Input::SecondsAlone() { return Time::Running() - s_state.lastSign; }

void Input::FeedTouch(int32_t id, Touch::Phase phase, glm::vec2 position) {
    s_state.events.push_back({id, phase, position});
}
void Input::FeedBack() { ++s_state.fedBacks; }
void Input::FeedStroke(Stroke stroke) { s_state.fedStrokes.push_back(std::move(stroke)); }
void Input::FeedComposition(std::string text) { s_state.composition = std::move(text); }
void Input::FeedWheel(float notches, glm::vec2 pointer) {
    s_state.fedWheel += notches;
    s_state.pointer = pointer;
}

void Input::FeedPresence() { s_state.fedPresence = true; }

void Input::BeginFrame(float seconds) {
    // Touches that are over have had their last frame. Removing them before the events are taken
    // up lets the same finger begin again.
    std::erase_if(s_state.touches, [](const Touch& touch) { return touch.IsOver(); });
    for (Touch& touch : s_state.touches) {
        touch.phase = Phase::Held;
        touch.delta = {0, 0};
        touch.time += seconds;
    }

    // Events of one finger keep their order; one that waits holds back those after it, not the other fingers'.
    std::vector<int32_t> waiting;
    std::deque<TouchEvent> later;
    for (const TouchEvent& event : s_state.events)
        if (std::ranges::count(waiting, event.id) || !TakeUp(event)) {
            waiting.push_back(event.id);
            later.push_back(event);
        }
    s_state.events = std::move(later);
    // The finger that has been down longest leads the pointer, even over a position fed with the
    // wheel.
    if (const Touch* touch = s_state.touches.empty() ? nullptr : &s_state.touches.front())
        s_state.pointer = touch->position;

    // One press a frame: two fed at once show in two frames in a row.
    s_state.back = s_state.fedBacks > 0;
    if (s_state.back) --s_state.fedBacks;
    s_state.strokes = std::exchange(s_state.fedStrokes, {});
    s_state.wheel = std::exchange(s_state.fedWheel, 0.0f);
    TellWatcher();
}

// Feeds events instead of changing the touches, so the end shows in the next frame at the
// earliest, behind events of that finger still waiting.
void Input::CancelTouches() {
    for (const Touch& touch : s_state.touches)
        if (!touch.IsOver()) FeedTouch(touch.id, Phase::Cancelled, touch.position);
}

// The watcher goes as well, and SecondsAlone gives all of Time::Running() until the next sign.
void Input::Reset() { s_state = {}; }
