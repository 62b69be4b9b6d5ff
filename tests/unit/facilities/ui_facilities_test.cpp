/*
 * Drives the facility popups as a player would, through scripted taps, holds and expected texts,
 * and compares the outcome with the player's data. The first test needs no screen: it feeds small
 * tables to the popup's row builder and reads the result as one line of text. The others start
 * with the upgrade popup open, change levels, hearts or gold directly in UserData, reopen the
 * popup so that it shows the change, and then play a script. Two tests hide it first, because they
 * are about the screen that builds a new facility. The tests with language loops look for texts
 * that don't fit.
 */
#include "../economy/economy_test.h"
#include "../ui/screen_test.h"
#include "../ui/text_fit.h"
#include "common/game_util.h"
#include "common/grown_cost.h"
#include "common/wire/web_response.h"
#include "economy/facilities_logic.h"
#include "facilities/ui_create_facilities.h"
#include "facilities/ui_facilities_upgrade_popup.h"
#include "player/facilities_container.h"
#include "player/item_container.h"
#include "player/whale_status_contanier.h"

namespace {
// Keys of the facilities table. Key 9 is the nest that the rows of the first test call Nest_01, so
// it belongs to the Special list.
constexpr int32_t FishingHole = 2, Hatchery = 3, Nursery = 5, Robins = 9;

// Somebody who has just been through the tutorial, with a fishing hole and a restaurant.
class UIFacilitiesTest : public ScreenTest {
protected:
    // The popup is already open when a test body begins, and half a second has passed for it to
    // settle. A test about another screen has to hide it first.
    void SetUp() override {
        ScreenTest::SetUp();
        OpenSample("UIFacilitiesUpgradePopup", "");
        Pass(0.5f);
    }
    // Tests change levels, hearts and language behind the popup's back, so it is shown anew to
    // take them in. The pause between hiding and showing keeps the two from falling into the same
    // frame.
    static void Reopen() {
        Screens().Hide<UIFacilitiesUpgradePopup>();
        Pass(0.5f);
        Screens().ShowUI<UIFacilitiesUpgradePopup>();
        Pass(0.5f);
    }
    // The result is dereferenced unchecked, so the facility must have been added before. Each call
    // looks it up again, which matters where a test clears the container and fills it anew.
    static FacilitiesData& Get(int32_t id) { return *UserData::UserFacilities->Get(id); }
    // This replaces the amount and adds nothing to it, so a test knows the exact sum whatever the
    // sample player owned.
    static void SetGold(const BigInt& gold) { UserData::UserInventory->Set(UserData::UserInventory->GoldID(), gold); }
};

// What is built, and in brackets what waits, below the level that the whale needs.
TEST_F(EconomyTest, TheListOfFacilitiesShowsWhatStandsThenWhatIsNextThenWhatWaits) {
    using Mode = UIFacilitiesUpgradePopup::UpgradeType;
    const auto rows = [](Mode mode) {
        using Type = UIFacilitiesUpgradePopup::FacilitiesSlotType;
        std::string text;
        // A NextRequired row carries a whale level where the others carry the key of a facility:
        // "whale 2" means level 2, which is Nursery's UnlockLevel, and not the fishing hole.
        // Locked rows stand in brackets, and every entry ends with a space, hence the one at the
        // end of each expected text.
        for (const auto& [type, id] : UIFacilitiesUpgradePopup::Rows(mode))
            text += (type == Type::NextRequired ? "whale "
                     : type == Type::Locked     ? "("
                                                : "") +
                    std::to_string(id) + (type == Type::Locked ? ") " : " ");
        return text;
    };
    // Altar's line stands before Store's, yet 6 is expected before 7, so the order of these lines
    // alone doesn't decide the order of the list.
    Rows<DSFacilities>("Key,Type,UnlockLevel,NextLevelRequiredItemID,ManufacturingItemID\n"
                       "2,FishingHole,1,2,2\n3,Hatchery,1,2,0\n4,Restaurant,1,2,2\n5,Nursery,2,2,2\n7,Altar,4,2,2\n"
                       "6,Store,3,2,2\n1,Blowhole,1,0,7\n9,Nest_01,3,0,0\n14,Nest_02,5,0,0\n17,Nest_03,7,0,0\n");
    // Value[0] is the key of another facility and Value[1] the level it must have: Hatchery waits
    // for the fishing hole at level 5, and each nest after the first waits for the one before it.
    Rows<DSFacilities_Unlockconditions>("Key,Level,UnlockConditions,Value[0],Value[1]\nHatchery,1,facilities,2,5\n"
                                        "Altar,1,facilities,5,1\nStore,1,facilities,5,1\nNest_01,1,facilities,6,1\n"
                                        "Nest_02,1,facilities,9,1\nNest_03,1,facilities,14,1\n");
    for (const int32_t built : {1, 2, 4}) Facilities().Add(built, 1, 1, 1, Now());
    // Blowhole, key 1, is built as well but gets no row: to stand on the island is not enough to
    // be listed.
    EXPECT_EQ(rows(Mode::Facilities), "2 4 whale 2 (5) (3) (6) (7) ");
    EXPECT_EQ(rows(Mode::Special), "whale 3 (9) (14) (17) ");
    Facilities().Get(FishingHole)->LevelUp(5);
    EXPECT_EQ(rows(Mode::Facilities), "2 4 (3) whale 3 (6) (7) ") << "the first in the table comes first";
    UserData::Level = 3;
    Facilities().Add(Robins, 1, 1, 1, Now());
    // With level 3 the first nest's UnlockLevel is reached, so the line about the whale moves on
    // to 5, which Nest_02 asks for.
    EXPECT_EQ(rows(Mode::Special), "9 whale 5 (14) (17) ");
    UserData::Level = 7;
    // Level 7 is the highest UnlockLevel among the nests. No further whale level is needed, so
    // that line goes, while the two unbuilt nests stay in the list.
    EXPECT_EQ(rows(Mode::Special), "9 (14) (17) ");
}

TEST_F(UIFacilitiesTest, AHeldButtonBuysLevelsAsLongAsThereIsGold) {
    BigInt price;
    // The price depends on the level that is left behind, so levels 1, 2 and 3 pay for reaching 2,
    // 3 and 4. The sum is exactly what three purchases take, which is why level 4 and no gold at
    // all are expected below.
    for (const int32_t level : {1, 2, 3})
        price += GrownCost(Get(FishingHole).Data->NextLevelRequiredBaseValue, FacilityCostGrowth, level);
    SetGold(price);
    Reopen();
    // One press has to buy all three levels. When the gold is gone, the normal button goes off and
    // another takes its place, which leads to the popup about missing items.
    Play({"hold Btn_FacilitiesLevelUp 2", "wait 0.5", "expect Btn_FacilitiesLevelUp off",
          "expect FacilitiesLevelText \"Lv.4\"", "tap Btn_NotEnoughGold", "until UINotEnoughItemPopup within 1"});
    EXPECT_EQ(Get(FishingHole).Level, 4);
    EXPECT_EQ(UserData::UserInventory->Gold(), 0);
}

// Also when it stands where it stood before.
TEST_F(UIFacilitiesTest, WhatBecomesPossibleShowsInTheOpenList) {
    SetGold(1'000'000);
    // Hatchery needs the fishing hole at level 5, so a single tap from level 4 is what makes it
    // possible. The popup isn't reopened after the tap: the open list itself has to replace the
    // locked slot.
    Get(FishingHole).LevelUp(4);
    Reopen();
    Play({"expect UIFacilitiesUpgradeLockedSlot#2/FacilitiesText \"Hatchery\"",
          "expect no UIFacilitiesUpgradeNextUnlockSlot", "tap Btn_FacilitiesLevelUp",
          "until UIFacilitiesUpgradeNextUnlockSlot/FacilitiesText \"Hatchery\" within 1"});
}

TEST_F(UIFacilitiesTest, AHeldButtonStopsBeforeTheNextGrade) {
    SetGold(1'000'000);
    // Two levels below the end of the first grade, with far more gold than needed. Only the change
    // from the level button to the grade button can stop the held press at 10.
    Get(FishingHole).LevelUp(8);
    Reopen();
    Play({"hold Btn_FacilitiesLevelUp 3", "wait 0.5", "expect Btn_FacilitiesGradeUp"});
    EXPECT_EQ(Get(FishingHole).Level, 10);
    EXPECT_EQ(Get(FishingHole).Grade, 1);
    // Taken after the levels are paid and before the grade, to show that the grade itself costs no
    // gold.
    const BigInt gold = UserData::UserInventory->Gold();
    Play({"tap Btn_FacilitiesGradeUp", "until no UIFacilitiesUpgradePopup within 1"});
    EXPECT_EQ(Get(FishingHole).Grade, 2);
    EXPECT_EQ(UserData::UserInventory->Gold(), gold);

    // A later one brings no new part that the island could show.
    Get(FishingHole).LevelUp(60);
    // Sets the grade directly, so that the tap below brings the fifth. This time the popup has to
    // stay open and offer levels again, whereas the second grade closed it.
    Get(FishingHole).GradeUp(4);
    Reopen();
    Play({"tap Btn_FacilitiesGradeUp", "until Prefab-LevelUpText within 1", "wait 1", "expect UIFacilitiesUpgradePopup",
          "expect Btn_FacilitiesLevelUp"});
    EXPECT_EQ(Get(FishingHole).Grade, 5);
}

TEST_F(UIFacilitiesTest, AWorkerLearnsUntilThereIsNothingLeft) {
    const int32_t hearts = UserData::UserInventory->HeartID();
    const BigInt price = Get(FishingHole).Worker->GetNextRequiredValue();
    // One heart too few turns the button off, and the exact price below turns it on: both sides of
    // the limit are tried.
    UserData::UserInventory->Set(hearts, price - 1);
    Reopen();
    Play({"expect Btn_WorkerLevelUp off", "tap Btn_NotEnoughHeart", "until UINotEnoughItemPopup within 1", "back",
          "until no UINotEnoughItemPopup within 1"});
    UserData::UserInventory->Set(hearts, price);
    Reopen();
    Play({"tap Btn_WorkerLevelUp", "until no UIFacilitiesUpgradePopup within 1"});
    EXPECT_EQ(Get(FishingHole).Worker->Level, 2);
    // Goes straight to the last level without paying. The popup must then show the mark of the
    // highest level, here 10, in place of a price.
    Get(FishingHole).Worker->LevelUp(Get(FishingHole).Worker->GetMaxLevel());
    Reopen();
    Play({"expect Worker/MaxLevel", "expect WorkerLevelText \"Lv.10\""});
}

// A keeper of birds makes nothing, and still gives something for a heart.
TEST_F(UIFacilitiesTest, EveryWorkerSaysWhatTheNextLevelBrings) {
    UserData::UserFacilities->Add(Robins, 1, 1, 1, Now());
    Reopen();
    // The nest is in the other list, so its worker's text can only be read after the change of
    // tab.
    Play({"expect WorkerAbilityText \"+10\"", "tap Tab_Speical", "wait 0.5",
          "expect WorkerAbilityText \"All hearts 100 → 102%\""});
}

// Beside a name and a level, in the words of each language. One facility at a time, since the list shows only a few.
TEST_F(UIFacilitiesTest, EveryWorkerHasRoomForThat) {
    using Mode = UIFacilitiesUpgradePopup::UpgradeType;
    auto* list = Screens().GetUI<UIFacilitiesUpgradePopup>();
    // Starts at 1, so the language with the value 0 is left out, and Count itself is no language.
    for (int language = 1; language < static_cast<int>(Language::Count); ++language) {
        Localization::SetLanguageType(Language{language});
        for (const DSFacilities& facility : TableDataManager::TableOf<DSFacilities>()) {
            UserData::UserFacilities->Clear();
            UserData::UserFacilities->Add(facility.Key(), 1, 1, 1, Now());
            FacilitiesWorkerData* worker = Get(facility.Key()).Worker.get();
            // Facilities without a worker are skipped by the null check. The last level is left
            // out because no next one can be announced: a worker with ten levels is measured at 1
            // to 9.
            for (int level = 1; worker && level < worker->GetMaxLevel(); ++level) {
                worker->LevelUp(level);
                // Comes after the level has changed, so that the list is filled with the text to
                // be measured. A nest would not appear in the ordinary list.
                list->SetMode(facility.Type.starts_with("Nest") ? Mode::Special : Mode::Facilities);
                World::Frame(0.001);  // screens fade for a player who does nothing for long
                EXPECT_THAT(TextFit::Faults(), testing::IsEmpty())
                    << facility.Type << ' ' << level << ' ' << Localization::KITLanguageType();
            }
        }
    }
}

// What fills its bar, and what each skill brings, while it has long known many.
TEST_F(UIFacilitiesTest, TheWhaleHasRoomForWhatItLearns) {
    UserData::Level = 30;
    // Puts each skill at the lowest level that belongs to a whale of level 30, so the bar and the
    // texts about the next level are all in use.
    for (const DSWhale_Level_Setting& limit : RowsOf<DSWhale_Level_Setting>(UserData::Level))
        UserData::UserWhaleStatus->Get(limit.whaleStatusID)->Level = limit.MinLevel;
    for (int language = 1; language < static_cast<int>(Language::Count); ++language) {
        Localization::SetLanguageType(Language{language});
        Reopen();
        Play({"tap Tab_Skill", "wait 0.5", "expect NextLevelText ~ \"31\""});
        EXPECT_THAT(TextFit::Faults(), testing::IsEmpty()) << Localization::KITLanguageType();
    }
}

// There is no next one, and only its skills grow.
TEST_F(UIFacilitiesTest, AWhaleOfTheLastLevelIsOnItsWayToNoOther) {
    // Takes the number of rows for the last level, which holds as long as the table has one row
    // for each level, counted from 1.
    UserData::Level = static_cast<int32_t>(TableDataManager::TableOf<DSWhale_Level>().size());
    int32_t learned = 0, all = 0;
    for (const DSWhale_Level_Setting& limit : RowsOf<DSWhale_Level_Setting>(UserData::Level)) {
        // One skill is finished and the rest have just begun. With ranges of 2 and 3, learned
        // stays at 2 while all reaches 5, which gives "Skills 2/5". If the first range were 0, all
        // would still be 0 and the next skill would count as first too, and the sums would still
        // agree.
        const bool isFirst = all == 0;
        UserData::UserWhaleStatus->Get(limit.whaleStatusID)->Level = isFirst ? limit.MaxLevel : limit.MinLevel;
        all += limit.MaxLevel - limit.MinLevel;
        if (isFirst) learned = all;
    }
    Reopen();
    Play({"tap Tab_Skill", "wait 0.5", fmt::format("expect WhaleLevelText \"Whale Lv.{}\"", UserData::Level).c_str(),
          fmt::format("expect NextLevelText \"Skills {}/{}\"", learned, all).c_str()});

    // With nothing left to learn, the bar has to give way to the note about the highest level. The
    // tabs and the close button must still work then.
    for (const DSWhale_Level_Setting& limit : RowsOf<DSWhale_Level_Setting>(UserData::Level))
        UserData::UserWhaleStatus->Get(limit.whaleStatusID)->Level = limit.MaxLevel;
    Reopen();
    Play({"tap Tab_Skill", "wait 0.5", "expect MaxLevelInfo", "expect no Progress", "tap Tab_Upgrade",
          "tap UIFacilitiesUpgradePopup/Btn_Close", "until no UIFacilitiesUpgradePopup within 1"});
}

TEST_F(UIFacilitiesTest, ThePriceAndTheGiftsOfANewFacility) {
    Screens().Hide<UIFacilitiesUpgradePopup>();
    const auto open = [](int32_t id) {
        Screens().ShowUI<UICreateFacilities>({.m_facilitiesId = id});
        Pass(0.5f);
    };
    const BigInt price = BigInt::FromText(TableDataManager::GetData<DSFacilities>(Hatchery)->InitRequiredValue);
    SetGold(price);
    open(Hatchery);
    // The gold suffices, but the fishing hole is below level 5. The tap must explain this in a
    // toast and leave the screen open.
    Play({"tap Create", "until ToastMsg ~ \"fishing hole has to be a little bigger\" within 1",
          "expect UICreateFacilities", "back", "until no UICreateFacilities within 1"});
    Get(FishingHole).LevelUp(5);
    SetGold(price - 1);
    open(Hatchery);
    Play({("expect InitRequiredValueText \"" + GameUtil::BigInteger::GetUnit(price) + "\"").c_str(),
          "expect Create off", "expect Reward count 4", "tap Btn_NotEnough", "until UINotEnoughItemPopup within 1",
          "wait 0.5", "back", "until no UINotEnoughItemPopup within 1", "expect UICreateFacilities"});
    // The screen stays open while the missing coin arrives, so the buttons have to follow the gold
    // without being reopened.
    SetGold(price);
    Pass(0.1f);
    Play({"expect Create on", "expect no Btn_NotEnough", "back", "until no UICreateFacilities within 1"});
    open(Nursery);
    // Nursery waits for the whale and not for gold, so neither button about the price may show.
    // The locked button leads to the upgrade popup, at the whale's part.
    Play({"expect no Create", "expect no Btn_NotEnough", "expect LockedText \"Opens at whale Lv.2\"", "tap Locked",
          "until UIFacilitiesUpgradePopup within 1", "expect Tab_Skill off", "expect WhaleLevelText \"Whale Lv.1\""});
}

TEST_F(UIFacilitiesTest, AHouseThatIsBuiltLeavesOpenWhatTellsOfAnother) {
    Screens().Hide<UIFacilitiesUpgradePopup>();
    Get(FishingHole).LevelUp(5);
    SetGold(BigInt::FromText(TableDataManager::GetData<DSFacilities>(Hatchery)->InitRequiredValue));
    for (const int32_t open : {Hatchery, Nursery}) {
        Screens().ShowUI<UICreateFacilities>({.m_facilitiesId = open});
        Play({"wait 0.5"});
        if (open == Hatchery) Play({"tap Create", "wait 0.5", "back", "until no UICreateFacilities within 1"});
    }
    // The reply to the Hatchery request comes only now, when its own screen is closed and the one
    // for Nursery is open. Answering inside the loop would miss the case: a late success must not
    // close a screen that tells of another facility.
    m_http.Answer(WriteJson(WebResponse::Response{.serverTime = Now().ToText()}));
    Play({"wait 1", "expect UICreateFacilities"});
}
}  // namespace
