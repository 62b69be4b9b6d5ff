#include "net/guest_kit.h"

#include <gtest/gtest.h>

#include "engine/files.h"
#include "engine/log.h"

namespace {
std::string SignIn() {
    std::string token;
    GuestKit().SignIn([&](int32_t, const auto& player) { token = player->playerToken; });
    return token;
}

TEST(GuestKit, ADamagedGuestIsPutAsideForANewOne) {
    const std::string guest = SignIn();
    EXPECT_EQ(SignIn(), guest);

    const std::string half = Files::ReadPrivate("guest.json")->substr(0, 30);
    Files::WritePrivate("guest.json", half);
    const Log::Capture log;
    EXPECT_NE(SignIn(), guest);
    EXPECT_EQ(log.Errors().size(), 1u);
    EXPECT_EQ(Files::ReadPrivate("guest.json.damaged"), half);
}
}  // namespace
