/*
 * Copies pictures and films from private storage into album folders and checks names, answers and
 * leftovers, then what sharing keeps. Save answers at once with a permission; the outcome reaches
 * the callback during a later World frame, so each test runs one before it looks. A replacement
 * for fsync notes which names were written through, and a disk with limited room makes copies
 * break off.
 */
#include "engine/gallery.h"

#include <fstream>

#include <sys/syscall.h>
#include <unistd.h>

#include "engine/desktop.h"
#include "engine/files.h"
#include "engine/full_disk.h"
#include "engine/log.h"
#include "engine/sharing.h"
#include "engine/world.h"

#include <gtest/gtest.h>

namespace fs = std::filesystem;

namespace {
// What has been written through to the disk, as it was called then.
struct {
    // Guards the names, as files may be written through from another thread than the one that runs
    // the test.
    std::mutex mutex;
    std::vector<std::string> names;
} s_safe;
}  // namespace

// Takes the place of the system's own.
extern "C" int fsync(int file) {
    std::error_code error;
    // The link tells the name that the file has at this moment, so a temporary name shows up as
    // such. With the error code a failed lookup gives an empty name instead of an exception.
    const fs::path path = fs::read_symlink("/proc/self/fd/" + std::to_string(file), error);
    const std::lock_guard lock(s_safe.mutex);
    s_safe.names.push_back(path.filename());
    // Goes to the kernel directly; a call of fsync would end up in this function again.
    return static_cast<int>(syscall(SYS_fsync, file));
}

