#pragma once

class PuzzleNodeInstance;
class PuzzlePoppingMethod;
class PuzzleState;

/// The last hits on a cell: one group hits it once, and hits keep their distance in time.
class PuzzleBlockLastPopInfoHolder {
 public:
  void RecordPopInfo(const PuzzlePoppingMethod& popMethod, const PuzzleNodeInstance& node);
  /// The group that hit a layer is refused by the cell's piece too.
  void RecordPopInfo(const PuzzlePoppingMethod& popMethod, const PuzzleState& state);
  bool CanPop(const PuzzlePoppingMethod& popMethod, const PuzzleNodeInstance& node) const;
  bool CanPop(const PuzzlePoppingMethod& popMethod, const PuzzleState& state) const;

 private:
  double _lastNodePopTime = -HUGE_VAL;
  int _lastNodePopGroupID = std::numeric_limits<int>::min();
  double _lastStatePopTime = -HUGE_VAL;
  int _lastStatePopGroupID = std::numeric_limits<int>::min();
};
