/*
 * Flies an icon between two anchors with a widget that is used again and again. Active binds the
 * anchors, Icon sets picture and size, and Set starts Fly. Active has to come before Set, since
 * Fly reads where the anchors are.
 */
#include "hud/collecting_item_ui.h"

#include "engine/interface/rect.h"
#include "engine/random.h"
#include "engine/sequence.h"

REGISTER_COMPONENT(CollectingItemUI);

CollectingItemUI* CollectingItemUI::Get(SceneObject* root) {
    return TakeTo<CollectingItemUI>("UI/Common/CollectingItemUI", root);
}

// It stands between two things, so it has two anchors and is none itself.
void CollectingItemUI::OnCreate() {
    UIComponent::OnCreate();
    m_canvas = GetInChildren<OpacityGroup>(true);
}

// Hidden along with the whole canvas, it won't fly on: it is free again.
void CollectingItemUI::OnDisable() { Owner()->SetActive(false); }

void CollectingItemUI::Active(SceneObject* start, SceneObject* end) {
    Owner()->SetActive(true);
    m_startElement->SetTarget(start);
    m_endElement->SetTarget(end);
    WorldAnchor::PlaceAll();
    m_canvas->SetOpacity(0);
    m_canvas->Owner()->SetLocalPosition(glm::vec3(0));
}

void CollectingItemUI::Icon(std::string_view path, const glm::vec2& size) {
    SetIcon("Icon", path);
    GetImage("Icon")->Need<Rect>().SetSize(size);
}

void CollectingItemUI::Set(float randomValue, std::function<void()> callback) {
    StartRoutine(Fly(randomValue, std::move(callback)));
}

Routine CollectingItemUI::Fly(float randomValue, std::function<void()> callback) {
    SceneObject* icon = m_canvas->Owner();
    icon->SetLocalScale(glm::vec3(0));
    co_await EndOfFrame{};
    const glm::vec3 start = m_startElement->Owner()->LocalPosition();
    const glm::vec3 aside = start + glm::vec3(Random::InDisc() * randomValue, 0);
    icon->SetLocalPosition(start);
    // Fading and growing aren't awaited and run beside the moves. The growth of 0.3 seconds ends
    // with the flight, which takes 0.1 + 0.2.
    Tweens::To<&OpacityGroup::Opacity, &OpacityGroup::SetOpacity>(m_canvas.Get(), 1, 0.1f);
    Tweens::Scale(icon, glm::vec3(1), 0.3f);
    co_await Tweens::Move(icon, aside, 0.1f, {.ease = Ease::Linear});
    // The end is read only now, so a target that moved during the first leg is still met.
    co_await Tweens::Move(icon, m_endElement->Owner()->LocalPosition(), 0.2f, {.ease = Ease::Linear});
    // Switched off before the action, which may thus find the widget free for another flight.
    Owner()->SetActive(false);
    if (callback) callback();
}
