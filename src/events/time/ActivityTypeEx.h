#pragma once
#include "engine/core/Link.h"
#include "events/time/IActivityType.h"

namespace GameActivity {

/// Helper functions for schedules (IActivityType).
class ActivityTypeEx {
 public:
  /// Returns the event with this schedule, or null if ActivityManager doesn't know it.
  static Ref<ActivityBase> GetActivity(const IActivityType& type);
  /// Loads the event's sounds, and returns `type`.
  static Shared<IActivityType> InitItWithAudio(Shared<IActivityType> type);
  /// Only returns `type`. Scripts can override it to debug schedules.
  static Shared<IActivityType> LogIt(Shared<IActivityType> type, const std::string&) { return type; }
  static int GetTimeNow();
  /// Returns the kind of schedule as a number for saved data. 1: config sheet, 2: server, 3: local run, 4: never open.
  static int ToProtoSaveFlag(Link<const IActivityType> type);
  /// Creates the schedule for a number from ToProtoSaveFlag(). Returns null for other numbers; old saves have 0.
  static Shared<IActivityType> FromProtoDataFlag(const std::string& activityId, int dataLastActType);
};

}  // namespace GameActivity
