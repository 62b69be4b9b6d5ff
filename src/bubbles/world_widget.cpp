/*
 * Makes widgets from templates, hands them out again once they are switched off, and keeps them in
 * drawing order. TakeObject looks in s_made, shared by all kinds of widgets, before it builds one;
 * Show switches the widget on and ties it to its target; the end of Rise switches it off, which
 * frees it.
 */
#include "bubbles/world_widget.h"

#include "core/app_controller.h"
#include "core/resource_manager.h"
#include "engine/picture/camera.h"
#include "engine/scene.h"
#include "engine/text_template.h"

namespace {
struct Made {
    std::string path;  // of its template
    Ref<SceneObject> widget;
};
std::vector<Made> s_made;
}  // namespace

SceneObject* WorldWidget::TakeObject(std::string_view path, SceneObject* parent) {
    if (!parent) return nullptr;
    // Has to come first, because the loop below looks into each widget without asking whether it
    // still exists.
    std::erase_if(s_made, [](const Made& each) { return !each.widget; });  // gone with their scene
    for (const Made& each : s_made)
        if (each.path == path && !each.widget->IsActiveSelf()) return each.widget.Get();
    // A free widget is returned wherever it stands; the parent matters only for a new one. TakeTo
    // is the one that moves it.
    const auto* made = ResourceManager::LoadAssetResource<Template>(path);
    // It comes to life before it stands on the canvas, which may be switched off.
    SceneObject* widget = made ? made->Build() : nullptr;
    if (!widget) return nullptr;
    widget->SetParent(parent, Keep::LocalPose);
    widget->SetLocalScale(glm::vec3(1));
    widget->SetActive(false);
    s_made.push_back({std::string(path), widget});
    return widget;
}

SceneObject* WorldWidget::SceneCanvas() {
    const auto* scene = Scenes::FindFirst<AppController>();
    return scene ? scene->WorldSpaceCanvas() : nullptr;
}

void WorldWidget::Sort(SceneObject& canvas) {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    // Taken off the distance of those in front: one at 30 counts as -9970 and so comes after all
    // others, while several in front are still sorted among themselves.
    constexpr float InFront = 10'000;
    struct Placed {
        float away;
        SceneObject* widget;
    };
    // Gathered first, so that the canvas isn't reordered while its children are being gone
    // through.
    std::vector<Placed> shown;
    for (SceneObject* widget : canvas.Children()) {
        if (!widget->IsActiveSelf()) continue;
        const auto* anchor = widget->Get<WorldAnchor>();
        const SceneObject* target = anchor ? anchor->Target() : nullptr;
        if (!target) continue;
        const auto* floating = widget->Get<WorldWidget>();
        const bool isInFront = floating && floating->m_standsInFront;
        const float away = glm::distance(target->Position(), camera->Owner()->Position());
        shown.push_back({isInFront ? away - InFront : away, widget});
    }
    // The farthest comes first, and later siblings are drawn over earlier ones. Mostly nothing has
    // changed, and then no sibling is touched.
    if (std::ranges::is_sorted(shown, std::greater{}, &Placed::away)) return;
    std::ranges::sort(shown, std::greater{}, &Placed::away);
    for (size_t i = 0; i < shown.size(); ++i) shown[i].widget->SetSiblingIndex(static_cast<int>(i));
}

void WorldWidget::OnCreate() {
    UIComponent::OnCreate();
    m_canvas = Owner()->GetOrAdd<OpacityGroup>();
    m_uiElement = Owner()->GetOrAdd<WorldAnchor>();
    // A derived widget that wants another proximity sets it after this call.
    m_uiElement->SetProximity(UsualProximity);
}

void WorldWidget::Show(SceneObject* target) {
    Owner()->SetActive(true);
    m_uiElement->SetTarget(target);
}

void WorldWidget::FadeIn() {
    Tweens::Kill(m_canvas.Get());
    m_canvas->SetOpacity(0);
    Tweens::To<&OpacityGroup::Opacity, &OpacityGroup::SetOpacity>(m_canvas.Get(), 1, 0.25f);
}

void WorldWidget::Rise(Rect* part, float height, float seconds, Ease ease, std::function<void()> onEnd) {
    // The part may still be rising from the last use; it starts again from its place.
    Tweens::Kill(part);
    part->SetAnchoredPosition({0, 0});
    Tweens::To<&Rect::AnchoredPosition, &Rect::SetAnchoredPosition>(
        part, glm::vec2(0, height), seconds, {.ease = ease, .onEnd = [this, onEnd = std::move(onEnd)] {
                                                  // The last action runs while the widget is still
                                                  // switched on, so if it takes another widget it
                                                  // can't be given this one. An empty function would
                                                  // throw when called.
                                                  if (onEnd) onEnd();
                                                  Owner()->SetActive(false);
                                              }});
}
