/*
 * Keeps the player's files in one private folder, found once and optionally locked against other
 * processes. Writing goes to a fresh file, which is flushed and then renamed over the old one, so
 * a crash leaves one or the other whole. Names are taken below the home folder, and failures to
 * write, move or remove end in the log and mostly in the answer instead of an exception. The home
 * path and its lock are shared by all functions, and changing the path gives up the lock.
 */
#include "engine/files.h"

#include <cerrno>
#include <cstdlib>
#include <fstream>
#include <memory>

#include <fcntl.h>
#include <pwd.h>
#include <sys/file.h>
#include <unistd.h>

#include "engine/log.h"

namespace fs = std::filesystem;

namespace {
fs::path& TheHome() {
    static fs::path home;
    return home;
}

// Relative paths in the environment are passed over, since they would depend on the working
// directory. Next comes the user database, and the folder for temporary files is the last resort.
fs::path UserData() {
    if (const char* data = std::getenv("XDG_DATA_HOME"); data && data[0] == '/') return data;
    if (const char* home = std::getenv("HOME"); home && home[0] == '/') return fs::path(home) / ".local/share";
    const passwd* user = getpwuid(getuid());
    return user ? fs::path(user->pw_dir) / ".local/share" : fs::temp_directory_path();
}

// An open file that closes itself.
class Descriptor {
public:
    // Not inherited by programs that are started from here, which could otherwise hold on to the
    // lock. A failed open leaves -1, which Write and Flush answer with false.
    Descriptor(const fs::path& path, int flags) : m_number(open(path.c_str(), flags | O_CLOEXEC, 0600)) {}
    ~Descriptor() {
        if (m_number >= 0) close(m_number);
    }
    Descriptor(const Descriptor&) = delete;
    Descriptor& operator=(const Descriptor&) = delete;

