#include "puzzle/play/drops/DroppingConfiguration.h"

float DroppingConfiguration::GetNodeDropDelay(NodeType type) const {
  auto found = std::ranges::find(NodeDropDelays, type, &NodeDropDelay::NodeType);
  return found == NodeDropDelays.end() ? 0 : found->Delay;
}

DroppingConfiguration::NodeInWindProperty DroppingConfiguration::GetNodeInWindProperty(const std::string& name) const {
  if (nodeInWindProperty.empty()) return {};
  auto found = std::ranges::find(nodeInWindProperty, name, &NodeInWindProperty::name);
  return found == nodeInWindProperty.end() ? nodeInWindProperty.front() : *found;
}
