#pragma once

#include <functional>
#include <map>
#include <optional>

#include "common/ordered_map.h"
#include "engine/component.h"
#include "engine/reflect.h"
#include "player/prop_data.h"

class AquaPetPath;
struct DSAquarium_Pet;
struct DSAquarium_Prop;

// On the template of each bowl: holds its decorations and pets. Decorations stand on what is on Layers::Ground; pets
// swim along the AquaPetPaths below it, whose names are the PathType of the tables.
class AquariumPropAgent : public Component {
public:
    // Stands a new one as near to the middle as the others leave room. No call when there is no ground.
    void SetProp(const DSAquarium_Prop& prop, const std::function<void(const ActiveProp&)>& callback);
    void SetProp(const DSAquarium_Prop& prop, std::shared_ptr<PropBase> localData);  // brings back a stored one
    // One step of a drag, as the camera sees it: x to the right, z away from it. Where the ground ends, it stays.
    void TranslateProp(const ActiveProp& prop, const glm::vec3& direction, float magnitude);
    // Takes it out of the bowl for good, with its stored record. What is merely destroyed comes back next time.
    void Remove(std::string guid);

    bool HasPath(const DSAquarium_Pet& pet) const;  // those that roam freely need none
    SceneObject* AddPet(const DSAquarium_Pet& pet);
    void DeletePet(const DSAquarium_Pet& pet);  // the newest of its kind

    // None where the ground has ended.
    static std::optional<glm::vec3> GroundBelow(const glm::vec3& place);

    // Empties the scene, after somebody has emptied the records.
    void Clear();

    bool IsEditing() const { return m_editorMode; }
    void EditorMode(bool on) { m_editorMode = on; }

    void OnCreate() override;
    void OnLateFrame() override;

    float m_radius = 0.5f;          // of the open water around the middle of the world
    glm::vec2 m_cameraRange{1, 4};  // nearest and farthest
    ActiveProps m_activeProps;      // by kind, as the next
    OrderedMap<int32_t, std::vector<Ref<SceneObject>>> m_activePets;  // in the order in which they came

    FIELDS(m_radius, m_cameraRange, m_mask, m_wild)

private:
    std::optional<glm::vec3> FreeGround() const;
    const ActiveProp* Add(const DSAquarium_Prop& prop, std::shared_ptr<PropBase> data);
    void Place(const ActiveProp& prop) const;
    void Take(const Ref<SceneObject>& pet) const;

    Ref<SceneObject> m_mask;  // shows the room to whoever makes the bowl; hidden here
    Ref<SceneObject> m_wild;  // grows there as long as nothing has been placed
    std::map<std::string, Ref<AquaPetPath>, std::less<>> m_paths;  // by name, in lower case
    glm::vec3 m_direction{0};                                      // of the last step of a drag
    bool m_editorMode = false;
};
