/*
 * Builds the bundles of one version from a folder of resources. Read gathers the contents of the
 * files in memory and checks the bundle names that come of them. Write then packs each gathered
 * folder, works out which other bundles its templates need, and puts the bundles, a manifest and
 * two lists into TARGET/VERSION. Write relies on the two maps that Read fills, so main calls it
 * only once Read has returned true. Both maps are sorted, so the order in which the file system
 * lists the files doesn't show in the result.
 */
#include <charconv>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>
#include <set>

#include "bundles/asset_bundle.h"
#include "bundles/asset_bundle_util.h"
#include "engine/template_line.h"

namespace fs = std::filesystem;

namespace {
// Packs each folder whose path holds a "#" into a bundle. The same files give the same bytes.
class Packer {
public:
    Packer(fs::path resources, std::string version)
        : m_resources(std::move(resources)), m_version(std::move(version)) {}

    // Reads everything, and names what is wrong.
    bool Read() {
        for (const auto& entry : fs::recursive_directory_iterator(m_resources)) {
            const fs::path path = entry.path().lexically_relative(m_resources);
            const std::string folder = path.parent_path().generic_string();
            // A file counts for its direct parent alone, so a folder inside a packed one isn't
            // merged into it but becomes a bundle of its own.
            if (!entry.is_regular_file() || !AssetBundleUtil::IsBundleResource(folder) || IsNote(path)) continue;
            std::ifstream file(entry.path(), std::ios::binary);
            std::string content(std::istreambuf_iterator<char>(file), {});
            if (!file) Refuse(path.generic_string(), "can't be read");
            m_folders[folder][path.filename().generic_string()] = std::move(content);
        }
        for (const auto& [folder, files] : m_folders) {
            const std::string name = AssetBundleUtil::GetBundleName(folder, true);
            // emplace leaves an existing entry alone: the first folder in sorted order keeps the
            // name, and each later one with the same name is refused.
            const auto [other, isFree] = m_folderOf.emplace(name, folder);
            if (!isFree)
                Refuse(folder, fmt::format("its bundle would be called \"{}\", as that of {}", name, other->second));
            if (!AssetBundleUtil::IsPlainName(name))
                Refuse(folder,
                       fmt::format("its bundle would be called \"{}\", which isn't plain: {}", name, PlainNames));
            // Write saves the manifest under the version as its file name, next to the two lists,
            // so a bundle with one of these names would be overwritten.
            if (name == m_version || name == SizeList || name == VersionList)
                Refuse(folder, fmt::format("its bundle would be called \"{}\", as one of the lists", name));
        }
        return m_isSound;
    }

    bool Write(const fs::path& target) const {
        const fs::path folder = target / m_version;
        fs::create_directories(folder);
        // Has to come before the first bundle is written, as it clears the same folder.
        AssetBundleUtil::DeleteAllFiles(folder);
        AssetBundleManifest manifest;
        std::map<std::string, int32_t> sizes;
        bool isWritten = true;
        for (const auto& [name, source] : m_folderOf) {
            const std::string bytes = Pack(source);
            const std::set<std::string> dependencies = FindDependencies(source);
            manifest.bundles.push_back(
                {name, AssetBundleManifest::HashOf(bytes), {dependencies.begin(), dependencies.end()}});
            sizes[name] = AssetBundleUtil::ConvertByteToKilobyte(static_cast<int64_t>(bytes.size()));
            // With &= the right side runs in any case, so one failure doesn't keep the next
            // bundles from being written and reported.
            isWritten &= WriteBytes(folder / name, bytes);
            std::printf("%s  %zu bytes\n", name.c_str(), bytes.size());
        }
        const std::string list = WriteJson(manifest);
        const AssetBundle::Asset asset{AssetBundleManifest::AssetName, ".json", list};
        // Each step runs only if those before it succeeded. The version list comes last, so it
        // isn't written after a failure.
        return isWritten && WriteBytes(folder / m_version, AssetBundle::Write({&asset, 1})) &&
               AssetBundleUtil::SaveFile(folder / SizeList, AssetBundleUtil::ToJSON(sizes)) &&
               AssetBundleUtil::SaveFile(folder / VersionList, m_version);
    }

private:
    static constexpr const char* SizeList = "size.txt";
    static constexpr const char* VersionList = "version.txt";
    static constexpr const char* PlainNames = R"(up to 200 letters, digits, "-", "_" and ".")";

