#pragma once

#include <string_view>

// Whether a screen or a scene is there, by its name. Nothing invites to one that isn't.
bool IsOpenYet(std::string_view screenOrScene);

// For buttons that lead to another screen or scene, by its name. Whether it isn't there yet; then the player reads that
// it opens later, and the button does nothing else:
//
//     if (!OpensLater("Aquarium")) SceneController::Aquarium();
bool OpensLater(std::string_view screenOrScene);

// What a button does that only opens a screen.
void OpenScreen(std::string_view name);
