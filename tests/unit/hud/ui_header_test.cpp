/*
 * Drives the island's header as a player would and reads back what it shows: badges, the folding
 * menu, the way into the shop, the strip that tracks the next facility, and the messages and
 * guides sharing the screen with it. A test changes shared state in UserData, MailBox, Notices or
 * LocalStore, lets the header catch up through Refresh or passing time, then checks it with Play
 * scripts or measured rectangles. Many waits belong to the check, as buttons act after their
 * bounce and the strip has to unfold.
 */
#include "../ui/screen_test.h"
#include "common/game_util.h"
#include "common/tables/facility_rows.h"
#include "data/words.h"
#include "engine/interface/interface.h"
#include "engine/interface/rect.h"
#include "hud/ui_header.h"
#include "hud/ui_header_folding_menu.h"
#include "net/local_store.h"
#include "net/notices.h"
#include "player/capability_container.h"
#include "player/capability_rebuild.h"
#include "player/character_container.h"
#include "player/facilities_container.h"
#include "player/item_container.h"
#include "player/mail_box.h"
#include "player/quest_container.h"
#include "player/user_data.h"
#include "player/user_guides.h"
#include "player/whale_status_contanier.h"
#include "tutorial/guide.h"
#include "ui/game_notification_manager.h"

namespace {
constexpr int32_t Mood = 3311002, CheaperBuildings = 8;
// MenuSlot is what one button adds to the menu's height, MenuFoot what the unfolded menu has
// besides its slots: four slots make 4 * 108 + 80 = 512.
constexpr float MenuSlot = 108, MenuFoot = 80;

class UIHeaderTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        OpenSample("UIHeader", "");
        m_header = Screens().GetUI<UIHeader>();
        // The letters lie in a static list, so those of an earlier test would still be counted by
        // this header.
        MailBox::Data.clear();
        Refresh();
    }
    static void Refresh() {
        Screens().Refresh<UIHeader>();
        Pass(0.1f);
    }
    float MenuHeight() const { return m_header->m_foldingMenu->Get<Rect>()->Size().y; }

    UIHeader* m_header = nullptr;
};

// A reward waits while the count suffices and m_completed is false; the flag means that it was
// taken. Quest 1 is taken and quest 3 has no progress, so quest 2 alone makes the "1", and setting
// its flag removes the badge.
TEST_F(UIHeaderTest, CountsTheQuestsWhoseRewardWaits) {
    QuestContainer& quests = *UserData::UserQuest;
    quests.Clear();
    for (const auto& [id, count, completed] : {std::tuple(1, 1'000'000, true), {2, 1'000'000, false}, {3, 0, false}})
        quests.Add(QuestData::Create(id, count, completed));
    Refresh();
    Play({"expect CompleteQuestText \"1\""});
    quests.Get(2)->m_completed = true;
    Refresh();
    Play({"expect no Quest_Noti"});
}

// The badge and the shine below Btn_Mood have separate memories: opening UIMood ends both, but
// SetNew brings back the badge alone.
TEST_F(UIHeaderTest, ShinesForANewMoodOnceInAPlayersLife) {
    Play({"expect no Mood_Noti"});
    UserData::UserInventory->Increase(Mood, 1, true);
    Refresh();
    Play({"expect Mood_Noti", "expect Btn_Mood/UIHeader", "tap Btn_Mood", "until UIMood", "expect no Btn_Mood/UIHeader",
          "back", "until no UIMood"});
    Refresh();
    Play({"expect no Mood_Noti"});
    UserData::UserInventory->SetNew(Mood);
    Refresh();
    Play({"expect Mood_Noti", "expect no Btn_Mood/UIHeader"});
}

TEST_F(UIHeaderTest, TheWayIntoTheShopEndsAlsoWhenTheHeaderMakesRoom) {
    LocalStore::Do(std::vector<std::string>{"slow"});
    Play({"wait 0.5", "tap Btn_Shop", "until Progress/Panel within 1"});
    // This switches the header's object off without hiding the screen, while the slow store still
    // keeps the player waiting. The progress panel must go even so, or it would stay over
    // everything.
    m_header->Owner()->SetActive(false);
    Play({"until no Progress/Panel within 10"});
}

