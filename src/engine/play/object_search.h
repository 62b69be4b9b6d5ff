#pragma once

#include <string>
#include <string_view>
#include <vector>

class SceneObject;

// Finds what a play means by a name: an object's name, or a path whose parts are names with anything between them
// ("UIHeader/GoldText"). "Bed#2/Stage" looks below the second Bed. In the order of the hierarchy; those that are shown
// are meant when there are any, else the hidden ones are answered.
std::vector<SceneObject*> FindForPlay(std::string_view name);

// What players call a thing whose own name says nothing to them; empty for all others. Plays then find it by both.
using NameForPlay = std::string (*)(const SceneObject& object);
inline NameForPlay s_nameForPlay = nullptr;
