#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/replaceable.h"

// The publisher's services on this device: who the player is, consent to messages, notices and news, analytics. The
// game knows them only through this. All answers come on the main thread, some inside the call.
class PlatformKit : public Replaceable<PlatformKit> {
public:
    struct Configuration {
        std::string appID, certificationKey;
        bool isTestZone = false;
        std::string language;  // the kit's code for it
    };
    // What a call came to: 0 is success.
    enum Result : int32_t {
        Success = 0,
        Failed = -1,
        InvalidServerResponse = -1200001,
        ConflictingPlayer = -1200007,
        BlockedPlayer = -1200008,
        InvalidSession = -1200009,
        ExistingSession = -1200013,
        GoogleSignInFailed = -1200301,
    };
    enum class Provider : uint8_t { Guest, Google, GameCenter, Apple };
    struct LinkedProvider {
        Provider provider = Provider::Guest;
        std::string userID;
    };
    struct PlayerInfo {
        int64_t playerID = 0;
        std::string playerToken;
        std::vector<LinkedProvider> providers;
    };
    // What the publisher shows over the game. Promotions are the first two; an inquiry goes to the customer service.
    enum class Page : uint8_t { Banner, News, Notice, Community, Inquiry };
    // What happens to an open page. Each ends with one that closes it.
    struct PageEvent {
        bool isClosed = true;
        bool mustQuit = false;  // the game has to end
        int32_t result = Success;
        std::string message;  // what went wrong
    };
    enum class Badge : uint8_t { News, Notice, CustomView, CustomBoard };

    using OnSetUp = std::function<void(int32_t result, const std::string& deviceID)>;
    using OnResult = std::function<void(int32_t result)>;
    using OnSignIn = std::function<void(int32_t result, const std::optional<PlayerInfo>& player)>;
    using OnPage = std::function<void(const PageEvent& event)>;

    virtual ~PlatformKit() = default;
    virtual void SetUp(const Configuration& configuration, OnSetUp done) = 0;
    // Shows its own notice while the publisher's services are being repaired; then it is no success.
    virtual void CheckMaintenance(OnResult done) = 0;
    virtual void AskForPush() = 0;  // the device's permission to show messages
    virtual void SetRemotePush(bool notices, bool atNight, OnResult done) = 0;
    virtual void SetLanguage(const std::string& language) = 0;  // the kit's code for it

    virtual void SignIn(OnSignIn done) = 0;
    virtual void SignOut(OnResult done) = 0;
    // Whether a guest can get that way to sign in elsewhere, and gives it to them. ConflictingPlayer: it is the way of
    // somebody else already.
    virtual bool CanLink(Provider provider) const = 0;
    virtual void Link(Provider provider, OnResult done) = 0;
    virtual void ShowConflict(OnSignIn done) = 0;      // asks which of two players it is to be
    virtual void ShowSignInChoice(OnSignIn done) = 0;  // asks how to sign in

    // The game server doesn't know the player whom the kit has named. Answers whether the next sign-in asks what to do.
    virtual bool OnRefused() { return false; }

    // Looks for new promotions and their badges.
    virtual void UpdatePromotions() = 0;
    virtual void GetBadges(std::function<void(const std::vector<Badge>&)> done) = 0;
    virtual void ShowPage(Page page, OnPage report) = 0;

    // For the game's makers: that something has happened, and a record of it with all that belongs to it.
    virtual void SendEvent(const std::string& key) = 0;
    virtual void SendRecord(const std::string& json) = 0;

    static PlatformKit& Instance();
};
