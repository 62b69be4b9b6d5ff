#include "server/key_maker.h"

#include <stdexcept>

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>

#include "common/game_util.h"
#include "engine/encoding.h"
#include "engine/json.h"
#include "engine/random.h"

namespace {
constexpr size_t SecretBytes = 16;

bool IsSame(std::string_view a, std::string_view b) {
    return a.size() == b.size() && CRYPTO_memcmp(a.data(), b.data(), a.size()) == 0;
}
}  // namespace

std::string KeyMaker::RandomText(size_t bytes) {
    std::string random(bytes, '\0');
    Random::FillSecure({reinterpret_cast<uint8_t*>(random.data()), random.size()});
    return GameUtil::ToBase64Url(random);
}

std::string KeyMaker::Fingerprint(std::string_view text) { return Signing::Digest(text, {}, {}); }

std::string KeyMaker::Code(std::string_view text) const {
    std::string code(EVP_MAX_MD_SIZE, '\0');
    unsigned size = 0;
    if (!HMAC(EVP_sha256(), m_secret.data(), static_cast<int>(m_secret.size()),
              reinterpret_cast<const unsigned char*>(text.data()), text.size(),
              reinterpret_cast<unsigned char*>(code.data()), &size))
        throw std::runtime_error("keys can't be made: SHA-256 is missing");
    code.resize(size);
    return Encoding::ToBase64(code);
}

KeyMaker::Key KeyMaker::Make(DateTime now) const {
    const Signing::SecretKeyInfo info{.Id = NewId(), .Next = RandomText(SecretBytes), .Datetime = now.ToText()};
    const std::string text = Encoding::ToBase64(WriteJson(info));
    return {info.Id, text + "." + Code(text)};
}

std::optional<Signing::SecretKeyInfo> KeyMaker::Check(std::string_view signature, std::string_view path,
                                                      std::string_view body) const {
    const size_t code = signature.find('.'), digest = signature.rfind('.');
    if (code == std::string_view::npos || code == digest) return std::nullopt;
    if (!IsSame(signature.substr(code + 1, digest - code - 1), Code(signature.substr(0, code)))) return std::nullopt;
    auto info = Signing::ReadKey(signature);
    if (!info || !IsSame(signature.substr(digest + 1), Signing::Digest(path, body, *info))) return std::nullopt;
    return info;
}
