/*
 * Clicks the feeding button three times in quick succession and counts the feeding requests that
 * went out.
 */
#include <algorithm>

#include "../ui/screen_test.h"
#include "common/account/new_account.h"
#include "player/item_container.h"
#include "player/user_data.h"
#include "sea/ui_whale_feeding_food_preview_popup.h"
#include "ui/button_event_listener.h"

// The third of three quick taps counts again, while the button still bounces from the first.
TEST_F(ScreenTest, ThreeQuickTapsFeedTheWhaleOnce) {
    constexpr int32_t Pudding = 411;
    UserData::Init(NewAccountAfterTutorial("ann", Now()));
    UserData::UserInventory->Set(Pudding, 5);
    auto* popup = Screens().ShowUI<UIWhaleFeedingFoodPreviewPopup>({.m_foodID = Pudding});
    Pass(1);
    auto& feed = popup->GetButton("Btn_Feeding")->Need<ButtonEventListener>();
    for (int tap = 0; tap < 3; ++tap) {
        // The clicks go straight to the listener, 0.05 seconds apart, so the third comes 0.1
        // seconds after the first.
        feed.OnPointerClick({});
        Pass(0.05f);
    }
    // Long enough for a second feeding to be sent as well, if one had been started.
    Pass(12);
    const auto feeds = [](const HttpRequest& each) { return each.url.ends_with("Feeding"); };
    EXPECT_EQ(std::ranges::count_if(m_http.requests, feeds), 1);
}
