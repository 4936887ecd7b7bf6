#pragma once

class IPocketMoveWithScrollService;
namespace PocketBuilding {
class PocketCustomVerticalScrollRect;
}

/// Tells all parts of the tower's scene which floor is the current one: the one at the scroll view's top edge.
class VerticalVirtualCamera : public Tracked {
 public:
  void Init(Ref<PocketBuilding::PocketCustomVerticalScrollRect> loopScrollRect);
  /// Called by the scroll view when it moves. Does nothing if the position is the same as in the last call.
  void DoOutMoveWithScroll(int startIndex, int endIndex, float elementSize, float startOffset);
  void RegisterMoveService(Ref<IPocketMoveWithScrollService> service);
  void CancelMoveService(Ref<IPocketMoveWithScrollService> service);
  void ClearService();

 private:
  std::vector<Ref<IPocketMoveWithScrollService>> _moveServiceList;
  std::tuple<int, int, float, float> _lastScrollState;
  /// Distance from the top edge of the scroll view's parent down to the scroll view's top edge.
  float _startLineOffset = 0;
};
