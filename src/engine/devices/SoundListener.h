#pragma once
#include "engine/core/objects/Component.h"

namespace engine {

/// The place where the player hears sounds, usually at the camera. The listener that was enabled last is used. Without
/// a listener, each sound is near and in the middle.
class SoundListener : public Component {
 protected:
  void OnEnabled() override;
};

}  // namespace engine
