#pragma once

#include <map>
#include <string>
#include <typeinfo>

#include "actors/character_base_ai.h"
#include "actors/character_base_model.h"
#include "common/ordered_map.h"
#include "core/i_update.h"
#include "core/mono_singleton.h"
#include "player/npc_container.h"

class CharacterData;
class CharacterModel;
class ChildData;
class ChildModel;
class DummyModel;
class PackageBaseModel;
class SpecialData;
struct DSCharacter;

// Everybody who walks on the whale, and what the next one costs.
class CharacterManager : public MonoSingleton<CharacterManager>, public IUpdate {
public:
    void OnCreate() override;
    void OnUpdate(float dt) override;

    // Null when nobody is registered under that key. One of another kind throws.
    CharacterBaseModel* Get(const std::string& key) const;
    template<class T> T* Get(const std::string& key) const {
        CharacterBaseModel* model = Get(key);
        return model ? &dynamic_cast<T&>(*model) : nullptr;
    }
    // All of exactly that kind, or of all kinds derived from it.
    template<class T> std::vector<T*> GetAll(bool baseType) const;
    // Those of that kind who are free for something else, without the first few.
    template<class T> std::vector<T*> GetLazyCharacters(size_t skip) const;

    // Brings the player's helpers, residents and special visitors, once there are ways for them.
    void InitGameObjects();
    // A resident appears on the ground below the spawn point, or with ignoreRaycase exactly there, and finds the helper
    // who is their friend. None when they are here already, or where there is no ground.
    CharacterModel* Load(const SceneObject* spawnPoint, CharacterData& data, bool ignoreRaycase);
    // A child, in the same way.
    ChildModel* Load(const SceneObject* spawnPoint, ChildData& data);
    // Helpers appear around it: all of a kind, or one.
    void Load(const SceneObject* spawnPoint, NpcData& data);
    void Load(const SceneObject* spawnPoint, NpcData& data, const NpcData::NpcInfo& info);
    // A special visitor, in the same way.
    void Load(const SceneObject* spawnPoint, const SpecialData& data);
    // Whoever comes with that item, if anybody does; and all who come with what the player has, but aren't here yet.
    void Load(const SceneObject* spawnPoint, int32_t itemID);
    void WelcomeWhoComesWithThings();
    // A puppet with the body of that resident, at the origin. Null when there is no such body.
    DummyModel* GetTempCharacter(const DSCharacter& row);
    // Everybody is full of sun. Sprouts light up in a ring that runs outwards from there.
    void SetPhotosynthesisMax(const glm::vec3& from) const;
    // After the ways were made anew: everybody drops what they do, and whose waypoint is gone gets another.
    void RespawnAll();

    int32_t CharacterUnlockItemID = 0;       // the currency of a new resident
    int32_t DefaultCharacterUnlockCost = 0;  // what the first one costs
    float CharacterUnlockRatio = 0;          // the growth of that cost with each, in percent

    bool IsShow = true;                                           // whether they are seen
    std::map<int32_t, Ref<PackageBaseModel>> m_packageModelPool;  // by the item that they come with
    OrderedMap<std::string, Ref<CharacterBaseModel>> m_cached;

private:
    void Register(const std::string& key, CharacterBaseModel& model, const SceneObject& spawnPoint);
};

template<class T> std::vector<T*> CharacterManager::GetAll(bool baseType) const {
    std::vector<T*> found;
    for (const auto& [key, model] : m_cached) {
        T* one = dynamic_cast<T*>(model.Get());
        if (one && (typeid(*one) == typeid(T)) != baseType) found.push_back(one);
    }
    return found;
}

template<class T> std::vector<T*> CharacterManager::GetLazyCharacters(size_t skip) const {
    std::vector<T*> lazy = GetAll<T>(false);
    std::erase_if(lazy, [](const T* one) { return !one->AI()->Interactable(); });
    lazy.erase(lazy.begin(), lazy.begin() + std::min(skip, lazy.size()));
    return lazy;
}
