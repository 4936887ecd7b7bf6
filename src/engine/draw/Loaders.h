#pragma once

namespace engine {

/// Teaches Resources to read textures, sprites, materials and shaders.
void AddPictureLoaders();

}  // namespace engine
