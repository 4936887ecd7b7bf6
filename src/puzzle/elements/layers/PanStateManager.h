#pragma once

class IGamePan;
class PuzzleBlockInstance;
class PuzzleBoard;

/// The cover tiles of a board, by cell and name.
class PanStateManager : public Tracked {
 public:
  void Init(const PuzzleBoard& board);
  /// Makes it when the cell has none of that name and group.
  Ref<IGamePan> GetGameState(PuzzleBlockInstance& block, const std::string& name, int groupId = -1);
  void RemoveGameState(const PuzzleBlockInstance& block, const std::string& name, int groupId = -1);
  void ClearGameState(const std::string& name, int groupId = -1);
  static std::string GetAdjustedName(const std::string& name, int groupId);

  std::vector<Table<std::string, Ref<IGamePan>>> GameStateDic;
};