    static bool IsNote(const fs::path& path) {
        return path.filename().string().starts_with('.') || path.extension() == AssetBundleConst::m_metaPrefix;
    }

    void Refuse(const std::string& path, const std::string& why) {
        std::fprintf(stderr, "%s: %s\n", path.c_str(), why.c_str());
        m_isSound = false;
    }

    std::string Pack(const std::string& folder) const {
        std::vector<AssetBundle::Asset> assets;
        // The extension is kept apart from the path: "ui#main/button.png" goes in as
        // "ui#main/button" and ".png".
        for (const auto& [file, content] : m_folders.at(folder))
            assets.push_back({folder + "/" + fs::path(file).stem().string(), fs::path(file).extension(), content});
        return AssetBundle::Write(assets);
    }

    static bool WriteBytes(const fs::path& path, const std::string& bytes) {
        std::ofstream file(path, std::ios::binary);
        file << bytes;
        // Closing flushes what is still buffered, so the stream can be asked for its success only
        // afterwards.
        file.close();
        if (!file) std::fprintf(stderr, "%s: can't be written\n", path.c_str());
        return !file.fail();
    }

    // The other bundles whose resources its templates name.
    std::set<std::string> FindDependencies(const std::string& folder) const {
        std::set<std::string> names;
        for (const auto& [file, content] : m_folders.at(folder))
            if (file.ends_with(".txt")) FindIn(TemplateLine::ParseAll(content, folder + "/" + file), names);
        // Templates may name resources of their own folder, but a bundle doesn't depend on itself.
        names.erase(AssetBundleUtil::GetBundleName(folder, true));
        return names;
    }
    void FindIn(const std::vector<TemplateLine>& lines, std::set<std::string>& names) const {
        for (const TemplateLine& line : lines) {
            for (const TemplateLine::Item& item : line.items) AddBundles(item.value, names);
            FindIn(line.children, names);
        }
    }
    // A value may be a list of paths. Others hold a "#", too, such as colours; they are no folders here.
    void AddBundles(std::string_view value, std::set<std::string>& names) const {
        // Cuts off one path at a time: "a#1/x, b#2/y" gives the folder "a#1", and then " b#2/y"
        // loses its space and gives "b#2". The calls of std::min turn npos, and the separator that
        // the last path lacks, into the end of the text, because remove_prefix must not go beyond
        // it.
        while (!value.empty()) {
            std::string_view path = value.substr(0, value.find_first_of(",;"));
            value.remove_prefix(std::min(path.size() + 1, value.size()));
            path.remove_prefix(std::min(path.find_first_not_of(' '), path.size()));
            const std::string_view folder = path.substr(0, std::min(path.rfind('/'), path.size()));
            if (m_folders.contains(folder)) names.insert(AssetBundleUtil::GetBundleName(folder, true));
        }
    }

    using Files = std::map<std::string, std::string>;  // contents by name
    fs::path m_resources;
    std::string m_version;
    // std::less<> lets AddBundles look up a string_view without making a string of it.
    std::map<std::string, Files, std::less<>> m_folders;
    std::map<std::string, std::string> m_folderOf;  // by the name of its bundle
    bool m_isSound = true;
};

// The text becomes the name of a folder and of a file, so each number has just one spelling: "012"
// and "12a" both read as 12, but "12" differs from either. A number too large for int32_t fails in
// from_chars.
bool IsVersion(std::string_view text) {
    int32_t version = 0;
    const auto [end, mistake] = std::from_chars(text.data(), text.data() + text.size(), version);
    return mistake == std::errc() && version > 0 && std::to_string(version) == text;
}
}  // namespace

// brinefold-bundles RESOURCES VERSION TARGET: nothing is written while there is a mistake anywhere.
int main(int count, char** arguments) {
    if (count != 4 || !fs::is_directory(arguments[1]) || !IsVersion(arguments[2])) {
        std::fprintf(stderr, "usage: brinefold-bundles FOLDER-OF-RESOURCES VERSION TARGET\n"
                             "The version is a whole number. TARGET is what a file server offers.\n");
        // The exit status is 2 for a wrong call, 1 for refused resources or failed writing, and 0
        // once all is written.
        return 2;
    }
    try {
        Packer packer(arguments[1], arguments[2]);
        return packer.Read() && packer.Write(arguments[3]) ? 0 : 1;
    } catch (const fs::filesystem_error& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
