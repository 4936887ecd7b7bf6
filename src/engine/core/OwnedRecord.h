#pragma once
#include "engine/core/Tracked.h"

namespace engine {

/// A record that a Ref can point to and that is still part of its holder: it is authored in place, and each copy of the
/// holder gets one of its own.
class OwnedRecord : public Tracked {};

}  // namespace engine
