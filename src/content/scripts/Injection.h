#pragma once
#include "engine/draw/materials/Material.h"
#include "engine/draw/pictures/Sprite.h"
#include "engine/motion/Curve.h"

// Named values that a prefab passes to the script of a LuaBehaviour.
namespace Tessel::Lua {

struct Injection {
  std::string name;
  Ref<SceneObject> value;
};
struct StringInjection {
  std::string name;
  std::string value;
};
struct IntInjection {
  std::string name;
  int value = 0;
};
struct BooleanInjection {
  std::string name;
  bool value = false;
};
struct DoubleInjection {
  std::string name;
  double value = 0;
};
struct AnimationCurveInjection {
  std::string name;
  Curve value;
};
struct SpriteInjection {
  std::string name;
  Asset<Sprite> value;
  Asset<Material> material;
};

}  // namespace Tessel::Lua
