#pragma once

#include <filesystem>
#include <functional>
#include <initializer_list>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "engine/reflect.h"
#include "engine/routine.h"

// Everything authored, by its path below the folder assets/, without an extension:
//
//     const Texture* heart = Resources::Load<Texture>("Sprites/Heart");
//
// What was loaded once stays for the life of the process, so that a plain pointer is a safe way to remember it. Null
// and one error line when it isn't there or can't be read. A reflected field `const Texture* m_icon` takes such a path
// in templates and records.
namespace Resources {
// The bytes of a file, for those who read a format of their own: Load<Bytes>("Binary/Item").
struct Bytes {
    std::string data;
};

struct File {
    std::string path;            // "Sprites/Heart"
    std::filesystem::path file;  // where it lies on the disk
    std::string bytes;           // its content; loaders may take it away
};

template<class T> const T* Load(std::string_view path);
// The same for a routine that would rather not stall the frame: the file is read on another thread, and decoded there
// too when its loader allows that. Where time is virtual that takes exactly one frame, so that plays repeat.
template<class T> RoutineOf<const T*> LoadLater(std::string path);
// Made anew for the caller alone, and gone with the last who holds it: for what is needed once.
template<class T> std::shared_ptr<const T> LoadOwn(std::string_view path);
template<class T> RoutineOf<std::shared_ptr<const T>> LoadOwnLater(std::string path);
// What was loaded under that path already; null, without a word, when nothing was.
template<class T> const T* Loaded(std::string_view path);
// Whether it is there, without loading it.
template<class T> bool Exists(std::string_view path);
// The path under which something was loaded; empty for null and for what never came from here.
std::string_view PathOf(const void* resource);

// Teaches how a type is made from files with these extensions, tried in their order. The loader answers null or throws
// when it can't. One line in the type's .cpp file:
//     [[maybe_unused]] static const bool loads = Resources::AddLoader<Clip>({".clip"}, &ReadClip);
enum class Thread { Main, Any };
template<class T>
bool AddLoader(std::initializer_list<std::string_view> extensions, std::function<std::unique_ptr<T>(File&)> load,
               Thread thread = Thread::Main);
// Puts something made by the program itself into the cache. What was there under that path before is gone.
template<class T> const T* Add(std::string path, std::unique_ptr<T> resource);

// Where the bytes of a resource are, and how any thread gets them.
struct Content {
    std::filesystem::path file;
    std::function<std::string()> read;
};
// Who has resources that don't lie in the folder: all paths that hold this sign are asked of them, together with the
// extensions that will do, the best one first.
using Source = std::function<std::optional<Content>(std::string_view path, std::span<const std::string> extensions)>;
void SetSource(char sign, Source source);
// The next load of a path that holds this sign makes the thing anew. What was loaded stays for those who remember it.
void LoadAnew(char sign);

// The folder assets/: beside the program, or in a folder above it. SetRoot names another one and forgets nothing.
const std::filesystem::path& Root();
void SetRoot(std::filesystem::path folder);
}  // namespace Resources

#include "engine/resources_types.h"
