/*
 * Captures the screen at the end of a frame, writes it as a PNG on its own thread and polls for
 * the outcome frame by frame. A texture is made from the pixels in memory once the write has
 * succeeded in time; otherwise the callback gets the path with a null texture.
 */
#include "photographs/screenshot_manager.h"

#include <chrono>
#include <future>
#include <thread>

#include "common/game_util.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/files.h"
#include "engine/interface/canvas.h"
#include "engine/picture/device.h"
#include "engine/picture/pixels.h"
#include "engine/picture/texture.h"
#include "engine/sharing.h"
#include "engine/time.h"
#include "ui/game_notification_manager.h"

REGISTER_COMPONENT(ScreenshotManager);

namespace {
using Clock = std::chrono::steady_clock;
constexpr std::chrono::seconds Patience{10};
constexpr int LeastSide = 1080;  // of a photograph, however small the window is

// Packing and writing take longer than a frame. A disk that never answers holds up nobody.
std::future<bool> SaveLater(std::string name, std::shared_ptr<const Pixels> picture) {
    // The task owns the name and a share of the pixels, so it can go on after the coroutine has
    // given up.
    std::packaged_task<bool()> save([name = std::move(name), picture = std::move(picture)] {
        const std::vector<uint8_t> bytes = picture->EncodePng();
        return !bytes.empty() && Files::WritePrivate(name, {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
    });
    std::future<bool> saved = save.get_future();
    // Unlike a future of std::async, one of a packaged_task does not wait in its destructor, so
    // giving up does not block.
    std::thread(std::move(save)).detach();
    return saved;
}
}  // namespace

void ScreenshotManager::TakeProcess(OnPicture callback, const Canvas* with) {
    StartRoutine(Capture(std::move(callback), with));
}

Routine ScreenshotManager::Capture(OnPicture callback, Ref<const Canvas> with) {
    const std::string name = std::string(PrivateCopies::Folder) + "/" + GameUtil::NewGuid() + ".png";
    const std::string path = (Files::Home() / name).string();
    co_await EndOfFrame{};
    std::shared_ptr<Texture> texture;
    if (Device::IsOpen() || Device::Open(Device::Size(), false, "")) {
        // The lambda ends the life of `shown` right after the capture, before the coroutine waits
        // across frames.
        const auto picture = [&] {
            const CanvasKeeper::Only shown(with.Get());
            return std::make_shared<const Pixels>(Device::Capture(LeastSide));
        }();
        std::future<bool> saved = SaveLater(name, picture);
        const Clock::time_point end = Clock::now() + Patience;
        if (Time::IsVirtual()) saved.wait_until(end);  // a play repeats exactly
        const auto isSaved = [&] { return saved.wait_for(std::chrono::seconds(0)) == std::future_status::ready; };
        co_await Until{[&] { return isSaved() || Clock::now() >= end; }};
        // get() would block on an unfinished write, hence isSaved() first.
        if (isSaved() && saved.get()) texture = std::make_shared<Texture>(*picture);
    }
    if (!texture) GameNotificationManager::Toast(Text(Words::CantBeSaved));
    if (callback) callback(path, texture);
}
