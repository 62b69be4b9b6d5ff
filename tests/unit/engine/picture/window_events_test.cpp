/*
 * Hands SDL events made by hand to WindowEvents and checks what reaches the game through Input,
 * the components and TheAudience. Events go in first, then a frame runs, and strokes and the Back
 * key are read after it. The tests cover a sleep that shows itself only as a long frame, keys that
 * repeat, text from an input method, commands on other keyboard layouts, and who is looking at the
 * picture.
 */
#include "engine/picture/window_events.h"

#include <SDL.h>

#include "../world_test.h"
#include "engine/input.h"

namespace {
using testing::ElementsAre;
using testing::IsEmpty;

class WindowEventsTest : public WorldTest {
protected:
    class Sleeper : public Component {
    public:
        void OnPause(bool asleep) override { Note(asleep ? "asleep" : "awake"); }
        void OnFocus(bool gained) override { Note(gained ? "focus" : "no focus"); }
    };

    static void Handle(SDL_WindowEventID event) {
        SDL_Event all{.type = SDL_WINDOWEVENT};
        all.window.event = static_cast<Uint8>(event);
        WindowEvents::Handle(all, {}, {});
    }

    // The frames of a window, each of which took so long.
    static void Show(double seconds, int count = 1) {
        for (int i = 0; i < count; ++i) {
            WindowEvents::NoticeSleep();
            Frames(1, seconds);
        }
        // Without this call the length of the last frame would go unnoticed, and Show(3600) has
        // only that one.
        WindowEvents::NoticeSleep();
    }
};

TEST_F(WindowEventsTest, ASleepThatNobodyAnnouncedIsTold) {
    SceneObject::Create("sleeper")->Add<Sleeper>();
    Handle(SDL_WINDOWEVENT_FOCUS_GAINED);
    Show(1 / 30.0);
    Notes();

    Show(2, 20);  // however slow the machine is
    EXPECT_THAT(Notes(), IsEmpty());

    Show(3600);
    // The window had the focus, so it is taken away before the sleep and given back after it.
    EXPECT_THAT(Notes(), ElementsAre("no focus", "asleep", "awake", "focus"));

    Handle(SDL_WINDOWEVENT_FOCUS_LOST);
    Notes();
    Show(3600);
    // There is no focus to lose or regain now, so only the sleep itself is told.
    EXPECT_THAT(Notes(), ElementsAre("asleep", "awake"));

    Handle(SDL_WINDOWEVENT_MINIMIZED);
    // The pause is ended by hand between minimizing and restoring, so the short frame below must
    // not tell of it again.
    World::Pause(false, 3600);
    Handle(SDL_WINDOWEVENT_RESTORED);
    Notes();
    Show(1 / 30.0);
    EXPECT_THAT(Notes(), IsEmpty()) << "told a second time";
}

TEST_F(WindowEventsTest, AHeldKeyAnswersOnceAndErasesOn) {
    const auto hold = [](SDL_Keycode code) {
        SDL_Event key{.type = SDL_KEYDOWN};
        key.key.keysym.sym = code;
        // The event's own repeat field counts the loop: 0 is the first press, 1 and 2 are repeats,
        // and all three fall into one frame.
        for (key.key.repeat = 0; key.key.repeat < 3; ++key.key.repeat) WindowEvents::Handle(key, {}, {});
        Frames();
        return Input::Strokes().size();
    };
    EXPECT_EQ(hold(SDLK_RETURN), 1U);
    EXPECT_EQ(hold(SDLK_BACKSPACE), 3U);
}

TEST_F(WindowEventsTest, AnInputMethodHasTheKeysAsLongAsTextIsWanted) {
    const auto escapes = [] {
        SDL_Event key{.type = SDL_KEYDOWN};
        key.key.keysym.sym = SDLK_ESCAPE;
        WindowEvents::Handle(key, {}, {});
        Frames();
        return Input::BackPressed();
    };
    Input::SetTextWanted(true);
    // While something is being composed and text is wanted, Escape belongs to the input method and
    // does not count as Back.
    Input::FeedComposition("ㅎ");
    EXPECT_FALSE(escapes());
    Input::SetTextWanted(false);  // a message covers the input
    EXPECT_TRUE(escapes());
}

// What the window tells while an input method is at work, and what was typed.
TEST_F(WindowEventsTest, WhatAnInputMethodComposesIsTypedOnceAndInOrder) {
    const auto event = [](auto type, const char* text) {
        SDL_Event made{.type = type};
        // SDL_TEXTEDITING and SDL_TEXTINPUT keep their text at the same place in the event, so
        // made.text serves for both.
        std::string(text).copy(made.text.text, sizeof made.text.text - 1);
        return made;
    };
    const auto composes = [&](const char* text) { return event(SDL_TEXTEDITING, text); };
    const auto writes = [&](const char* text) { return event(SDL_TEXTINPUT, text); };
    const auto key = [](SDL_Keycode code, uint16_t modifiers = 0) {
        SDL_Event made{.type = SDL_KEYDOWN};
        made.key.keysym = {.scancode = SDL_GetScancodeFromKey(code), .sym = code, .mod = modifiers};
        return made;
    };
    SDL_Event leaves{.type = SDL_WINDOWEVENT};
    leaves.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
    constexpr auto Taps = std::nullopt;  // the game keeps what stands there

    // The events stand in the order in which they arrive. A composition holds back the keys after
    // it: in the first case the 1 is written before the final 래 and still comes out behind it. If
    // nothing more is heard from the method, the composed text is typed as it stood; if it is
    // emptied and nothing is written, nothing is typed. A text that was typed when the focus went
    // must not come again when the method writes it late, not even in pieces.
    const struct {
        const char* what;
        std::vector<std::optional<SDL_Event>> events;
        const char* expected;
    } cases[]{
        {"a digit ends a syllable", {composes("래"), key(SDLK_1), writes("1"), writes("래"), composes("")}, "래1"},
        {"in one frame with the syllable before it",
         {composes("골"), key(SDLK_1), writes("1"), writes("고"), composes("래"), writes("래"), composes("")},
         "고래1"},
        {"so does Enter", {composes("래"), key(SDLK_RETURN), writes("래"), composes("")}, "래<Enter>"},
        {"told the other way around", {composes("래"), key(SDLK_1), writes("1"), composes(""), writes("래")}, "래1"},
        {"so does a command", {composes("래"), key(SDLK_a, KMOD_LCTRL), writes("래"), composes("")}, "래<All>"},
        {"Escape is for it", {composes("래"), key(SDLK_ESCAPE), writes("래"), composes("")}, "래"},
        {"then for the game", {composes("래"), writes("래"), composes(""), key(SDLK_ESCAPE)}, "래<Back>"},
        {"it takes that back", {composes("래"), composes("")}, ""},
        {"it is gone", {composes("래"), key(SDLK_a), writes("a")}, "래a"},
        {"Escape, and it is gone", {composes("래"), key(SDLK_ESCAPE)}, "래"},
        {"another window", {composes("래"), leaves, composes(""), writes("래")}, "래"},
        {"and in two pieces", {composes("くじら"), leaves, composes(""), writes("くじ"), writes("ら")}, "くじら"},
        {"a tap", {composes("래"), Taps, writes("래"), composes("ㄹ"), writes("래")}, "래"},
        {"a key that wrote nothing", {key(SDLK_w), composes("래"), writes("래")}, "래"},
    };
    for (const auto& each : cases) {
        World::Reset();
        Input::SetTextWanted(true);
        std::string typed;
        // Adds what one frame typed; Back is put behind the strokes of its frame, whichever came
        // first.
        const auto frame = [&] {
            Frames();
            for (const Input::Stroke& stroke : Input::Strokes())
                typed += stroke.key == Input::Key::Enter       ? "<Enter>"
                         : stroke.key == Input::Key::SelectAll ? "<All>"
                                                               : stroke.text;
            if (Input::BackPressed()) typed += "<Back>";
            WindowEvents::FollowTextInput({}, {});
        };
        for (const auto& happens : each.events) {
            if (happens) {
                WindowEvents::Handle(*happens, {}, {});
                continue;
            }
            Input::EndComposition();
            frame();
        }
        frame();
        // typed gathers over both frames, so a text that came a second time in the later one would
        // show.
        frame();
        EXPECT_EQ(typed, each.expected) << each.what;
    }
}

// What a window tells of a key that was pressed, with what it writes there.
TEST_F(WindowEventsTest, CommandsWriteNoLettersOnAnyKeyboard) {
    using enum Input::Key;
    constexpr uint16_t Control = KMOD_LCTRL, Alt = KMOD_LALT, AltGraph = KMOD_RALT;
    // Where the key gives a Latin letter, the letter decides, as for a on the Q place; otherwise
    // the place does, as for ф on the A place. With Control or the left Alt the text that comes
    // along is dropped, while the right Alt serves for writing, as with @.
    const struct {
        SDL_Scancode place;
        SDL_Keycode key;
        uint16_t modifiers;
        const char* writes;
        std::vector<Input::Key> expected;
    } cases[]{{SDL_SCANCODE_A, SDLK_a, 0, "a", {Text}},
              {SDL_SCANCODE_A, SDLK_a, Control, "", {SelectAll}},
              {SDL_SCANCODE_Q, SDLK_a, Control, "", {SelectAll}},  // on a French keyboard
              {SDL_SCANCODE_A, U'ф', Control, "ф", {SelectAll}},
              {SDL_SCANCODE_C, U'с', Control, "с", {Copy}},
              {SDL_SCANCODE_A, U'ф', 0, "ф", {Text}},
              {SDL_SCANCODE_A, SDLK_a, Alt, "a", {}},
              {SDL_SCANCODE_Q, SDLK_q, AltGraph, "@", {Text}}};
    for (const auto& each : cases) {
        SDL_Event event{.type = SDL_KEYDOWN};
        event.key.keysym = {.scancode = each.place, .sym = each.key, .mod = each.modifiers};
        WindowEvents::Handle(event, {}, {});
        event = {.type = SDL_TEXTINPUT};
        std::string(each.writes).copy(event.text.text, sizeof event.text.text - 1);
        if (*each.writes) WindowEvents::Handle(event, {}, {});
        Frames();
        std::vector<Input::Key> strokes;
        for (const Input::Stroke& stroke : Input::Strokes()) strokes.push_back(stroke.key);
        EXPECT_EQ(strokes, each.expected) << SDL_GetScancodeName(each.place) << ' ' << each.writes;
    }
}

TEST_F(WindowEventsTest, KnowsForWhomThePictureIs) {
    using enum WindowEvents::Audience;
    const auto move = [] {
        SDL_Event motion{.type = SDL_MOUSEMOTION};
        WindowEvents::Handle(motion, {100, 100}, {100, 100});
        Frames();
    };
    Handle(SDL_WINDOWEVENT_FOCUS_GAINED);
    move();
    EXPECT_EQ(WindowEvents::TheAudience(), Player);
    // After 61 frames of one second each without input the player counts as an onlooker, until the
    // mouse moves again.
    Frames(61, 1);
    EXPECT_EQ(WindowEvents::TheAudience(), Onlooker);
    move();
    EXPECT_EQ(WindowEvents::TheAudience(), Player);

    Handle(SDL_WINDOWEVENT_FOCUS_LOST);
    Frames(3, 1);
    move();  // on its way to another window
    EXPECT_EQ(WindowEvents::TheAudience(), Nobody);
    // Without the focus a movement of the mouse does not make a player, but a turn of the wheel
    // does.
    Input::FeedWheel(1, {});
    Frames();
    EXPECT_EQ(WindowEvents::TheAudience(), Player);
    Handle(SDL_WINDOWEVENT_MINIMIZED);
    EXPECT_EQ(WindowEvents::TheAudience(), Nobody);
    World::Reset();
    // That the window was minimized does not outlast a reset of the world.
    EXPECT_NE(WindowEvents::TheAudience(), Nobody);
}
}  // namespace
