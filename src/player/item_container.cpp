/*
 * Keeps count of what the player owns and reconciles those counts between the server, the save
 * file and the running game. Load fills the container from the server's list and then lays the
 * saved counts over it, leaving out items whose row has an Origin other than 0. Replace merges a
 * later answer of the server into counts that have moved on meanwhile. An entry can stay with a
 * count of 0, so whether an item is held is decided by its count and not by its presence.
 */
#include "player/item_container.h"

#include <algorithm>
#include <map>

#include "common/game_util.h"
#include "common/tables/game_define.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/changes.h"
#include "data/signed_in.h"
#include "data/user_prefs.h"
#include "player/missed_changes.h"
#include "player/user_data.h"
#include "ui/ui_component.h"

namespace {
constexpr std::string_view Section = "ItemContainer";
constexpr int32_t Version = 1;

struct LocalSaveData {
    int32_t m_id = 0;
    std::string m_count;
    FIELDS(m_id, m_count)
};
struct ContainerPrefs {
    // LastSyncDate at the time of saving. Load compares it with its own lastSync to tell whether
    // the counts below are too old to use.
    uint64_t m_lastSync = 0;
    std::vector<LocalSaveData> m_localDatas;
    FIELDS(m_lastSync, m_localDatas)
};

bool IsParts(int32_t itemID, std::string_view slot) {
    const auto* prop = RowOf<DSCharacter_Prop>(itemID);
    return prop && GameUtil::IsSameWord(prop->Type, slot);
}
bool IsOfType(const ItemData& item, std::string_view type) { return GameUtil::IsSameWord(item.Data->Type, type); }
// Asks for a count above 0, a prop row for the slot and the type character_prop in the item's own
// row. HasParts, IsNewParts and PartsCount share this test, so they agree on what counts.
bool IsWearable(const ItemData& item, std::string_view slot) {
    return item.Count > 0 && IsParts(item.Key, slot) && IsOfType(item, "character_prop");
}

bool HasParts(const ItemContainer& items, std::string_view slot) {
    return std::ranges::any_of(items.GetAll(), [&](const ItemData& item) { return IsWearable(item, slot); });
}
bool IsNewParts(const ItemContainer& items, std::string_view slot) {
    return std::ranges::any_of(items.GetAll(),
                               [&](const ItemData& item) { return IsWearable(item, slot) && item.IsNew(); });
}
bool IsNewColor(const ItemContainer& items, int32_t special) {
    return std::ranges::any_of(items.GetAll(), [&](const ItemData& item) {
        const auto* color = RowOf<DSCharacter_Color>(item.Key);
        return item.Count > 0 && color && color->Special == special && IsOfType(item, "character_color") &&
               item.IsNew();
    });
}
// Adds up pieces and not kinds: two of one hat and one of another give 3.
template<class Counts> BigInt SumOf(const ItemContainer& items, Counts counts) {
    BigInt sum;
    for (const ItemData& item : items.GetAll())
        if (item.Count > 0 && counts(item)) sum += item.Count;
    return sum;
}
BigInt PartsCount(const ItemContainer& items, std::string_view slot) {
    return SumOf(items, [&](const ItemData& item) { return IsWearable(item, slot); });
}
}  // namespace

std::shared_ptr<ItemContainer> UserData::UserInventory = OfPlayer(UserInventory);

std::unique_ptr<ItemData> ItemData::Create(int32_t id, BigInt count) {
    auto item = std::make_unique<ItemData>();
    item->Setup(id);
    item->Count = std::move(count);
    return item;
}

bool ItemData::IsNew() const { return UserPrefs::GetBool(std::to_string(Key), false); }
void ItemData::SetIsNew(bool isNew) { UserPrefs::SetBool(std::to_string(Key), isNew); }

bool ItemData::Stackable(int32_t itemID) {
    const auto* data = RowOf<DSItem>(itemID);
    return !data || Stackable(*data);
}
bool ItemData::Stackable(const DSItem& data) { return data.Type != "whale_color" && data.Type != "character_color"; }

bool ItemData::IsLive(int32_t itemID) {
    const auto* data = RowOf<DSItem>(itemID);
    return data && data->Live == 1;
}

bool ItemData::IsSkinParts(int32_t itemID) { return RowOf<DSCharacter_Color>(itemID); }
bool ItemData::IsHeadParts(int32_t itemID) { return IsParts(itemID, "head"); }
bool ItemData::IsFaceParts(int32_t itemID) { return IsParts(itemID, "face"); }
bool ItemData::IsBackParts(int32_t itemID) { return IsParts(itemID, "back"); }
bool ItemData::IsFootParts(int32_t itemID) { return IsParts(itemID, "foot"); }

glm::vec4 ItemData::GetIconColor(const DSItem& data) { return UIComponent::GetItemTint(data); }

// Takes the first match, so when two rows of the table share a currency type, the earlier row
// stands for the currency.
int32_t ItemContainer::GetCostItemID(CostType type) const {
    const auto found = std::ranges::find(m_costTypeItems, type, &std::pair<CostType, int32_t>::first);
    return found == m_costTypeItems.end() ? 0 : found->second;
}

