#pragma once

class ActivityBase;
namespace Protocol {
class ActivityData;
}

/// Creates live events. EventKinds.cpp has the class for each id.
class ActivityFactory {
 public:
  /// Returns null for an unknown id. Without `needInit`, the event is disabled, and the caller must call Init().
  static Shared<ActivityBase> CreateActivity(const std::string& activityId, Shared<const Protocol::ActivityData> data,
                                             bool needInit);
  static bool IsActGift(const std::string& activityId);
  static bool IsActConstruct(const std::string& activityId);
  /// True if the id belongs to a "SublineConstruct" event whose theme is enabled.
  static bool IsActSublineConstruct(const std::string& activityId);
};
