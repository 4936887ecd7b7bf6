#pragma once

class ActivityBase;
namespace Protocol {
class ActivityData;
}

/// Finds the class of a live event by its id. Events are listed by name, so one is built by adding its files: a class
/// that is missing gives no event.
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
