/*
 * Gathers a player's state into one record, built from the ServerParameter types that other
 * replies and requests use too. It has no Response as its base, so it carries no result or
 * errorMessage of its own.
 */
#pragma once

#include "common/wire/server_parameter.h"

namespace WebResponse {
// All that the server knows of a player.
struct UserAccount {
    // The dates are texts with their offset from UTC, not DateTime values.
    std::string uid, nickName, regDate, lastSyncDate;
    int32_t completedGuideField = 0;
    bool completedTutorial = false;
    int32_t populationUnlockStack = 0, increaseQuestSlot = 0, lastSyncAccumulatedTime = 0, level = 0;
    std::vector<ServerParameter::Child> userChildren;
    std::vector<ServerParameter::Item> userInventory;
    std::vector<ServerParameter::Character> userCharacter;
    std::vector<ServerParameter::Facilities> userFacilities;
    std::vector<ServerParameter::Npc> userNpc;
    std::vector<ServerParameter::Quest> userQuest;
    std::vector<ServerParameter::Achievements> userAchievements;
    std::vector<ServerParameter::WhaleStatus> userWhaleStatus;
    std::vector<ServerParameter::Aquarium> userAquarium;
    std::vector<ServerParameter::Attendance> userAttendance;
    std::vector<ServerParameter::PurchaseRecord> userPurchaseRecord;
    std::vector<ServerParameter::Special> userSpecial;
    bool deletedAccount = false;
    int32_t dailyGiftRepeatPurchasesCount = 0;
    bool hasPaidMoney = false;  // ever: the record of a season's pass goes with the season
    std::vector<ServerParameter::RewardedMail> userRewardedMails;
    std::vector<ServerParameter::RewardedNest> userRewardedNests;
    // Bare numbers without a date, unlike the mails and nests above.
    std::vector<int32_t> userRewardedAffection;
    // JSON goes by this list: a new member must be named here as well, or it is neither written
    // nor read.
    FIELDS(uid, nickName, regDate, lastSyncDate, completedGuideField, completedTutorial, populationUnlockStack,
           increaseQuestSlot, lastSyncAccumulatedTime, level, userChildren, userInventory, userCharacter,
           userFacilities, userNpc, userQuest, userAchievements, userWhaleStatus, userAquarium, userAttendance,
           userPurchaseRecord, userSpecial, deletedAccount, dailyGiftRepeatPurchasesCount, hasPaidMoney,
           userRewardedMails, userRewardedNests, userRewardedAffection)
};
}  // namespace WebResponse
// Keeps each file that includes this from instantiating the long field list again;
// user_account.cpp must go on defining it, or linking fails.
extern template const Type& TypeOf<WebResponse::UserAccount>();
