/*
 * Keeps the one window of the process and its OpenGL ES context in variables shared by the
 * functions here. Open fills them, SetSize may exchange the window under the same context, and
 * Close empties them. In each frame PumpEvents passes on what happened, BeginPicture points OpenGL
 * at the window, and Show swaps the buffers. While Capture takes a larger picture, a Surface and
 * its size stand in for the window's, so that the same drawing code fills it.
 */
#include "engine/picture/device.h"

#include <cstdlib>

#include <SDL.h>
#include <epoxy/gl.h>

#include "engine/log.h"
#include "engine/picture/end_of_display.h"
#include "engine/picture/picture.h"
#include "engine/picture/pixels.h"
#include "engine/picture/surface.h"
#include "engine/picture/window_events.h"
#include "engine/picture/window_place.h"
#include "engine/reminders.h"
#include "engine/world.h"

namespace {
SDL_Window* s_window = nullptr;
SDL_GLContext s_context = nullptr;
bool s_visible = false;
// Close doesn't set this back, so Open refuses a second time even after the first was closed or
// failed.
bool s_wasOpened = false;
glm::ivec2 s_size{1080, 1920};
glm::ivec2 s_notch{0};
const Surface* s_paper = nullptr;  // in place of the window, while a larger picture is being taken
bool s_hasGraphicsCard = false;
std::optional<int> s_graphicsMemory;

bool Begin(bool visible) {
    // Left to itself, SDL would at last take over the console, or draw to nowhere. For windows the player may have
    // named another driver in the environment.
    if (visible)
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "x11,wayland");
    else
        SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    // The game stands open all day: whoever plays keeps the screen bright by playing, and the desktop keeps its looks.
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");  // more than ten letters of Japanese at once
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    return SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
}

// SDL's message is read before closing, since closing may replace it. Gives false, so that Open
// can return it at once.
bool Fail(const char* what) {
    Log::Error("{}: {}", what, SDL_GetError());
    Device::Close();
    return false;
}

// A window for the screen starts hidden, so that Open can put it in its place before anybody sees
// it.
SDL_Window* MakeWindow(glm::ivec2 size, const char* title) {
    constexpr uint32_t Visible = SDL_WINDOW_HIDDEN | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    const uint32_t flags = SDL_WINDOW_OPENGL | (s_visible ? Visible : 0);
    return SDL_CreateWindow(title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y, flags);
}

// In pixels. Where the display scales its windows, this is more than SDL_GetWindowSize tells,
// which is why the event handlers get both sizes.
void ReadSize() { SDL_GL_GetDrawableSize(s_window, &s_size.x, &s_size.y); }

// Mesa's names for a processor that draws, and another's.
bool IsSoftware(std::string_view card) {
    // Looks for a part of the name, because a driver adds versions and other details to it.
    return std::ranges::any_of(std::initializer_list<std::string_view>{"llvmpipe", "softpipe", "SwiftShader"},
                               [card](std::string_view each) { return card.find(each) != card.npos; });
}

// Without a device the pixels are all zero, but the size is still right. With one, BeginPicture
// binds the window or the paper again after drawing, so that Read doesn't take its pixels from
// another framebuffer.
Pixels ReadPicture() {
    Picture::DrawFinest();
    if (!Device::IsOpen()) return {s_size, std::vector<glm::u8vec4>(static_cast<size_t>(s_size.x) * s_size.y)};
    Device::BeginPicture();
    return Device::Read(s_size);
}

// Until something happens to the window, which is minimised.
void Sleep() {
    // The wait ends every ten seconds to look for reminders that are due. With a null pointer SDL
    // leaves the event in the queue, where PumpEvents then finds it.
    constexpr int reminderMilliseconds = 10'000;
    while (!SDL_WaitEventTimeout(nullptr, reminderMilliseconds)) Reminders::ShowDue();
}
}  // namespace

bool Device::HasDisplay() {
    const bool isNamed = std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY") || std::getenv("SDL_VIDEODRIVER");
    // A name in the environment doesn't prove that the display answers, so SDL has to start on it.
    // It is stopped again, and s_wasOpened stays as it was: Open may follow.
    if (!isNamed || !Begin(true)) return false;
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    return true;
}

