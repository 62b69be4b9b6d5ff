#include "../ui/screen_test.h"
#include "economy/facilities_logic.h"
#include "facilities/ui_create_facilities.h"
#include "facilities/ui_facilities_upgrade_popup.h"
#include "player/facilities_container.h"
#include "player/item_container.h"
#include "player/whale_status_contanier.h"

namespace {
constexpr int32_t FishingHole = 2, Hatchery = 3, Nursery = 5, Robins = 9;

// Somebody who has just been through the tutorial, with a fishing hole and a restaurant.
class UIFacilitiesTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        OpenSample("UIFacilitiesUpgradePopup", "");
        Pass(0.5f);
    }
    static void Reopen() {
        Screens().Hide<UIFacilitiesUpgradePopup>();
        Pass(0.5f);
        Screens().ShowUI<UIFacilitiesUpgradePopup>();
        Pass(0.5f);
    }
    static FacilitiesData& Get(int32_t id) { return *UserData::UserFacilities->Get(id); }
    static void SetGold(const BigInt& gold) { UserData::UserInventory->Set(UserData::UserInventory->GoldID(), gold); }
    // What is built, and in brackets what waits, below the level that the whale needs.
    static std::string Rows(UIFacilitiesUpgradePopup::UpgradeType mode) {
        using Type = UIFacilitiesUpgradePopup::FacilitiesSlotType;
        std::string text;
        for (const auto& [type, id] : UIFacilitiesUpgradePopup::Rows(mode))
            text += (type == Type::NextRequired ? "whale "
                     : type == Type::Locked     ? "("
                                                : "") +
                    std::to_string(id) + (type == Type::Locked ? ") " : " ");
        return text;
    }
};

TEST_F(UIFacilitiesTest, ListsWhatStandsThenWhatIsNextThenWhatWaits) {
    using Mode = UIFacilitiesUpgradePopup::UpgradeType;
    EXPECT_EQ(Rows(Mode::Facilities), "2 4 whale 2 (5) (3) (7) (8) (10) (11) (12) (13) (15) (16) (18) (19) ");
    EXPECT_EQ(Rows(Mode::Special), "whale 3 (9) (14) (17) (20) ");
    Get(FishingHole).LevelUp(5);
    EXPECT_EQ(Rows(Mode::Facilities).substr(0, 22), "2 4 (3) whale 2 (7) (8");
    UserData::Level = 3;
    UserData::UserFacilities->Add(Robins, 1, 1, 1, Now());
    EXPECT_EQ(Rows(Mode::Special), "9 whale 5 (14) (17) (20) ");
    UserData::Level = 9;
    EXPECT_EQ(Rows(Mode::Special), "9 (14) (17) (20) ");
}

TEST_F(UIFacilitiesTest, AHeldButtonBuysLevelsAsLongAsThereIsGold) {
    SetGold(60 + 72 + 86);
    Reopen();
    Play({"hold Btn_FacilitiesLevelUp 2", "wait 0.5", "expect Btn_FacilitiesLevelUp off",
          "expect FacilitiesLevelText \"Lv.4\"", "tap Btn_NotEnoughGold", "until UINotEnoughItemPopup within 1"});
    EXPECT_EQ(Get(FishingHole).Level, 4);
    EXPECT_EQ(UserData::UserInventory->Gold(), 0);
}

TEST_F(UIFacilitiesTest, AHeldButtonStopsBeforeTheNextGrade) {
    SetGold(1'000'000);
    Get(FishingHole).LevelUp(8);
    Reopen();
    Play({"hold Btn_FacilitiesLevelUp 3", "wait 0.5", "expect Btn_FacilitiesGradeUp"});
    EXPECT_EQ(Get(FishingHole).Level, 10);
    EXPECT_EQ(Get(FishingHole).Grade, 1);
    const BigInt gold = UserData::UserInventory->Gold();
    Play({"tap Btn_FacilitiesGradeUp", "until no UIFacilitiesUpgradePopup within 1"});
    EXPECT_EQ(Get(FishingHole).Grade, 2);
    EXPECT_EQ(UserData::UserInventory->Gold(), gold);
}

TEST_F(UIFacilitiesTest, AWorkerLearnsUntilThereIsNothingLeft) {
    const int32_t hearts = UserData::UserInventory->HeartID();
    UserData::UserInventory->Set(hearts, 5);
    Reopen();
    Play({"expect Btn_WorkerLevelUp off", "tap Btn_NotEnoughHeart", "until UINotEnoughItemPopup within 1", "back",
          "until no UINotEnoughItemPopup within 1"});
    UserData::UserInventory->Set(hearts, 6);
    Reopen();
    Play({"tap Btn_WorkerLevelUp", "until no UIFacilitiesUpgradePopup within 1"});
    EXPECT_EQ(Get(FishingHole).Worker->Level, 2);
    Get(FishingHole).Worker->LevelUp(Get(FishingHole).Worker->GetMaxLevel());
    Reopen();
    Play({"expect Worker/MaxLevel", "expect WorkerLevelText \"Lv.10\""});
}

// A keeper of birds makes nothing, and still gives something for a heart.
TEST_F(UIFacilitiesTest, EveryWorkerSaysWhatTheNextLevelBrings) {
    UserData::UserFacilities->Add(Robins, 1, 1, 1, Now());
    Reopen();
    Play({"expect WorkerAbilityText \"+10\"", "tap Tab_Speical", "wait 0.5",
          "expect WorkerAbilityText \"All hearts → 102%\""});
}

// There is no next one, and only its skills grow.
TEST_F(UIFacilitiesTest, AWhaleOfTheLastLevelIsOnItsWayToNoOther) {
    UserData::Level = 10;
    for (WhaleStatusData& skill : UserData::UserWhaleStatus->GetAll()) skill.Level = 15;
    Reopen();
    Play({"tap Tab_Skill", "wait 0.5", "expect WhaleLevelText \"Whale Lv.10\"", "expect NextLevelText \"Skills 4/8\""});
}

TEST_F(UIFacilitiesTest, ThePriceAndTheGiftsOfANewFacility) {
    Screens().Hide<UIFacilitiesUpgradePopup>();
    const auto open = [](int32_t id) {
        Screens().ShowUI<UICreateFacilities>({.m_facilitiesId = id});
        Pass(0.5f);
    };
    SetGold(500);
    open(Hatchery);
    Play({"tap Create", "until ToastMsg ~ \"fishing hole has to be a little bigger\" within 1",
          "expect UICreateFacilities", "back", "until no UICreateFacilities within 1"});
    Get(FishingHole).LevelUp(5);
    SetGold(499);
    open(Hatchery);
    Play({"expect InitRequiredValueText \"500\"", "expect Create off", "expect Reward count 4", "tap Btn_NotEnough",
          "until UINotEnoughItemPopup within 1", "wait 0.5", "back", "until no UINotEnoughItemPopup within 1",
          "expect UICreateFacilities"});
    SetGold(500);
    Pass(0.1f);
    Play({"expect Create on", "expect no Btn_NotEnough", "back", "until no UICreateFacilities within 1"});
    open(Nursery);
    Play({"expect no Create", "expect no Btn_NotEnough", "expect LockedText \"Opens at whale Lv.2\"", "tap Locked",
          "until UIFacilitiesUpgradePopup within 1", "expect Tab_Skill off", "expect WhaleLevelText \"Whale Lv.1\""});
}
}  // namespace
