#include "puzzle/play/input/PuzzleSwitchHelper.h"

#include "engine/draw/Camera.h"
#include "player/UserSetting.h"
#include "puzzle/elements/settings/SwitchConfiguration.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleDirUtility.h"
#include "puzzle/play/run/GameMain.h"
#include "puzzle/view/board/GamePuzzleBlock.h"
#include "puzzle/view/board/GamePuzzleBoard.h"
#include "puzzle/view/board/GamePuzzleScene.h"

void PuzzleSwitchHelper::SwitchRelation(PuzzleBlockInstance* block1, PuzzleBlockInstance* block2) {
  PuzzleNodeInstance *node1 = block1->StayingNode, *node2 = block2->StayingNode;
  if (node1 && node2)
    SwitchTwoNodes(block1, block2, node1, node2);
  else if (node1)
    MoveOneNode(block1, block2, node1);
  else if (node2)
    MoveOneNode(block2, block1, node2);
}

void PuzzleSwitchHelper::SwitchTwoNodes(PuzzleBlockInstance* block1, PuzzleBlockInstance* block2,
                                        PuzzleNodeInstance* node1, PuzzleNodeInstance* node2) {
  block1->Leave(node1);
  block2->Leave(node2);
  block1->Stay(*node2);
  block2->Stay(*node1);
}

void PuzzleSwitchHelper::MoveOneNode(PuzzleBlockInstance* from, PuzzleBlockInstance* to, PuzzleNodeInstance* node) {
  from->Leave(node);
  to->Stay(*node);
}

Ref<GamePuzzleBlock> PuzzleSwitchHelper::TransformPointToGameBlock(Vector2 screenPos, Vector2& localPos) {
  Ref<GamePuzzleScene> scene = GameMain::GamePuzzleScene();
  Ref<Transform> layer = scene->GetGridLayer(GamePuzzleBoard::BLOCK_LAYER)->GetTransform();
  localPos = layer->PointToLocal(Camera::Main()->ScreenToWorld(screenPos));
  Vector2 cells = (localPos - scene->GetGameBlock(0, 0)->Centre) / GamePuzzleBoard::CellSize;
  return scene->GetGameBlock(ToInt(cells.x + 0.5f), ToInt(cells.y + 0.5f));
}

Vector2 PuzzleSwitchHelper::TransformGameBlockToPoint(Ref<GamePuzzleBlock> block) {
  return Camera::Main()->WorldToScreen(block->GetTransform()->Position());
}

bool PuzzleSwitchHelper::IsCanSwitchDir(PuzzleDir dir) { return IsStraight(dir); }

PuzzleDir PuzzleSwitchHelper::ConvertPointToDir(FastVector2Int offset) {
  return offset.x != 0 && offset.y != 0 ? PuzzleDir::None : PuzzleDirUtility::GetDir(FastVector2Int(), offset);
}

bool PuzzleSwitchHelper::IsFreeSwitchOn() {
  return SwitchConfiguration::Instance()->FreeSwitch || UserSetting::FreeSwitch;
}
