#include "events/time/ActTypeEmpty.h"

namespace GameActivity {

const Shared<IActivityType>& ActTypeEmpty::ShareOne() {
  static const Shared<IActivityType> one = std::make_shared<ActTypeEmpty>();
  return one;
}

const std::string& ActTypeEmpty::GetActivityId() const {
  static const std::string none;
  return none;
}

}  // namespace GameActivity
