#include "engine/interface/atlas.h"

#define STB_RECT_PACK_IMPLEMENTATION
#define STBRP_STATIC
#include <stb/stb_rect_pack.h>

#include "engine/picture/pixels.h"
#include "engine/picture/texture.h"

namespace {
struct Page {
    Texture texture{glm::ivec2(Atlas::PageSize), Texture::Format::Colour};
    stbrp_context packer;
    std::vector<stbrp_node> nodes = std::vector<stbrp_node>(Atlas::PageSize);

    Page() { stbrp_init_target(&packer, Atlas::PageSize, Atlas::PageSize, nodes.data(), Atlas::PageSize); }
};

struct State {
    std::vector<std::unique_ptr<Page>> pages;
    std::unordered_map<uint64_t, Atlas::Entry> entries;
    uint32_t version = 1;
    bool full = false;
};
State& S() {
    static State state;
    return state;
}

// Puts the picture into the first page that has room, with an empty pixel around it.
bool Place(const Pixels& pixels, Atlas::Entry& entry) {
    const glm::ivec2 outer = pixels.size + 2;
    if (outer.x > Atlas::PageSize || outer.y > Atlas::PageSize) return false;
    for (size_t i = 0; i < Atlas::PageLimit; ++i) {
        if (i == S().pages.size()) S().pages.push_back(std::make_unique<Page>());
        Page& page = *S().pages[i];
        stbrp_rect spot{0, outer.x, outer.y, 0, 0, 0};
        if (!stbrp_pack_rects(&page.packer, &spot, 1)) continue;

        const glm::ivec2 corner(spot.x + 1, spot.y + 1);
        const glm::u8vec4* from = pixels.colours.data();
        for (int y = 0; y < pixels.size.y; ++y) {
            uint8_t* to = page.texture.Row(corner + glm::ivec2(0, y), pixels.size.x);
            for (int x = 0; x < pixels.size.x; ++x, ++from, to += 4) {
                if (from->a == 0) continue;  // a new page is empty
                for (int channel = 0; channel < 3; ++channel)
                    to[channel] = static_cast<uint8_t>(((*from)[channel] * from->a + 127) / 255);
                to[3] = from->a;
            }
        }
        entry.page = &page.texture;
        entry.from = glm::vec2(corner) / float(Atlas::PageSize);
        entry.to = glm::vec2(corner + pixels.size) / float(Atlas::PageSize);
        return true;
    }
    return false;
}
}  // namespace

const Atlas::Entry& Atlas::Get(uint64_t key, const Maker& make) {
    const auto [it, isNew] = S().entries.try_emplace(key);
    Entry& entry = it->second;
    if (!isNew) return entry;
    Pixels made;
    const Pixels& pixels = make(entry.offset, made);
    entry.size = pixels.size;
    if (pixels.size.x > 0 && pixels.size.y > 0 && !Place(pixels, entry)) S().full = true;
    return entry;
}

bool Atlas::Owns(const Texture* texture) {
    return std::any_of(S().pages.begin(), S().pages.end(), [&](const auto& page) { return &page->texture == texture; });
}

uint32_t Atlas::Version() { return S().version; }

void Atlas::MakeRoom() {
    if (S().full) Clear();
}

void Atlas::Clear() {
    S().entries.clear();
    S().pages.clear();
    S().full = false;
    ++S().version;
}
