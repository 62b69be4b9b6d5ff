#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

// What the program keeps on the device for this player.
namespace Files {
// The private folder: the one that --home names, else one with the program's name where the system keeps user data.
const std::filesystem::path& Home();
void SetHome(std::filesystem::path folder);
// Keeps it for this process, until that ends. False while another one has it, whose files would be overwritten.
bool TakeHome();
// Whether it is there by now, and files can be made in it and in that folder below it.
bool IsHomeOpen(const char* folder);

// A file below Home(), "player/notes.txt"; none when it isn't there or can't be read.
std::optional<std::string> ReadPrivate(std::string_view name);
// Whether it is there, be it readable or not.
bool HasPrivate(std::string_view name);

// Replaces the file as a whole or not at all, whenever the process or the power fails: after a crash it holds what was
// there before or what was written now. Makes the folders on the way. False and an error line when it fails; the old
// file then stands untouched. When it is done, what was there before has the other name, if there is one.
bool WritePrivate(std::string_view name, std::string_view bytes, std::string_view nameForBefore = {});
// The same with the content of another file, which has its name no longer. Both may also lie elsewhere: "/home/…".
bool Replace(std::string_view name, std::string_view fresh);

// Gives the file a free name beside it, "notes.aside-1", so that another one can take its place. False and an error
// line when the disk refuses.
bool PutAside(std::string_view name);
// Keeps what it holds now under such a name, which it answers; the file stays until it is written anew.
std::string KeepAside(std::string_view name);
// With all that is in it, if it is a folder.
void RemovePrivate(std::string_view name);
}  // namespace Files
