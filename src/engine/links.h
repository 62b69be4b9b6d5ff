#pragma once

#include <string>

// Pages, stores and letters, which other programs of the device open.
namespace Links {
// Whether a link may leave the game: to the web over https, to a store, or as a letter. Texts from elsewhere hold
// others.
bool IsSafe(const std::string& link);
// Whether it can lead anywhere: names that end in ".example" stand where somebody has yet to write an address.
bool LeadsSomewhere(const std::string& link);
// One that isn't safe stays closed, with a line in the log. In a play it is only logged.
void Open(const std::string& link);
}  // namespace Links
