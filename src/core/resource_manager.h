#pragma once

#include <set>
#include <string>
#include <string_view>

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

#include "bundles/asset_bundle_util.h"
#include "core/asset_bundle_loader.h"
#include "engine/log.h"
#include "engine/resources.h"

class SceneObject;

// What the game's code takes from assets/ by path, and the short-lived effects that it spawns from there. What was
// loaded once stays in the cache of Resources; Resources::LoadOwn goes past it.
class ResourceManager {
public:
    // Null, without a word, for an empty path: cells of tables may name nothing. What is missing is logged once,
    // however often a tick of the world asks for it; but what lies in a bundle may still arrive.
    template<class T> static const T* LoadAssetResource(std::string_view path) {
        static std::set<std::string, std::less<>> missing;
        if (path.empty() || missing.contains(path)) return nullptr;
        const T* resource = Resources::Load<T>(path);
        if (!resource && !AssetBundleUtil::IsBundleResource(path)) missing.emplace(path);
        return resource;
    }
    // The callback gets it at once when it was loaded before, else as soon as it is there, and isn't called when there
    // is none. Without the cache it is the callback's alone; with the queue it may come later, but never holds up a
    // frame together with others.
    template<class T>
    static void LoadAssetResourceAsync(std::string path, AssetBundleLoader::CallBack<T> callBack, bool useCache = true,
                                       bool useQueue = false) {
        if (!callBack) return Log::Error("Lord Resource Async method does not allow null callback");
        if (const T* loaded = CheckCache<T>(path)) return callBack(AssetBundleLoader::Shared(loaded));
        AssetBundleLoader::CallBack<T> found = [callBack = std::move(callBack)](const auto& resource) {
            if (resource) callBack(resource);
        };
        AssetBundleLoader& loader = AssetBundleLoader::Instance();
        if (useQueue)
            loader.AddLoadDataAsync<T>(std::move(path), std::move(found), useCache);
        else
            loader.LoadNow<T>(std::move(path), std::move(found), useCache);
    }

    // What was loaded under that path already, or null; and what the game has made itself for others to load.
    template<class T> static const T* CheckCache(std::string_view path) { return Resources::Loaded<T>(path); }
    template<class T> static const T* AddToCacheList(std::string path, std::unique_ptr<T> resource) {
        return resource ? Resources::Add(std::move(path), std::move(resource)) : nullptr;
    }

    // An effect from its template: where its template puts it below the parent, or at a place of the world, where it
    // is turned as the template says unless a rotation is given. It goes after lifeTime seconds, or stays when that is
    // 0. Null, with an error line, when there is no such template.
    static SceneObject* SpawnEffect(std::string_view path, float lifeTime, SceneObject* parent);
    static SceneObject* SpawnEffect(std::string_view path, const glm::vec3& position, float lifeTime,
                                    SceneObject* parent);
    static SceneObject* SpawnEffect(std::string_view path, const glm::vec3& position, const glm::quat& rotation,
                                    float lifeTime, SceneObject* parent);
};
