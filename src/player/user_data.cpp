/*
 * Replaces the whole state of the player at a sign-in, and gathers it again for the save file.
 * Init takes the plain values from the account, opens the player's preferences, makes every part
 * anew, and fills the parts first from the device and then from the server. Only then does it hook
 * Save into UserPrefs and declare the player ready. Save and Clear work on the same shared values,
 * so the order within Init and Clear matters.
 */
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
#include "player/capability_rebuild.h"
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
#include "player/user_guides.h"
#include "player/user_mood.h"
#include "player/user_population.h"
#include "player/whale_deco.h"
#include "player/whale_emotion.h"
#include "player/whale_status_contanier.h"

namespace {
// Calls what it is given with every part.
template<class F> void WithParts(F&& call) {
    // Init makes a new object for each pointer in this list. A part that is left out would keep
    // the last player's object, and its Load would work on that.
    call(UserData::UserWhaleDeco, UserData::UserFacilities, UserData::UserInventory, UserData::UserCharacter,
         UserData::UserSpecial, UserData::UserNpc, UserData::UserPopulation, UserData::UserCapability,
         UserData::UserPlayGift, UserData::UserPlant, UserData::UserBuff, UserData::UserDuration,
         UserData::UserChildren, UserData::UserQuest, UserData::UserAchievements, UserData::UserWhaleStatus,
         UserData::UserAquarium, UserData::UserWhaleEmotion, UserData::UserAttendance, UserData::UserNestReward);
}

// What only this device remembers.
void Load() {
    // These parts read the preferences, so UserPrefs::Init must have run with the new Tag, and the
    // objects must have been made.
    UserData::UserWhaleDeco->Load();
    UserData::UserPlant->Load();
    UserData::UserDuration->Load();
    UserData::UserBuff->Load();
    UserData::UserWhaleEmotion->Load();
    UserData::UserPlayGift->Load();
    const int32_t defaultMood = GameSetting::Int("DefaultMoodID");
    UserData::SelectedMoodID = UserPrefs::GetInt("SelectedMoodID", defaultMood);
    UserData::CurrentBlowHoleInteractionRewardCount = UserPrefs::GetInt("CurrentBlowHoleInteractionRewardCount", 0);
    // GetInt covers a mood that was never saved; this line covers a saved 0, which stands for no
    // choice either.
    if (UserData::SelectedMoodID == 0) UserData::SelectedMoodID = defaultMood;
    RotationShop::Load();
}
}  // namespace

// Clear resets what begins as OfPlayer. A value of the player that is defined without it would
// survive into the next test.
std::string UserData::Tag = OfPlayer(Tag);
std::string UserData::NickName = OfPlayer(NickName);
int32_t UserData::Level = OfPlayer(Level);
DateTime UserData::RegDate = OfPlayer(RegDate);
DateTime UserData::LastSyncDate = OfPlayer(LastSyncDate);

void UserData::Init(const WebResponse::UserAccount& account) {
    // While the parts are being replaced, nobody may take the state for complete; FillSnapshot,
    // for one, throws as long as IsInit says no.
    SetInit(false);
    Tag = GameUtil::ToBase64Url(account.uid);
    CompetedTutorial = account.completedTutorial;
    Level = account.level;
    NickName = account.nickName;
    CompletedGuideField = account.completedGuideField;
    DailyGiftRepeatPurchasesCount = account.dailyGiftRepeatPurchasesCount;
    IncreaseQuestSlot = account.increaseQuestSlot;
    LastSyncCameraRewardCount = 0;

    // Needs the Tag from above, and has to come before anything that loads from the preferences,
    // or it would read another player's.
    UserPrefs::Init(Tag);
    if (!CompetedTutorial) {  // who hasn't finished the tutorial starts from an empty device
        UserPrefs::DeletePrefs();
        // Opened again after the deletion, because the loads below read from these preferences.
        UserPrefs::Init(Tag);
    }

    RegDate = DateTime::FromText(account.regDate);
    // Has to be known before the inventory loads, which is handed this date.
    LastSyncDate = DateTime::FromText(account.lastSyncDate);
    NextUpdateEnvironmentDate = DateTime::Min();
    CurrentEnvironment = 0;
    LastSyncAccumulatedTime = account.lastSyncAccumulatedTime;

    // Goes through the list from WithParts and puts a fresh object into each pointer. Whoever
    // still holds a pointer from before keeps the old object and sees none of the new state.
    WithParts([]<class... T>(std::shared_ptr<T>&... parts) { ((parts = std::make_shared<T>()), ...); });
    Load();

    UserSpecial->Load(account.userSpecial);
    UserCharacter->Load(account.userCharacter);
    const auto missed = MissedChanges::Find(account);
    // The pointer is null when no missed changes were found. Otherwise it points into a local of
    // Init, so it is good only until Init returns.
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

    // During the tutorial the items count as new, except those whose key is also a mood.
    if (!CompetedTutorial)
        for (ItemData& item : UserInventory->GetAll())
            if (!TableDataManager::HasData<DSMood>(item.Key)) item.SetIsNew(true);

    BuildCapability();
    RefreshInventory();
    OfflineManager::Instance().Init(Now());
    PurchaseRecord::Load(account.userPurchaseRecord);
    PurchaseRecord::HasPaidMoney = account.hasPaidMoney;
    LocalNotificationManager::Instance().Init();
    // This map isn't one of the parts made anew above, so the last player's mails have to be
    // removed by hand.
    MailBox::RewardedMails.clear();
    for (const ServerParameter::RewardedMail& mail : account.userRewardedMails)
        MailBox::RewardedMails[mail.mailID] = DateTime::FromText(mail.lastRewardDate);
    BlowHoleInteractionRewardContoller::Instance().Init();
    // Asks the facilities, so it can't move above their Load.
    AppliedMysticability = UserFacilities->HasType("magicschool");
    // Save goes through the pointers of the parts, so it is hooked in after they have been made
    // and filled.
    UserPrefs::Collect = &UserData::Save;
    MissedChanges::Begin();
    // Stays last: from here on others may rely on everything above.
    SetInit(true);
}

void UserData::Clear() {
    // Unhooked first, so that no save can run through parts that ForgetPlayer is about to drop.
    UserPrefs::Collect = {};
    MissedChanges::Clear();
    SetGameDayOffset({});
    ForgetPlayer();
}

void UserData::Save() {
    // Needs the parts that Init makes. Not all of them are here: UserSpecial, UserPopulation,
    // UserChildren and UserWhaleStatus, for instance, are filled from the account at each sign-in.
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
    // The keys must match those in Load above, or the choice is lost at the next sign-in.
    UserPrefs::SetInt("SelectedMoodID", SelectedMoodID);
    UserPrefs::SetInt("CurrentBlowHoleInteractionRewardCount", CurrentBlowHoleInteractionRewardCount);
    GameEvent::Save();
    RotationShop::Save();
}