bool Device::Open(glm::ivec2 size, bool visible, const std::string& title) {
    // Textures, meshes and shaders know what the first one called them.
    if (std::exchange(s_wasOpened, true)) {
        Log::Error("the device can be opened only once in a process");
        return false;
    }
    s_size = size;
    s_visible = visible;
    if (!Begin(visible)) return Fail("no picture");

    // These must be set before the window is made, as SDL picks its pixel format by them.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    s_window = MakeWindow(size, title.c_str());
    if (!s_window) return Fail("no window");
    s_context = SDL_GL_CreateContext(s_window);
    if (!s_context) return Fail("no OpenGL ES 3");
    // On the screen, Show keeps to the refresh of the display; off the screen there is nothing to
    // wait for.
    SDL_GL_SetSwapInterval(s_visible ? 1 : 0);
    if (s_visible) {
        WindowPlace::Restore(s_window, size);
        SDL_ShowWindow(s_window);
        QuitWithDisplay();
    }
    // The window may have become another size than was asked for, by its restored place or by the
    // desktop.
    ReadSize();
    if (epoxy_has_gl_extension("GL_NVX_gpu_memory_info")) {
        // Stays 0 if the driver gives no answer, and then the memory counts as unknown. 8388608
        // kilobytes become 8192 megabytes.
        int kilobytes = 0;
        glGetIntegerv(GL_GPU_MEMORY_INFO_DEDICATED_VIDMEM_NVX, &kilobytes);
        if (kilobytes > 0) s_graphicsMemory = kilobytes / 1024;
    }
    const std::string_view card = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    s_hasGraphicsCard = !IsSoftware(card);
    Log::Info("picture {} x {} by {}", s_size.x, s_size.y, card);
    return true;
}

void Device::SetIcon(const Pixels& icon) {
    const auto* colours = reinterpret_cast<const uint8_t*>(icon.colours.data());
    // The surface only borrows the pixels, in rows of four bytes for each point, so the icon must
    // live until the surface is freed. SDL keeps a copy of its own for the window.
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint8_t*>(colours), icon.size.x, icon.size.y,
                                                              32, icon.size.x * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(s_window, surface);
    SDL_FreeSurface(surface);
}

// The context goes before the window it draws to. Both pointers are checked and then cleared, so
// this also works when Open got only halfway, or when called twice.
void Device::Close() {
    if (s_context) SDL_GL_DeleteContext(s_context);
    if (s_window) SDL_DestroyWindow(s_window);
    s_context = nullptr;
    s_window = nullptr;
    s_visible = false;
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool Device::IsOpen() { return s_context != nullptr; }
bool Device::IsVisible() { return s_visible; }
glm::ivec2 Device::Size() { return s_size; }
glm::ivec2 Device::Notch() { return s_notch; }
void Device::SetNotch(glm::ivec2 belowAndAbove) { s_notch = belowAndAbove; }

// Falls back to the phone's width also when SDL can't tell: 1080 pixels over 2.6 inches are about
// 415 dots per inch.
float Device::DotsPerInch() {
    constexpr float PhoneWidth = 2.6f;
    float dots = 0;
    if (s_visible) SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(s_window), &dots, nullptr, nullptr);
    return dots > 0 ? dots : static_cast<float>(s_size.x) / PhoneWidth;
}

bool Device::HasGraphicsCard() { return s_hasGraphicsCard; }
void Device::SetGraphicsCard(bool has) { s_hasGraphicsCard = has; }
std::optional<int> Device::GraphicsMemory() { return s_graphicsMemory; }
void Device::SetGraphicsMemory(std::optional<int> megabytes) { s_graphicsMemory = megabytes; }

void Device::Vibrate() {
    // Looked for once, at the first call, and kept open from then on. Where there is no motor it
    // stays null, and later calls do nothing.
    static SDL_Haptic* const motor = [] {
        SDL_Haptic* found = SDL_InitSubSystem(SDL_INIT_HAPTIC) == 0 ? SDL_HapticOpen(0) : nullptr;
        return found && SDL_HapticRumbleInit(found) == 0 ? found : nullptr;
    }();
    if (motor) SDL_HapticRumblePlay(motor, 0.5f, 400);
}

float Device::RefreshRate() {
    SDL_DisplayMode mode;
    const bool isKnown = s_visible && SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(s_window), &mode) == 0;
    // SDL gives a rate of 0 when it doesn't know it.
    return isKnown && mode.refresh_rate > 0 ? static_cast<float>(mode.refresh_rate) : 60;
}

