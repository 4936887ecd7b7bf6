#pragma once
#include <memory>
#include <utility>

namespace engine {

/// Something that takes several frames, such as loading a scene, and that other code can wait for. Copies refer to the
/// same operation.
class Operation {
 public:
  /// The code that does the work keeps this state, and sets `ended` when the work is done.
  struct State {
    virtual ~State() = default;
    virtual bool Done() const { return ended; }
    bool ended = false;
  };

  Operation() = default;  // an empty operation, which counts as done
  explicit Operation(std::shared_ptr<State> state) : _state(std::move(state)) {}
  bool Done() const { return !_state || _state->Done(); }

 protected:
  std::shared_ptr<State> _state;
};

}  // namespace engine
