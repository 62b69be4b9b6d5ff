/*
 * Plays the furnishing screens in the loaded scene, from the list of cells through the editor or
 * the pet preview to the bowl's record. A test says with Own what the player has, opens a screen
 * with Enter, taps, and compares cells, screens and the record from Bowl(). Enter loads the scene
 * anew, so it also serves for coming back. Where a test changes things behind an open screen, it
 * refreshes that screen itself.
 */
#include "../ui/screen_test.h"

#include "aquarium/aquarium_controller.h"
#include "aquarium/aquarium_prop_agent.h"
#include "aquarium/ui_aquarium_decorating.h"
#include "aquarium/ui_aquarium_resources_popup.h"
#include "aquarium/ui_aquarium_selectable_slot.h"
#include "common/account/new_account.h"
#include "common/game_util.h"
#include "common/tables/item_rows.h"
#include "engine/interface/slider.h"
#include "player/item_container.h"
#include "player/user_data.h"
#include "whale/prop_editor.h"

namespace {
constexpr int32_t RoundBowl = 5011001, Goldie = 5021001, Puffer = 5021002, Octopus = 5021007, Coral = 5031001,
                  Castle = 5031003;

// Somebody who owns nothing for the aquarium but what a test gives them, in front of the bowl.
class FurnishingTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        auto account = NewAccountAfterTutorial("ann", Now());
        // Takes out the items whose type starts with "aquarium_", in capitals or not; an item
        // without a row stays. This comes before Init, which hands the account to UserData.
        std::erase_if(account.userInventory, [](const ServerParameter::Item& item) {
            const auto* row = RowOf<DSItem>(item.itemID);
            return row && GameUtil::ToLower(row->Type).starts_with("aquarium_");
        });
        UserData::Init(account);
    }
    // Sets the total, including what is already in the bowl: of two corals with one placed, the
    // cell shows 1/2.
    static void Own(int32_t item, int count) { UserData::UserInventory->Set(item, count); }
    static void Enter(const char* screen) {
        Scenes::Load("Aquarium");
        Pass(0.5f);
        // The fade and the aquarium's own screen go first, so that neither is in the way of the
        // taps.
        Screens().FadeOff(0);
        Screens().Hide("UIAquarium");
        Screens().ShowUI(screen);
        Pass(0.5f);
    }
    void Tap(const std::string& button) {
        const PlayResult result = m_hand.Do("tap " + button);
        // A tap that fails is reported with what was found instead, and the test goes on.
        EXPECT_TRUE(result.held) << button << ": " << result.found;
        Pass(0.5f);
    }
    static AquariumData& Bowl() { return *UserData::UserAquarium->Get(RoundBowl); }

    // What the cells show: names and counts, with a "-" before what the player doesn't have.
    static std::string Cells() {
        // Cells that are switched off are left out. Two free corals and a castle that isn't owned
        // read "Coral 2/2, -Little Castle"; without a count there is only the name.
        std::string all;
        for (const auto* cell : Scenes::FindAll<UIAquariumSelectableSlot>()) {
            if (!cell->Owner()->IsActive()) continue;
            if (!all.empty()) all += ", ";
            if (cell->GetImage("Locked")->Owner()->IsActive()) all += '-';
            all += Interface::TextOf(cell->Owner()->Find("NameText"));
            if (const auto count = Interface::TextOf(cell->Owner()->Find("CountText")); !count.empty())
                all += " " + count;
        }
        return all;
    }
};
constexpr const char *FirstCell = "UIAquariumSelectableSlot#1/Btn_Action",
                     *SecondCell = "UIAquariumSelectableSlot#2/Btn_Action";

TEST_F(FurnishingTest, ListsWhatTheBowlHasLeft) {
    constexpr int32_t BigTank = 5011002;
    Own(Coral, 2);
    Own(Castle, 0);
    Enter("UIAquariumDecorating");
    EXPECT_EQ(Cells(), "Coral 2/2, -Little Castle");
    Tap(SecondCell);
    Play({"expect no PropEditorMenuUI"});
    EXPECT_EQ(Bowl().GetActiveDecoCount(), 0) << "nobody places what they don't have";

    // After the first round one coral is free and its cell is still the first, so the second round
    // can tap it too. Then none is left and the cell is gone.
    for (int i = 0; i < 2; ++i) {
        Tap(FirstCell);
        Play({"expect PropEditorMenuUI", "expect no Btn_Back"});
        Tap("Btn_Confirm");
    }
    EXPECT_EQ(Cells(), "-Little Castle");
    Play({"expect DecoCount \"2/3\"", "expect AquaPetCount \"0/3\""});

    // What is free is counted for each bowl: the two corals in the round one can be placed again
    // in the tank.
    UserData::UserAquarium->Add(AquariumData::Create(BigTank, 1));
    AquariumController::Instance()->SetBowl(BigTank);
    Screens().GetUI("UIAquariumDecorating")->OnRefresh();
    Pass(0.1f);
    EXPECT_EQ(Cells(), "Coral 2/2, -Little Castle") << "in the other bowl";
}

