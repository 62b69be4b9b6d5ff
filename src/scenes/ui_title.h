#pragma once

#include "core/app_scheduler_unit.h"
#include "net/user_authorization.h"
#include "scenes/film_screen.h"

// The title: signs the player in while its film runs, and leads into the game at the film's end or at a tap, whichever
// comes first. Without a film it waits for the tap.
class UITitle : public FilmScreen {
public:
    void OnCreate() override;
    void OnShow() override;

    // The game server has let the player in.
    void OnLoginComplete(bool newUserAccount);
    void OnSkip();

private:
    Routine Play();
    void SignIn();
    void OnComplete();

    AppSchedulerUnits m_appStarter;
    RoutineHandle m_coroutine;
    bool m_completedLogin = false;
    bool m_completedVideo = false;
    bool m_newUserAccount = false;
    bool m_isLeaving = false;  // the account was asked for
};
