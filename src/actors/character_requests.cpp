#include "net/web_request_api.h"
#include "player/new_request.h"
#include "ui/ui_manager.h"

WebTask WebRequestAPI::UpadateAffection(const std::string& characterID, int32_t doing, Callback<> callback) {
    auto request = NewRequest<WebRequest::UpdateCharacterAffection>();
    request.characterID = characterID;
    request.doing = doing;
    return WebRequestManager::Instance().Request(request, [callback] {
        callback();
        UIManager::Instance().SetScreenUnlock();
    });
}
