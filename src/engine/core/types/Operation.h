#pragma once
#include <memory>
#include <utility>

namespace engine {

/// Something under way that others can wait for. A copy is the same thing.
class Operation {
 public:
  /// Kept by whoever does the work.
  struct State {
    virtual ~State() = default;
    virtual bool Done() const { return ended; }
    bool ended = false;
  };

  Operation() = default;  // nothing under way, so done
  explicit Operation(std::shared_ptr<State> state) : _state(std::move(state)) {}
  bool Done() const { return !_state || _state->Done(); }

 protected:
  std::shared_ptr<State> _state;
};

}  // namespace engine
