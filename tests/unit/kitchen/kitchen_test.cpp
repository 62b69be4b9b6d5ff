/*
 * Follows foodstuff from the pile beside the restaurant through its sale or cooking, with the
 * guides that lead a new player there. The fixture signs in a player who is past the tutorial,
 * gives them a restaurant and loads the main scene. The tests set counts in the inventory, drive
 * the screens with short scripts of taps, waits and expectations, and read the inventory back. A
 * dish takes two steps: the cooking runs its time, and then Confirm replies as the server.
 */
#include "../tutorial/guide_screens.h"
#include "../ui/screen_test.h"
#include "actors/character_manager.h"
#include "bubbles/floating_ui.h"
#include "common/account/guide_field.h"
#include "common/account/new_account.h"
#include "common/tables/whale_rows.h"
#include "common/wire/web_response.h"
#include "data/signed_in.h"
#include "data/words.h"
#include "engine/json.h"
#include "engine/random.h"
#include "kitchen/food_pile.h"
#include "kitchen/food_stuff.h"
#include "kitchen/restaurant.h"
#include "kitchen/ui_whale_food_craft.h"
#include "kitchen/ui_whale_food_stuff_tooltip.h"
#include "kitchen/whale_food_logic.h"
#include "player/facilities_container.h"
#include "player/item_container.h"
#include "player/user_data.h"
#include "player/user_duration.h"
#include "player/user_guides.h"
#include "player/whale_status_contanier.h"
#include "scenes/main_controller.h"
#include "ui/button_event_listener.h"

