/*
 * Puts new empty containers into the shared pointers of UserData, for tests that need a player but
 * no account, tables or scene. Whatever an earlier test left in these ten is replaced, so a test
 * calls it before it adds anything of its own.
 */
#pragma once

#include "player/aquarium_container.h"
#include "player/buff_container.h"
#include "player/capability_container.h"
#include "player/character_container.h"
#include "player/child_container.h"
#include "player/facilities_container.h"
#include "player/item_container.h"
#include "player/npc_container.h"
#include "player/special_container.h"
#include "player/user_data.h"
#include "player/whale_status_contanier.h"

// Gives the player the parts that modifiers follow from, all of them empty, without signing in.
inline void MakeEmptyPlayer() {
    // Parts of UserData that aren't assigned here, such as UserWhaleDeco, keep what they had.
    UserData::UserInventory = std::make_shared<ItemContainer>();
    UserData::UserCapability = std::make_shared<CapabilityContainer>();
    UserData::UserFacilities = std::make_shared<FacilitiesContainer>();
    UserData::UserCharacter = std::make_shared<CharacterContainer>();
    UserData::UserChildren = std::make_shared<ChildContainer>();
    UserData::UserNpc = std::make_shared<NpcContainer>();
    UserData::UserSpecial = std::make_shared<SpecialContainer>();
    UserData::UserAquarium = std::make_shared<AquariumContainer>();
    UserData::UserWhaleStatus = std::make_shared<WhaleStatusContanier>();
    UserData::UserBuff = std::make_shared<BuffContainer>();
}
