/*
 * Starts real programs and watches for their effect: a file that appears, or a call of the failure
 * listener. A program ends in its own time, so the tests look up to 500 times with 10 ms between,
 * about 5 seconds at most, and go on as soon as they have what they wait for. The loops that wait
 * for a failure run World frames as well.
 */
#include "engine/programs.h"

#include <thread>

#include <gmock/gmock.h>

#include "engine/files.h"
#include "engine/log.h"
#include "engine/terminal.h"
#include "engine/world.h"

namespace {
using Programs::Service;

TEST(Programs, GetTheirWordsAsTheyAre) {
    std::filesystem::create_directories(Files::Home());
    // A shell would run whoami, split the name and expand the star. The file appears under this
    // very name only if the words reach the program untouched.
    const std::filesystem::path file = Files::Home() / "$(whoami) && \"rain\"; *";
    Programs::Start(Service::Opener, {"touch", "--", file.string()});
    for (int tries = 0; tries < 500 && !exists(file); ++tries)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    EXPECT_TRUE(exists(file));
}

TEST(Programs, EndAsUsualWithWhoeverReadsThem) {
    Terminal::OutliveReaders();
    std::vector<Service> failed;
    Programs::SetFailureListener([&](Service service) { failed.push_back(service); });
    // The shell sends the signal to itself. A signal ignored by the parent stays ignored in a
    // program it starts, unless that is undone; the shell would then end normally and no failure
    // would come.
    Programs::Start(Service::Opener, {"sh", "-c", "kill -PIPE $$"});
    const Log::Capture log;
    for (int tries = 0; tries < 500 && failed.empty(); ++tries) {
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
        World::Frame(0.001);
    }
    EXPECT_THAT(failed, testing::ElementsAre(Service::Opener)) << "it ignores the signal";
}

TEST(Programs, TellWhenTheyCannotHelp) {
    const Log::Capture log;
    std::vector<Service> failed;
    Programs::SetFailureListener([&](Service service) { failed.push_back(service); });
    Programs::Start(Service::Opener, {"no-such-program"});
    Programs::Start(Service::Reminders, {"false"});
    Programs::Start(Service::Opener, {"true"});
    for (int tries = 0; tries < 500 && failed.size() < 2; ++tries) {
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
        World::Frame(0.001);
    }
    // The order is open because the programs run side by side.
    EXPECT_THAT(failed, testing::UnorderedElementsAre(Service::Opener, Service::Reminders));
}
}  // namespace
