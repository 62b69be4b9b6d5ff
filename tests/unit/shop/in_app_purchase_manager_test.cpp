/*
 * Buys with money through InAppPurchaseManager, using the store kept on the device and a test
 * server, and checks that what was paid arrives once whatever goes wrong. A purchase goes from Buy
 * to the store's sheet, is noted in LocalStore as a payment, is given by the server and is then
 * marked as finished. Enter connects to the store and also brings what was paid but not yet given.
 * Die restarts the game, while the payments and the server's account outlive it, so tests can
 * compare Paid with the player's belongings afterwards.
 */
#include "../server/device_test.h"
#include "../server/presents.h"

#include "data/localization.h"
#include "economy/facility_requests.h"
#include "engine/input.h"
#include "engine/interface/interface.h"
#include "engine/play/play_hand.h"
#include "net/local_store.h"
#include "net/store_sheet.h"
#include "player/item_container.h"
#include "player/purchase_record.h"
#include "shop/in_app_purchase_manager.h"
#include "shop/ui_shop_purchase_complete_popup.h"
#include "ui/ui_manager.h"

using testing::IsEmpty;

namespace {
using Words = std::vector<std::string>;
constexpr int32_t Moonstones = 100002, Welcome = 101001;

// Somebody who buys with money, from the device's store and the real server.
class InAppPurchaseManagerTest : public DeviceTest {
protected:
    void SetUp() override {
        DeviceTest::SetUp();
        // The names and prices compared below are the English ones.
        Localization::SetLanguageType(Language::ENG);
        Shop().Init();
    }

    static InAppPurchaseManager& Shop() { return InAppPurchaseManager::Instance(); }
    static int64_t Stones() { return std::stoll(UserData::UserInventory->Stone().ToString()); }
    // What the first bag of them holds, with its bonus, and what else has some.
    static int64_t InBag() {
        // Holds for the first purchase of this bag only, because the bonus is counted in.
        const auto* bag = TableDataManager::GetData<DSProducts_Gamemoney>(Moonstones);
        return bag->ItemValue + bag->FirstPurchaseItemValue;
    }
    static int64_t InWelcome() { return CountIn(Welcome, UserData::UserInventory->StoneID()); }
    // Counts the payments in the device's store that are finished, or those that still wait to be.
    static int Paid(bool finished) {
        const auto payments = LocalStore::Payments();
        return static_cast<int>(std::ranges::count(payments, finished, &LocalStore::Payment::isFinished));
    }
    // Thirty frames make a second, and fractions are cut off: 0.04 seconds is 1.2 frames, so one.
    static void Pass(float seconds) { Frames(static_cast<int>(seconds * 30)); }
    // The way into a screen that sells.
    void Enter() {
        // Cleared first, so that an earlier success can't pass for this one; it stays false when
        // the store doesn't open.
        m_isOpen = false;
        UIManager::Instance().StartRoutine(UIManager::Instance().InitIAP([this] { m_isOpen = true; }));
        Pass(1);
    }
    void Buy(int32_t productID) {
        Shop().OnPurchase(productID, [this](const auto&, const auto& given) { m_given = given; });
        Pass(1.2f);  // "Buy" rests at first
    }
    void Tap(const std::string& name) {
        const PlayResult result = m_hand.Do("tap " + name + " ");
        EXPECT_TRUE(result.held) << name << ": " << result.found;
    }
    // The process ends at once, with the sheet of the store and all that was under way.
    void Die() {
        // The order matters: first the scene goes, then the managers that outlive scenes, and only
        // then does the device start again. Init follows because the new manager knows nothing of
        // the old one's, as in SetUp.
        World::Reset();
        MonoSingletonDontDestroyManager::DestroyAll();
        DieAndStart();
        Shop().Init();
    }

