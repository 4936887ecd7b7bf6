#pragma once

class SublineConstructAct;

/// What differs between the side-line events: their life items and their panels. One that has no row in the .cpp stays
/// asleep, and has no panels.
class SublineConstructTheme {
 public:
  explicit SublineConstructTheme(std::string activityId) : _activityId(std::move(activityId)) {}

  static bool CanEnableAct(const std::string& id);
  /// Whether it is a life item of one, and of which.
  static bool TryGetActIdFromItemId(int itemId, std::string& id);
  // The events that can be opened, and theirs by life item.
  PROPERTY static std::vector<std::string> InGameSublineConstructActId();
  PROPERTY static Table<int, std::string> ActIdLifeItemIdMapper();
  /// The first that is open, or none.
  static Ref<SublineConstructAct> GetOneAlive();

  std::string GetMainActPanel() const;
  std::string GetLifeBuyPanel() const;
  std::string GetPreviewPanel() const;
  std::string GetGuidePanel() const;
  /// A panel was asked for, for an event that has none.
  void DoOutOfRange(const std::string&) const {}

 private:
  std::string _activityId;
};
