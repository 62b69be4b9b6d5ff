/*
 * Reads the server's keys, signs requests with them, and makes the codes that prove requests by
 * the secret of the sign-in. Sign goes through ReadKey and Digest; Prove lays out its text and
 * leaves the code to Code, which store receipts use as well.
 */
#include "common/wire/signing.h"

#include <stdexcept>

#include <openssl/evp.h>
#include <openssl/hmac.h>

#include "engine/encoding.h"
#include "engine/json.h"

std::optional<Signing::SecretKeyInfo> Signing::ReadKey(std::string_view key) {
    SecretKeyInfo info;
    // Without a point, find gives npos and substr takes the whole key.
    const auto json = Encoding::FromBase64(key.substr(0, key.find('.')));
    if (!json || !ReadJson(*json, info)) return std::nullopt;
    return info;
}

std::string Signing::Digest(std::string_view path, std::string_view body, const SecretKeyInfo& key) {
    std::string text;
    text.reserve(path.size() + body.size() + key.Next.size() + key.Datetime.size());
    text.append(path).append(body).append(key.Next).append(key.Datetime);
    return Encoding::ToBase64(Encoding::Sha256(text));
}

std::optional<std::string> Signing::Sign(std::string_view key, std::string_view path, std::string_view body) {
    const auto info = ReadKey(key);
    if (!info) return std::nullopt;
    // The key goes along unchanged, with the digest behind one more point: abc.def becomes
    // abc.def.digest.
    return std::string(key).append(".").append(Digest(path, body, *info));
}

std::string Signing::Code(std::string_view secret, std::string_view text) {
    std::string code(EVP_MAX_MD_SIZE, '\0');
    unsigned size = 0;
    if (!HMAC(EVP_sha256(), secret.data(), static_cast<int>(secret.size()),
              reinterpret_cast<const unsigned char*>(text.data()), text.size(),
              reinterpret_cast<unsigned char*>(code.data()), &size))
        throw std::runtime_error("nothing can be proven: SHA-256 is missing");
    // The buffer has room for the longest digest, but SHA-256 fills only 32 bytes; the rest would
    // otherwise end up in the base64.
    code.resize(size);
    return Encoding::ToBase64(code);
}

std::string Signing::Prove(std::string_view secret, std::string_view mark, std::string_view verb, std::string_view path,
                           std::string_view body) {
    std::string text;
    // Each of these ends with a line break, which keeps it apart from the next; the body follows
    // last, as it is.
    for (const std::string_view line : {mark, verb, path}) text.append(line).append("\n");
    return Code(secret, text.append(body));
}
