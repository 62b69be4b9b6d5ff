/*
 * Runs a play: Run reads the script, Pass has each line done and books its time and errors, and Do
 * decides whether the driver, the server or the game's process does it. Game time comes in two
 * ways, through the callback while a line is under way and in the result at its end; both move
 * m_seconds and the server's clock. Survive and SleepTillMorning have further lines done through
 * Pass. Errors wait in m_errors for a line that expects them, and those left over fail the play.
 */
#include "engine/play/driver.h"

#include <cerrno>
#include <cstdlib>
#include <filesystem>
#include <fmt/core.h>
#include <fstream>
#include <system_error>

#include "engine/play/game_process.h"
#include "engine/play/play_server.h"
#include "engine/play/survival.h"
#include "engine/random.h"
#include "engine/terminal.h"

namespace fs = std::filesystem;

namespace {
constexpr uint64_t PlaySeed = 1;

// mkdtemp replaces the six X in the string itself, so what is answered is the name of the folder
// that was made.
std::string MakeFolder() {
    std::string folder = fs::temp_directory_path() / fmt::format("{}-play-XXXXXX", program_invocation_short_name);
    if (!mkdtemp(folder.data())) throw std::system_error(errno, std::generic_category(), "no folder for a new player");
    return folder;
}
// One of the game's own, as a bad disk does it: some of it is something else, or its end is lost.
void SpoilFile(const fs::path& home) {
    std::vector<fs::path> files;
    for (fs::recursive_directory_iterator each(home), end; each != end; ++each) {
        // A folder of that name is passed over with all that is in it, so the damage meets only
        // the files beside it.
        if (each->path().filename() == "server") each.disable_recursion_pending();
        if (each->is_regular_file() && each->file_size() > 0) files.push_back(each->path());
    }
    if (files.empty()) return;
    std::ranges::sort(files);  // or chance wouldn't repeat
    const fs::path& file = files[static_cast<size_t>(Random::Between(0, static_cast<int>(files.size())))];
    // For a file of 1000 bytes and a chance of 0.25 the place is 250: either only the first 250
    // bytes stay, or new bytes are written from there on.
    const auto place = static_cast<int>(Random::Unit() * static_cast<double>(fs::file_size(file)));
    if (Random::Chance(0.5)) return fs::resize_file(file, static_cast<uintmax_t>(place));
    // Opened for reading as well, because out alone would empty the file first. Bytes written
    // close to the end can make it longer.
    std::fstream stream(file, std::ios::in | std::ios::out | std::ios::binary);
    stream.seekp(place);
    for (int i = Random::Between(1, 100); i > 0; --i) stream.put(static_cast<char>(Random::Between(0, 256)));
}
}  // namespace

PlayDriver::PlayDriver(const LaunchOptions& options, const MakeServer& makeServer) : m_options(options) {
    // Every play begins on the same device, wherever it runs; its server and its game take this over.
    setenv("TZ", "UTC0", 1);
    setenv("LC_ALL", "C.UTF-8", 1);  // English, and there on every machine
    // This is the driver's own chance, which SpoilFile draws on. The game's process gets its seed
    // as an argument.
    Random::Seed(m_options.seed.value_or(PlaySeed));
    // m_ownHome is set only for a folder made here, so the destructor leaves a given home alone.
    if (m_options.home.empty()) m_options.home = m_ownHome = MakeFolder();
    if (makeServer) m_server = makeServer(m_options.home, m_options.seed.value_or(0));
}

// The game goes first, since its callback uses the server, and the folder last, when neither needs
// it any more. A folder that can't be removed must not throw out of a destructor.
PlayDriver::~PlayDriver() {
    m_game.reset();
    m_server.reset();
    std::error_code ignored;
    if (!m_ownHome.empty()) fs::remove_all(m_ownHome, ignored);
}

void PlayDriver::StartGame() {
    // The count of starts goes into the upper 32 bits: seed 7 gives 7 at first and 4294967303
    // after a restart. Without a seed each start has the same chance.
    const uint64_t seed = m_options.seed ? *m_options.seed + (m_starts++ << 32) : PlaySeed;
    std::vector<std::string> arguments{"--home", m_options.home, "--seed", std::to_string(seed)};
    if (!m_options.scene.empty()) arguments.insert(arguments.end(), {"--scene", m_options.scene});
    if (m_options.headless) arguments.emplace_back("--headless");
    if (m_server) std::ranges::copy(m_server->GameArguments(), std::back_inserter(arguments));
    // Called while the game is in the middle of a line, so that the server's clock is right before
    // the server acts. Pass adds the seconds of the result on top, so the game must not tell the
    // same time in both.
    m_game = std::make_unique<GameProcess>(std::move(arguments), [this](double seconds) {
        m_seconds += seconds;
        if (m_server) {
            m_server->MoveClock(seconds);
            m_server->OnRequest();
        }
        if (m_survival) m_survival->OnRequest(seconds);
    });
}

