/*
 * Builds the special visitors from the server's list and keeps a favourite mark for each id in the
 * preferences. Load has Create join each id with its table rows, then leaves out whoever's time is
 * up by the clock.
 */
#include "player/special_container.h"

#include "common/wire/server_parameter.h"
#include "data/signed_in.h"
#include "data/user_prefs.h"
#include "net/server_sync_time.h"

std::shared_ptr<SpecialContainer> UserData::UserSpecial = OfPlayer(UserSpecial);

std::unique_ptr<SpecialData> SpecialData::Create(int32_t id) {
    auto special = std::make_unique<SpecialData>();
    special->Setup(id);
    // The row's function gives both the first half of the guid and the key of the setting row.
    const std::string& function = special->Data->Function;
    special->m_guid = fmt::format("{}-{}", function, id);
    special->m_setting = RowOf<DSSpecial_Setting>(function);
    return special;
}

bool SpecialData::IsFavorite(int32_t id) { return UserPrefs::GetBool(fmt::format("SpecialFavor-{}", id), false); }
void SpecialData::ToggleFavorite(int32_t id) {
    UserPrefs::SetBool(fmt::format("SpecialFavor-{}", id), !IsFavorite(id));
}

bool SpecialData::IsOver() const { return Data->UseExpired == 1 && m_expiredDate < Now(); }

void SpecialContainer::Load(const std::vector<ServerParameter::Special>& datas) {
    Clear();
    for (const ServerParameter::Special& data : datas) {
        auto special = SpecialData::Create(data.specialID);
        // Must be set before IsOver, which compares it with the clock.
        if (special->Data->UseExpired == 1) special->m_expiredDate = DateTime::FromText(data.expiredDate);
        if (special->IsOver()) continue;
        special->m_lastRewardDate = DateTime::FromText(data.lastRewardDate);
        Add(std::move(special));
    }
}
