#pragma once
#include "puzzle/model/board/FastVector2Int.h"

namespace Puzzle {
class ActionCommand;
}

/// The agent that plays a level by itself, or replays a list of swaps. It is greedy and likes what a plane would like.
class PuzzleDumpServer : public Component {
 public:
  /// 0 and 0 while the player may not act or the board has no move; none when the list is used up.
  Shared<Puzzle::ActionCommand> GetCommand();

  std::optional<std::vector<FastVector2Int>> commandQueue;  // x and y are the indices of two cells

 private:
  Shared<Puzzle::ActionCommand> GetPredefinedCommand();
};
