#pragma once
#include "engine/core/objects/SceneObject.h"

class FrameEngineObjectExtention {
 public:
  /// Also when it was destroyed.
  static bool IsNull(Ref<Tracked> o);
};

class DebugUtility {
 public:
  /// The components of a type on an object and all below it, inactive ones too; without a type its transforms.
  static int CountObjectChildren(Ref<SceneObject> obj, const std::string& type = "");
};
