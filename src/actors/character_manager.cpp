#include "actors/character_manager.h"

#include "common/tables/game_setting.h"

void CharacterManager::OnCreate() {
    CharacterUnlockItemID = GameSetting::Int("CharacterUnlockItemID");
    DefaultCharacterUnlockCost = GameSetting::Int("DefaultCharacterUnlockCost");
    CharacterUnlockRatio = GameSetting::Float("CharacterUnlockRatio");
}
