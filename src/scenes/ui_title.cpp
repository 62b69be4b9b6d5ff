/*
 * Two things run side by side here: the start-up units followed by the sign-in, and the wait for
 * the whale. Each sets a flag when it is done and then looks at the other's, so that whichever
 * comes second calls OnComplete. A tap on Skip calls it as well, but that button stays hidden
 * until the login is through. A third routine shows a notice whenever the player would otherwise
 * look at a screen on which nothing happens.
 */
#include "scenes/ui_title.h"

#include "core/app_scheduler_controller.h"
#include "core/camera_manager.h"
#include "core/scene_controller.h"
#include "data/localization.h"
#include "data/signed_in.h"
#include "data/words.h"
#include "engine/files.h"
#include "engine/scene.h"
#include "net/analytics_mananger.h"
#include "net/local_server.h"
#include "net/maintenance_check.h"
#include "net/restart_popup.h"
#include "net/server_sync_time.h"
#include "net/service_settings.h"
#include "net/web_request_manager.h"
#include "player/account_requests.h"
#include "scenes/title_controller.h"
#include "shop/in_app_purchase_manager.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UITitle);

namespace {
constexpr float PatienceSeconds = 1.5f;
}

void UITitle::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UITitle::OnSkip>("Skip");
    constexpr int32_t SetSailText = 44;
    SetText("Hint", Text(SetSailText));
    SetText("Waiting", Text(Words::OneMoment));
    m_buttonList["Skip"]->Owner()->SetActive(false);
}

void UITitle::OnShow() {
    UIBase::OnShow();
    // Every restart comes by here: nothing of what went before may hold up the new game, or be seen in it.
    WebRequestManager::Instance().AbandonRequests();
    ServerSyncTime::Instance().StopHealthCheck();
    if (CameraManager::IsInstaniated()) CameraManager::Instance().StopCameraFX();
    UserData::PlayingGuide = false;

    // Begin hands this list on, also when the retry popup runs it again, so it has to be filled
    // before the first call.
    m_appStarter = {
        std::make_shared<MaintenanceCheck>(),
        std::make_shared<AppSchedulerUnitCondition>([] { UserAuthorization::Instance().Init(); },
                                                    [] { return UserAuthorization::Instance().IsInit(); }, 0.0f,
                                                    "UserAuthorization IsInit"),
        std::make_shared<AppSchedulerUnitCondition>([] { InAppPurchaseManager::Instance().Init(); },
                                                    [] { return InAppPurchaseManager::Instance().IsInit(); }, 0.0f,
                                                    "InAppPurchaseManager Init"),
    };
    Begin();
    m_coroutine = StartRoutine(Play());
    StartRoutine(ExcuseDelays());
}

// The game's own server keeps its files there, too: without them it would seem to be out of reach. Who has played once
// as the administrator may find that folder locked.
void UITitle::Begin() {
    if (!Files::IsHomeOpen(LocalServer::Folder))
        return ShowRetryPopup(Words::NothingIsKept, WhileThere(this, &UITitle::Begin));
    AppSchedulerController::Load(m_appStarter, WhileThere(this, &UITitle::SignIn));
}

// A slow server may take its time, but not without a word.
Routine UITitle::ExcuseDelays() {
    // Waiting means that Skip is hidden and neither a popup nor loading accounts for the pause.
    // OnComplete hides Skip again, so the notice can also come up while the account is being asked
    // for.
    const auto isWaiting = [this] {
        return !m_buttonList["Skip"]->Owner()->IsActive() && !UIManager::Instance().HasPopup() &&
               !SceneController::IsLoading();
    };
    const Ref excuse = Owner()->Find("Waiting");
    excuse->SetActive(false);
    while (true) {
        co_await Until(isWaiting);
        co_await Seconds{PatienceSeconds};
        // What held before the pause may not hold now: a login after 1 of the 1.5 seconds shows
        // Skip, and the loop starts over without a flash of the notice.
        if (!isWaiting()) continue;
        excuse->SetActive(true);
        co_await Until([isWaiting] { return !isWaiting(); });
        excuse->SetActive(false);
    }
}

// Without a TitleController the routine ends early and m_completedVideo stays false, so a login
// alone doesn't lead on and the player has to tap Skip.
Routine UITitle::Play() {
    const Ref title = Scenes::FindFirst<TitleController>();
    if (!title) co_return;
    co_await Until([title] { return title->HasWhalePassed(); });
    m_completedVideo = true;
    if (m_completedLogin) OnComplete();
}

void UITitle::SignIn() {
    StartRoutine(WatchSignIn(WebRequestAPI::AuthenticationKit(
        ServiceSettings::KitAppID, ServiceSettings::KitCertificationKey, UserAuthorization::UserPlayerToken,
        UserAuthorization::KitDID, UserAuthorization::KitPlayerID, WhileThere(this, &UITitle::OnLoginComplete))));
}

// Handles one result, AnotherPlayer; any other ends it here. When OnRefused returns true, the
// authorization is initialised anew and SignIn sends a fresh request with a watcher of its own, so
// this can go round again.
Routine UITitle::WatchSignIn(WebTask signIn) {
    co_await Until([signIn] { return signIn.IsOver(); });
    if (signIn.Result() != WebResponse::Response::AnotherPlayer) co_return;
    UserAuthorization& authorization = UserAuthorization::Instance();
    if (!authorization.OnRefused()) co_return;
    authorization.Init();  // its question takes the place of the server's message
    co_await Until([&authorization] { return authorization.IsInit(); });
    SignIn();
}

void UITitle::OnSignIn(UserAuthorization::AuthorizationPlatform platform, UserAuthorization::AuthorizationCode code,
                       const std::string& userID, const std::string& accessToken) {
    if (code != UserAuthorization::AuthorizationCode::Successfully) return;  // the player stays here
    UserAuthorization::SetCurrentPlatform(platform);
    UserAuthorization::UserPlayerToken = accessToken;
    UserAuthorization::UserID = userID;
    // The request takes the platform as the name of its enumerator, not as a number.
    const std::string name =
        TypeOf<UserAuthorization::AuthorizationPlatform>().EnumName(static_cast<int64_t>(platform));
    WebRequestAPI::Authentication(name, accessToken, WhileThere(this, &UITitle::OnLoginComplete));
}

void UITitle::OnLoginComplete(bool newUserAccount) {
    m_completedLogin = true;
    m_newUserAccount = newUserAccount;
    m_buttonList["Skip"]->Owner()->SetActive(true);
    if (m_completedVideo) OnComplete();
}

void UITitle::OnSkip() {
    m_coroutine.Stop();
    OnComplete();
}

void UITitle::OnComplete() {
    // A tap and the two flags can both lead here. The first call alone gets past, so the event is
    // reported and the account asked for once.
    if (std::exchange(m_isLeaving, true)) return;
    AnalyticsMananger::Instance().AdjustEvent("gamestart");
    m_buttonList["Skip"]->Owner()->SetActive(false);
    if (m_newUserAccount)
        WebRequestAPI::CreateUserAccount();
    else
        WebRequestAPI::GetUserAccount();
}
