#pragma once
#include "events/trip/HawaiiTripManager.h"
#include "events/trip/map/HawaiiTripDrawable.h"

class HawaiiTripCommand;

/// A milestone beside the road. Its state is stored in HawaiiTripManager.
class HawaiiTripStage : public HawaiiTripDrawable {
 public:
  void Init(int index, bool isFinal);
  PROPERTY int StageIndex() const { return _stageIndex; }
  PROPERTY EHawaiiStageState StageState() const;
  /// Stores the state, but doesn't change the look. The SetStageRender functions do both.
  void SetStageState(EHawaiiStageState state);

  void Appear(bool speedUp, Callback<void()> onComplete);
  void Unlock(bool speedUp, Callback<void()> onComplete);
  /// Changes the stage to the state Finished.
  void Finished(bool speedUp);
  void SetStageRenderAppear(bool speedUp, Callback<void()> onComplete);
  void SetStageRenderOpen(bool speedUp, Callback<void()> onComplete);
  void SetStageRenderFinished(bool speedUp, Callback<void()> onComplete);

  /// Returns the commands that open this stage. Sets `isFast` to false if the stage's basket is still unopened, so that
  /// from there on everything is shown with animations.
  std::vector<Shared<HawaiiTripCommand>> GenCommandsWhenStageUnlocked(bool& isFast) const;
  /// Returns the commands that let this stage and its basket appear on the map.
  std::vector<Shared<HawaiiTripCommand>> GenCommandsAtStageSlowStarts(bool isFast) const;

 private:
  void AnimateToState(EHawaiiStageState state, int look, bool speedUp, Callback<void()> onComplete);
  void PlayChangeSound(bool speedUp) const;

  int _stageIndex = 0;
  bool _isFinal = false;
};
