#pragma once

#include <cstdint>
#include <string>

// Until when a live event lasts, in words. Nothing once it is over: whoever is still in one of its screens may go on.
std::string EventEndText(int32_t eventID);
