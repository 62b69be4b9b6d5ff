#include "core/resource_manager.h"

#include <set>

#include "engine/scene_object.h"
#include "engine/text_template.h"

namespace {
std::set<std::string, std::less<>> s_missing;

SceneObject* Spawn(std::string_view path, const char* prefix, float lifeTime, SceneObject* parent) {
    const auto* effect = ResourceManager::LoadAssetResource<Template>(path);
    SceneObject* object = effect ? effect->Build(parent) : nullptr;
    if (!object) return nullptr;
    object->SetName(prefix + object->Name());
    if (lifeTime > 0) object->Destroy(lifeTime);
    return object;
}
}  // namespace

bool ResourceManager::IsMissing(std::string_view path) { return s_missing.contains(path); }
void ResourceManager::SetMissing(std::string_view path) { s_missing.emplace(path); }

SceneObject* ResourceManager::SpawnEffect(std::string_view path, float lifeTime, SceneObject* parent) {
    return Spawn(path, "Particle-", lifeTime, parent);
}

SceneObject* ResourceManager::SpawnEffect(std::string_view path, const glm::vec3& position, float lifeTime,
                                          SceneObject* parent) {
    SceneObject* object = Spawn(path, "Prefab-", lifeTime, parent);
    if (object) object->SetPosition(position);
    return object;
}

SceneObject* ResourceManager::SpawnEffect(std::string_view path, const glm::vec3& position, const glm::quat& rotation,
                                          float lifeTime, SceneObject* parent) {
    SceneObject* object = Spawn(path, "Particle-", lifeTime, parent);
    if (!object) return nullptr;
    object->SetPosition(position);
    object->SetRotation(rotation);
    return object;
}
