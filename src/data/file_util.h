#pragma once

#include <optional>
#include <string>
#include <string_view>

// Text files of this device's private folder, plain or zipped.
class FileUtil {
public:
    // The whole file or nothing of it; false when the disk refuses. The file from before can have another name then.
    static bool WriteFile(std::string_view path, std::string_view text, bool isCompress,
                          std::string_view pathForBefore = {});
    // None when it isn't there or isn't what it should be.
    static std::optional<std::string> ReadFile(std::string_view path, bool isCompress);
};
