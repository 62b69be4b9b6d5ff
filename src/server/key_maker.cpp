/*
 * Makes and checks keys of the form text.code, to which a signed request adds a third part, the
 * digest of its path and body. The code is made with the server's secret, so a key is known again
 * without being stored; whether it was used is for the caller to know.
 */
#include "server/key_maker.h"

#include <openssl/crypto.h>

#include "common/game_util.h"
#include "engine/encoding.h"
#include "engine/json.h"
#include "engine/random.h"

namespace {
constexpr size_t SecretBytes = 16;

// The sizes are compared first, as CRYPTO_memcmp reads the same number of bytes from both. Its
// time doesn't depend on where they differ.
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

KeyMaker::Key KeyMaker::Make(DateTime now) const {
    const Signing::SecretKeyInfo info{.Id = NewId(), .Next = RandomText(SecretBytes), .Datetime = now.ToText()};
    const std::string text = Encoding::ToBase64(WriteJson(info));
    return {info.Id, text + "." + Signing::Code(m_secret, text)};
}

std::optional<Signing::SecretKeyInfo> KeyMaker::Check(std::string_view signature, std::string_view path,
                                                      std::string_view body) const {
    // In "ab.cd.ef" the dots are at 2 and 5, so the code is the 5 - 2 - 1 = 2 characters from 3
    // on. A single dot is found twice and refused.
    const size_t code = signature.find('.'), digest = signature.rfind('.');
    if (code == std::string_view::npos || code == digest) return std::nullopt;
    if (!IsSame(signature.substr(code + 1, digest - code - 1), Signing::Code(m_secret, signature.substr(0, code))))
        return std::nullopt;
    auto info = Signing::ReadKey(signature);
    if (!info || !IsSame(signature.substr(digest + 1), Signing::Digest(path, body, *info))) return std::nullopt;
    return info;
}

// No key holds a space, so no key's code is such a secret.
std::string KeyMaker::SecretOf(std::string_view token) const {
    return Signing::Code(m_secret, std::string("proofs for ").append(token));
}

bool KeyMaker::IsProven(std::string_view proof, std::string_view token, std::string_view mark, std::string_view verb,
                        std::string_view path, std::string_view body) const {
    return IsSame(proof, Signing::Prove(SecretOf(token), mark, verb, path, body));
}
