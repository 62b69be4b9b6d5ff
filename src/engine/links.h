#pragma once

#include <string>

// Pages, stores and letters, which other programs of the device open.
namespace Links {
// Whether a link may leave the game: to the web over https, to a store, or as a letter. Texts from elsewhere hold
// others.
bool IsSafe(const std::string& link);
// False, with a line in the log, for a link that isn't safe or that nothing opens. Where time is virtual it only logs
// it.
bool Open(const std::string& link);
}  // namespace Links
