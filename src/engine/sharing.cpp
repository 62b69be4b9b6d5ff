/*
 * Hands files to the desktop's opener and clears away private copies. Share notes in s_shared what
 * was opened, and Remove spares whatever is noted there. The set lasts only for the run, and
 * RemoveAll deletes the folder without asking it.
 */
#include "engine/sharing.h"

#include <set>

#include "engine/desktop.h"
#include "engine/files.h"
#include "engine/log.h"
#include "engine/programs.h"

namespace fs = std::filesystem;

namespace {
std::set<fs::path> s_shared;

// The desktop's opener knows which program the player has chosen for a kind of file.
class Opener : public Sharing {
public:
    std::string FindApplication(std::string_view) const override { return {}; }

protected:
    bool Open(const fs::path& file, const std::string&) override {
        Log::Info("shares {}", file.string());
        if (Desktop::IsAllowed()) Programs::Start(Programs::Service::Opener, {"xdg-open", file.string()});
        // True even where the desktop is not allowed, so the file counts as shared there too.
        return true;
    }
};

void Delete(const fs::path& path) {
    std::error_code error;
    fs::remove_all(path, error);
    if (error) Log::Error("{} can't be removed: {}", path.string(), error.message());
}
}  // namespace

bool Sharing::Share(const fs::path& file, const std::string& application) {
    const bool isOpened = Open(file, application);
    if (isOpened) s_shared.insert(file);
    return isOpened;
}

Sharing& Sharing::Instance() {
    static Opener opener;
    return s_replacement ? *s_replacement : opener;
}

void PrivateCopies::Remove(const fs::path& file) {
    // Paths are compared as written, so the caller has to pass the same spelling as to Share.
    if (!file.empty() && !s_shared.contains(file)) Delete(file);
}

void PrivateCopies::RemoveAll() { Delete(Files::Home() / Folder); }
