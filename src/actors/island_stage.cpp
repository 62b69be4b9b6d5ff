/*
 * Clears the island for a show while an object of this class lives, and puts it back at the end.
 * Leave starts the camera's way home, waits a second and calls LeaveAtOnce; the destructor calls
 * that again for shows that never got there, and it alone lets the messages resume.
 */
#include "actors/island_stage.h"

#include <limits>

#include "actors/character_manager.h"
#include "core/camera_manager.h"
#include "core/island.h"
#include "engine/scene_object.h"
#include "engine/world.h"
#include "ui/game_notification_manager.h"
#include "ui/screen_lock.h"
#include "ui/ui_manager.h"

namespace {
GameCamera3D& Eye() { return *CameraManager::Instance().m_worldCamera; }

constexpr float WayHomeSeconds = 1;
}  // namespace

IslandStage::IslandStage(const Setting& setting) : m_island(&Island::Here()), m_fliesHome(setting.fliesHome) {
    GameNotificationManager::Instance().Pause(NotificationType::Basic, std::numeric_limits<float>::infinity());
    m_island->SetSurroundings(false);
    if (setting.isEmpty) {
        CharacterManager::Instance().IsShow = false;
        for (auto* each : CharacterManager::Instance().GetAll<CharacterBaseModel>(true))
            World::Try(each, "the beginning of a show", [each] { each->ShowOrHide(); });
    }
    if (!setting.view) return;
    Eye().OnFixedCamera(setting.view);
    Eye().SetHero(setting.hero);
}

IslandStage::~IslandStage() {
    World::Try(nullptr, "the end of a show", [this] { LeaveAtOnce(); });
    if (auto* messages = GameNotificationManager::checkInstance()) messages->Resume(NotificationType::Basic);
}

void IslandStage::ShowPeople() { CharacterManager::Instance().IsShow = true; }

void IslandStage::Show(CharacterBaseModel& somebody) {
    // The one shown before loses the flag first, so this stage holds it on one character at a
    // time.
    if (m_shown) m_shown->IgnoreShowFlag = false;
    m_shown = &somebody;
    m_shown->IgnoreShowFlag = true;
}

Routine IslandStage::Leave() {
    const ScreenLock lock = ScreenLock::Take();
    if (Eye().IsTaken()) Eye().OnFocusing(nullptr, 0, 0);
    co_await Seconds{WayHomeSeconds};
    LeaveAtOnce();
}

void IslandStage::LeaveAtOnce() {
    // Emptying m_island first makes a second call return early, so after Leave the destructor no
    // longer touches people, camera or surroundings.
    const Ref island = std::exchange(m_island, nullptr);
    if (!island || !island->IsActive()) return;  // it ends, and what comes next begins anew
    ShowPeople();
    if (m_shown) m_shown->IgnoreShowFlag = false;
    if (Eye().IsTaken()) Eye().OnFocusing(nullptr, 0, 0, nullptr, false, !m_fliesHome);
    island->SetSurroundings(true);
}
