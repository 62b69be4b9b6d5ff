#include <gtest/gtest.h>
#include <thread>

#include "engine/files.h"
#include "engine/programs.h"

TEST(Programs, GetTheirWordsAsTheyAre) {
    std::filesystem::create_directories(Files::Home());
    const std::filesystem::path file = Files::Home() / "$(whoami) && \"rain\"; *";
    EXPECT_TRUE(Programs::Start({"touch", "--", file.string()}));
    for (int tries = 0; tries < 500 && !exists(file); ++tries)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    EXPECT_TRUE(exists(file));
    EXPECT_FALSE(Programs::Start({"no-such-program"}));
}
