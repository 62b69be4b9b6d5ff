#pragma once

#include <string>

struct DSNpc_Setting;

// What a helper of that level does for the island, a line each. Null: nothing.
std::string BonusLines(const DSNpc_Setting* level);
