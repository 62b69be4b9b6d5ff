/*
 * Turns the words of the command line into LaunchOptions. Read goes through them once, sets a
 * member for each flag and takes the next word as the value of the other options. At the first
 * mistake it gives up, answers nothing and leaves the reason in the caller's text.
 */
#include "engine/play/launch_options.h"

#include <algorithm>
#include <cerrno>

#include "engine/reflect.h"

namespace {
// Only an empty answer from ReadValue counts as success.
template<class T> bool ReadWhole(const std::string& text, T& number) {
    return ReadValue(TypeOf<T>(), &number, text).empty();
}

using Flag = std::pair<std::string_view, bool LaunchOptions::*>;
// Each name leads to the member that it sets, so a new flag needs a row here and no code in Read.
// Two names may share a member, as those for help do.
constexpr Flag Flags[]{
    {"--headless", &LaunchOptions::headless}, {"--finished-tutorial", &LaunchOptions::finishedTutorial},
    {"--sketches", &LaunchOptions::sketches}, {"--log", &LaunchOptions::log},
    {"--help", &LaunchOptions::help},         {"-h", &LaunchOptions::help}};
}  // namespace

std::string LaunchOptions::Usage() {
    // The second line is indented by the length of the program's name, so that the options line
    // up.
    const std::string program = program_invocation_short_name;
    return program + " [--home FOLDER] [--scene NAME] [--seed NUMBER] [--server ADDRESS] [--finished-tutorial]\n" +
           std::string(program.size(), ' ') +
           " [--headless] [--play FILE [--sketches]] [--log]\n"
           "  --home FOLDER      keeps what belongs to the player in that folder\n"
           "  --scene NAME       begins in that scene\n"
           "  --seed NUMBER      starts every random source from there\n"
           "  --server ADDRESS   plays with the game server there, and starts none\n"
           "  --finished-tutorial  lets new players begin after the tutorial\n"
           "  --headless         opens no window; with --play, time runs as fast as it can\n"
           "  --play FILE        plays a script of plain lines, - for lines typed here\n"
           "  --sketches         draws the pictures of a play plainly, and keeps none\n"
           "  --log              also shows what the game tells its developers\n";
}

std::optional<LaunchOptions> LaunchOptions::Read(const std::vector<std::string>& arguments, std::string& mistake) {
    LaunchOptions options;
    for (size_t i = 0; i < arguments.size(); ++i) {
        const std::string& name = arguments[i];
        if (const auto flag = std::ranges::find(Flags, name, &Flag::first); flag != std::end(Flags)) {
            options.*flag->second = true;
            continue;
        }
        const bool isKnown = name == "--play" || name == "--home" || name == "--scene" || name == "--seed" ||
                             name == "--server" || name == "--channel";
        // The index moves on to the value only for a known option. For --seed 7 --headless it goes
        // from 0 to 1 here, and the loop then goes on with 2. The name still refers to the option
        // itself.
        if (!isKnown || ++i == arguments.size()) {
            mistake = isKnown ? name + " needs a value" : "unknown option " + name;
            return std::nullopt;
        }
        // Taken as it is, even if it looks like an option. When an option is given twice, the last
        // value stays.
        const std::string& value = arguments[i];
        bool isRead = true;
        if (name == "--play") options.play = value;
        if (name == "--home") options.home = value;
        if (name == "--scene") options.scene = value;
        if (name == "--server") options.server = value;
        if (name == "--seed") isRead = ReadWhole(value, options.seed.emplace());
        // GameProcess adds this one when it starts the game, and Usage doesn't list it.
        if (name == "--channel") isRead = ReadWhole(value, options.channel);
        if (!isRead) {
            mistake = name + " needs a number, not " + value;
            return std::nullopt;
        }
    }
    return options;
}
