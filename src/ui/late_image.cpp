#include "ui/late_image.h"

#include "core/resource_manager.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"

REGISTER_COMPONENT(LateImage);

namespace {
int s_reading = 0;

// Reading a picture keeps a processor busy, and drawing it for the first time the game: so they come one by one.
struct Turn {
    Turn() { ++s_reading; }
    ~Turn() { --s_reading; }
    Turn(const Turn&) = delete;
    Turn& operator=(const Turn&) = delete;
};
}  // namespace

void LateImage::Show(const std::string& path) {
    m_loading.Stop();
    const auto* loaded = ResourceManager::CheckCache<Sprite>(path);
    Set(loaded);
    if (!loaded && !path.empty()) m_loading = StartRoutine(Load(path));
}

void LateImage::Set(const Sprite* sprite) {
    Need<Image>().SetSprite(sprite);
    Need<Image>().SetEnabled(sprite != nullptr);
}

Routine LateImage::Load(std::string path) {
    co_await NextFrame{};
    co_await Until{[] { return s_reading == 0; }};
    const Turn turn;
    Set(co_await Resources::LoadLater<Sprite>(path));
    co_await NextFrame{};
}
