/*
 * Checks that background work hands its result to its callback, and that work which throws gives
 * an empty result and a logged error.
 */
#include "engine/background.h"

#include "engine/log.h"
#include "world_test.h"

namespace {
using BackgroundTest = WorldTest;

TEST_F(BackgroundTest, TellsTheEndAlsoOfWorkThatFails) {
    Log::Capture log;
    std::vector<std::optional<int>> results;
    const auto keep = [&results](std::optional<int> result) { results.push_back(result); };
    Background::Run([]() -> int { throw std::runtime_error("the disk is gone"); }, keep);
    Background::Run([] { return 7; }, keep);
    // Callbacks wait for Frames, even if the work is done.
    EXPECT_THAT(results, testing::IsEmpty());
    Frames();
    EXPECT_THAT(results, testing::ElementsAre(std::nullopt, 7));
    EXPECT_THAT(log.Errors(), testing::ElementsAre(testing::HasSubstr("the disk is gone")));
}
}  // namespace
