#pragma once

#include "engine/picture/shader.h"

// The shaders that draw a scene. Light is reckoned linearly, at the corners of the low-poly faces; the surface itself
// only adds the shadow. Colours come in as they stand on the screen and go out by their square root.
namespace PainterShaders {
// A machine without a graphics card works through every branch of a shader, taken or not. So there are forms of them.
// It also fetches each uniform anew for every few pixels, which costs more than most sums: corners hand on what they
// can.
enum Form : unsigned {
    Bends = 1,     // parts with joints, or that sway
    ByLamps = 2,   // with the light that falls from lamps
    Fine = 4,      // soft ends of shadows
    Near = 8,      // water with shores and shadows
    Smooths = 16,  // the steps along edges
    Blurs = 32,    // depth of field
    SeenThrough = 64,
    Shadowless = 128,
    Patterned = 256,  // with more than one colour on a material
    Ripples = 512,    // under moving water
    Clears = 1024,    // the view of somebody: what stands before them isn't there
};

// Parts of models. The others draw the same parts:
Shader& Object(unsigned forms);
Shader& Shadow(unsigned forms);   // seen by the sun: depth alone
Shader& Shore(unsigned forms);    // seen down from the water: white where it is cut
Shader& Outline(unsigned forms);  // in one colour, moved sideways on the screen

Shader& Sky();
Shader& Sea(unsigned forms);
Shader& Particles(int shape);
Shader& Lamplight();               // what falls from lamps, seen from above
Shader& Soften();                  // blurs a small picture in one direction
Shader& HandOver(unsigned forms);  // puts a model on a texture
Shader& Finish(unsigned forms);    // puts the scene on something that is as large
Shader& Stretch();                 // puts what is finished on a larger screen
}  // namespace PainterShaders
