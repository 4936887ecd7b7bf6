#pragma once
#include "framework/MarlowGameEvent.h"
#include "framework/SimpleSingleton.h"

enum class PostResponseType;
namespace Protocol {
class GetServerUTCTimeRequest;
}

/// The server has set the clock. Both game times hold the testers' offset.
class UnbiasedTimeAdjustEvent : public MarlowFramework::MarlowGameEvent {
 public:
  int64_t oldGameTime = 0;
  int64_t currentGameTime = 0;
  int64_t oldServerWithSystemOffsetTime = 0;
  int64_t currentServerWithSystemOffsetTime = 0;
  int64_t currentServerTime = 0;
  /// Nothing was known of the device's clock before. So it may have run ahead without anybody's doing.
  bool isFirst = false;
  /// The game time at which the clock that was set began to run. Times noted since then are as wrong as it was.
  int64_t clockBegan = 0;
};

/// Unix seconds that setting the device's date does not move: the device's up-time, counted from an anchor. The anchor
/// is the server's last answer; before one, the device's clock at the start with the difference that was last measured,
/// unless the device had lost its clock then. The up-time includes sleep, so a pause changes nothing.
class UnbiasedTime : public SimpleSingleton<UnbiasedTime> {
 public:
  void Init() override;
  int64_t GetUnbiasedTimeNow() const;
  int64_t GetUnbiasedTimeNow(int64_t systemClockPassTime) const;
  /// In this run. Before that, the time may be any that the player has set.
  bool IsFromServer() const { return _isFromServer; }
  /// Seconds since the anchor.
  int64_t GetSystemClockPassTime() const;
  int64_t GetSystemClockUpTime() const;
  int64_t GetSystemClockUpTimeAndroid() const;
  int64_t GetSystemClockUpTimeAndroidDirect() const;
  /// What the device's clock at the start says for so many seconds later, whatever the server has answered since.
  int64_t GetCurrentSystemTime(int64_t systemClockPassTime) const;
  /// Asks until the server has told a time that can be true.
  void GetServerUTCTime();
  Protocol::GetServerUTCTimeRequest GenerateGetServerUTCTimeRequest() const;
  void OnResponseGetNetTime(PostResponseType repsonsetype, const Bytes& data);
  /// Server minus device; kept on the device.
  PROPERTY int64_t OffsetNetTimeWithSysTime() const { return _offsetNetTimeWithSysTime; }
  void SetOffsetNetTimeWithSysTime(int64_t value);
  void OnPause();
  void OnResume();

 private:
  void Anchor(int64_t time);
  void Adjust(int64_t serverTime);

  int64_t _startSysTime = 0;
  int64_t _anchorTime = 0;
  int64_t _startSysClockTime = 0;  // the up-time at the anchor
  int64_t _offsetNetTimeWithSysTime = 0;
  bool _isOffsetKnown = false;
  bool _isFromServer = false;
  int _returns = 0;
  Running _askingAgain;
};
