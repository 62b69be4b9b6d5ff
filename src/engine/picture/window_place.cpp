/*
 * Remembers the window's place as a line of text in Preferences. Restore() reads it, fits it to
 * today's desktop and applies it; Follow() then compares the window with it in each frame and
 * writes a new one once it has stayed the same for a second. s_kept also supplies the ordinary
 * corner and size while the window is maximized or fills the screen, and s_behind carries the
 * maximized state through full screen.
 */
#include "engine/picture/window_place.h"

#include <sstream>

#include <SDL.h>

#include "engine/preferences.h"
#include "engine/time.h"

namespace {
constexpr const char* Kept = "Window";
constexpr uint32_t States = SDL_WINDOW_MAXIMIZED | SDL_WINDOW_FULLSCREEN_DESKTOP;

struct Place {
    glm::ivec2 corner{0}, size{0};
    uint32_t state = 0;  // of States
    glm::ivec2 frame = WindowPlace::UsualFrame;

    bool operator==(const Place&) const = default;
};
Place s_kept, s_seen;
uint32_t s_behind = 0;  // SDL_WINDOW_MAXIMIZED if it was that before it filled the screen, which makes SDL forget it
double s_since = 0;     // Time::Running(), when the window was seen there first

// Five numbers are required, and the frame's two may be missing: "100 50 540 960 0" gets the usual
// frame. Empty text fails at the first number and counts as no place.
std::optional<Place> Read() {
    std::istringstream text(Preferences::GetText(Kept));
    Place place;
    text >> place.corner.x >> place.corner.y >> place.size.x >> place.size.y >> place.state;
    if (!text || place.size.x <= 0 || place.size.y <= 0) return std::nullopt;
    if (glm::ivec2 frame; text >> frame.x >> frame.y) place.frame = frame;
    return place;
}

// What panels and the like leave free of it.
std::optional<SDL_Rect> RoomOn(int display) {
    SDL_Rect room;
    return SDL_GetDisplayUsableBounds(std::max(display, 0), &room) == 0 ? std::optional(room) : std::nullopt;
}

// The screen of the last time may have gone, or become smaller.
void BringOntoDesktop(Place& place) {
    const SDL_Rect area{place.corner.x, place.corner.y, place.size.x, place.size.y};
    const auto room = RoomOn(SDL_GetRectDisplayIndex(&area));
    if (!room) return;
    const glm::ivec2 corner{room->x, room->y}, size{room->w, room->h};
    if (glm::any(glm::greaterThan(place.size + place.frame, size)))
        place.size = WindowPlace::Fit(place.size, size, place.frame);
    // The frame needs room as well: on a free area of 1920 x 1040 from 0, 0, a window of 540 x 960
    // with the usual frame can start at 1380, 40 at most.
    place.corner = glm::clamp(place.corner, corner, corner + size - place.size - place.frame);
}

bool IsFull(SDL_Window* window) { return SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN; }
bool IsX11() { return std::string_view(SDL_GetCurrentVideoDriver()) == "x11"; }

// Where it has to be put to lie there again: its frame is set upon that place, too.
void ReadPlace(SDL_Window* window, Place& place) {
    SDL_GetWindowPosition(window, &place.corner.x, &place.corner.y);
    SDL_GetWindowSize(window, &place.size.x, &place.size.y);
    int top = 0, left = 0, bottom = 0, right = 0;
    // Elsewhere, or when the borders can't be had, the corner stays as SDL tells it and the frame
    // as the caller passed it.
    if (!IsX11() || SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right) != 0) return;
    place.corner -= glm::ivec2(left, top);
    place.frame = {left + right, top + bottom};
}

