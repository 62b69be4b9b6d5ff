#include "economy/services_requests.h"

#include "common/wire/event_operations.h"
#include "core/changes.h"
#include "economy/server_steps.h"
#include "engine/world.h"
#include "net/web_request_manager.h"
#include "player/game_event.h"
#include "player/mail_box.h"
#include "player/missed_changes.h"
#include "player/new_request.h"
#include "player/purchase_record.h"
#include "player/season_pass_container.h"

namespace {
void TakeOver(const WebResponse::Services& reply) {
    GameEvent::Save();  // what was done for the season since the server was asked counts as well
    MailBox::Load(reply.userMailBox);
    GrantItems(reply.given, false, true);
    for (const ServerParameter::Item& item : reply.taken) TakeCost(item.itemID, BigInt::FromText(item.count));
    GameEvent::Load(reply.userEvent);
    // An event whose state didn't come has no button.
    const auto load = [](const char* kind, const auto& state, auto... more) {
        if (GameEvent::Has(kind) && state) GameEvent::Load(*state, more...);
    };
    load("surpriseshop", reply.userEventSurpriseShop);
    load("seasonpass", reply.userEventSeasonPass, false);
    load("flipcard", reply.userFlipCard);
    load("looting", reply.userLooting);
}
}  // namespace

WebTask WebRequestAPI::RefreshServices(Callback<> callback) {
    GameEvent::Save();
    auto request = NewRequest<WebRequest::Services>();
    request.doing = SeasonPassContainer::Saved();
    request.unheard = MissedChanges::Unheard();
    return WebRequestManager::Instance().RequestAside(request, [callback](const WebResponse::Services& reply) {
        GameEvent::LastRefresh = DateTime::FromText(reply.serverTime);  // a new day may have begun since
        if (reply.refreshDailyContent) UserData::DailyGiftRepeatPurchasesCount = 0;
        // Whatever is wrong with an event, the game goes on.
        World::Try(nullptr, "taking over mail and events", [&] { TakeOver(reply); });
        Changes::Note(Change::Events);
        callback();
    });
}
