/*
 * Places the pins anew in each late frame, in three steps that need this order. Look projects
 * every pin through the camera, fades it in or out and gathers the visible ones as spots;
 * KeepApart pushes overlapping spots away from each other; Glide moves the anchors smoothly
 * towards the result. The spots last for one frame only, and what has to outlive it, the way
 * aside, is written back into the pin.
 */
#include "bubbles/pin_board.h"

#include "engine/interface/canvas.h"
#include "engine/time.h"
#include "ui/ui_highlight.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(PinBoard);

namespace {
constexpr float Apart = 0.98f;  // of both radii

float Towards(float wanted, float now, float step) { return now + std::clamp(wanted - now, -step, step); }
}  // namespace

void PinBoard::OnLateFrame() {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    Look(camera->ItsLens(), Time::Delta());
    KeepApart();
    Glide(Time::Delta());
}

void PinBoard::Look(const Camera::Lens& lens, float seconds) {
    constexpr float Margin = 4;  // or some would flicker at the edge of their range
    constexpr float FadeSeconds = 0.25f;
    UIManager& screens = UIManager::Instance();
    const auto* highlight = screens.IsShowUI<UIHighlight>() ? screens.GetUI<UIHighlight>() : nullptr;
    m_spots.clear();
    for (Pin* pin : Pin::All()) {
        const auto sight = pin->m_anchor ? pin->m_anchor->SightThrough(lens) : std::nullopt;
        if (!sight) continue;
        pin->m_target = sight->place;
        // With a range of 50 a pin appears below 50 and goes only at 54. A range of 0 or less has
        // no limit.
        pin->m_isNear = pin->m_range <= 0 || sight->away < pin->m_range + (pin->m_isNear ? Margin : 0);
        const bool isShown = pin->m_isShown && (pin->m_isNear || (highlight && highlight->IsShowing(*pin->Owner())));
        WorldAnchor::Stance stance = pin->m_anchor->ItsStance();
        // A new pin may take the whole step from 0 to 1 at once; later a full fade needs a quarter
        // of a second.
        const float fade = std::exchange(pin->m_isNew, false) ? 1 : seconds / FadeSeconds;
        stance.opacity = Towards(isShown ? 1.0f : 0.0f, stance.opacity, fade);
        pin->m_anchor->SetStance(stance);
        // One that is fading out takes no room any more, so the others may already move into its
        // place.
        if (!isShown) continue;
        const float scale = sight->scale * pin->m_size * CanvasKeeper::PixelsPerUnit(), radius = scale * pin->m_radius;
        m_spots.push_back({pin, sight->place + glm::vec2(0, scale * pin->m_height), radius, pin->m_aside * radius});
    }
}

// Below 1 they lie over each other.
float PinBoard::RoomBetween(const Spot& a, const Spot& b) {
    constexpr float Enough = 0.99f;
    const glm::vec2 way = b.home + b.aside - a.home - a.aside;
    const float wanted = Apart * (a.radius + b.radius), squared = glm::dot(way, way) / (wanted * wanted);
    // An overlap of less than one percent counts as none, so the rounds can come to an end.
    // Comparing squares first spares the root for pairs that are far apart.
    return squared < Enough * Enough ? std::sqrt(squared) : 1;
}

void PinBoard::Part(Spot& a, Spot& b, float room) {
    constexpr float Farthest = 1.6f;  // radii from its place
    constexpr float Upwards = 0.4f;   // as willingly as to the side
    const glm::vec2 between = b.home + b.aside - a.home - a.aside;
    // The extra pixel keeps the vector from being zero when both middles coincide, which normalize
    // couldn't bear.
    const glm::vec2 way = glm::normalize(glm::vec2(between.x + (between.x < 0 ? -1 : 1), between.y * Upwards));
    // The length is what is missing: radii of 50 and 50 want 98 pixels, at a distance of 49 the
    // room is 0.5, and the step is 49.
    const glm::vec2 step = way * (1 - room) * Apart * (a.radius + b.radius);
    // A pin that stays leaves the whole step to the other one. If both stay, neither moves.
    const float share = a.pin->m_stays ? 0 : b.pin->m_stays ? 1 : 0.5f;
    const auto move = [](Spot& spot, glm::vec2 by) {
        spot.aside += by;
        const float length = glm::length(spot.aside), most = Farthest * spot.radius;
        if (length > most) spot.aside *= most / length;
    };
    move(a, -step * share);
    if (!b.pin->m_stays) move(b, step * (1 - share));
}

void PinBoard::KeepApart() {
    constexpr int MostRounds = 4;
    constexpr float Return = 0.2f;  // of its way home, as far as the others let it
    for (Spot& spot : m_spots) spot.aside *= 1 - Return;
    bool isCrowded = true;
    for (int round = 0; isCrowded && round < MostRounds; ++round) {
        isCrowded = false;
        ForEachPair([&](Spot& a, Spot& b) {
            const float room = RoomBetween(a, b);
            if (room >= 1) return;
            isCrowded = true;
            Part(a, b, room);
        });
    }
    // The last round met no overlap, so each spot keeps its room of 1. Otherwise the tightest
    // neighbour decides how much a spot shrinks.
    if (!isCrowded) return;
    ForEachPair([](Spot& a, Spot& b) {
        const float room = RoomBetween(a, b);
        a.room = std::min(a.room, room);
        b.room = std::min(b.room, room);
    });
}

void PinBoard::Glide(float seconds) {
    constexpr float GlideSeconds = 0.12f, Smallest = 0.7f;
    const float share = 1 - std::exp(-seconds / GlideSeconds);
    for (const Spot& spot : m_spots) {
        // Kept in radii, so that it still fits when the camera comes closer and the pin grows.
        spot.pin->m_aside = spot.aside / spot.radius;
        WorldAnchor::Stance stance = spot.pin->m_anchor->ItsStance();
        stance.aside = glm::mix(stance.aside, spot.aside, share);
        stance.size = glm::mix(stance.size, spot.pin->m_size * std::max(spot.room, Smallest), share);
        spot.pin->m_anchor->SetStance(stance);
    }
}
