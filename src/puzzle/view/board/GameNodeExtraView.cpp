#include "puzzle/view/board/GameNodeExtraView.h"

#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/play/run/GameMain.h"
#include "puzzle/view/PuzzleViews.h"
#include "puzzle/view/board/GamePuzzleBlock.h"
#include "puzzle/view/nodes/GamePuzzleNodeCracker.h"

namespace {
bool HoldsCracker(const PuzzleBlockInstance* block) {
  return block && block->StayingNode && block->StayingNode->Type == NodeType::Cracker;
}
}  // namespace

void GameNodeExtraView::InitCrackerLine(PuzzleBoard& board) {
  if (PuzzleViews::Headless) return;
  // Each line is a child of its right or lower cracker. That cracker is drawn first, so that the line lies below both.
  for (int x = 0; x < board.Width; ++x) {
    for (int y = board.Height - 1; y >= 0; --y) {
      PuzzleBlockInstance* block = board.GetBlock(x, y);
      if (!HoldsCracker(block)) continue;
      block->StayingNode->SceneNode->Object()->SetIndex(0);
      LineNeighbour(*block, PuzzleDir::Down);
      LineNeighbour(*block, PuzzleDir::Right);
    }
  }
}

void GameNodeExtraView::LineNeighbour(PuzzleBlockInstance& block, PuzzleDir dir) {
  PuzzleBlockInstance* other = block.GetCoordNeighbour(dir);
  if (HoldsCracker(other) && other->PresetGroupID == block.PresetGroupID) CreateCrackerLine(block, *other, dir);
}

void GameNodeExtraView::CreateCrackerLine(PuzzleBlockInstance& first, PuzzleBlockInstance& second, PuzzleDir dir) {
  Ref<SceneObject> line =
      GameMain::Instance()->LoadObject(dir == PuzzleDir::Down ? CRACKER_LINE_V_NAME : CRACKER_LINE_H_NAME);
  if (!line) return;
  for (PuzzleBlockInstance* block : {&first, &second})
    if (auto cracker = block->StayingNode->SceneNode.As<GamePuzzleNodeCracker>()) cracker->AddCrackerLine(line);
  line->SetParent(second.StayingNode->SceneNode->Object(), Keep::Local);
  line->SetIndex(0);
  line->GetTransform()->SetLocalScale({1, 1, 1});
  line->GetTransform()->SetLocalPosition((first.SceneBlock->Centre - second.SceneBlock->Centre) / 2);
}
