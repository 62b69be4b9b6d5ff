#include "core/analytics_mananger.h"
#include "core/scene_controller.h"
#include "economy/server_steps.h"
#include "net/web_request_api.h"
#include "player/user_data.h"

WebTask WebRequestAPI::CompeteTutorial() {
    return WebRequestManager::Instance().RequestPost<WebResponse::Response>(
        WithSnapshot<WebRequest::CompleteTutorial>(), [](const WebResponse::Response&) {
            AnalyticsMananger::Instance().AdjustEvent("tutorialcomplete");
            UserData::CompetedTutorial = true;
            SceneController::Main();
        });
}

// The player has finished the guide already: the server only takes note.
WebTask WebRequestAPI::CompleteGuide(int32_t guideID) {
    auto request = Addressed<WebRequest::CompleteGuide>();
    request.guideID = guideID;
    return WebRequestManager::Instance().RequestPost<WebResponse::Response>(request,
                                                                            [](const WebResponse::Response&) {});
}
