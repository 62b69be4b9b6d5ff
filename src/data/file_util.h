#pragma once

#include <optional>
#include <string>
#include <string_view>

// Text files of this device's private folder, plain or zipped.
class FileUtil {
public:
    // The whole file or nothing of it; false when the disk refuses.
    static bool WriteFile(std::string_view path, std::string_view text, bool isCompress);
    // None when it isn't there or isn't what it should be.
    static std::optional<std::string> ReadFile(std::string_view path, bool isCompress);
};
