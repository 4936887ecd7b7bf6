#pragma once
#include "puzzle/model/layers/PopableElementConfig.h"
#include "puzzle/model/nodes/NodeInitProp.h"
#include "puzzle/play/drops/DroppingPriority.h"

namespace LevelData {

enum class TeleportType { In, Out, None };

/// How one cell begins. Among groups, -1 is none.
struct BlockData {
  /// Keeps the node group and the jigsaw board.
  void Reset();
  /// Leaves the node group, the teleports and the jigsaw board alone.
  void Copy(const BlockData& other);
  bool HasPopStatusConfig(const PopableElementConfig& config) const;

  int PreSetGroupID = -1;  // counts above 0: one colour, one piece over several cells, or where cherries may lie
  int NodeGroupID = -1;    // counts above 0: where music boxes may lie
  int BlockGroupID = -1;   // one popsicle
  bool InvalidBlock = false;
  bool CanDropCollect = false;
  bool CanShuffle = true;
  bool CanBecomePCorn = true;
  bool IsBoosterSkip = false;
  TeleportType TeleType = TeleportType::None;
  int TeleGroup = -1;
  int TeleportInGroup = -1;  // with these two a cell can be both ends
  int TeleportOutGroup = -1;
  NodeInitProp InitProp;
  bool Generating = false;
  int DropSetId = -1;    // -1: the colours of the board
  int EffectState = -1;  // in the wind: 0 source, 1 gate, 2 end
  int WindGroupId = -1;
  int JigsawGroupId = -1;
  std::vector<PopableElementConfig> BlockStatus;
  std::vector<DroppingPriority> dropPrioritys{{PuzzleDir::Up, DropPriorityType::High},
                                              {PuzzleDir::UpLeft, DropPriorityType::Low},
                                              {PuzzleDir::UpRight, DropPriorityType::Low}};
};

}  // namespace LevelData
