/*
 * Sends the requests that concern the player's account and acts on the replies. The two
 * authentication requests share LetIn, which stores the session's keys and the user's ID before it
 * calls back. Fetching or creating the account then fills UserData and picks the scene: a fetched
 * account passes through Enter, which checks the save file first, while a new one goes straight to
 * the tutorial.
 */
#include "player/account_requests.h"

#include "common/game_util.h"
#include "common/wire/account_operations.h"
#include "core/scene_controller.h"
#include "data/localization.h"
#include "data/user_prefs.h"
#include "data/words.h"
#include "net/support_mail.h"
#include "net/web_request_manager.h"
#include "player/new_request.h"
#include "player/user_data.h"
#include "player/user_guides.h"
#include "ui/game_notification_manager.h"
#include "ui/ui_message_popup.h"

namespace {
WebRequestManager& Server() { return WebRequestManager::Instance(); }

// The player is let in, or told why not.
auto LetIn(const Callback<void(bool newUserAccount)>& callback) {
    // Holds a copy of the callback, since the reply comes after the request function has returned.
    return [callback](const WebResponse::Authentication& reply) {
        Server().SecretKey = reply.secretKey;
        Server().OverlapToken = reply.overlapToken;
        // A blocked player stops here: UserID stays as it was and the callback does not run,
        // though the two keys above are already replaced.
        if (GameUtil::IsSameWord(reply.status, "block")) return ShowAccountPopup(reply.message);
        // The exchange stores the new ID and yields the old one, so notifications are cleared only
        // when the user changes; signing in again as the same one keeps them.
        if (std::exchange(UserData::UserID, reply.userID) != reply.userID) GameNotificationManager::Instance().Clear();
        callback(reply.newUserAccount);
    };
}

// Without the save file the island would be half empty, and be saved so: the player has a word in that.
void Enter(const WebResponse::UserAccount& user) {
    constexpr int32_t UnreadableText = 20047, GoOnText = 20048;
    const std::string key = GameUtil::ToBase64Url(user.uid);
    // Nothing is loaded until the player has answered. Both answers come back through Enter, so
    // the file is checked again each time, and the popup returns for as long as it is found
    // unreadable.
    if (UserPrefs::IsUnreadable(key))
        return UIMessagePopup::Ask({.m_titleText = Text(Words::SomethingWentWrong),
                                    .m_messageText = Text(UnreadableText),
                                    .m_positiveBtnText = Text(GoOnText),
                                    .m_negativeBtnText = Text(Words::TryAgain),
                                    .m_positive =
                                        [user, key] {
                                            // Has to come before Enter, which would otherwise meet
                                            // the same unreadable file and ask again.
                                            UserPrefs::PutAside(key);
                                            Enter(user);
                                        },
                                    .m_negative = [user] { Enter(user); },
                                    .m_noLeads = true});
    // Comes before the choice of scene, which reads UserData.
    UserData::Init(user);
    if (UserData::CompetedTutorial)
        SceneController::Main();
    else
        SceneController::Tutorial();
}
}  // namespace

WebTask WebRequestAPI::Authentication(const std::string& platformType, const std::string& token,
                                      Callback<void(bool newUserAccount)> callback) {
    WebRequest::Authentication request;
    WebRequest::Address(request, {});
    // Sent in lower case, as in LinkWithProvider, so the caller's spelling does not matter: "ABC"
    // goes out as "abc".
    request.platformType = GameUtil::ToLower(platformType);
    request.token = token;
    return Server().RequestAside(request, LetIn(callback));
}

WebTask WebRequestAPI::AuthenticationKit(const std::string& appid, const std::string& certificationKey,
                                         const std::string& authorization, const std::string& did, int64_t playerID,
                                         Callback<void(bool newUserAccount)> callback) {
    WebRequest::AuthenticationKit request;
    WebRequest::Address(request, {});
    request.app_id = appid;
    request.kit_certification_key = certificationKey;
    request.Authorization = authorization;
    request.did = did;
    request.player_id = playerID;
    // The same handler as for Authentication, so a block, a change of user and the callback are
    // treated alike.
    return Server().RequestAside(request, LetIn(callback));
}

WebTask WebRequestAPI::CreateUserAccount() {
    return Server().RequestAside(NewRequest<WebRequest::CreateUserAccount>(),
                                 [](const WebResponse::CreateUserAccount& reply) {
                                     GameNotificationManager::Instance().Clear();  // they were about another whale
                                     // Skips the check in Enter and the tutorial flag: a new
                                     // account starts with the tutorial in any case.
                                     UserData::Init(reply.user);
                                     SceneController::Tutorial();
                                 });
}

WebTask WebRequestAPI::GetUserAccount() {
    constexpr int32_t IsDeletedText = 129;
    return Server().RequestAside(NewRequest<WebRequest::GetUserAccount>(),
                                 [](const WebResponse::GetUserAccount& reply) {
                                     // Returns before Enter, so a deleted account neither fills
                                     // UserData nor opens a scene.
                                     if (reply.user.deletedAccount) return ShowAccountPopup(Text(IsDeletedText));
                                     Enter(reply.user);
                                 });
}

WebTask WebRequestAPI::DeleteUserAccount() {
    return Server().Request(NewRequest<WebRequest::DeleteUserAccount>(), [] {
        // All of this waits for the reply, so the local data is still there while the request is
        // under way. The restart comes last, when the player's data has been dropped.
        UserData::SetInit(false);  // nothing reminds of that island any more
        UserPrefs::DeletePlayer();
        SceneController::Restart();
    });
}

WebTask WebRequestAPI::LinkWithProvider(const std::string& platformType, const std::string& platformId,
                                        const std::string& token, Callback<> callback) {
    auto request = NewRequest<WebRequest::LinkWithProvider>();
    request.platformType = GameUtil::ToLower(platformType);
    request.platformId = platformId;
    request.token = token;
    return Server().Request(request, [callback] { callback(); });
}

WebTask WebRequestAPI::RefreshFCM(const std::string& token, Callback<> callback) {
    auto request = NewRequest<WebRequest::RefreshFCM>();
    request.token = token;
    return Server().RequestAside(request, [callback] { callback(); });
}
