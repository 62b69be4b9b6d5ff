#pragma once

#include <array>
#include <memory>
#include <unordered_map>
#include <vector>

#include <glm/glm.hpp>

#include "engine/picture/air.h"
#include "engine/picture/mesh_on_device.h"
#include "engine/picture/particle_painter.h"
#include "engine/picture/picture.h"
#include "engine/picture/still_shapes.h"
#include "engine/picture/surface.h"

class Camera;
class MeshRenderer;
class Shader;
class Sun;

// Draws what the cameras see. Each frame it sorts out who is visible to whom, writes all copies, colours and joints
// into one buffer and one table, and then draws each kind of mesh once for each pass, however many copies there are.
class Painter {
public:
    Painter();
    ~Painter();

    // All cameras: those with a texture first, then the main one onto the window, but for a part that is hidden.
    void DrawCameras(float renderScale, bool finest, Picture::Quality quality, const glm::ivec4& hidden);

    // What the main camera has seen last becomes what glReadPixels reads. Answers its size.
    glm::ivec2 BindWorld() const;

    const Picture::Statistics& Counted() const { return m_counted; }

private:
    struct Candidate {
        const MeshRenderer* renderer;
        const MeshOnDevice* mesh;
        glm::vec3 middle;
        float radius;
        float lowest;
        int layer;
        bool isStill;
        int joined;  // its number among m_still; -1: it is drawn by itself
        bool hasPattern;
        bool isPrepared;
        bool isMirrored;
        MeshInstance instance;
    };
    struct Batch {
        const MeshOnDevice* mesh;
        unsigned forms;   // of the shader that draws it
        bool isMirrored;  // so its triangles run the other way round
        float radius;     // of the first
        size_t first;
        size_t count;
    };
    struct Pass {
        std::vector<Batch> batches;
        std::vector<int> joined;  // from m_still
    };
    struct ShadowMap {
        glm::mat4 toClip{1};
        float point = 0;  // how large one of it is in the world
        float depth = 0;  // how much of the sun's light a shadow takes; 0: there is none

        bool operator==(const ShadowMap&) const = default;
    };
    struct StillThing {
        const MeshOnDevice* mesh;
        std::array<glm::vec4, 3> toWorld;

        bool operator==(const StillThing&) const = default;
    };
    static constexpr int Coarsest = 4;
    // What the device holds for a mesh, for as long as somebody owns that.
    struct KnownMesh {
        std::weak_ptr<const Mesh> mesh;
        std::array<std::unique_ptr<MeshOnDevice>, Coarsest + 1> onDevice;  // first as it was modelled
    };
    struct Detail {
        bool isFromAfar = false;
        int coarseness = 0;
    };
    struct View {
        const Camera* camera;
        glm::mat4 toClip;
        glm::ivec2 size;
        glm::vec3 eye;
        SceneLight light;
        Pass pass;
        std::vector<std::pair<const MeshRenderer*, Batch>> outlined;
    };

    void DropUnownedMeshes();
    void Collect(float halfHeight);  // of the picture, in points
    bool IsStill(const MeshRenderer& renderer) const;
    int Join(MeshRenderer& renderer);
    glm::vec4 InTable(const StillShapes::Paint& paint) const;
    template<class Test> Pass Choose(Test&& test);
    void Prepare(Candidate& candidate);
    static unsigned FormsOf(const Candidate& candidate);
    void Upload();
    const MeshOnDevice* OnDevice(MeshRenderer& renderer, Detail detail);

    ShadowMap FitShadow(const View& view);
    void DrawShadow(const ShadowMap& map, bool keepsStill);
    void DrawShadowsOf(const Pass& pass, const ShadowMap& map);
    bool HasStillShadows(const ShadowMap& map);
    void DrawShore();
    void Draw(const View& view, const Surface& surface);
    void HideHidden(const Surface& surface);
    void DrawOutlines(const View& view, glm::vec2 size);
    void DrawSky(const View& view);
    void DrawSea(const View& view);
    void DrawParticles(const View& view);
    void ClearView(ParticleSystem::Shape shape, const glm::vec3& eye, size_t first);
    void DrawSprites();
    void FindLamps(const View& view);
    void DrawLamplight();
    // With the forms of a shader, for stiff parts and for those that bend, each prepared by the function.
    template<class F>
    void DrawPass(const Pass& pass, MeshOnDevice::Part part, Shader& (*shaderOf)(unsigned), unsigned forms,
                  F&& prepare);
    void BindTable();
    void DrawWhole();
    void SoftenTwice(const Surface& picture, Surface& between, const Surface& result, float stride);
    void ShowOnWindow(const View& view);
    void ShowOnTexture(const Camera& camera);
    static SceneLight LightFor(const Camera& camera);
    void SetLight(Shader& shader, const View& view);

    std::unordered_map<const Mesh*, KnownMesh> m_meshes;
    StillShapes m_still;
    std::vector<Candidate> m_candidates;
    std::vector<MeshInstance> m_instances;
    std::vector<glm::vec4> m_table;
    std::vector<ParticleSystem::Particle> m_particles;
    std::vector<ParticlePainter::Sprite> m_sprites;

    bool m_isSoftware = false;
    int64_t m_frame = 0;
    Picture::Quality m_quality = Picture::Quality::High;
    const Camera* m_lastMain = nullptr;  // only to tell whether it is another one
    glm::vec4 m_hidden{0};               // from the lower left corner of the window to its upper right one, 0 to 1
    int m_samples = 1;
    unsigned m_fine = 0;  // a form of shaders
    int m_shadowSize = 2048;
    uint32_t m_instanceBuffer = 0;
    uint32_t m_tableTexture = 0;
    int m_tableRows = 0;
    uint32_t m_nothing = 0;  // vertex arrays without any
    uint32_t m_seaArrays = 0;
    uint32_t m_seaBuffers[2]{};
    std::vector<float> m_seaBegins;  // how far out each of its triangles does

    Surface m_scene;
    Surface m_finished;
    Surface m_modelOnScreen;
    Surface m_shadows[2];
    Surface* m_shadow = m_shadows;
    Surface m_stillShadow;
    Surface m_shore;
    Surface m_shoreBetween;
    Surface m_shoreSoft;
    Surface m_lamplight;
    Surface m_soft;
    Surface m_softBetween;

    ShadowMap m_cast;   // what m_shadow holds
    Pass m_movingPass;  // what casts shadows and moves,
    Pass m_stillPass;   // and what doesn't
    std::vector<StillThing> m_stillThings;
    std::vector<int> m_stillJoined;
    int m_stillVersion = 0;
    ShadowMap m_stillCast;
    bool m_isStillDrawn = false;           // whether m_stillShadow holds these two
    std::vector<glm::vec4> m_lamps;        // where they are, and how large
    std::vector<glm::vec4> m_mappedLamps;  // those that m_lamplight shows
    float m_lampGlow = 0;                  // of lamps and windows themselves
    glm::vec3 m_lampArea{0};               // the square that they shine on: its corner, 1 / its side
    glm::mat4 m_toShoreClip{1};
    Pass m_shorePass;
    Picture::Statistics m_counted;
};
