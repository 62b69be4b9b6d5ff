/*
 * Saves copies of files into album folders below the player's folder for pictures or films. Save
 * works out the folder and opens both files before it returns, then leaves the copying to
 * Background. The copy grows in a hidden .part file, which takes the target's name only once it is
 * complete. Instance hands out this gallery unless a replacement is set.
 */
#include "engine/gallery.h"

#include <cstdlib>
#include <fstream>
#include <memory>
#include <vector>

#include "engine/background.h"
#include "engine/desktop.h"
#include "engine/files.h"
#include "engine/log.h"

namespace fs = std::filesystem;

namespace {
// Desktops let players choose these folders, and note them in lines such as  XDG_PICTURES_DIR="$HOME/Bilder".
fs::path UserFolder(const fs::path& home, const std::string& key, const char* usual) {
    const char* settings = std::getenv("XDG_CONFIG_HOME");
    std::ifstream file((settings && settings[0] == '/' ? fs::path(settings) : home / ".config") / "user-dirs.dirs");
    const std::string begin = key + "=\"";
    for (std::string line; std::getline(file, line);) {
        if (!line.starts_with(begin)) continue;
        // Without a closing quote rfind meets the opening one, the length wraps around to npos,
        // and the rest of the line is taken.
        const std::string folder = line.substr(begin.size(), line.rfind('"') - begin.size());
        if (folder.starts_with("$HOME/")) return home / folder.substr(6);
        if (folder.starts_with('/')) return folder;
    }
    // Reached when the file is missing, has no line for the key, or names neither a path below
    // $HOME/ nor an absolute one.
    return home / usual;
}

// Whose folders these are.
fs::path UserHome() {
    const char* home = std::getenv("HOME");
    return !Desktop::IsAllowed() || !home || home[0] != '/' ? Files::Home() : fs::path(home);
}

fs::path FolderFor(Gallery::Kind kind) {
    const bool isFilm = kind == Gallery::Kind::Film;
    const char* usual = isFilm ? "Videos" : "Pictures";
    const fs::path home = UserHome();
    // Under Files::Home() the desktop's choice of folders isn't read at all.
    return home == Files::Home() ? home / usual
                                 : UserFolder(home, isFilm ? "XDG_VIDEOS_DIR" : "XDG_PICTURES_DIR", usual);
}

std::string NameFor(const fs::path& folder) {
    const std::string fromHome = folder.lexically_relative(UserHome()).string();
    // A folder outside the home would begin with "..", so it is shown in full:
    // /home/a/Pictures/Island becomes Pictures/Island, /media/b stays.
    return fromHome.empty() || fromHome.starts_with("..") ? folder.string() : fromHome;
}

// Whether all of it has arrived. `out << in.rdbuf()` is content with the part that found room.
bool CopyWhole(std::ifstream& in, std::ofstream& out) {
    std::vector<char> piece(1 << 20);
    while (in && out) {
        in.read(piece.data(), std::ssize(piece));
        out.write(piece.data(), in.gcount());
    }
    out.close();
    // The last read hits the end and sets the fail bit as well, so only eof without bad tells
    // success. A source that never opened has no eof and fails. Closing comes first because it
    // flushes.
    return out && in.eof() && !in.bad();
}

class AlbumFolders : public Gallery {
public:
    std::string FolderOf(Kind kind, const std::string& album) const override {
        return NameFor(FolderFor(kind) / album);
    }

    Permission Save(Kind kind, const fs::path& file, const std::string& album, const std::string& name,
                    OnSaved done) override {
        fs::path target = FolderFor(kind) / album / name;
        if (!target.has_extension()) target += file.extension();
        // Others who look into the folder never see half of it.
        const fs::path fresh = target.parent_path() / ("." + target.filename().string() + ".part");
        std::error_code error;
        fs::create_directories(target.parent_path(), error);
        // Open from here on, since the file may go.
        const auto in = std::make_shared<std::ifstream>(file, std::ios::binary);
        // Shared, since the lambda below is copied and streams can't be.
        const auto out = std::make_shared<std::ofstream>(fresh, std::ios::binary);
        // A folder that couldn't be created shows here, too.
        if (!*out) return Permission::Denied;

        const auto copy = [=] {
            if (CopyWhole(*in, *out)) return Files::Replace(target.string(), fresh.string());
            Log::Error("{} can't be written", target.string());
            std::error_code ignored;
            fs::remove(fresh, ignored);
            return false;
        };
        Background::Run(copy, [=](std::optional<bool> isSaved) {
            if (done) done(isSaved.value_or(false));
        });
        return Permission::Granted;
    }
};
}  // namespace

Gallery& Gallery::Instance() {
    static AlbumFolders gallery;
    return s_replacement ? *s_replacement : gallery;
}
