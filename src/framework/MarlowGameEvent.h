#pragma once

namespace MarlowFramework {

/// Base class of all events on the event bus. Listeners subscribe to the class of an event.
class MarlowGameEvent {
 public:
  virtual ~MarlowGameEvent() = default;
};

}  // namespace MarlowFramework
