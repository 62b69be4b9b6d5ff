/*
 * Turns one form of a resource's path into another by cutting off or putting on the folder, purely
 * as text; only CreateResourceDirectory touches the disk.
 */
#include "core/path_util.h"

#include <algorithm>

#include "engine/files.h"
#include "engine/resources.h"

std::string_view PathUtil::ToResourcePath(std::string_view path) {
    // Looks anywhere in the path: "/data/assets/UI/Icon.png" gives "UI/Icon.png". The result is a
    // view into the caller's text and must not outlive it.
    const size_t at = path.find(ResourceFolder);
    return at == path.npos ? path : path.substr(at + ResourceFolder.size());
}

std::string PathUtil::ToAssetPath(std::string_view path) {
    return std::string(path.starts_with(ResourceFolder) ? "" : ResourceFolder) + std::string(path);
}

std::filesystem::path PathUtil::ToOSPath(std::string_view path) { return Resources::Root() / ToResourcePath(path); }

void PathUtil::CreateResourceDirectory(std::string_view path) {
    std::filesystem::create_directories(ToOSPath(path).parent_path());
}

std::filesystem::path PathUtil::PathForDocumentsFile(std::string_view filename) { return Files::Home() / filename; }

// Without a dot rfind gives npos, and substr then keeps the whole path.
std::string_view PathUtil::StripExt(std::string_view path) { return path.substr(0, path.rfind('.')); }

std::string PathUtil::GetPathAltDirectorySeparator(std::string path) {
    std::ranges::replace(path, '\\', '/');
    return path;
}
