#pragma once
#include "engine/core/Link.h"
#include "events/time/IActivityType.h"

namespace GameActivity {

/// What the time types share.
class ActivityTypeEx {
 public:
  /// None when the manager has no event of the type's id.
  static Ref<ActivityBase> GetActivity(const IActivityType& type);
  /// Gives the type itself.
  static Shared<IActivityType> InitItWithAudio(Shared<IActivityType> type);
  /// Gives the type itself. For a script that looks for a fault.
  static Shared<IActivityType> LogIt(Shared<IActivityType> type, const std::string&) { return type; }
  static int GetTimeNow();
  /// The numbers that stand in saved data: 1 the sheet, 2 the server, 3 a run of this device's own, 4 never.
  static int ToProtoSaveFlag(Link<const IActivityType> type);
  /// None for any other number, as of records from before there was one.
  static Shared<IActivityType> FromProtoDataFlag(const std::string& activityId, int dataLastActType);
};

}  // namespace GameActivity