    // All of it, and on the disk when this answers true.
    bool Write(std::string_view bytes) const {
        while (m_number >= 0 && !bytes.empty()) {
            const ssize_t written = write(m_number, bytes.data(), bytes.size());
            if (written < 0 && errno != EINTR) return false;
            // The system may take less than it was given: after 4096 of 10000 bytes, 5904 remain.
            // An interrupted call counts as zero bytes and is repeated.
            bytes.remove_prefix(size_t(std::max<ssize_t>(written, 0)));
        }
        return Flush();
    }
    bool Flush() const { return m_number >= 0 && fsync(m_number) == 0; }
    // Not on every disk: false only when somebody else has it.
    bool Lock() const { return m_number < 0 || flock(m_number, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK; }

private:
    int m_number;
};

std::unique_ptr<Descriptor>& TheLock() {
    static std::unique_ptr<Descriptor> lock;
    return lock;
}

// What the file holds now has another name, too, which stays with it when the first goes to a new file.
void KeepAs(const fs::path& file, const fs::path& other) {
    std::error_code error;
    // A link can't be made over an existing name.
    fs::remove(other, error);
    fs::create_hard_link(file, other, error);  // costs no writing, but not every disk knows it
    if (error) fs::copy_file(file, other, error);
}

// The name changes hands only when the content is safe, and the folder must remember that it did.
bool TakePlace(bool isSafe, const fs::path& fresh, const fs::path& file, std::string_view nameForBefore) {
    // Must come before the rename, while the name still leads to the old content.
    if (isSafe && !nameForBefore.empty()) KeepAs(file, Files::Home() / nameForBefore);
    if (isSafe && rename(fresh.c_str(), file.c_str()) == 0) {
        Descriptor(file.parent_path(), O_RDONLY | O_DIRECTORY).Flush();
        return true;
    }
    Log::Error("{} can't be written: {}", file.string(), std::strerror(errno));
    std::error_code error;
    // The fresh file goes on failure, also one that was handed to Replace.
    fs::remove(fresh, error);
    return false;
}

std::string FreeNameBeside(std::string_view name) {
    std::string aside;
    std::error_code error;  // in a folder that can't be entered every name is as good
    // Links that lead nowhere count as taken, too. With "notes.aside-1" there, the answer is
    // "notes.aside-2".
    for (int number = 1; aside.empty() || fs::exists(fs::symlink_status(Files::Home() / aside, error)); ++number)
        aside = std::string(name) + ".aside-" + std::to_string(number);
    return aside;
}
}  // namespace

const fs::path& Files::Home() {
    fs::path& home = TheHome();
    // Named after the running program's own file, and worked out when first asked for unless
    // SetHome came before.
    if (home.empty()) home = UserData() / fs::read_symlink("/proc/self/exe").filename();
    return home;
}
void Files::SetHome(fs::path folder) {
    // The lock belongs to the old folder. The path is made absolute so that a later change of the
    // working directory doesn't move it.
    TheLock().reset();
    TheHome() = fs::absolute(folder);
}

bool Files::TakeHome() {
    if (TheLock()) return true;
    std::error_code error;
    fs::create_directories(Home(), error);
    // The folder itself is locked, which leaves no lock file behind. The system drops the lock
    // when the process ends, however that happens.
    auto lock = std::make_unique<Descriptor>(Home(), O_RDONLY | O_DIRECTORY);
    if (!lock->Lock()) return false;
    TheLock() = std::move(lock);
    return true;
}

bool Files::IsHomeOpen(const char* folder) {
    std::error_code error;
    fs::create_directories(Home(), error);
    // Making a file in a folder takes the right to write to it and the right to enter it.
    const auto isOpen = [](const fs::path& path) { return access(path.c_str(), W_OK | X_OK) == 0; };
    return isOpen(Home()) && (isOpen(Home() / folder) || errno == ENOENT);  // one that isn't there can be made
}

std::optional<std::string> Files::ReadPrivate(std::string_view name) {
    const fs::path file = Home() / name;
    std::error_code error;
    const auto size = fs::file_size(file, error);
    // A missing file is an ordinary case and isn't logged, unlike one that is there but fails to
    // be read. An empty file gives an empty string, not none.
    if (error) return std::nullopt;
    std::string bytes(size, '\0');
    std::ifstream stream(file, std::ios::binary);
    if (stream.read(bytes.data(), std::streamsize(size))) return bytes;
    Log::Error("{} can't be read", file.string());
    return std::nullopt;
}

bool Files::HasPrivate(std::string_view name) {
    std::error_code error;
    // Only a definite "not found" counts as absent; when the system refuses to tell, the file is
    // taken to be there.
    return fs::symlink_status(Home() / name, error).type() != fs::file_type::not_found;
}

bool Files::WritePrivate(std::string_view name, std::string_view bytes, std::string_view nameForBefore) {
    const fs::path file = Home() / name;
    // In the same folder, because a rename can't cross from one disk to another. What a crash left
    // under this name is overwritten.
    const fs::path fresh = file.string() + ".new";
    std::error_code error;
    fs::create_directories(file.parent_path(), error);
    return TakePlace(Descriptor(fresh, O_WRONLY | O_CREAT | O_TRUNC).Write(bytes), fresh, file, nameForBefore);
}

bool Files::Replace(std::string_view name, std::string_view fresh) {
    // Flushed first, as whoever wrote it may have left it in the system's memory. An absolute name
    // replaces Home() in the joined path.
    return TakePlace(Descriptor(Home() / fresh, O_RDONLY).Flush(), Home() / fresh, Home() / name, {});
}

std::string Files::KeepAside(std::string_view name) {
    const std::string aside = FreeNameBeside(name);
    KeepAs(Home() / name, Home() / aside);
    return aside;
}

bool Files::PutAside(std::string_view name) {
    const std::string aside = FreeNameBeside(name);
    std::error_code error;
    fs::rename(Home() / name, Home() / aside, error);
    if (error)
        Log::Error("{} can't be put aside: {}", (Home() / name).string(), error.message());
    else
        Log::Warning("{} was put aside as {}", (Home() / name).string(), aside);
    return !error;
}

void Files::RemovePrivate(std::string_view name) {
    std::error_code error;
    // Something that isn't there is no error.
    fs::remove_all(Home() / name, error);
    if (error) Log::Error("{} can't be removed: {}", (Home() / name).string(), error.message());
}