TEST_F(FurnishingTest, AnEmptyListTellsWhetherAllIsInTheBowl) {
    Enter("UIAquariumDecorating");
    Play({"expect EmptyText \"Nothing here yet.\""});
    // The screen is already open, so it needs a refresh to notice the new item.
    Own(Coral, 1);
    Screens().Refresh<UIAquariumDecorating>();
    Pass(0.1f);
    Tap(FirstCell);
    Tap("Btn_Confirm");
    Play({"expect EmptyText ~ \"Everything is in the bowl.\""});
}

TEST_F(FurnishingTest, ADeletedThingIsFreeAgain) {
    Own(Coral, 2);
    Enter("UIAquariumDecorating");
    Tap(FirstCell);
    Tap("Btn_Confirm");
    // Kept to show below that Btn_Delete takes away the second coral, the one in the editor, and
    // not the first of its kind.
    const std::string first = Bowl().m_deco.m_datas.First(Coral)->m_guid;
    Tap(FirstCell);
    Tap("Btn_Delete");
    EXPECT_EQ(Cells(), "Coral 1/2");
    ASSERT_EQ(Bowl().GetActiveDecoCount(Coral), 1);
    EXPECT_TRUE(Bowl().m_deco.m_datas.Find(first));
}

// And whoever comes back finds it as they left it.
TEST_F(FurnishingTest, TheBackKeyInTheMiddleOfAnEditKeepsEverything) {
    Own(Coral, 2);
    Enter("UIAquariumDecorating");
    Tap(FirstCell);
    Tap("Btn_Confirm");
    Tap(FirstCell);
    // The middle of the slider stands for 90 degrees, the angle expected below.
    Screens().GetUI<UIAquariumDecorating>()->GetInChildren<Slider>()->SetValue(0.5f);
    Play({"until no UIBasicNotification within 9", "back", "wait 0.5", "expect no UIAquariumDecorating"});
    EXPECT_FALSE(AquariumController::Instance()->m_propAgent->IsEditing());
    Enter("UIAquariumDecorating");
    UserData::UserAquarium->Save();
    // Reads back what Save has stored, so that the checks don't just see the record in memory. The
    // edited coral was placed second, hence back().
    Bowl().m_deco.Load(RoundBowl);
    EXPECT_EQ(Bowl().GetActiveDecoCount(Coral), 2);
    EXPECT_EQ(Bowl().m_deco.m_datas.begin()->second.back()->m_angle.y, 90);
}

// At once, and that it is also an achievement comes after it.
TEST_F(FurnishingTest, WhatTheFirstThingChangesIsToldInTheBowl) {
    for (const bool isPet : {false, true}) {
        SCOPED_TRACE(isPet ? "pet" : "decoration");
        Own(isPet ? Goldie : Coral, 1);
        Enter(isPet ? "UIAquariumAquapet" : "UIAquariumDecorating");
        Tap(FirstCell);
        // A pet needs one more tap than a decoration, and its message waits until the preview
        // popup is closed.
        if (isPet) Tap("Btn_Add");
        Play({"expect no UIBasicNotification"});
        Tap(isPet ? "UIAquariumPetPreviewPopup/Btn_Close" : "Btn_Confirm");
        Play({"until UIDimmedNotification within 1", "until no UIDimmedNotification within 4",
              "until ToastMsg \"Achievement reached!\" within 1", "until no UIBasicNotification within 4"});
    }
}

// Whoever goes on doesn't take the message along.
TEST_F(FurnishingTest, WhatTheBowlChangesDimsNothingElse) {
    Own(Coral, 1);
    Enter("UIAquariumDecorating");
    Tap(FirstCell);
    Tap("Btn_Confirm");
    Play({"expect UIDimmedNotification", "tap UIAquariumDecorating/Btn_Back", "expect UIDimmedNotification", "wait 1",
          "expect UIAquarium", "expect no UIDimmedNotification"});
}

TEST_F(FurnishingTest, WhoeverEmptiesTheBowlEndsAnEdit) {
    Own(Coral, 1);
    Enter("UIAquariumDecorating");
    Tap(FirstCell);
    // The record and the models in the scene are emptied separately, while the coral is still in
    // the editor.
    Bowl().m_deco.m_datas.clear();
    AquariumController::Instance()->m_propAgent->Clear();
    Screens().Refresh<UIAquariumDecorating>();
    Play({"wait 0.2", "expect no PropEditorMenuUI", "expect Btn_Back"});
    EXPECT_EQ(Cells(), "Coral 1/1");
}

