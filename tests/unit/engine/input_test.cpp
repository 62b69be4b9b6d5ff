/*
 * Feeds touch events between frames and checks what one frame shows of them. Events queue up per
 * finger: a frame takes in as much as makes one phase, and the rest waits for the next BeginFrame.
 * So a fast tap doesn't lose its beginning, and fingers advance independently of each other.
 */
#include "engine/input.h"

#include <gmock/gmock.h>

#include "engine/log.h"

using Phase = Input::Touch::Phase;

TEST(Input, AQuickTapIsSeenInTwoFrames) {
    Input::FeedTouch(1, Phase::Began, {10, 10});
    Input::FeedTouch(1, Phase::Moved, {14, 10});
    Input::FeedTouch(1, Phase::Ended, {14, 10});
    // The same finger number again before any frame has shown the first tap, so this one has to
    // wait until that has ended.
    Input::FeedTouch(1, Phase::Began, {50, 50});

    Input::BeginFrame(0.1f);
    ASSERT_EQ(Input::Touches().size(), 1u);
    EXPECT_EQ(Input::Touches()[0].phase, Phase::Began);
    EXPECT_EQ(Input::Touches()[0].position, glm::vec2(10, 10));

    Input::BeginFrame(0.1f);
    ASSERT_EQ(Input::Touches().size(), 1u);
    EXPECT_EQ(Input::Touches()[0].phase, Phase::Ended);
    // The move was still waiting and is merged into the end: from 10 to 14 makes 4. In the first
    // frame the position was still 10.
    EXPECT_EQ(Input::Touches()[0].delta, glm::vec2(4, 0));
    EXPECT_FLOAT_EQ(Input::Touches()[0].time, 0.1f);

    Input::BeginFrame(0.1f);
    ASSERT_EQ(Input::Touches().size(), 1u);
    EXPECT_EQ(Input::Touches()[0].phase, Phase::Began) << "the second tap of a double tap";
    EXPECT_EQ(Input::Touches()[0].start, glm::vec2(50, 50));
}

TEST(Input, MovesOfOneFrameBecomeOneAndFingersDoNotWaitForEachOther) {
    Input::FeedTouch(1, Phase::Began, {0, 0});
    Input::BeginFrame(0.1f);
    Input::FeedTouch(1, Phase::Moved, {5, 0});
    Input::FeedTouch(2, Phase::Began, {9, 9});
    Input::FeedTouch(2, Phase::Ended, {9, 9});
    Input::FeedTouch(1, Phase::Moved, {5, 7});
    Input::BeginFrame(0.1f);
    EXPECT_EQ(Input::FindTouch(1)->phase, Phase::Moved);
    // Both moves add up, though events of the other finger came between them. The tap of finger 2
    // is spread over two frames all the same.
    EXPECT_EQ(Input::FindTouch(1)->delta, glm::vec2(5, 7));
    EXPECT_EQ(Input::FindTouch(2)->phase, Phase::Began);
    Input::BeginFrame(0.1f);
    EXPECT_EQ(Input::FindTouch(1)->phase, Phase::Held);
    EXPECT_EQ(Input::FindTouch(2)->phase, Phase::Ended);
}

TEST(Input, LosingTheFocusLiftsFingers) {
    Input::FeedTouch(1, Phase::Began, {3, 3});
    Input::BeginFrame(0.1f);
    Input::CancelTouches();
    Input::BeginFrame(0.1f);
    EXPECT_EQ(Input::FindTouch(1)->phase, Phase::Cancelled);
    // The system's late end of a finger that was already cancelled must not bring it back.
    Input::FeedTouch(1, Phase::Ended, {3, 3});
    Input::BeginFrame(0.1f);
    EXPECT_TRUE(Input::Touches().empty());
}

TEST(Input, AWatcherWithAFaultHoldsUpNoInput) {
    const Log::Capture log;
    Input::SetWatcher([]() -> bool { throw std::runtime_error("asleep"); });
    Input::FeedBack();
    Input::BeginFrame(0.1f);
    // An exception in the watcher is logged once, and the press is then treated as if no watcher
    // had claimed it.
    EXPECT_TRUE(Input::BackPressed());
    EXPECT_EQ(log.Errors().size(), 1u);
}
