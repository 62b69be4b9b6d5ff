/*
 * Sends a health check for the player and turns the notices in the reply into messages. Which
 * notices have been dealt with is kept in UserPrefs under their ridx, so none is queued twice. The
 * callback runs at once when nothing was queued, and otherwise goes along with the messages.
 */
#include "net/health_requests.h"

#include <fmt/format.h>

#include "common/wire/health_operations.h"
#include "data/localization.h"
#include "data/signed_in.h"
#include "data/user_prefs.h"
#include "data/words.h"
#include "engine/log.h"
#include "net/web_request_manager.h"
#include "ui/game_notification_manager.h"

namespace {
// Queues the notices that this player hasn't seen here yet. Answers whether there were any.
bool ShowNotices(const std::vector<WebResponse::PublicNotice>& notices, const Callback<>& seen) {
    bool any = false;
    for (const WebResponse::PublicNotice& notice : notices) {
        const std::string key = fmt::format("PUBLIC-NOTICES-{}", notice.ridx);
        // A notice without messages isn't marked, so it can still be shown when it comes again
        // with some.
        if (notice.messages.empty() || UserPrefs::GetBool(key, false)) continue;
        // Marked before the text is read: one that can't be read is logged once, not at each
        // check.
        UserPrefs::SetBool(key, true);
        std::map<std::string, std::string> messages;
        if (!ReadJson(notice.messages, messages)) {
            Log::Warning("notice {} can't be read", notice.ridx);
            continue;
        }
        auto message = std::make_shared<SystemNotificationArgument>();
        message->MessageContent::m_titleText = Text(Words::Notice);
        message->m_messageText = Localization::GetText(messages);
        message->m_positiveBtnText = Text(Words::Ok);
        message->m_positive = seen;
        GameNotificationManager::Instance().AddLast(std::move(message));
        any = true;
    }
    return any;
}
}  // namespace

WebTask WebRequestAPI::HealthCheck(Callback<> callback) {
    WebRequest::HealthCheck request;
    WebRequest::Address(request, UserData::UserID);
    return WebRequestManager::Instance().RequestAside(request, [callback](const WebResponse::HealthCheck& reply) {
        // With notices on the way, the player's tap on one of them goes on.
        if (!ShowNotices(reply.publicNotices, callback)) callback();
    });
}
