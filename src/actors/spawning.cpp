/*
 * Builds bodies from their templates, finds them a free spot and registers them. The Load methods
 * share one course: look for ground near the spawn point, build or move the body, give it its data
 * and Register it under its key, which also starts its behaviour. Where there is no spawn point or
 * no ground, nobody new appears. Residents bring a helper along as their guest, and RespawnAll
 * later moves those whose place is no longer fit to stay at.
 */
#include "actors/character_anim.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "actors/child_model.h"
#include "actors/dummy_model.h"
#include "actors/npc_base_model.h"
#include "actors/package_base_model.h"
#include "actors/path_finder_manager.h"
#include "actors/special_base_model.h"
#include "core/game_util_ground.h"
#include "core/layers.h"
#include "core/resource_manager.h"
#include "engine/random.h"
#include "engine/scene_object.h"
#include "engine/text_template.h"
#include "engine/world/physics.h"
#include "player/character_container.h"
#include "player/child_container.h"
#include "player/item_container.h"
#include "player/special_container.h"

// How everybody comes onto the whale: the part of CharacterManager that puts them there.

namespace {
constexpr float AtSpawnPoint = 1;  // how far from it somebody may appear
constexpr float AtHost = 3;        // how far from their host guests do
constexpr float Shoulder = 0.5f;   // what somebody needs around them …
constexpr float Crowd = 8;         // … and how far they go aside for it

bool IsTaken(const glm::vec3& place) {
    // One entry is enough, as it only matters whether there is somebody at all.
    std::array<Collider*, 1> somebody{};
    // The ball is lifted by its own radius, so that it rests on the ground instead of reaching
    // below it.
    return Physics::Overlap(place + glm::vec3(0, Shoulder, 0), Shoulder, somebody, 1 << Layers::Inhabitants) > 0;
}

// Around a place, and further away while somebody stands there: there are more residents than waypoints.
std::optional<glm::vec3> FreeGround(const glm::vec3& place, float distance) {
    auto ground = GameUtil::GroundAround(place, distance);
    // Tries distances of 1, 1.1, 1.2 and so on, short of 8, until a spot is free. A try without
    // ground keeps the spot before it. If all are taken, the last one found is returned anyway: a
    // crowd doesn't keep anybody away, only missing ground at the first try does.
    for (float further = 1; ground && further < Crowd && IsTaken(*ground); further += 0.1f)
        if (const auto beside = GameUtil::GroundAround(place, further)) ground = beside;
    return ground;
}

void Move(const CharacterBaseModel& model, const glm::vec3& place) {
    model.Owner()->SetPosition(place);
    Physics::Refresh();  // the next one asks whether somebody stands there
}

SceneObject* Build(const std::string& path, const glm::vec3& place, const glm::quat& rotation, SceneObject* parent) {
    const auto* body = ResourceManager::LoadAssetResource<Template>(path);
    return body ? body->BuildAt({place, rotation}, parent) : nullptr;
}

void FindFriend(CharacterModel& resident, const glm::vec3& place) {
    const NpcData* kind = UserData::UserNpc->Get(resident.m_data->m_friendID);
    if (!kind) return;
    for (const NpcData::NpcInfo& info : kind->m_npcInfo) {
        // Finds only helpers who are registered already, so they have to be loaded before the
        // residents.
        auto* npc = CharacterManager::Instance().Get<NpcBaseModel>(info.m_key);
        // A helper can be the guest of one host at a time, so the first one who is still free is
        // taken.
        if (!npc || npc->AI()->m_pairingMode == PairMode::Guest) continue;
        const auto beside = FreeGround(place, AtSpawnPoint);
        if (!beside) continue;
        Move(*npc, *beside);
        resident.m_friendKey = info.m_key;
        resident.AI()->ConnectPairing(*npc);
        CharacterBehaviorUnit::OnStanding(npc->AI());
        return;
    }
}

bool CanStay(const CharacterBaseModel& model) {
    const PathPoint* point = PathFinderManager::Instance().GetPathPoint(model.m_pathPointID);
    const auto* group = point ? point->Owner()->GetInParents<PathGroup>() : nullptr;
    // A waypoint that Init has dropped isn't found any more, which means moving. So does a group
    // that overlaps others, even if it still takes part.
    return group && !group->m_overlap;
}

void MoveToAnotherPlace(CharacterBaseModel& model) {
    const SceneObject* spawnPoint = PathFinderManager::Instance().GetSpawnPoint();
    const auto place = spawnPoint ? FreeGround(spawnPoint->Position(), AtSpawnPoint) : std::nullopt;
    // Nothing has been changed up to here, so without a place they stay where they are, and their
    // guests with them.
    if (!place) return;
    Move(model, *place);
    model.m_pathPointID = spawnPoint->Id();
    for (const auto& guest : model.AI()->m_pairTargets) {
        // Only helpers come along. The cast gives null for a guest who is gone, too.
        if (!dynamic_cast<const NpcBaseModel*>(guest.Get())) continue;
        if (const auto beside = FreeGround(*place, AtHost)) Move(*guest, *beside);
        // Set even when there was no ground for them beside the host: their ways go on from the
        // host's waypoint.
        guest->m_pathPointID = model.m_pathPointID;
    }
}
}  // namespace

