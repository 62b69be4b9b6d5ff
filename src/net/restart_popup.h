#pragma once

#include <string>

// Tells the player that the game can't go on as it is. The only button leads back to the title. Without a message it
// speaks of the connection.
void ShowRestartPopup(std::string message = {});
