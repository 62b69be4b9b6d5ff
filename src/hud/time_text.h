#pragma once

#include <string>

// How long something goes on: "3h 20m 7s". What is 0 is left out, and so are whole days.
std::string TimeText(float seconds);
// The same as a clock shows it: "03:20:07".
std::string ClockText(float seconds);
