/*
 * Plays the pops of merged pieces. Each subclass starts its own effects and sounds and then goes
 * through GamePuzzleNodeItemMerged::DoPop(), which lifts the view above the board and runs the
 * usual pop. Merges with rockets also launch missiles: LaunchMissile() waits, creates the
 * missile's view and hands it to the caller through `launched`.
 */
#include "puzzle/view/items/GamePuzzleNodeItemMerged.h"

#include "engine/motion/skeletons/SkeletonImage.h"
#include "puzzle/elements/items/PuzzleItemNodeMergedLineArea.h"
#include "puzzle/model/pops/EliminateConfiguration.h"
#include "puzzle/model/pops/patterns/PuzzlePopGroupLine.h"
#include "puzzle/view/Looks.h"
#include "puzzle/view/PuzzleViews.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"

namespace {

const ItemLineEffectProperty& Timings() { return EliminateConfiguration::Instance()->LineEffectProperty; }

}  // namespace

void GamePuzzleNodeItemMerged::DoPop(PuzzlePoppingMethod& method, Callback<void()> finishCallBack) {
  // Move the view above the board before DoPop(). If the pop has no delays, the view returns to its pool during
  // DoPop().
  GamePuzzleEffect::MoveAboveBoard(Object(), "MergedEff");
  GamePuzzleNodeItem::DoPop(method, finishCallBack);
}

void GamePuzzleNodeItemMerged::LaunchMissile(float delay, FastVector2Int direction, FastVector2Int offset,
                                             MissileCallback launched) {
  // The view may be back in its pool when the delay ends, so the lambda keeps the transform and
  // reads no fields of the view.
  PuzzleViews::After(delay, [=, from = GetTransform()] {
    launched(GamePuzzleEffect::PlayLineEffect(from, direction, offset, false, 0, false));
  });
}

void GamePuzzleNodeItemMergeHV::DoPop(PuzzlePoppingMethod& method, Callback<void()> finishCallBack) {
  GamePuzzleEffect::PlayLineLightEffect(this);
  Looks::Sound(WwiseAudioManager::EventType::LineLineCombo);
  GamePuzzleNodeItemMerged::DoPop(method, finishCallBack);
}

void GamePuzzleNodeItemMergeHV::ShowTriggerItemPopEffect(Ref<PuzzlePopGroup>, FastVector2Int direction,
                                                         MissileCallback launched) {
  LaunchMissile(Timings().LineLineDelayBeforeMissileAppear, direction, {}, launched);
}

// The chained assignment first raises _startDropOutDelay and then copies it: with 0.3 and a
// LineAreaDelayBetweenDir of 0.2, both delays become 0.5, whatever _dieDelay was before. This has
// to happen before the base DoPop(), which works with the delays.
void GamePuzzleNodeItemMergeLineArea::DoPop(PuzzlePoppingMethod& method, Callback<void()> finishCallBack) {
  // The piece stays longer than others, because its columns pop after its rows.
  _dieDelay = _startDropOutDelay += Timings().LineAreaDelayBetweenDir;
  GamePuzzleNodeItemMerged::DoPop(method, finishCallBack);
}

void GamePuzzleNodeItemMergeLineArea::OnPopHorizontal() {
  GamePuzzleEffect::PlayLineBomEffect(GetTransform());
  Looks::Sound(WwiseAudioManager::EventType::LineBombCombo);
}

void GamePuzzleNodeItemMergeLineArea::OnPopVertical() {}

void GamePuzzleNodeItemMergeLineArea::OnMissileLaunch(PopPattern pattern, int index, MissileCallback launched) {
  FastVector2Int offset = PuzzleItemNodeMergedLineArea::LineStartOffset(pattern, index);
  // The offset staggers the lines. With a first delay of 0.2 and 0.05 between lines, offset (0, 0)
  // starts after 0.2 seconds, (0, 1) after 0.25 and (0, -1) after 0.15.
  float delay = Timings().LineAreaDelayBeforeMissileAppear + Timings().LineAreaDelayBetweenLine * (offset.x + offset.y);
  LaunchMissile(delay, PuzzlePopGroupLine::DirectionOf(pattern), offset, launched);
}

void GamePuzzleNodeItemMergeAA::Reset() {
  GamePuzzleNodeItemMerged::Reset();
  // The last pop of a reused view has hidden the skeleton.
  if (SkeletonAni) SkeletonAni->Object()->SetActive(true);
  Looks::Play(SkeletonAni, "merged");
}

void GamePuzzleNodeItemMergeAA::DoPop(PuzzlePoppingMethod& method, Callback<void()> finishCallBack) {
  Looks::Sound(WwiseAudioManager::EventType::BombBombCombo);
  GamePuzzleEffect::PlayMergedAreaEffect(*NodeInstance);
  if (SkeletonAni) HideAfter(hideDelay, SkeletonAni->Object());
  GamePuzzleNodeItemMerged::DoPop(method, finishCallBack);
}

void GamePuzzleNodeItemMergeAll::DoPop(PuzzlePoppingMethod& method, Callback<void()> finishCallBack) {
  // The whole pop waits, not only its effects. `method` is captured by reference, so it must stay
  // alive until the delay ends.
  PuzzleViews::After(DelayToDie, [view = Ref(this), &method, finishCallBack] {
    // The qualified name skips this override. A plain DoPop() would start the delay again and
    // never reach the pop.
    if (view) view->GamePuzzleNodeItemMerged::DoPop(method, finishCallBack);
  });
}
