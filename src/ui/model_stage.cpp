/*
 * Draws a model with its own camera into a texture that the owner's RawImage shows. OnEnable, Show
 * and SetGround each call Build first, which makes the stage once; after that it is switched on
 * and off with the component. Show puts a model on the turntable m_root, FitIn measures and scales
 * that model, and drags turn the table beneath it.
 */
#include "ui/model_stage.h"

#include <algorithm>
#include <cfloat>
#include <cmath>

#include "core/layers.h"
#include "engine/component_type.h"
#include "engine/interface/canvas.h"
#include "engine/interface/interface.h"
#include "engine/interface/raw_image.h"
#include "engine/picture/camera.h"
#include "engine/picture/device.h"
#include "engine/picture/mesh.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/scene_object.h"
#include "engine/text_template.h"

REGISTER_COMPONENT(ModelStage);

namespace {
constexpr float DegreesPerUnit = 0.1f;
constexpr glm::vec3 FirstPlace{0, -500, 0}, NextPlace{50, 0, 0};
constexpr int Places = 16;
}  // namespace

void ModelStage::Build() {
    static int s_made = 0;  // two may be open at once
    if (m_scene) return;
    m_scene = CreateFrom("Common/ModelStage");
    // All stages share one layer, so distance keeps them out of each other's pictures: they stand
    // 50 units apart along x. The seventeenth gets the first one's place again.
    m_scene->SetPosition(FirstPlace + NextPlace * static_cast<float>(s_made++ % Places));
    m_scene->SetLayerOfTree(Layers::Stage);
    m_root = m_scene->Find("Root");
    // With m_height 2 the scale is 0.5, so two units of the world fill one of the stage.
    m_root->SetLocalScale(glm::vec3(1 / m_height));
    m_eye = m_scene->GetInChildren<Camera>(true);
    m_eye->SetLayers(1 << Layers::Stage);
    FitPicture();
    // Show may build the stage while its owner is switched off, and then the camera must not draw
    // yet.
    m_scene->SetActive(Owner()->IsActive());
}

void ModelStage::FitPicture() {
    const float scale = std::min(1.0f, CanvasKeeper::PixelsPerUnit());  // no more points than the screen shows
    const glm::vec2 screen = glm::vec2(Device::Size()) / CanvasKeeper::PixelsPerUnit();
    // At 0.5 pixels per unit, 720 units become 360 points; at 2 the scale stops at 1 and they
    // remain 720.
    const glm::ivec2 size(glm::ceil((m_size == glm::vec2(0) ? screen : m_size) * scale));
    // This runs every frame, so a new texture is made only when the size has changed.
    if (m_eye->Target() && m_eye->Target()->Size() == size) return;
    m_eye->SetTarget(std::make_shared<Texture>(size, Texture::Format::Colour));
    Owner()->Need<RawImage>().SetTexture(m_eye->Target().get());
}

void ModelStage::OnEnable() {
    Build();
    m_scene->SetActive(true);
}

void ModelStage::OnLateFrame() { FitPicture(); }

void ModelStage::OnDisable() {
    if (m_scene) m_scene->SetActive(false);
    m_swipe = Direction::None;
}

void ModelStage::OnDestroy(Farewell why) {
    if (why == Farewell::Removed && m_scene) m_scene->Destroy();
}

SceneObject* ModelStage::Show(std::string_view path) {
    Build();
    Clear();
    // Also drops whatever turn the player gave the model before.
    m_root->SetLocalRotation(glm::angleAxis(glm::pi<float>(), glm::vec3(0, 1, 0)));
    m_model = CreateFrom(path, m_root.Get());
    if (m_model) m_model->SetLayerOfTree(Layers::Stage);
    return m_model.Get();
}

void ModelStage::Clear() {
    if (m_model) m_model->Destroy();
    m_model = nullptr;
}

void ModelStage::SetGround(bool shown) {
    Build();
    m_scene->Need("Ground").SetActive(shown);
}

void ModelStage::TurnRound() {
    if (m_root)
        m_root->SetLocalRotation(glm::angleAxis(glm::pi<float>(), glm::vec3(0, 1, 0)) * m_root->LocalRotation());
}

void ModelStage::LightAll() {
    if (m_model) m_model->SetLayerOfTree(Layers::Stage);
}

void ModelStage::FitIn(bool floats) {
    constexpr float MostHeight = 0.95f, MostReach = 0.72f, Middle = 0.34f;  // of the stage; the reach is from its axis
    if (!m_model) return;
    const glm::vec3 foot = m_root->Position();
    // When floating, the extremes start reversed so that the first corner sets both. When
    // standing, low stays 0, and parts below the ground don't count.
    float low = floats ? FLT_MAX : 0, high = -low, reach = 0;
    for (const MeshRenderer* part : m_model->GetAllInChildren<MeshRenderer>()) {
        const Mesh* mesh = part->ItsMesh();
        const glm::mat4 toWorld = part->Owner()->ToWorld();
        for (int corner = 0; mesh && corner < 8; ++corner) {
            // Each bit picks the low or high end of one axis: corner 5 has the high x and z and
            // the low y.
            const glm::bvec3 far(corner & 1, corner & 2, corner & 4);
            const glm::vec3 place = glm::vec3(toWorld * glm::vec4(glm::mix(mesh->low, mesh->high, far), 1)) - foot;
            if (floats) low = std::min(low, place.y);
            high = std::max(high, place.y);
            reach = std::max(reach, glm::length(glm::vec2(place.x, place.z)));
        }
    }
    // Nothing to measure, or no extent to divide by.
    if (high <= low || reach == 0) return;
    // A model 2 high with a reach of 0.5 gets min(0.475, 1.44), so its height decides.
    const float scale = std::min(MostHeight / (high - low), MostReach / reach);
    const float lift = floats ? Middle - scale * (low + high) / 2 : 0;
    m_model->SetLocalScale(m_model->LocalScale() * scale);
    // The offset from the foot shrinks with the model, as low and high were measured from there.
    m_model->SetPosition(foot + (m_model->Position() - foot) * scale + glm::vec3(0, lift, 0));
}

void ModelStage::OnBeginDrag(const PointerEvent& event) {
    m_fingerUpPosition = m_fingerDownPosition = Interface::ToLocal(*Owner(), event.start);
}

void ModelStage::OnDrag(const PointerEvent& event) {
    const float before = m_fingerDownPosition.x;
    m_fingerDownPosition = Interface::ToLocal(*Owner(), event.position);
    DetectSwipe();
    // Only a swipe found to be horizontal turns the table; 10 units to the right make -1 degree.
    const float turn = m_swipe == Direction::Horizontal ? m_fingerDownPosition.x - before : 0;
    m_root->SetLocalRotation(glm::angleAxis(glm::radians(-DegreesPerUnit * turn), glm::vec3(0, 1, 0)) *
                             m_root->LocalRotation());
}
