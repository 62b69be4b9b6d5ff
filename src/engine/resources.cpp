/*
 * Finds resources by kind and path, loads them and keeps them on a shelf for each kind, so a
 * second Load gives the same object. Loaders are registered first; Find then asks a source or
 * looks for a file, and Attempt turns failures into a log line and null. LoadOwn skips the shelf,
 * and LoadLater does its reading in the background and hands the result back to a coroutine. All
 * of them share one Store, which background work must leave alone.
 */
#include "engine/resources.h"

#include <fstream>

#include "engine/background.h"
#include "engine/log.h"

namespace fs = std::filesystem;
using namespace resources_detail;

namespace {
struct LoaderEntry {
    std::vector<std::string> extensions;
    Loader load;
    Resources::Thread thread = Resources::Thread::Main;
};

// Together with equal_to<> this lets a shelf be searched by string_view without building a string.
struct PathHash {
    using is_transparent = void;
    size_t operator()(std::string_view path) const { return std::hash<std::string_view>()(path); }
};
using Shelf = std::unordered_map<std::string, std::shared_ptr<const void>, PathHash, std::equal_to<>>;

// Only the main thread touches it.
struct Store {
    // Kinds are told apart by address, so each has to be one and the same object throughout the
    // program.
    std::unordered_map<const Kind*, LoaderEntry> loaders;
    std::unordered_map<const Kind*, Shelf> shelves;
    std::unordered_map<const void*, std::string> paths;
    std::vector<std::shared_ptr<const void>> replaced;  // somebody may still point at them
    std::unordered_map<char, Resources::Source> sources;
    fs::path root;
};
// Never destroyed: resources outlive every other static that may point at them.
Store& TheStore() {
    // Made on first use, because loaders register while statics are being initialised, and the
    // order of that between source files isn't fixed.
    static Store& store = *new Store;
    return store;
}

fs::path FindRoot() {
    const fs::path program = fs::read_symlink("/proc/self/exe");
    // For /game/build/bin/run this tries assets in /game/build/bin, /game/build and /game. The
    // loop ends at the top folder, which is its own parent.
    for (fs::path folder = program.parent_path(); folder != folder.parent_path(); folder = folder.parent_path())
        if (fs::is_directory(folder / "assets")) return folder / "assets";
    return program.parent_path() / "assets";
}

const LoaderEntry& LoaderOf(const Kind& kind) {
    // A kind without a loader has no extensions, so no file is found for it.
    static const LoaderEntry none;
    const auto found = TheStore().loaders.find(&kind);
    return found == TheStore().loaders.end() ? none : found->second;
}

std::string ReadAll(const fs::path& file) {
    std::ifstream stream(file, std::ios::binary);
    // file_size throws when it fails, so this has to run inside Attempt, as the read does in
    // LoadOwn and LoadLater.
    std::string bytes(fs::file_size(file), '\0');
    if (!stream.read(bytes.data(), std::streamsize(bytes.size()))) throw std::runtime_error("it can't be read");
    return bytes;
}

// What is there under that path, if anything.
std::optional<Resources::Content> Find(const LoaderEntry& loader, std::string_view path) {
    // A path that contains a source's sign is left to that source: if it finds nothing, the files
    // aren't tried.
    for (const auto& [sign, source] : TheStore().sources)
        if (path.find(sign) != path.npos) return source(path, loader.extensions);
    // The first match wins: with ".bytes", ".bin" and "", the path Data/Map tries Data/Map.bytes,
    // Data/Map.bin and then Data/Map itself. Nothing is read until read() is called, so Exists
    // needs no loading.
    for (const std::string& extension : loader.extensions) {
        const fs::path file = Resources::Root() / (std::string(path) + extension);
        if (std::error_code error; fs::is_regular_file(file, error))
            return Resources::Content{file, [file] { return ReadAll(file); }};
    }
    return std::nullopt;
}

std::shared_ptr<const void> Found(const Kind& kind, std::string_view path) {
    // The [] makes an empty shelf for a new kind, so even this lookup changes the store.
    const Shelf& shelf = TheStore().shelves[&kind];
    const auto found = shelf.find(path);
    return found == shelf.end() ? nullptr : found->second;
}

// What a part of a load answers: null, and a line in the log, when it can't.
template<class Part> std::shared_ptr<const void> Attempt(const Kind& kind, const fs::path& file, Part part) {
    // Uses nothing from the store, so LoadLater can call it on the other thread too.
    try {
        if (std::shared_ptr<const void> resource = part()) return resource;
        Log::Error("{} is no {}", file.string(), kind.name);
    } catch (const std::exception& error) {
        Log::Error("{}: {}", file.string(), error.what());
    }
    return nullptr;
}

[[maybe_unused]] const bool loadsBytes = Resources::AddLoader<Resources::Bytes>(
    {".bytes", ".bin", ""},
    [](Resources::File& file) { return std::make_unique<Resources::Bytes>(std::move(file.bytes)); },
    Resources::Thread::Any);
}  // namespace

