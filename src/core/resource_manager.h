#pragma once

#include <set>
#include <string>
#include <string_view>

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

#include "core/asset_bundle_util.h"
#include "engine/resources.h"

class SceneObject;

// What the game's code takes from assets/ by path, and the short-lived effects that it spawns from there. What was
// loaded once stays in the cache of Resources.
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

    // An effect from its template: where its template puts it below the parent, or at a place of the world, where it
    // is turned as the template says unless a rotation is given. It goes after lifeTime seconds, or stays when that is
    // 0. Null, with an error line, when there is no such template.
    static SceneObject* SpawnEffect(std::string_view path, float lifeTime, SceneObject* parent);
    static SceneObject* SpawnEffect(std::string_view path, const glm::vec3& position, float lifeTime,
                                    SceneObject* parent);
    static SceneObject* SpawnEffect(std::string_view path, const glm::vec3& position, const glm::quat& rotation,
                                    float lifeTime, SceneObject* parent);
};
