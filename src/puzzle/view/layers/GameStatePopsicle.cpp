/*
 * Lays a popsicle over its cells and, when its life is used up, sends it to the icon of its
 * target. AdjustTransform() decides whether the view is rotated, and the pop animation relies on
 * that: a rotated popsicle first turns upright, then it swells, then it flies. Timers that are all
 * counted from the hit start these stages, and the tweens last as long as their stage. `popFinish`
 * runs at the end of the flight, or at once if the icon has no position.
 */
#include "puzzle/view/layers/GameStatePopsicle.h"

#include "engine/motion/ClipPlayer.h"
#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/Image.h"
#include "puzzle/elements/layers/PuzzleShadowHelper.h"
#include "puzzle/elements/settings/SwitchConfiguration.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/play/run/GameMain.h"
#include "puzzle/view/Looks.h"
#include "puzzle/view/board/GamePuzzleBlock.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"

using Heard = WwiseAudioManager::EventType;

namespace {
constexpr float TurnTime = 0.5f;
}

void GameStatePopsicle::AdjustTransform(const BlockList& blocks) {
  Vector2 sum;
  FastVector2Int low = blocks.at(0)->Coord, high = low;
  for (const PuzzleBlockInstance* block : blocks) {
    sum += block->SceneBlock->Centre;
    low = {std::min(low.x, block->Coord.x), std::min(low.y, block->Coord.y)};
    high = {std::max(high.x, block->Coord.x), std::max(high.y, block->Coord.y)};
  }
  FastVector2Int size = high - low + FastVector2Int::One;
  // Cells in columns 3 to 6 and rows 1 to 2 give a size of 4 x 2, so the popsicle lies on its
  // side. It does so on a square area, too.
  _shouldRotate = size.x >= size.y;
  GetTransform()->SetLocalPosition(Vector3(sum / blocks.size()) + PositionOffset);
  GetTransform()->SetLocalAngles({0, 0, _shouldRotate ? -90.f : 0});
  if (!image) return;
  PuzzleShadowHelper::ResetPuzzleLayer(Object());
  PopsicleAni->GetTransform()->SetLocalRotation({});
  // The picture is two cells high, so the scale is half the longer side: 4 cells give 4 * 0.5 *
  // 0.95 = 1.9 with the default `ScaleOffset`.
  float scale = std::max(size.x, size.y) * 0.5f * ScaleOffset;
  image->GetTransform()->SetLocalScale({scale, scale, 1});
}

void GameStatePopsicle::Pop(int life, Callback<void()> popFinish) {
  if (life >= 1) return;
  if (Vector3 icon; GameMain::Instance()->GetTargetPosition(GameTargetType::FindHidden, icon))
    return PlayPopAnimation(icon, std::move(popFinish));
  popFinish();
  OnDead();
}

void GameStatePopsicle::PlayPopAnimation(Vector3 target, Callback<void()> popFinish) {
  const SwitchConfiguration& times = *SwitchConfiguration::Instance();
  Object()->SetParent(GameMain::Instance()->GetPopEffLayer("Collect"), Keep::World);
  Looks::Sound(Heard::CollectPopsicle);
  if (_shouldRotate && image) PopsicleAni->Play(POPSICLE_ROTATE_ANI_NAME);

  // With an idle time of 1 second and a collect time of 0.8, a rotated popsicle swells after 0.5
  // seconds, flies off after 1.5 and is gone after 2.3. An upright one does all this 0.5 seconds
  // earlier.
  float upright = _shouldRotate ? TurnTime : 0, swollen = upright + times.PopsicleIdleTime;
  _timers.After(this, upright, {this, &GameStatePopsicle::Swell});
  _timers.After(this, swollen, [this, target] { FlyTo(target); });
  _timers.After(this, swollen + times.CollectTargetTime, [this, popFinish] {
    popFinish();
    OnDead();
    Looks::Sound(Heard::Match3Counter, 0);
  });
}

void GameStatePopsicle::Swell() {
  if (!image) return;
  const SwitchConfiguration& look = *SwitchConfiguration::Instance();
  // The first clip has rotated the picture until it is upright, but the view itself is still rotated. The next clip
  // starts with an unrotated picture, so reset the view's rotation now.
  GetTransform()->SetLocalRotation({});
  PopsicleAni->Play(POPSICLE_IDLE_ANI_NAME);
  tweens::ScaleXYTo(image->Object(), {look.PopsicleMaxScale, look.PopsicleMaxScale}, look.PopsicleIdleTime);
}

void GameStatePopsicle::FlyTo(Vector3 target) {
  if (!image) return;
  PopsicleAni->Stop();
  GamePuzzleEffect::PlayNodeDropOutAnimation(target, Object(), nullptr, 0);
  tweens::ScaleTo(image->Object(), finalScale, SwitchConfiguration::Instance()->CollectTargetTime).Replacing();
}
