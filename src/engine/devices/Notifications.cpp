#include "engine/devices/Notifications.h"

#include "engine/devices/ServiceDesk.h"

namespace engine {

void Notifications::CancelPlanned() { ServiceDesk::Write("Notifications", "CancelPlanned", {}); }
void Notifications::CancelShown() { ServiceDesk::Write("Notifications", "CancelShown", {}); }

}  // namespace engine
