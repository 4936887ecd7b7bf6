#pragma once
#include "engine/core/Owned.h"
#include "framework/Singleton.h"
#include "services/reminders/NotificationPushHelper.h"

class NotificationData;

/// Schedules reminders when the player leaves the game, and cancels them when the player returns.
class NotificationManager : public MarlowFramework::Singleton<NotificationManager> {
 public:
  using Row = Shared<const NotificationData>;
  using Window = std::pair<std::string, std::string>;
  inline static const Window DisableNotificationTime{"23/00", "07/00"};  // no reminders between these times (HH/mm)
  /// Reminders between these times (HH/mm) have no sound.
  inline static const Window MuteNotificationTime{"21/30", "09/00"};
  /// If two reminders are closer than this (in seconds), the one with the lower priority is dropped.
  static constexpr int CONFILICT_TIME = 300;

  /// Loads the list of all reminders. Doesn't schedule them.
  void Init();
  /// Cancels all reminders, and schedules new ones for the time when the player is away.
  void CheckAndSendPendingNotifications();
  void ClearAllNotifications();
  /// Selects the reminders that SendNotifications() will schedule.
  void CheckNotifications();
  /// Schedules the selected reminders. They are shown later.
  void SendNotifications();
  struct Conflicts {
    std::vector<Row> higher, lower;
  };
  Conflicts FindHigherAndLowerPriorityInSendingList(const NotificationData& row) const;
  void InitDebugTool();

 protected:
  void OnWake() override;
  void OnPause(bool isPause) override;
  void OnFocus(bool focus) override;

 private:
  void TryAddToSendingList(const Row& row);

  std::vector<Row> _pendingList;
  std::vector<Row> _sendingList;
  bool _hasPausedToSignIn = false;
  Owned<NotificationPushHelper> _notificationPushHelper;
  static constexpr int _testNotifyDelayTime = 15;
  static inline bool _testNotification = false;
};
