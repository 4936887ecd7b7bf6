#include "puzzle/view/nodes/GamePuzzleNodePaint.h"

#include "engine/motion/skeletons/SkeletonImage.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/pops/PuzzlePoppingMethod.h"
#include "puzzle/play/run/GameMain.h"

using Heard = WwiseAudioManager::EventType;

std::string GamePuzzleNodePaint::ColorToSkin(NodeValue c) {
  static const std::vector<std::string> skins{"orange", "yellow", "green", "blue", "red", "purple"};
  return c == NodeValue::None ? "default" : Looks::ForColour(skins, c);
}

void GamePuzzleNodePaint::Reset() {
  _timers.StopAll();
  GamePuzzleNode::Reset();
  _bCanPop = true;
  _currentValue = NodeInstance->Value;
  UpdateImage(true);
}

void GamePuzzleNodePaint::UpdateImage(bool bInit) {
  if (Anim) Anim->SetSkin(ColorToSkin(_currentValue));
  Looks::PlayThenIdle(Anim, bInit ? "" : "bom1", _currentValue == NodeValue::None ? "idle1" : "idle2");
}

void GamePuzzleNodePaint::DoHurt(PuzzlePoppingMethod& popMethod) {
  if (popMethod.Value == NodeValue::None || _currentValue != NodeValue::None) return;
  _currentValue = popMethod.Value;
  UpdateImage(false);
  Looks::Sound(Heard::PaintBoxColor);
}

void GamePuzzleNodePaint::DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) {
  if (!_bCanPop) return;
  Looks::Sound(Heard::PaintBoxPop);
  if (Vector3 icon; GameMain::Instance()->GetTargetPosition(GameTargetType::Paint, icon))
    return GamePuzzleNode::DoPop(popMethod, std::move(finishCallback));
  _bCanPop = false;
  Looks::Play(Anim, "bom2");
  _timers.After(this, Looks::AnimationSeconds("Paint", "bom2"),
                [this, &popMethod, finishCallback] { GamePuzzleNode::DoPop(popMethod, finishCallback); });
}
