#include "engine/picture/window_events.h"

#include <SDL.h>
#include <cstring>

#include "engine/input.h"
#include "engine/sound/mixer.h"
#include "engine/sound/sound.h"
#include "engine/time.h"
#include "engine/world.h"

namespace {
using Phase = Input::Touch::Phase;

constexpr double LongestFrame = 10;  // in seconds, with a scene to load

struct State {
    bool asleep = false;
    bool hasFocus = false;
    bool isBehind = false;   // another window has taken the focus
    bool isCommand = false;  // the key that went down or up last writes nothing
    bool writes = false;     // the text of the key that went down last comes next
    double lastAwake = 0;    // Time::Running()

    std::string composed;  // what the input method hasn't finished
    std::string kept;      // what the game has kept of that: the input method may still send it
    // A key that ends a composition is told of before the text that the input method finishes because of it.
    bool awaitsText = false;
    bool hasText = false;  // some: what it composes next shows whether that was all
    std::vector<Input::Stroke> later;
    Input::Caret caret;  // as the input method knows it
};
State s_state;
[[maybe_unused]] const bool s_isReset = [] {
    World::AddReset([] {
        s_state = {};
        Sound::TheMixer().SetAsleep(false);
    });
    return true;
}();

void SetAsleep(bool asleep) {
    if (std::exchange(s_state.asleep, asleep) == asleep) return;
    if (asleep) Input::CancelTouches();
    s_state.lastAwake = Time::Running();
    Sound::TheMixer().SetAsleep(asleep);
    World::Pause(asleep);
}

// It begins anew with the next frame.
void StopInputMethod() {
    s_state.kept = std::exchange(s_state.composed, {});
    SDL_StopTextInput();
}

// For an input method that won't do it: it has gone, or the player is at another window.
void FinishComposition() {
    if (Input::Composition().empty()) return;
    Input::FeedStroke({.text = std::string(Input::Composition())});
    Input::EndComposition();
    StopInputMethod();
}

void SetFocus(bool gained) {
    s_state.hasFocus = gained;
    s_state.isBehind = !gained;
    if (!gained) {
        Input::CancelTouches();
        FinishComposition();
    }
    World::Focus(gained);
}

void HandleWindow(const SDL_WindowEvent& window) {
    switch (window.event) {
    case SDL_WINDOWEVENT_MINIMIZED:
        return SetAsleep(true);
    case SDL_WINDOWEVENT_RESTORED:
        return SetAsleep(false);
    case SDL_WINDOWEVENT_FOCUS_GAINED:
        return SetFocus(true);
    case SDL_WINDOWEVENT_FOCUS_LOST:
        return SetFocus(false);
    }
}

// The right Alt key writes what has no key of its own.
bool IsCommand(uint16_t modifiers) {
    return (modifiers & (KMOD_CTRL | KMOD_GUI | KMOD_LALT)) && !(modifiers & KMOD_RALT);
}

// Keyboards that write other letters command by the places of the Latin ones.
SDL_Keycode LatinOf(const SDL_Keysym& key) {
    const bool isOther = key.sym > SDLK_DELETE && key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z;
    return isOther ? SDLK_a + (key.scancode - SDL_SCANCODE_A) : key.sym;
}

// Whether the next text is the key's own.
bool Writes(const SDL_Keysym& key) {
    const SDL_Scancode place = key.scancode;
    if (place >= SDL_SCANCODE_KP_DIVIDE && place <= SDL_SCANCODE_KP_PLUS) return true;
    if (place >= SDL_SCANCODE_KP_1 && place <= SDL_SCANCODE_KP_PERIOD) return key.mod & KMOD_NUM;
    if (key.sym < SDLK_DELETE) return key.sym >= SDLK_SPACE && !(key.mod & KMOD_CTRL);
    return key.sym != SDLK_DELETE && !(key.sym & SDLK_SCANCODE_MASK);
}

void Feed(Input::Stroke stroke) {
    s_state.awaitsText |= !Input::Composition().empty();
    if (s_state.awaitsText) return s_state.later.push_back(std::move(stroke));
    Input::FeedStroke(std::move(stroke));
}

void FeedLater() {
    s_state.awaitsText = s_state.hasText = false;
    for (Input::Stroke& stroke : std::exchange(s_state.later, {})) Input::FeedStroke(std::move(stroke));
}

void HandleText(const char* text) {
    const bool isOfKey = std::exchange(s_state.writes, false);
    if (s_state.isCommand && (isOfKey || Input::Composition().empty())) return;
    if (isOfKey) return Feed({.text = text});
    if (s_state.kept.starts_with(text)) {  // it may come in pieces
        s_state.kept.erase(0, std::strlen(text));
        return;
    }
    s_state.kept.clear();
    s_state.composed.clear();
    s_state.hasText = !Input::Composition().empty();
    Input::FeedComposition({});
    Input::FeedStroke({.text = text});
    if (!s_state.hasText) FeedLater();
}

void HandleComposition(const char* text) {
    s_state.writes = false;
    s_state.composed = text;
    if (*text) s_state.kept.clear();
    Input::FeedComposition(text);
    if (std::exchange(s_state.hasText, false) && !*text) FeedLater();
}

// What the input method has taken doesn't come here.
void HandleKey(const SDL_KeyboardEvent& key) {
    s_state.isCommand = IsCommand(key.keysym.mod);
    if (key.type == SDL_KEYUP) return;
    s_state.writes = Writes(key.keysym);
    s_state.kept.clear();
    static constexpr std::pair<SDL_Keycode, Input::Key> keys[] = {
        {SDLK_BACKSPACE, Input::Key::Backspace}, {SDLK_DELETE, Input::Key::Delete}, {SDLK_LEFT, Input::Key::Left},
        {SDLK_RIGHT, Input::Key::Right},         {SDLK_HOME, Input::Key::Home},     {SDLK_END, Input::Key::End},
        {SDLK_RETURN, Input::Key::Enter},        {SDLK_KP_ENTER, Input::Key::Enter}};
    static constexpr std::pair<SDL_Keycode, Input::Key> withControl[] = {{SDLK_a, Input::Key::SelectAll},
                                                                         {SDLK_c, Input::Key::Copy},
                                                                         {SDLK_x, Input::Key::Cut},
                                                                         {SDLK_v, Input::Key::Paste}};

    const SDL_Keycode code = key.keysym.sym;
    const bool shift = key.keysym.mod & KMOD_SHIFT;
    if ((code == SDLK_ESCAPE || code == SDLK_AC_BACK) && !key.repeat) {
        if (Input::Composition().empty()) return Input::FeedBack();
        s_state.awaitsText = true;
        return;
    }
    if ((code == SDLK_RETURN || code == SDLK_KP_ENTER) && key.repeat) return;  // a key that is held answers once
    const auto feed = [&](const auto& table, SDL_Keycode pressed) {
        for (const auto& [each, meaning] : table)
            if (each == pressed) Feed({.key = meaning, .shift = shift});
    };
    feed(keys, code);
    if (key.keysym.mod & (KMOD_CTRL | KMOD_GUI)) feed(withControl, LatinOf(key.keysym));
}
}  // namespace

