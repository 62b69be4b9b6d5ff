#pragma once

#include <filesystem>
#include <string>
#include <string_view>

#include "engine/replaceable.h"

// Hands pictures and films to other programs of the device.
class Sharing : public Replaceable<Sharing> {
public:
    virtual ~Sharing() = default;
    // To an application that FindApplication has named, or, without one, as the player likes. False, with a line in the
    // log, when nothing takes it.
    bool Share(const std::filesystem::path& file, const std::string& application = {});
    // The first installed one with that in its name, "instagram", which takes pictures; empty when there is none.
    virtual std::string FindApplication(std::string_view part) const = 0;

    static Sharing& Instance();

protected:
    virtual bool Open(const std::filesystem::path& file, const std::string& application) = 0;
};

// Pictures and films that the game has just taken lie in a private folder, as long as a screen shows them.
namespace PrivateCopies {
inline constexpr const char* Folder = "taken";  // below Files::Home()

// The screen closes. One that was shared stays, since another program may read it yet.
void Remove(const std::filesystem::path& file);
// What the last run has left: when the game starts.
void RemoveAll();
}  // namespace PrivateCopies
