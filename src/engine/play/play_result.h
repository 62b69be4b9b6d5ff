#pragma once

#include <string>
#include <vector>

// What became of one line of a play.
struct PlayResult {
    bool held = true;
    std::string expected;    // when it didn't hold: what should have been there, or what the line needs
    std::string found;       // and what stood there
    std::string says;        // for the reader: a tree, a text, the name of a picture
    double seconds = 0;      // of game time that it took
    bool isLasting = false;  // it has changed the device, also for the next process

    // The errors that the game logged meanwhile.
    std::vector<std::string> errors;

    static PlayResult Failure(std::string expected, std::string found) {
        return {.held = false, .expected = std::move(expected), .found = std::move(found)};
    }
    static PlayResult Saying(std::string text) { return {.says = std::move(text)}; }
};
