#include "puzzle/model/pops/PuzzlePopGroupWallPaper.h"

#include "framework/timers/FrameLogicTimer.h"
#include "puzzle/elements/covers/WallPaperManager.h"
#include "puzzle/elements/layers/Jelly.h"
#include "puzzle/model/LevelStore.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/pops/EliminateConfiguration.h"
#include "puzzle/view/layers/GameStateWallPaperSpine.h"

namespace {

struct PeelingStrips : Tracked {
  int count = 0;
};

int& PeelingStripCount() { return LevelStore::Of<PeelingStrips>().count; }

void CallAfterRollingOneCell(Callback<void()> action) {
  FrameLogicTimer::Instance()->StartTimer(EliminateConfiguration::Instance()->WallPaperMoveOneBlockTime, action);
}

}  // namespace

PuzzlePopGroupWallPaper::PuzzlePopGroupWallPaper(Ref<GameStateWallPaperSpine> sceneState,
                                                 PuzzleBlockInstance& triggerBlock, PuzzleBlockInstance& popBlock,
                                                 PuzzleDir ori)
    : PuzzlePopGroup(&triggerBlock), _popBlock(&popBlock), Ori(ori), _sceneState(sceneState) {
  mInfo.AddMainPopListItem(0, triggerBlock);
  mPoppingMethod = CreatePoppingMethod();
}

PuzzlePopGroupWallPaper* PuzzlePopGroupWallPaper::CreateAndPop(Ref<GameStateWallPaperSpine> sceneState,
                                                               PuzzleBlockInstance& triggerBlock,
                                                               PuzzleBlockInstance& popBlock, PuzzleDir ori) {
  auto* group = LevelStore::Make<PuzzlePopGroupWallPaper>(sceneState, triggerBlock, popBlock, ori);
  group->Pop();
  return group;
}

bool PuzzlePopGroupWallPaper::IsPoping() { return PeelingStripCount() > 0; }

PuzzlePopGroupType PuzzlePopGroupWallPaper::GroupType() const { return PuzzlePopGroupType::WallPaper; }

PuzzleDir PuzzlePopGroupWallPaper::GetPuzzleDir() const { return Ori; }

PuzzleBlockInstance* PuzzlePopGroupWallPaper::GetFirstBlock() const { return _popBlock; }

PuzzlePoppingMethod PuzzlePopGroupWallPaper::CreatePoppingMethod() { return CreatePlainHit(EliminateType::None); }

void PuzzlePopGroupWallPaper::StartPop() {
  ++PeelingStripCount();
  _popBlock->ParentBoard()->WallManager()->Pop(*_popBlock, Ori);
  CallAfterRollingOneCell([this] { PopNext(*_popBlock, Ori); });
}

void PuzzlePopGroupWallPaper::PopNext(PuzzleBlockInstance& block, PuzzleDir dir) {
  PopOneBlock(block, false, false);
  Jelly::AutoCheck(block);
  CallAfterRollingOneCell([this, next = block.GetCoordNeighbour(dir), dir] {
    if (next && dir != PuzzleDir::None && next->IsWallPaperStayingBlock()) return PopNext(*next, dir);
    --PeelingStripCount();
    if (_sceneState) _sceneState->Dead();
  });
}
