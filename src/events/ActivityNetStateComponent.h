#pragma once

class ActivityBase;
namespace Protocol {
class ActivityBaseInfo;
}

/// The last state of a live event that the server has sent. The countdowns in it continue on this device.
class ActivityNetStateComponent : public Tracked {
 public:
  static std::unique_ptr<ActivityNetStateComponent> NewState(const Protocol::ActivityBaseInfo& data);
  ~ActivityNetStateComponent() override;
  void UpdateFromNetState(const Protocol::ActivityBaseInfo& data);
  /// Updates the countdowns, unless the clock was set back. If the event's next state is due, disables the event, asks
  /// the server, and returns true.
  bool UpdateNetState(ActivityBase* activity);
  void UpdateCountdowns();
  int GetCloseCountDown();
  /// True if the event's next state is due, but the server hasn't sent it yet.
  PROPERTY bool IsWaiting() const;
  void StopWaiting();

  Shared<Protocol::ActivityBaseInfo> Data;

 private:
  explicit ActivityNetStateComponent(const Protocol::ActivityBaseInfo& data);

  int _lastUpdateTime = 0;
  bool _isWaiting = false;
};
