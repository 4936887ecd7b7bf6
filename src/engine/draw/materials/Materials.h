#pragma once
#include "engine/draw/materials/Material.h"

namespace engine {

/// The default materials, for drawings that have none. They can also be loaded by path, for example
/// "Material/SpriteDefault".
struct Materials {
  static const Asset<Material>& Sprite();
  static const Asset<Material>& Skeleton();
  static const Asset<Material>& Particle();
  static const Asset<Material>& Model();
  static void Clear();
};

}  // namespace engine