BigInt ItemContainer::GetCount(int32_t itemID) const { return Has(itemID) ? Get(itemID)->Count : BigInt(); }

bool ItemContainer::Has(const int32_t& itemID) const {
    const ItemData* item = Get(itemID);
    return item && item->Count > 0;
}

bool ItemContainer::Have(int32_t itemID, const BigInt& value) const {
    return Has(itemID) && Get(itemID)->Count >= value;
}
// Unlike the test by id, this one passes for a value of 0 even when none of the currency is held,
// since 0 <= 0.
bool ItemContainer::Have(CostType type, const BigInt& value) const { return value <= GetCount(GetCostItemID(type)); }
bool ItemContainer::Have(std::string_view type) const {
    return std::ranges::any_of(GetAll(), [&](const ItemData& item) { return item.Count > 0 && IsOfType(item, type); });
}
bool ItemContainer::HasPass() const { return Have(GameDefine::AdvertisementPassItemID(), 1); }

void ItemContainer::Note(int32_t itemID) const {
    if (itemID != GoldID() && itemID != HeartID() && itemID != GetCostItemID(CostType::Water))
        Changes::Note(Change::Items);
}

void ItemContainer::Increase(int32_t itemID, const BigInt& value, bool isNew) {
    if (Has(itemID))
        Get(itemID)->Count += value;
    else
        Set(itemID, value);
    // Marked after the count is in, because SetNew passes over an item that isn't held.
    if (isNew) SetNew(itemID);
    Note(itemID);
}

bool ItemContainer::Decrease(int32_t itemID, const BigInt& value) {
    if (!Has(itemID)) return false;
    // Worked out apart, so that nothing has been written when it turns out too small: 5 - 7 gives
    // -2, and the 5 stay.
    BigInt rest = Get(itemID)->Count - value;
    if (rest < 0) {
        Log::Error("Critical Error!!!!");
        return false;
    }
    Get(itemID)->Count = std::move(rest);
    Note(itemID);
    return true;
}

// Refuses a negative value and leaves the old count as it was. It doesn't note a change by itself;
// Increase does that after calling it.
void ItemContainer::Set(int32_t itemID, const BigInt& value) {
    if (value < 0) {
        Log::Error("Critical Error!!!!");
    } else if (Has(itemID)) {
        Get(itemID)->Count = value;
    } else {
        Add(ItemData::Create(itemID, value));
    }
}

void ItemContainer::SetNew(int32_t itemID) {
    if (Has(itemID) && !Get(itemID)->IsNew()) Get(itemID)->SetIsNew(true);
}
bool ItemContainer::IsNew(int32_t itemID) const { return Has(itemID) && Get(itemID)->IsNew(); }
bool ItemContainer::IsNew(std::string_view type) const { return !GetAll(type).empty(); }

// The pointers lead to items that the container keeps. Load clears it, so don't hold on to them
// across a load.
std::vector<ItemData*> ItemContainer::GetAll(std::string_view type) const {
    std::vector<ItemData*> items;
    for (ItemData& item : GetAll())
        if (item.Count > 0 && IsOfType(item, type) && item.IsNew()) items.push_back(&item);
    return items;
}

// Doesn't look at the count, so an item that has been used up loses its mark too, though
// GetAll(type) wouldn't have listed it.
void ItemContainer::Check(std::string_view type) {
    for (ItemData& item : GetAll())
        if (IsOfType(item, type) && item.IsNew()) item.SetIsNew(false);
}

bool ItemContainer::HasHeadParts() const { return HasParts(*this, "head"); }
bool ItemContainer::HasFaceParts() const { return HasParts(*this, "face"); }
bool ItemContainer::HasBackParts() const { return HasParts(*this, "back"); }
bool ItemContainer::HasFootParts() const { return HasParts(*this, "foot"); }
bool ItemContainer::HasSkinParts() const {
    return std::ranges::any_of(GetAll(),
                               [](const ItemData& item) { return item.Count > 0 && ItemData::IsSkinParts(item.Key); });
}
bool ItemContainer::IsNewHeadParts() const { return IsNewParts(*this, "head"); }
bool ItemContainer::IsNewFaceParts() const { return IsNewParts(*this, "face"); }
bool ItemContainer::IsNewBackParts() const { return IsNewParts(*this, "back"); }
bool ItemContainer::IsNewFootParts() const { return IsNewParts(*this, "foot"); }
bool ItemContainer::IsNewColorParts() const { return IsNewColor(*this, 0); }
bool ItemContainer::IsNewSpecialSkinParts() const { return IsNewColor(*this, 1); }
BigInt ItemContainer::GetHeadPartsCount() const { return PartsCount(*this, "head"); }
BigInt ItemContainer::GetFacePartsCount() const { return PartsCount(*this, "face"); }
BigInt ItemContainer::GetBackPartsCount() const { return PartsCount(*this, "back"); }
BigInt ItemContainer::GetFootPartsCount() const { return PartsCount(*this, "foot"); }
BigInt ItemContainer::GetColorPartsCount(int32_t ignore) const {
    return SumOf(*this, [&](const ItemData& item) {
        return item.Key != ignore && IsOfType(item, "character_color") && ItemData::IsSkinParts(item.Key);
    });
}
BigInt ItemContainer::GetAnimationPartsCount(std::span<const int32_t> ignore) const {
    return SumOf(*this, [&](const ItemData& item) {
        return std::ranges::find(ignore, item.Key) == ignore.end() && IsOfType(item, "character_animation") &&
               RowOf<DSCharacter_Animation>(item.Key);
    });
}

