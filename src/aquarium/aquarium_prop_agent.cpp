/*
 * Stands decorations on the ground of a bowl and puts pets into it, and lists both by the key of
 * their table row. GroundBelow, a ray straight down, tells FreeGround and Place where something
 * can stand. A PropBase carries the wanted position: TranslateProp changes it, and Place then
 * moves the object or takes the change back, which OnLateFrame repeats for the decorations in each
 * frame. Only Remove deletes stored records; DeletePet and Clear take things out of the scene
 * alone.
 */
#include "aquarium/aquarium_prop_agent.h"

#include "aquarium/aqua_pet_path.h"
#include "aquarium/aquarium_prop_slot.h"
#include "common/game_util.h"
#include "common/tables/aquarium_rows.h"
#include "common/tables/game_define.h"
#include "core/changes.h"
#include "core/layers.h"
#include "economy/achievements_manager.h"
#include "engine/picture/camera.h"
#include "engine/text_template.h"
#include "engine/world/physics.h"
#include "player/aquarium_container.h"

REGISTER_COMPONENT(AquariumPropAgent);

namespace {
constexpr float Margin = 0.1f;  // between where something stands and the end of the ground
}

void AquariumPropAgent::OnCreate() {
    // Lower case here and in the lookups makes the match with PathType blind to case; of two equal
    // names the first is kept.
    for (AquaPetPath* path : Owner()->GetAllInChildren<AquaPetPath>())
        m_paths.emplace(GameUtil::ToLower(path->Owner()->Name()), path);
    if (m_mask) m_mask->SetActive(false);
}

std::optional<glm::vec3> AquariumPropAgent::GroundBelow(const glm::vec3& place) {
    constexpr glm::vec3 Down{0, -1, 0};
    // The ray starts MaxHeight above the place, so ground that lies higher than the place is found
    // too.
    const glm::vec3 above = place + glm::vec3(0, GameDefine::MaxHeight, 0);
    const auto hit = Physics::Raycast({above, Down}, Physics::Unlimited, 1 << Layers::Ground);
    return hit ? std::optional(hit->point) : std::nullopt;
}

// ---- Decorations --------------------------------------------------------------------------------------------------

void AquariumPropAgent::SetProp(const DSAquarium_Prop& prop, const std::function<void(const ActiveProp&)>& callback) {
    const auto ground = FreeGround();
    if (!ground) return;
    const auto data = std::make_shared<PropBase>();
    data->m_guid = GameUtil::NewGuid();
    data->m_position = *ground;
    const ActiveProp* placed = Add(prop, data);
    if (!placed) return;
    // The identity, w first: the template's own turn is dropped, and later turns go to the slot's
    // root.
    placed->m_tf->SetRotation({1, 0, 0, 0});
    data->m_name = placed->m_tf->Name();
    if (callback) callback(ActiveProp(*placed));  // a copy: it may set another one
    // Sent after the callback, in which AquariumController stores the new record, because the
    // total comes from UserAquarium.
    AchievementsManager::Instance().Event(AchievementsManager::Type::EquipAquaProp,
                                          UserData::UserAquarium->TotalActiveProps());
}

void AquariumPropAgent::SetProp(const DSAquarium_Prop& prop, std::shared_ptr<PropBase> localData) {
    Add(prop, std::move(localData));
}

const ActiveProp* AquariumPropAgent::Add(const DSAquarium_Prop& prop, std::shared_ptr<PropBase> data) {
    SceneObject* thing = CreateFrom(prop.Model, Owner());
    if (!thing) return nullptr;
    thing->SetPosition(data->m_position);
    const ActiveProp& placed = m_activeProps[prop.Key()].emplace_back(std::move(data), thing);
    thing->Add<AquariumPropSlot>()->Init(*this, placed);
    return &placed;
}

void AquariumPropAgent::TranslateProp(const ActiveProp& prop, const glm::vec3& direction, float magnitude) {
    const glm::vec3 ahead = Ref(Camera::Main())->Owner()->Forward();
    // Only the heading of the camera counts, not its tilt. When it looks along +x, the angle is 90
    // degrees and a drag of (0, 0, 1), away from the viewer, becomes (1, 0, 0).
    m_direction = glm::angleAxis(std::atan2(ahead.x, ahead.z), glm::vec3(0, 1, 0)) * direction;
    prop.m_data->m_position = prop.m_data->m_position + m_direction * magnitude;
    Place(prop);
}

void AquariumPropAgent::OnLateFrame() {
    if (m_wild) m_wild->SetActive(m_activeProps.empty());
    for (const auto& [kind, props] : m_activeProps)
        for (const ActiveProp& prop : props)
            if (prop.m_tf) Place(prop);
}

