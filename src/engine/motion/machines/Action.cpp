#include "engine/motion/machines/Action.h"

namespace engine {

Callback<void()> Action::Finisher() {
  return [action = Ref(this), entry = _entry] {
    if (action && action->_entry == entry) action->Finish();
  };
}

}  // namespace engine
