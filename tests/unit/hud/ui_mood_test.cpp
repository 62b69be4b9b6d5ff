/*
 * Checks the picker of moods: which one it begins with, what it says about price or origin, and
 * when a mood becomes the chosen one. What is owned lies in UserInventory and the choice in
 * UserData::SelectedMoodID, so tests set these, turn the pages and compare.
 */
#include "../prices.h"
#include "../ui/screen_test.h"
#include "hud/ui_mood.h"
#include "player/item_container.h"
#include "player/user_mood.h"

namespace {
constexpr int32_t ClearDay = 3311001, Sunset = 3311002, StarryNight = 3311003, CherryWind = 3311004, Moonstone = 3;

class UIMoodTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        OpenSample("UIHeader", "");
        Set(Moonstone, 80);
    }
    static void Set(int32_t item, const BigInt& count) { UserData::UserInventory->Set(item, count); }
    UIMood* Open() {
        Play({"open UIMood", "wait 0.5"});
        return Screens().GetUI<UIMood>();
    }
    static void Turn(UIMood* picker, int index) {
        picker->MoveToIndex(index);
        Pass(1);
    }
};

// The chosen mood comes first and the others follow in their order, so Clear Day is at index 1 and
// Starry Night at 3. Leaving on Starry Night, which isn't owned, keeps Clear Day, the last owned
// one passed.
TEST_F(UIMoodTest, BeginsWithTheChosenOneAndKeepsTheLastThatIsOwned) {
    Set(CherryWind, 1);
    UserData::SelectedMoodID = CherryWind;
    UIMood* picker = Open();
    Play({"expect NameText \"Cherry Wind\"", "expect no Noti"});
    Turn(picker, 1);
    Play({"expect NameText \"Clear Day\"", "expect no Saleprice"});
    Turn(picker, 3);
    Play({"expect NameText \"Starry Night\"", "expect Noti", "back", "until no UIMood"});
    EXPECT_EQ(UserData::SelectedMoodID, ClearDay);
}

TEST_F(UIMoodTest, SellsWhatIsntOwnedToWhoCanPay) {
    const int32_t price = PriceOf(StarryNight);
    struct Case {
        int32_t stones;
        bool isOwned;
        const char* button;
    };
    // One stone short, exactly enough, and plenty for something owned already: only the middle
    // case may be bought.
    for (const auto& [stones, isOwned, button] : {Case{price - 1, false, "expect Btn_Saleprice off"},
                                                  {price, false, "expect Btn_Saleprice on"},
                                                  {10 * price, true, "expect Btn_Saleprice off"}}) {
        Set(Moonstone, stones);
        Set(StarryNight, isOwned ? 1 : 0);
        Turn(Open(), 2);
        Play({fmt::format("expect RequiredText \"{}\"", price).c_str(), button, "back", "until no UIMood"});
    }
}

// What no money buys tells where it comes from, until it is there.
TEST_F(UIMoodTest, SaysWhatAWishBrings) {
    UIMood* picker = Open();
    Play({"expect no FromWish"});
    Turn(picker, 1);
    Play({"expect NameText \"Sunset\"", "expect FromWish"});
    Turn(picker, 2);
    Play({"expect Saleprice", "expect no FromWish"});
    Set(Sunset, 1);
    Turn(picker, 1);
    Play({"expect no FromWish"});
}

TEST_F(UIMoodTest, ASlowDragComesBackAndAFlickGoesOnByOne) {
    Open();
    // 60 units in 3 seconds are too slow and too short to turn the page; 100 in a tenth of a
    // second turn it by one.
    Play({"drag 540 900 -60 0 3", "wait 1", "expect NameText \"Clear Day\"", "drag 540 900 -100 0 0.1", "wait 1",
          "expect NameText \"Sunset\""});
    // Looking at Sunset doesn't choose it while it isn't owned.
    EXPECT_EQ(UserData::SelectedMoodID, ClearDay);
    Set(Sunset, 1);
    Screens().Refresh<UIMood>();
    Pass(0.5f);
    EXPECT_EQ(UserData::SelectedMoodID, Sunset) << "whoever has bought it has it on";
}
}  // namespace
