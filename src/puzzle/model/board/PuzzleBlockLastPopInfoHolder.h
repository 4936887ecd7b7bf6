#pragma once

class PuzzleNodeInstance;
class PuzzlePoppingMethod;
class PuzzleState;

/// Remembers the last hits on a cell. Each pop group can hit the cell only once, and there is a minimum interval
/// between two hits.
class PuzzleBlockLastPopInfoHolder {
 public:
  void RecordPopInfo(const PuzzlePoppingMethod& popMethod, const PuzzleNodeInstance& node);
  /// Records a hit on a layer. After that, the same pop group can't hit the cell's piece either.
  void RecordPopInfo(const PuzzlePoppingMethod& popMethod, const PuzzleState& state);
  bool CanPop(const PuzzlePoppingMethod& popMethod, const PuzzleNodeInstance& node) const;
  bool CanPop(const PuzzlePoppingMethod& popMethod, const PuzzleState& state) const;

 private:
  double _lastNodePopTime = -HUGE_VAL;
  int _lastNodePopGroupID = std::numeric_limits<int>::min();
  double _lastStatePopTime = -HUGE_VAL;
  int _lastStatePopGroupID = std::numeric_limits<int>::min();
};
