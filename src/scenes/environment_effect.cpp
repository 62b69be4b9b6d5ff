/*
 * Keeps one effect in the air and moves to the next when its time is up. The index and the date of
 * the next change are in UserData, so Begin can resume them; Turn sets both and Show spawns the
 * effect.
 */
#include "scenes/environment_effect.h"

#include "common/tables/game_define.h"
#include "core/resource_manager.h"
#include "engine/picture/air.h"
#include "engine/random.h"
#include "net/server_sync_time.h"
#include "player/user_data.h"
#include "player/user_mood.h"

REGISTER_COMPONENT(EnvironmentEffect);

void EnvironmentEffect::Begin() {
    const DateTime now = Now();
    const bool hasJustJoined = now <= UserData::RegDate.AddMinutes(GameDefine::RefreshEnvironmentMins);
    // Comes before the test for Min, which would also hold for a new player and give them a random
    // effect.
    if (hasJustJoined && now > UserData::NextUpdateEnvironmentDate)
        Turn(0);
    else if (UserData::NextUpdateEnvironmentDate == DateTime::Min())
        Turn(Random::Between(0, static_cast<int32_t>(m_environmentFXList.size())));
    else if (now >= UserData::NextUpdateEnvironmentDate)
        Turn(UserData::CurrentEnvironment + 1);
    else
        Show();
    Air::Settle();
}

void EnvironmentEffect::Rotate() {
    if (HasEnded(UserData::NextUpdateEnvironmentDate, GameDefine::RefreshEnvironmentMins * 60, Now()))
        Turn(UserData::CurrentEnvironment + 1);
}

void EnvironmentEffect::Turn(int32_t index) {
    if (m_environmentFXList.empty()) return;
    // Wraps around: with four effects, index 4 becomes 0.
    UserData::CurrentEnvironment = index % static_cast<int32_t>(m_environmentFXList.size());
    UserData::NextUpdateEnvironmentDate = Now().AddMinutes(GameDefine::RefreshEnvironmentMins);
    Show();
}

void EnvironmentEffect::Show() {
    // The old effect goes first, so two never overlap.
    if (m_environment) m_environment->DestroyNow();
    m_environment = ResourceManager::SpawnEffect(m_environmentFXList[UserData::CurrentEnvironment], 0, Owner());
}
