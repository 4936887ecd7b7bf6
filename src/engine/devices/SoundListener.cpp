#include "engine/devices/SoundListener.h"

#include "engine/devices/Sound.h"

namespace engine {

void SoundListener::OnEnabled() { sound::SetListener(Object()); }

}  // namespace engine
