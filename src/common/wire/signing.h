#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/reflect.h"

// How the game proves that a request is its own. Each reply of the server brings a key that signs one request:
//     if (T::Endpoint.isSigned) headers[Signing::SecretHeader] = Signing::Sign(key, "/" + request.uri, body);
// The server makes the keys and reckons the same digest from what arrives. But the key travels with the request, and
// some go without one. So our server also hands out a secret at the sign-in, with which the game proves each request;
// other servers pass over the headers for it.
namespace Signing {
constexpr const char* SecretHeader = "secretInfo";     // requests: key and digest; replies: the next key
constexpr const char* OverlapHeader = "OverlapToken";  // which sign-in a request belongs to
constexpr const char* MarkHeader = "RequestMark";      // requests: a RequestMark, the same in all tries
constexpr const char* ProofHeader = "RequestProof";    // requests: what Prove answers
constexpr const char* SignInHeader = "SignInInfo";     // the reply to a sign-in: a SignInInfo

// What stands in the first part of a key, which ends at a point: base64 of this as JSON.
struct SecretKeyInfo {
    std::string Id, Next, Datetime;
    FIELDS(Id, Next, Datetime)
};

// None for what isn't a key.
std::optional<SecretKeyInfo> ReadKey(std::string_view key);

// SHA-256 over all of it, in base64. The path begins with a slash; the body is empty for a GET, else its exact bytes.
std::string Digest(std::string_view path, std::string_view body, const SecretKeyInfo& key);

// The value of the secret header for one request; none when the key can't be read.
std::optional<std::string> Sign(std::string_view key, std::string_view path, std::string_view body);

// A code over the text that only the owner of the secret can make: HMAC with SHA-256, in base64.
std::string Code(std::string_view secret, std::string_view text);

// That a request with this mark comes from whoever has the secret of the sign-in.
std::string Prove(std::string_view secret, std::string_view mark, std::string_view verb, std::string_view path,
                  std::string_view body);
}  // namespace Signing
