/*
 * A tap on the ground becomes a ray, its hit a goal for the agent, and the end of the path the
 * place of the mark; on arrival he idles and the mark goes.
 */
#include "demo/stroller.h"

#include "engine/clip_player.h"
#include "engine/picture/camera.h"
#include "engine/scene_object.h"
#include "engine/world/agent.h"
#include "engine/world/physics.h"

REGISTER_COMPONENT(Stroller);

void Stroller::OnStart() {
    m_agent->Warp(Owner()->Position());
    m_agent->SetArrived([this] {
        Get<ClipPlayer>()->CrossFade("MN_BS_00_Idle");
        m_mark->SetActive(false);
    });
    m_tap.SetTarget(m_ground.Get());
    m_tap.OnChange = [this](Gesture& tap) {
        if (tap.Now() == Gesture::State::Ended) WalkTo(tap.Focus());
    };
}

void Stroller::WalkTo(glm::vec2 tapped) {
    const Ray ray = Camera::Main()->ScreenToRay(tapped);
    const auto hit = Physics::Raycast(ray, Physics::Unlimited, 1 << m_ground->Layer());
    // Without a hit or a path, the mark and the clip stay as they were.
    if (!hit || m_agent->WalkTo(hit->point) == NavigationPath::Status::Invalid) return;
    m_mark->SetPosition(m_agent->Path().corners.back());
    m_mark->SetActive(false);  // it shows itself anew
    m_mark->SetActive(true);
    // A new goal in mid-walk doesn't start the stride over.
    if (!Get<ClipPlayer>()->IsPlaying("NP_NA_00_Move")) Get<ClipPlayer>()->CrossFade("NP_NA_00_Move");
}
