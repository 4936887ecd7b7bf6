#pragma once
#include "puzzle/model/layers/BlockPuzzleState.h"

class PuzzlePopGroup;
class PuzzlePopGroupWallPaper;
class WallPaperManager;

/// Hides the piece of its cell. A hit does not break it but starts a peel, and only the peel takes it off.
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

  /// Peels the run that begins next door, away from here.
  void SpreadToNeighbor(PuzzleDir dir);
  /// Redraws the four corners of the cell.
  static void RefreshPan(PuzzleBlockInstance& block);
  /// Does nothing until a script takes its place.
  void Refresh(PuzzleDir) {}

 private:
  WallPaperManager& Manager() const;
  void Record(const PuzzlePoppingMethod& popMethod);
  void ComeOff(const PuzzlePopGroupWallPaper& peel);
  /// What strikes a single cell takes this sheet alone, and sends on what it has brought along.
  void PeelAlone(PuzzlePopGroup& group);
  void SpreadAround();
  /// Also from the middle of a run; this sheet alone for no direction.
  void PeelFromHere(PuzzleDir dir);
  void Peel(PuzzleBlockInstance& trigger, PuzzleDir dir);
  /// A corner is filled where four sheets meet.
  static void Reset(PuzzleBlockInstance& anchor, const std::string& name);
};
