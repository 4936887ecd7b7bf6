#pragma once
#include "puzzle/model/layers/PopableElementConfig.h"
#include "puzzle/model/nodes/NodeInitProp.h"
#include "puzzle/play/drops/DroppingPriority.h"

namespace LevelData {

enum class TeleportType { In, Out, None };

/// The initial state of one cell. A group id of -1 means that the cell is in no group.
struct BlockData {
  /// Resets all fields except NodeGroupID and JigsawGroupId.
  void Reset();
  /// Copies all fields except NodeGroupID, JigsawGroupId and the teleport fields.
  void Copy(const BlockData& other);
  bool HasPopStatusConfig(const PopableElementConfig& config) const;

  /// Above 0: the id of a group of cells. The cells of a group start with the same colour, or contain the parts of one
  /// large piece, or are the places among which some cherries or surprise boxes are distributed at random.
  int PreSetGroupID = -1;
  int NodeGroupID = -1;   // above 0: music boxes may be placed here at random
  int BlockGroupID = -1;  // cells with the same id hide one popsicle
  bool InvalidBlock = false;
  bool CanDropCollect = false;
  bool CanShuffle = true;
  bool CanBecomePCorn = true;
  bool IsBoosterSkip = false;
  TeleportType TeleType = TeleportType::None;
  int TeleGroup = -1;
  /// TeleType only allows one end of a teleport per cell. With these two ids, a cell can be the exit of one teleport
  /// and the entry of another one.
  int TeleportInGroup = -1;
  int TeleportOutGroup = -1;
  NodeInitProp InitProp;
  bool Generating = false;
  int DropSetId = -1;    // -1: random pieces in the board's colours
  int EffectState = -1;  // role in the wind effect: 0 source, 1 gate, 2 end, -1 none
  int WindGroupId = -1;
  int JigsawGroupId = -1;
  std::vector<PopableElementConfig> BlockStatus;
  std::vector<DroppingPriority> dropPrioritys{{PuzzleDir::Up, DropPriorityType::High},
                                              {PuzzleDir::UpLeft, DropPriorityType::Low},
                                              {PuzzleDir::UpRight, DropPriorityType::Low}};
};

}  // namespace LevelData
