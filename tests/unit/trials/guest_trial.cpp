// The guest whom the device remembers, under bad disks and sudden ends.
#include "../trial.h"
#include "../ui/screen_test.h"

#include <csignal>
#include <filesystem>
#include <fstream>

#include <sys/wait.h>
#include <unistd.h>

#include "engine/files.h"
#include "engine/full_disk.h"
#include "net/guest_kit.h"

namespace fs = std::filesystem;

namespace {
constexpr const char* Copies[] = {"guest.json", "guest.copy.json"};

class GuestTrial : public ScreenTest {
protected:
    // Starts the game: answers the guest's token, or nothing when the player is asked.
    std::string SignIn() {
        m_kit = std::make_unique<GuestKit>();
        m_token.clear();
        m_kit->SignIn([this](int32_t, const auto& player) { m_token = player->playerToken; });
        return m_token;
    }
    std::string Answer(const char* button) {
        Pass(1);
        Play({button});
        Pass(1);
        return m_token;
    }
    static fs::path Place(const char* copy) { return Files::Home() / copy; }
    // All that the home holds, under whatever name.
    static std::vector<std::string> Contents() {
        std::vector<std::string> contents;
        for (const auto& entry : fs::directory_iterator(Files::Home()))
            if (entry.is_regular_file()) contents.push_back(*Files::ReadPrivate(entry.path().filename().string()));
        return contents;
    }

    Log::Capture m_log;

private:
    std::unique_ptr<GuestKit> m_kit;
    std::string m_token;
};
}  // namespace

TEST_F(GuestTrial, AFullDiskMakesNoNewPlayers) {
    {
        const FullDisk disk;
        EXPECT_EQ(SignIn(), "");
        Play({"until UISystemMessagePopup/MessageText ~ \"storage is full\" within 1"});
        EXPECT_EQ(Answer("tap PositiveBtn"), "");
    }
    const std::string guest = Answer("tap PositiveBtn");
    EXPECT_NE(guest, "");
    const FullDisk disk;
    EXPECT_EQ(SignIn(), guest);
}

// Or the saves of one window would take the place of the other's.
TEST_F(GuestTrial, AnIslandIsOpenInOneWindowOnly) {
    Files::SetHome(Files::Home());  // lets go of it
    int isTaken[2];
    ASSERT_EQ(pipe(isTaken), 0);
    const pid_t other = fork();
    if (other == 0) {
        const char said = SignIn().empty() ? '0' : '1';
        if (write(isTaken[1], &said, 1) == 1) pause();
        _exit(0);
    }
    char said = 0;
    ASSERT_EQ(read(isTaken[0], &said, 1), 1);
    EXPECT_EQ(said, '1');
    EXPECT_EQ(SignIn(), "");
    Play({"until UISystemMessagePopup/MessageText ~ \"another window\" within 1"});
    EXPECT_EQ(Answer("tap PositiveBtn"), "");
    kill(other, SIGKILL);
    waitpid(other, nullptr, 0);
    EXPECT_NE(Answer("tap PositiveBtn"), "");
    for (const int end : isTaken) close(end);
}

TEST_F(GuestTrial, AGuestOfAnOlderGameIsKnown) {
    const std::string old = R"({"deviceID":"d","playerID":7,"token":"secret"})";
    Files::WritePrivate(Copies[0], old + "\n");
    EXPECT_EQ(SignIn(), "secret");
    fs::remove(Place(Copies[0]));
    EXPECT_EQ(SignIn(), "secret") << "there is a second copy by now";
}

// Whom the server takes for somebody else isn't refused for ever.
TEST_F(GuestTrial, ARefusedGuestMayBeginAnew) {
    const std::string guest = SignIn();
    GuestKit kit;
    std::string token;
    const auto signIn = [&] {
        token.clear();
        kit.OnRefused();
        kit.SignIn([&](int32_t, const auto& player) { token = player->playerToken; });
        EXPECT_EQ(token, "");
    };
    signIn();
    Answer("tap NegativeBtn");
    EXPECT_EQ(token, guest);
    signIn();
    Answer("tap PositiveBtn");
    EXPECT_THAT(token, testing::AllOf(testing::Ne(guest), testing::Ne("")));
}

// The island is lost only when the player says so, and even then nothing is deleted.
TRIAL(GuestTrial, ComesBackToTheirIsland) {
    std::string guest = SignIn();
    ASSERT_NE(guest, "");
    for (int start = 0; start < 15; ++start) {
        // Which copies a bad disk spoils, and whether it is for good.
        const uint64_t spoiled = luck.Below(4);
        std::string before[2];
        bool isUnreadable = false;
        for (int i = 0; i < 2; ++i) {
            before[i] = Files::ReadPrivate(Copies[i]).value_or("");
            if (!(spoiled >> i & 1)) continue;
            if (luck.OneIn(3)) {  // a folder has the name: like a file that can't be read
                isUnreadable = true;
                fs::remove(Place(Copies[i]));
                fs::create_directories(Place(Copies[i]) / "x");
            } else {
                std::ofstream(Place(Copies[i])) << luck.Damage(before[i]);
            }
            Trials::Count("damaged guests");
        }
        // The game may be killed while it mends them, or find the disk full.
        if (luck.OneIn(2)) {
            const pid_t game = fork();
            if (game == 0) {
                SignIn();
                _exit(0);
            }
            usleep(useconds_t(luck.Below(3000)));
            kill(game, SIGKILL);
            waitpid(game, nullptr, 0);
            Trials::Count("kills of the game");
        }
        const std::vector<std::string> files = Contents();
        std::optional<FullDisk> disk;
        if (luck.OneIn(4)) disk.emplace();
        const std::string found = SignIn();
        disk.reset();
        if (spoiled != 3) {
            EXPECT_EQ(found, guest) << "a copy was sound";
        } else if (found.empty() && luck.OneIn(2)) {
            for (int i = 0; i < 2; ++i) {  // the disk comes to itself
                fs::remove_all(Place(Copies[i]));
                std::ofstream(Place(Copies[i])) << before[i];
            }
            EXPECT_EQ(Answer("tap NegativeBtn"), guest);
        } else if (found.empty()) {
            const std::string fresh = Answer("tap PositiveBtn");
            EXPECT_THAT(fresh, testing::AllOf(testing::Ne(guest), testing::Ne("")));
            EXPECT_THAT(Contents(), testing::IsSupersetOf(files)) << "the old files are put aside";
            guest = fresh;
        } else {
            EXPECT_EQ(found, guest) << "the damage did no harm";
        }
        if (isUnreadable)
            for (const char* copy : Copies)
                if (fs::is_directory(Place(copy))) fs::remove_all(Place(copy));
        EXPECT_EQ(SignIn(), guest);
    }
}
