/*
 * Describes the messages of live events: one broad Services call that brings notices, mail and the
 * state of the events together, and narrower calls for the season pass, the flip cards and
 * looting. Actions built on SyncData carry that data along with their own fields, while the
 * refreshing calls put what varies into the path. Where a reply holds an event's state, it uses
 * the same ServerParameter types as Services.
 */
#pragma once

#include <optional>

#include "common/wire/server_parameter.h"
#include "common/wire/sync_data.h"
#include "common/wire/web_request.h"
#include "common/wire/web_response.h"

// Live events.
namespace WebResponse {
struct Services : Response {
    std::vector<ServerParameter::Notices> userNotices;
    std::vector<ServerParameter::Mail> userMailBox;
    std::vector<ServerParameter::Event> userEvent;
    // Optional, as are the three below, so a reader must check for a value before using it; an
    // event can be missing from the reply.
    std::optional<ServerParameter::EventSurpriseShop> userEventSurpriseShop;
    std::optional<ServerParameter::EventSeasonPass> userEventSeasonPass;
    std::optional<ServerParameter::EventFlipCard> userFlipCard;
    std::optional<ServerParameter::EventLooting> userLooting;
    std::vector<ServerParameter::Item> given;
    std::vector<ServerParameter::Item> taken;  // what had come for passes that are given back
    bool refreshDailyContent = false;
    FIELDS_AFTER(Response, userNotices, userMailBox, userEvent, userEventSurpriseShop, userEventSeasonPass,
                 userFlipCard, userLooting, given, taken, refreshDailyContent)
};

struct RefreshSeasonPassQuest : Response {
    // Not optional here, unlike in Services: this reply is about the season pass alone.
    ServerParameter::EventSeasonPass userEventSeasonPass;
    FIELDS_AFTER(Response, userEventSeasonPass)
};

// Brings the state of the cards together with the items given, so both can be applied in one step.
struct FlipCard : Response {
    ServerParameter::EventFlipCard userFlipCard;
    std::vector<ServerParameter::Item> given;
    FIELDS_AFTER(Response, userFlipCard, given)
};

struct RefreshFlipCardSetting : Response {
    ServerParameter::EventFlipCard userFlipCard;
    FIELDS_AFTER(Response, userFlipCard)
};
}  // namespace WebResponse

namespace WebRequest {
struct Services : Request {
    static constexpr auto Endpoint = Post<WebResponse::Services>("api/v1/Services", Unsigned);
    std::vector<ServerParameter::EventSeasonPassQuest> doing;  // of the season, as far as they were done
    std::vector<int64_t> unheard;  // earlier requests that were paid, and whose replies have never been applied
    FIELDS_AFTER(Request, doing, unheard)
};

struct RefreshSeasonPassQuest : Request {
    static constexpr auto Endpoint =
        Get<WebResponse::RefreshSeasonPassQuest>("api/v1/Services/RefreshSeasonPassQuest/{0}");
};

struct CompleteSeasonPassQuest : SyncData {
    static constexpr auto Endpoint = Post("api/v1/Services/CompleteSeasonPassQuest");
    int32_t completeID = 0;
    // The same kind of list as in Services, so progress on the quests goes along with the
    // completion.
    std::vector<ServerParameter::EventSeasonPassQuest> doing;
    FIELDS_AFTER(SyncData, completeID, doing)
};

struct SeasonPassRewardGet : SyncData {
    static constexpr auto Endpoint = Post("api/v1/Services/SeasonPassRewardGet");
    int32_t level = 0;
    bool pay = false;
    FIELDS_AFTER(SyncData, level, pay)
};

struct FlipCard : SyncData {
    static constexpr auto Endpoint = Post<WebResponse::FlipCard>("api/v1/Services/FlipCard");
    int32_t index = 0;
    FIELDS_AFTER(SyncData, index)
};

struct RefreshFlipCardSetting : Request {
    static constexpr auto Endpoint =
        Get<WebResponse::RefreshFlipCardSetting>("api/v1/Services/RefreshFlipCardSetting/{0}");
};

struct WatchingAdvertisementFlipCardEvent : Request {
    // A Get without fields or a particular reply type; a caller who needs the state of the cards
    // finds it in the reply to RefreshFlipCardSetting.
    static constexpr auto Endpoint = Get("api/v1/Services/WatchingAdvertisementFlipCardEvent/{0}");
};

struct AdvertisementPassFlipCardEvent : Request {
    static constexpr auto Endpoint = Get("api/v1/Services/AdvertisementPassFlipCardEvent/{0}");
};

// Built on Request rather than SyncData, unlike FlipCard, so it sends just the Id on top of the
// common part.
struct LootingEventGet : Request {
    static constexpr auto Endpoint = Post("api/v1/Services/LootingEventGet");
    int32_t Id = 0;
    FIELDS_AFTER(Request, Id)
};
}  // namespace WebRequest