// Once the message has been read, and if that costs nothing.
TEST_F(FurnishingTest, AFullBowlLeadsToItsEnlargement) {
    for (const char* screen : {"UIAquariumDecorating", "UIAquariumAquapet"})
        for (const int level : {1, 2}) {
            SCOPED_TRACE(fmt::format("{} at level {}", screen, level));
            Own(Coral, 20);
            Own(Goldie, 20);
            Bowl().Level = level;
            // Fills the bowl with both kinds up to the limit of its level. Twenty of each are more
            // than fit in at these levels, so the player still has free ones.
            Bowl().m_pet.m_datas.Set(Goldie, Bowl().GetPetSlotSize());
            while (Bowl().GetActiveDecoCount() < Bowl().GetDecoSlotSize())
                Bowl().m_deco.m_datas.Add(Coral, std::make_shared<PropBase>());
            Own(Puffer, 1);
            Enter(screen);
            Tap(screen == std::string("UIAquariumAquapet") ? SecondCell : FirstCell);
            if (Screens().IsShowUI("UIAquariumPetPreviewPopup")) Tap("Btn_Add");
            // The next size is free only from level 1, so only there does Touch appear once the
            // six seconds are over.
            Play({"expect no PropEditorMenuUI", "expect no UIAquariumPetPreviewPopup", "expect no Touch", "wait 6",
                  level == 1 ? "expect Touch" : "expect no Touch"});
        }
}

TEST_F(FurnishingTest, NewPetsAppearOneAfterAnother) {
    Own(Goldie, 3);
    Enter("UIAquariumAquapet");
    Tap(FirstCell);
    Play({"expect Btn_Delete off", "expect UIAquariumPetPreviewPopup/CountText \"3\""});
    // Three added, one deleted and one added again make three, and none of them is visible while
    // the popup is open.
    for (int i = 0; i < 3; ++i) Tap("Btn_Add");
    Play({"expect Btn_Add off", "expect UIAquariumPetPreviewPopup/CountText \"0\""});
    Tap("UIAquariumPetPreviewPopup/Btn_Delete");
    Tap("Btn_Add");
    // Counts the pets that are switched on. The result of Find is used unchecked, so Goldie has to
    // be among the active pets by then.
    const auto swimming = [] {
        const auto* pets = AquariumController::Instance()->m_propAgent->m_activePets.Find(Goldie);
        return std::ranges::count_if(*pets, [](const Ref<SceneObject>& pet) { return pet && pet->IsActive(); });
    };
    EXPECT_EQ(swimming(), 0);
    Play({"tap UIAquariumPetPreviewPopup/Btn_Close", "until no UIAquariumPetPreviewPopup within 1"});
    std::string seen;
    // Four looks, a quarter of a second apart: one more pet each time, with "!" while the screen
    // is locked. The lock ends when the third has appeared.
    for (int i = 0; i < 4; ++i, Pass(0.25f))
        seen += std::to_string(swimming()) + (Screens().IsScreenLock() ? "! " : " ");
    EXPECT_EQ(seen, "0! 1! 2! 3 ");
    EXPECT_EQ(Bowl().GetActivePetCount(Goldie), 3);
    EXPECT_EQ(Cells(), "Goldie 0/3");
    Play({"wait 1", "until no UIDimmedNotification within 9", "wait 0.5"});
    Tap(FirstCell);
    Play({"expect no UIAquariumPetPreviewPopup"});
}

// Five to a row. There, pets can be looked at and taken out; decorations can't be placed.
TEST_F(FurnishingTest, TheShelfShowsWhatThereIsAndWhatIsMissing) {
    Own(Octopus, 1);
    Own(Coral, 1);
    Enter("UIAquariumDecorating");
    Tap("Btn_More");
    const auto headings = [] {
        std::string all;
        // A row with Words is a heading. "#=#==" is one heading over a single row of what there
        // is, and another over two rows of what is missing.
        for (const SceneObject* row :
             Screens().GetUI("UIAquariumResourcesPopup")->GetInChildren<RecyclingList>()->ShownItems())
            all += row->FindChild("Words") ? "#" : "=";
        return all;
    };
    EXPECT_EQ(headings(), "#=#==");
    // The first tap is on something the player has, the second on something missing; neither may
    // place anything.
    Tap("UIAquariumResourcesSlot#1/A/Btn_Action");
    Tap("UIAquariumResourcesSlot#2/A/Btn_Action");
    EXPECT_EQ(Bowl().GetActiveDecoCount(), 0);
    Play({"expect AquariumDecoBar", "expect no AquariumPetBar", "tap UIAquariumResourcesPopup/Btn_Close", "wait 0.2",
          "expect no UIAquariumResourcesPopup", "back", "wait 0.5"});

    Enter("UIAquariumAquapet");
    Tap("Btn_More");
    // This pet is missing: it can be looked at, but with a count of 0 neither button is on.
    Tap("UIAquariumResourcesSlot#2/A/Btn_Action");
    Play({"expect TitleText \"Goldie\"", "expect Btn_Add off", "expect Btn_Delete off",
          "expect UIAquariumPetPreviewPopup/CountText \"0\""});
}
}  // namespace
