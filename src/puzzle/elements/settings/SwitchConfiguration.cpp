#include "puzzle/elements/settings/SwitchConfiguration.h"

const SwitchConfiguration::TwistProperty* SwitchConfiguration::GetTwistProperty(TwistDirection direction) const {
  auto found = std::ranges::find(twistProperty, direction, &TwistProperty::direction);
  return found == twistProperty.end() ? nullptr : &*found;
}
