/*
 * Looks up in the game settings which item, and how many of it, opens a place for clothes.
 */
#include "common/wardrobe.h"

#include "common/tables/game_setting.h"

PartsPrice PriceOfParts(ServerParameter::Character::PartsField parts) {
    using enum ServerParameter::Character::PartsField;
    switch (parts) {
    case Head:
        return {GameSetting::Int("CharacterHeadPartsUnlockItemID"),
                GameSetting::Int("CharacterHeadPartsUnlockItemCount")};
    case Back:
        return {GameSetting::Int("CharacterBackPartsUnlockItemID"),
                GameSetting::Int("CharacterBackPartsUnlockItemCount")};
    case Face:
        return {GameSetting::Int("CharacterFacePartsUnlockItemID"),
                GameSetting::Int("CharacterFacePartsUnlockItemCount")};
    }
    // Places other than head, back and face get item 0 and count 0, meaning no price.
    return {};
}
