/*
 * Chooses one of four ways to run from the command line: driving a script of plays, being played
 * over a channel, running in a window, or drawing one picture off the screen. The script returns
 * early through DrivePlay(), before any of the setup. The other three share it: home, seed, clock
 * and device have to be settled before the first scene loads, and at the end the world goes before
 * the sound and the device.
 */
#include "engine/play/application.h"

#include <cerrno>
#include <csignal>
#include <filesystem>
#include <fmt/core.h>
#include <fstream>
#include <iostream>

#include "engine/desktop.h"
#include "engine/files.h"
#include "engine/log.h"
#include "engine/picture/device.h"
#include "engine/picture/pixels.h"
#include "engine/play/driver.h"
#include "engine/play/launch_options.h"
#include "engine/play/pace.h"
#include "engine/play/play_server.h"
#include "engine/play/played_game.h"
#include "engine/random.h"
#include "engine/resources.h"
#include "engine/scene.h"
#include "engine/sharing.h"
#include "engine/sound/sound.h"
#include "engine/terminal.h"
#include "engine/text_template.h"
#include "engine/time.h"
#include "engine/world.h"

namespace {
constexpr glm::ivec2 WindowSize{540, 960};
constexpr double PictureAfterSeconds = 3;

// A picture that is missing or can't be decoded just leaves the icon unset; the game starts all
// the same.
void ShowIcon(const std::string& path) {
    const auto file = Resources::LoadOwn<Resources::Bytes>(path);
    if (!file) return;
    if (const auto icon = Pixels::Decode({reinterpret_cast<const uint8_t*>(file->data.data()), file->data.size()}))
        Device::SetIcon(*icon);
}

// Whoever plays can do something about an error: a full disk, a file that is gone.
void ShowErrorsOnly() {
    Log::SetSink([](Log::Level level, std::string_view line) {
        if (level == Log::Level::Error) Terminal::Print(stderr, "{}\n", line);
    });
}

void RunInWindow() {
    Sound::Open(
        [] { Terminal::Print(stderr, "No loudspeaker was found, so the game is silent until there is one.\n"); });
    std::signal(SIGHUP, [](int) { std::raise(SIGTERM); });  // with its terminal the game closes as with its window
    Pace pace;
    while (!World::IsQuitting()) pace.Show(pace.Wait());
}

// What one would see, for a machine that has no display: the scene that was asked for, or else the game as a player
// finds it who goes straight in.
int SavePicture(const PlayHand::Entrance& entrance, bool goesIn) {
    PlayHand hand([] { Pace::PassFrame(); }, {}, entrance);
    hand.Begin();
    const PlayResult way = goesIn ? hand.Do("enter") : PlayResult();
    // This counts the game's frames, so whatever the entrance has set in motion gets time to
    // settle before the picture.
    for (double time = 0; time < PictureAfterSeconds; time += Pace::FrameSeconds) Pace::PassFrame();
    const std::string file = fmt::format("out/{}.png", program_invocation_short_name);
    std::filesystem::create_directories("out");
    if (!Device::Screenshot(file)) return EXIT_FAILURE;
    Terminal::Print(stdout, "There is no display here, so the game was drawn off the screen: {}\n", file);
    // The picture has been saved by now even if the entrance failed; only the message and the exit
    // status tell the difference.
    if (!way.held) Terminal::Print(stderr, "It didn't get into the game, only to {}\n", way.found);
    return way.held ? EXIT_SUCCESS : EXIT_FAILURE;
}

int DrivePlay(const LaunchOptions& options, const PlayDriver::MakeServer& makeServer) {
    // A dash reads the lines from standard input. Anything else is the path of a file, which has
    // to open before a driver is made.
    if (options.play == "-") return PlayDriver(options, makeServer).Run(std::cin, "line", true);
    std::ifstream script(options.play);
    if (!script) {
        Terminal::Print(stderr, "{} can't be read\n", options.play);
        return EXIT_FAILURE;
    }
    return PlayDriver(options, makeServer).Run(script, options.play, false);
}
}  // namespace

int Application::Run(int count, char** arguments) const {
    std::string mistake;
    const auto options = LaunchOptions::Read({arguments + 1, arguments + count}, mistake);
    // Help that was asked for goes to stdout and is a success; a mistake prints the same usage to
    // stderr and fails.
    if (!options || options->help) {
        Terminal::Print(options ? stdout : stderr, "{}{}{}", mistake, mistake.empty() ? "" : "\n",
                        LaunchOptions::Usage());
        return options ? EXIT_SUCCESS : EXIT_FAILURE;
    }
    // Checked up here so that a misspelt name ends the program before a window opens or a play
    // begins.
    if (!options->scene.empty() && !Resources::Exists<Template>("Scenes/" + options->scene)) {
        Terminal::Print(stderr, "there is no scene {}\n", options->scene);
        return EXIT_FAILURE;
    }
    if (!options->play.empty()) {
        try {
            return DrivePlay(*options, makeServer);
        } catch (const std::exception& error) {
            Terminal::Print(stderr, "The play can't go on: {}\n", error.what());
            return EXIT_FAILURE;
        }
    }

    Terminal::OutliveReaders();
    if (!options->home.empty()) Files::SetHome(options->home);
    // Has to come before the scene loads, or what the scene draws at random while loading wouldn't
    // follow the seed.
    if (options->seed) Random::Seed(*options->seed);
    // A play that is driven from outside comes with a channel; without one the number is negative.
    const bool isPlay = options->channel >= 0;
    if (!isPlay && !options->log) ShowErrorsOnly();
    const bool isSeen = !options->headless && Device::HasDisplay();
    if (useServer) useServer(options->server, isSeen && !options->finishedTutorial);
    if (isPlay && !isSeen && !options->headless)
        Terminal::Print(stderr, "There is no display here, so nobody sees this play.\n");
    if (!isSeen) Time::UseVirtualClock();
    Desktop::Allow(isSeen && !isPlay);
    // A play without a window draws only when it takes a picture.
    const bool draws = !(isPlay && options->headless);
    // Only a headless play goes without a device. A headless run that isn't a play still opens
    // one, unseen and in the device's own size, because SavePicture() needs it.
    if (draws && !Device::Open(isSeen ? WindowSize : Device::Size(), isSeen, title)) return EXIT_FAILURE;
    if (Device::IsVisible()) ShowIcon(icon);
    if (Device::IsVisible()) World::AddStep(World::Phase::Picture, &Pace::Draw);

    if (Files::TakeHome()) PrivateCopies::RemoveAll();
    s_nameForPlay = nameForPlay;
    Scenes::Load(options->scene.empty() ? firstScene : options->scene);
    int status = EXIT_SUCCESS;
    if (isPlay) {
        FollowPlay(options->channel, open, entrance, services, life);
    } else if (Device::IsVisible()) {
        RunInWindow();
    } else {
        // A scene that was named is drawn as it is; going in is only for the game's usual
        // beginning.
        status = SavePicture(entrance, options->scene.empty() && entrance.isIn);
    }
    // The world goes first, while the others are still there: the reset in window_events.cpp
    // speaks to the mixer, and a Texture gives its OpenGL name back only while the device is open.
    World::Reset();
    Sound::Close();
    Device::Close();
    return status;
}
