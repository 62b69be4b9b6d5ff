#include "core/clear_view.h"

#include <algorithm>

#include "core/layers.h"
#include "engine/picture/camera.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/scene_object.h"
#include "engine/time.h"

Figure Figure::Of(const SceneObject& body) {
    float low = body.Position().y, high = low;
    MeshRenderer::Ball trunk{.middle = body.Position()};
    for (const MeshRenderer* part : body.GetAllInChildren<MeshRenderer>()) {
        const MeshRenderer::Ball ball = part->Around();
        low = trunk.radius > 0 ? std::min(low, ball.lowest) : ball.lowest;
        high = std::max(high, 2 * ball.middle.y - ball.lowest);
        if (ball.radius > trunk.radius) trunk = ball;
    }
    const SceneObject* eyes = const_cast<SceneObject&>(body).Find("Eyes");
    const SceneObject& head = eyes && eyes->Parent() ? *eyes->Parent() : body;
    return {.feet = {trunk.middle.x, low, trunk.middle.z},
            .height = high - low,
            .eyes = (eyes ? *eyes : body).Position(),
            .gaze = head.Forward()};
}

float Figure::LooksAt(const glm::vec3& place) const { return glm::dot(gaze, glm::normalize(place - eyes)); }

const SceneObject* WhoIsSeen(const SceneObject* body, const SceneObject* target) {
    return !body || !target || target->IsBelow(body) ? body : target->Parent();
}

void ClearView::Update(Camera& camera, const SceneObject* somebody) {
    constexpr float Seconds = 0.5f, Depth = 0.25f;
    const auto figureOf = [](const SceneObject* body) { return body ? Figure::Of(*body) : Figure(); };
    Figure figure = figureOf(m_body.Get());
    if (figure.height == 0) {  // whoever has their place is seen at once
        m_body = somebody;
        figure = figureOf(somebody);
    }
    const float change = Time::Delta() / Seconds;
    m_strength = std::clamp(m_strength + (somebody && somebody == m_body.Get() ? change : -change), 0.0f, 1.0f);
    if (m_strength == 0) m_body = nullptr;
    if (!m_body || figure.height == 0) return camera.SetClearing({});
    // The sea would show through a hole in the ground. Others who are still in the picture keep them company; half of
    // somebody would be a strange sight.
    camera.SetClearing({.of = m_body.Get(),
                        .feet = figure.feet,
                        .height = figure.height,
                        .depth = Depth * figure.height,
                        .whole = 1 << Layers::Inhabitants | 1 << Layers::Ground,
                        .strength = m_strength});
}
