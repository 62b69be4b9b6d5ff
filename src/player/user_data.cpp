#include "player/user_data.h"

#include "common/game_day.h"
#include "common/game_util.h"
#include "common/tables/game_setting.h"
#include "common/tables/inhabitant_rows.h"
#include "common/wire/user_account.h"
#include "data/user_prefs.h"
#include "net/server_sync_time.h"
#include "player/achievements_container.h"
#include "player/aquarium_container.h"
#include "player/attendance_container.h"
#include "player/blow_hole_interaction_reward_contoller.h"
#include "player/buff_container.h"
#include "player/capability_container.h"
#include "player/character_container.h"
#include "player/child_container.h"
#include "player/facilities_container.h"
#include "player/game_event.h"
#include "player/item_container.h"
#include "player/local_notification_manager.h"
#include "player/mail_box.h"
#include "player/missed_changes.h"
#include "player/nest_reward_container.h"
#include "player/npc_container.h"
#include "player/offline_manager.h"
#include "player/plant_container.h"
#include "player/play_gift_container.h"
#include "player/purchase_record.h"
#include "player/quest_container.h"
#include "player/rotation_shop.h"
#include "player/special_container.h"
#include "player/user_duration.h"
#include "player/user_population.h"
#include "player/whale_deco.h"
#include "player/whale_emotion.h"
#include "player/whale_status_contanier.h"

namespace {
// Calls what it is given with every part.
template<class F> void WithParts(F&& call) {
    call(UserData::UserWhaleDeco, UserData::UserFacilities, UserData::UserInventory, UserData::UserCharacter,
         UserData::UserSpecial, UserData::UserNpc, UserData::UserPopulation, UserData::UserCapability,
         UserData::UserPlayGift, UserData::UserPlant, UserData::UserBuff, UserData::UserDuration,
         UserData::UserChildren, UserData::UserQuest, UserData::UserAchievements, UserData::UserWhaleStatus,
         UserData::UserAquarium, UserData::UserWhaleEmotion, UserData::UserAttendance, UserData::UserNestReward);
}
}  // namespace

std::shared_ptr<ItemContainer> UserData::UserInventory = OfPlayer(UserInventory);
std::shared_ptr<FacilitiesContainer> UserData::UserFacilities = OfPlayer(UserFacilities);
std::shared_ptr<CapabilityContainer> UserData::UserCapability = OfPlayer(UserCapability);
std::shared_ptr<BuffContainer> UserData::UserBuff = OfPlayer(UserBuff);
std::shared_ptr<QuestContainer> UserData::UserQuest = OfPlayer(UserQuest);
std::shared_ptr<NestRewardContainer> UserData::UserNestReward = OfPlayer(UserNestReward);
std::shared_ptr<CharacterContainer> UserData::UserCharacter = OfPlayer(UserCharacter);
std::shared_ptr<ChildContainer> UserData::UserChildren = OfPlayer(UserChildren);
std::shared_ptr<NpcContainer> UserData::UserNpc = OfPlayer(UserNpc);
std::shared_ptr<SpecialContainer> UserData::UserSpecial = OfPlayer(UserSpecial);
std::shared_ptr<PlantContainer> UserData::UserPlant = OfPlayer(UserPlant);
std::shared_ptr<WhaleStatusContanier> UserData::UserWhaleStatus = OfPlayer(UserWhaleStatus);
std::shared_ptr<AquariumContainer> UserData::UserAquarium = OfPlayer(UserAquarium);
std::shared_ptr<AttendanceContainer> UserData::UserAttendance = OfPlayer(UserAttendance);
std::shared_ptr<AchievementsContainer> UserData::UserAchievements = OfPlayer(UserAchievements);
std::shared_ptr<PlayGiftContainer> UserData::UserPlayGift = OfPlayer(UserPlayGift);
std::shared_ptr<UserData::Duration> UserData::UserDuration = OfPlayer(UserDuration);
std::shared_ptr<UserData::Population> UserData::UserPopulation = OfPlayer(UserPopulation);
std::shared_ptr<UserData::WhaleDeco> UserData::UserWhaleDeco = OfPlayer(UserWhaleDeco);
std::shared_ptr<UserData::WhaleEmotion> UserData::UserWhaleEmotion = OfPlayer(UserWhaleEmotion);
std::vector<int32_t> UserData::UserRewardedAffection = OfPlayer(UserRewardedAffection);
BigInt UserData::RegenPerGold = OfPlayer(RegenPerGold);
BigInt UserData::RegenPerHeart = OfPlayer(RegenPerHeart);
BigInt UserData::RegenPerGoldNotContainBuff = OfPlayer(RegenPerGoldNotContainBuff);
BigInt UserData::RegenPerHeartNotContainBuff = OfPlayer(RegenPerHeartNotContainBuff);
BigInt UserData::RegenPerGoldNotContainBuffAndMysticability = OfPlayer(RegenPerGoldNotContainBuffAndMysticability);
std::string UserData::Tag = OfPlayer(Tag);
std::string UserData::NickName = OfPlayer(NickName);
int32_t UserData::Level = OfPlayer(Level);
bool UserData::CompetedTutorial = OfPlayer(CompetedTutorial);
int32_t UserData::IncreaseQuestSlot = OfPlayer(IncreaseQuestSlot);
DateTime UserData::RegDate = OfPlayer(RegDate);
DateTime UserData::LastSyncDate = OfPlayer(LastSyncDate);
int32_t UserData::CompletedGuideField = OfPlayer(CompletedGuideField);
int32_t UserData::LastSyncCameraRewardCount = OfPlayer(LastSyncCameraRewardCount);
int32_t UserData::DailyGiftRepeatPurchasesCount = OfPlayer(DailyGiftRepeatPurchasesCount);
int32_t UserData::LastSyncAccumulatedTime = OfPlayer(LastSyncAccumulatedTime);
int32_t UserData::OfflineAllowableIncreasedTime = OfPlayer(OfflineAllowableIncreasedTime);
int32_t UserData::SelectedMoodID = OfPlayer(SelectedMoodID);
DateTime UserData::NextUpdateEnvironmentDate = OfPlayer(NextUpdateEnvironmentDate);
int32_t UserData::CurrentEnvironment = OfPlayer(CurrentEnvironment);
int32_t UserData::CurrentBlowHoleInteractionRewardCount = OfPlayer(CurrentBlowHoleInteractionRewardCount);
bool UserData::AppliedMysticability = OfPlayer(AppliedMysticability);
bool UserData::RefreshCapability = OfPlayer(RefreshCapability);
std::vector<std::function<void()>> UserData::s_afterRefreshCapability = OfPlayer(s_afterRefreshCapability);

