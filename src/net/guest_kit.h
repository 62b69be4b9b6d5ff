#pragma once

#include "net/platform_kit.h"

// The kit of a game that is not in any store: everybody is a guest, whom this device remembers.
class GuestKit : public PlatformKit {
public:
    void SetUp(const Configuration& configuration, OnSetUp done) override;
    void CheckMaintenance(OnResult done) override { done(Success); }
    void AskForPush() override {}
    void SetRemotePush(bool, bool) override {}
    void SignIn(OnSignIn done) override;
    void SignOut(OnResult done) override { done(Success); }
    void ShowConflict(OnSignIn done) override { SignIn(std::move(done)); }
    void ShowSignInChoice(OnSignIn done) override { SignIn(std::move(done)); }
    void GetBadges(std::function<void(const std::vector<Badge>&)> done) override { done({}); }
};
