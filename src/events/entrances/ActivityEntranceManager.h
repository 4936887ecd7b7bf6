#pragma once
#include "events/entrances/ActivityEntranceManagerContainer.h"
#include "framework/clock/SecondHand.h"

class ActivityEntranceBase;
class ActivityEntranceInfoSheet;

/// Shows the icons of live events in the home's bars.
class ActivityEntranceManager : public Component {
 public:
  enum class EShowPlace { Left, Right, Level };

  /// One that is shown already looks at its event again, if it does so from time to time.
  void ShowEntrance(const std::string& entranceId);
  void CloseEntrance(const std::string& entranceId);
  void CloseEntranceInternal(const std::string& entranceId);
  void KnockOnEntrance(const std::string& entranceId);
  /// Shows those that are due and not there yet.
  void CheckEntrance();
  void ReloadAll();
  void OnTick(float tickTime);

  Ref<Transform> GetEntranceRoot(EShowPlace showPlace) const;
  PROPERTY Shared<const ActivityEntranceInfoSheet> EntranceConf() const;

  static constexpr const char* PathPrefix = "Prefabs/UI/Entrance/";
  static constexpr float TickTime = 1;
  static constexpr float CheckTickTime = 5;
  Ref<Transform> LeftSideRoot;
  Ref<Transform> RightSideRoot;
  Ref<Transform> LevelEntranceRoot;

 protected:
  void OnWake() override;
  void OnFixedStep() override;

 private:
  /// None when it is not shown, or its object has gone.
  Ref<ActivityEntranceBase> Shown(const std::string& entranceId) const;
  void Arrange();

  Table<std::string, Ref<ActivityEntranceBase>> _dict;
  // Conditions and wake-ups may change what is walked, so copies are; they keep their memory.
  std::vector<Ref<ActivityEntranceBase>> _ticked;
  std::vector<Shared<const ActivityEntranceManagerContainer::Entrance>> _checked;
  SecondHand _secondHand;
  float _checkTick = 0;
};
