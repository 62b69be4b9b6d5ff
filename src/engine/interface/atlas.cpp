/*
 * Packs pictures into shared texture pages and remembers by key where each one lies. Get has a
 * picture made only for a new key; Place copies it to a spot that FindRoom finds on an old page or
 * a fresh one. If there is none, the entry stays without a place and the atlas counts as full
 * until MakeRoom or Clear empties it. Clearing raises the version, and entries and textures handed
 * out before are gone.
 */
#include "engine/interface/atlas.h"

#define STB_RECT_PACK_IMPLEMENTATION
#define STBRP_STATIC
#include <stb/stb_rect_pack.h>

#include "engine/picture/pixels.h"
#include "engine/picture/texture.h"

namespace {
// Most pages are smaller, since a new one has to be handed to the device within a frame. A large picture has its own.
constexpr int UsualSize = 1024;

struct Page {
    Texture texture;
    stbrp_context packer;
    std::vector<stbrp_node> nodes;

    // One node for each column is what the packer needs to use the full width without rounding
    // sizes up.
    explicit Page(glm::ivec2 size) : texture(size, Texture::Format::Colour), nodes(static_cast<size_t>(size.x)) {
        stbrp_init_target(&packer, size.x, size.y, nodes.data(), size.x);
    }
};

struct State {
    // Pages must not move: the packer points into itself, and entries point to the texture.
    std::vector<std::unique_ptr<Page>> pages;
    int64_t pixels = 0;
    std::unordered_map<uint64_t, Atlas::Entry> entries;
    uint32_t version = 1;
    bool full = false;
};
State& S() {
    static State state;
    return state;
}

// The first page that has room.
Page* FindRoom(glm::ivec2 size, stbrp_rect& spot) {
    spot = {0, size.x, size.y, 0, 0, 0};
    for (const auto& page : S().pages)
        if (stbrp_pack_rects(&page->packer, &spot, 1)) return page.get();
    // Beyond 512 on either side a picture gets a page of exactly its size: 600 by 40 has its own,
    // 500 by 500 shares one.
    const glm::ivec2 fresh = std::max(size.x, size.y) > UsualSize / 2 ? size : glm::ivec2(UsualSize);
    const int64_t pixels = S().pixels + int64_t{fresh.x} * fresh.y;
    // Checked before anything is counted or made, so a refusal leaves the pages as they were.
    if (pixels > Atlas::PixelLimit) return nullptr;
    S().pixels = pixels;
    S().pages.push_back(std::make_unique<Page>(fresh));
    return stbrp_pack_rects(&S().pages.back()->packer, &spot, 1) ? S().pages.back().get() : nullptr;
}

// Puts the picture where there is room, with an empty pixel around it.
bool Place(const Pixels& pixels, Atlas::Entry& entry) {
    const glm::ivec2 outer = pixels.size + 2;
    stbrp_rect spot;
    Page* page = std::max(outer.x, outer.y) > Atlas::PageSize ? nullptr : FindRoom(outer, spot);
    if (!page) return false;

    const glm::ivec2 corner(spot.x + 1, spot.y + 1);
    const glm::u8vec4* from = pixels.colours.data();
    for (int y = 0; y < pixels.size.y; ++y) {
        uint8_t* to = page->texture.Row(corner + glm::ivec2(0, y), pixels.size.x);
        for (int x = 0; x < pixels.size.x; ++x, ++from, to += 4) {
            if (from->a == 0) continue;  // a new page is empty
            // Colours are stored multiplied by alpha and rounded: 200 at alpha 128 gives (25600 +
            // 127) / 255 = 100.
            for (int channel = 0; channel < 3; ++channel)
                to[channel] = static_cast<uint8_t>(((*from)[channel] * from->a + 127) / 255);
            to[3] = from->a;
        }
    }
    entry.page = &page->texture;
    entry.from = glm::vec2(corner) / glm::vec2(page->texture.Size());
    entry.to = glm::vec2(corner + pixels.size) / glm::vec2(page->texture.Size());
    return true;
}
}  // namespace

const Atlas::Entry& Atlas::Get(uint64_t key, const Maker& make) {
    const auto [it, isNew] = S().entries.try_emplace(key);
    Entry& entry = it->second;
    if (!isNew) return entry;
    Pixels made;
    const Pixels& pixels = make(entry.offset, made);
    entry.size = pixels.size;
    // An empty picture, such as one without any width, needs no place and is no sign of a full
    // atlas.
    if (pixels.size.x > 0 && pixels.size.y > 0 && !Place(pixels, entry)) S().full = true;
    return entry;
}

bool Atlas::Owns(const Texture* texture) {
    return std::any_of(S().pages.begin(), S().pages.end(), [&](const auto& page) { return &page->texture == texture; });
}

uint32_t Atlas::Version() { return S().version; }

// Drops everything if a picture found no place since the last clearing. True tells the caller that
// what it got from Get has to be fetched again.
bool Atlas::MakeRoom() {
    const bool isFull = S().full;
    if (isFull) Clear();
    return isFull;
}

void Atlas::Clear() {
    S().entries.clear();
    S().pages.clear();
    S().pixels = 0;
    S().full = false;
    ++S().version;
}
