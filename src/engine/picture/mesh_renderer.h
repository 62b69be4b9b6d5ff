#pragma once

#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include <glm/glm.hpp>

#include "engine/animated_property.h"
#include "engine/picture/renderer.h"
#include "engine/reflect.h"

struct Mesh;
class MeshOnDevice;

// Draws one mesh where its object stands, or where the joints of its skeleton carry it. Models make these for their
// parts; a shape made by the program itself is given by SetMesh.
class MeshRenderer : public Renderer, public NamedWeights {
public:
    MeshRenderer();
    ~MeshRenderer() override;

    void SetMesh(std::shared_ptr<const Mesh> mesh);
    const Mesh* ItsMesh() const { return m_mesh.get(); }
    void SetSkeleton(std::vector<Ref<SceneObject>> joints, const std::vector<glm::mat4>* toJoint);
    bool HasSkeleton() const { return !m_joints.empty(); }

    // The weight of a blend shape by name, from 0 to 1. Clips find it as "weight.Smile".
    float* FindWeight(std::string_view name) override;

    // A line of this colour and width (in pixels of a picture 1080 wide) around what can be seen of it; width 0: none.
    void SetOutline(const glm::vec4& colour, float width);

    void OnEnable() override;
    void OnDisable() override;

    // A ball around it in the world.
    struct Ball {
        glm::vec3 middle{0};
        float radius = 0;
        float lowest = 0;  // height of its lowest point
    };
    Ball Around() const;
    // Whether it stands between an eye and any of those places, with so much air around it. It counts as being as round
    // as its box allows.
    bool HidesAny(const glm::vec3& eye, std::span<const glm::vec3> places, float air) const;

    void SetSway(float metres) { m_sway = metres; }
    // How deep shadows are on it, from 0 to 1.
    void SetShade(float shade) { m_shade = shade; }
    // How much of it there is, from 0, nothing, to 1: for what comes and goes softly, with its shadow and its outline.
    void SetOpacity(float opacity) { m_opacity = opacity; }
    float Opacity() const { return m_opacity; }
    bool CastsShadow() const { return m_castsShadow; }
    void SetCastsShadow(bool casts) { m_castsShadow = casts; }

    // All that are switched on.
    static std::span<MeshRenderer* const> All();

    FIELDS(m_sway, m_shade, m_castsShadow, m_outline, m_outlineWidth)

private:
    friend class Crowd;
    friend class Painter;
    friend class PosedMesh;

    glm::mat4 MeshToWorld() const;

    std::shared_ptr<const Mesh> m_mesh;
    std::vector<Ref<SceneObject>> m_joints;
    const std::vector<glm::mat4>* m_toJoint = nullptr;
    std::vector<float> m_weights;
    std::vector<float> m_shownWeights;       // those that m_pulled was made with
    std::unique_ptr<MeshOnDevice> m_pulled;  // its own shape while a blend shape has a weight
    glm::mat4 m_shownPlace{0};               // of its object, in the last frame
    int64_t m_movedAt = 0;                   // the frame that found it elsewhere than the one before

    float m_sway = 0;
    float m_shade = 1;
    float m_opacity = 1;
    bool m_castsShadow = true;
    glm::vec4 m_outline{1};
    float m_outlineWidth = 0;
};
