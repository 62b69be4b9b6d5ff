/*
 * Opens the offline popup over a known absence and a known income, plays scripted taps and waits
 * on it, and checks the texts shown and what the callback was given. SetUp fills in the player's
 * data before the popup is shown, and m_taken gains an entry whenever the callback runs.
 */
#include "scenes/ui_offline_popup.h"

#include "../ui/screen_test.h"
#include "common/tables/game_define.h"
#include "player/capability_rebuild.h"
#include "player/item_container.h"
#include "player/offline_manager.h"

namespace {
// Somebody without a pass has been away for ten minutes.
class UIOfflinePopupTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        OpenSample("UIOfflinePopup", "");
        const int32_t pass = GameDefine::AdvertisementPassItemID();
        UserData::UserInventory->Decrease(pass, UserData::UserInventory->GetCount(pass));
        UserData::RegenPerGoldNotContainBuff = 10;
        // 600 seconds at 10 a second make 6000, which the popup writes as 6.0A.
        OfflineManager::Instance().AccumulatedTime = 600;
        // The sample's popup goes first, so that the one shown next carries the callback.
        Screens().Hide("UIOfflinePopup");
        Screens().ShowUI<UIOfflinePopup>(
            {.m_callback = [this](bool advertisement) { m_taken.push_back(advertisement); }});
        Pass(0.5f);
    }

    std::vector<bool> m_taken;
};

TEST_F(UIOfflinePopupTest, PaysWhatItShows) {
    Play({"expect GoldText \"6.0A\"", "expect OfflineTime \"10 min\"", "tap Btn_NoAdvertisement", "wait 0.5",
          "expect no UIOfflinePopup"});
    EXPECT_THAT(m_taken, testing::ElementsAre(false));
}

TEST_F(UIOfflinePopupTest, SaysWhenThereIsNoVideo) {
    Play({"expect no Btn_AdvertisementPass", "tap Btn_Advertisement", "until UIBasicNotification",
          "expect UIOfflinePopup"});
    EXPECT_THAT(m_taken, testing::IsEmpty());
}

TEST_F(UIOfflinePopupTest, KeepsUpWithTimeThatPassesMeanwhile) {
    // 11.4A is 11400, or 1140 seconds at 10: the 600 from SetUp and the 540 of the pause.
    Play({"wait 62", "pause 540", "tap 540 1000", "wait 0.5", "expect GoldText \"11.4A\""});
}
}  // namespace
