#include "events/flowers/PCCALevelQuitTipFlower.h"

#include "events/flowers/FlowerActivity.h"

void PCCALevelQuitTipFlower::Init() {
  const auto lost = std::dynamic_pointer_cast<FlowerActLevelQuitData>(TipData);
  for (size_t stage = 0; stage < FlowerStageIcons.size(); ++stage)
    FlowerStageIcons[stage]->SetActive(lost && lost->CurrentStageId == static_cast<int>(stage));
}
