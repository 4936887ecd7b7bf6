#pragma once

class ActivityBase;
namespace Protocol {
class ActivityData;
}

/// Makes a live event of the class that EventKinds has for its id.
class ActivityFactory {
 public:
  /// None for an unknown id. Without needInit it is switched off, and waits for its Init.
  static Shared<ActivityBase> CreateActivity(const std::string& activityId, Shared<const Protocol::ActivityData> data,
                                             bool needInit);
  static bool IsActGift(const std::string& activityId);
  static bool IsActConstruct(const std::string& activityId);
  /// With a theme that is enabled.
  static bool IsActSublineConstruct(const std::string& activityId);
};
