#pragma once

#include <string>

#include <glm/vec2.hpp>

#include "photographs/ui_close_look.h"

class CharacterModel;
class ChildModel;
class NpcBaseModel;
class SceneObject;
class SpecialBaseModel;

// The ways to whoever lives on the whale or visits it: the camera comes to where nothing hides them, everything else
// makes room, and a screen opens that ends it all when it closes.
namespace CloseLook {
using Mode = UICloseLook::Mode;

// At a resident, who turns to the player if they have time. Their own screen opens, or else photo mode, which is also
// what a tap on them keeps. False when it was refused, since the camera looks closely at something.
bool At(CharacterModel& resident);
bool At(CharacterModel& resident, Mode mode);
// From one resident, whom the player looks at, to another.
void GoOnTo(CharacterModel& resident, Mode mode);
// The same to a child, between these distances; to a special visitor; and to a small helper, in photo mode.
void At(ChildModel& child, const glm::vec2& cameraArms);
void At(SpecialBaseModel& visitor, bool camera);
void At(NpcBaseModel& helper);
// The same to somebody who only passes by: the camera comes to the pivot.
void At(SceneObject& traveller, SceneObject& pivot, bool camera, const std::string& travelerID);

// Only the camera. It begins such a look, or leads it on to somebody else.
void TakeCameraTo(CharacterModel& resident);
void TakeCameraTo(NpcBaseModel& helper);
// A new helper hatches before the camera.
void Introduce(NpcBaseModel& newcomer);

// The resident to show after something to wear was bought: somebody with time and room for more, the least dressed
// first. None where nobody lives.
CharacterModel* RecommendedResident();
}  // namespace CloseLook
