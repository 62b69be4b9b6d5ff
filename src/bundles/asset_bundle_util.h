#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "engine/json.h"

struct AssetBundleConst {
    static constexpr std::string_view m_bundlePrefix = "#";     // marks a folder as a bundle
    static constexpr std::string_view m_bundleSubPrefix = "-";  // between the folders in a bundle's name
    static constexpr std::string_view m_metaPrefix = ".meta";   // notes of other programs, which are no resources

    // The folder of the resources, with a separator at its end.
    static std::string GetResourcePath();
    static std::string GetSplitSeparator();
};

// How bundles are named, and what their packer does with files.
struct AssetBundleUtil {
    static constexpr const char* BuildPlatform = "aos";

    static bool IsBundleResource(std::string_view path);
    // The bundle in which a resource lies: "ui-common" for UI/#Common/Icon.png; empty when it lies in none. A path that
    // ends in # is a folder's, and with `build` every path is.
    static std::string GetBundleName(std::string_view path, bool build = false);
    // "Icon" for UI/#Common/Icon.png
    static std::string GetAssetName(std::string_view path);
    // Letters, digits, "-", "_" and ".", no point at the beginning, at most 200: it can be the name of a file anywhere.
    static bool IsPlainName(std::string_view name);

    // The data and a line end take the place of what the file held.
    static bool SaveFile(const std::string& filePath, std::string_view data);
    // A file of one folder, under the same name in another. False, with an error line, when it isn't there.
    static bool CopyToFile(const std::string& sourcePath, const std::string& destPath, const std::string& fileName);
    // Those directly in the folder, not those further down.
    static void DeleteAllFiles(const std::string& targetDirectory);
    static int32_t ConvertByteToKilobyte(int64_t bytes) { return static_cast<int32_t>(bytes / 1024); }

    template<class T> static std::string ToJSON(const std::map<std::string, T>& object) { return WriteJson(object); }
    // None when it is no JSON object of such values.
    template<class T> static std::optional<std::map<std::string, T>> FromJSON(std::string_view text) {
        std::map<std::string, T> object;
        return ReadJson(text, object) ? std::optional(std::move(object)) : std::nullopt;
    }
};