// The places lie like the seeds of a sunflower.
std::optional<glm::vec3> AquariumPropAgent::FreeGround() const {
    constexpr int Seeds = 600;
    constexpr float GoldenAngle = 2.4f, Apart = 0.03f, Width = 0.32f;
    std::vector<glm::vec3> places;
    for (int seed = 0; seed < Seeds; ++seed) {
        // Seed 0 lies in the middle, seed 100 at 0.3 and seed 599 at about 0.73, so the list runs
        // from the middle outward.
        const float angle = GoldenAngle * static_cast<float>(seed), way = Apart * std::sqrt(static_cast<float>(seed));
        const glm::vec3 direction{std::cos(angle), 0, std::sin(angle)};
        if (!GroundBelow((way + Margin) * direction)) continue;
        if (const auto ground = GroundBelow(way * direction)) places.push_back(*ground);
    }
    return FindRoom(places, m_activeProps.Places(), Width);
}

// Where there is no more ground a little further on, the last step is taken back.
void AquariumPropAgent::Place(const ActiveProp& prop) const {
    PropBase& data = *prop.m_data;
    if (const auto* slot = prop.m_tf->Get<AquariumPropSlot>(); slot && slot->m_root)
        slot->m_root->SetLocalRotation(glm::angleAxis(glm::radians(data.m_angle.y), glm::vec3(0, 1, 0)));
    // m_direction is zero before the first drag, and then both rays test the same spot. For a step
    // along x from 0.40 to 0.43, missing ground at 0.53 leaves the object at 0.40.
    if (GroundBelow(data.m_position + m_direction * Margin))
        if (const auto ground = GroundBelow(data.m_position)) prop.m_tf->SetPosition(*ground);
    // Brings back the old position after a refused step, and otherwise takes over the height of
    // the ground.
    data.m_position = prop.m_tf->Position();
}

void AquariumPropAgent::Remove(std::string guid) {  // its own: callers name the one in the record
    m_activeProps.Destroy(guid);
    for (AquariumData& bowl : UserData::UserAquarium->GetAll())
        if (bowl.m_deco.m_datas.Remove(guid)) Changes::Note(Change::Aquarium);
}

// ---- Pets ---------------------------------------------------------------------------------------------------------

bool AquariumPropAgent::HasPath(const DSAquarium_Pet& pet) const {
    return pet.PathType.empty() || m_paths.contains(GameUtil::ToLower(pet.PathType));
}

SceneObject* AquariumPropAgent::AddPet(const DSAquarium_Pet& pet) {
    SceneObject* added = nullptr;
    // Either way the pet hangs below a child of this object, its holder or its copy of the path,
    // and Take relies on that.
    if (pet.PathType.empty())
        added = CreateFrom(pet.Model, SceneObject::Create(std::to_string(pet.Key()), Owner()));
    else if (const auto path = m_paths.find(GameUtil::ToLower(pet.PathType)); path != m_paths.end())
        added = path->second->AddPet(pet.Model, Owner());
    if (!added) return nullptr;
    m_activePets[pet.Key()].emplace_back(added);
    AchievementsManager::Instance().Event(AchievementsManager::Type::EquipAquaPet,
                                          UserData::UserAquarium->TotalActivePets());
    return added;
}

void AquariumPropAgent::DeletePet(const DSAquarium_Pet& pet) {
    auto* pets = m_activePets.Find(pet.Key());
    if (!pets) return;
    // The list has at least one entry: AddPet appends at once, and an emptied list is removed
    // below.
    const Ref<SceneObject> newest = pets->back();
    pets->pop_back();
    if (pets->empty()) m_activePets.Remove(pet.Key());
    Take(newest);
}

// With its holder, or its copy of the path.
void AquariumPropAgent::Take(const Ref<SceneObject>& pet) const {
    SceneObject* whole = pet.Get();
    while (whole && whole->Parent() != Owner()) whole = whole->Parent();
    if (whole) whole->DestroyNow();
}

void AquariumPropAgent::Clear() {
    // Each list is emptied before its objects are destroyed, so nothing that runs meanwhile finds
    // the dying ones in it.
    for (const auto& [kind, pets] : std::exchange(m_activePets, {}))
        for (const Ref<SceneObject>& pet : pets) Take(pet);
    for (const auto& [kind, props] : std::exchange(m_activeProps, {}))
        for (const ActiveProp& prop : props)
            if (prop.m_tf) prop.m_tf->DestroyNow();
    Changes::Note(Change::Aquarium);
}
