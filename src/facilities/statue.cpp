/*
 * Places the statue, checks the ground under it and remembers where it was left. A move goes from
 * MoveAlong or MoveTo through Stand, which asks FreeGroundAt for the height and HasRoom for the
 * space around, and only a successful one is saved. The saved place is local to the plot, so zero
 * means home for both the near and the distant statue.
 */
#include "facilities/statue.h"

#include <algorithm>
#include <cmath>

#include "common/tables/game_define.h"
#include "core/game_util_ground.h"
#include "core/island.h"
#include "core/layers.h"
#include "data/user_prefs.h"
#include "engine/scene.h"
#include "engine/scene_object.h"
#include "engine/world/collider.h"
#include "engine/world/physics.h"
#include "facilities/facilities_base.h"
#include "facilities/ui_statue_controller.h"

REGISTER_COMPONENT(Statue);
REGISTER_COMPONENT(DistantStatue);

namespace {
constexpr const char* Section = "Statue";
constexpr int32_t Version = 1;
struct SavedPlace {
    glm::vec3 place{0};  // on its plot, where it is from the beginning
    FIELDS(place)
};
glm::vec3 PlaceOnPlot() {
    return UserPrefs::IsInit() ? UserPrefs::LoadPref<SavedPlace>(Section, Version).place : glm::vec3(0);
}
}  // namespace

void Statue::OnCreate() {
    TouchableObject::OnCreate();
    m_object = Owner()->Find("Object");
}

void Statue::OnStart() {
    const glm::vec3 place = PlaceOnPlot();
    // A saved place is checked again, as something may stand there by now. If it is refused, the
    // statue stays where it is and that place overwrites the saved one.
    if (place != glm::vec3(0) && !Stand(Ref(Owner()->Parent())->ToWorld() * glm::vec4(place, 1))) Keep();
}

void Statue::Keep() const {
    if (UserPrefs::IsInit()) UserPrefs::SavePref(Section, SavedPlace{Owner()->LocalPosition()}, Version);
}

// Flowers are no obstacle.
std::optional<glm::vec3> Statue::FreeGroundAt(const glm::vec3& place) const {
    constexpr float Above = 30, Flowers = 0.3f;
    constexpr int Surfaces = 1 << Layers::Ground | 1 << Layers::Water | 1 << Layers::Houses | 1 << Layers::Obstacles;
    // Relies on the hits coming from the top down: obstacles raise top until ground, water or a
    // house decides. With ground at 1.0, an obstacle reaching 1.2 is ignored, as 1.2 < 1.3, but
    // one reaching 1.5 is not.
    float top = -Physics::Unlimited;
    for (const RayHit& hit :
         Physics::RaycastAll({place + glm::vec3(0, Above, 0), {0, -1, 0}}, Physics::Unlimited, Surfaces)) {
        const SceneObject* surface = hit.collider->Owner();
        // Otherwise the statue's own colliders would block every short move.
        if (surface->IsBelow(Owner())) continue;
        if (surface->Layer() == Layers::Ground)
            return top < hit.point.y + Flowers ? std::optional(hit.point) : std::nullopt;
        if (surface->Layer() != Layers::Obstacles) return std::nullopt;
        top = std::max(top, hit.point.y);
    }
    return std::nullopt;
}

bool Statue::HasRoom(const glm::vec3& ground) const {
    // Steps of 0.5 from -1.7 give seven values per axis, the last 1.3, and points outside the
    // circle are dropped. The overlap further down is centred 2.2 above the ground with radius
    // 1.7, so it begins 0.5 up and leaves low things to the rays.
    constexpr float Rim = 1.7f, Pool = 1.4f, Apart = 0.5f, Knee = 0.5f;
    constexpr float Wall = 0.25f, Water = 0.15f;  // no hill shows above them, and no gap below
    for (float x = -Rim; x <= Rim; x += Apart)
        for (float z = -Rim; z <= Rim; z += Apart) {
            const float aside = std::hypot(x, z);
            if (aside > Rim) continue;
            const auto below = FreeGroundAt(ground + glm::vec3(x, 0, z));
            const float high = aside < Pool ? Water : Wall;
            if (!below || below->y > ground.y + high || below->y < ground.y - Wall) return false;
        }
    // Between these rays there may still be a lamp post.
    const auto around = Physics::Overlap(ground + glm::vec3(0, Rim + Knee, 0), Rim, 1 << Layers::Obstacles);
    const auto facilities = Scenes::FindAll<FacilitiesBase>();
    return std::ranges::all_of(around, [this](const Collider* each) { return each->Owner()->IsBelow(Owner()); }) &&
           std::ranges::none_of(facilities, [&](const auto* each) { return each->Claims(ground, Rim); });
}

// Its own plot is kept for it, though a spoon may lean there.
bool Statue::Stand(const glm::vec3& place) {
    constexpr float Near = 0.5f;
    const glm::vec3 home = Ref(Owner()->Parent())->Position();
    // Only the horizontal distance counts. Snapping to the plot's exact position makes the local
    // place zero, which OnStart takes as nothing to restore.
    if (glm::distance(glm::vec2(place.x, place.z), {home.x, home.z}) < Near) {
        Owner()->SetPosition(home);
        return true;
    }
    const auto ground = FreeGroundAt(place);
    if (!ground || !HasRoom(*ground)) return false;
    Owner()->SetPosition(*ground);
    return true;
}

bool Statue::MoveTo(const glm::vec3& place) {
    if (!Stand(place)) return false;
    Keep();
    return true;
}

void Statue::MoveAlong(const glm::vec3& way) {
    constexpr float Farthest = 12;  // beyond the widest yard
    const glm::vec3 here = Owner()->Position();
    // Tries straight on first, then about 29 and 57 degrees to either side; the first place that
    // is free wins.
    for (const float aside : {0.0f, 0.5f, -0.5f, 1.0f, -1.0f})
        if (MoveTo(here + glm::angleAxis(aside, glm::vec3(0, 1, 0)) * way)) return;
    // Leaps straight ahead by 2 to 12 times the step, to land behind whatever blocks the way.
    for (float steps = 2; steps <= Farthest; ++steps)
        if (MoveTo(here + steps * way)) return;
}

// Only the visible object follows the ground; the owner keeps the position that is saved. Where
// the ray finds no ground, the object returns to its owner's origin.
void Statue::OnUpdate(float /*dt*/) {
    const glm::vec3 above = Owner()->Position() + glm::vec3(0, GameDefine::MaxHeight, 0);
    glm::vec3 ground, normal;
    if (GameUtil::RaycastPointAndNormal(above, ground, normal, false, 1 << Layers::Ground))
        m_object->SetPosition(ground);
    else
        m_object->SetLocalPosition({});
}

void Statue::OnTouchEvent(const glm::vec3& /*screenPoint*/) {
    if (Island::Instance()) UIStatueController::Open(*this);
}

void DistantStatue::OnCreate() { Owner()->SetLocalPosition(PlaceOnPlot()); }
