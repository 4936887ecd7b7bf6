#pragma once
#include "engine/core/Tracked.h"

namespace engine {

/// Base class of records that belong to another object, but that a Ref can point to. A content file writes such a
/// record inside its owner. If the owner is copied, the copy gets its own copy of the record.
class OwnedRecord : public Tracked {};

}  // namespace engine
