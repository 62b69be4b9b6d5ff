// The game as players have it, with its server: the power fails at any moment under both, and fingers do what nobody
// planned for.
#include "../trial.h"

#include <csignal>
#include <filesystem>
#include <fstream>
#include <functional>
#include <sstream>

#include <fcntl.h>
#include <fmt/format.h>
#include <sys/wait.h>
#include <unistd.h>

#include "common/game_util.h"
#include "engine/files.h"

namespace fs = std::filesystem;

namespace {
class PlayTrial : public testing::Test {
protected:
    PlayTrial() { fs::create_directories(m_home); }

    // Plays until the power fails after so many microseconds. Answers what the player has seen of their gold.
    std::vector<BigInt> Play(useconds_t patience) const {
        {
            std::ofstream play(m_play);
            play << "enter\nuntil Costs within 20\n";
            // A touch now and then: whoever only looks on earns for a minute.
            for (int i = 0; i < 5000; ++i)
                play << "say Costs/GoldText\n" << (i % 20 == 19 ? "drag 540 1300 60 0 0.3\n" : "wait 0.5\n");
        }
        const pid_t driver = Start(1, "/dev/null");
        usleep(patience);
        kill(driver, SIGKILL);  // game and server go with it
        waitpid(driver, nullptr, 0);
        return Said();
    }

    // Plays to the end. Answers the last that was said, if anything went wrong.
    std::string Play(const std::string& lines, uint64_t seed) const {
        std::ofstream(m_play) << lines;
        int status = 0;
        waitpid(Start(seed, m_said), &status, 0);
        if (status == 0) return "";
        std::ifstream file(m_said);
        const std::string said(std::istreambuf_iterator(file), {});
        return said.substr(said.size() - std::min<size_t>(said.size(), 4000));
    }

    // Goes onto the island in a game that brings its own server, as players have it. Whenever that is about to be asked
    // for something, the test hears of its process. Answers all that the game has logged.
    std::string Enter(const std::function<void(pid_t server)>& onRequest) const {
        int ends[2];
        EXPECT_EQ(pipe2(ends, O_CLOEXEC), 0);
        const pid_t game = fork();
        if (game == 0) {
            dup2(ends[1], STDOUT_FILENO);
            dup2(ends[1], STDERR_FILENO);
            // For the leak sanitizer: what the graphics driver keeps is its own, and its name is gone by then.
            setenv("ASAN_OPTIONS", "detect_leaks=0", 1);
            execl(Program().c_str(), "trial", "--headless", "--home", m_home.c_str(), nullptr);
            _exit(127);
        }
        close(ends[1]);
        std::string log, line;
        for (char letter = 0; read(ends[0], &letter, 1) == 1;) {
            line += letter;
            if (letter != '\n') continue;
            log += line;
            if (std::exchange(line, {}).find(" http://") == line.npos) continue;
            pid_t server = 0;
            std::ifstream(fmt::format("/proc/{0}/task/{0}/children", game)) >> server;
            if (server > 0) onRequest(server);
        }
        close(ends[0]);
        int status = 1;
        waitpid(game, &status, 0);
        EXPECT_EQ(status, 0) << log;
        return log;
    }

private:
    static fs::path Program() { return fs::read_symlink("/proc/self/exe").parent_path() / "brinefold"; }

    pid_t Start(uint64_t seed, const fs::path& errors) const {
        const std::string program = Program();
        fs::remove(m_said);  // the power may fail before anybody has opened it anew
        const pid_t driver = fork();
        if (driver != 0) return driver;
        dup2(open(m_said.c_str(), O_WRONLY | O_CREAT | O_APPEND, 0600), STDOUT_FILENO);
        dup2(open(errors.c_str(), O_WRONLY | O_CREAT | O_APPEND, 0600), STDERR_FILENO);
        execl(program.c_str(), program.c_str(), "--headless", "--home", m_home.c_str(), "--seed",
              std::to_string(seed).c_str(), "--play", m_play.c_str(), nullptr);
        _exit(127);
    }

    std::vector<BigInt> Said() const {
        std::vector<BigInt> gold;
        std::ifstream lines(m_said);
        for (std::string line; std::getline(lines, line);) {
            if (line.empty() || !std::isdigit(line[0]))
                ADD_FAILURE() << line;
            else
                gold.push_back(GameUtil::BigInteger::UnitToValue(line));
        }
        return gold;
    }

    const fs::path m_home = Files::Home() / "played", m_play = Files::Home() / "a.play",
                   m_said = Files::Home() / "said";
};
}  // namespace

TRIAL(PlayTrial, KeepsItsGoldThroughPowerCuts) {
    BigInt gold;
    for (int life = 0; life < 3; ++life) {
        const auto seen = Play(useconds_t(luck.Below(1'500'000)));
        Trials::Count("power cuts under a play");
        if (seen.empty()) continue;
        // Of the last five seconds, each worth 71, some are lost; and what is shown is rounded.
        EXPECT_GE(seen.front() * 100 / 98 + 71 * 6, gold) << "life " << life;
        gold = seen.back();
    }
}

TRIAL(PlayTrial, NobodyNoticesThatTheServerDies) {
    bool wasKilled = false;
    const std::string log = Enter([&](pid_t server) {
        if (wasKilled = !wasKilled && luck.OneIn(2); !wasKilled) return;
        usleep(useconds_t(luck.Below(5000)));
        kill(server, SIGKILL);
        Trials::Count("kills of the game's own server");
    });
    EXPECT_THAT(log, testing::Not(testing::HasSubstr("failed: status")));
}

TRIAL(PlayTrial, NoFingersGetTheGameStuck) {
    std::string lines = "server give Gold 1000000\nserver give Heart 100000\nserver give Moonstone 500\n";
    lines += "server level " + std::to_string(luck.Between(1, 8)) + "\n";
    lines += "server residents " + std::to_string(luck.Between(8, 30)) + "\n";
    for (int facility = 2; facility <= 20; ++facility)
        if (luck.OneIn(2))
            lines += "server facility " + std::to_string(facility) + ' ' + std::to_string(luck.Between(1, 40)) + "\n";
    lines += "enter\n";
    if (luck.OneIn(3)) lines += "network slow 1\n";
    // Where a name is asked for, the back key leads out of the game at once; the rest of the way home comes after that.
    lines += "fidget 60\nenter\nhome\nuntil UIFooter within 30\nlive 10\n";
    EXPECT_EQ(Play(lines, luck.Below(1'000'000)), "") << lines;
    Trials::Count("minutes of restless fingers");
}

// Whatever breaks at whatever moment, the player finds their way back, and game and server hold the same.
TRIAL(PlayTrial, LosesNothingThroughManyMishaps) {
    const std::string mistake = Play("survive 120\nbooks\n", luck.Below(1'000'000'000));
    EXPECT_EQ(mistake, "");
    Trials::Count("short lives full of mishaps");
}
