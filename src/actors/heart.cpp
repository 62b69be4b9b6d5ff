#include "actors/heart.h"

#include "engine/interface/canvas.h"
#include "engine/interface/label.h"
#include "engine/picture/roll.h"

REGISTER_COMPONENT(Heart);

namespace {
Roll<Heart> s_hearts;
}

void Heart::OnEnable() {
    Pin::OnEnable();
    s_hearts.SignOn(this);
    m_leader = nullptr;
    m_crowd = 0;
}
void Heart::OnDisable() {
    Pin::OnDisable();
    s_hearts.SignOff(this);
}

std::vector<Heart*> Heart::Crowd() const {
    const Heart* leader = m_leader ? m_leader.Get() : this;
    std::vector<Heart*> crowd;
    for (Heart* each : s_hearts.All())
        if (each == leader || each->m_leader == leader) crowd.push_back(each);
    return crowd;
}

// Who leads goes on leading, the largest crowd first, and nobody leaves theirs at once: or numbers would flicker.
void Heart::GatherAll() {
    static std::vector<Heart*> hearts, leaders;
    const Camera* camera = Camera::Main();
    if (!camera) return;
    const Camera::Lens lens = camera->ItsLens();
    hearts.assign(s_hearts.All().begin(), s_hearts.All().end());
    leaders.clear();
    std::ranges::sort(hearts, {}, [](const Heart* each) { return std::pair(-each->m_crowd, each->Id()); });
    for (Heart* each : hearts) {
        each->Look(lens);
        if (Heart* leader = each->FindLeader(leaders)) {
            each->Join(*leader);
        } else {
            each->Lead();
            leaders.push_back(each);
        }
    }
    for (Heart* each : leaders) each->ShowCrowd();
}

void Heart::Look(const Camera::Lens& lens) {
    constexpr float Nearby = 12, FarAway = 55;
    const auto sight = Anchor()->SightThrough(lens);
    m_farness = sight ? std::clamp((sight->away - Nearby) / (FarAway - Nearby), 0.0f, 1.0f) : 0;
    if (sight) m_place = sight->place / CanvasKeeper::PixelsPerUnit();
}

// The farther away they are, the wider is a crowd.
Heart* Heart::FindLeader(std::span<Heart* const> leaders) const {
    constexpr float Widest = 184;    // units of the canvas
    constexpr float Loyalty = 1.4f;  // who belongs to a crowd may stray farther from it
    constexpr float Pride = 0.6f;    // who leads one gives it up only so near to a larger one
    const float reach = Widest * m_farness;
    float least = m_crowd > 1 ? reach * Pride : reach;
    Heart* nearest = nullptr;
    for (Heart* leader : leaders) {
        const float away = glm::distance(leader->m_place, m_place);
        if (leader == m_leader && away < reach * Loyalty) return leader;
        if (away < least) nearest = leader, least = away;
    }
    return nearest;
}

void Heart::Join(Heart& leader) {
    m_leader = &leader;
    m_crowd = 0;
    ++leader.m_crowd;
    SetShown(false);
}

// One that leaves a crowd comes out of its heart, and so does one that leads it from now on.
void Heart::Lead() {
    m_crowd = 1;
    SetShown(true);
    if (!m_leader) return;
    ComeFrom(*m_leader);
    if (!m_leader->IsActive() && !m_leader->m_leader) m_leader->m_leader = this;
    m_leader = nullptr;
}

void Heart::ShowCrowd() {
    const bool isCrowd = m_crowd > 1;
    SetSize(isCrowd ? glm::mix(1.2f, 1.8f, m_farness) : glm::mix(1.0f, 1.2f, m_farness));
    m_number->SetText(isCrowd ? std::to_string(m_crowd) : "");
}
