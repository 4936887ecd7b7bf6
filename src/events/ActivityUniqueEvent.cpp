#include "events/ActivityUniqueEvent.h"

#include "engine/files/text/Text.h"

std::string ActEventDataLevelSucc::ToReadableMsg() const {
  return Format("{0}:{1} ", "HasCostMove", HasCostMove ? "True" : "False");
}

std::string ActEventDataPrepareStartLevelComponent::ToReadableMsg() const {
  return Format("{0}:{1} {2}:{3} RaiseOneAction ", "FromScene", FromScene, "ComponentUsage", ToText(ComponentUsage));
}

std::string ActEventDataLevelQuitTip::ToReadableMsg() const { return "RaiseAction"; }
