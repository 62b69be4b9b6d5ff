#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "common/date_time.h"
#include "common/wire/signing.h"

// Makes the keys that sign requests, and knows its own again: each ends with a code over the rest that takes this
// server's secret.
class KeyMaker {
public:
    explicit KeyMaker(std::string secret) : m_secret(std::move(secret)) {}

    struct Key {
        std::string id;
        std::string text;
    };
    Key Make(DateTime now) const;

    // The key of a signed request, when it is one of this maker's and the signature is right for the request.
    std::optional<Signing::SecretKeyInfo> Check(std::string_view signature, std::string_view path,
                                                std::string_view body) const;

    // What proves the requests of the sign-in with this token. It follows from the token, so nobody has to keep it.
    std::string SecretOf(std::string_view token) const;
    bool IsProven(std::string_view proof, std::string_view token, std::string_view mark, std::string_view verb,
                  std::string_view path, std::string_view body) const;

    // So many random bytes, in base64 that may stand in an address.
    static std::string RandomText(size_t bytes);
    // A name that nobody has had yet.
    static std::string NewId() { return RandomText(12); }
    // A text that tells nothing about what it was made from, and is the same for the same.
    static std::string Fingerprint(std::string_view text);

private:
    std::string m_secret;
};
