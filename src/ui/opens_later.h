#pragma once

#include <string_view>

// For buttons that lead to another screen or scene, by its name. Whether it isn't there yet; then the player reads that
// it opens later, and the button does nothing else:
//
//     if (!OpensLater("Aquarium")) SceneController::Aquarium();
bool OpensLater(std::string_view screenOrScene);

// What a button does that only opens a screen.
void OpenScreen(std::string_view name);
