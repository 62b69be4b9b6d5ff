/*
 * Brings the player from the start of the app to a signed-in account by a chain of callbacks: set
 * up the platform kit once, ask whether its services are up, sign in, and follow up failed
 * attempts until there is a player or can't be one. Success leaves the id and token in static
 * fields and sets m_init, which the title polls. m_isSetUp and m_hasPlayer let a later Init skip
 * what this process has already done.
 */
#include "net/user_authorization.h"

#include "data/localization.h"
#include "engine/log.h"
#include "engine/preferences.h"
#include "net/analytics_mananger.h"
#include "net/restart_popup.h"
#include "net/service_settings.h"

namespace {
constexpr const char* PlatformKey = "AuthorizationPlatform";

void Report(std::string_view event) { AnalyticsMananger::Instance().AdjustEvent(event); }

void SendPushSettings() {
    const bool wantsPush = UserAuthorization::WantsPush();
    PlatformKit::Instance().SetRemotePush(wantsPush, wantsPush, [](int32_t result) {
        if (result != PlatformKit::Success) Log::Error("Push Callback\nresult = {}\n", result);
    });
}
}  // namespace

UserAuthorization::AuthorizationPlatform UserAuthorization::CurrentPlatform() {
    // The stored number is cast back as it is, so reordering the enum would change what devices
    // have saved: GPGS lies there as 3. With nothing stored it is UNAUTHORIZATION.
    return static_cast<AuthorizationPlatform>(
        Preferences::GetInt(PlatformKey, static_cast<int>(AuthorizationPlatform::UNAUTHORIZATION)));
}

void UserAuthorization::SetCurrentPlatform(AuthorizationPlatform platform) {
    Preferences::SetInt(PlatformKey, static_cast<int>(platform));
}

bool UserAuthorization::WantsPush() { return Preferences::GetInt("PUSH") != 1; }

void UserAuthorization::SetWantsPush(bool wants) {
    Preferences::SetInt("PUSH", wants ? 0 : 1);
    SendPushSettings();
}

void UserAuthorization::Init() {
    // Cleared first, so that nobody who polls IsInit() takes the answer of an earlier round for
    // this one.
    m_init = false;
    // Only OnKitReady sets m_isSetUp, so after a failed set-up the next Init goes through all of
    // it again.
    if (m_isSetUp) return Enter();
    Report("firstappopen");
    const PlatformKit::Configuration configuration{.appID = ServiceSettings::KitAppID,
                                                   .certificationKey = ServiceSettings::KitCertificationKey,
                                                   .isTestZone = KitSandBox,
                                                   .language = std::string(Localization::KITLanguageType())};
    PlatformKit::Instance().SetUp(configuration, [this](int32_t result, const std::string& deviceID) {
        if (result == PlatformKit::Success) return OnKitReady(deviceID);
        Log::Warning("the platform kit can't be set up: {}", result);
        ShowRestartPopup();
    });
}

void UserAuthorization::OnKitReady(const std::string& deviceID) {
    m_isSetUp = true;
    Report("useragreement");
    PlatformKit::Instance().AskForPush();
    SendPushSettings();
    KitDID = deviceID;
    Enter();
}

void UserAuthorization::Enter() {
    PlatformKit::Instance().CheckMaintenance([this](int32_t result) {
        // m_init stays false here, and it takes another Init to ask again.
        if (result != PlatformKit::Success) return;
        // A player known from earlier in this process isn't signed in twice. OnRefused and SignOut
        // clear m_hasPlayer to force a new sign-in.
        if (m_hasPlayer)
            m_init = true;
        else
            Authorization([this](const std::optional<PlayerInfo>& player) { OnSignedIn(player); });
    });
}

void UserAuthorization::Authorization(OnPlayer callback) { PlatformKit::Instance().SignIn(GoOn(std::move(callback))); }

// Leads each answer of the kit back into AuthorizationProcess, which makes the follow-up a loop:
// InvalidSession signs out, signs in again, and the new result is judged by the same switch.
PlatformKit::OnSignIn UserAuthorization::GoOn(OnPlayer callback) {
    return [this, callback = std::move(callback)](int32_t result, const std::optional<PlayerInfo>& player) {
        AuthorizationProcess(result, player, callback);
    };
}

void UserAuthorization::AuthorizationProcess(int32_t result, const std::optional<PlayerInfo>& player,
                                             OnPlayer callback) {
    Log::Info("sign-in: {}", result);
    if (result == PlatformKit::Success) return callback(player);
    // Nothing sets this back to true, so after one failure each later Google or Apple sign-in of
    // this process is reported as "manually".
    m_auto = false;
    PlatformKit& kit = PlatformKit::Instance();
    switch (result) {
    case PlatformKit::InvalidServerResponse:
    case PlatformKit::InvalidSession:
    case PlatformKit::ExistingSession:
    case PlatformKit::GoogleSignInFailed:
        // The result of signing out is ignored: the new sign-in is tried either way.
        kit.SignOut([this, callback = std::move(callback)](int32_t) { Authorization(callback); });
        break;
    case PlatformKit::ConflictingPlayer:
        kit.ShowConflict(GoOn(std::move(callback)));
        break;
    case PlatformKit::BlockedPlayer:
        // The callback is dropped here, so m_init stays false.
        break;  // the kit has told the player
    default:
        kit.ShowSignInChoice(GoOn(std::move(callback)));
    }
}

void UserAuthorization::OnSignedIn(const std::optional<PlayerInfo>& player) {
    // Guest is the starting point, and a linked provider below overrides it. With several the last
    // in the list wins: Google, then Apple, leaves APPLE.
    SetCurrentPlatform(AuthorizationPlatform::GUEST);
    if (!player) return;
    for (const PlatformKit::LinkedProvider& linked : player->providers) {
        switch (linked.provider) {
        case PlatformKit::Provider::Google:
            SetCurrentPlatform(AuthorizationPlatform::GPGS);
            break;
        case PlatformKit::Provider::GameCenter:
            SetCurrentPlatform(AuthorizationPlatform::GAMECENTER);
            break;
        case PlatformKit::Provider::Apple:
            SetCurrentPlatform(AuthorizationPlatform::APPLE);
            break;
        case PlatformKit::Provider::Guest:
            break;
        }
    }
    KitPlayerID = player->playerID;
    UserPlayerToken = player->playerToken;
    // Set after the id and the token, which must be there once IsInit() is true.
    m_init = m_hasPlayer = true;
    AnalyticsMananger::Instance().InvokePlayTime30Minutes();
    ReportSignIn();
}

bool UserAuthorization::OnRefused() {
    m_init = m_hasPlayer = false;
    return PlatformKit::Instance().OnRefused();
}

void UserAuthorization::SignOut(std::function<void()> done) {
    PlatformKit::Instance().SignOut([this, done = std::move(done)](int32_t) {
        // Cleared whatever the kit answers, and before done runs, so that done can call Init and
        // get a new sign-in. done must not be empty, since it is called unchecked.
        m_init = m_hasPlayer = false;
        done();
    });
}

void UserAuthorization::ReportSignIn() const {
    const std::string way = m_auto ? "auto" : "manually";
    switch (CurrentPlatform()) {
    case AuthorizationPlatform::GAMECENTER:
    case AuthorizationPlatform::APPLE:
        Report("applelogin-" + way);
        break;
    case AuthorizationPlatform::GPGS:
        Report("googlelogin-" + way);
        break;
    default:
        Report("guestlogin");
    }
}
