#include "events/trip/map/HawaiiTripStage.h"

#include "services/audio/WwiseAudioManager.h"

void HawaiiTripStage::Init(int index, bool isFinal) {
  _stageIndex = index;
  _isFinal = isFinal;
  Log::Info("Stage Init {0}", index);
}

EHawaiiStageState HawaiiTripStage::StageState() const {
  const auto trip = HawaiiTripManager::Instance();
  return trip ? trip->GetStageState(_stageIndex) : EHawaiiStageState::Hide;
}

void HawaiiTripStage::SetStageState(EHawaiiStageState state) {
  if (const auto trip = HawaiiTripManager::Instance()) trip->SetStageState(_stageIndex, state);
}

void HawaiiTripStage::Appear(bool speedUp, Callback<void()> onComplete) {
  if (StageState() != EHawaiiStageState::Hide) return onComplete();
  PlayChangeSound(speedUp);
  SetStageRenderAppear(speedUp, std::move(onComplete));
}

void HawaiiTripStage::Unlock(bool speedUp, Callback<void()> onComplete) {
  if (StageState() > EHawaiiStageState::Closed) return onComplete();
  PlayChangeSound(speedUp);
  SetStageRenderOpen(speedUp, std::move(onComplete));
}

void HawaiiTripStage::Finished(bool speedUp) {
  if (StageState() != EHawaiiStageState::Finished) SetStageRenderFinished(speedUp, nullptr);
}

void HawaiiTripStage::SetStageRenderAppear(bool speedUp, Callback<void()> onComplete) {
  AnimateToState(EHawaiiStageState::Closed, 2, speedUp, std::move(onComplete));
}

void HawaiiTripStage::SetStageRenderOpen(bool speedUp, Callback<void()> onComplete) {
  AnimateToState(EHawaiiStageState::Open, 3, speedUp, std::move(onComplete));
}

void HawaiiTripStage::SetStageRenderFinished(bool speedUp, Callback<void()> onComplete) {
  AnimateToState(EHawaiiStageState::Finished, 4, speedUp, std::move(onComplete));
}

void HawaiiTripStage::AnimateToState(EHawaiiStageState state, int look, bool speedUp, Callback<void()> onComplete) {
  PlayToAnim(look, speedUp, [this, state, onComplete] {
    SetStageState(state);
    onComplete();
  });
}

void HawaiiTripStage::PlayChangeSound(bool speedUp) const {
  if (!speedUp && !_isFinal)
    WwiseAudioManager::Instance()->PostEvent(WwiseAudioManager::EventType::HawaiiTrip_StageChange);
}
