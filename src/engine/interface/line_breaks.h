#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// The bytes at which a new line of the text may begin, by the rules of the language ("ja").
std::vector<uint32_t> LineBreaks(std::string_view text, const std::string& language);