void CharacterManager::InitGameObjects() {
    // Children get no body here; only their mark of growing is taken back.
    for (ChildData& child : UserData::UserChildren->GetAll()) child.m_growing = false;
    const PathFinderManager& ways = PathFinderManager::Instance();
    // Helpers come first, because loading a resident looks for a friend among them. Each call
    // draws a spawn point of its own, though all the helpers of one kind share theirs.
    for (NpcData& npc : UserData::UserNpc->GetAll()) Load(ways.GetSpawnPoint(), npc);
    for (CharacterData& resident : UserData::UserCharacter->GetAll()) Load(ways.GetSpawnPoint(), resident, false);
    for (const SpecialData& visitor : UserData::UserSpecial->GetAll()) Load(ways.GetSpawnPoint(), visitor);
    WelcomeWhoComesWithThings();
}

void CharacterManager::WelcomeWhoComesWithThings() {
    // Those who are on the whale already are active and are passed over, so this can be called
    // again whenever the player gets something.
    for (const auto& [itemID, model] : m_packageModelPool)
        if (!model->Owner()->IsActiveSelf() && UserData::UserInventory->Have(itemID, 1))
            Load(PathFinderManager::Instance().GetSpawnPoint(), itemID);
}

void CharacterManager::Register(const std::string& key, CharacterBaseModel& model, const SceneObject& spawnPoint) {
    model.m_pathPointID = spawnPoint.Id();
    m_cached.Set(key, &model);
    // Comes last, once the waypoint is set and the model can be found by its key. The model needs
    // its AI by now.
    CharacterBehaviorUnit::OnStanding(model.AI());
}

CharacterModel* CharacterManager::Load(const SceneObject* spawnPoint, CharacterData& data, bool ignoreRaycase) {
    // Null also when the resident is here already, so a caller can't take it for a failure alone.
    if (!spawnPoint || Get(data.Key)) return nullptr;
    // With ignoreRaycase they stand exactly at the spawn point and turned like it, without a look
    // at the ground or at who else is there.
    const auto place = ignoreRaycase ? spawnPoint->Position() : FreeGround(spawnPoint->Position(), 0);
    if (!place) return nullptr;
    const glm::quat rotation = ignoreRaycase ? spawnPoint->Rotation() : glm::identity<glm::quat>();
    SceneObject* body = Build(data.Data->Model, *place, rotation, Owner());
    if (!body) return nullptr;
    body->SetName(data.Key);
    auto* model = body->Add<CharacterModel>();
    model->Set(&data);
    Register(data.Key, *model, *spawnPoint);
    // Needs the data and the AI of the resident, and comes after Register so that they have their
    // own place first.
    FindFriend(*model, *place);
    return model;
}

