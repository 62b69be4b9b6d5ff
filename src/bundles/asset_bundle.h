#pragma once

#include <filesystem>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/reflect.h"

// Many resources in one file, as tools/bundles packs them. It never changes, and any thread may read it.
//
// The file: "BFB1", the CRC-32 of all that follows, and for each resource its name, its kind and its content, each with
// its length before it (eight bytes, the lowest first).
class AssetBundle {
public:
    struct Asset {
        std::string name;  // its path as a resource, "UI/#Common/Icon"
        std::string kind;  // the extension that its file had, ".png"
        std::string_view content;
    };

    // Null when the file is damaged, or no bundle. Its content stays on the disk until somebody reads it.
    static std::shared_ptr<const AssetBundle> Open(const std::filesystem::path& file);
    static std::shared_ptr<const AssetBundle> Read(std::string bytes);
    static std::string Write(std::span<const Asset> assets);
    // Whether it would open.
    static bool IsSound(std::string_view bytes) { return AssetBundle().Take(bytes); }

    const std::vector<Asset>& Assets() const { return m_assets; }
    // By its name without the folder; null when it isn't there.
    const Asset* Find(std::string_view assetName) const;

private:
    bool Take(std::string_view bytes);

    std::vector<Asset> m_assets;
    std::shared_ptr<const void> m_memory;  // what their contents lie in
};

// The content of each version: the only resource of a bundle that is called like the version.
struct AssetBundleManifest {
    static constexpr const char* AssetName = "AssetBundleManifest";

    struct Bundle {
        std::string name;
        std::string hash;
        std::vector<std::string> dependencies;  // bundles whose resources it names
        FIELDS(name, hash, dependencies)
    };
    std::vector<Bundle> bundles;
    FIELDS(bundles)

    // Of a bundle's bytes as they travel: 32 hexadecimal digits.
    static std::string HashOf(std::string_view bytes);
};
