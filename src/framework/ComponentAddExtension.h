#pragma once
#include "engine/core/objects/SceneObject.h"

namespace Tessel::Construct {

class ComponentAddExtension {
 public:
  template <class T>
  static Ref<T> GetOrAddComponent(Ref<SceneObject> go) {
    return go->GetOrAdd<T>();
  }
};

}  // namespace Tessel::Construct
