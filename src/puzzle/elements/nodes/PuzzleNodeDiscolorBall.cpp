#include "puzzle/elements/nodes/PuzzleNodeDiscolorBall.h"

#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/shapes/PuzzlePopGroupChanger.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/nodes/GamePuzzleNodeDiscolorBall.h"

PuzzleNodeDiscolorBall::PuzzleNodeDiscolorBall(const NodeKey& key, PuzzleBlockInstance& block)
    : PuzzleNodeNormal(key, block) {
  if (Value == NodeValue::None) Value = GetRandomValue({}, _parentBoard->InitProp.List);
}

void PuzzleNodeDiscolorBall::OnEndTurn() {
  if (!SceneNode) {
    Log::Error("no scene node");
    return;
  }
  if (!StayingBlock || !StayingBlock->IsCurrentBlock() || PuzzleGameMain::Instance()->Level->ReachLimit()) return;
  if (!std::exchange(_isFirstTurn, false) && IsInState(NodeStateId::Idle)) ChangeNodeValue();
}

void PuzzleNodeDiscolorBall::ChangeNodeValue() {
  NodeValue next = GetRandomValue({{NodeType::Normal, Value}}, _parentBoard->InitProp.List);
  if (next == NodeValue::None) return;
  NodeValue old = std::exchange(Value, next);
  if (auto view = SceneNode.As<GamePuzzleNodeDiscolorBall>()) {
    _looksForMatch = true;  // looks for a match when the new colour is visible
    view->OnColorChange(next, old);
  }
}

std::vector<NodeInitProp> PuzzleNodeDiscolorBall::GetNotAcceptInitProp(PuzzleBlockInstance& current, bool needActive) {
  std::vector<NodeInitProp> matching;
  for (int colour = 0; colour < static_cast<int>(NodeValue::Count); ++colour) {
    Value = static_cast<NodeValue>(colour);
    if (PuzzlePopGroupChanger::Instance()->HasGroup(current, needActive))
      matching.emplace_back(NodeType::Normal, Value);
  }
  return matching;
}
