#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "common/date_time.h"
#include "engine/reflect.h"

// How the game proves that a request is its own. Each reply of the server brings a key that signs one request:
//     if (T::Endpoint.isSigned) headers[Signing::SecretHeader] = Signing::Sign(key, "/" + request.uri, body);
// The server makes the keys and reckons the same digest from what arrives.
namespace Signing {
constexpr const char* SecretHeader = "secretInfo";     // requests: key and digest; replies: the next key
constexpr const char* OverlapHeader = "OverlapToken";  // which sign-in a request belongs to
constexpr const char* MarkHeader = "RequestMark";  // requests: another one each time, but for further tries of the same

// What stands in the first part of a key, which ends at a point: base64 of this as JSON.
struct SecretKeyInfo {
    std::string Id, Next, Datetime;
    FIELDS(Id, Next, Datetime)
};

// None for what isn't a key.
std::optional<SecretKeyInfo> ReadKey(std::string_view key);

// What a signed request tells of the player is dated by its key; without one, right after the key that was used last.
DateTime DateWithoutKey(std::string_view usedKeyDate);

// SHA-256 over all of it, in base64. The path begins with a slash; the body is empty for a GET, else its exact bytes.
std::string Digest(std::string_view path, std::string_view body, const SecretKeyInfo& key);

// The value of the secret header for one request; none when the key can't be read.
std::optional<std::string> Sign(std::string_view key, std::string_view path, std::string_view body);
}  // namespace Signing
