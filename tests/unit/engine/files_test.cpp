/*
 * Checks that private files are replaced as a whole or not at all, and that preferences live in
 * such a file as sorted, escaped lines. Files are addressed by paths relative to Files::Home(),
 * which the preference tests move to make the values be read afresh. A lock on the home folder
 * decides whether preferences may be written.
 */
#include "engine/files.h"

#include <csignal>

#include <fcntl.h>
#include <sys/file.h>
#include <sys/wait.h>
#include <unistd.h>

#include <gmock/gmock.h>

#include "engine/log.h"
#include "engine/preferences.h"

namespace {
TEST(Files, AFileIsWholeWhereverItsWriterIsKilled) {
    // Each version is one letter, again and again, of a length that tells it.
    const auto version = [](int number) { return std::string(size_t(20'000 + number * 977), char('a' + number)); };
    // The first version is written before any fork, so a reader finds a whole file even if a
    // writer dies before finishing its first write.
    ASSERT_TRUE(Files::WritePrivate("player/deep/save.dat", version(0)));
    for (int round = 0; round < 60; ++round) {
        const pid_t writer = fork();
        // The child stays in this loop until it is killed, so it can't fall through into the
        // test's own checks.
        if (writer == 0)
            for (int number = 0;; number = (number + 1) % 26)
                Files::WritePrivate("player/deep/save.dat", version(number));
        // The pause runs from 200 to 3199 microseconds and differs from round to round, so the
        // kill lands at different points of a write: round 0 waits 200, round 21 waits 3077, round
        // 22 waits 214.
        usleep(useconds_t(200 + round * 137 % 3000));
        kill(writer, SIGKILL);
        // Waits until the writer is really gone; otherwise it could still be writing during the
        // read.
        waitpid(writer, nullptr, 0);
        const auto save = Files::ReadPrivate("player/deep/save.dat");
        ASSERT_TRUE(save && !save->empty());
        // The first letter tells which length and content to expect: a save that starts with 'c'
        // is number 2 and must be 21,954 times 'c'. A cut or mixed file fails the comparison.
        ASSERT_EQ(*save, version(save->front() - 'a')) << "round " << round;
    }
}

TEST(Files, AFailedWriteSaysSoAndKeepsTheOldFile) {
    ASSERT_TRUE(Files::WritePrivate("notes", "old"));
    Log::Capture log;
    EXPECT_FALSE(Files::WritePrivate("notes/below", "new"));  // a file stands where a folder would have to be
    EXPECT_EQ(log.Errors().size(), 1u);
    EXPECT_EQ(Files::ReadPrivate("notes"), "old");
    EXPECT_EQ(Files::ReadPrivate("nothing"), std::nullopt);
}

// Nor can anybody say which names are free in it.
TEST(Files, NothingIsPutAsideInAFolderThatCantBeEntered) {
    std::filesystem::create_directories(Files::Home());
    std::filesystem::create_symlink("locked", Files::Home() / "locked");  // into itself
    Log::Capture log;
    EXPECT_TRUE(Files::HasPrivate("locked/notes")) << "for all that one can know";
    EXPECT_FALSE(Files::PutAside("locked/notes"));
    EXPECT_EQ(log.Errors().size(), 1u);
}

TEST(Preferences, TheyAreThereInTheNextRun) {
    Preferences::SetInt("LanguageType", 3);
    Preferences::SetFloat("Volume", 0.1f);
    Preferences::SetBool("MuteBGM", true);
    // Both strings hold the characters that the format itself uses. In a name the equals sign is
    // escaped, so the first bare one ends the name; in a value it may stay bare. A doubled
    // backslash keeps a written "\n" apart from a real line break.
    Preferences::SetText("odd=name\n", "a=b\\n\nc");
    Preferences::SetInt("Gone", 1);
    Preferences::Remove("Gone");
    EXPECT_EQ(Files::ReadPrivate("preferences.txt"),
              "LanguageType=3\nMuteBGM=1\nVolume=0.1\nodd\\=name\\n=a=b\\\\n\\nc\n");

    const std::filesystem::path home = Files::Home();
    Files::SetHome(home / "another");
    EXPECT_EQ(Preferences::GetInt("LanguageType", 7), 7);
    Files::SetHome(home);  // reads the file anew
    EXPECT_EQ(Preferences::GetInt("LanguageType"), 3);
    EXPECT_EQ(Preferences::GetFloat("Volume"), 0.1f);
    EXPECT_TRUE(Preferences::GetBool("MuteBGM"));
    EXPECT_EQ(Preferences::GetText("odd=name\n"), "a=b\\n\nc");
    EXPECT_FALSE(Preferences::Has("Gone"));
}

TEST(Preferences, AreLeftToTheGameThatIsOpenAlready) {
    Files::SetHome(Files::Home() / "taken");  // by nobody yet
    Files::WritePrivate("preferences.txt", "MuteBGM=0\n");
    // A flock belongs to the open file description, so this one stands against the engine's own
    // even within one process.
    const int other = open(Files::Home().c_str(), O_RDONLY | O_DIRECTORY);
    ASSERT_EQ(flock(other, LOCK_EX | LOCK_NB), 0);
    EXPECT_EQ(Preferences::GetInt("MuteBGM", 7), 0);
    Files::WritePrivate("preferences.txt", "MuteBGM=1\n");
    // With the lock held elsewhere, reading still works but this change must not reach the file,
    // which the other holder has just rewritten.
    Preferences::SetInt("Window", 3);
    EXPECT_EQ(Files::ReadPrivate("preferences.txt"), "MuteBGM=1\n");

    close(other);
    // Closing the descriptor gives up the lock. The answer is now 1, not the 0 read before, so the
    // file has been read again, and the next change is added to the other's content instead of
    // overwriting it.
    EXPECT_EQ(Preferences::GetInt("MuteBGM"), 1);
    Preferences::SetInt("Window", 3);
    EXPECT_EQ(Files::ReadPrivate("preferences.txt"), "MuteBGM=1\nWindow=3\n");
}
}  // namespace
