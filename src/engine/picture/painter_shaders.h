#pragma once

#include "engine/picture/shader.h"

// The shaders that draw a scene. Light is reckoned linearly, at the corners of the low-poly faces; the surface itself
// only adds the shadow. Colours come in as they stand on the screen and go out by their square root.
namespace PainterShaders {
// Parts of models, stiff or with joints. The others draw the same parts:
Shader& Object(bool bends);
Shader& ObjectByLamps(bool bends);  // with the light that falls from them
Shader& Shadow(bool bends);         // seen by the sun: depth alone
Shader& Shore(bool bends);          // seen down from the water: white where it is cut
Shader& Outline(bool bends);        // in one colour, moved sideways on the screen

Shader& Sky();
Shader& Sea(bool isNear);  // near water has shores and shadows
Shader& Particles();
Shader& Lamplight();                       // what falls from lamps, seen from above
Shader& Soften();                          // blurs a small picture in one direction
Shader& HandOver();                        // puts a model on a texture
Shader& Finish(bool smooths, bool blurs);  // puts the scene on the screen: with softer edges, with depth of field
}  // namespace PainterShaders
