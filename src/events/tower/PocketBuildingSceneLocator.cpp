#include "events/tower/PocketBuildingSceneLocator.h"

#include "engine/files/text/Text.h"
#include "events/tower/PocketBuildingActivity.h"
#include "services/FabricManager.h"

namespace {

class EmptyPocketBuildingScene : public Tracked, public IPocketBuildingScene {
 public:
  void OnSceneMubuDone() override {
    FabricManager::Instance()->RecordCustomException(
        Format("{0} Call OnSceneMubuDone On Empty", PocketBuildingActivity::SLogTag), "", "");
  }
  int GetTotalFloorNum() override { return 0; }
  void JumpToFloor(int) override {}
  void RegisterMoveService(Ref<IPocketMoveWithScrollService>) override {}
  void CancelMoveService(Ref<IPocketMoveWithScrollService>) override {}
  Ref<PocketPoolManager> GetPool() override { return nullptr; }
  void SetUiLock(bool) override {}
  bool IsMubuUp() override { return false; }
  void ShowTitle(bool) override {}
  void MoveToFloor(int) override {}
  void ScrollToFloor(int, float, Callback<void()>) override {}
};

}  // namespace

IPocketBuildingScene& PocketBuildingSceneLocator::GetService() {
  static EmptyPocketBuildingScene none;
  return _pocketBuildingScene ? *_pocketBuildingScene : none;
}

void PocketBuildingSceneLocator::RegisterPocketBuildingSceneService(Ref<IPocketBuildingScene> scene) {
  _pocketBuildingScene = scene;
}
