#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <string>

#include "engine/play/object_search.h"
#include "engine/play/play_hand.h"

class PlayServer;

// A game as its main function describes it.
struct Application {
    std::string title;
    std::string icon;  // a picture below assets/: "Sprites/AppIcon.png"
    std::string firstScene;
    // For plays that look at one screen: opens the one of that name with made-up content, or with that text. False when
    // there is no such screen.
    PlayHand::Opener open = {};
    // What the line "enter" of plays does.
    PlayHand::Entrance entrance = {};
    // Lines of plays that say what the device's store and the like do next.
    PlayHand::Services services = {};
    // What the line "live" of plays follows, and what it tells of.
    CuriousPlayer::Life life = {};
    // For plays, too: see object_search.h.
    NameForPlay nameForPlay = nullptr;
    // The server that a play runs against, with its files in the folder of the player; without one, plays have none.
    std::function<std::unique_ptr<PlayServer>(const std::filesystem::path& home, uint64_t seed)> makeServer;
    // Hears before the window opens where the game server is; empty when the command line doesn't say. Then it also
    // hears whether new players begin with the tutorial.
    std::function<void(const std::string& server, bool hasTutorial)> useServer;

    // Does what the command line asks for, and answers the exit status: the game in a window at 30 frames a second, a
    // play, or, where there is no display, a picture of the game.
    int Run(int count, char** arguments) const;
};
