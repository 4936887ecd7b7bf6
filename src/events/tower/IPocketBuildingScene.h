#pragma once

class PocketPoolManager;

/// A part of the tower's scene that follows the scroll.
class IPocketMoveWithScrollService {
 public:
  virtual ~IPocketMoveWithScrollService() = default;
  virtual void Init() = 0;
  virtual void DeInit() = 0;
  /// The floor on the line, how far below the parents' top edge its own top edge lies, and how high a floor is.
  virtual void OnScroll(int firstIndex, float firstOffset, float elementSize) = 0;
};

/// What others may ask of the tower's scene.
class IPocketBuildingScene {
 public:
  virtual ~IPocketBuildingScene() = default;
  /// The curtain has gone: what waits for it may begin.
  virtual void OnSceneMubuDone() = 0;
  virtual int GetTotalFloorNum() = 0;
  virtual void JumpToFloor(int centerFloorIndex) = 0;
  virtual void RegisterMoveService(Ref<IPocketMoveWithScrollService> service) = 0;
  virtual void CancelMoveService(Ref<IPocketMoveWithScrollService> service) = 0;
  virtual Ref<PocketPoolManager> GetPool() = 0;
  /// Hides the bars. They come back when as many have unlocked as have locked.
  virtual void SetUiLock(bool isLock) = 0;
  virtual bool IsMubuUp() = 0;
  virtual void ShowTitle(bool isShow) = 0;
  virtual void MoveToFloor(int floorIndex) = 0;
  /// The end action comes only after a time above 0.
  virtual void ScrollToFloor(int floorIndex, float time, Callback<void()> endAction) = 0;
};