const fs::path& Resources::Root() {
    fs::path& root = TheStore().root;
    // Searched for once, unless SetRoot came first. Setting an empty folder makes the next call
    // search again.
    if (root.empty()) root = FindRoot();
    return root;
}
void Resources::SetRoot(fs::path folder) { TheStore().root = std::move(folder); }

void Resources::SetSource(char sign, Source source) { TheStore().sources[sign] = std::move(source); }

// Takes the resources whose path contains the sign off their shelves, so the next Load reads them
// afresh. The old ones move to replaced, which keeps pointers to them valid and their addresses
// from being reused in paths.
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
    // The path is copied here before the next line moves it away. A null resource gets no path,
    // and Found treats its shelf entry as not loaded.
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
    // A failure isn't remembered: the next call looks, and logs, again.
    auto resource = LoadOwn(kind, path);
    return resource ? Add(kind, std::string(path), std::move(resource)) : nullptr;
}

// The result goes neither on a shelf nor into paths, so the caller holds it alone and PathOf
// doesn't learn of it here.
std::shared_ptr<const void> resources_detail::LoadOwn(const Kind& kind, std::string_view path) {
    const LoaderEntry& loader = LoaderOf(kind);
    const auto content = Find(loader, path);
    if (!content) {
        Log::Error("there is no {} \"{}\"", kind.name, path);
        return nullptr;
    }
    return Attempt(kind, content->file, [&] {
        Resources::File file{std::string(path), content->file, content->read()};
        return loader.load(file);
    });
}

// The path is taken by value because the coroutine may outlive the caller's string. The kind is
// only referred to and has to outlive the load.
RoutineOf<std::shared_ptr<const void>> resources_detail::LoadLater(const Kind& kind, std::string path, bool isOwn) {
    if (const auto found = Found(kind, path); found && !isOwn) co_return found;
    const LoaderEntry& loader = LoaderOf(kind);
    const auto content = Find(loader, path);
    if (!content) {
        Log::Error("there is no {} \"{}\"", kind.name, path);
        co_return nullptr;
    }
    const auto file = std::make_shared<Resources::File>(path, content->file);
    const bool isMade = loader.thread == Resources::Thread::Any;  // on the other thread
    // Empty means not finished yet; a null inside means finished and failed. It is shared, so the
    // last step can still write to it when the coroutine is gone.
    const auto result = std::make_shared<std::optional<std::shared_ptr<const void>>>();
    // Who asked may go meanwhile, and nobody waits: the next one finds it.
    Background::Run(
        [&kind, load = loader.load, file, isMade, read = content->read] {
            return Attempt(kind, file->file, [&]() -> std::shared_ptr<const void> {
                file->bytes = read();
                // Where the loader needs the main thread, the file itself is returned, merely as
                // something that isn't null to say that its bytes are there.
                return isMade ? load(*file) : file;
            });
        },
        [&kind, load = loader.load, file, isMade, isOwn,
         result](const std::optional<std::shared_ptr<const void>>& read) {
            // Two loads of one path may overlap. The first to finish goes on the shelf, and the
            // second drops its own result and takes that one.
            auto resource = isOwn ? nullptr : Found(kind, file->path);  // somebody was faster
            if (!resource && read && *read) {
                // A null in read has already been logged, so the loader runs here only when the
                // bytes arrived.
                resource = isMade ? *read : Attempt(kind, file->file, [&] { return load(*file); });
                if (resource && !isOwn) Add(kind, file->path, resource);
            }
            *result = resource;
        });
    co_await NextFrame{};
    co_await Until{[result] { return result->has_value(); }};
    co_return **result;
}
