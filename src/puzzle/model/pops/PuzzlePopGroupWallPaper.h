#pragma once
#include "puzzle/model/board/PuzzleDir.h"
#include "puzzle/model/pops/PuzzlePopGroup.h"

class GameStateWallPaperSpine;

/// Peels a strip of wallpaper cell by cell.
class PuzzlePopGroupWallPaper : public PuzzlePopGroup {
 public:
  PuzzlePopGroupWallPaper(Ref<GameStateWallPaperSpine> sceneState, PuzzleBlockInstance& triggerBlock,
                          PuzzleBlockInstance& popBlock, PuzzleDir ori);
  static PuzzlePopGroupWallPaper* CreateAndPop(Ref<GameStateWallPaperSpine> sceneState,
                                               PuzzleBlockInstance& triggerBlock, PuzzleBlockInstance& popBlock,
                                               PuzzleDir ori);
  /// True while any strip of wallpaper is being peeled in the running level.
  static bool IsPoping();

  PuzzlePopGroupType GroupType() const override;
  PuzzleDir GetPuzzleDir() const;
  PuzzleBlockInstance* GetFirstBlock() const;

 protected:
  PuzzlePoppingMethod CreatePoppingMethod() override;
  void StartPop() override;

 private:
  void PopNext(PuzzleBlockInstance& block, PuzzleDir dir);

  PuzzleBlockInstance* _popBlock;
  PuzzleDir Ori;
  Ref<GameStateWallPaperSpine> _sceneState;
};
