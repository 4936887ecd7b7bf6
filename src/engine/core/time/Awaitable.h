#pragma once
#include <memory>
#include <utility>

namespace engine {

/// Asynchronous work, such as loading a scene, that a coroutine can wait for with co_await. Copies refer to the same
/// work.
class Awaitable {
 public:
  /// The code that does the work keeps this state, and sets `ended` when the work is done.
  struct State {
    virtual ~State() = default;
    virtual bool Done() const { return ended; }
    bool ended = false;
  };

  Awaitable() = default;  // no work; Done() returns true
  explicit Awaitable(std::shared_ptr<State> state) : _state(std::move(state)) {}
  bool Done() const { return !_state || _state->Done(); }

 protected:
  std::shared_ptr<State> _state;
};

}  // namespace engine
