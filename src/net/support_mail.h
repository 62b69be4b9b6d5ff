#pragma once

#include <string>

// Opens a letter to the game's makers that says who writes, and from where.
void WriteToSupport();
bool HasSupport();  // an address

// Tells a player whose account can't be played. The only button writes to the game's makers.
void ShowAccountPopup(const std::string& message);
