#pragma once

class SublineConstructAct;

/// What differs between the side-line events: their life items and their panels. One that has no row in the .cpp stays
/// asleep, and has no panels.
class SublineConstructTheme {
 public:
  explicit SublineConstructTheme(std::string activityId) : _activityId(std::move(activityId)) {}

  static bool CanEnableAct(const std::string& id);
  /// None for any other item.
  static std::optional<std::string> TryGetActIdFromItemId(int itemId);
  /// The first that is open, or none.
  static Ref<SublineConstructAct> GetOneAlive();

  std::string GetMainActPanel() const;
  std::string GetLifeBuyPanel() const;
  std::string GetPreviewPanel() const;
  std::string GetGuidePanel() const;

 private:
  std::string _activityId;
};
