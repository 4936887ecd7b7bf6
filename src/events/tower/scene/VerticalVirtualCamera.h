#pragma once

class IPocketMoveWithScrollService;
namespace PocketBuilding {
class PocketCustomVerticalScrollRect;
}

/// Tells the parts of the tower's scene which floor lies on the line: the scroll view's upper edge.
class VerticalVirtualCamera : public Tracked {
 public:
  void Init(Ref<PocketBuilding::PocketCustomVerticalScrollRect> loopScrollRect);
  /// For the scroll view. A position that has been told already is not told again.
  void DoOutMoveWithScroll(int startIndex, int endIndex, float elementSize, float startOffset);
  void RegisterMoveService(Ref<IPocketMoveWithScrollService> service);
  void CancelMoveService(Ref<IPocketMoveWithScrollService> service);
  void ClearService();

 private:
  std::vector<Ref<IPocketMoveWithScrollService>> _moveServiceList;
  std::tuple<int, int, float, float> _told;
  float _startLineOffset = 0;  // the line, below the top edge of the view's parent
};
