#pragma once

#include <optional>

#include "common/wire/server_parameter.h"

// What the server answers. Every member is always sent: lists may be empty, never absent.
namespace WebResponse {
// result is 0 for success; on any other value errorMessage is shown to the player.
struct Response {
    static constexpr int32_t AnotherPlayer = 2;  // a sign-in that can't prove to be who it says
    int32_t result = 0;
    std::string errorMessage, serverTime;
    FIELDS(result, errorMessage, serverTime)
};

// All that the server knows of a player.
struct UserAccount {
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
    std::vector<int32_t> userRewardedAffection;
    FIELDS(uid, nickName, regDate, lastSyncDate, completedGuideField, completedTutorial, populationUnlockStack,
           increaseQuestSlot, lastSyncAccumulatedTime, level, userChildren, userInventory, userCharacter,
           userFacilities, userNpc, userQuest, userAchievements, userWhaleStatus, userAquarium, userAttendance,
           userPurchaseRecord, userSpecial, deletedAccount, dailyGiftRepeatPurchasesCount, hasPaidMoney,
           userRewardedMails, userRewardedNests, userRewardedAffection)
};

// A notice for everybody. messages is a JSON text: language to notice.
struct PublicNotice {
    int64_t ridx = 0;
    std::string messages;
    FIELDS(ridx, messages)
};

struct Authentication : Response {
    std::string userID;
    bool newUserAccount = false;
    std::string secretKey, status, message, overlapToken;
    FIELDS_AFTER(Response, userID, newUserAccount, secretKey, status, message, overlapToken)
};

struct CreateUserAccount : Response {
    UserAccount user;
    FIELDS_AFTER(Response, user)
};

struct GetUserAccount : Response {
    UserAccount user;
    FIELDS_AFTER(Response, user)
};

struct CreateChild : Response {
    ServerParameter::Child newOne;
    FIELDS_AFTER(Response, newOne)
};

struct GrowthUp : Response {
    ServerParameter::Character newOne;
    int32_t rewardPackageID = 0;
    FIELDS_AFTER(Response, newOne, rewardPackageID)
};

struct UnlockParts : Response {
    int32_t partsUnlockField = 0;
    FIELDS_AFTER(Response, partsUnlockField)
};

struct RefreshQuest : Response {
    std::vector<ServerParameter::Quest> userQuest;
    FIELDS_AFTER(Response, userQuest)
};

struct RefreshAchievements : Response {
    std::vector<ServerParameter::Achievements> userAchievements;
    FIELDS_AFTER(Response, userAchievements)
};

struct PlayGiftRewardGet : Response {
    std::vector<ServerParameter::Item> rewards, guaranteedRewards;
    FIELDS_AFTER(Response, rewards, guaranteedRewards)
};

struct NestRewardGet : Response {
    std::vector<ServerParameter::Item> rewards;
    FIELDS_AFTER(Response, rewards)
};

struct Services : Response {
    std::vector<ServerParameter::Notices> userNotices;
    std::vector<ServerParameter::Mail> userMailBox;
    std::vector<ServerParameter::Event> userEvent;
    std::optional<ServerParameter::EventSurpriseShop> userEventSurpriseShop;
    std::optional<ServerParameter::EventSeasonPass> userEventSeasonPass;
    std::optional<ServerParameter::EventFlipCard> userFlipCard;
    std::optional<ServerParameter::EventLooting> userLooting;
    std::vector<ServerParameter::Item> given;
    bool refreshDailyContent = false;
    FIELDS_AFTER(Response, userNotices, userMailBox, userEvent, userEventSurpriseShop, userEventSeasonPass,
                 userFlipCard, userLooting, given, refreshDailyContent)
};

struct MailBox : Response {
    std::vector<ServerParameter::Mail> userMailBox;
    FIELDS_AFTER(Response, userMailBox)
};

struct Purchase : Response {
    std::vector<ServerParameter::Item> userInventory, given;
    std::vector<ServerParameter::PurchaseRecord> userPurchaseRecord;
    ServerParameter::EventSurpriseShop userSurpriseShop;
    FIELDS_AFTER(Response, userInventory, given, userPurchaseRecord, userSurpriseShop)
};

struct SpecialRewardGet : Response {
    std::vector<ServerParameter::Item> userInventory, given;
    std::vector<ServerParameter::Special> userSpecial;
    FIELDS_AFTER(Response, userInventory, given, userSpecial)
};

struct RefreshSeasonPassQuest : Response {
    ServerParameter::EventSeasonPass userEventSeasonPass;
    FIELDS_AFTER(Response, userEventSeasonPass)
};

struct FlipCard : Response {
    ServerParameter::EventFlipCard userFlipCard;
    std::vector<ServerParameter::Item> given;
    FIELDS_AFTER(Response, userFlipCard, given)
};

struct RefreshFlipCardSetting : Response {
    ServerParameter::EventFlipCard userFlipCard;
    FIELDS_AFTER(Response, userFlipCard)
};

struct AttendanceCheck : Response {
    std::vector<ServerParameter::Item> given;
    std::string lastAttendanceRewardDate;
    int32_t day = 0, extra = 0;
    FIELDS_AFTER(Response, given, lastAttendanceRewardDate, day, extra)
};

struct RotationShopGet : Response {
    std::string lastRotationTime;
    std::vector<ServerParameter::RotationShopProduct> display;
    FIELDS_AFTER(Response, lastRotationTime, display)
};

struct RotationShopPurchase : Response {
    std::string lastRotationTime;
    std::vector<ServerParameter::RotationShopProduct> display;
    std::vector<ServerParameter::Item> given;
    FIELDS_AFTER(Response, lastRotationTime, display, given)
};

struct HealthCheck : Response {
    std::vector<PublicNotice> publicNotices;
    FIELDS_AFTER(Response, publicNotices)
};
}  // namespace WebResponse
extern template const Type& TypeOf<WebResponse::UserAccount>();
