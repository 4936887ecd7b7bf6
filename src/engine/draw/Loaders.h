#pragma once

namespace engine {

/// Registers the loaders of textures, sprites, render targets, models, materials and shaders.
void AddPictureLoaders();

}  // namespace engine
