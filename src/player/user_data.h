#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "common/big_int.h"
#include "common/date_time.h"
#include "common/game_day.h"
#include "data/signed_in.h"

class AchievementsContainer;
class AquariumContainer;
class AttendanceContainer;
class BuffContainer;
class CapabilityContainer;
class CharacterContainer;
class ChildContainer;
class FacilitiesContainer;
class ItemContainer;
class NestRewardContainer;
class NpcContainer;
class PlantContainer;
class PlayGiftContainer;
class QuestContainer;
class SpecialContainer;
class WhaleStatusContanier;
enum class GuideField : int32_t;
namespace WebResponse {
struct UserAccount;
}

// The state of the player who is signed in, in one place. Screens, actors and rules read and change it here; the server
// has the last word at the next sign-in. Each part is a class of its own feature and is included where it is used.
class UserData : public SignedIn {
public:
    struct Duration;      // player/user_duration.h
    struct Population;    // player/user_population.h
    struct WhaleDeco;     // player/whale_deco.h
    struct WhaleEmotion;  // player/whale_emotion.h

    // Takes over what the server knows of the player and merges what only this device remembers. Everything that was
    // held here before is replaced.
    static void Init(const WebResponse::UserAccount& account);
    // Forgets the player, as before the first sign-in: every value that begins as OfPlayer. For tests, which share a
    // process.
    static void Clear();
    // Hands every part that remembers something by itself to the save file.
    static void Save();

    static std::shared_ptr<ItemContainer> UserInventory;
    static std::shared_ptr<FacilitiesContainer> UserFacilities;
    static std::shared_ptr<CapabilityContainer> UserCapability;
    static std::shared_ptr<BuffContainer> UserBuff;
    static std::shared_ptr<QuestContainer> UserQuest;
    static std::shared_ptr<NestRewardContainer> UserNestReward;
    static std::shared_ptr<CharacterContainer> UserCharacter;
    static std::shared_ptr<ChildContainer> UserChildren;
    static std::shared_ptr<NpcContainer> UserNpc;
    static std::shared_ptr<SpecialContainer> UserSpecial;
    static std::shared_ptr<PlantContainer> UserPlant;
    static std::shared_ptr<WhaleStatusContanier> UserWhaleStatus;
    static std::shared_ptr<AquariumContainer> UserAquarium;
    static std::shared_ptr<AttendanceContainer> UserAttendance;
    static std::shared_ptr<AchievementsContainer> UserAchievements;
    static std::shared_ptr<PlayGiftContainer> UserPlayGift;
    static std::shared_ptr<Duration> UserDuration;
    static std::shared_ptr<Population> UserPopulation;
    static std::shared_ptr<WhaleDeco> UserWhaleDeco;
    static std::shared_ptr<WhaleEmotion> UserWhaleEmotion;
    static std::vector<int32_t> UserRewardedAffection;  // rewards already taken

    // Gold in a second and hearts in a harvest, with everything that changes them, and without what passes.
    static BigInt RegenPerGold, RegenPerHeart;
    static BigInt RegenPerGoldNotContainBuff, RegenPerHeartNotContainBuff;
    static BigInt RegenPerGoldNotContainBuffAndMysticability;
    // The same, cut to what the player sees of them: rewards and requests count with these.
    static BigInt NormalizedRegenPerGold();
    static BigInt NormalizedRegenPerHeart();
    static BigInt NormalizedRegenPerGoldNotContainBuff();
    static BigInt NormalizedRegenPerHeartNotContainBuff();

    static std::string Tag;  // names the player's folder
    static std::string NickName;
    static int32_t Level;
    static bool CompetedTutorial;
    static int32_t IncreaseQuestSlot;
    static DateTime RegDate;
    static DateTime LastSyncDate;
    static int32_t CompletedGuideField;
    static int32_t LastSyncCameraRewardCount;
    static int32_t DailyGiftRepeatPurchasesCount;
    static int32_t LastSyncAccumulatedTime;
    static int32_t OfflineAllowableIncreasedTime;
    static int32_t SelectedMoodID;
    static DateTime NextUpdateEnvironmentDate;
    static int32_t CurrentEnvironment;
    static int32_t CurrentBlowHoleInteractionRewardCount;
    static bool AppliedMysticability;

    // A change of what the modifiers follow from (core/changes.h) asks for a rebuild; the scene's next tick does it,
    // tells those who show them, and then runs what was asked to come after it. A request made in there waits for the
    // rebuild after that.
    static bool RefreshCapability;
    static void AfterRefreshCapability(std::function<void()> action);
    static void BuildCapability();
    // How much more of gold or hearts one more of a modifier would bring; 0 for one that brings none.
    static BigInt GetNextRegenPerCost(int32_t capabilityID, int32_t capabilityValue);

    // The next day of the game (common/game_day.h): when it begins, on a clock that is offset minutes ahead, how many
    // seconds are left until then, and whether one has begun since a date.
    static DateTime DailyContentsResetDate(int32_t offset = GameDayOffset());
    static int32_t DailyContentsResetTotalSeconds(int32_t offset = GameDayOffset());
    static bool DailyContentsResetCheck(DateTime date) { return DailyContentsResetCheck(GameDayOffset(), date); }
    static bool DailyContentsResetCheck(int32_t offset, DateTime date);

    static bool HasCompletedGuide(GuideField guide);

    static int32_t PopulationCount();
    // What the next inhabitant costs, and what one costs at that population.
    static BigInt GetCharacterCreateCost();
    static BigInt GetCharacterCreateCost(int32_t populationCount);

    // Takes what the residents wear out of the free stock.
    static void RefreshInventory();

private:
    static void Load();

    static std::vector<std::function<void()>> s_afterRefreshCapability;
};
