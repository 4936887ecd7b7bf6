#pragma once

namespace MarlowFramework {

/// Base of every event of the bus; the class of an event is its topic.
class MarlowGameEvent {
 public:
  virtual ~MarlowGameEvent() = default;
};

}  // namespace MarlowFramework