namespace {
fs::path Take(const std::string& name) {
    // Lies in the folder that PrivateCopies looks after, so its Remove and RemoveAll apply to it.
    const std::string taken = std::string(PrivateCopies::Folder) + "/" + name;
    EXPECT_TRUE(Files::WritePrivate(taken, "a whale"));
    return Files::Home() / taken;
}

TEST(Gallery, KeepsWholeCopiesInAnAlbum) {
    std::vector<bool> saved;
    const auto note = [&](bool isSaved) { saved.push_back(isSaved); };
    const fs::path picture = Take("1.png"), film = Take("2.mp4");
    auto& gallery = Gallery::Instance();
    EXPECT_EQ(gallery.Save(Gallery::Kind::Picture, picture, "Island", "one.png", note), Gallery::Permission::Granted);
    EXPECT_EQ(gallery.Save(Gallery::Kind::Film, film, "Island", "two", note), Gallery::Permission::Granted);
    EXPECT_TRUE(saved.empty()) << "nobody is called inside of Save";
    World::Frame(0.1);
    EXPECT_EQ(saved, (std::vector{true, true}));
    EXPECT_EQ(gallery.FolderOf(Gallery::Kind::Picture, "Island"), "Pictures/Island");
    EXPECT_EQ(gallery.FolderOf(Gallery::Kind::Film, "Island"), "Videos/Island");
    // The original goes, and the album must still have its content: it holds a copy, not a link to
    // the private file.
    PrivateCopies::Remove(picture);
    EXPECT_FALSE(fs::exists(picture));
    EXPECT_EQ(Files::ReadPrivate("Pictures/Island/one.png"), "a whale");
    // The name was given without an ending; it has taken that of the film it was copied from.
    EXPECT_EQ(Files::ReadPrivate("Videos/Island/two.mp4"), "a whale");
    const fs::directory_iterator album(Files::Home() / "Pictures/Island");
    // Exactly one entry, so no temporary file is left beside the picture.
    EXPECT_EQ(std::distance(begin(album), end(album)), 1);
}

TEST(Gallery, SavesForPlayersWhereTheirDesktopKeepsPictures) {
    // A space and an apostrophe in the path show that it is used as it is and not taken apart.
    const fs::path home = Files::Home() / "Jo's home";
    fs::create_directories(home / ".config");
    // The stream is a temporary, closed at the end of this statement, so the settings are on file
    // before anything asks for them.
    std::ofstream(home / ".config/user-dirs.dirs") << "XDG_PICTURES_DIR=\"$HOME/Bilder\"\n";
    const char* const usual = std::getenv("HOME");
    // Copied, because the pointer from getenv may no longer hold the old value after setenv.
    const std::string before = usual ? usual : "/";
    setenv("HOME", home.c_str(), 1);
    // With this variable unset, the settings are looked for in .config below HOME, where the test
    // has put them.
    unsetenv("XDG_CONFIG_HOME");
    Desktop::Allow(true);
    auto& gallery = Gallery::Instance();
    EXPECT_EQ(gallery.FolderOf(Gallery::Kind::Picture, "Island"), "Bilder/Island");
    gallery.Save(Gallery::Kind::Picture, Take("1.png"), "Island", "one.png", {});
    World::Frame(0.1);
    EXPECT_TRUE(fs::exists(home / "Bilder/Island/one.png"));
    setenv("HOME", before.c_str(), 1);
}

TEST(Gallery, SaysSavedWhenAPowerCutCanTakeNothingAway) {
    const fs::path picture = Take("1.png");
    // Comes after Take, so that nothing written for the original counts.
    s_safe.names.clear();
    std::vector<std::string> safe;
    // Copies the list at the moment of the answer; whatever is written through later doesn't
    // count.
    Gallery::Instance().Save(Gallery::Kind::Picture, picture, "Island", "one.png", [&](bool) { safe = s_safe.names; });
    World::Frame(0.1);
    // The temporary file first, then the folder that holds its final name. A rename lasts through
    // a power cut only once the folder is written through as well.
    EXPECT_EQ(safe, (std::vector<std::string>{".one.png.part", "Island"})) << "the content, then its name";
}

TEST(Gallery, SaysWhatWentWrong) {
    int calls = 0;
    bool isSaved = true;
    const auto note = [&](bool saved) { ++calls, isSaved = saved; };
    auto& gallery = Gallery::Instance();
    Log::Capture log;
    gallery.Save(Gallery::Kind::Film, Files::Home() / "gone.mp4", "Island", "film", note);
    World::Frame(0.1);
    EXPECT_EQ(calls, 1);
    EXPECT_FALSE(isSaved);
    // is_empty throws for a path that doesn't exist, so the folder has been made even though the
    // copy failed.
    EXPECT_TRUE(fs::is_empty(Files::Home() / "Videos/Island"));

    ASSERT_TRUE(Files::WritePrivate("Pictures", "a file where the folder should be"));
    EXPECT_EQ(gallery.Save(Gallery::Kind::Picture, Take("1.png"), "Island", "one.png", note),
              Gallery::Permission::Denied);
    World::Frame(0.1);
    // Still the one call from before: a denied Save answers by its result and leaves the callback
    // alone.
    EXPECT_EQ(calls, 1);
}

TEST(Gallery, SaysWhenOnlyAPartFindsRoom) {
    const std::string film(3'000'000, 'w');
    ASSERT_TRUE(Files::WritePrivate("taken/1.mp4", film));
    std::vector<bool> answers;
    const auto save = [&] {
        Gallery::Instance().Save(Gallery::Kind::Film, Files::Home() / "taken/1.mp4", "Island", "film",
                                 [&](bool isSaved) { answers.push_back(isSaved); });
        World::Frame(0.1);
    };
    const Log::Capture quiet;
    // Room for one byte, for half and for all but the last byte, so the copy breaks off at its
    // start, in its middle and at its very end.
    for (const size_t room : {size_t{1}, film.size() / 2, film.size() - 1}) {
        const FullDisk disk(room);
        save();
        EXPECT_TRUE(fs::is_empty(Files::Home() / "Videos/Island")) << room;
    }
    // The limited disk ended with its scope, so the same call succeeds now; nothing of the failed
    // ones stands in its way.
    save();
    EXPECT_EQ(answers, (std::vector{false, false, false, true}));
    EXPECT_EQ(Files::ReadPrivate("Videos/Island/film.mp4"), film);
}

TEST(Sharing, LeavesWhatWasSharedUntilTheNextStart) {
    const fs::path shared = Take("1.png"), own = Take("2.png");
    EXPECT_TRUE(Sharing::Instance().Share(shared));
    // Remove is called for both, but the shared one stays, since another program may still be
    // reading it. RemoveAll then takes it as well.
    PrivateCopies::Remove(shared);
    PrivateCopies::Remove(own);
    EXPECT_TRUE(fs::exists(shared));
    EXPECT_FALSE(fs::exists(own));
    PrivateCopies::RemoveAll();
    EXPECT_FALSE(fs::exists(shared));
}
}  // namespace
