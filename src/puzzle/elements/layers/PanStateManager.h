#pragma once

class IGamePan;
class PuzzleBlockInstance;
class PuzzleBoard;

/// The tiles that draw the covers of neighbouring cells, such as ice or jelly, as one surface. Stored by cell and name.
class PanStateManager : public Tracked {
 public:
  void Init(const PuzzleBoard& board);
  /// Returns the tile with this name and group. Creates it if the cell has none.
  Ref<IGamePan> GetGameState(PuzzleBlockInstance& block, const std::string& name, int groupId = -1);
  /// `groupId` -1 stands for the tile without a group, not for all groups.
  void RemoveGameState(const PuzzleBlockInstance& block, const std::string& name, int groupId = -1);
  /// Removes the tiles with this name and group from all cells. -1 stands for tiles without a group.
  void ClearGameState(const std::string& name, int groupId = -1);
  static std::string GetAdjustedName(const std::string& name, int groupId);

  std::vector<Table<std::string, Ref<IGamePan>>> GameStateDic;
};
