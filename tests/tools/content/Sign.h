#pragma once
#include "engine/core/Component.h"
#include "engine/core/SceneObject.h"
#include "engine/files/TextAsset.h"

namespace contenttest {

class Sign : public Component {
 public:
  std::string Words;
  Asset<TextAsset> Text;
  Asset<SceneObject> Post;
};

}  // namespace contenttest
