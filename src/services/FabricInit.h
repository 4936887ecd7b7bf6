#pragma once
#include "engine/core/objects/Component.h"

namespace Fabric::Internal {

/// Starts the crash reports with the scene that holds it.
class FabricInit : public Component {
 protected:
  void OnWake() override;
};

}  // namespace Fabric::Internal
