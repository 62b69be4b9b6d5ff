/*
 * Feeds and names the whale through requests to a running test server. A test judges the
 * errorMessage of each reply, where an empty text means that the request was accepted, and then
 * reads the account again to see what was really kept. Goods are ordered from the server directly
 * and used after a fresh sign-in.
 */
#include "common/wire/whale_operations.h"
#include "server_test.h"

#include <gmock/gmock.h>

#include "common/tables/game_setting.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/tables/whale_rows.h"

using testing::HasSubstr;

namespace {
constexpr int32_t Soup = 401, Lemonade = 406, PearlStew = 409, Appetite = 1, Plankton = 301;
}  // namespace

TEST_F(ServerTest, FeedsTheWhaleUntilItHasNothingMoreToLearn) {
    const auto feed = [this](int32_t dish) {
        auto request = game.Make<WebRequest::Feeding>();
        request.foodID = dish;
        return game.Send(request).errorMessage;
    };
    // Needs an account that has a row for this status, as what find returns is dereferenced at
    // once.
    const auto appetite = [this] {
        const WebResponse::UserAccount account = game.Account();
        return std::ranges::find(account.userWhaleStatus, Appetite, &ServerParameter::WhaleStatus::whaleStatusID)
            ->level;
    };
    const int32_t most = RowsOf<DSWhale_Status_Setting>(Appetite).back().Level;
    // More soup than there are levels, so that the last refusal can't come from an empty larder.
    const int32_t soups = most + 10;
    EXPECT_THAT(feed(Soup), HasSubstr("too little"));
    home.server.Order("give 401 " + std::to_string(soups));
    for (const char* gift : {"give 406 1", "give 409 1", "give 301 1"}) home.server.Order(gift);
    game.SignIn();
    EXPECT_THAT(feed(Plankton), HasSubstr("doesn't eat"));
    EXPECT_EQ(feed(Lemonade), "") << "which teaches it nothing";
    const int32_t before = appetite();

    auto request = game.Make<WebRequest::Feeding>();
    request.foodID = Soup;
    // Written once and posted twice, so both are the same request, while feed makes a new one each
    // time. Both must succeed, yet only one soup is eaten and one level gained.
    const TestGame::Letter letter = game.Write(request);
    for (int sent = 0; sent < 2; ++sent)  // the first reply got lost
        EXPECT_EQ(game.Post<WebResponse::Response>(letter).errorMessage, "");
    EXPECT_EQ(appetite(), before + 1);
    EXPECT_EQ(CountOf(game.Account(), Soup), std::to_string(soups - 1));

    std::string refusal;
    while (refusal.empty()) refusal = feed(Soup);
    EXPECT_THAT(refusal, HasSubstr("nothing more to learn"));
    EXPECT_EQ(appetite(), most);
    // One soup a level, the letter's included, and none for the refused one: from level 1 to 10,
    // 20 soups would leave 11.
    EXPECT_EQ(CountOf(game.Account(), Soup), std::to_string(soups - (most - before)));
    EXPECT_EQ(feed(PearlStew), "") << "which brings a bonus";
}

TEST_F(ServerTest, RewardsTheFirstNameOfTheWhale) {
    const auto call = [this](const char* name) {
        auto request = game.Make<WebRequest::UpdateNickName>();
        request.nickName = name;
        return game.Send(request).errorMessage;
    };
    const DSPackage_Setting& present =
        RowsOf<DSPackage_Setting>(GameSetting::Int("CreateFirstNickNameRewardPackageID"))[0];
    const int before = std::stoi(CountOf(game.Account(), present.ItemID));
    // "Thirteen more" is one character too long. The accented "Momo" has only nine code points and
    // is refused all the same, as are names that show nothing.
    for (const char* wrong :
         {"", "   ", "Thirteen more", "\u3164\u200B", "مرحبا", "Momo\u0301\u0301\u0301\u0301\u0301"})
        EXPECT_THAT(call(wrong), HasSubstr("one to twelve")) << wrong;
    EXPECT_EQ(game.Account().nickName, "");
    // The first name has exactly twelve characters but fifteen bytes in UTF-8, so characters are
    // what counts.
    for (const char* name : {"Großer Ålbär", "Momo"}) {
        EXPECT_EQ(call(name), "");
        EXPECT_EQ(game.Account().nickName, name);
        // The same sum after both names: the second brings no further present.
        EXPECT_EQ(CountOf(game.Account(), present.ItemID), std::to_string(before + std::stoi(present.Count)));
    }
}
