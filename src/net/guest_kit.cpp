#include "net/guest_kit.h"

#include <array>

#include "engine/encoding.h"
#include "engine/files.h"
#include "engine/json.h"
#include "engine/log.h"
#include "engine/random.h"

namespace {
constexpr const char* File = "guest.json";

// Only this device knows the token; whoever has it is the guest.
struct Guest {
    std::string deviceID;
    int64_t playerID = 0;
    std::string token;
    FIELDS(deviceID, playerID, token)
};

std::string RandomText() {
    std::array<uint8_t, 24> bytes{};
    Random::FillSecure(bytes);
    return Encoding::ToBase64({reinterpret_cast<const char*>(bytes.data()), bytes.size()});
}

Guest FindGuest() {
    Guest guest;
    const auto saved = Files::ReadPrivate(File);
    if (saved && ReadJson(*saved, guest) && !guest.token.empty()) return guest;
    if (saved) {  // perhaps somebody can mend it: it is the only way back to the old island
        const std::string aside = std::string(File) + ".damaged";
        Files::WritePrivate(aside, *saved);
        Log::Error("The guest of this device can't be read from {}; it was put aside as {}", File, aside);
    }
    guest.deviceID = RandomText();
    guest.playerID = 1 + static_cast<int64_t>(Random::Secure());
    guest.token = RandomText();
    Files::WritePrivate(File, WriteJson(guest));
    return guest;
}
}  // namespace

void GuestKit::SetUp(const Configuration&, OnSetUp done) { done(Success, FindGuest().deviceID); }

void GuestKit::SignIn(OnSignIn done) {
    const Guest guest = FindGuest();
    done(Success, PlayerInfo{.playerID = guest.playerID, .playerToken = guest.token});
}
