/*
 * Moves interface objects to where the main camera sees their targets. Enabled anchors sign on to
 * a shared roll; PlaceAll goes through it, asks each for its sight and sets its place, scale and
 * hidden flag. Places are only as fresh as the last call.
 */
#include "engine/interface/world_anchor.h"

#include "engine/interface/rect.h"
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

std::optional<WorldAnchor::Sight> WorldAnchor::SightThrough(const Camera::Lens& lens) const {
    const SceneObject* target = m_target.Get();
    if (!target) return std::nullopt;
    const glm::vec3 point = target->Position() + m_offset;
    const glm::vec3 screen = lens.ToScreen(point);
    if (screen.z <= 0) return std::nullopt;
    const Proximity& p = m_proximity;
    const float away = glm::distance(point, lens.place);
    // From 50 to 100, a distance of 75 gives 0.5, halfway between the two scales. Equal distances
    // would divide by zero and count as nearest.
    const float share = p.farthest == p.nearest ? 0 : (away - p.nearest) / (p.farthest - p.nearest);
    return Sight{glm::vec2(screen), away, glm::mix(p.largest, p.smallest, std::clamp(share, 0.0f, 1.0f))};
}

void WorldAnchor::PlaceAll() {
    const auto anchors = s_anchors.All();
    const Camera* camera = anchors.empty() ? nullptr : Camera::Main();
    const Camera::Lens lens = camera ? camera->ItsLens() : Camera::Lens();
    for (WorldAnchor* anchor : anchors) {
        const std::optional<Sight> sight = camera ? anchor->SightThrough(lens) : std::nullopt;
        anchor->m_isHidden = !sight;
        // Without a target in sight, the object keeps its last place and scale and is only hidden.
        if (!sight) continue;
        anchor->Owner()->SetPosition(glm::vec3(sight->place + anchor->m_stance.aside, 0));
        anchor->Owner()->SetLocalScale(glm::vec3(sight->scale * anchor->m_stance.size));
    }
}
