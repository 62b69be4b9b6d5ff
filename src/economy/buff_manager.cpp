/*
 * Drops finished buffs, starts the camera effect of the remaining ones for their time left, and
 * books its own next run. That run is cancelled and booked anew each time, and waking from pause
 * triggers it early.
 */
#include "economy/buff_manager.h"

#include "common/tables/aquarium_rows.h"
#include "core/camera_manager.h"
#include "core/changes.h"
#include "net/server_sync_time.h"
#include "player/buff_container.h"

void BuffManager::Refresh() {
    if (!ServerSyncTime::IsInstaniated()) return;
    const DateTime now = Now();
    BuffContainer& buffs = *UserData::UserBuff;
    std::vector<int32_t> ended;
    for (const BuffData& buff : buffs.GetAll())
        if (buff.IsOver()) ended.push_back(buff.Key);
    buffs.Remove(ended);

    // The earliest end decides: buffs with 30 and 90 seconds left give a call in 30.
    DateTime nextEnd = DateTime::Max();
    for (const BuffData& buff : buffs.GetAll()) {
        CameraManager::Instance().SetCameraFX(buff.Data->FX, static_cast<float>(buff.m_endTime.SecondsSince(now)));
        nextEnd = std::min(nextEnd, buff.m_endTime);
    }
    Changes::Note(Change::Buffs);

    CancelCall("Refresh");
    if (buffs.Count() > 0) CallLater("Refresh", static_cast<float>(nextEnd.SecondsSince(now)), [this] { Refresh(); });
}

// Delayed calls don't count the time asleep.
void BuffManager::OnPause(bool asleep) {
    if (!asleep && IsCalling("Refresh")) Refresh();
}
