#include "common/wire/signing.h"

#include <stdexcept>

#include <openssl/evp.h>

#include "engine/encoding.h"
#include "engine/json.h"

std::optional<Signing::SecretKeyInfo> Signing::ReadKey(std::string_view key) {
    SecretKeyInfo info;
    const auto json = Encoding::FromBase64(key.substr(0, key.find('.')));
    if (!json || !ReadJson(*json, info)) return std::nullopt;
    return info;
}

DateTime Signing::DateWithoutKey(std::string_view usedKeyDate) {
    return DateTime::FromTicks(DateTime::FromText(usedKeyDate).Ticks() + 1);
}

std::string Signing::Digest(std::string_view path, std::string_view body, const SecretKeyInfo& key) {
    std::string text;
    text.reserve(path.size() + body.size() + key.Next.size() + key.Datetime.size());
    text.append(path).append(body).append(key.Next).append(key.Datetime);

    std::string digest(EVP_MAX_MD_SIZE, '\0');
    unsigned size = 0;
    if (!EVP_Digest(text.data(), text.size(), reinterpret_cast<unsigned char*>(digest.data()), &size, EVP_sha256(),
                    nullptr))
        throw std::runtime_error("a request can't be signed: SHA-256 is missing");
    digest.resize(size);
    return Encoding::ToBase64(digest);
}

std::optional<std::string> Signing::Sign(std::string_view key, std::string_view path, std::string_view body) {
    const auto info = ReadKey(key);
    if (!info) return std::nullopt;
    return std::string(key).append(".").append(Digest(path, body, *info));
}
