#include "engine/draw/CameraEffects.h"

#include "engine/draw/materials/Shader.h"

namespace engine {

bool ImageEffect::Supports(Asset<Shader> shader) { return shader && (!Graphics::Ready() || shader->Use({})); }

}  // namespace engine
