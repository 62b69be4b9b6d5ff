#pragma once

#include <string>

class SceneObject;

// What is new in the header shines once for each player, until its button is tapped or the time is over; what it is
// folded into unfolds for it. The glow has the name by which the save file remembers it.
void GlowOnce(SceneObject& button, const std::string& name, float seconds);
void StopGlow(SceneObject& button, std::string_view name);
