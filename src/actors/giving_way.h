#pragma once

#include <span>

#include "engine/ref.h"

class CharacterBaseModel;

// Walkers pass beside each other and around those who stand: their figures step aside, while they themselves keep to
// their way. A tick of the world.
void GiveWay(std::span<const Ref<CharacterBaseModel>> everybody, float dt);