TEST_F(UIHeaderTest, TheShopOpensOnceTheStoreIsBack) {
    LocalStore::Do(std::vector<std::string>{"closed"});
    Play({"wait 0.5", "tap Btn_Shop", "wait 1", "expect Btn_Shop off", "expect no UIShop"});
    LocalStore::Do(std::vector<std::string>{"open"});
    // No Refresh comes before this: the header has to notice by itself, within 11 seconds, that
    // the store is open again.
    Play({"until Btn_Shop on within 11", "tap Btn_Shop", "until UIShop within 2"});
}

TEST_F(UIHeaderTest, TheFoldedMenuKeepsASlotForWhatIsNew) {
    const float empty = MenuHeight();
    Notices::IsNew = true;
    Refresh();
    EXPECT_EQ(MenuHeight(), empty + MenuSlot);
    Play({"expect Btn_Notices_Fold", "expect no Btn_Collection_Fold"});

    const int32_t kind = TableDataManager::TableOf<DSCharacter>().begin()->Key();
    UserData::UserCharacter->Add(CharacterData::Create("mo", kind)).m_affection =
        449;  // three levels, and almost a fourth
    Refresh();
    EXPECT_EQ(MenuHeight(), empty + 2 * MenuSlot);
    // With this reward recorded, 449 points offer nothing more and the slot goes; the single point
    // up to 450 completes the fourth level and brings it back.
    UserData::UserRewardedAffection = {1};
    Refresh();
    Play({"expect no Btn_Collection_Fold"});
    UserData::UserCharacter->Get("mo")->m_affection = 450;
    Refresh();
    Play({"expect Btn_Collection_Fold"});

    Play({"tap Btn_Fold", "wait 1", "expect Btn_Community_Unfold", "expect no Btn_Notices_Fold"});
    // Unfolded, the height no longer depends on what is new: four slots and the foot, 512.
    EXPECT_EQ(MenuHeight(), 4 * MenuSlot + MenuFoot);
}

// Nothing is refreshed after the first count, so the letters must drop out by time alone: both
// count at first, the one with 2 seconds goes, then the one with 5, and with it the button.
TEST_F(UIHeaderTest, ALetterThatEndsIsCountedNoMore) {
    for (const int seconds : {2, 5}) {
        const ServerParameter::Mail letter{.id = std::to_string(seconds),
                                           .sent = Now().AddHours(-1).ToText(),
                                           .expire = Now().AddSeconds(seconds).ToText()};
        MailBox::Data.push_back(std::make_shared<MailBox::ServerMail>(letter));
    }
    Refresh();
    Play({"expect MailFoldCountText \"2\"", "until MailFoldCountText \"1\" within 4",
          "until no Btn_Mail_Fold within 4"});
}

TEST_F(UIHeaderTest, TheLowerButtonsMakeRoomForAPanel) {
    const auto height = [this] { return Interface::PlaceOf(*m_header->GetButton("Btn_Shop")->Owner())->y; };
    Pass(0.5f);  // until it has come
    const float usual = height();
    // The second round, with 0, shows that room is measured from the usual height and not added to
    // the room made before.
    for (const float room : {256.0f, 0.0f}) {
        m_header->MakeRoom(room);
        Pass(0.5f);
        EXPECT_NEAR(height(), usual + room, 0.5f);
    }
}

