#pragma once
#include "engine/motion/tweens/Tween.h"
#include "events/trip/map/HawaiiTripDrawable.h"

class HawaiiTripPopCloud;

/// The old car with Wanda at the wheel. It calls out when it sets off, and when it is tapped.
class HawaiiTripCar : public HawaiiTripClickDrawable {
 public:
  void Init() {}
  void OnClick() override;
  void Hurry() override { _drive.Stop(true); }
  void SaySomething();
  void SayWhenMoving(int stageIndex, Callback<void()> onComplete);
  /// Sped up, it stands there at once; together with others it is still seen to drive. Neither is waited for.
  void MoveToTarget(Ref<SceneObject> target, bool speedUp, bool together, Callback<void()> onComplete);
  std::string GetRandomWordAtStage(int stageIndex);
  std::string GetWordAtMovingToStage(int stageIndex) const;
  /// The text ids of each stage.
  PROPERTY const Table<int, std::vector<std::string>>& SayingKeys();

  float MoveTime = 1;  // in seconds
  Ref<HawaiiTripPopCloud> SayingCloud;

 protected:
  void OnDisabled() override;

 private:
  void HearMotor(bool runs);
  void Drive(Vector3 to, Callback<void()> onArrival);

  Table<int, std::vector<std::string>> sayingKeys;
  Tween _drive;
  bool _motorRuns = false;
};
