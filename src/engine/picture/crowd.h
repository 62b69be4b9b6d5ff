#pragma once

#include <array>
#include <functional>
#include <memory>
#include <span>
#include <unordered_map>
#include <vector>

#include <glm/glm.hpp>

#include "engine/picture/mesh_on_device.h"
#include "engine/picture/picture.h"
#include "engine/picture/still_shapes.h"

class MeshRenderer;
class SceneObject;
class Shader;

// All meshes that may be in the pictures of a frame. Who is in sight is chosen for each picture; then all copies,
// colours and joints go into one buffer and one table, and each kind of mesh is drawn once for each pass, however many
// copies there are.
class Crowd {
public:
    struct Candidate {
        const MeshRenderer* renderer;
        const MeshOnDevice* mesh;
        const MeshOnDevice* shadowMesh;  // a shadow needs fewer triangles than who casts it
        glm::vec3 middle;
        float radius;
        float lowest;
        int layer;
        bool isStill;
        int joined;  // its number among the still shapes; -1: it is drawn by itself
        bool hasPattern;
        bool isPrepared = false;
        bool isMirrored = false;
        MeshInstance instance{};
    };
    struct Batch {
        const MeshOnDevice* mesh;
        unsigned forms;   // of the shader that draws it
        bool isMirrored;  // so its triangles run the other way round
        float radius;     // of the first
        size_t first;
        size_t count;
    };
    // What is drawn in one go. What fades has passes of its own.
    struct Pass {
        std::vector<Batch> batches;
        std::vector<int> joined;  // still shapes
    };
    // What is there only in part.
    struct Fading {
        float opacity;
        Pass pass;
    };
    struct Outlined {
        const MeshRenderer* renderer;
        Batch batch;
    };

    explicit Crowd(Picture::Statistics& counted);

    // Begins a frame. What is tiny in the picture of the main camera, which has so many points above its middle, gets a
    // coarse mesh, and so does what it blurs in the background, unless all is to be fine. Lamps and windows glow at
    // least so much. Somebody may get some light of their own.
    void Gather(float halfHeight, bool isFine, bool blurs, float lampGlow, const SceneObject* lit);  // who may be gone
    // With all that they wear and hold.
    void SetOwnLight(float light) { m_ownLight = light; }
    std::span<const Candidate> Candidates() const { return m_candidates; }

    enum class For : uint8_t { Picture, Shadow };
    using Choice = std::function<bool(const Candidate&)>;
    Pass Choose(const Choice& isChosen, For what = For::Picture);
    std::vector<Fading> ChooseFading(const Choice& isChosen, For what = For::Picture);
    std::vector<Outlined> ChooseOutlined(uint32_t layers);
    // Now that all are chosen, they can be drawn.
    void Upload();

    // Finds out which triangles of the still shapes there are to draw. Goes before drawing a pass.
    void Sift(const Pass& pass, const StillShapes::Look& look) { m_still.Sift(pass.joined, look); }
    // With the forms of a shader, for stiff parts and for those that bend, each prepared by the function.
    void Draw(const Pass& pass, MeshOnDevice::Part part, Shader& (*shaderOf)(unsigned), unsigned forms,
              const std::function<void(Shader&)>& prepare);

    std::span<const MeshInstance> CopiesIn(const Batch& batch) const {
        return std::span(m_instances).subspan(batch.first, batch.count);
    }
    // Another one whenever a mesh or a number may stand for something else than before.
    int Version() const { return m_still.Version() + m_drops; }

private:
    static constexpr int Coarsest = 4;
    // What the device holds for a mesh, for as long as somebody owns that.
    struct KnownMesh {
        std::weak_ptr<const Mesh> mesh;
        std::array<std::unique_ptr<MeshOnDevice>, Coarsest + 1> onDevice;  // first as it was modelled
    };
    struct Detail {
        bool isFromAfar = false;
        int coarseness = 0;
        bool hasSimpleShadow = false;
    };

    void DropUnownedMeshes();
    Pass Choose(const Choice& isChosen, float opacity, For what);
    bool IsStill(const MeshRenderer& renderer) const;
    int Join(MeshRenderer& renderer);
    const MeshOnDevice* OnDevice(MeshRenderer& renderer, Detail detail);
    glm::vec4 InTable(const StillShapes::Paint& paint, float light = 0) const;
    bool IsLit(const MeshRenderer& renderer) const;
    void Prepare(Candidate& candidate);
    Batch Begin(const Candidate& candidate, For what = For::Picture) const;

    Picture::Statistics& m_counted;
    std::unordered_map<const Mesh*, KnownMesh> m_meshes;
    StillShapes m_still;
    std::vector<Candidate> m_candidates;
    std::vector<MeshInstance> m_instances;
    std::vector<glm::vec4> m_table;
    std::vector<float> m_opacities;  // of all that fades
    int64_t m_frame = 0;
    int m_drops = 0;
    float m_lampGlow = 0;
    const SceneObject* m_lit = nullptr;
    float m_ownLight = 0;
    uint32_t m_instanceBuffer = 0;
    uint32_t m_tableTexture = 0;
    int m_tableRows = 0;
};
