#include "engine/motion/Lamp.h"

#include "engine/core/SceneObject.h"

void Lamp::OnLeave() { Object()->Destroy(); }
