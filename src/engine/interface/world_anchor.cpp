#include "engine/interface/world_anchor.h"

#include "engine/interface/rect.h"
#include "engine/picture/camera.h"
#include "engine/picture/roll.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(WorldAnchor);

namespace {
Roll<WorldAnchor> s_anchors;
}

void WorldAnchor::OnEnable() {
    s_anchors.SignOn(this);
    // The first layout would put an unsettled rectangle back into the middle, for one picture.
    if (auto* rect = Owner()->Get<Rect>()) rect->SetAnchoredPosition(rect->AnchoredPosition());
}
void WorldAnchor::OnDisable() { s_anchors.SignOff(this); }

void WorldAnchor::PlaceAll() {
    const auto anchors = s_anchors.All();
    const Camera* camera = anchors.empty() ? nullptr : Camera::Main();
    for (WorldAnchor* anchor : anchors) {
        const SceneObject* target = anchor->m_target.Get();
        anchor->m_isHidden = true;
        if (!camera || !target) continue;
        const glm::vec3 point = target->Position() + anchor->m_offset;
        const glm::vec3 screen = camera->WorldToScreen(point);
        if (screen.z <= 0) continue;
        anchor->m_isHidden = false;
        const Proximity& p = anchor->m_proximity;
        const float away = glm::distance(point, camera->Owner()->Position());
        const float share = p.farthest == p.nearest ? 0 : (away - p.nearest) / (p.farthest - p.nearest);
        const float scale = glm::mix(p.largest, p.smallest, std::clamp(share, 0.0f, 1.0f));
        anchor->Owner()->SetPosition(glm::vec3(glm::vec2(screen), 0));
        anchor->Owner()->SetLocalScale(glm::vec3(scale));
    }
}
