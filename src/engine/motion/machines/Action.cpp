#include "engine/motion/machines/Action.h"

namespace engine {

/// Finishes the action when the callback is called, or when its last copy is destroyed. The callback is usually stored
/// in a character, panel or timer. If other code stores another callback there, this one is destroyed and will never be
/// called, but the action must still finish.
struct Action::Promise {
  ~Promise() { FinishIfNotReentered(); }
  void FinishIfNotReentered() const {
    if (action && action->_entryCount == entry) action->Finish();
  }

  Ref<Action> action;
  int entry;
};

Callback<void()> Action::Finisher() {
  return [promise = MakePooled<Promise>(Ref(this), _entryCount)] { promise->FinishIfNotReentered(); };
}

}  // namespace engine
