#pragma once
#include "engine/core/Tracked.h"

namespace engine {

/// Base class of records that a Ref can point to, but that are part of another object. In content files they are
/// written inside that object. Each copy of the object gets a record of its own.
class OwnedRecord : public Tracked {};

}  // namespace engine
