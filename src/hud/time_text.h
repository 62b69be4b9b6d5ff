#pragma once

#include <cstdint>
#include <string>

// How long something goes on: "3h 20m 7s", and from a day on "6d 23h". What is 0 is left out.
std::string TimeText(float seconds);
// The same as a clock shows it: "03:20:07".
std::string ClockText(float seconds);
// So many days in that text, or a single one in the text that follows it.
std::string DaysText(int32_t text, int32_t days);