    bool m_isOpen = false;
    WebRequestAPI::Items m_given;
    PlayHand m_hand{[] { World::Frame(1 / 30.0); }};
};

TEST_F(InAppPurchaseManagerTest, SellsForMoney) {
    EXPECT_EQ(Shop().GetPrice(Moonstones), "");
    Buy(Moonstones);
    EXPECT_FALSE(Scenes::FindFirst<StoreSheet>()) << "nobody has asked the store yet";
    Enter();
    ASSERT_TRUE(m_isOpen);
    EXPECT_EQ(Shop().GetPrice(Moonstones), "€3.49");
    EXPECT_EQ(Shop().GetlocalizedProductName(Moonstones), "A bag of moonstones");

    const int64_t before = Stones();
    Buy(Moonstones);
    Tap("Btn_Cancel");
    Pass(3);
    EXPECT_THAT(LocalStore::Payments(), IsEmpty());

    Buy(Moonstones);
    Tap("Btn_Buy");
    Pass(3);
    ASSERT_EQ(m_given.size(), 2u);
    EXPECT_EQ(Stones(), before + InBag());
    EXPECT_TRUE(PurchaseRecord::Has(Moonstones));
    EXPECT_EQ(Paid(true), 1);
    EXPECT_THAT(m_log.Errors(), IsEmpty());
}

// The sheet's "Buy" may rise right under a finger that taps a price again, however it does.
TEST_F(InAppPurchaseManagerTest, TakesNoMoneyFromAFingerThatWasTappingThere) {
    Enter();
    // Called directly, because Buy would wait 1.2 seconds, and it is the time before "Buy" wakes
    // that matters here.
    Shop().OnPurchase(Moonstones, {});
    Pass(0.3f);
    const glm::vec2 place = *Interface::PlaceOf(*Scenes::FindFirst<StoreSheet>()->Owner()->Find("Btn_Buy"));
    const auto press = [place](float seconds) {
        Input::FeedTouch(1, Input::Touch::Phase::Began, place);
        Pass(seconds);
        Input::FeedTouch(1, Input::Touch::Phase::Ended, place);
        Pass(0.05f);
    };
    // The sheet has been open for more than two and a half seconds after these taps, yet none of
    // them buys. The rest must therefore count from the last touch and not from the opening, since
    // no pause reaches a second.
    for (const float pause : {0.1f, 0.4f, 0.7f, 0.9f}) {
        press(0.04f);
        Pass(pause);
    }
    press(1.3f);  // it is put down before a second has passed, and lifted later
    Pass(3);
    EXPECT_EQ(Paid(true), 0);
    ASSERT_TRUE(Scenes::FindFirst<StoreSheet>());
    // After three quiet seconds the same short tap does buy, so the earlier ones failed by their
    // timing and not by their place.
    press(0.04f);
    Pass(3);
    EXPECT_EQ(Paid(true), 1);
}

// Whatever breaks at whatever moment between the sheet and the finished purchase: in the end everything that was paid
// has come, once.
TEST_F(InAppPurchaseManagerTest, GivesOnceWhatWasPaidOnceWhateverBreaks) {
    const std::pair<const char*, std::function<void()>> accidents[] = {
        {"the game dies", [this] { Die(); }},
        {"the server dies",
         [this] {
             home.server.Kill();
             // Twelve seconds without a server, against one second in the next case: once the game
             // has time to give up, once the server is back while it may still be trying.
             Pass(12);
             home.server.Start();
         }},
        {"the server is away for a moment",
         [this] {
             home.server.Kill();
             Pass(1);
             home.server.Start();
         }},
        {"the reply gets lost", [this] { home.server.Order("drop"); }},
        {"the reply gets lost, and the game dies",
         [this] {
             home.server.Order("drop");
             Pass(1);
             WebRequestAPI::SyncUserData({});
             Frames(1);
             Die();
         }},
    };
    // Taken once before all rounds. Each round compares with start + paid * content, so after
    // three payments exactly three times the content must have come; both a missing and a doubled
    // gift show, even from an earlier round.
    std::map<int32_t, BigInt> before;  // and of gold, which the game counts itself
    for (const int32_t item : {UserData::UserInventory->StoneID(), UserData::UserInventory->GoldID()})
        before[item] = UserData::UserInventory->GetCount(item);
    for (const DSPackage_Setting& content : RowsOf<DSPackage_Setting>(Welcome))
        before[content.ItemID] = UserData::UserInventory->GetCount(content.ItemID);
    int bought = 0;
    for (const auto& [name, happen] : accidents)
        for (int frame = 0; frame <= 60; frame += 10) {
            SCOPED_TRACE(fmt::format("{} {} frames after the tap", name, frame));
            Enter();
            Buy(Welcome);
            Tap("Btn_Buy");
            Frames(frame);
            happen();
            Pass(3);
            WebRequestAPI::SyncUserData({});  // whose reply gets lost if no other did
            Pass(2);
            Die();  // and comes back another day
            Enter();
            Pass(3);
            const int paid = Paid(true);
            EXPECT_EQ(Paid(false), 0);
            // An accident right after the tap may come before any money was taken, so a round adds
            // one payment or none.
            EXPECT_LE(paid, bought + 1);
            for (const auto& [item, count] : before)
                EXPECT_EQ(UserData::UserInventory->GetCount(item), count + paid * CountIn(Welcome, item)) << item;
            bought = paid;
        }
    // Without this the test would also pass if no purchase ever got as far as being paid.
    EXPECT_GT(bought, 15) << "most of them come late enough";
}

// It takes no money a second time, and whatever else was paid comes with it.
TEST_F(InAppPurchaseManagerTest, BuyingWhatIsPaidAlreadyBringsIt) {
    Enter();
    const int64_t before = Stones();
    // Both are paid while the server is gone, so they remain unfinished on the device. Init lets
    // the manager forget the first before the next one is bought.
    for (const int32_t product : {Moonstones, Welcome}) {
        Buy(product);
        Tap("Btn_Buy");
        home.server.Kill();
        Pass(12);
        home.server.Start();
        Shop().Init();
    }
    Die();
    // Only the store is opened here, not the whole way in through Enter, which would already bring
    // what is waiting. So it is the purchase itself that has to find the old payment, and no tap
    // on the sheet follows.
    Shop().InitStore();
    Pass(1);
    Buy(Moonstones);
    Pass(3);
    EXPECT_EQ(Stones(), before + InBag()) << "one after the other, when its presents were looked at";
    Tap("UIShopPurchaseCompletePopup/Btn_Close");
    Pass(3);
    EXPECT_EQ(Stones(), before + InBag() + InWelcome());
    Tap("UIShopPurchaseCompletePopup/Btn_Close");
    Pass(3);
    EXPECT_FALSE(UIManager::Instance().IsShowUI<UIShopPurchaseCompletePopup>());
    EXPECT_EQ(Paid(true), 2);
}

// As on a full disk.
TEST_F(InAppPurchaseManagerTest, AStoreThatCantNoteWhatIsDoneBringsItNotForEver) {
    class Forgetful : public LocalStore {
    public:
        Forgetful() { Replace(this); }
        ~Forgetful() override { Replace(nullptr); }
        // Reports success without noting anything, so the payment stays unfinished and is found
        // again after each start.
        void FinishTransaction(const std::string& marketPid, OnFinish done) override { done(marketPid); }
    } store;
    Enter();
    const int64_t before = Stones();
    Buy(Welcome);
    Tap("Btn_Buy");
    Pass(3);
    Die();
    // The payment turns up once more and its popup is shown, but closing it must not bring the
    // same one again. The moonstones have grown by one purchase only, because the server doesn't
    // give twice for one payment.
    Enter();
    Pass(2);
    Tap("UIShopPurchaseCompletePopup/Btn_Close");
    Pass(3);
    EXPECT_FALSE(UIManager::Instance().IsShowUI<UIShopPurchaseCompletePopup>());
    EXPECT_EQ(Stones(), before + InWelcome());
}

// The game starts anew while the store is still taking the money.
TEST_F(InAppPurchaseManagerTest, APaymentUnderWayIsNotTakenTwice) {
    Enter();
    const int64_t before = Stones();
    for (int sheet = 0; sheet < 2; ++sheet) {
        Buy(Moonstones);
        Tap("Btn_Buy");
        // Init throws away what the manager knows of the first sheet while its payment is still
        // being taken. The second round then buys the same product again, and still just one
        // payment may be noted.
        Shop().Init();
    }
    Pass(5);
    EXPECT_EQ(LocalStore::Payments().size(), 1u);
    Enter();
    Pass(3);
    EXPECT_EQ(Paid(true), 1);
    EXPECT_EQ(Stones(), before + InBag());
}

// Damaged, or of a kind that can't be read at all.
TEST_F(InAppPurchaseManagerTest, WhatWasPaidIsNeverOverwritten) {
    // In the first round the file holds text that breaks off and so can't be parsed; in the second
    // a folder that isn't empty stands in its place, which can't be read as a file at all.
    const std::filesystem::path file = Files::Home() / "store.json";
    for (const bool isDamaged : {true, false}) {
        std::filesystem::remove_all(file);
        if (isDamaged)
            Files::WritePrivate("store.json", "[{");
        else
            std::filesystem::create_directories(file / "kept");
        Enter();
        Buy(Moonstones);
        Tap("Btn_Buy");
        Pass(3);
        // The new payment alone is listed, so the store has begun a fresh record instead of
        // refusing to sell.
        EXPECT_EQ(LocalStore::Payments().size(), 1u);
    }
    // What was there has been moved aside unchanged, and the second time under the next number, so
    // the first copy isn't replaced either.
    EXPECT_EQ(Files::ReadPrivate("store.json.aside-1"), "[{");
    EXPECT_TRUE(std::filesystem::exists(Files::Home() / "store.json.aside-2/kept"));
}

TEST_F(InAppPurchaseManagerTest, AStoreThatWasClosedIsAskedAgain) {
    LocalStore::Do(Words{"closed"});
    Enter();
    EXPECT_FALSE(m_isOpen);
    // A store that fails still opens, so the way in works on the second attempt; only the purchase
    // comes to nothing, with no payment noted and nothing given.
    LocalStore::Do(Words{"failing"});
    Enter();
    EXPECT_TRUE(m_isOpen);
    Buy(Moonstones);
    Tap("Btn_Buy");
    Pass(3);
    EXPECT_THAT(LocalStore::Payments(), IsEmpty());
    EXPECT_THAT(m_given, IsEmpty());
}
}  // namespace
