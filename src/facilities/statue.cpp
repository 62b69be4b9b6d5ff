#include "facilities/statue.h"

#include <cmath>

#include "common/tables/game_define.h"
#include "core/game_util_ground.h"
#include "core/layers.h"
#include "data/user_prefs.h"
#include "engine/scene_object.h"
#include "engine/world/collider.h"
#include "engine/world/physics.h"
#include "scenes/main_controller.h"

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
    if (const glm::vec3 place = PlaceOnPlot(); place != glm::vec3(0))
        Stand(Owner()->Parent()->ToWorld() * glm::vec4(place, 1));
}

std::optional<glm::vec3> Statue::FreeGroundAt(const glm::vec3& place) const {
    constexpr float Above = 30;
    constexpr int Surfaces = 1 << Layers::Ground | 1 << Layers::Water | 1 << Layers::Houses;
    for (const RayHit& hit :
         Physics::RaycastAll({place + glm::vec3(0, Above, 0), {0, -1, 0}}, Physics::Unlimited, Surfaces)) {
        const SceneObject* surface = hit.collider->Owner();
        if (surface->IsBelow(Owner())) continue;
        return surface->Layer() == Layers::Ground ? std::optional(hit.point) : std::nullopt;
    }
    return std::nullopt;
}

bool Statue::Stand(const glm::vec3& place) {
    constexpr float Rim = 1.3f, Unevenness = 0.9f;
    const auto ground = FreeGroundAt(place);
    if (!ground) return false;
    for (const glm::vec3& side : {glm::vec3(Rim, 0, 0), {-Rim, 0, 0}, {0, 0, Rim}, {0, 0, -Rim}}) {
        const auto below = FreeGroundAt(*ground + side);
        if (!below || std::abs(below->y - ground->y) > Unevenness) return false;
    }
    Owner()->SetPosition(*ground);
    return true;
}

bool Statue::MoveTo(const glm::vec3& place) {
    if (!Stand(place)) return false;
    if (UserPrefs::IsInit()) UserPrefs::SavePref(Section, SavedPlace{Owner()->LocalPosition()}, Version);
    return true;
}

void Statue::OnUpdate(float /*dt*/) {
    const glm::vec3 above = Owner()->Position() + glm::vec3(0, GameDefine::MaxHeight, 0);
    glm::vec3 ground, normal;
    if (GameUtil::RaycastPointAndNormal(above, ground, normal, false, 1 << Layers::Ground))
        m_object->SetPosition(ground);
    else
        m_object->SetLocalPosition({});
}

void Statue::OnTouchEvent(const glm::vec3& /*screenPoint*/) {
    if (MainController* main = MainController::Instance()) main->OnFocusIn(*this);
}

void DistantStatue::OnCreate() { Owner()->SetLocalPosition(PlaceOnPlot()); }
