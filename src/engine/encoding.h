#pragma once

#include <optional>
#include <string>
#include <string_view>

// Bytes in other clothes.
namespace Encoding {
// Standard base64, with padding and without line breaks.
std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text);

// The units of a text in UTF-8. What isn't any becomes U+FFFD.
std::u16string ToUtf16(std::string_view text);

// The 32 bytes of the digest SHA-256.
std::string Sha256(std::string_view bytes);

// One gzip stream, at the strongest level.
std::string Zip(std::string_view bytes);
// None for anything that doesn't begin with a whole, sound stream, or when it would grow beyond the limit.
std::optional<std::string> Unzip(std::string_view bytes, size_t limit = 64 << 20);
// What can be read of a damaged stream, perhaps nothing.
std::string Salvage(std::string_view bytes, size_t limit = 64 << 20);
}  // namespace Encoding
