#pragma once

class SceneObject;

// It grows from nothing to its size, and a little beyond on the way. One after another, by their delays, they are
// counted.
void SpringUp(SceneObject& object, float delay);
