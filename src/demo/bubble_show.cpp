/*
 * Each press flips the flock, puts away the bubbles of the last round and, if the flock now shows,
 * hangs new ones on its children. Tapping one shows a gain at the same bird.
 */
#include "demo/bubble_show.h"

#include "bubbles/gain_value_ui.h"

REGISTER_COMPONENT(BubbleShow);

namespace {
constexpr int32_t Gold = 2;
constexpr int Pay = 1500;
}  // namespace

void BubbleShow::OnCreate() {
    Ref(Get<Button>())->AddListener([this] { Toggle(); });
}

void BubbleShow::Toggle() {
    m_flock->SetActive(!m_flock->IsActiveSelf());
    for (const Ref<FloatingUI>& bubble : std::exchange(m_bubbles, {})) bubble->Owner()->SetActive(false);
    if (!m_flock->IsActiveSelf()) return;
    // The place among the children picks the kind: the third bird gets kind 2, so moving a child
    // changes its bubble.
    for (size_t i = 0; i < m_flock->Children().size(); ++i)
        Carry(static_cast<FloatingUI::FloatingType>(i), m_flock->Children()[i]);
}

void BubbleShow::Carry(FloatingUI::FloatingType kind, SceneObject* bird) {
    FloatingUI* bubble = FloatingUI::Get(kind, m_canvas.Get());
    bubble->Active(bird);
    if (kind == FloatingUI::Default) bubble->SetIcon("Sprites/Icons/Gold");
    bubble->SetCallBack([this, bird] {
        auto* gain = GainValueUI::Get(m_canvas.Get());
        gain->Active(bird);
        gain->Init(Gold, Pay);
    });
    m_bubbles.emplace_back(bubble);
}
