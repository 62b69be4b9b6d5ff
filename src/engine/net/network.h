#pragma once

#include <string_view>

// Whether this device has a way to a server.
namespace Network {
// The one of that address. Those on this machine always are in reach, all others while the device has any connection.
bool Reaches(std::string_view address);
// Servers on this machine may be reached by a socket with a path instead of a port:
// "http://unix:/run/island:/what/to/get" leads to "/run/island". Empty for other addresses.
std::string_view SocketOf(std::string_view address);
// For plays and tests: as if the device had lost every connection, that to its own servers, too.
void SetOff(bool off);
bool IsOff();
// And as if each reply took so many seconds.
void SetDelay(double seconds);
double Delay();
}  // namespace Network
