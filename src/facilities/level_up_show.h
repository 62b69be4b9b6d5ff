#pragma once

class FacilitiesData;

// What one sees of a new level out on the island: the house sparks, and the level rises from it.
void ShowLevelUp(const FacilitiesData& facility);
