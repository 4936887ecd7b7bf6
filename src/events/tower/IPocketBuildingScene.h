#pragma once

class PocketPoolManager;

/// Interface of everything in the tower's scene that moves with the scroll.
class IPocketMoveWithScrollService {
 public:
  virtual ~IPocketMoveWithScrollService() = default;
  virtual void Init() = 0;
  virtual void DeInit() = 0;
  /// Called when the scroll position changes. `firstIndex` is the current floor: the one at the scroll view's top edge.
  /// `firstOffset` is the distance from the top edge of the scroll view's parent down to the top edge of this floor.
  /// `elementSize` is the height of a floor.
  virtual void OnScroll(int firstIndex, float firstOffset, float elementSize) = 0;
};

/// Interface of the tower's scene for other classes.
class IPocketBuildingScene {
 public:
  virtual ~IPocketBuildingScene() = default;
  /// Called when the curtain between two scenes has disappeared. The scene's opening waits for this.
  virtual void OnSceneMubuDone() = 0;
  virtual int GetTotalFloorNum() = 0;
  virtual void JumpToFloor(int floorIndex) = 0;
  virtual void RegisterMoveService(Ref<IPocketMoveWithScrollService> service) = 0;
  virtual void CancelMoveService(Ref<IPocketMoveWithScrollService> service) = 0;
  virtual Ref<PocketPoolManager> GetPool() = 0;
  /// Hides the status bar, or shows it again. Calls are counted: the bar is hidden until each lock has been unlocked.
  virtual void SetUiLock(bool isLock) = 0;
  /// Returns true if the curtain between two scenes has disappeared.
  virtual bool IsMubuUp() = 0;
  virtual void ShowTitle(bool isShow) = 0;
  /// Jumps to the floor without an animation, like JumpToFloor().
  virtual void MoveToFloor(int floorIndex) = 0;
  /// Calls `endAction` at the end, but only if `time` is more than 0.
  virtual void ScrollToFloor(int floorIndex, float time, Callback<void()> endAction) = 0;
};
