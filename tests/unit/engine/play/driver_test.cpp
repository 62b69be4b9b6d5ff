/*
 * Pipes one line into the real program under a German locale; the pipeline's status is the
 * program's own, and 0 means the English text was found.
 */
#include <cstdlib>
#include <filesystem>

#include <fmt/format.h>
#include <gmock/gmock.h>

#include "../../shell_word.h"

TEST(PlayDriver, BeginsOnAnEnglishDeviceEverywhere) {
    setenv("LC_ALL", "de_DE.UTF-8", 1);
    const auto program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "brinefold";
    const std::string play = R"(echo 'until Skip "Tap to set sail"')";
    EXPECT_EQ(std::system(fmt::format("{} | {} --headless --play -", play, ShellWord(program)).c_str()), 0);
}
