#pragma once

#include <string>

#include "net/callback.h"
#include "net/web_request_manager.h"

class CharacterData;
struct DSRotation_Shop_Setting;
enum class MailGetRewardType : int32_t;
enum class PurchasePaymentType : int32_t;

// Everything that the game asks of its server, one operation each. Most carry along what the player did since the last
// one; the confirmed result is applied before a callback runs. After a refusal no callback runs: the player is shown
// why, and starts anew. Each operation is defined with its feature.
class WebRequestAPI {
public:
    using Items = std::vector<ServerParameter::Item>;

    // Signing in (src/player)
    static WebTask Authentication(const std::string& platformType, const std::string& token,
                                  Callback<void(bool newUserAccount)> callback);
    static WebTask AuthenticationKit(const std::string& appid, const std::string& certificationKey,
                                     const std::string& authorization, const std::string& did, int64_t playerID,
                                     Callback<void(bool newUserAccount)> callback);
    static WebTask CreateUserAccount();
    static WebTask GetUserAccount();
    static WebTask DeleteUserAccount();
    // Another way to sign in, and where the device gets its messages.
    static WebTask LinkWithProvider(const std::string& platformType, const std::string& platformId,
                                    const std::string& token, Callback<> callback);
    static WebTask RefreshFCM(const std::string& token, Callback<> callback);
    static WebTask HealthCheck(Callback<> callback);

    // The island (src/economy)
    static WebTask SyncUserData(Callback<> callback);
    static WebTask CreateFacilities(int32_t facilitiesID);
    static WebTask CreateFacilitiesTutorial(int32_t facilitiesID);
    static WebTask PopulationUnlock();
    static WebTask SalepriceItemBuy(int32_t itemID);
    static WebTask RefreshQuest();
    // prepare runs before the reward is given, finished after everything else.
    static WebTask CompleteQuest(int32_t questID, Callback<> prepare, Callback<> finished);

    // Residents (src/actors). Points that a resident has gained; by the callback the server has added them.
    static WebTask UpadateAffection(const std::string& characterID, int32_t doing, Callback<> callback);
    // All that a resident wears, and their friend. The callback runs after the screens have been redrawn.
    static WebTask UpdateCharacterDeco(const std::string& characterID, int32_t skinID,
                                       const std::vector<int32_t>& inventory, int32_t friendID, Callback<> callback);
    // Opens a place for things to wear, a bit of CharacterData::PartsField. Unlocks the screen.
    static WebTask UnlockParts(const std::string& characterID, int32_t partsID);
    // A present of the album. By the callback the player has it. Unlocks the screen.
    static WebTask GetAffectionReward(int32_t rewardID, Callback<> callback);

    // Children (src/actors). A child is born at the hatchery, for the price of another inhabitant, and grows up: the
    // callback gets the new resident and the package that came with them. ignoreTime: a film or a pass has stood in for
    // the rest of its time.
    static WebTask CreateChild(int32_t characterID, const std::string& nickName, Callback<> callback);
    static WebTask GrowthUp(const std::string& childID, bool ignoreTime,
                            Callback<void(CharacterData& resident, int32_t rewardPackageID)> callback);
    // A resident's or a child's.
    static WebTask UpdateCharacterNickName(const std::string& characterID, const std::string& nickName,
                                           Callback<> callback);

    // Helpers (src/actors). The callback gets the key under which the new one is registered.
    static WebTask CreateNPC(int32_t npcID, Callback<void(const std::string& key)> callback);
    static WebTask NPCLevelUp(int32_t npcID, Callback<> callback);

    // Special visitors (src/actors). What one has brought; by the callback all visitors' records are new ones.
    static WebTask SpecialRewardGet(int32_t specialID, Callback<void(const Items& given)> callback);

    // The whale (src/whale). Raises a skill or the whale itself by a level, feeds it, and names it.
    static WebTask SkillUpgrade(int32_t statusID, Callback<> callback);
    static WebTask LevelUp(Callback<> callback);
    static WebTask Feeding(int32_t foodID, Callback<> callback);
    static WebTask UpdateNickName(const std::string& nickName, Callback<> callback);
    // Cooks a recipe so many times.
    static WebTask FoodCraft(int32_t recipeID, int32_t craftCount, Callback<> callback);

