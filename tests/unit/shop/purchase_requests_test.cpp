/*
 * Runs purchases from the game's request functions through to the answer of a test server, and
 * checks what the player owns afterwards. A request is sent at once, its reply is handled while
 * Frames runs, and whatever happens in between must survive the reply. EndAndStart then begins a
 * new session, which shows whether the result lasts and brings in what the server was ordered to
 * give. The tests also cover lost replies, repeated receipts, daily limits and the events reported
 * for first purchases.
 */
#include "../server/device_test.h"

#include "common/game_util.h"
#include "common/tables/item_rows.h"
#include "common/wire/store_receipt.h"
#include "net/guest_kit.h"
#include "net/server_sync_time.h"
#include "player/capability_rebuild.h"
#include "player/character_container.h"
#include "player/item_container.h"
#include "player/purchase_record.h"
#include "player/special_container.h"
#include "shop/advertisement_requests.h"
#include "shop/purchase_requests.h"
#include "ui/ui_manager.h"

namespace {
// SirSparkle is the key of the visitor in UserSpecial; the product that brings him is 103001.
constexpr int32_t Gold = 2, BagOfGold = 300001, MoonlightMarket = 101004, CoralKeys = 105001, SirSparkle = 6001;

class PurchaseRequestsTest : public DeviceTest {
protected:
    static BigInt Count(int32_t itemID) { return UserData::UserInventory->GetCount(itemID); }
    static bool IsLocked() { return UIManager::Instance().IsScreenLock(); }
};

TEST_F(PurchaseRequestsTest, BringWhatWasBoughtBesideWhatHappensMeanwhile) {
    // Remembers these items with their counts, because a reply that carries the inventory must
    // leave them as they are. Moonstones are left out, as they pay for the purchase.
    std::vector<std::pair<int32_t, BigInt>> owned;
    for (const ItemData& item : UserData::UserInventory->GetAll())
        if (item.Data->Origin == 1 && item.Key != UserData::UserInventory->StoneID())
            owned.emplace_back(item.Key, item.Count);
    UserData::UserInventory->Set(Gold, 1'000);
    const BigInt stones = Count(UserData::UserInventory->StoneID());
    const BigInt price = BigInt::FromText(TableDataManager::GetData<DSProducts>(BagOfGold)->PaymentValue);
    // What a bag holds depends on the player's income, so it is worked out before the purchase can
    // change anything.
    const BigInt inBag = UserData::NormalizedRegenPerGoldNotContainBuff() *
                         TableDataManager::GetData<DSProducts_Ticket>(BagOfGold)->ItemValue;
    std::string previous;
    WebRequestAPI::Purchase(BagOfGold, PurchasePaymentType::Stone, [&](const auto& before, const auto& given) {
        // The lock has to be gone before the callback runs, so that whatever it opens can be used.
        EXPECT_FALSE(IsLocked());
        ASSERT_EQ(before.size(), given.size());
        previous = before[0].count;
    });
    EXPECT_TRUE(IsLocked()) << "or a second tap would buy a second time";
    // Gold moves on between request and reply: 1000 + 50 - 20 = 1030. The reply must add the bag
    // to that and name 1030 as the count before, not the 1000 from when the request went out.
    UserData::UserInventory->Increase(Gold, 50, false);
    ASSERT_TRUE(UserData::UserInventory->Decrease(Gold, 20));
    Frames(2);
    EXPECT_EQ(previous, "1030");
    EXPECT_EQ(Count(Gold), inBag + 1030);
    EXPECT_EQ(Count(UserData::UserInventory->StoneID()), stones - price);
    EXPECT_TRUE(UserData::UserInventory->IsNew(Gold));
    for (const auto& [id, count] : owned) EXPECT_EQ(Count(id), count) << id << ", which somebody may wear";
    // The same total in a new session shows that the gold earned and spent in between was not lost
    // either.
    EndAndStart();
    EXPECT_EQ(Count(Gold), inBag + 1030);
    EXPECT_EQ(PurchaseRecord::PurchaseCount(BagOfGold), 1);
}

// The inventory that comes with a purchase holds nothing that another reply still brings, and misses nothing.
TEST_F(PurchaseRequestsTest, LeaveToOtherRepliesWhatIsTheirs) {
    const auto reels = [] { return UserData::UserInventory->AdvertisementPoint(); };
    const BigInt before = reels();
    const auto buy = [] { WebRequestAPI::Purchase(MoonlightMarket, PurchasePaymentType::Stone, {}); };
    const auto earn = [] { WebRequestAPI::WatchingAdvertisement(0, {}); };
    // The film is asked for first, the purchase second, with a drop ordered ahead of both. Sixty
    // frames, where a plain purchase gets two, leave time to recover.
    home.server.Order("drop");
    earn();
    buy();
    Frames(60);
    // Exactly one more: a reel counted by both replies would give two, one left out by both would
    // give none.
    EXPECT_EQ(reels(), before + 1);
    // Pays for the second purchase; the new session brings the moonstones into the game.
    home.server.Order("give Moonstone 500");
    EndAndStart();
    // The same with the purchase first, since either reply may be the one that arrives late.
    home.server.Order("drop");
    buy();
    earn();
    Frames(60);
    // One reel from each round.
    EXPECT_EQ(reels(), before + 2);
    EXPECT_EQ(PurchaseRecord::PurchaseCount(MoonlightMarket), 2);
}

TEST_F(PurchaseRequestsTest, ReportTheFirstOfEachKind) {
    // Stands in for the guest kit as long as it lives and collects the names of events. The
    // destructor takes it out again, even if the test ends early.
    class Kit : public GuestKit {
    public:
        Kit() { Replace(this); }
        ~Kit() override { Replace(nullptr); }
        void SendEvent(const std::string& key) override { events += key + " "; }
        std::string events;
    } kit;
    const auto redeem = [](int32_t product, const char* pid) {
        // A new GUID makes each receipt a purchase of its own; with the same one, the second would
        // count as honoured already.
        WebRequestAPI::PurchaseKit(product, StoreReceipt{GameUtil::NewGuid(), pid}.Sign(), {});
        Frames(2);
    };
    redeem(100002, "brinefold.stone.2");
    // Packages and shop goods are bought twice, so that an event sent for each purchase would
    // appear twice.
    for (int i = 0; i < 2; ++i) redeem(101001, "brinefold.package.welcome");
    for (int i = 0; i < 2; ++i) {
        WebRequestAPI::Purchase(300001, PurchasePaymentType::Stone, {});
        Frames(2);
    }
    // One event for each kind, in the order of buying. The package does not report the first
    // purchase again, as 100002 came before it.
    EXPECT_EQ(kit.events, "firstpurchasecomplete firstpackagepurchasecomplete firstshoppurchasecomplete ");
}

TEST_F(PurchaseRequestsTest, WelcomeASpecialVisitorOnce) {
    // The receipt keeps a fixed ID, because the test hands in the very same one twice.
    const std::string receipt = StoreReceipt{"first", "brinefold.visitor.bling"}.Sign();
    WebRequestAPI::PurchaseKit(103001, receipt, {});
    Frames(2);
    SpecialData* visitor = UserData::UserSpecial->Get(SirSparkle);
    ASSERT_TRUE(visitor);
    // Changes the visitor, so that welcoming him anew would lose something.
    visitor->m_lastRewardDate = Now();
    WebRequestAPI::PurchaseKit(103001, receipt, {});
    Frames(2);
    // Compares pointers: the object itself must still be there, not a fresh one with the same key.
    EXPECT_EQ(UserData::UserSpecial->Get(SirSparkle), visitor) << "the receipt was honoured before";
    EndAndStart();
    EXPECT_TRUE(UserData::UserSpecial->Get(SirSparkle));
}

TEST_F(PurchaseRequestsTest, RefuseByThemselvesWhatIsSoldOutToday) {
    home.server.Order("give Moonstone 500");
    EndAndStart();
    // Three a day are allowed. IsFaulted is asked before any frame has passed, so it tells only
    // whether the game itself refused.
    for (int i = 0; i < 3; ++i) {
        EXPECT_FALSE(WebRequestAPI::Purchase(CoralKeys, PurchasePaymentType::Stone, {}).IsFaulted());
        Frames(2);
    }
    // The error is there without a frame in between, so no reply was needed for it.
    EXPECT_EQ(WebRequestAPI::Purchase(CoralKeys, PurchasePaymentType::Stone, {}).Error(),
              "already purchase product[105001]");
    // A refusal must not leave the screen locked, as no reply would come to release it.
    EXPECT_FALSE(IsLocked());
}
}  // namespace