void WindowEvents::Handle(const SDL_Event& event, glm::ivec2 window, glm::ivec2 picture) {
    // The window counts from its top left corner.
    const auto share = [&](float x, float y) { return glm::vec2(x, 1 - y) * glm::vec2(picture); };
    const auto place = [&](int x, int y) {
        const glm::vec2 part = glm::vec2(x, y) / glm::vec2(glm::max(window, 1));
        return share(part.x, part.y);
    };
    const auto finger = [&](Phase phase) {
        Input::FeedTouch(static_cast<int32_t>(event.tfinger.fingerId & 0x7fffffff), phase,
                         share(event.tfinger.x, event.tfinger.y));
    };
    switch (event.type) {
    case SDL_QUIT:
        return World::Quit();
    case SDL_WINDOWEVENT:
        return HandleWindow(event.window);
    case SDL_APP_WILLENTERBACKGROUND:
        return SetAsleep(true);
    case SDL_APP_DIDENTERFOREGROUND:
        return SetAsleep(false);
    case SDL_KEYDOWN:
    case SDL_KEYUP:
        return HandleKey(event.key);
    case SDL_TEXTINPUT:
        return HandleText(event.text.text);
    case SDL_TEXTEDITING:
        return HandleComposition(event.edit.text);
    case SDL_TEXTEDITING_EXT:
        HandleComposition(event.editExt.text);
        return SDL_free(event.editExt.text);

    case SDL_FINGERDOWN:
        return finger(Phase::Began);
    case SDL_FINGERMOTION:
        return finger(Phase::Moved);
    case SDL_FINGERUP:
        return finger(Phase::Ended);
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        // A finger also reports as a mouse, which is told apart by its name.
        if (event.button.which != SDL_TOUCH_MOUSEID && event.button.button == SDL_BUTTON_LEFT)
            Input::FeedTouch(Input::MouseId, event.type == SDL_MOUSEBUTTONDOWN ? Phase::Began : Phase::Ended,
                             place(event.button.x, event.button.y));
        return;
    case SDL_MOUSEMOTION:
        if (event.motion.which == SDL_TOUCH_MOUSEID) return;
        if (event.motion.state & SDL_BUTTON_LMASK)
            Input::FeedTouch(Input::MouseId, Phase::Moved, place(event.motion.x, event.motion.y));
        else if (!s_state.isBehind)  // where the mouse may only be on its way
            Input::FeedPresence();
        return;
    case SDL_MOUSEWHEEL: {
        const float notches =
            event.wheel.direction == SDL_MOUSEWHEEL_FLIPPED ? -event.wheel.preciseY : event.wheel.preciseY;
        return Input::FeedWheel(notches, place(event.wheel.mouseX, event.wheel.mouseY));
    }
    }
}

