/*
 * Plays the take-off of a plane piece in its cell. DoPop() starts sound and effects, lifts the
 * view above the board, and after a delay hides the picture and calls back. The merged views reuse
 * this path and change details such as the number of planes or the sound.
 */
#include "puzzle/view/items/GamePuzzleNodeItemCross.h"

#include "framework/timers/FrameLogicTimer.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/pops/PuzzlePoppingMethod.h"
#include "puzzle/view/Looks.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"
#include "puzzle/view/items/GamePlane.h"

void GamePuzzleNodeItemCross::Reset() {
  GamePuzzleNodeItemAnimated::Reset();
  PlayOnPlanes("");
}

void GamePuzzleNodeItemCross::PlayOnPlanes(std::string_view animation) {
  // Takes the smaller number, so that a view with too few items isn't read past its end: 3 planes
  // but 1 item animates 1.
  const int count = std::min(PlaneCount(), static_cast<int>(items.size()));
  for (int at = 0; at < count; ++at) items[at]->Show(animation);
}

void GamePuzzleNodeItemCross::PlayFlyPrepareSound() { Looks::Sound(WwiseAudioManager::EventType::PaperPlaneFly); }

void GamePuzzleNodeItemCross::DoFlyPrepareEffect() {
  SetAnimatorEnabled(false);
  PlayOnPlanes("yubei");
  GamePuzzleEffect::PlayFlightStartEffect(GetTransform(), Object()->Parent()->GetTransform(), *NodeInstance);
}

void GamePuzzleNodeItemCross::DoPop(PuzzlePoppingMethod& method, Callback<void()> finishCallBack) {
  PlayFlyPrepareSound();
  DoFlyPrepareEffect();
  _dieDelay = 0;
  GamePuzzleNodeItem::DoPop(method, nullptr);
  GamePuzzleEffect::MoveAboveBoard(Object(), "MergedEff");
  float delay = PopDelay >= 0 ? PopDelay : _startDropOutDelay;
  FrameLogicTimer::Instance()->StartTimer(delay, [view = Ref(this), piece = NodeInstance, finishCallBack] {
    // By now the view may show another piece, whose picture must stay visible. The callback runs
    // in either case, because the pop has to end.
    if (view && view->NodeInstance == piece && view->_presentationObj) view->_presentationObj->SetActive(false);
    finishCallBack();
  });
}

void GamePuzzleNodeItemMergedCrossCross::PlayFlyPrepareSound() {
  Looks::Sound(WwiseAudioManager::EventType::FlightFlightCombo);
}
