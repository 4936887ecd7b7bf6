#include "engine/motion/machines/Action.h"

namespace engine {

/// Whoever else wants the same person, panel or timer takes the place of those who waited for it, without a word.
struct Action::Promise {
  ~Promise() { Keep(); }
  void Keep() const {
    if (action && action->_entry == entry) action->Finish();
  }

  Ref<Action> action;
  int entry;
};

Callback<void()> Action::Finisher() {
  return [promise = MakeRecycled<Promise>(Ref(this), _entry)] { promise->Keep(); };
}

}  // namespace engine