// The action runs after the bounce, so the facility must be settled at the tap; reading the
// strip's current one later could build something the player never chose.
TEST_F(UIHeaderTest, BuildsTheFacilityThatWasTapped) {
    constexpr int32_t Nursery = 5, Store = 6;
    FacilitiesContainer& facilities = *UserData::UserFacilities;
    UserData::Level = 2;
    UserData::UserInventory->Set(UserData::UserInventory->GoldID(), 1'000'000);
    Play({"wait 0.5", "tap OpenTracker", "until CompletedText \"Nursery: build it!\" within 1", "wait 0.5",
          "tap Strip/Completed"});
    // It is built elsewhere, and another one is next, before the button has bounced.
    facilities.Add(Nursery, 1, 1, 1, Now());
    UserData::UserInventory->Set(UserData::UserInventory->GoldID(), 2'000'000);
    Play({"wait 1"});
    EXPECT_FALSE(facilities.Has(Store));
}

// The Nursery stands before the server has answered, but a further build has to wait for that
// answer: the same tap on the Altar does nothing before it and builds after it.
TEST_F(UIHeaderTest, BuildsTheNextFacilityOnceTheServerHasAnswered) {
    constexpr int32_t Nursery = 5, Altar = 7;
    const FacilitiesContainer& facilities = *UserData::UserFacilities;
    UserData::Level = 2;
    UserData::UserInventory->Set(UserData::UserInventory->GoldID(), 1'000'000);
    Play({"wait 0.5", "tap OpenTracker", "until CompletedText \"Nursery: build it!\" within 1", "wait 0.5",
          "tap Strip/Completed", "until CompletedText \"Altar: build it!\" within 2"});
    m_hand.Do("tap Strip/Completed");
    Pass(1);
    EXPECT_TRUE(facilities.Has(Nursery));
    EXPECT_FALSE(facilities.Has(Altar));
    m_http.Answer(R"({"result":0,"serverTime":"2026-05-01T10:00:00Z"})");
    Play({"tap Strip/Completed", "wait 1"});
    EXPECT_TRUE(facilities.Has(Altar));
}

TEST_F(UIHeaderTest, TwoTapsThatUnfoldTheNextFacilityDontBuildIt) {
    const BigInt gold = 1'000'000;
    UserData::Level = 2;
    UserData::UserInventory->Set(UserData::UserInventory->GoldID(), gold);
    Play({"wait 0.5"});
    // Taken while OpenTracker is still there, as it disappears once the strip unfolds. The second
    // tap goes to this same spot, where the strip may lie by then; unchanged gold proves that it
    // built nothing.
    const glm::vec2 place = *Interface::PlaceOf(*m_header->Owner()->Find("OpenTracker"));
    const std::string again = fmt::format("tap {} {}", place.x, place.y);
    Play({"tap OpenTracker", "until Strip/Completed within 1", again.c_str(), "wait 0.6"});
    EXPECT_EQ(UserData::UserInventory->Gold(), gold);
    Play({"tap Strip/Completed", "wait 0.6"});
    EXPECT_LT(UserData::UserInventory->Gold(), gold);
}

