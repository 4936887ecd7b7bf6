/*
 * Places cover tiles in the layers of the board, which decide whether a cover lies below or above
 * the pieces. SetIndex(0) follows PlaceAt(), because the index counts within the layer chosen
 * there. Jigsaw tiles also manage their own sorting order and copy their alpha from a canvas group
 * in every frame.
 */
#include "puzzle/view/layers/CoverTiles.h"

#include "engine/draw/SpriteDrawing.h"
#include "engine/ui/Canvas.h"
#include "puzzle/model/pops/EliminateConfiguration.h"
#include "puzzle/play/run/GameMain.h"
#include "puzzle/view/board/GamePuzzleBoard.h"
#include "puzzle/view/board/GamePuzzleScene.h"

void GamePuzzleIcePan::AddToTarget(PuzzleBlockInstance& block, int) {
  PlaceAt(block, GamePuzzleBoard::NODE_BELOW_LAYER);
  Object()->SetIndex(0);
}

void GamePuzzleJellyPan::AddToTarget(PuzzleBlockInstance& block, int) {
  PlaceAt(block, GamePuzzleBoard::NODE_UPPER_LAYER);
  Object()->SetIndex(0);
}

void GameStateWallPaper::AddToTarget(PuzzleBlockInstance& block, int) {
  PlaceAt(block, GamePuzzleBoard::NODE_UPPER_LAYER);
}

void GameStateGrass::AddToTarget(PuzzleBlockInstance& block, int) {
  PlaceAt(block, GamePuzzleBoard::BLOCK_STATUS_LAYER);
}

void GamePuzzleFoamPan::AddToTarget(PuzzleBlockInstance& block, int) {
  PlaceAt(block, GamePuzzleBoard::NODE_LAYER);
  Object()->SetIndex(0);
}

void GamePuzzleNoMaskPan::AddToTarget(PuzzleBlockInstance& block, int) {
  PlaceAt(block, GamePuzzleBoard::TUTORIAL_LAYER);
}

void GamePuzzleJigsawPan::AddToTarget(PuzzleBlockInstance& block, int groupId) {
  // A reused tile must not keep fading with the group of its last highlight.
  _cg = nullptr;
  PlaceAt(block, GamePuzzleBoard::NODE_UPPER_LAYER);
  Object()->SetIndex(0);
  if (!Render) return;
  // Assigning the order also undoes an earlier highlight. With BaseOrder 10, jigsaw 3 gets 13, or
  // 10 if NeedSetSortingOrder is false.
  Render->SetSortingOrder(BaseOrder + (NeedSetSortingOrder ? groupId : 0));
  // Invisible until OnFrame() copies the group's alpha.
  Render->SetAlpha(0);
}

void GamePuzzleJigsawPan::ReSet(int index) {
  // An index outside the list keeps the current picture.
  if (Render && index >= 0 && index < std::ssize(PanSpriteList)) Render->SetPictureAndResetSize(PanSpriteList[index]);
}

void GamePuzzleJigsawPan::HighlightSortingOrder(Ref<CanvasGroup> group) {
  _cg = group;
  if (Render)
    Render->SetSortingOrder(Render->SortingOrder() + EliminateConfiguration::Instance()->JigsawBoardHighlight);
}

void GamePuzzleJigsawPan::OnFrame() {
  if (Render) Render->SetAlpha((_cg ? _cg : GameMain::GamePuzzleScene()->PanCanvsGroup)->Alpha());
}
