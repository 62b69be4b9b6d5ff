#pragma once

#include <string>

// What the player calls the whale; as long as it has no name, what it is.
std::string WhaleName();
