#include "puzzle/elements/nodes/PuzzleNodeJigsawPiece.h"

#include "engine/files/text/Text.h"
#include "puzzle/elements/covers/JigsawBoardManager.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/pops/PuzzlePoppingMethod.h"
#include "puzzle/view/Looks.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

PuzzleNodeJigsawPiece::PuzzleNodeJigsawPiece(const NodeKey& key, PuzzleBlockInstance& block)
    : PuzzleNodeNormal(key, block) {
  if (Value == NodeValue::None) Value = GetRandomValue({}, _parentBoard->InitProp.List);
}

PopedResult PuzzleNodeJigsawPiece::PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) {
  PopedResult result = PuzzleNodeNormal::PopSelf(popMethod, source, forcePop);
  if (result.popResult == PopResult::Destroy) AddPiece(popMethod.PoppingType == EliminateType::FinalPop);
  return result;
}

void PuzzleNodeJigsawPiece::Destroy(bool bLeaveScene) {
  if (!bLeaveScene && StayingBlock && !bHaveAddPiece) AddPiece(false);
  PuzzleNodeNormal::Destroy(bLeaveScene);
}

void PuzzleNodeJigsawPiece::AddPiece(bool isFinal) {
  Vector3 position = SceneNode->GetTransform()->Position();
  GamePuzzleEffect::PlayEffect("FX_PuzzleBroke_" + ToText(Value), position, 1, 1);
  Looks::Sound(WwiseAudioManager::EventType::JigsawHit);
  _parentBoard->JigsawManager()->AddOnePiece(position, isFinal);
  bHaveAddPiece = true;
}
