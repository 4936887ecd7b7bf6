#pragma once

class IActivityMiscData;

/// Creates the data that live events store for themselves, and converts it to JSON and back. The class for each event
/// is in EventKinds.cpp.
class ActivityMiscDataFactory {
 public:
  /// Returns null if `miscData` is empty. If it can't be read, returns null or, with `newWhenNull`, the result of
  /// CreateActivityMiscData().
  static Shared<IActivityMiscData> GetActivityMiscData(const std::string& activityId, const std::string& miscData,
                                                       bool newWhenNull);
  /// True if there is a class for the event's data. Without a class, the data can't be read at the next start.
  static bool HasDataClass(const std::string& activityId);
  /// Returns the JSON that GetActivityMiscData() can read.
  static std::string ToText(const IActivityMiscData& data);
  /// Creates new data for endless levels and gift events. Returns null for all other events, which create their own.
  static Shared<IActivityMiscData> CreateActivityMiscData(const std::string& activityId);
};