ChildModel* CharacterManager::Load(const SceneObject* spawnPoint, ChildData& data) {
    if (!spawnPoint || Get(data.Key)) return nullptr;
    const auto place = FreeGround(spawnPoint->Position(), 0);
    if (!place) return nullptr;
    // Any whole degree, turned into radians for the rotation about the upright axis.
    const auto anyWay = glm::radians(static_cast<float>(Random::Between(0, 360)));
    SceneObject* body = Build(data.m_dummy ? "Model/CH/MN_BB_00/MN_BB_01" : data.Data->ChildModel, *place,
                              glm::angleAxis(anyWay, glm::vec3(0, 1, 0)), Owner());
    if (!body) return nullptr;
    body->SetName(data.Key);
    auto* model = body->Add<ChildModel>();
    model->Set(&data);
    Register(data.Key, *model, *spawnPoint);
    return model;
}

void CharacterManager::Load(const SceneObject* spawnPoint, NpcData& data) {
    // One body for each helper of this kind; those who are registered already are skipped one by
    // one.
    for (const NpcData::NpcInfo& info : data.m_npcInfo) Load(spawnPoint, data, info);
}

void CharacterManager::Load(const SceneObject* spawnPoint, NpcData& data, const NpcData::NpcInfo& info) {
    if (!spawnPoint || Get(info.m_key)) return;
    const auto place = FreeGround(spawnPoint->Position(), AtSpawnPoint);
    if (!place) return;
    SceneObject* body = Build(data.Data->Model, *place, glm::identity<glm::quat>(), Owner());
    // The model is part of the template here and not added as for residents, so the template
    // decides which kind of helper it is.
    auto* model = body ? body->Get<NpcBaseModel>() : nullptr;
    if (!model) return;
    body->SetName(model->m_prefix);
    model->Set(info.m_key, &data);
    Register(info.m_key, *model, *spawnPoint);
}

void CharacterManager::Load(const SceneObject* spawnPoint, const SpecialData& data) {
    // Looked for before the spawn point matters, so a longer stay works even when there is no
    // place to appear at.
    if (auto* here = Get<SpecialBaseModel>(data.m_guid)) return here->Set(data);  // bought again, to stay for longer
    const auto place = spawnPoint ? FreeGround(spawnPoint->Position(), AtSpawnPoint) : std::nullopt;
    SceneObject* body = place ? Build(data.Data->Model, *place, glm::identity<glm::quat>(), Owner()) : nullptr;
    if (!body) return;
    body->SetName(data.Data->Function);
    SpecialBaseModel* model = SpecialBaseModel::AddTo(*body, data);
    if (!model) return;
    Register(data.m_guid, *model, *spawnPoint);
    model->Set(data);
}

void CharacterManager::Load(const SceneObject* spawnPoint, int32_t itemID) {
    const auto known = m_packageModelPool.find(itemID);
    if (!spawnPoint || known == m_packageModelPool.end()) return;
    // The body exists from the start and is only moved, switched on and registered.
    PackageBaseModel& model = *known->second;
    const auto place = FreeGround(spawnPoint->Position(), AtSpawnPoint);
    if (!place) return;
    Move(model, *place);
    // Makes the key that Register needs on the next line, and shows them only after they have been
    // moved.
    model.Setting();
    Register(model.Guid(), model, *spawnPoint);
}

// Gets neither a key nor a waypoint, so Get doesn't find it and RespawnAll passes it over. It
// appears at the origin, and the caller has to put it in its place.
DummyModel* CharacterManager::GetTempCharacter(const DSCharacter& row) {
    SceneObject* body = Build(row.Model, glm::vec3(0), glm::identity<glm::quat>(), Owner());
    if (!body) return nullptr;
    body->SetName("temp-" + std::to_string(row.Key()));
    return body->Add<DummyModel>();
}

// Goes by the ways as they are now, so after something was built PathFinderManager has to run Init
// first.
void CharacterManager::RespawnAll() {
    for (const auto& [key, model] : m_cached) {
        if (!model || !model->HasAI()) continue;
        // Everybody stops, even those who may stay, as what they were doing may lead to a waypoint
        // that is gone.
        model->AI()->ResetDoingNow(true);
        // Guests don't move by themselves: helpers are taken along by their host.
        if (model->AI()->m_pairingMode != PairMode::Guest && !CanStay(*model)) MoveToAnotherPlace(*model);
    }
}
