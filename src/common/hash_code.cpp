/*
 * Hashes the UTF-16 units of a text, so the result doesn't depend on how UTF-8 splits them.
 */
#include "common/hash_code.h"

#include "engine/encoding.h"

int32_t GameUtil::GetHashCode(std::string_view text) {
    uint32_t hash = 0;
    // Unsigned, so that overflow wraps; "ab" is 97 * 31 + 98 = 3105.
    for (const char16_t unit : Encoding::ToUtf16(text)) hash = hash * 31 + unit;
    return static_cast<int32_t>(hash);
}

std::string GameUtil::GetKeyChainName(std::string_view group, std::string_view key) {
    return std::string(group) + '-' + std::to_string(GetHashCode(key));
}
