/*
 * Sends the two requests about the player's progress through the tutorial, both by way of
 * RequestAside; only the first has anything to do in its callback.
 */
#include "tutorial/tutorial_requests.h"

#include "common/wire/tutorial_operations.h"
#include "core/scene_controller.h"
#include "net/analytics_mananger.h"
#include "net/web_request_manager.h"
#include "player/new_request.h"
#include "player/user_guides.h"

WebTask WebRequestAPI::CompeteTutorial() {
    return WebRequestManager::Instance().RequestAside(NewRequest<WebRequest::CompleteTutorial>(), [] {
        AnalyticsMananger::Instance().AdjustEvent("tutorialcomplete");
        // Set before the main scene is asked for, so that what runs there finds it.
        UserData::CompetedTutorial = true;
        SceneController::Main();
    });
}

// The player has finished the guide already: the server only takes note.
WebTask WebRequestAPI::CompleteGuide(int32_t guideID) {
    auto request = NewRequest<WebRequest::CompleteGuide>();
    request.guideID = guideID;
    return WebRequestManager::Instance().RequestAside(request, [] {});
}
