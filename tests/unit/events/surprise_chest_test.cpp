/*
 * Tests the screens around the surprise chest: how they lead to one another, whether taps meet
 * what the 3D stage shows, and what happens with too few keys or after the event's end. SetUp sets
 * the clock, enters the island and puts in an event with one day left; the tests then open screens
 * by name and play scripted lines against them. Most checks depend on the half second that Open
 * lets pass, in which a screen settles.
 */
#include "../ui/screen_test.h"
#include "common/tables/item_rows.h"
#include "engine/picture/camera.h"
#include "engine/picture/device.h"
#include "engine/picture/mesh_renderer.h"
#include "events/ui_surprise_randombox_reward_get.h"
#include "player/game_event.h"
#include "player/item_container.h"

namespace {
constexpr int32_t Event = 4, Chest = 205001, Key = 33, Crumbs = 41, Hat = 2012017;

class SurpriseChestTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        ServerSyncTime::Instance().Set(DateTime::FromDate(2026, 5, 1).AddMinutes(600));
        EnterIsland();
        // Set together with the event list, so that the list counts as fresh and the one given
        // here stays in use.
        GameEvent::LastRefresh = Now();
        GameEvent::Data = {{"4", Event, Now().AddDays(1)}};
        GameEvent::UserEventSurpriseShop = std::make_unique<GameEvent::EventSurpriseShopData>();
    }
    void Open(const char* screen) {
        Screens().ShowUI(screen);
        Pass(0.5f);
    }
};

TEST_F(SurpriseChestTest, ItsPlacesLeadBackToItUnlessTheSceneEnds) {
    for (const char* place : {"UISurpriseShop", "UISurpriseRandomBox"}) {
        SCOPED_TRACE(place);
        Open(place);
        Play({"back", "wait 0.5", "expect UISurprise/Expired \"Until 2 May\"", "back", "wait 0.5",
              "expect no UISurprise"});
        Open(place);
        // Clearing everything closes the place without the way back, so UISurprise must not turn
        // up as it does after "back".
        Screens().ClearAll();
        Pass(0.5f);
        EXPECT_FALSE(Screens().IsShowUI(place));
        EXPECT_FALSE(Screens().IsShowUI("UISurprise"));
    }
}

// On phones, on a tablet and in a wide window.
TEST_F(SurpriseChestTest, IsTappedWhereItIsSeen) {
    for (const glm::ivec2 size : {glm::ivec2(1080, 1920), {1080, 2400}, {1536, 2048}, {1920, 1080}}) {
        SCOPED_TRACE(fmt::format("{} × {}", size.x, size.y));
        // The size is set before the screen opens, and the screen is hidden at the end of each
        // round, so that it is laid out anew for the next size.
        Device::SetSize(size);
        Open("UISurprise");
        SceneObject& screen = *Ref(Screens().GetUI("UISurprise"))->Owner();
        SceneObject* stage = Scenes::Find("ModelStage");
        const auto* eye = stage->GetInChildren<Camera>();
        const glm::vec2 picture = eye->PictureSize(), whole = size;
        // The stage's picture is enlarged until it covers the screen, so the larger ratio counts
        // and the overhang is cut off. A picture of 1000 × 2000 on 1080 × 2400 would give
        // max(1.08, 1.2) = 1.2.
        const float covers = std::max(whole.x / picture.x, whole.y / picture.y);
        for (const char* thing : {"Keys", "Chest"}) {
            const auto* mesh = stage->Need(thing).GetInChildren<MeshRenderer>();
            const glm::vec2 middle(eye->WorldToScreen(mesh->Around().middle));
            // Scaling goes out from the middle. In that example a point 100 to the right of the
            // picture's middle is seen at 540 + 120 = 660.
            const glm::vec2 seen = whole / 2.0f + (middle - picture / 2.0f) * covers;
            EXPECT_TRUE(PlaceOf(screen.Need(thing)).Contains(seen)) << thing << " at " << seen.x << ", " << seen.y;
        }
        Screens().Hide("UISurprise");
        Pass(0.5f);
    }
}

TEST_F(SurpriseChestTest, LeavesInSightWhatTheIslandEarns) {
    for (const auto& [name, control] : {std::pair("UISurprise", "Sign"), {"UISurpriseRandomBox", "Btn_Info"}}) {
        Open(name);
        const Area sign = PlaceOf(*Scenes::Find("GoldRate"));
        // Y grows upwards here: the lower edge of the sign has to stay above the upper edge of the
        // control.
        EXPECT_GT(sign.min.y, PlaceOf(Ref(Screens().GetUI(name))->Owner()->Need(control)).max.y) << name;
    }
}

TEST_F(SurpriseChestTest, StaysForWhoeverIsThereAtItsEnd) {
    Open("UISurpriseRandomBox");
    ServerSyncTime::Instance().Set(Now().AddDays(2));
    // Moved along with the clock, so that the event is over but its list still counts as fresh.
    GameEvent::LastRefresh = Now();
    Play({"back", "wait 0.5", "expect UISurprise", "expect UISurprise/Expired \"Its last day is over\"",
          "tap UISurprise/Btn_RandomBox", "wait 0.5", "expect UISurpriseRandomBox"});
}

TEST_F(SurpriseChestTest, TakesItsKeys) {
    const int32_t keys = TableDataManager::GetData<DSProducts>(Chest)->SubstituteItemValue;
    // One key short of the price turns the button off and brings the toast; exactly the price,
    // further down, is enough. The number comes from the product table, so the test holds when the
    // price changes.
    UserData::UserInventory->Set(Key, keys - 1);
    Open("UISurpriseRandomBox");
    Play({fmt::format("expect RequiredText \"Yours: {}\"", keys - 1).c_str(), "expect Btn_Get off",
          "tap UISurpriseRandomBox/Btn_NotEnough", "until ToastMsg within 2"});
    UserData::UserInventory->Set(Key, keys);
    Open("UISurpriseRandomBox");
    Screens().Refresh<class UISurpriseRandomBox>();
    Play({"wait 0.1", "expect Btn_Get on", "expect no UISurpriseRandomBox/Btn_NotEnough"});
}

TEST_F(SurpriseChestTest, ShowsOneThingAloneAndThenAll) {
    UISurpriseRandomboxRewardGet::Open(Chest, {{Hat, "0"}, {Crumbs, "2"}}, {{Hat, "1"}, {Crumbs, "3"}});
    // "back" does not close the show outright: NegativeBtn turns that down and it goes on. The x1
    // is the count of Hat in the second list, where Crumbs would read x3. Closing then leads on to
    // the popup for adornments.
    Play({"wait 1.3", "expect no Directing", "back", "wait 0.5", "tap NegativeBtn", "wait 0.5", "tap 540 1000",
          "tap 540 1000", "wait 0.8", "expect Directing/CountText \"x1\"", "tap UISurpriseRandomboxRewardGet/Btn_Close",
          "wait 1", "expect UIShopAdornmentPurchaseCompletePopup", "expect no UISurpriseRandomboxRewardGet"});
}
}  // namespace
