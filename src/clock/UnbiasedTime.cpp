#include "clock/UnbiasedTime.h"

#include "GeneralSetting.pb.h"
#include "clock/TimeUtility.h"
#include "framework/MarlowEventManager.h"
#include "framework/storage/TamberPlayerPref.h"
#include "net/NetworkManager.h"

using TamberUtils::TamberPlayerPref;

namespace {

constexpr const char* OffsetKey = "USER_OffsetNetTimeWithSysTime";
constexpr const char* MeasuredKey = "USER_OffsetMeasuredAt";  // server time of the last measurement
constexpr int64_t UnknownOffset = INT64_MIN;
constexpr int64_t OlderThanTheGame = 1'704'067'200;  // 2024-01-01, before the game was released
constexpr float PauseAfterBadAnswer = 30;

/// Returns true if the time is plausible: not before the game existed, and not too large for a 32-bit time stamp.
bool CanBeTrue(int64_t time) { return time >= OlderThanTheGame && time < INT32_MAX; }

/// Returns true if the stored offset (server time minus device time) is wrong. This happens if the device's clock was
/// wrong when the offset was measured, for example after the battery was empty, and is right again now. Device time
/// plus offset is then before the time of the measurement, or more than a day after the device time.
bool IsOffsetWrong(int64_t offset, int64_t deviceTime) {
  const int64_t measured = TamberPlayerPref::GetLong("", MeasuredKey, INT64_MAX);
  const int64_t corrected = deviceTime + offset;
  return !CanBeTrue(corrected) ||
         (deviceTime >= measured && (corrected < measured || offset > TimeUtility::DAY_TO_SECOND));
}

Routine RequestServerTimeLater(Ref<UnbiasedTime> clock) {
  co_await Seconds(PauseAfterBadAnswer);
  if (clock) clock->GetServerUTCTime();
}

}  // namespace

void UnbiasedTime::Init() {
  const int64_t stored = TamberPlayerPref::GetLong("", OffsetKey, UnknownOffset);
  _startSysTime = TimeUtility::GetSystemUTCTime();
  _isOffsetKnown = stored != UnknownOffset;
  _offsetNetTimeWithSysTime = _isOffsetKnown && !IsOffsetWrong(stored, _startSysTime) ? stored : 0;
  SetAnchorTime(GetCurrentSystemTime(0));
  TimeUtility::InitTimeOffset();
}

int64_t UnbiasedTime::GetUnbiasedTimeNow() const { return GetUnbiasedTimeNow(GetSystemClockPassTime()); }

int64_t UnbiasedTime::GetUnbiasedTimeNow(int64_t systemClockPassTime) const {
  return _anchorTime + systemClockPassTime;
}

int64_t UnbiasedTime::GetSystemClockPassTime() const { return GetSystemClockUpTime() - _startSysClockTime; }

int64_t UnbiasedTime::GetSystemClockUpTime() const { return GetSystemClockUpTimeAndroid(); }

int64_t UnbiasedTime::GetSystemClockUpTimeAndroid() const { return GetSystemClockUpTimeAndroidDirect(); }

int64_t UnbiasedTime::GetSystemClockUpTimeAndroidDirect() const { return Clock::BootSeconds(); }

int64_t UnbiasedTime::GetCurrentSystemTime(int64_t systemClockPassTime) const {
  return _startSysTime + _offsetNetTimeWithSysTime + systemClockPassTime;
}

void UnbiasedTime::OnPause() {}
void UnbiasedTime::OnResume() {
  TimeUtility::ResetCachedTimeStamp();
  ++_resumeCount;
}

Protocol::GetServerUTCTimeRequest UnbiasedTime::GenerateGetServerUTCTimeRequest() const {
  Protocol::GetServerUTCTimeRequest request;
  NetworkManager::FillRequestHeader(*request.mutable_requestheader());
  return request;
}

/// If the app was in the background since the request, the answer is ignored and the request repeated: the answer may
/// have waited for hours on the sleeping device.
void UnbiasedTime::GetServerUTCTime() {
  const auto onAnswer = [self = Ref(this), asked = _resumeCount](PostResponseType type, const Bytes& data) {
    if (!self) return;
    if (asked == self->_resumeCount) return self->OnResponseGetNetTime(type, data);
    self->GetServerUTCTime();
  };
  NetworkManager::Instance()->PostContinueRequestData(MessageBytes(GenerateGetServerUTCTimeRequest()),
                                                      IpConfig::OpGetServerUTCTime, onAnswer);
}

void UnbiasedTime::OnResponseGetNetTime(PostResponseType repsonsetype, const Bytes& data) {
  if (repsonsetype != PostResponseType::Success) return;
  _retry.Stop();
  auto answer = ReadAnswer<Protocol::GetServerUTCTimeResponse>(repsonsetype, data);
  // The time is valid even if the answer reports an error for this player.
  if (answer && CanBeTrue(answer->serverutctimestamp()))
    Adjust(answer->serverutctimestamp());
  else
    _retry = NetworkManager::Instance()->StartRoutine(RequestServerTimeLater(this));
}

void UnbiasedTime::SetOffsetNetTimeWithSysTime(int64_t value) {
  _offsetNetTimeWithSysTime = value;
  _isOffsetKnown = true;
  TamberPlayerPref::SaveLong("", OffsetKey, value);
}

void UnbiasedTime::SetAnchorTime(int64_t time) {
  _anchorTime = time;
  _startSysClockTime = GetSystemClockUpTime();
  TimeUtility::ResetCachedTimeStamp();
}

void UnbiasedTime::Adjust(int64_t serverTime) {
  UnbiasedTimeAdjustEvent event;
  event.oldGameTime = TimeUtility::GetTimeStamp();
  event.oldServerWithSystemOffsetTime = _offsetNetTimeWithSysTime;
  event.isFirst = !_isOffsetKnown;
  event.clockBegan = _isOffsetKnown ? event.oldGameTime - GetSystemClockPassTime() : 0;
  SetAnchorTime(serverTime);
  _isFromServer = true;
  SetOffsetNetTimeWithSysTime(serverTime - TimeUtility::GetSystemUTCTime());
  TamberPlayerPref::SaveLong("", MeasuredKey, serverTime);
  event.currentGameTime = TimeUtility::GetTimeStamp();
  event.currentServerWithSystemOffsetTime = _offsetNetTimeWithSysTime;
  event.currentServerTime = serverTime;
  MarlowFramework::MarlowEventManager::instance()->Raise(event);
}
