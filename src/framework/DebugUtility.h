#pragma once
#include "engine/core/objects/SceneObject.h"

class FrameEngineObjectExtention {
 public:
  /// Returns true if the reference is null, or if its object was destroyed.
  static bool IsNull(Ref<Tracked> o);
};

class DebugUtility {
 public:
  /// Counts the components of a type on an object and all its descendants, including inactive ones. Without a type, it
  /// counts the objects themselves (their transforms).
  static int CountObjectChildren(Ref<SceneObject> obj, const std::string& type = "");
};
