/*
 * Checks how a wanted size is shrunk to fit a desktop, and how a window is put back from the text
 * kept as the preference "Window". The first test is plain arithmetic. The second stores a text,
 * restores a real SDL window and reads its rectangle back.
 */
#include "engine/picture/window_place.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/preferences.h"

namespace {
TEST(WindowPlaceTest, AWindowKeepsItsShapeAndFitsOnTheDesktop) {
    EXPECT_EQ(WindowPlace::Fit({540, 960}, {1920, 1040}), glm::ivec2(540, 960));
    // The height is what limits here: 728 of 960 leaves 540 * 728 / 960 = 409.5, which is cut to
    // 409.
    EXPECT_EQ(WindowPlace::Fit({540, 960}, {1366, 768}), glm::ivec2(409, 728));
    EXPECT_EQ(WindowPlace::Fit({540, 960}, {270, 2000}), glm::ivec2(270, 480));
}

TEST(WindowPlaceTest, AWindowComesBackWhereItWasAsFarAsTheScreenIsStillThere) {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_VIDEO), 0) << SDL_GetError();
    SDL_Window* window = SDL_CreateWindow("", 0, 0, 100, 100, SDL_WINDOW_HIDDEN);
    // Without a last pair, 40 stay free below: 768 - 640 - 40 = 88. With "2 28" the corner is at
    // 1024 - 360 - 2 = 662 and 768 - 640 - 28 = 100.
    const struct {
        const char* kept;
        SDL_Rect expected;  // on a screen of 1024 x 768
    } cases[]{{"", {307, 0, 409, 728}},
              {"300 60 360 640 0", {300, 60, 360, 640}},
              {"300 60 540 960 0", {300, 0, 409, 728}},
              {"900 700 360 640 0", {664, 88, 360, 640}},
              {"900 700 360 640 0 2 28", {662, 100, 360, 640}},
              {"-2500 60 360 640 0", {0, 60, 360, 640}}};
    for (const auto& each : cases) {
        Preferences::SetText("Window", each.kept);
        WindowPlace::Restore(window, {540, 960});
        SDL_Rect place;
        SDL_GetWindowPosition(window, &place.x, &place.y);
        SDL_GetWindowSize(window, &place.w, &place.h);
        EXPECT_TRUE(SDL_RectEquals(&place, &each.expected))
            << each.kept << ": " << place.x << ' ' << place.y << ' ' << place.w << ' ' << place.h;
    }
    SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}
}  // namespace
