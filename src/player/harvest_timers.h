#pragma once

struct DSCharacter_Setting;

// The waits of a harvest, in seconds: until it is ready, and until it is then collected by itself.
void DrawHarvestTimers(float& productionCycle, float& autoAcquire);
// The same for somebody with a setting and for all that the player has to shorten them. Only what has run out is drawn
// anew; what still runs goes on, shortened.
void RenewHarvestTimers(float& productionCycle, float& autoAcquire, const DSCharacter_Setting* setting);
