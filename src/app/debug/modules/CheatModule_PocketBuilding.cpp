#include "app/debug/modules/CheatModule_PocketBuilding.h"

#include "app/debug/CheatManager.h"
#include "engine/files/text/Text.h"
#include "events/tower/PocketBuildingActivity.h"
#include "events/tower/PocketBuildingSceneLocator.h"

namespace {

using Tower = PocketBuildingActivityEx;

/// Shows a score. The buttons only update what is shown; they don't change the score.
void AppendScoreDisplay(Ref<CheatTask> task, int (*score)(Ref<PocketBuildingActivity>)) {
  const auto refresh = [](Ref<CheatTask> own) { own->RefreshControl(); };
  task->AppendInput([score] { return ToText(score(CheatModule_PocketBuilding::ActIns())); }, [](std::string) {}, true)
      ->AppendButton("+1000", refresh)
      ->AppendButton("-1000", refresh);
}

void GoToFloor(std::string text) {
  if (std::optional<int> floor = TryParse<int>(text)) PocketBuildingSceneLocator::GetService().JumpToFloor(*floor);
}

}  // namespace

Ref<PocketBuildingActivity> CheatModule_PocketBuilding::ActIns() { return PocketBuildingActivity::ActIns(); }

void CheatModule_PocketBuilding::Init(Ref<CheatManager> manager) {
  manager->AddMainTask("活动/口袋大厦");
  manager->AddMainTask("活动/口袋信息")->AppendLabel([] { return Tower::GetDataInfo(ActIns()); });
  AppendScoreDisplay(manager->AddMainTask("活动/口袋积分"), &Tower::GetStepScore);
  AppendScoreDisplay(manager->AddMainTask("活动/口袋景分"), &Tower::GetSceneStepScore);
  manager->AddMainTask("活动/口袋场景")
      ->AppendLabel("跳转楼层")
      ->AppendInput([] { return ToText(Tower::GetSceneLastFloor(ActIns())); }, GoToFloor, true)
      ->AppendLabel([] { return Format("总共 {0} 层", PocketBuildingSceneLocator::GetService().GetTotalFloorNum()); });
  manager->AddMainTask("活动/口袋数据")
      ->AppendButton("清空数据",
                     [](Ref<CheatTask>) {
                       if (Ref<PocketBuildingActivity> tower = ActIns()) tower->Reset();
                     })
      ->AppendLabel("清完切一下标签刷新");
}
