/*
 * Builds an object from a template, marks its name with a prefix and may set a time for its end.
 * The public overloads differ only in the place and prefix they hand to Spawn, which does the work
 * and returns null when loading or building fails.
 */
#include "core/resource_manager.h"

#include "engine/scene_object.h"
#include "engine/text_template.h"

static SceneObject* Spawn(std::string_view path, const Template::Place* place, const char* prefix, float lifeTime,
                          SceneObject* parent) {
    // The template stays in the cache for others, so name and lifetime are set on the built
    // object, not on it.
    const auto* effect = ResourceManager::LoadAssetResource<Template>(path);
    if (!effect) return nullptr;
    SceneObject* object = place ? effect->BuildAt(*place, parent) : effect->Build(parent);
    if (!object) return nullptr;
    object->SetName(prefix + object->Name());
    // At 0 or below no end is set, and the object stays until somebody else destroys it.
    if (lifeTime > 0) object->Destroy(lifeTime);
    return object;
}

SceneObject* ResourceManager::SpawnEffect(std::string_view path, float lifeTime, SceneObject* parent) {
    return Spawn(path, nullptr, "Particle-", lifeTime, parent);
}

SceneObject* ResourceManager::SpawnEffect(std::string_view path, const glm::vec3& position, float lifeTime,
                                          SceneObject* parent) {
    const Template::Place place{position, {}};
    return Spawn(path, &place, "Prefab-", lifeTime, parent);
}

SceneObject* ResourceManager::SpawnEffect(std::string_view path, const glm::vec3& position, const glm::quat& rotation,
                                          float lifeTime, SceneObject* parent) {
    const Template::Place place{position, rotation};
    return Spawn(path, &place, "Particle-", lifeTime, parent);
}
