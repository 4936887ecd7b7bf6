#pragma once
#include "engine/core/objects/Component.h"

namespace engine {

/// The player's ears, for a camera rig. The one switched on last hears; without any, nothing is far or to a side.
class SoundListener : public Component {
 protected:
  void OnEnabled() override;
};

}  // namespace engine
