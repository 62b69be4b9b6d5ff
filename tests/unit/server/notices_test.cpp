/*
 * Checks that notices ordered from the server reach each player who asks, outlast a kill of the
 * server and are gone after a week.
 */
#include <gmock/gmock.h>

#include "common/wire/health_operations.h"
#include "server_test.h"

namespace {
using testing::ElementsAre;
using testing::IsEmpty;

class NoticesTest : public ServerTest {
protected:
    struct News {
        std::vector<int64_t> numbers;
        std::vector<std::string> texts;
    };
    // Both lists keep the order of the reply, so the same index means the same notice.
    static News AskedBy(TestGame& game) {
        News news;
        for (const WebResponse::PublicNotice& notice : game.Send(game.Make<WebRequest::HealthCheck>()).publicNotices) {
            news.numbers.push_back(notice.ridx);
            news.texts.push_back(notice.messages);
        }
        return news;
    }
};

TEST_F(NoticesTest, ReachEverybodyForAWeek) {
    EXPECT_THAT(AskedBy(game).texts, IsEmpty());
    EXPECT_EQ(home.server.Order("notice \"Fresh paint.\""), "");
    // Text that is JSON by language is passed on as such, while plain text is put under "default".
    EXPECT_EQ(home.server.Order(R"(notice "{\"eng\":\"one\",\"kor\":\"하나\"}")"), "");
    home.server.Kill();  // at once: what was confirmed is kept
    home.server.Start();

    game.SignIn();
    TestGame other(home.server.Address(), 8);
    other.SignIn();
    const News news = AskedBy(game);
    EXPECT_THAT(news.texts, ElementsAre(R"({"default":"Fresh paint."})", R"({"eng":"one","kor":"하나"})"));
    EXPECT_LT(news.numbers[0], news.numbers[1]) << "in one second";
    EXPECT_EQ(AskedBy(other).numbers, news.numbers);

    // 6.9 days and then 0.2 more, so the two looks lie just before and just after the seventh
    // day's end.
    home.clock.Advance(6.9 * 86400);
    EXPECT_EQ(AskedBy(game).numbers, news.numbers);
    home.clock.Advance(0.2 * 86400);
    EXPECT_THAT(AskedBy(game).texts, IsEmpty());
    // No text, an empty one and more than one word without quotes are each answered with the
    // usage.
    for (const char* order : {"notice", "notice \"\"", "notice too many"})
        EXPECT_EQ(home.server.Order(order), "notice TEXT") << order;
}
}  // namespace
