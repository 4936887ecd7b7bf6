#pragma once
#include "engine/core/objects/Component.h"
#include "engine/core/objects/SceneObject.h"
#include "engine/files/assets/TextAsset.h"

namespace contenttest {

class Sign : public Component {
 public:
  std::string Words;
  Asset<TextAsset> Text;
  Asset<SceneObject> Post;
};

}  // namespace contenttest
