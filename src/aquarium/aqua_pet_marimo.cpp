/*
 * Moves a pet up and down without end at one random spot of its bowl. OnCreate draws the resting
 * and the raised position once; OnEnable puts it back at rest and starts the routine. Without a
 * bowl neither happens.
 */
#include "aquarium/aqua_pet_marimo.h"

#include "aquarium/aquarium_prop_agent.h"
#include "engine/clip_player.h"
#include "engine/random.h"
#include "engine/tween.h"

REGISTER_COMPONENT(AquaPetMarimo);

namespace {
constexpr float WaySeconds = 2;
constexpr Ease Way = Ease::InOutBack;

Seconds AWhile() { return Seconds{static_cast<float>(Random::Between(10, 60))}; }
}  // namespace

void AquaPetMarimo::OnCreate() {
    AquaPetModel::OnCreate();
    m_animation = Get<ClipPlayer>();
    if (!m_bowl) return;
    const float reach = m_bowl->m_radius / 2;
    const float x = Random::Between(-reach, reach);
    // With m_sinking 0.5 the draw is from -0.5 to 0, and times 0.5 it gives -0.25 to 0.
    const float depth = Random::Between(-m_sinking, 0.0f) * m_sinking;
    const float z = Random::Between(-reach, reach);
    m_idlePos = {x, depth, z};
    m_uprisingPos = {x, m_uprising, z};
}

// Again from the beginning when it was hidden in between.
void AquaPetMarimo::OnEnable() {
    if (!m_bowl) return;
    Tweens::Kill(Owner());
    Owner()->SetLocalPosition(m_idlePos);
    StartRoutine(OnUpdate());
}

Routine AquaPetMarimo::OnUpdate() {
    Play("Idle");
    co_await AWhile();
    while (true) {
        Play("Uprise");
        co_await Tweens::Move(Owner(), m_uprisingPos, WaySeconds, {.ease = Way});
        Play("UpStay");
        co_await AWhile();
        // Not awaited: Idle starts while it sinks, and the wait of at least 10 seconds outlasts
        // the 2 of the move.
        Tweens::Move(Owner(), m_idlePos, WaySeconds, {.ease = Way});
        Play("Idle");
        co_await AWhile();
    }
}

void AquaPetMarimo::Play(std::string_view clip) {
    if (m_animation) m_animation->CrossFade(clip);
}
