#pragma once

class IActivityMiscData;

/// Reads and writes what a live event keeps for itself, as the class that EventKinds has for it.
class ActivityMiscDataFactory {
 public:
  /// None for an empty text. One that cannot be read counts as absent: newWhenNull gives a fresh object for it.
  static Shared<IActivityMiscData> GetActivityMiscData(const std::string& activityId, const std::string& miscData,
                                                       bool newWhenNull);
  /// Whether it has a class for the event's data. Without one they are lost at the next start.
  static bool Knows(const std::string& activityId);
  /// The text that GetActivityMiscData reads back.
  static std::string ToText(const IActivityMiscData& data);
  /// Only for the few events that do not make their own.
  static Shared<IActivityMiscData> CreateActivityMiscData(const std::string& activityId);
};
