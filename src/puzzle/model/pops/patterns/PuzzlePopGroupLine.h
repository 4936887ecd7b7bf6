#pragma once
#include "engine/core/Always.h"
#include "puzzle/model/board/FastVector2Int.h"
#include "puzzle/model/pops/patterns/PuzzlePopGroupItem.h"

class GamePuzzleLineFX;

/// The line that a rocket clears in one direction. It gets faster from cell to cell, and stops at the first obstacle.
class PuzzlePopGroupLine : public PuzzlePopGroupItem {
 public:
  /// The four directions, in the order in which their lines start.
  static inline const std::vector<PopPattern> FourWays{PopPattern::LineUp, PopPattern::LineDown, PopPattern::LineRight,
                                                       PopPattern::LineLeft};

  PuzzlePopGroupLine(const std::string& name, PuzzleBlockInstance& triggerBlock, PopPattern pat,
                     const std::vector<int>& offset, const std::vector<int>& range);
  /// Creates a line from this cell to the edge of the board. `offset` moves the line sideways by this number of cells.
  static Always<PuzzlePopGroupLine> Create(const std::string& name, PuzzleBlockInstance& block, PopPattern line,
                                           int offset = 0);
  /// Creates the lines in both directions of a rocket, and the missiles that fly along them. The caller has to call
  /// Pop().
  static std::vector<PuzzlePopGroupLine*> CreatPopGroupLine(bool vertical, PuzzleBlockInstance& block,
                                                            float soundDelay);
  static FastVector2Int DirectionOf(PopPattern line);

  /// Sets the missile that flies along the line.
  void SetGameScene(Ref<GamePuzzleLineFX> missile);
  /// Shows or hides the missile.
  void SetGameSceneVisible(bool shown);

  bool StrangeSpawnPoint = false;  // the missile starts outside the trigger cell

 protected:
  void StartPop() override;
  void PreparePop() override;
  bool PopOneStep(const ::PopBlockList& list, PuzzleBlockInstance*& lastBlock) override;
  void OnPopFinish() override;

 private:
  /// Pops nothing: moves the missile to this cell.
  void PopNextGroupIn(PuzzleBlockInstance* block, float time);
  /// Hides the missile, and shows its impact on the obstacle in this cell.
  void ObstructIn(PuzzleBlockInstance& block);

  Ref<GamePuzzleLineFX> _gamePuzzleLineFX;
};