// Without a window the size is just noted. With one, s_size is read back afterwards, since the
// desktop may grant another size.
void Device::SetSize(glm::ivec2 size) {
    if (!s_window) {
        s_size = size;
        return;
    }
    if (s_visible) {
        SDL_SetWindowSize(s_window, size.x, size.y);
    } else if (SDL_Window* window = MakeWindow(size, "")) {
        // Off the screen, a window can't grow.
        SDL_GL_MakeCurrent(window, s_context);
        // The context has moved to the new window before the old one is destroyed. Textures and
        // shaders belong to the context and so outlive the exchange.
        SDL_DestroyWindow(std::exchange(s_window, window));
    }
    ReadSize();
}

void Device::PumpEvents() {
    if (!s_window) return;
    WindowEvents::NoticeSleep();
    Reminders::ShowDue();
    glm::ivec2 window;
    SDL_GetWindowSize(s_window, &window.x, &window.y);
    WindowEvents::FollowTextInput(window, s_size);
    if (s_visible) WindowPlace::Follow(s_window);
    // Goes round again after a sleep, so that the events that ended it are handled before anything
    // else is drawn. Returns once the window is awake or the game is quitting.
    while (true) {
        SDL_Event event;
        while (SDL_PollEvent(&event)) {
            // Read before the event is handled, so that Handle already gets the new size in
            // pixels.
            if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) ReadSize();
            // A key held down repeats, which would switch back and forth.
            if (event.type == SDL_KEYDOWN && event.key.keysym.sym == SDLK_F11 && !event.key.repeat)
                WindowPlace::ToggleFullScreen(s_window);
            SDL_GetWindowSize(s_window, &window.x, &window.y);
            WindowEvents::Handle(event, window, s_size);
        }
        if (!WindowEvents::IsAsleep() || World::IsQuitting()) return;
        Sleep();
    }
}

void Device::AwaitEvent(double seconds) {
    // Rounded up, so that 0.0004 seconds become one millisecond and not a wait of 0. The event
    // stays in the queue for PumpEvents.
    if (seconds > 0) SDL_WaitEventTimeout(nullptr, static_cast<int>(std::ceil(seconds * 1000)));
}

void Device::Show() {
    if (s_window) SDL_GL_SwapWindow(s_window);
}

void Device::BeginPicture() {
    if (s_paper) return s_paper->Begin();
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    // The viewport is kept by the context and not by the framebuffer, so it is set along with it.
    glViewport(0, 0, s_size.x, s_size.y);
}

Pixels Device::Read(glm::ivec2 size) {
    // OpenGL's rows run from the bottom up, those of Pixels from the top down: of four rows, the
    // first comes from row 3. Whatever alpha was drawn, the result is opaque.
    Pixels pixels{size, std::vector<glm::u8vec4>(static_cast<size_t>(size.x) * size.y)};
    std::vector<glm::u8vec4> upwards(pixels.colours.size());
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, size.x, size.y, GL_RGBA, GL_UNSIGNED_BYTE, upwards.data());
    for (int y = 0; y < size.y; ++y)
        for (int x = 0; x < size.x; ++x) {
            const glm::u8vec4 colour = upwards[static_cast<size_t>(size.y - 1 - y) * size.x + x];
            pixels.colours[static_cast<size_t>(y) * size.x + x] = {colour.r, colour.g, colour.b, 255};
        }
    return pixels;
}

Pixels Device::Capture(int leastSide) {
    const glm::ivec2 window = s_size;
    // For a window of 1080 × 1920, a least side of 2160 gives a scale of 2 and a paper of 2160 ×
    // 3840. The default of 0 gives a scale of 0, and the picture is read at the window's size.
    const float scale = static_cast<float>(leastSide) / static_cast<float>(std::min(window.x, window.y));
    if (!IsOpen() || scale <= 1) return ReadPicture();
    Surface paper;
    // Size tells the larger size from here on, so that what is drawn fits the paper. Both s_size
    // and s_paper must be set back before the end, because the paper is gone with this function.
    s_size = glm::round(glm::vec2(window) * scale);
    paper.Prepare(s_size, Surface::Kind::Colour);
    s_paper = &paper;
    Pixels pixels = ReadPicture();
    s_paper = nullptr;
    s_size = window;
    return pixels;
}

bool Device::Screenshot(const std::filesystem::path& file) { return IsOpen() && Capture().SavePng(file); }