// Repeats the kept lines in the order of their first words and stops at the first that fails. They
// go straight to the game and not through Pass, which gets the sum of their seconds and all their
// errors in one result and so books them once.
PlayResult PlayDriver::RestoreDevice() {
    PlayResult all = m_game->Do("wait 0");
    for (const auto& [change, line] : m_device) {
        if (!all.held) break;
        PlayResult result = m_game->Do(line);
        result.seconds += all.seconds;
        result.errors.insert(result.errors.begin(), all.errors.begin(), all.errors.end());
        all = std::move(result);
    }
    return all;
}

PlayResult PlayDriver::ExpectError(const std::vector<Word>& words) {
    if (words.size() != 3) return PlayResult::Failure("expect log and a part of the error's text", "something else");
    const std::string& part = words[2].text;
    const auto found = std::ranges::find_if(
        m_errors, [&](const GameError& error) { return error.text.find(part) != std::string::npos; });
    if (found == m_errors.end())
        return PlayResult::Failure("an error in the log with \"" + part + "\"",
                                   m_errors.empty() ? "no error" : "\"" + m_errors.back().text + "\"");
    // One line takes away one error, the oldest that matches. If the same error was logged twice,
    // it takes two lines.
    m_errors.erase(found);
    return {};
}

PlayResult PlayDriver::Note(const std::vector<Word>& words) {
    if (words.size() != 3) return PlayResult::Failure("note WORD NAME", "a line that I don't understand");
    PlayResult result = m_game->Do("say " + QuoteWord(words[2].text));
    // The text is moved out of the result, so Run doesn't print what was only to be noted.
    if (result.held) m_notes.Keep(words[1].text, std::exchange(result.says, {}));
    return result;
}

PlayResult PlayDriver::ExpectTime(const std::vector<Word>& words) const {
    double most = 0;
    if (words.size() != 3 || !ReadNumber(words[2].text, most))
        return PlayResult::Failure("expect within SECONDS", "something else");
    if (m_seconds <= most) return {};
    return PlayResult::Failure(fmt::format("at most {:g} seconds of game time", most),
                               fmt::format("{:.0f}", m_seconds));
}

PlayResult PlayDriver::DoServer(const std::vector<Word>& words) {
    if (!m_server) return PlayResult::Failure("a game server", "no server yet");
    if (words[0].text == "clock") {
        double seconds = 0;
        if (words.size() != 2 || !ReadNumber(words[1].text, seconds))
            return PlayResult::Failure("the seconds to move the clock", words.size() > 1 ? words[1].text : "nothing");
        // Moves the server's clock alone. m_seconds stays as it is, so ExpectTime doesn't count
        // this.
        m_server->MoveClock(seconds);
        return {};
    }
    std::vector<std::string> rest;
    for (size_t i = 1; i < words.size(); ++i) rest.push_back(words[i].text);
    return m_server->Do(rest);
}

PlayResult PlayDriver::Survive(const std::vector<Word>& words) {
    double seconds = 0;
    if (words.size() != 2 || !ReadNumber(words[1].text, seconds))
        return PlayResult::Failure("survive SECONDS", "a line that I don't understand");
    if (!m_server) return PlayResult::Failure("a game server", "no server yet");
    Survival life({.play = [this](const std::string& line) { return Pass(line, line); },
                   .killGame = [this] { m_game->Kill(); },
                   .server = *m_server});
    // Lets the game's callback reach the local object, and has to be cleared before that goes out
    // of scope.
    m_survival = &life;
    PlayResult result = life.Live(seconds);
    m_survival = nullptr;
    result.errors.clear();  // noted with the line that they came from
    // Sifts all errors that wait, also those from lines before this one.
    std::erase_if(m_errors, [](const GameError& error) { return Survival::MayBeLogged(error.text); });
    return result;
}

