/*
 * Keeps the player's children as the server lists them, together with dummies that exist on this
 * device alone. Load and Add both read a record through Read, which settles the date of growing
 * up; Load then appends the dummies. Harvest timers are a separate step: Add draws them for a
 * newborn, while loaded children get theirs from SetProductionCycles.
 */
#include "player/child_container.h"

#include <algorithm>

#include "common/game_util.h"
#include "common/kept_dates.h"
#include "common/tables/game_setting.h"
#include "common/wire/server_parameter.h"
#include "data/localization.h"
#include "data/signed_in.h"
#include "net/server_sync_time.h"
#include "player/character_data.h"
#include "player/harvest_timers.h"

std::unique_ptr<ChildData> ChildData::Create(const std::string& uid, int32_t characterID) {
    auto child = std::make_unique<ChildData>();
    child->Setup(uid, characterID);
    child->m_characterID = characterID;
    return child;
}

std::unique_ptr<ChildData> ChildData::CreateDummy() {
    const auto& kinds = TableDataManager::TableOf<DSCharacter>();
    // The prefix and a fresh GUID keep the key apart from the server's uids. With an empty table
    // the kind is 0.
    auto child = Create("Dummy-" + GameUtil::NewGuid(), kinds.empty() ? 0 : kinds[0].Key());
    child->m_dummy = true;
    return child;
}

bool ChildData::IsGrown() const {
    // DateTime::Max() marks a date that couldn't be read, and such a child doesn't count as grown.
    return m_remainTime != DateTime::Max() && HasEnded(m_remainTime, GameSetting::Int("ChildGrowthTime"), Now());
}

// Children have no energy of their own, so the row of level 1 applies throughout.
const DSCharacter_Setting* ChildData::GetSetting() const { return CharacterData::FindSetting(*Data, 1); }

void ChildData::SetProductionCycle() { RenewHarvestTimers(m_productionCycle, m_productionAutoAcquire, GetSetting()); }

namespace {
std::unique_ptr<ChildData> Read(const ServerParameter::Child& data) {
    auto child = ChildData::Create(data.uid, data.characterID);
    child->m_nickName = data.nickName;
    if (!DateTime::Parse(data.remainTime, child->m_remainTime)) {
        // Nobody would confirm that it has grown up: it stays a child until the server tells the date again.
        Log::Error("the child {} grows up at \"{}\", which is no date", data.uid, data.remainTime);
        child->m_remainTime = DateTime::Max();
    } else if (child->IsGrown()) {
        // A date that still lies ahead for a child who counts as grown is pulled back to now; one
        // already past is kept.
        child->m_remainTime = std::min(child->m_remainTime, Now());
    }
    return child;
}
}  // namespace

std::shared_ptr<ChildContainer> UserData::UserChildren = OfPlayer(UserChildren);

void ChildContainer::Load(const std::vector<ServerParameter::Child>& datas) {
    Clear();
    for (const ServerParameter::Child& data : datas) {
        ChildData& child = Add(Read(data));
        if (child.m_nickName.empty()) child.m_nickName = Localization::GetText(child.Data->Title_);
    }
    // Clear removed the earlier dummies, so each Load makes new ones with new ids. A count of 0 or
    // less makes none.
    for (int32_t i = GameSetting::Int("DummyChildrenCount"); i > 0; --i) Add(ChildData::CreateDummy());
}

ChildData& ChildContainer::Add(const ServerParameter::Child& data) {
    ChildData& child = Add(Read(data));
    // Has to happen here, since a newborn arrives between two calls of SetProductionCycles and
    // would otherwise keep both timers at 0.
    DrawHarvestTimers(child.m_productionCycle, child.m_productionAutoAcquire);
    return child;
}

void ChildContainer::SetProductionCycles() {
    for (ChildData& child : GetAll()) child.SetProductionCycle();
}

bool ChildContainer::HasBorn() const {
    return std::ranges::any_of(GetAll(), [](const ChildData& child) { return !child.m_dummy; });
}
