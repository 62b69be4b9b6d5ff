#pragma once

#include "engine/picture/shader.h"

// The shaders that draw a scene. Light is reckoned linearly, at the corners of the low-poly faces; the surface itself
// only adds the shadow. Colours come in as they stand on the screen and go out by their square root.
namespace PainterShaders {
Shader& Object();   // parts of models
Shader& Shadow();   // the same, seen by the sun: depth alone
Shader& Shore();    // the same, seen down from the water: white where it is cut
Shader& Outline();  // the same in one colour, moved sideways on the screen
Shader& Sky();
Shader& Sea();
Shader& Particles();
Shader& Soften();  // blurs a small picture in one direction
Shader& Finish();  // puts the scene on the screen
}  // namespace PainterShaders