namespace {
constexpr int32_t Plankton = 301, Seaweed = 302, SeaSalt = 304, Crisps = 410, RestaurantID = 4;
constexpr int32_t CrispsRecipe = 10;  // two of seaweed, one of salt

// An island with a restaurant.
class KitchenTest : public ScreenTest {
protected:
    // The restaurant joins the player's facilities before the scene loads, and its object is
    // fetched from the scene afterwards. m_restaurant belongs to that scene, so a test that loads
    // another must fetch it anew.
    void SetUp() override {
        ScreenTest::SetUp();
        UserData::Init(NewAccountAfterTutorial("ann", Now()));
        UserData::UserFacilities->Add(RestaurantID, 1, 1, 1, Now());
        Scenes::Load("Main");
        Pass(0.2f);
        Screens().FadeOff(0);
        MainController::Instance()->SetSurroundings(true);
        m_restaurant = MainController::Instance()->GetFacilities<Restaurant>();
    }
    static ItemContainer& Inventory() { return *UserData::UserInventory; }
    // Fails the test when a second height is active beside the first, and returns an empty text
    // when none is.
    std::string_view HeightOfPile() const {
        std::string_view shown;
        for (const std::string_view height : {"Low", "Middle", "High"})
            if (m_restaurant->m_foodStuff->Owner()->Find(height)->IsActive()) {
                EXPECT_EQ(shown, "") << "beside " << height;
                shown = height;
            }
        return shown;
    }
    // Plays the server for one waiting request. A reply with nothing but the server's time counts
    // as agreement, so the test needs one call for each request it wants settled.
    void Confirm() {
        const Log::Capture quiet;
        m_http.Answer(WriteJson(WebResponse::Response{.serverTime = Now().ToText()}));
    }
    Restaurant* m_restaurant = nullptr;
};

// A stack holds 99 and a remainder takes one of its own, so 99 make one stack and 100 make two.
// The last case has one stack more than there is room for: Stacks counts it, but Shown stays
// within the room.
TEST_F(KitchenTest, APileGrowsInStacks) {
    const int32_t room = FoodPile::Size();
    const struct {
        int32_t count, stacks;
        std::string_view height;
    } cases[]{{0, 0, "Low"},
              {99, 1, "Low"},
              {100, 2, "Low"},
              {99 * 4, 4, "Middle"},
              {99 * (room - 1), room - 1, "High"},
              {99 * room + 1, room + 1, "High"}};
    for (const auto& [count, stacks, height] : cases) {
        Inventory().Set(Plankton, count);
        EXPECT_EQ(std::ssize(FoodPile::Stacks()), stacks);
        EXPECT_LE(std::ssize(FoodPile::Shown()), room);
        m_restaurant->m_foodStuff->SetEnabled(false);
        m_restaurant->m_foodStuff->SetEnabled(true);  // looks at once
        if (count == 0) m_restaurant->m_foodStuff->Play();
        EXPECT_EQ(HeightOfPile(), height) << count;
    }
}

TEST_F(KitchenTest, ThePileAndItsBubbleStandTogetherOnceThereIsAHouse) {
    const auto expectPile = [this](const char* line) {
        Scenes::Load("Main");
        Play({"wait 0.2", line});
    };
    expectPile("expect Pile/Low");
    // Taken from the scene just loaded; m_restaurant still points into the one SetUp loaded.
    FoodStuff& pile = *MainController::Instance()->GetFacilities<Restaurant>()->m_foodStuff;
    pile.Play();
    // Just x and z are compared, so the bubble may hang at any height as long as it is near on the
    // ground.
    const glm::vec3 way =
        pile.m_floatingUI->GetInChildren<WorldAnchor>()->Target()->Position() - pile.Owner()->Position();
    EXPECT_LT(glm::length(glm::vec2(way.x, way.z)), 2);
    UserData::UserFacilities->Remove({RestaurantID});
    expectPile("expect no Pile/Low");
}

// In a window no two of them are as long.
TEST_F(KitchenTest, EachHalfMinuteBringsADeliveryWhateverTheFrames) {
    constexpr int Deliveries = 6;
    UserData::NickName = "Moby";
    const DateTime& latest = UserData::UserDuration->m_foodStuffGain;
    for (const char* scene : {"Main", "Landscape", "Aquarium"}) {
        Scenes::Load(scene);
        Pass(0.2f);
        if (MainController* main = MainController::Instance()) main->GetFacilities<Restaurant>()->m_foodStuff->Play();
        Random::Seed(1);
        int count = 0;
        double late = 0;
        // Six times 30 seconds and one more make 181, so a sixth delivery fits in and a seventh
        // does not.
        for (const double end = Time::Running() + 30 * Deliveries + 1; Time::Running() < end;) {
            const DateTime before = latest;
            const double next = Random::Unit() / 30;
            // Each frame ends a random part of a thirtieth of a second behind an even beat. Taking
            // off the previous delay keeps the delays from adding up: after 0.01, a delay of 0.03
            // makes a frame of 0.033 + 0.03 - 0.01 = 0.053 seconds.
            World::Frame(1 / 30.0 + next - std::exchange(late, next));
            count += latest != before;
        }
        EXPECT_EQ(count, Deliveries) << scene;
    }
}

// By then it has moved on by a place.
TEST_F(KitchenTest, SellsWhatWasChosenThoughABirdBringsMoreMeanwhile) {
    for (const DSWhale_Foodstuff& each : TableDataManager::TableOf<DSWhale_Foodstuff>().Rows())
        Inventory().Set(each.ItemID, 0);
    Inventory().Set(Plankton, 99);
    Inventory().Set(Seaweed, 30);
    Screens().ShowUI("UIWhaleFoodStuffSell");
    Pass(1);
    Play({"tap UIWhaleFoodStuffSlot#2/ItemSlot", "wait 0.5", "expect UIWhaleFoodStuffSellPopup/CountText \"0/30\""});
    // 102 plankton need a second stack, which moves seaweed from the second slot to the third. The
    // open popup must still mean seaweed: its limit grows from 30 to 33, and selling one leaves
    // 32.
    Inventory().Set(Plankton, 102);
    Inventory().Set(Seaweed, 33);
    Pass(1.5f);
    Play({"expect UIWhaleFoodStuffSellPopup/CountText \"0/33\"", "tap UIWhaleFoodStuffSellPopup/Btn_Plus", "wait 0.5",
          "tap UIWhaleFoodStuffSellPopup/Btn_Ok", "wait 0.5", "tap Btn_Sell", "wait 0.5"});
    EXPECT_EQ(Inventory().GetCount(Plankton), 102);
    EXPECT_EQ(Inventory().GetCount(Seaweed), 32);
}

// Grade 3 is locked at level 2 and open at level 3. The window has to be gone before the next
// round, so that it opens anew at the new level.
TEST_F(KitchenTest, ANewGradeOpensWithTheWhalesLevel) {
    for (const bool isOpen : {false, true}) {
        UserData::Level = isOpen ? 3 : 2;
        Screens().ShowUI("UIWhaleFoodStuff");
        Play({"wait 0.5", "tap Btn_Info", "wait 0.5", isOpen ? "expect no Grade3/Locked" : "expect Grade3/Locked",
              "tap UIWhaleFoodStuff/Btn_Close", "until no UIWhaleFoodStuff within 1"});
    }
}

TEST_F(KitchenTest, TakesNothingBeforeThereIsEnoughOfEverything) {
    Inventory().Set(Seaweed, 50);
    Inventory().Set(SeaSalt, 1);
    // Two servings need four seaweed and two of salt. With one salt the whole order is refused,
    // and no seaweed is taken either.
    EXPECT_FALSE(WhaleFoodLogic::Craft(CrispsRecipe, 2));
    EXPECT_FALSE(WhaleFoodLogic::ExchangeFoodStuff({{Seaweed, 10}, {SeaSalt, 2}}));
    EXPECT_EQ(Inventory().GetCount(Seaweed), 50);
    const BigInt shells = Inventory().ShellFish();
    EXPECT_TRUE(WhaleFoodLogic::ExchangeFoodStuff({{Seaweed, 10}, {SeaSalt, 1}}));
    EXPECT_EQ(Inventory().GetCount(Seaweed), 40);
    EXPECT_GT(Inventory().ShellFish(), shells);
}

TEST_F(KitchenTest, ACookingThatIsBrokenOffCostsNothing) {
    Inventory().Set(Seaweed, 7);
    Inventory().Set(SeaSalt, 20);
    MainController::Instance()->OnFoodCraftFocusIn();
    EXPECT_FALSE(CharacterManager::Instance().IsShow) << "passers-by hide the pot";
    // Seven seaweed are enough for three servings of two, so ten more than the first one is cut to
    // three: x6, and no further plus. There is no close button while the pot cooks, but going back
    // breaks it off. The last wait would let a cooking that secretly went on reach its end.
    Play({"until UIWhaleFoodCraft within 1", "wait 1", "tap UIWhaleFoodSlot/Btn_Action", "until Selected within 1",
          "expect Ingredient1Count \"x2\"", "expect Ingredient1ItemCount \"Yours: 7\"", "expect no Ingredient2",
          "tap Btn_Plus10", "until Ingredient1Count \"x6\" within 1", "expect Btn_Plus1 off", "tap Btn_Craft", "wait 3",
          "expect UIWhaleFoodCraft/Bar", "expect no UIWhaleFoodCraft/Btn_Close", "expect Restaurant/CookingSteam",
          "back", "until no UIWhaleFoodCraft within 1", "expect no Restaurant/CookingSteam", "wait 5"});
    EXPECT_EQ(Inventory().GetCount(Seaweed), 7);
    EXPECT_TRUE(CharacterManager::Instance().IsShow);

    MainController::Instance()->OnFoodCraftFocusIn();
    Play({"until UIWhaleFoodCraft/Btn_Close within 1", "wait 1", "tap UIWhaleFoodSlot/Btn_Action",
          "until Selected within 1", "tap Btn_Max", "tap Btn_Craft", "wait 6.5"});
    // The cooking is over, but the ingredients go only with the reply. Then 7 - 6 leaves one
    // seaweed, and three dishes come in.
    EXPECT_EQ(Inventory().GetCount(Seaweed), 7) << "before the server has agreed";
    Confirm();
    EXPECT_EQ(Inventory().GetCount(Seaweed), 1);
    EXPECT_EQ(Inventory().GetCount(Crisps), 3);
}

TEST_F(KitchenTest, SaysBeforeCookingWhenADishTeachesNothingMore) {
    constexpr int32_t Pearl = 311, Appetite = 1;
    for (const int32_t ingredient : {Plankton, Seaweed, Pearl}) Inventory().Set(ingredient, 5);
    Inventory().Set(SeaSalt, 0);
    WhaleStatusData& skill = *UserData::UserWhaleStatus->Get(Appetite);
    // A fully grown skill adds a text but does not lock the button: the dish can still be cooked.
    for (const bool isFull : {false, true}) {
        skill.Level = isFull ? skill.Data->Max : 1;
        MainController::Instance()->OnFoodCraftFocusIn();
        // The second dish shows no such text in either round, so the notice depends on the dish
        // chosen. The first back leaves the recipe, the next one the window.
        Play({"until UIWhaleFoodCraft within 1", "wait 1", "tap UIWhaleFoodSlot/Btn_Action", "until Selected within 1",
              "expect FoodNameText \"Green Soup\"",
              isFull ? "expect FullText \"This skill is fully grown.\"" : "expect no FullText", "expect Btn_Craft on",
              "tap UIWhaleFoodCraft/Btn_Close", "until no Selected within 1", "tap UIWhaleFoodSlot#2/Btn_Action",
              "until Selected within 1", "expect FoodNameText \"Plankton Pudding\"", "expect no FullText", "back",
              "until no Selected within 1", "wait 0.5", "back", "until no UIWhaleFoodCraft within 1"});
    }
}

TEST_F(KitchenTest, AnOpenRecipeFollowsWhatABirdBrings) {
    constexpr int32_t Pearl = 311;
    for (const int32_t found : {Seaweed, Pearl}) Inventory().Set(found, 5);
    for (const int32_t missing : {Plankton, SeaSalt}) Inventory().Set(missing, 0);
    MainController::Instance()->OnFoodCraftFocusIn();
    Play({"until UIWhaleFoodCraft within 1", "wait 1", "tap UIWhaleFoodSlot/Btn_Action", "until Selected within 1",
          "expect FoodNameText \"Green Soup\"", "expect Btn_Craft off", "expect CraftCountText \"x0\"",
          "expect Ingredient3Count \"x3\"", "expect Ingredient3ItemCount \"Yours: 0\""});
    // Five cover the three that a soup takes once, hence x1. Salt is still at 0, so plankton was
    // all that was lacking.
    Inventory().Set(Plankton, 5);
    Play({"wait 1.1", "expect CraftCountText \"x1\"", "expect Btn_Craft on"});
}

// Each button answers when it has bounced, and the other one may have been tapped by then.
TEST_F(KitchenTest, QuickFingersLeaveNoPotWithoutADish) {
    Inventory().Set(Seaweed, 7);
    Inventory().Set(SeaSalt, 20);
    MainController::Instance()->OnFoodCraftFocusIn();
    // Closing comes first with Btn_Plus10 right behind it, and the recipe must still give way to
    // the list of dishes.
    Play({"until UIWhaleFoodCraft within 1", "wait 1", "tap UIWhaleFoodSlot/Btn_Action", "until Selected within 1",
          "tap UIWhaleFoodCraft/Btn_Close", "tap Btn_Plus10", "until UIWhaleFoodSlot within 1"});
    // The other way round, cooking holds against the close that follows at once. The amount was
    // not raised, so one dish results.
    Play({"wait 1", "tap UIWhaleFoodSlot/Btn_Action", "until Selected within 1", "tap Btn_Craft",
          "tap UIWhaleFoodCraft/Btn_Close", "wait 6.5"});
    Confirm();
    EXPECT_EQ(Inventory().GetCount(Crisps), 1);
}

TEST_F(KitchenTest, ThreeQuickTapsCookOnce) {
    Inventory().Set(Seaweed, 7);
    Inventory().Set(SeaSalt, 20);
    MainController::Instance()->OnFoodCraftFocusIn();
    Play({"until UIWhaleFoodCraft within 1", "wait 1", "tap UIWhaleFoodSlot/Btn_Action", "until Selected within 1",
          "wait 0.5"});
    // Clicks the listener directly, three times within 0.15 seconds, then passes enough time for
    // the cooking to end.
    auto& cook = Screens().GetUI<UIWhaleFoodCraft>()->GetButton("Btn_Craft")->Need<ButtonEventListener>();
    for (int tap = 0; tap < 3; ++tap) {
        cook.OnPointerClick({});
        Pass(0.05f);
    }
    Pass(6.3f);
    EXPECT_EQ(
        std::ranges::count_if(m_http.requests, [](const HttpRequest& each) { return each.url.ends_with("FoodCraft"); }),
        1);
}

TEST_F(KitchenTest, NobodyIsKeptWhereNothingCanBeCooked) {
    // The foodstuff guide counts as done and the one for cooking is still to come, so the kitchen
    // would start it if a dish could be made.
    UserData::CompletedGuideField = static_cast<int32_t>(GuideField::FoodStuff);
    for (const int32_t found : {Seaweed, SeaSalt, Plankton}) Inventory().Set(found, 0);
    MainController::Instance()->OnFoodCraftFocusIn();
    Play({"until UIWhaleFoodCraft within 1", "wait 1", "expect no UIHighlight", "tap UIWhaleFoodCraft/Btn_Close",
          "until no UIWhaleFoodCraft within 1"});
    EXPECT_FALSE(UserData::HasCompletedGuide(GuideField::FoodCraft)) << "it comes once there is something";

    // Nor after a first delivery that is too small.
    UserData::CompletedGuideField = 0;
    // One seaweed is short of the two that crisps take. The first guide still leads from the pile
    // to the kitchen, but no highlight may hold the player there.
    Inventory().Set(Seaweed, 1);
    m_restaurant->m_foodStuff->Play();
    Play({"until UIHighlight within 2"});
    GuideScreens::Read();
    Play({"until UIWhaleFoodStuff within 2", "wait 2", "tap UIWhaleFoodStuff/Tutorial",
          "until UIWhaleFoodStuffTooltip within 1", "wait 2", "tap UIWhaleFoodStuffTooltip/Btn_Ok",
          "until UIWhaleFoodCraft within 1", "wait 1", "expect no UIHighlight"});
}

TEST_F(KitchenTest, WhoBreaksTheFirstDishOffIsLedToItAgain) {
    UserData::CompletedGuideField = static_cast<int32_t>(GuideField::FoodStuff);
    Inventory().Set(Seaweed, 7);
    Inventory().Set(SeaSalt, 20);
    // Going back while the first dish cooks must neither complete the guide nor leave it playing.
    // The second visit takes the same steps, which work only if the guide begins again.
    for (int visit = 0; visit < 2; ++visit) {
        MainController::Instance()->OnFoodCraftFocusIn();
        Play({"until UIHighlight within 1", "wait 2", "tap UIWhaleFoodCraft/Tutorial", "until Selected within 1",
              "wait 2", "tap UIWhaleFoodCraft/Btn_Craft", "until no UIHighlight within 1", "wait 2", "back",
              "until no UIWhaleFoodCraft within 1", "wait 0.5", "expect no UITutorialGuidePopup"});
        EXPECT_FALSE(UserData::PlayingGuide);
    }
}

TEST_F(KitchenTest, TheGuideFindsTheDishesOfAFoodstuffInTheirPlace) {
    UIWhaleFoodStuffTooltip::Open(Plankton, false);
    Play({"wait 1", "expect D1"});
    auto* card = Screens().GetUI<UIWhaleFoodStuffTooltip>();
    // Held across SetTutorial: the position is read again from this same object, while place keeps
    // a copy of where it stood.
    const SceneObject& dish = card->Owner()->Need("D1");
    const glm::vec3 place = dish.Position();
    card->SetTutorial();
    Play({"wait 1", "expect D1"});
    EXPECT_LT(glm::distance(dish.Position(), place), 1) << "no second box for them, or one stays empty";
}

// Follows both guides in one go, from the delivery through the foodstuff window and its tooltip to
// the kitchen, the reward and the guide's pages. The kitchen's close button is missing while the
// guide leads and is back at the end.
TEST_F(KitchenTest, TheFirstDeliveryLeadsToTheFirstDish) {
    UserData::CompletedGuideField = 0;
    Inventory().Set(Seaweed, 7);
    Inventory().Set(SeaSalt, 20);
    m_restaurant->m_foodStuff->Play();
    Play({"until UIHighlight within 2", "expect UITutorialDialogue"});
    EXPECT_EQ(GuideScreens::Read(), Text(Words::FoundFood));
    Play({"until UIWhaleFoodStuff within 2", "wait 2", "tap UIWhaleFoodStuff/Tutorial",
          "until UIWhaleFoodStuffTooltip within 1", "wait 2", "tap UIWhaleFoodStuffTooltip/Btn_Ok",
          "until UIWhaleFoodCraft within 1", "wait 2"});
    EXPECT_TRUE(UserData::HasCompletedGuide(GuideField::FoodStuff));
    Play({"expect no UIWhaleFoodCraft/Btn_Close", "tap UIWhaleFoodCraft/Tutorial", "until Selected within 1", "wait 2",
          "tap UIWhaleFoodCraft/Btn_Craft", "until no UIHighlight within 1", "wait 6.5"});
    // Two requests wait by now and the oldest is answered first, so the cooking gets its reply
    // from the second call.
    Confirm();  // the first guide
    Confirm();
    Play({"until UIRewardItemPopup within 2", "wait 2", "tap UIRewardItemPopup/Btn_Ok",
          "until no UIRewardItemPopup within 2", "wait 0.5"});
    EXPECT_EQ(GuideScreens::CloseThePages(), "Tutorial_Guide13");
    EXPECT_TRUE(UserData::HasCompletedGuide(GuideField::FoodCraft));
    EXPECT_FALSE(UserData::PlayingGuide);
    Play({"expect UIWhaleFoodCraft/Btn_Close"});
}
}  // namespace
