#pragma once

class SceneObject;

// A copy of an object with all below it, under the parent or as a root: the same components with the present values of
// their reflected fields, woken when all is there. References to what stands inside the tree point to its copy.
SceneObject* Clone(SceneObject& original, SceneObject* parent = nullptr);
