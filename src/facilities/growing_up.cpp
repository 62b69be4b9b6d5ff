/*
 * Brings children and the shells of the nursery together. TakeInGrownChildren fills free shells
 * and leaves them waiting, while Begin starts the growth at once and, if no shell is free, takes
 * over one that waits. Both finish with LieDown, which marks the child as growing and takes its
 * body off the island. The child's m_growing and the shell's m_key belong together: whoever
 * changes one has to see to the other.
 */
#include "facilities/growing_up.h"

#include "actors/character_manager.h"
#include "actors/child_model.h"
#include "actors/hatchery_spot.h"
#include "core/camera_manager.h"
#include "core/island.h"
#include "data/localization.h"
#include "engine/random.h"
#include "engine/scene_object.h"
#include "facilities/growth_spot.h"
#include "facilities/nursery.h"
#include "player/child_container.h"
#include "ui/game_notification_manager.h"

namespace {
constexpr int32_t AnotherGrowsText = 20002, ReadyText = 20003;

// Without a nursery the list is empty, which callers treat like a nursery with no shell in that
// status.
std::vector<GrowthSpot*> Shells(GrowthSpot::Status status) {
    std::vector<GrowthSpot*> shells;
    if (const auto* nursery = Island::Here().GetFacilities<Nursery>())
        for (const auto& each : nursery->m_shells)
            if (each && each->IsActive() && each->m_status == status) shells.push_back(each.Get());
    return shells;
}

GrowthSpot* AnyOf(const std::vector<GrowthSpot*>& shells) {
    return shells.empty() ? nullptr : shells[Random::Between(0, static_cast<int>(shells.size()))];
}

void LieDown(ChildData& child) {
    // Set before the return below, so that a child without a body on the island is marked too.
    child.m_growing = true;
    CharacterManager& everybody = CharacterManager::Instance();
    CharacterBaseModel* body = everybody.Get(child.Key);
    if (!body) return;
    // Taken out of the cache before the body is destroyed, so that no lookup by key finds a body
    // that is going.
    everybody.m_cached.Remove(child.Key);
    body->Owner()->Destroy();
}

// Each shell has a view of its own, by its place among them.
SceneObject* ViewOf(const GrowthSpot& shell) {
    const auto& all = Island::Here().GetFacilities<Nursery>()->m_shells;
    // Counts from 1: the first shell has "LevelUpPoint-1", the third "LevelUpPoint-3". The shell
    // has to be one of the nursery's own.
    const auto place = std::ranges::find(all, &shell, &Ref<GrowthSpot>::Get) - all.begin();
    return Island::Here().View("LevelUpPoint-" + std::to_string(place + 1));
}
}  // namespace

void GrowingUp::TakeInGrownChildren() {
    const SceneObject* canvas = Island::Here().WorldSpaceCanvas();
    if (!canvas || !canvas->IsActive()) return;
    for (ChildData& child : UserData::UserChildren->GetAll()) {
        if (child.m_dummy || child.m_growing || !child.IsGrown()) continue;
        GrowthSpot* shell = AnyOf(Shells(GrowthSpot::Status::None));
        // Without a free shell the remaining children can't be placed either, so the loop ends.
        // Set below turns the shell to Preparation, which keeps it from being drawn for the next
        // child.
        if (!shell) return;
        shell->Set(child.Key, false);
        LieDown(child);
        // The toast may be tapped much later, so the island and the view are held as Refs and
        // tested again then.
        GameNotificationManager::Toast(Text(ReadyText), [island = Ref(&Island::Here()), view = Ref(ViewOf(*shell))] {
            if (island && view && island->FreesView())
                CameraManager::Instance().Init(view.Get(), GameCamera3D::Mode::Local);
        });
    }
}

bool GrowingUp::HasGrowthSpot() {
    using enum GrowthSpot::Status;
    if (!Shells(None).empty() || !Shells(Preparation).empty()) return true;
    GameNotificationManager::Toast(Text(AnotherGrowsText));
    return false;
}

void GrowingUp::Begin(ChildData& child, bool ignoreTime) {
    using enum GrowthSpot::Status;
    if (GrowthSpot* free = AnyOf(Shells(None))) {
        free->Set(child.Key, ignoreTime);
        // Has to follow Set, which puts the shell into Preparation and starts Wait; this status is
        // what ends that wait.
        free->m_status = Performing;
    } else if (const auto waiting = Shells(Preparation); !waiting.empty()) {
        GrowthSpot& shell = *waiting.front();
        if (ChildData* other = UserData::UserChildren->Get(shell.m_key)) {
            // The child who has to make room counts as not growing again, so TakeInGrownChildren
            // can take it in later.
            other->m_growing = false;
            HatcherySpot::PutOnAnyOf("Nursery-Child", *other);
        }
        // Written directly and not through Set, because the Wait of this shell is already running
        // and Set would start a second one.
        shell.m_key = child.Key;
        shell.m_ignoreTime = ignoreTime;
        shell.m_status = Performing;
    } else {
        // Leaves before LieDown, so the child keeps its body and stays unmarked.
        return Island::Here().OnResetCamera();
    }
    LieDown(child);
}

void GrowingUp::Begin(const ChildData& child) {
    if (const auto* nursery = Island::Here().GetFacilities<Nursery>())
        for (const auto& shell : nursery->m_shells)
            if (shell->m_status != GrowthSpot::Status::None && shell->m_key == child.Key) shell->Begin();
}
