/*
 * Keeps when the next present is due at each place and carries that over between runs. Load reads
 * the dates from the user prefs and corrects them against the server's time, Save writes them
 * back, and HasArrived compares them with the present moment.
 */
#include "player/play_gift_container.h"

#include <algorithm>

#include "common/kept_dates.h"
#include "data/signed_in.h"
#include "data/user_prefs.h"
#include "net/server_sync_time.h"

namespace {
constexpr const char* Key = "PlayGiftContainer";
constexpr int32_t Version = 2;

struct LocalSaveData {
    int32_t m_index = 0, m_playGiftID = 0;
    uint64_t m_nextSpawnTime = 0;
    FIELDS(m_index, m_playGiftID, m_nextSpawnTime)
};
struct ContainerPrefs {
    std::vector<LocalSaveData> m_localDatas;
    FIELDS(m_localDatas)
};
}  // namespace

std::shared_ptr<PlayGiftContainer> UserData::UserPlayGift = OfPlayer(UserPlayGift);

std::unique_ptr<PlayGiftData> PlayGiftData::Create(int32_t index, int32_t id, DateTime nextSpawnTime) {
    auto gift = std::make_unique<PlayGiftData>();
    gift->Setup(index, id);
    gift->m_playGiftID = id;
    gift->m_nextSpawnTime = nextSpawnTime;
    return gift;
}

bool PlayGiftContainer::HasArrived() const {
    // A present due at this very moment has arrived.
    return std::ranges::any_of(GetAll(), [](const PlayGiftData& gift) { return gift.m_nextSpawnTime <= Now(); });
}

void PlayGiftContainer::Load() {
    Clear();
    // Taken once, so that the whole list is judged by the same moment.
    const DateTime now = Now();
    for (const LocalSaveData& local : UserPrefs::LoadPref<ContainerPrefs>(Key, Version).m_localDatas) {
        const DateTime next = DateTime::FromSaved(local.m_nextSpawnTime, DateTime::Min());
        // A date that LiesAhead picks out is replaced by now, which makes the present due at once
        // instead of leaving its place empty until then.
        Add(PlayGiftData::Create(local.m_index, local.m_playGiftID, LiesAhead(next, now) ? now : next));
    }
}

void PlayGiftContainer::Save() const {
    ContainerPrefs prefs;
    for (const PlayGiftData& gift : GetAll())
        prefs.m_localDatas.push_back({gift.Key, gift.m_playGiftID, gift.m_nextSpawnTime.ToSaved()});
    UserPrefs::SavePref(Key, prefs, Version);
}