void UserData::Init(const WebResponse::UserAccount& account) {
    s_isInit = false;  // until all is there: half a player is neither saved nor sent
    Tag = GameUtil::ToBase64Url(account.uid);
    CompetedTutorial = account.completedTutorial;
    Level = account.level;
    NickName = account.nickName;
    CompletedGuideField = account.completedGuideField;
    DailyGiftRepeatPurchasesCount = account.dailyGiftRepeatPurchasesCount;
    IncreaseQuestSlot = account.increaseQuestSlot;
    LastSyncCameraRewardCount = 0;

    UserPrefs::Init(Tag);
    if (!CompetedTutorial) {  // who hasn't finished the tutorial starts from an empty device
        UserPrefs::DeletePrefs();
        UserPrefs::Init(Tag);
    }

    RegDate = DateTime::FromText(account.regDate);
    LastSyncDate = DateTime::FromText(account.lastSyncDate);
    NextUpdateEnvironmentDate = DateTime::Min();
    CurrentEnvironment = 0;
    LastSyncAccumulatedTime = account.lastSyncAccumulatedTime;

    WithParts([]<class... T>(std::shared_ptr<T>&... parts) { ((parts = std::make_shared<T>()), ...); });
    Load();

    UserSpecial->Load(account.userSpecial);
    UserCharacter->Load(account.userCharacter);
    const auto missed = MissedChanges::Find(account);
    UserInventory->Load(LastSyncDate.ToSaved(), account.userInventory, missed ? &*missed : nullptr);
    UserFacilities->Load(account.userFacilities);
    UserPopulation->Load(account.populationUnlockStack);
    UserChildren->Load(account.userChildren);
    UserNpc->Load(account.userNpc);
    UserQuest->Load(account.userQuest);
    UserAchievements->Load(account.userAchievements);
    UserWhaleStatus->Load(account.userWhaleStatus);
    UserAquarium->Load(account.userAquarium);
    UserAttendance->Load(account.userAttendance);
    UserNestReward->Load(account.userRewardedNests);
    UserRewardedAffection = account.userRewardedAffection;

    if (!CompetedTutorial)
        for (ItemData& item : UserInventory->GetAll())
            if (!TableDataManager::HasData<DSMood>(item.Key)) item.SetIsNew(true);

    BuildCapability();
    RefreshInventory();
    OfflineManager::Instance().Init(Now());
    PurchaseRecord::Load(account.userPurchaseRecord);
    PurchaseRecord::HasPaidMoney = account.hasPaidMoney;
    LocalNotificationManager::Instance().Init();
    MailBox::RewardedMails.clear();
    for (const ServerParameter::RewardedMail& mail : account.userRewardedMails)
        MailBox::RewardedMails[mail.mailID] = DateTime::FromText(mail.lastRewardDate);
    BlowHoleInteractionRewardContoller::Instance().Init();
    AppliedMysticability = UserFacilities->HasType("magicschool");
    UserPrefs::Collect = &UserData::Save;
    MissedChanges::Begin();
    s_isInit = true;
}

