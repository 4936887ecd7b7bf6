#pragma once

namespace engine {

/// Registers the loaders of textures, sprites, render targets, models, materials and shaders.
void AddGraphicsLoaders();

}  // namespace engine
