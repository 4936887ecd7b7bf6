#pragma once
#include "engine/core/objects/Component.h"

namespace Fabric::Internal {

/// Starts the crash reports when its scene is loaded.
class FabricInit : public Component {
 protected:
  void OnWake() override;
};

}  // namespace Fabric::Internal
