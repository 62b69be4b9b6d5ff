#include "engine/interface/sprite.h"

#include <atomic>

#include "engine/resources.h"

[[maybe_unused]] static const bool loads = Resources::AddLoader<Sprite>(
    {".png", ".jpg"},
    [](Resources::File& file) -> std::unique_ptr<Sprite> {
        auto pixels = Pixels::Decode({reinterpret_cast<const uint8_t*>(file.bytes.data()), file.bytes.size()});
        return pixels ? std::make_unique<Sprite>(std::move(*pixels)) : nullptr;
    },
    Resources::Thread::Any);

Sprite::Sprite(Pixels picture) : pixels(std::move(picture)) {
    static std::atomic<uint32_t> last = 0x1000;  // behind the faces of Fonts
    number = ++last;
}

const Atlas::Entry& Sprite::At(float scale) const {
    constexpr int Largest = Atlas::PageSize - 2;  // there is a rim around each
    uint32_t halvings = 0;
    while ((halvings < 6 && scale <= 0.55f) || std::max(pixels.size.x, pixels.size.y) >> halvings >= Largest) {
        scale *= 2;
        ++halvings;
    }
    return Atlas::Get(Atlas::KeyOf(number, 0, halvings), [&](glm::vec2&) {
        Pixels smaller = pixels;
        for (uint32_t i = 0; i < halvings; ++i) smaller = smaller.Halved();
        return smaller;
    });
}
