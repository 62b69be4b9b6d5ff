#pragma once

#include <filesystem>
#include <string>

// A path that a shell takes for one word, also from a folder like "Jo's games".
inline std::string ShellWord(const std::filesystem::path& path) {
    std::string word = "'";
    for (const char letter : path.string()) word += letter == '\'' ? "'\\''" : std::string(1, letter);
    return word + "'";
}
