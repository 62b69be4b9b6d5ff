#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/reflect.h"

// What travels inside requests and replies alike. The field names are the names on the wire, to the letter. Date-times
// are texts with their offset from UTC.
namespace ServerParameter {
// So many of an item. The amount is a decimal text: it outgrows every integer.
struct Item {
    int32_t itemID = 0;
    std::string count;
    FIELDS(itemID, count)
};

// What was bought of a product, and when last.
struct PurchaseRecord {
    int32_t productId = 0, count = 0;
    std::string lastPurchase;
    FIELDS(productId, count, lastPurchase)
};

// A special visitor of the player: leaves at expiredDate.
struct Special {
    int32_t specialID = 0;
    std::string expiredDate, lastRewardDate;
    FIELDS(specialID, expiredDate, lastRewardDate)
};

// A mail of the tables whose reward was taken.
struct RewardedMail {
    int32_t mailID = 0;
    std::string lastRewardDate;
    FIELDS(mailID, lastRewardDate)
};

// A nest whose reward was taken.
struct RewardedNest {
    int32_t nestID = 0;
    std::string lastRewardDate;
    FIELDS(nestID, lastRewardDate)
};

// A resident, and what they wear.
struct Character {
    // Bits of partsUnlockField.
    enum PartsField : int32_t { Head = 1, Back = 2, Face = 4 };

    std::string uid, nickName;
    int32_t skinID = 0, characterID = 0;
    std::vector<int32_t> inventory;
    int32_t friendID = 0, partsUnlockField = 0, affection = 0;
    FIELDS(uid, nickName, skinID, characterID, inventory, friendID, partsUnlockField, affection)
};

// A child, which has grown up at remainTime.
struct Child {
    std::string uid, nickName;
    int32_t characterID = 0;
    std::string remainTime;
    FIELDS(uid, nickName, characterID, remainTime)
};

// One kind of helper: how many, and how good.
struct Npc {
    int32_t npcID = 0, level = 0, count = 0;
    FIELDS(npcID, level, count)
};

// A facility; workerLevel is 0 where nobody works.
struct Facilities {
    int32_t facilitiesID = 0, facilitiesLevel = 0, facilitiesGrade = 0, workerLevel = 0;
    FIELDS(facilitiesID, facilitiesLevel, facilitiesGrade, workerLevel)
};

struct Quest {
    int32_t questID = 0, count = 0;
    bool completed = false;
    FIELDS(questID, count, completed)
};

struct Achievements {
    int32_t achievementsID = 0, level = 0, count = 0;
    FIELDS(achievementsID, level, count)
};

// A skill of the whale.
struct WhaleStatus {
    int32_t whaleStatusID = 0, level = 0;
    FIELDS(whaleStatusID, level)
};

// A bowl of the aquarium.
struct Aquarium {
    int32_t aquariumID = 0, level = 0;
    FIELDS(aquariumID, level)
};

// How far the player has come on an attendance sheet.
struct Attendance {
    int32_t attendanceID = 0, day = 0, extra = 0;
    std::string lastAttendanceRewardDate;
    FIELDS(attendanceID, day, extra, lastAttendanceRewardDate)
};

// A letter from the server. Its title is a JSON text: language to title.
struct Mail {
    std::string id, receiver, title, sent, expire;
    bool advertisement = false;
    std::vector<Item> items;
    FIELDS(id, receiver, title, sent, expire, advertisement, items)
};

// A live event: the row of the tables, and until when it is open.
struct Event {
    std::string id;
    int32_t eventID = 0;
    bool open = false;
    std::string expire;
    FIELDS(id, eventID, open, expire)
};

struct EventSurpriseShop {
    std::string seed;
    int32_t count = 0;
    std::string lastPurchase;
    FIELDS(seed, count, lastPurchase)
};

// Which rewards of a season-pass level were taken.
struct EventSeasonPassLevel {
    int32_t level = 0;
    bool free = false, pay = false;
    FIELDS(level, free, pay)
};

struct EventSeasonPassQuest {
    int32_t id = 0;
    bool completed = false;
    int32_t count = 0;
    FIELDS(id, completed, count)
};

struct EventSeasonPass {
    std::string seed;
    std::vector<EventSeasonPassLevel> progress;
    int32_t refreshCount = 0;
    std::string lastRefreshQuest;
    std::vector<EventSeasonPassQuest> doing;
    FIELDS(seed, progress, refreshCount, lastRefreshQuest, doing)
};

struct EventFlipCard {
    std::string seed;
    int32_t clear = 0;
    std::vector<int32_t> setting, flipped;
    int32_t flipCount = 0;
    std::string lastFlipCard;
    bool availableFlip = false;
    FIELDS(seed, clear, setting, flipped, flipCount, lastFlipCard, availableFlip)
};

struct EventLooting {
    std::string seed;
    int32_t watchingAdvertisementCount = 0;
    std::string lastWatchingAdvertisement;
    FIELDS(seed, watchingAdvertisementCount, lastWatchingAdvertisement)
};

struct Notices {
    std::string id, type, title, body, regDate;
    int32_t bannerID = 0;
    FIELDS(id, type, title, body, regDate, bannerID)
};

// A slot of the rotating shop.
struct RotationShopProduct {
    int32_t index = 0, purchaseCount = 0;
    FIELDS(index, purchaseCount)
};
}  // namespace ServerParameter
