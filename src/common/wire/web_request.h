#pragma once

#include <algorithm>
#include <array>
#include <span>
#include <string_view>

#include "common/wire/web_response.h"
#include "engine/json.h"

// What the game asks of its server. Plain data, written and read as JSON by field name; the game fills the snapshot of
// its state when it builds a request, the server reads the same records.
//
// Endpoint is all that both sides need to know of an operation: the verb, the reply, and where it goes below the
// server's address. In the path {0} is the user id; {1} and {2} are values that the request has there only.
namespace WebRequest {
template<class R> struct EndpointOf {
    using Reply = R;
    std::string_view verb, path;
    bool isSigned;  // uses up a key (signing.h)
};
constexpr bool Unsigned = false;

template<class R = WebResponse::Response> constexpr EndpointOf<R> Get(std::string_view path, bool isSigned = true) {
    return {"GET", path, isSigned};
}
template<class R = WebResponse::Response> constexpr EndpointOf<R> Post(std::string_view path, bool isSigned = true) {
    return {"POST", path, isSigned};
}
template<class R = WebResponse::Response> constexpr EndpointOf<R> Put(std::string_view path, bool isSigned = true) {
    return {"PUT", path, isSigned};
}
template<class T> using ReplyOf = typename decltype(T::Endpoint)::Reply;

struct Request {
    std::string userID;
    std::string uri;
    FIELDS(userID, uri)
};

std::string FillPath(std::string_view path, const std::string& userID, std::span<const std::string> values);
inline std::string PathValue(int32_t value) { return std::to_string(value); }
inline std::string PathValue(std::string value) { return value; }

// Fills in who asks and where the request goes, with the values that its path has besides the user id.
template<class T, class... Values> void Address(T& request, const std::string& userID, const Values&... values) {
    constexpr auto places = std::ranges::count(T::Endpoint.path, '{');
    static_assert(sizeof...(values) == std::max<size_t>(places, 1) - 1, "the path has more values, or fewer");
    const std::array<std::string, sizeof...(values)> texts{PathValue(values)...};
    request.userID = userID;
    request.uri = FillPath(T::Endpoint.path, userID, texts);
}

// What a request holds, for people. Those of a sign-in hold secrets: they are never logged.
template<std::derived_from<Request> T> std::string ToString(const T& request) { return WriteReadableJson(request); }
}  // namespace WebRequest
