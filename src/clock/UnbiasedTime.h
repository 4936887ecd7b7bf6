#pragma once
#include "framework/MarlowGameEvent.h"
#include "framework/SimpleSingleton.h"

enum class PostResponseType;
namespace Protocol {
class GetServerUTCTimeRequest;
}

/// Raised when the game clock was set to the server's time. Both game times include CHEAT_TIME_OFFSET.
class UnbiasedTimeAdjustEvent : public MarlowFramework::MarlowGameEvent {
 public:
  int64_t oldGameTime = 0;
  int64_t currentGameTime = 0;
  int64_t oldServerWithSystemOffsetTime = 0;
  int64_t currentServerWithSystemOffsetTime = 0;
  int64_t currentServerTime = 0;
  /// True if the offset between server and device was not known before. The old game time may then be wrong even if the
  /// player hasn't changed the device's clock.
  bool isFirst = false;
  /// When the game clock was set the last time before this event, in old game time. Times that were stored since then,
  /// up to `oldGameTime`, have the same error as `oldGameTime`. 0 if isFirst is true.
  int64_t clockBegan = 0;
};

/// A clock in Unix seconds that doesn't change when the player sets the device's date. The clock adds the device's
/// uptime to a start time, the anchor. The anchor is the time in the server's last answer. Before the first answer, it
/// is the device's time at the start plus the stored offset to the server, unless that offset is outdated. The uptime
/// includes sleep, so the clock also runs while the app is in the background.
class UnbiasedTime : public SimpleSingleton<UnbiasedTime> {
 public:
  /// Sets the clock from the device's time and the stored offset, without asking the server.
  void Init() override;
  int64_t GetUnbiasedTimeNow() const;
  int64_t GetUnbiasedTimeNow(int64_t systemClockPassTime) const;
  /// Returns true if the server has sent its time since the game was started. Before that, the time may be wrong if the
  /// player has changed the device's clock.
  bool IsFromServer() const { return _isFromServer; }
  /// Returns the seconds since the anchor, which is the time when the clock was last set.
  int64_t GetSystemClockPassTime() const;
  int64_t GetSystemClockUpTime() const;
  int64_t GetSystemClockUpTimeAndroid() const;
  /// Returns the device's uptime in seconds, including sleep.
  int64_t GetSystemClockUpTimeAndroidDirect() const;
  /// Returns the device's time at the start of the game, plus the offset to the server, plus `systemClockPassTime`
  /// seconds.
  int64_t GetCurrentSystemTime(int64_t systemClockPassTime) const;
  /// Requests the server's time. Repeats the request until the answer is plausible.
  void GetServerUTCTime();
  Protocol::GetServerUTCTimeRequest GenerateGetServerUTCTimeRequest() const;
  void OnResponseGetNetTime(PostResponseType repsonsetype, const Bytes& data);
  /// Server time minus device time, in seconds. Stored on the device.
  PROPERTY int64_t OffsetNetTimeWithSysTime() const { return _offsetNetTimeWithSysTime; }
  void SetOffsetNetTimeWithSysTime(int64_t value);
  /// Does nothing, because the clock also runs while the app is in the background.
  void OnPause();
  /// Discards the cached time stamp, and repeats a running request for the time: its answer may be hours old.
  void OnResume();

 private:
  void SetAnchorTime(int64_t time);
  void Adjust(int64_t serverTime);

  int64_t _startSysTime = 0;
  int64_t _anchorTime = 0;
  int64_t _startSysClockTime = 0;  // the device's uptime at the time of the anchor
  int64_t _offsetNetTimeWithSysTime = 0;
  bool _isOffsetKnown = false;
  bool _isFromServer = false;
  int _resumeCount = 0;
  Running _retry;
};
