#pragma once
#include "engine/core/Always.h"
#include "puzzle/model/board/FastVector2Int.h"
#include "puzzle/model/pops/patterns/PuzzlePopGroupItem.h"

class GamePuzzleLineFX;

/// One direction of a rocket: it gathers speed from cell to cell and ends at the first obstruction.
class PuzzlePopGroupLine : public PuzzlePopGroupItem {
 public:
  /// The order in which the lines of a cross leave.
  static inline const std::vector<PopPattern> FourWays{PopPattern::LineUp, PopPattern::LineDown, PopPattern::LineRight,
                                                       PopPattern::LineLeft};

  PuzzlePopGroupLine(const std::string& name, PuzzleBlockInstance& triggerBlock, PopPattern pat,
                     const std::vector<int>& offset, const std::vector<int>& range);
  /// One line to the edge, so many cells to the side of this one.
  static Always<PuzzlePopGroupLine> Create(const std::string& name, PuzzleBlockInstance& block, PopPattern line,
                                           int offset = 0);
  /// Both halves of a rocket, with their missiles. The caller pops them.
  static std::vector<PuzzlePopGroupLine*> CreatPopGroupLine(bool vertical, PuzzleBlockInstance& block,
                                                            float soundDelay);
  static FastVector2Int DirectionOf(PopPattern line);

  void SetGameScene(Ref<GamePuzzleLineFX> missile);
  void SetGameSceneVisible(bool shown);

  bool StrangeSpawnPoint = false;  // the missile does not start in the trigger cell

 protected:
  void StartPop() override;
  void PreparePop() override;
  bool PopOneStep(const ::PopBlockList& list, PuzzleBlockInstance*& lastBlock) override;
  void OnPopFinish() override;

 private:
  void PopNextGroupIn(PuzzleBlockInstance* block, float time);
  void ObstructIn(PuzzleBlockInstance& block);

  Ref<GamePuzzleLineFX> _gamePuzzleLineFX;
};
