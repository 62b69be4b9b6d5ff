#pragma once

#include "engine/reflect.h"
#include "net/platform_kit.h"

// The kit of a game that is not in any store: everybody is a guest, whom this device remembers in two copies. When
// neither can be read, or the game server takes the guest for somebody else, the player chooses between another try and
// a new island. No file is lost over it.
class GuestKit : public PlatformKit {
public:
    // Only this device knows the token; whoever has it is the guest.
    struct Guest {
        std::string deviceID;
        int64_t playerID = 0;
        std::string token;
        FIELDS(deviceID, playerID, token)
    };

    void SetUp(const Configuration& configuration, OnSetUp done) override;
    void CheckMaintenance(OnResult done) override { done(Success); }
    void AskForPush() override {}
    void SetRemotePush(bool, bool, OnResult done) override { done(Success); }
    void SetLanguage(const std::string&) override {}
    void SignIn(OnSignIn done) override;
    void SignOut(OnResult done) override { done(Success); }
    bool CanLink(Provider) const override { return false; }
    void Link(Provider, OnResult done) override { done(Failed); }
    void ShowConflict(OnSignIn done) override { SignIn(std::move(done)); }
    void ShowSignInChoice(OnSignIn done) override { SignIn(std::move(done)); }
    void UpdatePromotions() override {}
    void GetBadges(std::function<void(const std::vector<Badge>&)> done) override { done({}); }
    void ShowPage(Page page, OnPage report) override;
    void SendEvent(const std::string&) override {}
    void SendRecord(const std::string&) override {}
    bool OnRefused() override { return m_isRefused = true; }

private:
    using OnGuest = std::function<void(const Guest&)>;

    void Find(const OnGuest& done);
    void Ask(const OnGuest& done);
    void BeginAnew(const OnGuest& done);
    void AskAgain(int32_t reasonTextID, const OnGuest& done);

    bool m_isRefused = false;
};
