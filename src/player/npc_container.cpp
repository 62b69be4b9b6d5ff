/*
 * Keeps the player's helpers by kind and tells which offers for them can be paid now. Load builds
 * the kinds from the server's list, and Setting derives the prices of a kind from its table row
 * and level. The offers rest on three tests: CanBegin for a kind not owned yet, CanAdd while there
 * is room, CanLevelUp once there is none. They read UserInventory and take nothing from it.
 */
#include "player/npc_container.h"

#include "common/game_util.h"
#include "common/tables/item_rows.h"
#include "common/wire/server_parameter.h"
#include "data/signed_in.h"
#include "player/item_container.h"

static constexpr int32_t MostOfAKind = 1000;  // the tables allow a handful; a damaged reply may claim anything

std::unique_ptr<NpcData> NpcData::Create(int32_t npcId, int32_t level, int32_t count) {
    auto npc = std::make_unique<NpcData>();
    npc->Setup(npcId);
    npc->m_level = level;
    // A count of -3 becomes 0 and one of 5000 becomes 1000, which also bounds the loop below.
    npc->m_count = std::clamp(count, 0, MostOfAKind);
    // Reads Data and m_level, so it has to follow both Setup and the level.
    npc->Setting();
    for (int32_t i = 0; i < npc->m_count; ++i) npc->m_npcInfo.push_back({GameUtil::NewGuid()});
    return npc;
}

RowList<DSNpc_Setting> NpcData::Settings() const { return RowsOf<DSNpc_Setting>(Data->Type); }

void NpcData::Setting() { static_cast<NpcPrices&>(*this) = NpcPrices(*Data, m_level); }

// The reference points into m_npcInfo and holds until that vector changes again.
NpcData::NpcInfo& NpcData::Incresse() {
    ++m_count;
    return m_npcInfo.emplace_back(GameUtil::NewGuid());
}

void NpcData::LevelUp() {
    ++m_level;
    Setting();
}

void NpcData::Set(int32_t count) {
    m_count = count;
    Setting();
}

bool NpcData::IsMaxLevel() const { return !Settings().AtLevel(m_level); }

void NpcContainer::Load(const std::vector<ServerParameter::Npc>& datas) {
    Clear();
    for (const ServerParameter::Npc& data : datas) Add(NpcData::Create(data.npcID, data.level, data.count));
}

int32_t NpcContainer::GetCount() const {
    int32_t count = 0;
    for (const NpcData& npc : GetAll()) count += npc.m_count;
    return count;
}

// The starting helpers are summed from the "npc" rows: of 7 helpers, with rows of 1 and 2, 4 were
// bought.
int32_t NpcContainer::GetBoughtCount() const {
    int32_t count = GetCount();
    for (const DSInitial_Payment& payment : RowsOf<DSInitial_Payment>("npc"))
        count -= BigInt::FromText(payment.Value).ToInt32();
    return count;
}

namespace {
bool CanPay(int32_t itemID, int32_t value) { return UserData::UserInventory->Have(itemID, value); }
bool CanBegin(const NpcContainer& npcs, const DSNpc& kind) {
    return !npcs.Has(kind.Key()) && CanPay(kind.InitRequiredItemID, kind.InitRequiredValue);
}
bool IsFull(const NpcData& npc) { return npc.m_count >= npc.m_maxCount; }
bool CanAdd(const NpcData& npc) {
    return !IsFull(npc) && CanPay(npc.m_increaseCountRequiredItemID, npc.m_increaseCountRequiredValue);
}
// Needs a full kind where CanAdd needs room, so a kind never offers both at once.
bool CanLevelUp(const NpcData& npc) {
    return IsFull(npc) && CanPay(npc.m_nextLevelRequiredItemID, npc.m_nextLevelRequiredValue);
}
}  // namespace

std::shared_ptr<NpcContainer> UserData::UserNpc = OfPlayer(UserNpc);

bool NpcContainer::AbleToCreate() const {
    const auto canBegin = [this](const DSNpc& kind) { return CanBegin(*this, kind); };
    return std::ranges::any_of(GetAll(), CanAdd) ||
           std::ranges::any_of(TableDataManager::TableOf<DSNpc>().Rows(), canBegin);
}

bool NpcContainer::AbleToCreateAndLevelUp() const {
    return std::ranges::any_of(TableDataManager::TableOf<DSNpc>().Rows(),
                               [this](const DSNpc& kind) { return AbleToCreateAndLevelUp(kind); });
}

bool NpcContainer::AbleToCreateAndLevelUp(const DSNpc& kind) const {
    const NpcData* npc = Get(kind.Key());
    return npc ? CanAdd(*npc) || CanLevelUp(*npc) : CanBegin(*this, kind);
}

// Goes through the rows below the level of each kind that has room, then the kinds not begun. Each
// price is held against the whole inventory: with 100 of an item, rows that ask 60 and 80 count as
// two offers.
int32_t NpcContainer::AbleToCreateCount() const {
    int32_t count = 0;
    for (const NpcData& npc : GetAll())
        for (const DSNpc_Setting& setting : npc.Settings())
            if (!IsFull(npc) && setting.Level < npc.m_level && setting.IncreaseCountRequiredItemID != 0 &&
                CanPay(setting.IncreaseCountRequiredItemID, setting.IncreaseCountRequiredValue))
                ++count;
    for (const DSNpc& kind : TableDataManager::TableOf<DSNpc>())
        if (CanBegin(*this, kind)) ++count;
    return count;
}

int32_t NpcContainer::AbleToCreateAndLevelUpCount() const {
    // A full kind adds nothing to the first number, so no kind is in both.
    return AbleToCreateCount() + static_cast<int32_t>(std::ranges::count_if(GetAll(), CanLevelUp));
}

int32_t NpcContainer::CountOnBadge() const {
    // The yes or no comes from the current prices in NpcData, the number from the table rows below
    // the level. The number can therefore be 0 while there is an offer, and the badge says 1.
    return AbleToCreateAndLevelUp() ? std::max(AbleToCreateAndLevelUpCount(), 1) : 0;
}
