#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// A number for a text that is the same on every device and in every version: for names of what is kept, not for
// secrets.
namespace GameUtil {
int32_t GetHashCode(std::string_view text);
inline int32_t GetTempleteHashCode(std::string_view text) { return GetHashCode(text); }
// Under which name something of a group is kept: "island-96354" for "abc".
std::string GetKeyChainName(std::string_view group, std::string_view key);
}  // namespace GameUtil
