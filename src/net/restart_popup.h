#pragma once

#include <cstdint>
#include <functional>
#include <string>

// Tells the player that the game can't go on as it is. The only button leads back to the title. Without a message it
// speaks of the connection.
void ShowRestartPopup(std::string message = {});
// What the player can set right meanwhile: the only button tries again.
void ShowRetryPopup(int32_t reasonTextID, std::function<void()> again);
