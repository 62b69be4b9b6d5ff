/*
 * Checks on which days the two spoons on the beach are full, that one pays out a single time, and
 * what becomes of touch and popup when something changes meanwhile. A test sets the clock and the
 * last tasting first and enters the island afterwards, because Full() loads the scene again and
 * reads what the spoons show then.
 */
#include "../ui/screen_test.h"
#include "common/wire/server_parameter.h"
#include "engine/scene_object.h"
#include "net/web_request_manager.h"
#include "player/item_container.h"
#include "player/purchase_record.h"
#include "player/quest_container.h"
#include "player/user_duration.h"
#include "shop/tasting_spoon_model.h"

namespace {
constexpr int32_t Baron = 103004, CousinRosy = 103003;  // the visitors

class TastingSpoonTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        OpenSample("UIHeader", "");  // somebody signs in
        UserData::UserQuest->Load({{8, 0, false}});
    }
    static void SetNow(int day, int hour) {
        ServerSyncTime::Instance().Set(DateTime::FromDate(2026, 3, day, hour, 50));
    }
    static void TastedAt(DateTime time) {
        // The tests put the time of the last tasting in here. With 5 March, 23:50 both are empty
        // on the 5th and full at 0:50 on the 6th: the date decides, not a span of 24 hours.
        UserData::UserDuration->m_nextTastingSpoonLuxury = UserData::UserDuration->m_nextTastingSpoonLovely = time;
    }
    // The names of those that lie on the beach when the island is entered.
    static std::string Full() {
        Scenes::Load("Main");
        Pass(0.2f);
        std::string full;
        for (const auto* spoon : Scenes::FindAll<TastingSpoonModel>())
            if (spoon->Owner()->Need("Spoon").IsActive()) full += spoon->Owner()->Name() + " ";
        return full;
    }
};

TEST_F(TastingSpoonTest, IsFullOnceADayFromTheEighthQuestUntilItsVisitorStays) {
    SetNow(5, 23);
    TastedAt(Now());
    EXPECT_EQ(Full(), "");
    SetNow(6, 0);
    EXPECT_EQ(Full(), "Luxury Lovely ");
    PurchaseRecord::Load({{CousinRosy, 1, Now().ToText()}});
    EXPECT_EQ(Full(), "Luxury ");
    // Load replaces the cousin's record, so Lovely is back while Luxury goes.
    PurchaseRecord::Load({{Baron, 1, Now().ToText()}});
    EXPECT_EQ(Full(), "Lovely ");
    UserData::UserQuest->Load({{7, 0, false}});
    EXPECT_EQ(Full(), "");
}

TEST_F(TastingSpoonTest, IsEmptiedOnce) {
    SetNow(5, 12);
    TastedAt(Now());
    SetNow(6, 12);
    ASSERT_EQ(Full(), "Luxury Lovely ");
    const BigInt gold = UserData::UserInventory->Gold();
    TastingSpoonModel* luxury = Scenes::FindAll<TastingSpoonModel>().front();
    luxury->OnRewards(500);
    luxury->OnRewards(500);
    // Two payments would make 1000.
    EXPECT_EQ(UserData::UserInventory->Gold(), gold + 500);
    EXPECT_EQ(Full(), "Lovely ");
    SetNow(7, 0);
    EXPECT_EQ(Full(), "Luxury Lovely ");
}

// "One moment", say the screens while the store is asked for its prices.
TEST_F(TastingSpoonTest, CoversNothingForEverIfItGoesMeanwhile) {
    SetNow(5, 12);
    TastedAt(Now());
    SetNow(6, 12);
    EnterIsland();
    WebRequestManager::Instance().DestroySingleton();  // what was asked on the way in
    TastingSpoonModel* luxury = Scenes::FindAll<TastingSpoonModel>().front();
    luxury->OnTouchEvent({});
    EXPECT_TRUE(Screens().IsShowProgress());
    // The spoon goes while its touch still waits: the cover must be lifted all the same, and no
    // popup may follow.
    luxury->Owner()->DestroyNow();
    Play({"wait 1", "expect no Progress", "expect no UITastingSpoonPopup"});
}

TEST_F(TastingSpoonTest, TakesAPassThatHasJustComeInPlaceOfItsFilm) {
    // Hides the function Pass here, so this test lets time go by with "wait" lines.
    constexpr int32_t Pass = 8;
    UserData::UserInventory->Set(Pass, 0);
    OpenSample("UITastingSpoonPopup", "");
    Play({"wait 1", "expect Btn_Advertisement", "expect no Btn_AdvertisementPass"});
    // Nobody refreshes the popup: it has to notice the new count by itself.
    UserData::UserInventory->Set(Pass, 1);
    Play({"wait 1.1", "expect no Btn_Advertisement", "expect Btn_AdvertisementPass"});
}
}  // namespace
