#pragma once

class SublineConstructAct;

/// The life item and the panels of each event of the class SublineConstructAct. An event without a row in the .cpp file
/// is never created, and has no panels.
class SublineConstructTheme {
 public:
  explicit SublineConstructTheme(std::string activityId) : _activityId(std::move(activityId)) {}

  static bool CanEnableAct(const std::string& id);
  /// Returns true if the item is a life of one of these events. `id` is set to that event.
  static bool TryGetActIdFromItemId(int itemId, std::string& id);
  // The ids of these events, as a list and by life item.
  PROPERTY static std::vector<std::string> InGameSublineConstructActId();
  PROPERTY static Table<int, std::string> ActIdLifeItemIdMapper();
  /// Returns the first event that is open, or null.
  static Ref<SublineConstructAct> GetOneAlive();

  std::string GetMainActPanel() const;
  std::string GetLifeBuyPanel() const;
  std::string GetPreviewPanel() const;
  std::string GetGuidePanel() const;
  /// Called if a panel is requested for an event without a row in the .cpp file. Does nothing.
  void DoOutOfRange(const std::string&) const {}

 private:
  std::string _activityId;
};