TEST_F(UIHeaderTest, TellsHowFarTheNextFacilityIs) {
    constexpr int32_t FishingHole = 2, Hatchery = 3, Restaurant = 4, Nursery = 5;
    const auto gold = [](const BigInt& count) {
        UserData::UserInventory->Set(UserData::UserInventory->GoldID(), count);
        Pass(1.2f);
    };
    const auto price = [](int32_t id) {
        return BigInt::FromText(TableDataManager::GetData<DSFacilities>(id)->InitRequiredValue);
    };
    // Fits only amounts that lie in the middle of the bar, since it expects a fill of 0.5 along
    // with the two numbers.
    const auto says = [this](const BigInt& count, const BigInt& of) {
        const auto unit = &GameUtil::BigInteger::GetUnit;
        Play({fmt::format("expect ProgressText \"{} / {}\"", unit(count), unit(of)).c_str(),
              "expect NeedGoldProgress fill 0.5"});
    };
    Pass(0.5f);
    // At level 1 the whale's level is what is missing, so the strip names that and leaves out the
    // gold.
    Play({"expect no Strip", "tap OpenTracker", "until no OpenTracker within 1",
          "expect Strip/FacilitiesText \"Nursery\"", "expect WhaleLevelTrackingText \"Whale Lv.2\"",
          "expect no NeedGoldTracking"});
    UserData::Level = 2;
    // The bar starts at the price of the facility before, not at zero. If the two prices were 200
    // and 1000, 600 would read "600 / 1000" but fill 0.5, not 0.6.
    const BigInt halfWay = (price(Restaurant) + price(Nursery)) / 2;
    gold(halfWay);
    Play({"expect NeedGoldTracking", "expect no WhaleLevelTracking"});
    says(halfWay, price(Nursery));
    // Less than where the bar starts must give an empty bar, not a negative one.
    gold(100);
    Play({"expect NeedGoldProgress fill 0"});
    gold(price(Nursery));
    Play({"expect CompletedText \"Nursery: build it!\""});

    UserData::UserCapability->Increase(CheaperBuildings, 5);
    gold(price(Nursery) - 1);  // it costs less now
    Play({"expect Strip/Completed"});
    // Drops the discount again, since the amounts below are compared with the full prices of the
    // table.
    UserData::BuildCapability();

    UserData::UserFacilities->Get(FishingHole)->LevelUp(5);
    // A start above the goal would make no sensible bar, so here it counts from zero: half the
    // price fills half.
    gold(price(Hatchery) / 2);  // it costs less than what stands already
    says(price(Hatchery) / 2, price(Hatchery));

    // The header is discarded and made anew to show that the unfolded strip is remembered outside
    // of it. m_header still points to the old one, so it isn't used from here on.
    Screens().Hide<UIHeader>();
    m_header->FinishHiding();
    Screens().Clear<UIHeader>();
    OpenSample("UIHeader", "");
    Pass(0.5f);
    Play({"expect Strip", "tap CloseTracker", "until no Strip within 1", "expect OpenTracker"});
}

TEST_F(UIHeaderTest, AMessageOverTheStripLeavesTheIslandBright) {
    Play({"wait 0.5", "tap OpenTracker", "wait 0.5"});
    const auto text = std::make_shared<BasicNotificationArgument>("Quest done!");
    UIBase* message = Screens().ShowUI("UIBasicNotification", text);
    Play({"wait 0.5", "expect UIBasicNotification/Dimmed"});
    const auto height = [](UIBase& screen, const char* name) {
        return screen.Owner()->Find(name)->Get<Rect>()->Local().Size().y;
    };
    // Local sizes are compared, so what counts is how far the dimming reaches: about as high as
    // the strip, within 40, and not over the whole island.
    EXPECT_NEAR(height(*message, "Dimmed"), height(*m_header, "Strip"), 40);
    OpenSample("UIQuest", "");
    Play({"wait 0.1", "expect no UIBasicNotification/Dimmed"});  // it would lie over the heading
    Screens().Hide("UIQuest");
    Play({"wait 0.5", "expect UIBasicNotification/Dimmed"});
}

TEST_F(UIHeaderTest, AMessageOverASheetHasRoomBesideWhatTheIslandEarns) {
    constexpr float Rim = 6;
    OpenSample("UIQuest", "");
    const auto text =
        std::make_shared<BasicNotificationArgument>("There is no room for another decoration. Enlarge it!");
    SceneObject& message = *Screens().ShowUI("UIBasicNotification", text)->Owner();
    Pass(0.7f);
    const Area bubble = PlaceOf(message.Need("Btn_Skip")), words = PlaceOf(message.Need("ToastMsg"));
    // The smaller of the gaps above and below the words, so a text that runs out on either side
    // fails.
    EXPECT_GE(std::min(bubble.max.y - words.max.y, words.min.y - bubble.min.y), Rim);
    for (int language = 1; language < static_cast<int>(Language::Count); ++language) {
        Localization::SetLanguageType(Language{language});
        SceneObject& rate = m_header->Owner()->Need("GoldRate");
        // A wide amount is set by hand, because the words around it differ in length by language
        // and the widest must still end left of the bubble.
        rate.Need("Text").Need<Label>().SetText(GameUtil::Format(Text(Words::PerSecond), "999.9AA"));
        EXPECT_LT(PlaceOf(rate).max.x, bubble.min.x) << Localization::KITLanguageType();
    }
}

