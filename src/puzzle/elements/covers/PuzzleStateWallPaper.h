#pragma once
#include "puzzle/model/layers/BlockPuzzleState.h"

class PuzzlePopGroup;
class PuzzlePopGroupWallPaper;
class WallPaperManager;

/// A sheet of wallpaper that hides the piece of its cell. A hit doesn't destroy the sheet. It starts a
/// PuzzlePopGroupWallPaper, which peels off a whole strip of sheets.
class PuzzleStateWallPaper : public BlockPuzzleState {
 public:
  PuzzleStateWallPaper(NodeState s, int l, PuzzleBlockInstance* owner);

  PopableElementType PopableType() const override { return PopableElementType::WallPaper; }
  void InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleBlockInstance& block, bool bDelayRefreshPan) override;
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  void OnKill() override;
  bool CanMatch() const override;
  bool CanSwitch() const override;
  bool CanPopByNeighbour(const PuzzlePoppingMethod& popMethod) const override;

  /// Peels off the strip of wallpaper that starts at the neighbour in direction `dir` and leads away from this cell.
  void SpreadToNeighbor(PuzzleDir dir);
  /// Updates the tiles on the four corners of the cell.
  static void RefreshPan(PuzzleBlockInstance& block);
  /// Does nothing. Scripts can override it.
  void Refresh(PuzzleDir) {}

 private:
  WallPaperManager& Manager() const;
  void RecordHit(const PuzzlePoppingMethod& popMethod);
  void RemoveSheet(const PuzzlePopGroupWallPaper& peel);
  /// Handles hits by planes and by the player's hammers, which peel off only the wallpaper of this cell. A super
  /// hammer, or a plane that carries a rocket or a bomb, also peels off the strips next to this cell.
  void PeelByPlaneOrHammer(PuzzlePopGroup& group);
  void PeelAllNeighbors();
  /// Peels off a strip of wallpaper from this cell on, even if the cell is in the middle of the strip. If `dir` is
  /// None, peels off only the wallpaper of this cell.
  void PeelFromHere(PuzzleDir dir);
  void Peel(PuzzleBlockInstance& trigger, PuzzleDir dir);
  /// Shows the tile `name` on the lower right corner of `anchor` if all four cells around this corner have wallpaper.
  /// Otherwise removes the tile.
  static void Reset(PuzzleBlockInstance& anchor, const std::string& name);
};
