/*
 * Gives the templates of resources.h their bodies, as thin casts over functions that work without
 * types. Each call passes the KindOf its T, and the const void* that comes back is cast to const
 * T*. The cast holds because AddLoader and Add made that void pointer from a const T* under the
 * same kind. So a resource has to be asked for by the exact type it was registered with, not by a
 * base class of it.
 */
#pragma once

// The typed side of resources.h. Include that one, never this.

namespace resources_detail {
using Loader = std::function<std::shared_ptr<const void>(Resources::File&)>;

// Tells types apart without needing their definition.
struct Kind {
    std::string_view name;
};
template<class T> inline constexpr Kind KindOf{TypeName<T>()};

const void* Load(const Kind& kind, std::string_view path);
const void* Loaded(const Kind& kind, std::string_view path);
std::shared_ptr<const void> LoadOwn(const Kind& kind, std::string_view path);
// Kept like all others, or the caller's own.
RoutineOf<std::shared_ptr<const void>> LoadLater(const Kind& kind, std::string path, bool isOwn);
bool Exists(const Kind& kind, std::string_view path);
const void* Add(const Kind& kind, std::string path, std::shared_ptr<const void> resource);
void AddLoader(const Kind& kind, std::initializer_list<std::string_view> extensions, Loader load,
               Resources::Thread thread);
}  // namespace resources_detail

template<class T> const T* Resources::Load(std::string_view path) {
    return static_cast<const T*>(resources_detail::Load(resources_detail::KindOf<T>, path));
}

template<class T> RoutineOf<const T*> Resources::LoadLater(std::string path) {
    const auto resource = co_await resources_detail::LoadLater(resources_detail::KindOf<T>, std::move(path), false);
    // The local shared_ptr dies with this coroutine. The plain pointer outlives it because isOwn
    // was false, so the resource is kept like all others.
    co_return static_cast<const T*>(resource.get());
}

template<class T> std::shared_ptr<const T> Resources::LoadOwn(std::string_view path) {
    return std::static_pointer_cast<const T>(resources_detail::LoadOwn(resources_detail::KindOf<T>, path));
}

// Here isOwn is true and nothing else keeps the resource, so the shared_ptr itself must be handed
// on; a plain pointer would dangle.
template<class T> RoutineOf<std::shared_ptr<const T>> Resources::LoadOwnLater(std::string path) {
    co_return std::static_pointer_cast<const T>(
        co_await resources_detail::LoadLater(resources_detail::KindOf<T>, std::move(path), true));
}

template<class T> const T* Resources::Loaded(std::string_view path) {
    return static_cast<const T*>(resources_detail::Loaded(resources_detail::KindOf<T>, path));
}

template<class T> bool Resources::Exists(std::string_view path) {
    return resources_detail::Exists(resources_detail::KindOf<T>, path);
}

template<class T> const T* Resources::Add(std::string path, std::unique_ptr<T> resource) {
    return static_cast<const T*>(resources_detail::Add(resources_detail::KindOf<T>, std::move(path),
                                                       std::shared_ptr<const T>(std::move(resource))));
}

template<class T>
bool Resources::AddLoader(std::initializer_list<std::string_view> extensions,
                          std::function<std::unique_ptr<T>(File&)> load, Thread thread) {
    // The shared_ptr is made from a unique_ptr<T>, so it still deletes a T after its type has
    // shrunk to const void. A null answer from the loader stays null.
    resources_detail::AddLoader(
        resources_detail::KindOf<T>, extensions,
        [load = std::move(load)](File& file) { return std::shared_ptr<const T>(load(file)); }, thread);
    return true;
}

template<class T>
    requires std::is_class_v<T>
struct TextForm<const T*> {
    static std::string Write(const T* resource) { return std::string(Resources::PathOf(resource)); }
    // Empty text is a valid null, matching what Write gives for null. A path that can't be loaded
    // answers false and leaves resource null.
    static bool Read(std::string_view text, const T*& resource) {
        resource = text.empty() ? nullptr : Resources::Load<T>(text);
        return text.empty() || resource;
    }
};
