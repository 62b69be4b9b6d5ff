#include "core/resource_manager.h"

#include "engine/scene_object.h"
#include "engine/text_template.h"

SceneObject* ResourceManager::SpawnEffect(std::string_view path, float lifeTime, SceneObject* parent) {
    const Template* effect = LoadAssetResource<Template>(path);
    SceneObject* object = effect ? effect->Build(parent) : nullptr;
    if (!object) return nullptr;
    object->SetName("Particle-" + object->Name());
    if (lifeTime > 0) object->Destroy(lifeTime);
    return object;
}

SceneObject* ResourceManager::SpawnEffect(std::string_view path, const glm::vec3& position, float lifeTime,
                                          SceneObject* parent) {
    SceneObject* object = SpawnEffect(path, lifeTime, parent);
    if (object) object->SetPosition(position);
    return object;
}

SceneObject* ResourceManager::SpawnEffect(std::string_view path, const glm::vec3& position, const glm::quat& rotation,
                                          float lifeTime, SceneObject* parent) {
    SceneObject* object = SpawnEffect(path, position, lifeTime, parent);
    if (object) object->SetRotation(rotation);
    return object;
}
