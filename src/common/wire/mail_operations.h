/*
 * Describes the two mail requests, which add no fields and put three values into the path. Both
 * are answered with a list of letters, so one handler can serve both.
 */
#pragma once

#include "common/wire/server_parameter.h"
#include "common/wire/web_request.h"
#include "common/wire/web_response.h"

// Letters.
namespace WebResponse {
struct MailBox : Response {
    std::vector<ServerParameter::Mail> userMailBox;
    FIELDS_AFTER(Response, userMailBox)
};
}  // namespace WebResponse

namespace WebRequest {
struct GetRewardedMail : Request {
    static constexpr auto Endpoint = Put<WebResponse::MailBox>("api/v1/GetRewardedMail/{0}/{1}/{2}");
};

struct MailBox : Request {
    static constexpr auto Endpoint = Put<WebResponse::MailBox>("api/v1/MailBox/{0}/{1}/{2}");
};
}  // namespace WebRequest
