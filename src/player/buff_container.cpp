/*
 * Keeps the timed buffs of the player and stores them on the device. Adding a buff creates a
 * record, or extends the running one as far as its table row allows. A record carries both its end
 * and its total length, and the two have to grow together because IsOver is judged by both. Load
 * drops what ended in the meantime, so Save can write the records as they are.
 */
#include "player/buff_container.h"

#include "common/game_util.h"
#include "common/tables/aquarium_rows.h"
#include "core/changes.h"
#include "data/localization.h"
#include "data/signed_in.h"
#include "data/user_prefs.h"
#include "net/server_sync_time.h"
#include "player/capability_rebuild.h"
#include "player/character_container.h"
#include "player/child_container.h"

namespace {
constexpr std::string_view Section = "BuffContainer";
constexpr int32_t Version = 1;

struct LocalSaveData {
    int32_t m_id = 0;
    uint64_t m_endTime = 0;
    int32_t m_stack = 0;
    int32_t m_seconds = DateTime::SecondsPerDay;  // at most, where an older file doesn't say it
    FIELDS(m_id, m_endTime, m_stack, m_seconds)
};
struct ContainerPrefs {
    std::vector<LocalSaveData> m_localDatas;
    FIELDS(m_localDatas)
};
}  // namespace

std::shared_ptr<BuffContainer> UserData::UserBuff = OfPlayer(UserBuff);

std::unique_ptr<BuffData> BuffData::Create(int32_t buffID) {
    // The duration is known only after the row is set up, so the record starts with its end at the
    // present and is moved on afterwards.
    auto buff = Create(buffID, Now());
    buff->m_endTime = buff->m_endTime.AddSeconds(buff->Data->Duration);
    return buff;
}

std::unique_ptr<BuffData> BuffData::Create(int32_t buffID, DateTime endTime) {
    auto buff = std::make_unique<BuffData>();
    buff->Setup(buffID);
    buff->m_endTime = endTime;
    buff->m_seconds = buff->Data->Duration;
    // These point at the table's own rows; the buff doesn't own them.
    for (const DSBuff_Setting& setting : RowsOf<DSBuff_Setting>(buffID)) buff->m_setting.push_back(&setting);
    return buff;
}

bool BuffData::IsOver() const { return HasEnded(m_endTime, m_seconds, Now()); }

std::vector<std::string> BuffData::Descriptions() const {
    std::vector<std::string> lines;
    for (const DSBuff_Setting* setting : m_setting) {
        const auto* capability = RowOf<DSCapability>(setting->CapabilityID);
        // Settings without a known capability or with the value 0 give no line, so there can be
        // fewer lines than settings.
        if (capability && setting->CapabilityValue != 0)
            lines.push_back(GameUtil::Format(Localization::GetText(capability->Desc_), setting->CapabilityValue));
    }
    return lines;
}

void BuffContainer::Add(int32_t buffID) {
    BuffData* buff = Get(buffID);
    if (!buff || buff->IsOver()) {  // what ends this moment may still be there
        buff = &Add(BuffData::Create(buffID));
    } else {
        // The two flags are independent. With a duration of 600 seconds and 200 left, a buff that
        // stacks its duration ends in 800 seconds and has m_seconds 1200. With neither flag set,
        // adding it again leaves the record as it is.
        if (buff->Data->StackableCapability == 1) ++buff->m_stack;
        if (buff->Data->StackableDuration == 1) {
            buff->m_endTime = buff->m_endTime.AddSeconds(buff->Data->Duration);
            buff->m_seconds += buff->Data->Duration;
        }
    }
    if (buff->Data->ResetProductionCycle != 1) return;
    Changes::Note(Change::Buffs);
    // Handed over to run after the capability refresh, so that the new cycles are set with this
    // buff's modifiers counted in.
    UserData::AfterRefreshCapability([] { UserData::UserCharacter->SetProductionCycles(); });
    UserData::AfterRefreshCapability([] { UserData::UserChildren->SetProductionCycles(); });
}

void BuffContainer::Load() {
    Clear();
    for (const LocalSaveData& local : UserPrefs::LoadPref<ContainerPrefs>(Section, Version).m_localDatas) {
        auto buff = BuffData::Create(local.m_id, DateTime::FromSaved(local.m_endTime, DateTime::Min()));
        // A stack is taken over only if the row still allows stacking; otherwise it stays at 1.
        if (buff->Data->StackableCapability == 1) buff->m_stack = local.m_stack;
        // Has to come before the IsOver check, which uses it. The row's duration is the least:
        // with 600 in the row, a saved 1200 stays 1200 and a saved 300 becomes 600.
        buff->m_seconds = std::max(buff->m_seconds, local.m_seconds);
        if (!buff->IsOver()) Add(std::move(buff));
    }
}

void BuffContainer::Save() const {
    ContainerPrefs prefs;
    for (const BuffData& buff : GetAll())
        prefs.m_localDatas.push_back({buff.Key, buff.m_endTime.ToSaved(), buff.m_stack, buff.m_seconds});
    UserPrefs::SavePref(Section, prefs, Version);
}
