#pragma once

#include <cstdint>
#include <string>

#include "net/callback.h"
#include "net/web_task.h"
#include "player/user_population.h"

// A child is born at the hatchery, for the price of another inhabitant, or what that was when the player agreed to it.
// Until it is there, it is on its way (UserData::Population).
namespace WebRequestAPI {
WebTask CreateChild(int32_t characterID, const std::string& nickName, Callback<> callback,
                    const BigInt& cost = UserData::GetCharacterCreateCost());
}  // namespace WebRequestAPI
