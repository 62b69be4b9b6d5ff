#pragma once

#include "actors/character_container.h"
#include "actors/child_container.h"
#include "actors/npc_container.h"
#include "actors/special_container.h"
#include "aquarium/aquarium_container.h"
#include "data/user_data.h"
#include "economy/buff_container.h"
#include "economy/capability_container.h"
#include "economy/facilities_container.h"
#include "economy/item_container.h"
#include "whale/whale_status_contanier.h"

// Gives the player the parts that modifiers follow from, all of them empty, without signing in.
inline void MakeEmptyPlayer() {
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