bool WindowEvents::IsAsleep() { return s_state.asleep; }

WindowEvents::Audience WindowEvents::TheAudience() {
    constexpr double Glance = 2;  // the wheel also turns over a window behind
    constexpr double Patience = 60;
    const double alone = Input::SecondsAlone();
    if (s_state.asleep || (s_state.isBehind && alone > Glance)) return Audience::Nobody;
    return alone > Patience ? Audience::Onlooker : Audience::Player;
}

void WindowEvents::NoticeSleep() {
    const double now = Time::Running();
    if (now - std::exchange(s_state.lastAwake, now) < LongestFrame || s_state.asleep) return;
    const bool hadFocus = s_state.hasFocus;
    if (hadFocus) SetFocus(false);
    SetAsleep(true);
    SetAsleep(false);
    if (hadFocus) SetFocus(true);
}

void WindowEvents::FollowTextInput(glm::ivec2 window, glm::ivec2 picture) {
    if (s_state.awaitsText) {  // it would have come by now
        FinishComposition();
        FeedLater();
    }
    if (!s_state.composed.empty() && Input::Composition().empty()) StopInputMethod();
    if (Input::IsTextWanted() != static_cast<bool>(SDL_IsTextInputActive()))
        Input::IsTextWanted() ? SDL_StartTextInput() : SDL_StopTextInput();

    const Input::Caret& caret = Input::TheCaret();
    if (!Input::IsTextWanted() || caret == s_state.caret) return;
    s_state.caret = caret;
    const glm::vec2 scale = glm::vec2(window) / glm::vec2(glm::max(picture, 1));
    const glm::ivec2 top = glm::vec2(caret.foot.x, static_cast<float>(picture.y) - caret.foot.y - caret.height) * scale;
    const SDL_Rect place{top.x, top.y, 1, static_cast<int>(caret.height * scale.y)};
    SDL_SetTextInputRect(&place);
}
