#pragma once

#include <string>
#include <string_view>

// Texts by the letters that people see: "é" is one however it is written, and so is a family of emoji.
namespace Letters {
constexpr size_t MostOfName = 12;

size_t Count(std::string_view text);
// The beginning of the text with at most so many letters.
std::string_view First(std::string_view text, size_t count);
// Without the blanks at both ends, those of all languages.
std::string_view Trimmed(std::string_view text);

// Whether the typefaces hold all of them, and lines run their way.
bool AreDrawn(std::string_view text);

// What of a text can be a name: the first letters that can be drawn, without blanks around them or a tower of accents
// on one. Empty where there is nothing to see.
std::string AsName(std::string_view text);
inline bool IsName(std::string_view text) { return !text.empty() && AsName(text) == text; }
}  // namespace Letters
