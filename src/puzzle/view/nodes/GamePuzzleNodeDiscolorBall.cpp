#include "puzzle/view/nodes/GamePuzzleNodeDiscolorBall.h"

#include "engine/motion/Animator.h"
#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollingTexture.h"
#include "puzzle/elements/settings/SwitchConfiguration.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/play/drops/DroppingConfiguration.h"
#include "puzzle/view/Looks.h"
#include "puzzle/view/PuzzleViews.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"

using Heard = WwiseAudioManager::EventType;

void GamePuzzleNodeDiscolorBall::Reset() {
  GamePuzzleNode::Reset();
  ReSetColor();
  if (!Star) return;
  Star->Object()->SetActive(true);
  tweens::StopOf(NodePart->Object());
  NodePart->SetAlpha(1);
  NodeAnimator->Clear("Change");
  _starColor = NodeInstance->Value;
  tweens::StopOf(StarImage->Object());
  StarImage->SetTint(Looks::ForColour(StarColor, _starColor));
  StartRoutine(crUpdateStarColor());
}

void GamePuzzleNodeDiscolorBall::ReSetColor() {
  _timers.StopAll();
  if (!ImageForAni) return;
  ImageForAni->SetSprite(Looks::ForColour(ShowImages, NodeInstance->Value));
  ImageForAni->SetAlpha(1);
  tweens::StopOf(oldImage->Object());
  oldImage->SetAlpha(0);
}

// ---- The star.

Routine GamePuzzleNodeDiscolorBall::crUpdateStarColor() {
  for (co_await Seconds(StayDuration); NodeInstance; co_await Seconds(ChangeDuration + StayDuration)) {
    _starColor = PickOtherStarColor();
    tweens::ColourTo(StarImage, Looks::ForColour(StarColor, _starColor), ChangeDuration);
  }
}

NodeValue GamePuzzleNodeDiscolorBall::PickOtherStarColor() const {
  NodeValue next = _starColor;
  float weights = 0;
  for (const LevelData::DropProp& entry : NodeInstance->ParentBoard()->InitProp.List) {
    if (entry.Prop.Value == _starColor || entry.ForceWeight <= 0) continue;
    weights += entry.ForceWeight;
    if (Random::Float(0, weights) <= entry.ForceWeight) next = entry.Prop.Value;
  }
  return next;
}

// ---- Changing the colour.

void GamePuzzleNodeDiscolorBall::OnColorChange(NodeValue newColor, NodeValue oldColor) {
  _timers.After(this, ChangeColorDelay, {this, &GamePuzzleNodeDiscolorBall::ChangeColor});
  Looks::Sound(Heard::ColorChange);
  if (!ImageForAni) return;
  NodeAnimator->Raise("Change");
  oldImage->SetSprite(Looks::ForColour(ShowImages, oldColor));
  Ref<SceneObject> burst = GamePuzzleEffect::PlayEffect(Looks::ForColour(EFFECT_NAMES, newColor), Object(),
                                                        GetTransform()->Position(), EffectTime, 1);
  if (auto shimmer = burst ? burst->FindInTree<DiscolorBallEfcUVOffsetReset>() : nullptr) shimmer->DoReset();
}

void GamePuzzleNodeDiscolorBall::ChangeColor() {
  if (!NodeInstance) return;
  _timers.After(this, ChangeColorDuration, [this] {
    if (NodeInstance) NodeInstance->CheckPop();
  });
  if (!ImageForAni) return;
  ImageForAni->SetSprite(Looks::ForColour(ShowImages, NodeInstance->Value));
  oldImage->SetAlpha(1);  // lies above the new image, and fades out
  tweens::FadeTo(oldImage, 0, ChangeColorDuration);
}

// ---- Leaving the board.

void GamePuzzleNodeDiscolorBall::OnDropOutStart(Callback<void()> callback) {
  _timers.StopAll();
  GamePuzzleNode::OnDropOutStart(std::move(callback));
}

void GamePuzzleNodeDiscolorBall::PlayNodeDropOutAnimation(Vector3 target) {
  float delay = DroppingConfiguration::Instance()->GetNodeDropDelay(NodeInstance->Type);
  if (Star) ShowStarFlight(target, delay);
  CountTargetAfterFlight(delay);
}

void GamePuzzleNodeDiscolorBall::ShowStarFlight(Vector3 target, float delay) {
  const SwitchConfiguration& look = *SwitchConfiguration::Instance();
  StopAllRoutines();
  Ref<SceneObject> flying = Star->Object()->Copy(Star->Object()->Parent());
  GamePuzzleEffect::PlayNodeDropOutAnimation(target, flying, [flying] { flying->Destroy(); }, delay);
  Star->Object()->SetActive(false);
  tweens::ScaleTo(_presentationObj, look.EliminateEndScale, look.EliminateTime).Eased(look.EliminateScaleCurve);
  tweens::FadeTo(NodePart, 0, look.EliminateTime);
}

void DiscolorBallEfcUVOffsetReset::DoReset() { UVAnimation->SetOffset({-1, -1}); }
