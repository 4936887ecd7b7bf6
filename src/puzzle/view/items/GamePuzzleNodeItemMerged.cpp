#include "puzzle/view/items/GamePuzzleNodeItemMerged.h"

#include "puzzle/elements/items/PuzzleItemNodeMergedLineArea.h"
#include "puzzle/model/pops/EliminateConfiguration.h"
#include "puzzle/model/pops/patterns/PuzzlePopGroupLine.h"
#include "puzzle/view/PuzzleViews.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"
#include "services/audio/WwiseAudioManager.h"

// TODO: the effects and sounds of all four.

namespace {

const ItemLineEffectProperty& Timings() { return EliminateConfiguration::Instance()->LineEffectProperty; }

}  // namespace

void GamePuzzleNodeItemMerged::LaunchMissile(float delay, FastVector2Int direction, FastVector2Int offset,
                                             MissileCallback launched) {
  PuzzleViews::After(delay, [=, from = Place()] {
    launched(GamePuzzleEffect::PlayLineEffect(from, direction, offset, false, 0, false));
  });
}

void GamePuzzleNodeItemMergeHV::ShowTriggerItemPopEffect(FastVector2Int direction, MissileCallback finishCallback) {
  LaunchMissile(Timings().LineLineDelayBeforeMissileAppear, direction, {}, finishCallback);
}

void GamePuzzleNodeItemMergeLineArea::DoPop(PuzzlePoppingMethod& method, Callback<void()> finishCallBack) {
  _dieDelay = _startDropOutDelay += Timings().LineAreaDelayBetweenDir;  // it stays for the columns
  GamePuzzleNodeItemMerged::DoPop(method, finishCallBack);
}

void GamePuzzleNodeItemMergeLineArea::OnPopHorizontal() {
  WwiseAudioManager::Instance()->PostEvent(WwiseAudioManager::EventType::LineBombCombo);
}

void GamePuzzleNodeItemMergeLineArea::OnPopVertical() {}

void GamePuzzleNodeItemMergeLineArea::OnMissileLaunch(PopPattern pattern, int index, MissileCallback finishCallBack) {
  FastVector2Int offset = PuzzleItemNodeMergedLineArea::LineOffset(pattern, index);
  float delay = Timings().LineAreaDelayBeforeMissileAppear + Timings().LineAreaDelayBetweenLine * (offset.x + offset.y);
  LaunchMissile(delay, PuzzlePopGroupLine::DirectionOf(pattern), offset, finishCallBack);
}

void GamePuzzleNodeItemMergeAll::DoPop(PuzzlePoppingMethod& method, Callback<void()> finishCallBack) {
  PuzzleViews::After(DelayToDie, [view = Ref(this), &method, finishCallBack] {
    if (view) view->GamePuzzleNodeItemMerged::DoPop(method, finishCallBack);
  });
}