void UserData::Clear() {
    UserPrefs::Collect = {};
    MissedChanges::Clear();
    SetGameDayOffset({});
    ForgetPlayer();
}

void UserData::Load() {
    UserWhaleDeco->Load();
    UserPlant->Load();
    UserDuration->Load();
    UserBuff->Load();
    UserWhaleEmotion->Load();
    UserPlayGift->Load();
    const int32_t defaultMood = GameSetting::Int("DefaultMoodID");
    SelectedMoodID = UserPrefs::GetInt("SelectedMoodID", defaultMood);
    CurrentBlowHoleInteractionRewardCount = UserPrefs::GetInt("CurrentBlowHoleInteractionRewardCount", 0);
    if (SelectedMoodID == 0) SelectedMoodID = defaultMood;
    RotationShop::Load();
}

void UserData::Save() {
    UserInventory->Save();
    MissedChanges::Save();
    UserFacilities->Save();
    UserQuest->Save();
    UserAchievements->Save();
    UserWhaleDeco->Save();
    UserPlant->Save();
    UserDuration->Save();
    UserCharacter->Save();
    UserBuff->Save();
    UserAquarium->Save();
    UserWhaleEmotion->Save();
    UserPlayGift->Save();
    OfflineManager::Instance().Save();
    UserPrefs::SetInt("SelectedMoodID", SelectedMoodID);
    UserPrefs::SetInt("CurrentBlowHoleInteractionRewardCount", CurrentBlowHoleInteractionRewardCount);
    GameEvent::Save();
    RotationShop::Save();
}

// Where somebody wears more than there is, the first such piece comes off, and the others stay as they are.
void UserData::RefreshInventory() {
    for (CharacterData& character : UserCharacter->GetAll())
        for (const int32_t itemID : std::vector(character.m_inventory)) {
            if (!TableDataManager::HasData<DSCharacter_Prop>(itemID)) continue;
            if (UserInventory->Decrease(itemID, 1)) continue;
            character.m_inventory.erase(std::ranges::find(character.m_inventory, itemID));
            return;
        }
}

int32_t UserData::PopulationCount() {
    const auto isReal = [](const ChildData& child) { return !child.m_dummy; };
    return static_cast<int32_t>(UserCharacter->Count()) +
           static_cast<int32_t>(std::ranges::count_if(UserChildren->GetAll(), isReal));
}

bool UserData::HasCompletedGuide(GuideField guide) {
    return GameUtil::CheckBitField(CompletedGuideField, static_cast<int32_t>(guide));
}

BigInt UserData::GetCharacterCreateCost() { return GetCharacterCreateCost(PopulationCount()); }

BigInt UserData::GetCharacterCreateCost(int32_t populationCount) {
    const auto factor = static_cast<int32_t>(GameSetting::Float("CharacterUnlockRatio") / 100);
    const BigInt cost =
        BigInt::Power(factor, static_cast<uint32_t>(populationCount)) * GameSetting::Int("DefaultCharacterUnlockCost");
    return UserCapability->Apply(cost, CapabilityData::CapabilityGroup::Character, CapabilityData::CoverageType::All,
                                 CapabilityData::CapabilityType::Decrease_Create_Cost);
}

DateTime UserData::DailyContentsResetDate(int32_t offset) { return Now().AddMinutes(offset).AddDays(1).Midnight(); }

int32_t UserData::DailyContentsResetTotalSeconds(int32_t offset) {
    const DateTime shifted = Now().AddMinutes(offset);
    return static_cast<int32_t>(DailyContentsResetDate(offset).SecondsSince(shifted));
}

bool UserData::DailyContentsResetCheck(int32_t offset, DateTime date) { return IsAnotherGameDay(date, Now(), offset); }

namespace {
BigInt AsShown(const BigInt& rate) { return GameUtil::BigInteger::UnitToValue(GameUtil::BigInteger::GetUnit(rate)); }
}  // namespace

BigInt UserData::NormalizedRegenPerGold() { return AsShown(RegenPerGold); }
BigInt UserData::NormalizedRegenPerHeart() { return AsShown(RegenPerHeart); }
BigInt UserData::NormalizedRegenPerGoldNotContainBuff() { return AsShown(RegenPerGoldNotContainBuff); }
BigInt UserData::NormalizedRegenPerHeartNotContainBuff() { return AsShown(RegenPerHeartNotContainBuff); }
