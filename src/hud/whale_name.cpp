/*
 * Returns the player's nickname, or a localized text while that is empty.
 */
#include "hud/whale_name.h"

#include "data/localization.h"
#include "player/user_data.h"

std::string WhaleName() {
    constexpr int32_t NamelessText = 102;
    return UserData::NickName.empty() ? Text(NamelessText) : UserData::NickName;
}
