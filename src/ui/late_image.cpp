#include "ui/late_image.h"

#include <unordered_map>

#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/resources.h"

REGISTER_COMPONENT(LateImage);

namespace {
std::unordered_map<std::string, const Sprite*> s_read;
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
    const auto read = s_read.find(path);
    Set(read == s_read.end() ? nullptr : read->second);
    if (read == s_read.end() && !path.empty()) m_loading = StartRoutine(Load(path));
}

void LateImage::Set(const Sprite* sprite) {
    Need<Image>().SetSprite(sprite);
    Need<Image>().SetEnabled(sprite != nullptr);
}

Routine LateImage::Load(std::string path) {
    co_await NextFrame{};
    co_await Until{[] { return s_reading == 0; }};
    const Turn turn;
    const Sprite* sprite = co_await Resources::LoadLater<Sprite>(path);
    Set(s_read[path] = sprite);
    co_await NextFrame{};
}
