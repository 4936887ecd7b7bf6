/*
 * Destroys the scene object that holds the lamp, for clips that call this by name.
 */
#include "engine/motion/Lamp.h"

#include "engine/core/objects/SceneObject.h"

void Lamp::DestroyOwnObject() { Object()->Destroy(); }
