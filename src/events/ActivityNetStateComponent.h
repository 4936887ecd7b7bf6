#pragma once

class ActivityBase;
namespace Protocol {
class ActivityBaseInfo;
}

/// What the server last said of one live event. Its countdowns go on here.
class ActivityNetStateComponent : public Tracked {
 public:
  static std::unique_ptr<ActivityNetStateComponent> NewState(const Protocol::ActivityBaseInfo& data);
  ~ActivityNetStateComponent() override;
  void UpdateFromNetState(const Protocol::ActivityBaseInfo& data);
  /// The countdowns follow the clock, but not when it goes back. When the next state is due, the event is switched off
  /// until the server has answered: that gives true.
  bool UpdateNetState(ActivityBase* activity);
  void CountDown();
  int GetCloseCountDown();
  /// Its next state is due, and the server has not told of it yet.
  PROPERTY bool IsWaiting() const;
  void StopWaiting();

  Shared<Protocol::ActivityBaseInfo> Data;

 private:
  explicit ActivityNetStateComponent(const Protocol::ActivityBaseInfo& data);

  int _lastUpdateTime = 0;
  bool _isWaiting = false;
};
