#pragma once

#include <filesystem>
#include <string>
#include <string_view>

// The names of one resource: as code loads it ("UI/Icon.png"), as authors see it ("assets/UI/Icon.png"), and on the
// disk.
class PathUtil {
public:
    static constexpr std::string_view ResourceFolder = "assets/";

    static std::string_view ToResourcePath(std::string_view path);  // of any path below such a folder
    static std::string ToAssetPath(std::string_view path);
    static std::filesystem::path ToOSPath(std::string_view path);
    static void CreateResourceDirectory(std::string_view path);  // in which that resource lies

    // A file that the game may write.
    static std::filesystem::path PathForDocumentsFile(std::string_view filename);

    static std::string_view StripExt(std::string_view path);
    // With "/" between its folders, whichever system wrote it.
    static std::string GetPathAltDirectorySeparator(std::string path);
};
