#pragma once
#include "framework/Singleton.h"

namespace Tessel::Construct {

// TODO: the portraits of the comics.
class PortraitTextureEditor : public MarlowFramework::Singleton<PortraitTextureEditor> {
 public:
  void LoadData() {}
};

}  // namespace Tessel::Construct
