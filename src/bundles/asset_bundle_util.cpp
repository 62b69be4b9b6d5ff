/*
 * Turns the path of a resource into the names of its bundle and its asset, and writes, copies and
 * deletes files for the packer. Nothing is kept between calls. SaveFile and CopyToFile log an
 * error line and answer false when they fail, while DeleteAllFiles reports nothing.
 */
#include "bundles/asset_bundle_util.h"

#include <filesystem>
#include <fstream>

#include "core/path_util.h"
#include "engine/log.h"
#include "engine/resources.h"

namespace fs = std::filesystem;

std::string AssetBundleConst::GetResourcePath() { return Resources::Root().string() + GetSplitSeparator(); }
std::string AssetBundleConst::GetSplitSeparator() { return {fs::path::preferred_separator}; }

bool AssetBundleUtil::IsBundleResource(std::string_view path) {
    return path.find(AssetBundleConst::m_bundlePrefix) != path.npos;
}

std::string AssetBundleUtil::GetBundleName(std::string_view path, bool build) {
    if (!IsBundleResource(path)) return {};
    std::string name = PathUtil::GetPathAltDirectorySeparator(std::string(path));
    if (!build && !name.ends_with(AssetBundleConst::m_bundlePrefix)) {
        // The search goes back from the asset's name to the slash before it, so
        // UI/#Common/Icon.png is cut to UI/#Common. Without a slash nothing is left.
        const size_t separator = name.rfind('/', name.rfind(GetAssetName(path)));
        name.resize(separator == name.npos ? 0 : separator);
    }
    // The root ends in a separator; otherwise a slash would remain in front and become a "-" in
    // the name.
    if (const std::string root = AssetBundleConst::GetResourcePath(); name.starts_with(root))
        name.erase(0, root.size());

    // UI/#Common becomes ui-common here. Only A to Z are lowered; other bytes stay as they are.
    std::string plain;
    for (const char letter : name) {
        if (letter == '/')
            plain += AssetBundleConst::m_bundleSubPrefix;
        else if (letter != AssetBundleConst::m_bundlePrefix[0])
            plain += letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter - 'A' + 'a') : letter;
    }
    return plain;
}

std::string AssetBundleUtil::GetAssetName(std::string_view path) {
    return fs::path(PathUtil::GetPathAltDirectorySeparator(std::string(path))).stem();
}

bool AssetBundleUtil::IsPlainName(std::string_view name) {
    const auto isPlain = [](char c) {
        return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '-' || c == '_' ||
               c == '.';
    };
    // Emptiness is tested first, since name[0] needs a character.
    return !name.empty() && name.size() <= 200 && name[0] != '.' && std::ranges::all_of(name, isPlain);
}

bool AssetBundleUtil::SaveFile(const std::string& filePath, std::string_view data) {
    std::ofstream file(filePath, std::ios::binary);
    file << data << '\n';
    // Closing writes out what is still buffered, so some disk errors show only after it.
    file.close();
    if (!file) Log::Error("{} can't be written", filePath);
    return !file.fail();
}

bool AssetBundleUtil::CopyToFile(const std::string& sourcePath, const std::string& destPath,
                                 const std::string& fileName) {
    std::error_code error;
    if (!fs::is_directory(sourcePath, error)) {
        Log::Error("Can't copy file - no directory : {}", sourcePath);
        return false;
    }
    fs::create_directories(destPath, error);
    const fs::path source = fs::path(sourcePath) / fileName;
    // This sets the error anew, so a folder that couldn't be made shows up as a failed copy.
    fs::copy_file(source, fs::path(destPath) / fileName, fs::copy_options::overwrite_existing, error);
    if (error) Log::Error("{} can't be copied: {}", source.string(), error.message());
    return !error;
}

void AssetBundleUtil::DeleteAllFiles(const std::string& targetDirectory) {
    std::error_code error;
    // Collected first, because removing files during the walk leaves open what the iterator still
    // meets.
    std::vector<fs::path> files;
    for (const auto& entry : fs::directory_iterator(targetDirectory, error))
        if (!entry.is_directory()) files.push_back(entry.path());
    for (const fs::path& file : files) fs::remove(file, error);
}
