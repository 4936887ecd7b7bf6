#pragma once
#include "puzzle/model/board/PuzzleDir.h"

enum class DropPriorityType { Highest = -10, High = 0, Low = 1 };

/// A direction in which pieces fall into a cell or out of it, with its priority.
class DroppingPriority {
 public:
  DroppingPriority() = default;
  DroppingPriority(PuzzleDir dir, DropPriorityType priority) : _dir(dir), _priority(priority) {}

  PROPERTY PuzzleDir Dir() const { return _dir; }
  PROPERTY DropPriorityType Priority() const { return _priority; }
  PROPERTY Vector2 OverrideOffset() const { return _overrideOffset; }

  DroppingPriority Clone() const { return *this; }
  /// Sorts by priority, Highest first. With equal priority, the higher value of PuzzleDir comes first.
  int CompareTo(const DroppingPriority& other) const;
  bool operator<(const DroppingPriority& other) const { return CompareTo(other) < 0; }

 private:
  AUTHORED PuzzleDir _dir = PuzzleDir::Down;
  AUTHORED DropPriorityType _priority = DropPriorityType::High;
  AUTHORED Vector2 _overrideOffset;
};
