/*
 * Holds the offers of the day, either from the save file or from the server. Loading from the file
 * clears IsKnown, so Expired stays true until the server's offers are loaded.
 */
#include "player/rotation_shop.h"

#include "data/signed_in.h"
#include "data/user_prefs.h"
#include "player/daily_reset.h"

RotationShop::RotationData RotationShop::Data = OfPlayer(Data);
bool RotationShop::IsKnown = OfPlayer(IsKnown);

namespace {
constexpr const char* Key = "RotationShop";
constexpr int32_t Version = 1;
}  // namespace

void RotationShop::Load() {
    auto prefs = UserPrefs::LoadPref<LocalPrefs>(Key, Version);
    Data = {DateTime::FromSaved(prefs.m_lastRotationTime, DateTime::Min()), std::move(prefs.m_display)};
    IsKnown = false;
}

void RotationShop::Save() {
    UserPrefs::SavePref(Key, LocalPrefs{Data.m_lastRotationTime.ToSaved(), Data.m_display}, Version);
}

void RotationShop::Load(DateTime lastRotationTime, std::vector<ServerParameter::RotationShopProduct> display) {
    Data = {lastRotationTime, std::move(display)};
    IsKnown = true;
}

bool RotationShop::Expired() {
    // An empty display is expired even when the server has just sent it, so it gets asked for
    // again.
    return !IsKnown || Data.m_display.empty() || UserData::DailyContentsResetCheck(Data.m_lastRotationTime);
}
