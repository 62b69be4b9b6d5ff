#pragma once

#include "core/app_scheduler_unit.h"
#include "net/user_authorization.h"
#include "net/web_request_manager.h"
#include "ui/ui_base.h"

// The title: signs the player in while the whale swims past, and leads into the game when it has passed or at a tap,
// whichever comes first.
class UITitle : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;

    // The player has signed in with a platform itself, not with the kit, or hasn't.
    void OnSignIn(UserAuthorization::AuthorizationPlatform platform, UserAuthorization::AuthorizationCode code,
                  const std::string& userID, const std::string& accessToken);
    // The game server has let the player in.
    void OnLoginComplete(bool newUserAccount);
    void OnSkip();

private:
    void Begin();
    Routine Play();
    Routine ExcuseDelays();
    void SignIn();
    Routine WatchSignIn(WebTask signIn);
    void OnComplete();

    AppSchedulerUnits m_appStarter;
    RoutineHandle m_coroutine;
    bool m_completedLogin = false;
    bool m_completedVideo = false;  // the whale has passed
    bool m_newUserAccount = false;
    bool m_isLeaving = false;  // the account was asked for
};
