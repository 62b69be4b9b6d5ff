#pragma once

#include <vector>

#include "common/wire/server_parameter.h"

// The first special visitor among what was bought, if any, is the player's from now on, and arrives once nothing of the
// system is in the way. The server does the same under this name.
void WelcomeSpecial(const std::vector<ServerParameter::Item>& given);