PlayResult PlayDriver::SleepTillMorning() {
    constexpr double DaySeconds = 86'400;
    std::string says;
    // Having got up at 0, a player at 30,000 seconds pauses for 56,400; one who is past the day
    // pauses for 0. This is worked out before the other lines run, so game time that they take
    // makes the morning later.
    const std::string sleep = fmt::format("pause {}", std::max(m_morning + DaySeconds - m_seconds, 0.0));
    for (const std::string& line : {std::string("books"), std::string("diary"), std::string("server once"), sleep,
                                    std::string("restart"), std::string("enter")}) {
        PlayResult result = Pass(line, line);
        says += result.says;
        if (result.held) continue;
        result.says = says;
        return result;
    }
    m_morning = m_seconds;
    return PlayResult::Saying(says);
}

// Needs at least one word, which Run makes sure of by leaving out blank lines. What comes before
// StartGame works without a game; scene and language have to, as a process takes them over when it
// starts. Once there is one, these two go to the game like other lines.
PlayResult PlayDriver::Do(const std::string& line, const std::vector<Word>& words) {
    const std::string& what = words[0].text;
    if (what == "clock" || what == "server") return DoServer(words);
    if (what == "expect" && words.size() > 1 && words[1].text == "log") return ExpectError(words);
    if (what == "expect" && words.size() > 1 && words[1].text == "within") return ExpectTime(words);
    if (what == "scene" && words.size() == 2 && !m_game) {
        m_options.scene = words[1].text;
        return {};
    }
    if (what == "language" && words.size() == 2 && !m_game) {
        setenv("LC_ALL", words[1].text.c_str(), 1);
        return {};
    }
    if (what == "survive") return Survive(words);
    if (what == "night") return SleepTillMorning();
    if (!m_game) StartGame();
    if (what == "note") return Note(words);
    if (what == "restart" || what == "kill" || what == "damage") {
        if (what == "restart") m_game->Quit();
        // For kill and damage this is what ends the process, without a chance to save. It has to
        // be gone before a file is spoiled, or it could still write over the damage.
        m_game.reset();
        if (what == "damage") SpoilFile(m_options.home);
        StartGame();
        return RestoreDevice();
    }
    // With sketches the picture's name is left out of the line.
    PlayResult result = m_game->Do(what == "shot" && m_options.sketches ? what : line);
    // A later line with the same first word replaces the earlier one, so only the last state is
    // restored.
    if (result.isLasting) m_device[what] = line;
    return result;
}

PlayResult PlayDriver::Pass(const std::string& line, const std::string& place) {
    PlayResult result = Do(line, SplitWords(line));
    m_seconds += result.seconds;
    if (m_server && result.seconds > 0) m_server->MoveClock(result.seconds);
    for (const std::string& error : result.errors) m_errors.push_back({place, error});
    return result;
}

int PlayDriver::Run(std::istream& script, const std::string& name, bool goOn) {
    bool held = true;
    std::string line;
    // Blank lines are skipped but counted, so the number in a place is that of the script's own
    // line.
    for (int number = 1; (held || goOn) && std::getline(script, line); ++number) {
        if (SplitWords(line).empty()) continue;
        const std::string place = fmt::format("{}:{}", name, number);
        std::string unknown;
        const PlayResult result =
            m_notes.Fill(line, unknown) ? Pass(line, place) : PlayResult::Failure("something that was noted", unknown);
        if (!result.says.empty()) Terminal::Print(stdout, "{}{}", result.says, result.says.ends_with('\n') ? "" : "\n");
        if (!result.held) Report(place, line, result);
        // Asked of the game directly, so neither time nor errors of this picture are booked. A
        // script named tour.txt gives tour-failed.png.
        if (!result.held && m_game && !goOn)
            Terminal::Print(stdout, "  seen:     {}\n",
                            m_game->Do("shot " + fs::path(name).stem().string() + "-failed.png").says);
        held &= result.held;
    }
    if (m_game) m_game->Quit();
    for (const GameError& error : m_errors)
        Terminal::Print(stdout, "{}: the game logged an error that nothing expected\n  {}\n", error.place, error.text);
    // An error that nothing expected fails the play even when every line held.
    return held && m_errors.empty() ? EXIT_SUCCESS : EXIT_FAILURE;
}

void PlayDriver::Report(const std::string& place, const std::string& line, const PlayResult& result) const {
    // There is a first character to find, because Run leaves out lines without words.
    const size_t begin = line.find_first_not_of(" \t");
    Terminal::Print(stdout, "{}: {}\n  expected: {}\n  found:    {}\n", place, line.substr(begin), result.expected,
                    result.found);
}
