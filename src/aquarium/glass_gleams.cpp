/*
 * Fades the alpha of a mesh with the main camera's distance: none up to 1.2 m, the full opacity
 * kept by OnCreate from 2 m on.
 */
#include "aquarium/glass_gleams.h"

#include "engine/picture/camera.h"
#include "engine/picture/material.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(GlassGleams);

void GlassGleams::OnCreate() { m_opacity = Need<MeshRenderer>().SharedMaterial().Colour(Material::BaseColour).a; }

void GlassGleams::OnLateFrame() {
    constexpr float None = 1.2f, All = 2;  // metres from the middle of the bowl
    const Camera* camera = Camera::Main();
    if (!camera) return;
    const float distance = glm::distance(camera->Owner()->Position(), Owner()->Position());
    const float shown = glm::smoothstep(None, All, distance);
    // An unchanged share skips the material. At 1.6 m smoothstep gives 0.5, which halves the
    // opacity.
    if (std::exchange(m_shown, shown) == shown) return;
    Material& shine = Need<MeshRenderer>().OwnMaterial();
    glm::vec4 colour = shine.Colour(Material::BaseColour);
    colour.a = m_opacity * shown;
    shine.SetColour(Material::BaseColour, colour);
}
