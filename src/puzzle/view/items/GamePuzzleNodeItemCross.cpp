#include "puzzle/view/items/GamePuzzleNodeItemCross.h"

#include "framework/timers/FrameLogicTimer.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/pops/PuzzlePoppingMethod.h"
#include "puzzle/view/Looks.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"
#include "puzzle/view/items/GamePlane.h"

void GamePuzzleNodeItemCross::Reset() {
  GamePuzzleNodeItemAnimated::Reset();
  for (const auto& plane : items) plane->Show("");
}

void GamePuzzleNodeItemCross::PlayFlyPrepareSound() { Looks::Sound(WwiseAudioManager::EventType::PaperPlaneFly); }

void GamePuzzleNodeItemCross::DoFlyPrepareEffect() {
  SetStirring(false);
  for (const auto& plane : items) plane->Show("yubei");
  GamePuzzleEffect::PlayFlightStartEffect(Place(), *NodeInstance);
}

void GamePuzzleNodeItemCross::DoPop(PuzzlePoppingMethod& method, Callback<void()> finishCallBack) {
  PlayFlyPrepareSound();
  DoFlyPrepareEffect();
  _dieDelay = 0;
  GamePuzzleNodeItem::DoPop(method, nullptr);
  GamePuzzleEffect::Raise(Object(), "MergedEff");
  float delay = PopDelay >= 0 ? PopDelay : _startDropOutDelay;
  FrameLogicTimer::Instance()->StartTimer(delay, [view = Ref(this), piece = NodeInstance, finishCallBack] {
    if (view && view->NodeInstance == piece && view->_presentationObj) view->_presentationObj->SetActive(false);
    finishCallBack();
  });
}

void GamePuzzleNodeItemMergedCrossCross::PlayFlyPrepareSound() {
  Looks::Sound(WwiseAudioManager::EventType::FlightFlightCombo);
}
