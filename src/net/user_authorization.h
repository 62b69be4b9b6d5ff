#pragma once

#include <optional>

#include "core/mono_singleton.h"
#include "net/platform_kit.h"

// Signs the player in with the publisher's platform kit. The title starts it and waits for IsInit(); then the game
// server is asked to let this player in.
class UserAuthorization : public MonoSingletonDontDestroy<UserAuthorization> {
public:
    // Its numbers lie in the device's preferences.
    enum class AuthorizationPlatform : int32_t { UNAUTHORIZATION = 1, GUEST, GPGS, GAMECENTER, APPLE };
    // How a sign-in with one of them has ended.
    enum class AuthorizationCode : uint8_t { None, Successfully, Duplicated, Canceled, Faulted };
    using PlayerInfo = PlatformKit::PlayerInfo;
    using OnPlayer = std::function<void(const std::optional<PlayerInfo>&)>;

    static inline bool KitSandBox = false;  // the kit's test zone
    static inline std::string KitDID;       // the device, as the kit calls it
    static inline int64_t KitPlayerID = 0;
    static inline std::string UserPlayerToken;
    static inline std::string UserID;  // of a platform that the player has signed in with past the kit

    static AuthorizationPlatform CurrentPlatform();
    static void SetCurrentPlatform(AuthorizationPlatform platform);
    // Whether the player lets the game remind them. Lies in the preferences, too: "PUSH" is 1 when they don't.
    static bool WantsPush();
    static void SetWantsPush(bool wants);

    // Later in the same process it only asks the kit whether its services are up, and for a player if there is none
    // yet.
    void Init();
    bool IsInit() const { return m_init; }
    // The game server doesn't know the player: the next Init signs in anew. Answers whether it asks them what to do.
    bool OnRefused();
    // Whoever plays next is the player that the kit names then: the next Init asks it.
    void SignOut(std::function<void()> done);

    void Authorization(OnPlayer callback);
    // Follows up a sign-in until there is a player, or until there can't be one.
    void AuthorizationProcess(int32_t result, const std::optional<PlayerInfo>& player, OnPlayer callback);

private:
    void OnKitReady(const std::string& deviceID);
    void Enter();
    void OnSignedIn(const std::optional<PlayerInfo>& player);
    void ReportSignIn() const;
    PlatformKit::OnSignIn GoOn(OnPlayer callback);

    bool m_init = false;
    bool m_isSetUp = false;
    bool m_hasPlayer = false;
    bool m_auto = true;  // no sign-in has failed yet
};
