#pragma once

#include "common/wire/web_request.h"
#include "common/wire/web_response.h"

// The game's look at the clock, which also brings what everybody shall know.
namespace WebResponse {
// A notice for everybody. messages is a JSON text: language to notice.
struct PublicNotice {
    int64_t ridx = 0;
    std::string messages;
    FIELDS(ridx, messages)
};

struct HealthCheck : Response {
    std::vector<PublicNotice> publicNotices;
    FIELDS_AFTER(Response, publicNotices)
};
}  // namespace WebResponse

namespace WebRequest {
struct HealthCheck : Request {
    static constexpr auto Endpoint = Get<WebResponse::HealthCheck>("api/v1/HC/{0}", Unsigned);
};
}  // namespace WebRequest
