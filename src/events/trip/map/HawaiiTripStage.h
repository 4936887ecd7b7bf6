#pragma once
#include "events/trip/HawaiiTripManager.h"
#include "events/trip/map/HawaiiTripDrawable.h"

class HawaiiTripCommand;

/// A milestone at the road. Its states are the event's.
class HawaiiTripStage : public HawaiiTripDrawable {
 public:
  void Init(int index, bool isFinal);
  PROPERTY int StageIndex() const { return _stageIndex; }
  PROPERTY EHawaiiStageState StageState() const;
  void SetStageState(EHawaiiStageState state);

  void Appear(bool speedUp, Callback<void()> onComplete);
  void Unlock(bool speedUp, Callback<void()> onComplete);
  void Finished(bool speedUp);
  void SetStageRenderAppear(bool speedUp, Callback<void()> onComplete);
  void SetStageRenderOpen(bool speedUp, Callback<void()> onComplete);
  void SetStageRenderFinished(bool speedUp, Callback<void()> onComplete);

  /// All that its opening shows. A basket that still waits makes this and what follows slow.
  std::vector<Shared<HawaiiTripCommand>> GenCommandsWhenStageUnlocked(bool& isFast) const;
  /// How it comes into view.
  std::vector<Shared<HawaiiTripCommand>> GenCommandsAtStageSlowStarts(bool isFast) const;

 private:
  void Reach(EHawaiiStageState state, int look, bool speedUp, Callback<void()> onComplete);
  void PlayChange(bool speedUp) const;

  int _stageIndex = 0;
  bool _isFinal = false;
};
