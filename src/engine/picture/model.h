#pragma once

#include <memory>
#include <span>
#include <string>
#include <vector>

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

#include "engine/ref.h"

struct Clip;
struct Mesh;
class SceneObject;

// What a .glb file holds: a tree of named parts, their shapes, skeletons and clips. A resource ("Model/Whale"). Models
// are right-handed and look along +Z; here they come out mirrored, so that they look along our +Z.
class Model {
public:
    struct Part {
        std::string name;
        int parent = -1;  // always before its children
        glm::vec3 position{0};
        glm::quat rotation{1, 0, 0, 0};
        glm::vec3 scale{1};
        int mesh = -1;
        int skeleton = -1;
    };
    struct Skeleton {
        std::vector<int> joints;         // parts
        std::vector<glm::mat4> toJoint;  // from the mesh's space to each joint's, as it was modelled
    };

    // Throws std::runtime_error with what is wrong.
    static std::unique_ptr<Model> Read(std::span<const char> glb);

    // Makes an object for every part below the parent, and answers them in the order of the parts. A child that is
    // already there under a part's name becomes that part, so that a template can hang things on a joint by naming it.
    // Shapes become MeshRenderers. Clips are left to whoever plays them.
    std::vector<Ref<SceneObject>> Build(SceneObject* parent) const;

    std::vector<Part> parts;
    std::vector<std::shared_ptr<const Mesh>> meshes;
    std::vector<Skeleton> skeletons;
    std::vector<std::shared_ptr<const Clip>> clips;
};
