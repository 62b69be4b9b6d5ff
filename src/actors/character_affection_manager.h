#pragma once

#include <cstdint>
#include <string>

#include "common/singleton.h"
#include "common/tables/game_setting.h"

class CharacterData;

// Residents grow fonder of a player who does something for them. What they gain waits in their record until it is worth
// a request, and counts once the server has confirmed it.
//
//     CharacterAffectionManager::Instance().Doing(CharacterAffectionManager::Take_Photo, *model->m_data);
class CharacterAffectionManager : public Singleton<CharacterAffectionManager> {
public:
    enum DoingType : int32_t {
        Gain_Heart,
        Take_Photo,
        Make_Friends,
        Equip_Parts,
        Recommended_Equip_Parts,  // while they wish for something to wear
        Change_Nickname,
        Touch_Animation,
        Force_Charge,
        Pet_Feeding,
    };
    void Doing(DoingType type, CharacterData& character);

private:
    int32_t Gain(DoingType type, const CharacterData& character) const;
    void Send(DoingType type, CharacterData& character) const;
    static void Confirm(DoingType type, const std::string& uid);

    const int32_t m_connectedFriendsLimitValue = GameSetting::Int("AffectionConnectedFriendsLimitValue");
    const int32_t m_updateThreshold = GameSetting::Int("AffectionUpdateThreshold");
    const float m_connectedFriendsRatio = GameSetting::Float("AffectionConnectedFriendsRatio");
    const float m_equippedPartsRatio = GameSetting::Float("AffectionEquippedPartsRatio");
    const float m_dailyUpdateRatio = GameSetting::Float("AffectionDailyUpdateRatio");
};
