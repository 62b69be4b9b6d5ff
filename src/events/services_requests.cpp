/*
 * Fetches mail, gifts and events in one request and takes them over into the player's data. The
 * time of the refresh is set before anything is unpacked, so it counts even if the unpacking goes
 * wrong. The header and the callback come last and see whatever was taken over.
 */
#include "economy/server_steps.h"
#include "engine/world.h"
#include "net/server_sync_time.h"
#include "net/web_request_api.h"
#include "player/game_event.h"
#include "player/mail_box.h"
#include "player/new_request.h"
#include "player/user_data.h"
#include "ui/ui_manager.h"

namespace {
void TakeOver(const WebResponse::Services& reply) {
    MailBox::Load(reply.userMailBox);
    GrantItems(reply.given, false, true);
    GameEvent::Load(reply.userEvent);
    // The general events go in before these checks, and an event's own data is loaded only if its
    // check passes.
    if (GameEvent::Has("surpriseshop")) GameEvent::Load(reply.userEventSurpriseShop);
    if (GameEvent::Has("seasonpass")) GameEvent::Load(reply.userEventSeasonPass, false);
    if (GameEvent::Has("flipcard")) GameEvent::Load(reply.userFlipCard);
    if (GameEvent::Has("looting")) GameEvent::Load(reply.userLooting);
}
}  // namespace

WebTask WebRequestAPI::RefreshServices(Callback<> callback) {
    return WebRequestManager::Instance().Request(
        NewRequest<WebRequest::Services>(), [callback](const WebResponse::Services& reply) {
            GameEvent::LastRefresh = Now();
            if (reply.refreshDailyContent) UserData::DailyGiftRepeatPurchasesCount = 0;
            // Whatever is wrong with an event, the game goes on.
            World::Try(nullptr, "taking over mail and events", [&] { TakeOver(reply); });
            UIManager::Instance().Refresh<class UIHeader>();
            callback();
        });
}
