/*
 * Loads a picture by reading only its size and leaves the decoding to a helper thread or to
 * whoever first asks for the pixels. The Sprite and the decoders share the File, so it lives until
 * the last of them lets go. For drawing, At chooses how often to halve the picture and hands the
 * atlas a function that makes those pixels.
 */
#include "engine/interface/sprite.h"

#include <atomic>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/log.h"
#include "engine/picture/device.h"
#include "engine/resources.h"

// A picture that is decoded once, by whoever comes first.
class Sprite::File {
public:
    File(std::string bytes, glm::ivec2 size) : m_bytes(std::move(bytes)), m_size(size) {}
    glm::ivec2 Size() const { return m_size; }
    // One thread decodes while others that come meanwhile wait in call_once. The pixels don't
    // change afterwards, so the reference can be read on several threads. A picture that can't be
    // decoded leaves them empty.
    const Pixels& Decode() {
        std::call_once(m_once, [this] {
            // Moved into a local so that the encoded bytes are freed as soon as the pixels are
            // there.
            const std::string bytes = std::exchange(m_bytes, {});
            m_pixels =
                Pixels::Decode({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()}).value_or(Pixels{});
        });
        return m_pixels;
    }

private:
    std::string m_bytes;
    glm::ivec2 m_size;
    std::once_flag m_once;
    Pixels m_pixels;
};

namespace {
// Some threads that decode what a new screen will show, while the game builds it.
class Decoders {
public:
    void Add(std::shared_ptr<Sprite::File> file) {
        const std::scoped_lock lock(m_mutex);
        m_waiting.push_back(std::move(file));
        // Next counts a thread out under the same lock in which it finds the queue empty. So a
        // thread that still counts here will look again and find this file.
        if (m_running >= MostThreads) return;
        ++m_running;
        std::thread([this] { Work(); }).detach();
    }

private:
    static constexpr int MostThreads = 3;

    std::shared_ptr<Sprite::File> Next() {
        const std::scoped_lock lock(m_mutex);
        if (m_waiting.empty()) {
            --m_running;
            return nullptr;
        }
        auto next = std::move(m_waiting.front());
        m_waiting.pop_front();
        return next;
    }
    void Work() {
        while (const auto file = Next()) file->Decode();
    }

    std::mutex m_mutex;
    std::deque<std::shared_ptr<Sprite::File>> m_waiting;
    int m_running = 0;
};
// Never destroyed: its threads may outlive every static.
Decoders& TheDecoders() {
    static Decoders& decoders = *new Decoders;
    return decoders;
}

const std::thread::id s_game = std::this_thread::get_id();

[[maybe_unused]] const bool s_loads = Resources::AddLoader<Sprite>(
    {".png", ".jpg"},
    [](Resources::File& file) -> std::unique_ptr<Sprite> {
        // Has to come before the bytes are moved into the File.
        const auto size = Pixels::SizeOf({reinterpret_cast<const uint8_t*>(file.bytes.data()), file.bytes.size()});
        if (!size) return nullptr;
        auto picture = std::make_shared<Sprite::File>(std::move(file.bytes), *size);
        if (std::this_thread::get_id() != s_game)
            picture->Decode();         // somebody waits for it without stalling the game
        else if (Device::IsVisible())  // off the screen, most is never drawn
            TheDecoders().Add(picture);
        return std::make_unique<Sprite>(std::move(picture));
    },
    Resources::Thread::Any);
}  // namespace

Sprite::Sprite(std::shared_ptr<File> file) : m_file(std::move(file)) {
    // Atomic, as loaders may run on any thread and no two sprites may share a number.
    static std::atomic<uint32_t> last = 0x1000;  // behind the faces of Fonts
    m_number = ++last;
}

glm::vec2 Sprite::Size() const { return m_file->Size(); }
const Pixels& Sprite::Colours() const { return m_file->Decode(); }

const Atlas::Entry& Sprite::At(float scale) const {
    constexpr int Largest = Atlas::PageSize - 2;  // there is a rim around each
    const glm::ivec2 size = m_file->Size();
    uint32_t halvings = 0;
    // Halves up to six times while the scale is small, and further only until the longer side is
    // below Largest. A scale of 0.2 becomes 0.4 and then 0.8, so the picture is halved twice.
    while ((halvings < 6 && scale <= 0.55f) || std::max(size.x, size.y) >> halvings >= Largest) {
        scale *= 2;
        ++halvings;
    }
    return Atlas::Get(Atlas::KeyOf(m_number, 0, halvings), [&](glm::vec2&, Pixels& smaller) -> const Pixels& {
        if (Colours().colours.empty()) Log::Error("{} is damaged", Resources::PathOf(this));
        if (halvings == 0) return Colours();
        smaller = Colours().Halved();
        for (uint32_t i = 1; i < halvings; ++i) smaller = smaller.Halved();
        return smaller;
    });
}
