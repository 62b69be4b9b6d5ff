#include "engine/resources.h"

#include <chrono>
#include <fstream>
#include <future>

#include "engine/log.h"
#include "engine/time.h"

namespace fs = std::filesystem;
using namespace resources_detail;

namespace {
struct LoaderEntry {
    std::vector<std::string> extensions;
    Loader load;
    Resources::Thread thread = Resources::Thread::Main;
};

struct PathHash {
    using is_transparent = void;
    size_t operator()(std::string_view path) const { return std::hash<std::string_view>()(path); }
};
using Shelf = std::unordered_map<std::string, std::shared_ptr<const void>, PathHash, std::equal_to<>>;

// Only the main thread touches it.
struct Store {
    std::unordered_map<const Kind*, LoaderEntry> loaders;
    std::unordered_map<const Kind*, Shelf> shelves;
    std::unordered_map<const void*, std::string> paths;
    std::vector<std::shared_ptr<const void>> replaced;  // somebody may still point at them
    std::unordered_map<char, Resources::Source> sources;
    fs::path root;
};
// Never destroyed: resources outlive every other static that may point at them.
Store& TheStore() {
    static Store& store = *new Store;
    return store;
}

fs::path FindRoot() {
    const fs::path program = fs::read_symlink("/proc/self/exe");
    for (fs::path folder = program.parent_path(); folder != folder.parent_path(); folder = folder.parent_path())
        if (fs::is_directory(folder / "assets")) return folder / "assets";
    return program.parent_path() / "assets";
}

const LoaderEntry& LoaderOf(const Kind& kind) {
    static const LoaderEntry none;
    const auto found = TheStore().loaders.find(&kind);
    return found == TheStore().loaders.end() ? none : found->second;
}

std::string ReadAll(const fs::path& file) {
    std::ifstream stream(file, std::ios::binary);
    std::string bytes(fs::file_size(file), '\0');
    if (!stream.read(bytes.data(), std::streamsize(bytes.size()))) throw std::runtime_error("it can't be read");
    return bytes;
}

// What is there under that path, if anything.
std::optional<Resources::Content> Find(const LoaderEntry& loader, std::string_view path) {
    for (const auto& [sign, source] : TheStore().sources)
        if (path.find(sign) != path.npos) return source(path, loader.extensions);
    for (const std::string& extension : loader.extensions) {
        const fs::path file = Resources::Root() / (std::string(path) + extension);
        if (std::error_code error; fs::is_regular_file(file, error))
            return Resources::Content{file, [file] { return ReadAll(file); }};
    }
    return std::nullopt;
}

std::shared_ptr<const void> Found(const Kind& kind, std::string_view path) {
    const Shelf& shelf = TheStore().shelves[&kind];
    const auto found = shelf.find(path);
    return found == shelf.end() ? nullptr : found->second;
}

[[maybe_unused]] const bool loadsBytes = Resources::AddLoader<Resources::Bytes>(
    {".bytes", ".bin", ""},
    [](Resources::File& file) { return std::make_unique<Resources::Bytes>(std::move(file.bytes)); },
    Resources::Thread::Any);
}  // namespace

const fs::path& Resources::Root() {
    fs::path& root = TheStore().root;
    if (root.empty()) root = FindRoot();
    return root;
}
void Resources::SetRoot(fs::path folder) { TheStore().root = std::move(folder); }

void Resources::SetSource(char sign, Source source) { TheStore().sources[sign] = std::move(source); }

void Resources::LoadAnew(char sign) {
    for (auto& [kind, shelf] : TheStore().shelves)
        std::erase_if(shelf, [sign](auto& entry) {
            if (entry.first.find(sign) == std::string::npos) return false;
            TheStore().replaced.push_back(std::move(entry.second));
            return true;
        });
}

std::string_view Resources::PathOf(const void* resource) {
    const auto found = TheStore().paths.find(resource);
    return found == TheStore().paths.end() ? std::string_view() : found->second;
}

void resources_detail::AddLoader(const Kind& kind, std::initializer_list<std::string_view> extensions, Loader load,
                                 Resources::Thread thread) {
    TheStore().loaders[&kind] = {{extensions.begin(), extensions.end()}, std::move(load), thread};
}

const void* resources_detail::Add(const Kind& kind, std::string path, std::shared_ptr<const void> resource) {
    const void* address = resource.get();
    if (address) TheStore().paths[address] = path;
    TheStore().shelves[&kind][std::move(path)] = std::move(resource);
    return address;
}

bool resources_detail::Exists(const Kind& kind, std::string_view path) {
    return Found(kind, path) || Find(LoaderOf(kind), path);
}

const void* resources_detail::Loaded(const Kind& kind, std::string_view path) { return Found(kind, path).get(); }

const void* resources_detail::Load(const Kind& kind, std::string_view path) {
    if (const auto found = Found(kind, path)) return found.get();
    auto resource = LoadOwn(kind, path);
    return resource ? Add(kind, std::string(path), std::move(resource)) : nullptr;
}

std::shared_ptr<const void> resources_detail::LoadOwn(const Kind& kind, std::string_view path) {
    const LoaderEntry& loader = LoaderOf(kind);
    const auto content = Find(loader, path);
    if (!content) {
        Log::Error("there is no {} \"{}\"", kind.name, path);
        return nullptr;
    }
    Resources::File file{std::string(path), content->file, {}};
    try {
        file.bytes = content->read();
        if (auto resource = loader.load(file)) return resource;
        Log::Error("{} is no {}", file.file.string(), kind.name);
    } catch (const std::exception& error) {
        Log::Error("{}: {}", file.file.string(), error.what());
    }
    return nullptr;
}

RoutineOf<std::shared_ptr<const void>> resources_detail::LoadLater(const Kind& kind, std::string path, bool isOwn) {
    if (const auto found = Found(kind, path); found && !isOwn) co_return found;
    const LoaderEntry loader = LoaderOf(kind);
    const auto content = Find(loader, path);
    if (!content) {
        Log::Error("there is no {} \"{}\"", kind.name, path);
        co_return nullptr;
    }
    Resources::File file{path, content->file, {}};

    struct Result {
        Resources::File file;
        std::shared_ptr<const void> resource;
    };
    auto work = std::async(std::launch::async, [loader, file, read = content->read]() mutable {
        file.bytes = read();
        Result result{std::move(file), nullptr};
        if (loader.thread == Resources::Thread::Any) result.resource = loader.load(result.file);
        return result;
    });
    co_await NextFrame{};
    if (!Time::IsVirtual())
        co_await Until{[&work] { return work.wait_for(std::chrono::seconds(0)) == std::future_status::ready; }};
    if (const auto found = Found(kind, path); found && !isOwn) co_return found;  // somebody was faster
    try {
        Result result = work.get();
        if (loader.thread == Resources::Thread::Main) result.resource = loader.load(result.file);
        if (result.resource && !isOwn) Add(kind, std::move(path), result.resource);
        if (result.resource) co_return result.resource;
        Log::Error("{} is no {}", file.file.string(), kind.name);
    } catch (const std::exception& error) {
        Log::Error("{}: {}", file.file.string(), error.what());
    }
    co_return nullptr;
}
