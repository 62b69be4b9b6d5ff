#pragma once

// What a player has on the desktop beside the game: a browser, messages, folders for pictures and films.
namespace Desktop {
// Whether the game may reach for it. What plays and tests do is no business of whoever sits there, and they stay away,
// also in a window.
bool IsAllowed();
void Allow(bool allowed);
}  // namespace Desktop