void ItemContainer::InitCostData() {
    // The place in this list is cast to CostType, so it must keep the order of the enum: "heart"
    // is at index 3, as CostType::Heart is 3.
    static constexpr std::string_view types[] = {"water", "gold", "stone", "heart", "shellfish", "advertisement_point"};
    m_costTypeItems.clear();
    for (const DSItem& data : TableDataManager::TableOf<DSItem>())
        for (size_t type = 0; type < std::size(types); ++type)
            if (GameUtil::IsSameWord(data.Type, types[type]))
                m_costTypeItems.emplace_back(static_cast<CostType>(type), data.Key());
}

void ItemContainer::Load(uint64_t lastSync, const std::vector<ServerParameter::Item>& datas,
                         const MissedChanges* missed) {
    Clear();
    InitCostData();
    for (const ServerParameter::Item& data : datas) Add(ItemData::Create(data.itemID, BigInt::FromText(data.count)));

    const auto prefs = UserPrefs::LoadPref<ContainerPrefs>(Section, Version);
    using enum MissedChanges::Counted;
    const auto base = missed ? missed->Base() : ByEither;
    // Without a known base, a save file older than the server's state is left out whole, and
    // missed with it: a file of 400 against a lastSync of 500 ends here.
    if (base == ByEither && prefs.m_lastSync < lastSync) return;
    for (const LocalSaveData& local : prefs.m_localDatas) {
        const auto* data = RowOf<DSItem>(local.m_id);
        if (data && data->Origin != 0) continue;
        BigInt count = GetCount(local.m_id);
        // ByServer starts from the server's count and ignores the saved text. Otherwise the saved
        // number takes its place; a text that is no number leaves the count of a held item alone.
        const bool isNumber = base == ByServer || BigInt::Parse(local.m_count, count);
        // With 100 from the server, "90" saved and 20 missed, ByServer gives 120. ByEither gives
        // 110, which is used because it is above 100; any other base gives 110 whatever the server
        // says. More missed spending than there is ends at 0.
        if (missed && isNumber) count = std::max(count + missed->Of(local.m_id), BigInt());
        if (!Has(local.m_id)) {
            Add(ItemData::Create(local.m_id, std::move(count)));
        } else if (isNumber && (base != ByEither || Get(local.m_id)->Count < count)) {
            Get(local.m_id)->Count = std::move(count);
        }
    }
}

void ItemContainer::Replace(const std::vector<ServerParameter::Item>& datas,
                            const std::vector<ServerParameter::Item>& told) {
    std::map<int32_t, BigInt> counts, toldCounts;
    for (const ServerParameter::Item& data : datas) counts[data.itemID] = BigInt::FromText(data.count);
    for (const ServerParameter::Item& item : told) toldCounts[item.itemID] = BigInt::FromText(item.count);
    // Held items that the server didn't name join with 0; named ones keep their count. This also
    // settles the ids before the loop below adds to the container.
    for (const ItemData& item : GetAll()) counts.try_emplace(item.Key);
    for (auto& [id, count] : counts) {
        // Items of another Origin, and ids without a row, skip the merge and take the server's
        // count as it is; one that the server didn't name drops to 0.
        const auto* data = RowOf<DSItem>(id);
        if (data && data->Origin == 0) {
            // Told 100, answered 120 and now at 90: max(120, 100) + 90 - 100 = 110, so the 10
            // spent meanwhile stay spent. An answer below what was told lowers nothing: 80 gives
            // 100 + 90 - 100 = 90. An id that wasn't told starts from 0, so its present count is
            // added to the answer in full.
            const BigInt& then = toldCounts[id];
            count = std::max(std::max(count, then) + GetCount(id) - then, BigInt());
        }
        if (ItemData* item = Get(id))
            item->Count = std::move(count);
        else
            Add(ItemData::Create(id, std::move(count)));
    }
}

void ItemContainer::Save() const {
    ContainerPrefs prefs{UserData::LastSyncDate.ToSaved(), {}};
    // Entries with 0 are saved too, so the next Load visits them and can add what was missed.
    for (const ItemData& item : GetAll())
        if (item.Data->Origin == 0) prefs.m_localDatas.push_back({item.Key, item.Count.ToString()});
    UserPrefs::SavePref(Section, prefs, Version);
}
