/*
 * Loads what a scene's templates will need before it is asked for. A background search follows the
 * words of the templates to further templates and to models, sounds and pictures. Twelve readers
 * then share the queue of files, and only when all have finished are the templates loaded, a few
 * in each frame.
 */
#include "scenes/scene_ahead.h"

#include <chrono>
#include <fstream>
#include <set>

#include "engine/background.h"
#include "engine/component_type.h"
#include "engine/interface/sprite.h"
#include "engine/picture/device.h"
#include "engine/picture/model.h"
#include "engine/picture/painter.h"
#include "engine/resources.h"
#include "engine/sound/sound_clip.h"
#include "engine/text_template.h"

REGISTER_COMPONENT(SceneAhead);

namespace {
template<class T> Routine ReadLater(std::string path) { co_await Resources::LoadLater<T>(std::move(path)); }
}  // namespace

// Goes through the words of templates: what is the name of a file will be needed.
class SceneAhead::Search {
public:
    explicit Search(std::filesystem::path root) : m_root(std::move(root)) {}

    void Add(const std::string& word) {
        // Remembering a word before its file is read ends the recursion when templates name each
        // other.
        if (word.find('/') == word.npos || !m_known.insert(word).second) return;
        if (std::ifstream text{m_root / (word + ".txt")}) {
            constexpr std::string_view Separators = " \n=,\"";
            const std::string words(std::istreambuf_iterator(text), {});
            // In "a/b,c/d" the first word ends at 3 and the next begins at 4; no separator
            // follows, so it ends at the size, 7. Neighbouring separators give empty words, which
            // Add drops.
            for (size_t begin = 0, end = 0; begin < words.size(); begin = end + 1) {
                end = std::min(words.find_first_of(Separators, begin), words.size());
                Add(words.substr(begin, end - begin));
            }
            // Added after its words, so templates first found through this one stand before it in
            // the list.
            found.templates.push_back(word);
        }
        for (const auto& [extension, read] :
             {std::pair(".glb", &ReadLater<Model>), {".ogg", &ReadLater<SoundClip>}, {".png", &ReadLater<Sprite>}})
            if (std::error_code error; std::filesystem::exists(m_root / (word + extension), error))
                found.toRead.push_back({read, word});
    }

    Things found;

private:
    std::filesystem::path m_root;
    std::set<std::string> m_known;
};

// Where nobody watches, nobody waits either, and much of it is never needed.
void SceneAhead::OnStart() {
    if (Device::IsVisible()) StartRoutine(Prepare());
}

Routine SceneAhead::Prepare() {
    const auto found = std::make_shared<std::optional<Things>>();
    Background::Run(
        [search = Search(Resources::Root()), names = m_templates]() mutable {
            for (const std::string& each : names) search.Add(each);
            // A search without a result becomes empty Things, so the wait below still ends.
            return std::move(search.found);
        },
        [found](std::optional<Things> things) { *found = std::move(things).value_or(Things()); });
    co_await Until([found] { return found->has_value(); });
    m_ahead = std::move(**found);

    constexpr int Readers = 12;
    // Set before any reader starts, because each counts it down at its end.
    m_readers = Readers;
    for (int i = 0; i < Readers; ++i) StartRoutine(Read());
    co_await Until([this] { return m_readers == 0; });

    using Clock = std::chrono::steady_clock;
    constexpr auto InEachFrame = std::chrono::milliseconds(3);
    Clock::time_point begin = Clock::now();
    for (const std::string& each : m_ahead.templates) {
        Resources::Load<Template>(each);
        // The time is checked after each template: at 1 ms each, the third reaches the limit and
        // the rest wait for the next frame. One slow template can exceed it.
        if (Clock::now() - begin < InEachFrame) continue;
        co_await NextFrame{};
        begin = Clock::now();
    }
    if (Device::IsVisible() && !Device::HasGraphicsCard()) Painter::FetchMemory();
}

Routine SceneAhead::Read() {
    while (!m_ahead.toRead.empty()) {
        const Thing next = std::move(m_ahead.toRead.front());
        // Taken out before the wait, so that no other reader gets the same file.
        m_ahead.toRead.pop_front();
        co_await next.read(next.path);
    }
    --m_readers;
}
