#pragma once
#include "engine/draw/materials/Material.h"

namespace engine {

/// The materials that things get when content names none; "Material/SpriteDefault" finds the same one by its path.
struct Materials {
  static const Asset<Material>& Sprite();
  static const Asset<Material>& Skeleton();
  static const Asset<Material>& Particle();
  static const Asset<Material>& Model();
  static void Clear();
};

}  // namespace engine
