#pragma once

class CharacterModel;

// Has somebody stand where there is room for others at their side, and the camera before them where nothing hides the
// group: here if it can be, else a few steps away. Both are there at once.
void MakeRoomForGroup(CharacterModel& host, float cameraDistance);
