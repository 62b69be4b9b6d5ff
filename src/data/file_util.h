#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/json.h"

// Files of this device's private folder, plain or zipped.
class FileUtil {
public:
    static std::string Compress(std::string_view bytes);
    // None for what isn't one whole zipped stream.
    static std::optional<std::string> Decompress(std::string_view bytes);

    // The whole file or nothing of it; false when the disk refuses. The file from before can have another name then.
    static bool WriteFile(std::string_view path, std::string_view bytes, bool isCompress = false,
                          std::string_view pathForBefore = {});
    // None when it isn't there or isn't what it should be.
    static std::optional<std::string> ReadFile(std::string_view path, bool isCompress = false);

    // A record that was kept as JSON. None when there is nothing, and with a line in the log when that can't be read.
    template<class T> static std::optional<T> ReadJsonFile(std::string_view path, bool isCompress = false) {
        const auto bytes = ReadFile(path);
        return bytes ? ReadJsonData<T>(*bytes, isCompress, path) : std::nullopt;
    }
    template<class T>
    static std::optional<T> ReadJsonData(std::string_view bytes, bool isCompress = false, std::string_view name = {}) {
        if (bytes.empty()) return std::nullopt;
        T record{};
        std::string mistake = "it can't be unzipped";
        const auto text = isCompress ? Decompress(bytes) : std::string(bytes);
        if (text && ReadJson(*text, record, &mistake)) return record;
        LogInvalid(name, mistake);
        return std::nullopt;
    }

    // Whether both hold the same. Files that can't be read don't.
    static bool CompareFile(std::string_view first, std::string_view second);

private:
    static void LogInvalid(std::string_view name, std::string_view mistake);
};
