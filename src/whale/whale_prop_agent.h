#pragma once

#include <array>
#include <functional>
#include <optional>
#include <vector>

#include "common/ordered_map.h"
#include "engine/component.h"
#include "engine/picture/posed_mesh.h"
#include "engine/reflect.h"
#include "player/prop_data.h"

class MeshRenderer;
struct DSWhale_Prop;

// Holds what the player has set upon the whale: each thing is pinned to a triangle of its skin, and goes with it.
// Stands anywhere below the whale's model. Its children Mask say where things can stand: on the side that their up
// direction points to, all of them.
class WhalePropAgent : public Component {
public:
    // Pins a new one where the line from the whale's middle to the camera leaves the skin. False, and no call, when
    // nothing can stand there.
    bool SetProp(const DSWhale_Prop& prop, const std::function<void(const ActiveProp&)>& callback);
    void SetProp(const DSWhale_Prop& prop, std::shared_ptr<PropData> localData);  // brings back a stored one
    // Moves it to where the line from the whale's middle to that point leaves the skin, unless it can't stand there, or
    // the camera doesn't see it.
    void TranslateProp(const ActiveProp& prop, const glm::vec3& position);

    // Takes it off the whale for good, with its stored record. Things that are merely destroyed come back next time.
    void Remove(std::string guid);
    void Refresh();  // forgets those that were destroyed

    void OnCreate() override;
    void OnLateFrame() override;

    ActiveProps m_activeProps;  // by kind

private:
    // Of the skin, as it stands now.
    struct Triangle {
        Triangle(const std::array<uint32_t, 3>& corners, const PosedMesh::Vertex& a, const PosedMesh::Vertex& b,
                 const PosedMesh::Vertex& c);
        std::array<uint32_t, 3> corners;
        std::array<glm::vec3, 3> points;
        glm::vec3 middle, normal;
    };
    struct Spot {
        Triangle triangle;
        glm::vec3 place;
    };
    // Those that can carry something, in the order of the mesh.
    std::vector<Triangle> FreeTriangles() const;
    static Triangle TriangleOf(const PropData& data, const PosedMesh& skin);
    // Where a line from the whale's middle leaves the skin. What faces the camera less than that doesn't count.
    std::optional<Spot> FindSpot(const glm::vec3& direction, float leastFacing) const;
    std::optional<Spot> NearestSpot(const glm::vec3& place) const;
    glm::vec3 ToCamera() const;

    static void Pin(PropData& data, const Spot& spot);
    // After a change of the model, the triangle of a record may be elsewhere, or not be there at all.
    bool IsPinned(const PropData& data) const;
    const ActiveProp* Add(const DSWhale_Prop& prop, std::shared_ptr<PropData> data);
    void Place(const ActiveProp& prop, const PosedMesh& skin) const;

    Ref<MeshRenderer> m_renderer;  // the whale's skin
    std::vector<Ref<SceneObject>> m_mask;
    glm::vec3 m_center{0};  // of all its vertices, as it was modelled
};