TEST_F(UIHeaderTest, AGuidesWordsAboveCoverAllThatTheIslandEarns) {
    Guide::Say("Look!", Guide::Place::Toast_Top);
    Pass(0.5f);
    const Area card = PlaceOf(Screens().GetUI<UITutorialDialogue>()->Owner()->Need("ToastBg"));
    // The corners are round, so the card has to reach this much further than the rate for its
    // straight part to cover it.
    constexpr float Rounding = 12;
    const float foot = card.max.y;  // above, it hangs upside down
    EXPECT_LT(foot + Rounding, PlaceOf(m_header->Owner()->Need("GoldRate")).min.y);
}

TEST_F(UIHeaderTest, TracksNothingWhereOnlyNestsAreLeftToBuild) {
    constexpr int32_t Library = 19;
    const auto build = [](int32_t id) {
        UserData::UserFacilities->Add(id, 1, 1, 1, Now());
        UserData::UserInventory->Increase(UserData::UserInventory->GoldID(), 1, false);
        Pass(1);
    };
    UserData::Level = TableDataManager::GetData<DSFacilities>(Library)->UnlockLevel;
    UserData::UserInventory->Set(UserData::UserInventory->GoldID(), BigInt::Power(10, 30));
    Play({"wait 0.5", "tap OpenTracker"});
    // Rows whose NextLevelRequiredItemID is 0 are left unbuilt on purpose: once the Library stands
    // too, they are all that remains, and the tracker must vanish instead of offering them.
    for (const DSFacilities& each : TableDataManager::TableOf<DSFacilities>())
        if (each.NextLevelRequiredItemID != 0 && each.Key() != Library) build(each.Key());
    Play({"expect CompletedText \"Library: build it!\""});
    build(Library);
    Play({"expect no Strip", "expect no OpenTracker"});
}

TEST_F(UIHeaderTest, TheGuideToTheWishesWaitsUntilItIsBack) {
    UserData::CompletedGuideField = 0;
    UserData::UserQuest->Clear();
    UserData::UserQuest->Add(QuestData::Create(1, 1'000'000, false));
    Screens().Hide<UIHeader>();
    // Asked for while the header is hidden, the guide must neither start over another screen nor
    // get lost: it begins once the header is shown again.
    m_header->StartQuestGuide();
    Play({"wait 1", "expect no UIHighlight"});
    Screens().ShowUI<UIHeader>();
    Play({"until UIHighlight within 1"});
}

TEST_F(UIHeaderTest, NobodyIsLedToWishesThatTheyHaveFoundAlone) {
    UserData::CompletedGuideField = 0;
    UserData::UserQuest->Clear();
    UserData::UserQuest->Add(QuestData::Create(1, 1'000'000, true));
    m_header->StartQuestGuide();
    // The quest's reward is already taken, so the highlight is skipped, while the popup that
    // explains quests still comes.
    Play({"wait 0.5", "expect no UIHighlight", "expect UITutorialGuidePopup/TitleText \"Quests\""});
}

TEST_F(UIHeaderTest, HiddenHalfwayItLeavesNoLockBehind) {
    // Unfolding locks the screen until it is done. Hiding the header midway must release that
    // lock, and the menu must come back fully unfolded instead of stuck between two heights.
    m_header->m_foldingMenu->OnToggle();
    EXPECT_TRUE(Screens().IsScreenLock());
    Screens().Hide<UIHeader>();
    Pass(1);
    EXPECT_FALSE(Screens().IsScreenLock());
    Screens().ShowUI<UIHeader>();
    Refresh();
    EXPECT_EQ(MenuHeight(), 4 * MenuSlot + MenuFoot);
}
}  // namespace
