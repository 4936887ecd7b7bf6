#include "events/flowers/PPCAMainFlowerAct.h"

#include "events/ActivityManager.h"
#include "events/flowers/FlowerActivity.h"

PPCAMainFlowerAct::PPCAMainFlowerAct() : EventMainPanel(ActivityManager::Flower) {}

void PPCAMainFlowerAct::UiStart() {
  EventMainPanel::UiStart();
  const int level = FlowerActivity::GetFlowerStageForAnalysis();
  for (size_t stage = 0; stage < StageMarks.size(); ++stage)
    StageMarks[stage]->SetActive(static_cast<int>(stage) == level);
}
