#include "puzzle/view/effects/FivePopItemPopEffect.h"

void FivePopItemPopEffect::SetPopType(NodeValue value) {
  auto found = std::ranges::find(configs, value, &NodeTypeColorConfig::value);
  if (found == configs.end()) return;
  for (ColorConfig& config : found->configs) {
    if (!config.system && config.obj) config.system = config.obj->Get<ParticleSystem>();
    if (!config.system) continue;
    config.system->main.colour = config.color;
    config.system->colour.colour = config.gradient;
  }
}