    // The aquarium (src/aquarium). Makes a bowl larger.
    static WebTask AquariumExpansion(int32_t aquariumID, Callback<> callback);

    // Events, achievements and letters (src/events)
    static WebTask RefreshAchievements();
    // prepare runs before the reward of the level is given.
    static WebTask CompleteAchievements(int32_t achievementsID, Callback<> prepare);
    // What is in a daily mail, and in a letter of the server. Both unlock the screen.
    static WebTask GetRewardedMail(int32_t mailID, MailGetRewardType type);
    static WebTask GetAttachedItems(const std::string& mailID, MailGetRewardType type);
    static WebTask RefreshServices(Callback<> callback);
    // Other quests of the season pass for today.
    static WebTask RefreshSeasonPassQuest(Callback<> callback);
    // prepare comes once the reward is there, and before any screen shows it.
    static WebTask CompleteSeasonPassQuest(int32_t completeID, Callback<> prepare, Callback<> finished);
    // The free or the paid present of a level of the season. The callback gets the ids of what was in it.
    static WebTask SeasonPassRewardGet(int32_t level, bool pay, Callback<void(const std::vector<int32_t>&)> callback);
    // A treasure of that kind was found. By the callback the player has what it brings.
    static WebTask LootingEventGet(int32_t id, Callback<void(int32_t itemID, int32_t amount)> callback);

    // Advertisements (src/shop). adid says where one was offered; the callback gives what it brings.
    static WebTask AdvertisementPass(int32_t adid, Callback<> callback);  // in place of watching
    static WebTask WatchingAdvertisement(int32_t adid, Callback<> callback);

    // Buying (src/shop). The callback gets what the player had of each thing before, and what has come, in one order.
    using OnPurchased = Callback<void(const Items& previous, const Items& given)>;
    // The screen is locked until just before the callback.
    static WebTask Purchase(int32_t productID, PurchasePaymentType paymentType, OnPurchased callback);
    // Of what the store was paid for: purchase_bypass_info is its receipt.
    static WebTask PurchaseKit(int32_t productID, const std::string& purchase_bypass_info, OnPurchased callback);
    // The offer in a place of the rotating shop; the offers of the day, and others for a price.
    static WebTask Purchase(const DSRotation_Shop_Setting& setting, int32_t index, OnPurchased callback);
    static WebTask RotationShopGet(Callback<> callback);
    static WebTask RotationShopRefresh(Callback<> callback);

    // Nests (src/facilities). What was in one today. The screen is locked until after the callback.
    static WebTask NestRewardGet(int32_t nestID, OnPurchased callback);

    // The picnic's cards (src/events). Turns one, and answers what its pair has brought; deals the next board; and gives
    // a flip for a film or a pass.
    static WebTask FlipCard(int32_t index, OnPurchased callback);
    static WebTask RefreshFlipCardSetting(Callback<> callback);
    static WebTask WatchingAdvertisementFlipCardEvent(Callback<> callback);
    static WebTask AdvertisementPassFlipCardEvent(Callback<> callback);

    // Calendars (src/events). The screen is locked before either, and free again with the reply.
    static WebTask AttendanceCheck(int32_t attendanceID, Callback<void(const Items& given)> callback);
    static WebTask AttendanceDayPass(int32_t attendanceID);

    // Presents on the beach (src/events). Gold and hearts are what the player makes of them in a second. The callback
    // gets what the player had of what was drawn, that itself, and what is in every present of the kind.
    using OnPlayGift = Callback<void(const Items& previous, const Items& drawn, const Items& guaranteed)>;
    static WebTask PlayGiftRewardGet(int32_t playGiftID, const BigInt& regenPerGold, const BigInt& regenPerHeart,
                                     OnPlayGift callback);

    // First steps (src/tutorial)
    static WebTask CompeteTutorial();
    static WebTask CompleteGuide(int32_t guideID);
};
