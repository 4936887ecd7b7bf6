/*
 * Declares the component that holds the parts of the tower's scene and connects them. Callers use
 * it through IPocketBuildingScene; scroll calls go to BuildingManager, while registrations go to
 * the virtual camera. The opening runs as a queue of commands that polls the scene's curtain flag.
 */
#pragma once
#include "events/scenes/SceneProcessCommandSystem.h"
#include "events/tower/IPocketBuildingScene.h"
#include "events/tower/scene/VerticalVirtualCamera.h"

class DummySystem;
class PocketBackGroundColor;
class PocketGroupTitleShower;
class PocketSceneBuildingManager;
class ScenePerspectiveElementManager;

/// The scene with the wind tower. It can also be opened if the event doesn't exist; then no floor is built yet.
class PocketBuildingScene : public Component, public IPocketBuildingScene {
 public:
  void OnSceneMubuDone() override;
  int GetTotalFloorNum() override;
  void JumpToFloor(int floorIndex) override;
  void RegisterMoveService(Ref<IPocketMoveWithScrollService> service) override;
  void CancelMoveService(Ref<IPocketMoveWithScrollService> service) override;
  Ref<::PocketPoolManager> GetPool() override;
  // Calls are counted: each lock needs its own unlock before the status bar is shown again.
  void SetUiLock(bool isLock) override;
  bool IsMubuUp() override;
  void ShowTitle(bool isShow) override;
  void MoveToFloor(int floorIndex) override;
  void ScrollToFloor(int floorIndex, float time, Callback<void()> endAction) override;
  // Points to a member, so it must not be used after the scene has been destroyed.
  Ref<SceneProcessCommandSystem> GetProcessCommandSystem();

  Ref<PocketSceneBuildingManager> BuildingManager;
  Ref<PocketGroupTitleShower> GroupTitleShower;
  Ref<::PocketBackGroundColor> PocketBackGroundColor;
  Ref<::PocketPoolManager> PocketPoolManager;
  Ref<ScenePerspectiveElementManager> PerspectiveElementManager;
  Ref<DummySystem> LayerDummySystem;

 protected:
  void OnWake() override;
  void OnFirstFrame() override;
  void OnFrame() override;
  void OnDestroyed() override;

 private:
  /// Queues the commands that run when the scene opens.
  void GetReadyForSceneEnterCommands();

  VerticalVirtualCamera _virtualCamera;
  SceneProcessCommandSystem _sceneProcessCommandSystem;
  // Filled in OnFirstFrame(). If the scene is destroyed earlier, the list is empty and no DeInit()
  // is called.
  std::vector<Ref<IPocketMoveWithScrollService>> _pocketMoveWithScrollServices;
  // Set by OnSceneMubuDone() and never reset, so a later wait for the curtain ends at once.
  bool _isMubuUpDone = false;
  // Number of locks that are still held; never below 0.
  int _hideUiCount = 0;
};
