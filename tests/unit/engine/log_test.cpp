/*
 * Nested captures take the log in turn: while the inner one lives, the outer hears nothing;
 * afterwards new lines reach the outer one again.
 */
#include "engine/log.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

TEST(Log, ACaptureHearsItsLevelsAndGivesTheSinkBack) {
    Log::Capture outer;
    {
        Log::Capture inner;
        Log::Info("{} beds", 3);
        Log::Error("no {}", "water");
        EXPECT_THAT(inner.Infos(), ElementsAre("3 beds"));
        EXPECT_THAT(inner.Errors(), ElementsAre("no water"));
    }
    Log::Warning("dry");
    EXPECT_THAT(outer.Warnings(), ElementsAre("dry"));
    EXPECT_THAT(outer.Errors(), ElementsAre());
}
