/*
 * Runs the tower's scene and offers it to the other parts through the locator. OnWake() registers
 * the scene, so that in OnFirstFrame() the parts that follow scrolling can reach it in their
 * Init() and register with the virtual camera. After that, the building manager gets the camera,
 * and the opening commands are queued, which OnFrame() advances. These commands reach the scene
 * through the locator too, and it passes their calls on to the building manager, the title or the
 * status bar.
 */
#include "events/tower/scene/PocketBuildingScene.h"

#include "events/ActivityUtil.h"
#include "events/tower/PocketBuildingActivity.h"
#include "events/tower/PocketBuildingSceneLocator.h"
#include "events/tower/dummies/DummySystem.h"
#include "events/tower/elements/ScenePerspectiveElementManager.h"
#include "events/tower/scene/PocketBackGroundColor.h"
#include "events/tower/scene/PocketCommands.h"
#include "events/tower/scene/PocketGroupTitleShower.h"
#include "events/tower/scene/PocketPoolManager.h"
#include "events/tower/scene/PocketSceneBuildingManager.h"

namespace {

using Tower = PocketBuildingActivityEx;
using Commands = std::vector<Shared<ProcessCommand>>;

template <class T, class... A>
Shared<ProcessCommand> MakeCommand(A... with) {
  return std::make_shared<T>(with...);
}

/// Returns the commands that open the scene. While the curtain between the scenes is shut, they jump to `floor`, if it
/// is set. When the curtain is gone, they show the title, then the tutorial `lesson`, if it isn't null, and finally the
/// status bar.
Commands OpeningCommands(std::optional<int> floor, const char* lesson) {
  // This lock is paired with the unlock at the end of the list. A command in between that doesn't
  // finish would leave the status bar hidden.
  Commands steps{MakeCommand<NextFrameCommand>(), MakeCommand<PocketUiLockCommand>(true),
                 MakeCommand<PocketTitleShowCommand>(false)};
  if (floor) steps.push_back(MakeCommand<PocketMoveToFloorCommand>(*floor));
  steps.insert(steps.end(), {MakeCommand<PocketWaitUntilMubuUp>(), MakeCommand<NextFrameCommand>(),
                             MakeCommand<PocketTitleShowCommand>(true)});
  if (lesson) steps.push_back(MakeCommand<PocketSceneTutorial>(lesson));
  steps.push_back(MakeCommand<PocketUiLockCommand>(false));
  return steps;
}

/// Chooses the opening for this visit. Each tutorial is shown only once, so it is recorded here.
Commands ChooseOpeningAndRecordTutorial() {
  // `tower` is null if the event doesn't exist. The code after the first branch uses it without a
  // check, so GetHasEnterSceneBefore() must return false for null.
  const auto tower = PocketBuildingActivity::ActIns();
  if (!Tower::GetHasEnterSceneBefore(tower)) {
    if (tower) tower->RecordSceneEnter();
    return OpeningCommands(0, "PocketFirstComeTutorial");
  }
  if (!tower->GetCanSceneUnlockAny()) return OpeningCommands(std::nullopt, nullptr);
  // At most one tutorial is chosen per visit, and the order of the checks decides which. If both
  // unlock tutorials are still due, the one for whole floors has to wait for a later visit.
  if (!Tower::GetHasSceneLayerOnceUnlock(tower)) {
    tower->RecordSceneUnlock();
    return OpeningCommands(0, "PocketFirstCanUnlockTutorial");
  }
  if (!Tower::GetHasSceneLayerOnceUnlockWholeFloor(tower)) {
    tower->RecordSceneUnlockWholeFloor();
    return OpeningCommands(0, "PocketFirstCanUnlockWholeFloor");
  }
  // With both tutorials done, the scene opens at the floor that can be unlocked instead of at
  // floor 0.
  return OpeningCommands(tower->GetCanSceneUnlockAnyFloor(), nullptr);
}

}  // namespace

// ---- Life cycle

void PocketBuildingScene::OnWake() { PocketBuildingSceneLocator::RegisterPocketBuildingSceneService(this); }

void PocketBuildingScene::OnFirstFrame() {
  // These parts are initialised before the building manager receives the camera, so they are
  // already registered when it starts to use it.
  _pocketMoveWithScrollServices = {GroupTitleShower, PocketBackGroundColor, PerspectiveElementManager,
                                   LayerDummySystem};
  for (const auto& service : _pocketMoveWithScrollServices) service->Init();
  BuildingManager->Init(_virtualCamera);
  GetReadyForSceneEnterCommands();
}

void PocketBuildingScene::GetReadyForSceneEnterCommands() {
  _sceneProcessCommandSystem.Add(ChooseOpeningAndRecordTutorial());
}

void PocketBuildingScene::OnFrame() { _sceneProcessCommandSystem.OnUpdate(); }

void PocketBuildingScene::OnDestroyed() {
  PocketBuildingSceneLocator::RegisterPocketBuildingSceneService(nullptr);
  _virtualCamera.ClearService();
  _sceneProcessCommandSystem.OnDisable();
  // A part may have been destroyed before the scene. Some parts also call DeInit() when they are
  // destroyed, so it must tolerate a second call.
  for (const auto& service : _pocketMoveWithScrollServices)
    if (service) service->DeInit();
}

Ref<SceneProcessCommandSystem> PocketBuildingScene::GetProcessCommandSystem() { return &_sceneProcessCommandSystem; }

// ---- IPocketBuildingScene

void PocketBuildingScene::OnSceneMubuDone() { _isMubuUpDone = true; }

bool PocketBuildingScene::IsMubuUp() { return _isMubuUpDone; }

int PocketBuildingScene::GetTotalFloorNum() { return BuildingManager->TotalCount; }

void PocketBuildingScene::JumpToFloor(int floorIndex) { BuildingManager->JumpToFloor(floorIndex); }

// Does the same as JumpToFloor(): the view moves without an animation.
void PocketBuildingScene::MoveToFloor(int floorIndex) { BuildingManager->JumpToFloor(floorIndex); }

void PocketBuildingScene::ScrollToFloor(int floorIndex, float time, Callback<void()> endAction) {
  BuildingManager->ScrollToFloor(floorIndex, time, std::move(endAction));
}

void PocketBuildingScene::RegisterMoveService(Ref<IPocketMoveWithScrollService> service) {
  _virtualCamera.RegisterMoveService(service);
}

void PocketBuildingScene::CancelMoveService(Ref<IPocketMoveWithScrollService> service) {
  _virtualCamera.CancelMoveService(service);
}

Ref<PocketPoolManager> PocketBuildingScene::GetPool() { return PocketPoolManager; }

void PocketBuildingScene::ShowTitle(bool isShow) { GroupTitleShower->ShowTitle(isShow); }

void PocketBuildingScene::SetUiLock(bool isLock) {
  const int before = _hideUiCount;
  _hideUiCount = std::max(0, before + (isLock ? 1 : -1));
  // Passes on only the changes between unlocked and locked. Two locks and two unlocks count 1, 2,
  // 1, 0, and just the first and the last call reach LockSceneUi(). An unlock at 0 stays at 0 and
  // does nothing.
  if ((before > 0) != (_hideUiCount > 0)) ActivityUtil::LockSceneUi(isLock);
}
