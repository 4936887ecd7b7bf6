#include "puzzle/view/nodes/Collectibles.h"

#include "engine/ui/Image.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/view/Looks.h"

using Heard = WwiseAudioManager::EventType;

void GamePuzzleNodeJigsawPiece::Reset() {
  GamePuzzleNode::Reset();
  ReSetColor();
}

void GamePuzzleNodeJigsawPiece::ReSetColor() {
  if (ImageForAni) ImageForAni->SetSprite(Looks::ForColour(ShowImages, NodeInstance->Value));
}

void GamePuzzleNodeCherry::DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) {
  GamePuzzleNodeNormal::DoPop(popMethod, std::move(finishCallback));
  Looks::Sound(Heard::CherryPop);
}

void GamePuzzleNodeSpice::DoInfluenceAni(const InfluenceParam& influPara) {
  GamePuzzleNode::DoInfluenceAni(influPara);
  Looks::Sound(Heard::ClickFrame);
}

void GamePuzzleNodeSpice::OnDropOutStart(Callback<void()> callback) {
  Looks::Sound(Heard::FrameObtain);
  GamePuzzleNode::OnDropOutStart(std::move(callback));
}