// Where windows are counted in pixels, a dense screen shows them small. Not every screen tells how dense it is.
float PixelsPerUnit(int display) {
    constexpr float UsualDots = 96, UsualHeight = 1080;
    if (!IsX11()) return 1;
    float dots = 0;
    SDL_Rect bounds{};
    // Without a density the height stands in for it: 2160 rows count as 192 dots, thus 2 pixels a
    // unit. If both calls fail, dots stays 0 and the clamp makes it 1.
    if (SDL_GetDisplayDPI(display, &dots, nullptr, nullptr) != 0 && SDL_GetDisplayBounds(display, &bounds) == 0)
        dots = UsualDots * static_cast<float>(bounds.h) / UsualHeight;
    return std::clamp(dots / UsualDots, 1.0f, 4.0f);
}
}  // namespace

// The tighter side decides for both, which keeps the shape: 540 x 960 in a room of 1280 x 760 with
// the usual frame has 720 rows left, so it shrinks by 0.75 to 405 x 720. It never grows, nor goes
// below a tenth.
glm::ivec2 WindowPlace::Fit(glm::ivec2 size, glm::ivec2 room, glm::ivec2 frame) {
    const glm::vec2 share = glm::vec2(room - frame) / glm::vec2(size);
    return glm::vec2(size) * std::clamp(std::min(share.x, share.y), 0.1f, 1.0f);
}

void WindowPlace::Restore(SDL_Window* window, glm::ivec2 usual) {
    auto place = Read();
    if (!place) {
        const int display = std::max(SDL_GetWindowDisplayIndex(window), 0);
        const glm::ivec2 wanted = glm::round(glm::vec2(usual) * PixelsPerUnit(display));
        const auto room = RoomOn(display);
        const glm::ivec2 size = room ? Fit(wanted, {room->w, room->h}) : wanted;
        SDL_SetWindowSize(window, size.x, size.y);
        if (!room) return;
        const glm::ivec2 corner = glm::ivec2(room->x, room->y) + (glm::ivec2(room->w, room->h) - size - UsualFrame) / 2;
        SDL_SetWindowPosition(window, corner.x, corner.y);
        return;
    }
    BringOntoDesktop(*place);
    s_kept = *place;
    SDL_SetWindowSize(window, place->size.x, place->size.y);
    SDL_SetWindowPosition(window, place->corner.x, place->corner.y);
    // Maximizing comes after the size and corner, which are the ordinary ones, and before full
    // screen, because ToggleFullScreen() looks at the maximized flag.
    if (place->state & SDL_WINDOW_MAXIMIZED) SDL_MaximizeWindow(window);
    if (place->state & SDL_WINDOW_FULLSCREEN) ToggleFullScreen(window);
}

void WindowPlace::Follow(SDL_Window* window) {
    constexpr double RestSeconds = 1;
    const uint32_t flags = SDL_GetWindowFlags(window);
    if (flags & SDL_WINDOW_MINIMIZED) return;
    // A window that is maximized or fills the screen changes only the state; its corner, size and
    // frame stay those of the ordinary window.
    Place now = s_kept;
    now.state = flags & States;
    if (IsFull(window)) now.state |= s_behind;
    if (now.state == 0) ReadPlace(window, now);
    // Each change starts the wait again, so dragging writes nothing. If the window last moves at
    // 5.8 seconds, its place is written from 6.8 on.
    if (now != s_seen) {
        s_seen = now;
        s_since = Time::Running();
    }
    if (now == s_kept || Time::Running() - s_since < RestSeconds) return;
    s_kept = now;
    // Read() takes the numbers in this same order.
    Preferences::SetText(Kept, fmt::format("{} {} {} {} {} {} {}", now.corner.x, now.corner.y, now.size.x, now.size.y,
                                           now.state, now.frame.x, now.frame.y));
}

void WindowPlace::ToggleFullScreen(SDL_Window* window) {
    if (!IsFull(window)) {
        s_behind = SDL_GetWindowFlags(window) & SDL_WINDOW_MAXIMIZED;
        SDL_SetWindowFullscreen(window, SDL_WINDOW_FULLSCREEN_DESKTOP);
        return;
    }
    SDL_SetWindowFullscreen(window, 0);
    if (std::exchange(s_behind, 0)) SDL_MaximizeWindow(window);
}
