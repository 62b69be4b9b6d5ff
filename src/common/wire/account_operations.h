/*
 * Describes the messages for signing in and for creating, reading, linking and deleting an
 * account. Each request names its verb and path in Endpoint, and its reply type where it has a
 * particular one. Both ways of signing in share one reply type, and creating and reading both
 * answer with a UserAccount.
 */
#pragma once

#include "common/wire/user_account.h"
#include "common/wire/web_request.h"
#include "common/wire/web_response.h"

// Signing in, and what a sign-in is good for.
namespace WebResponse {
struct Authentication : Response {
    std::string userID;
    bool newUserAccount = false;
    std::string secretKey, status, message, overlapToken;
    FIELDS_AFTER(Response, userID, newUserAccount, secretKey, status, message, overlapToken)
};

struct CreateUserAccount : Response {
    UserAccount user;
    FIELDS_AFTER(Response, user)
};

struct GetUserAccount : Response {
    UserAccount user;
    FIELDS_AFTER(Response, user)
};
}  // namespace WebResponse

namespace WebRequest {
struct Authentication : Request {
    // The only request here marked Unsigned.
    static constexpr auto Endpoint = Post<WebResponse::Authentication>("api/v1/Authentication", Unsigned);
    std::string platformType, token;
    FIELDS_AFTER(Request, platformType, token)
};

struct AuthenticationKit : Request {
    // Answered with the same type as Authentication, so both sign-ins can be handled alike once
    // the reply is there.
    static constexpr auto Endpoint = Post<WebResponse::Authentication>("api/v1/AuthenticationKit");
    std::string app_id, kit_certification_key, Authorization, did;
    int64_t player_id = 0;
    FIELDS_AFTER(Request, app_id, kit_certification_key, Authorization, did, player_id)
};

struct CreateUserAccount : Request {
    static constexpr auto Endpoint = Post<WebResponse::CreateUserAccount>("api/v1/CreateUserAccount");
};

struct GetUserAccount : Request {
    // Adds no fields to Request; what varies goes into the path at {0}.
    static constexpr auto Endpoint = Get<WebResponse::GetUserAccount>("api/v1/GetUserAccount/{0}");
};

struct DeleteUserAccount : Request {
    // Names no reply type, unlike creating and reading.
    static constexpr auto Endpoint = Post("api/v1/DeleteUserAccount");
};

struct LinkWithProvider : Request {
    static constexpr auto Endpoint = Put("api/v1/LinkWithProvider");
    std::string platformType, platformId, token;
    FIELDS_AFTER(Request, platformType, platformId, token)
};

struct RefreshFCM : Request {
    static constexpr auto Endpoint = Put("api/v1/RefreshFCM");
    std::string token;
    FIELDS_AFTER(Request, token)
};
}  // namespace WebRequest
