#pragma once
#include "engine/core/objects/Component.h"

namespace Fabric::Internal {

/// Starts the crash-report service. This component is in the program's first scene.
class FabricInit : public Component {
 protected:
  void OnWake() override;
};

}  // namespace Fabric::Internal
