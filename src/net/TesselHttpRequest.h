#pragma once
#include "engine/files/network/Http.h"

enum class ResponseState { Downloading = -1, Success, Error, Timeout };

/// One request of the queue, with its current attempt.
class TesselHttpRequest : public Tracked {
 public:
  static constexpr const char* TIME_OUT = "TimeOut";

  /// Without a body it is a GET. timeOut: game seconds without progress; 0 or less for the queue's default.
  TesselHttpRequest(std::string url, Bytes postData, Table<std::string, std::string> headers, float timeOut);

  /// Starts an attempt.
  void Send();
  void UpdateState();
  virtual bool CanResend() const;
  /// Of a request that can be sent again: called once a frame after a failure, until it has started the next attempt.
  virtual void Resend();
  Ref<HttpTransfer> GetResponse() const;
  std::string GetErrorCode() const;
  void DisposeWWW();
  float GetProgress() const;

  ResponseState State = ResponseState::Downloading;
  int64_t MaxBytes = 0;  // a longer answer is an error; 0 for no limit

 private:
  void NoteProgress(float progress);
  bool HasTimedOut() const;

  std::string _url;
  Bytes _postData;
  Table<std::string, std::string> _headers;
  float _timer = 0;
  float _timeOut;
  std::unique_ptr<HttpTransfer> _www;
  float _prevProgress = 0;
  double _progressedAt = 0;  // real time
};

/// Tried until it succeeds. The pauses between attempts grow, and begin anew when the network comes back.
class TesselHttpContinueRequest : public TesselHttpRequest {
 public:
  TesselHttpContinueRequest(std::string url, Bytes postData, Table<std::string, std::string> headers, float timeOut);
  bool CanResend() const override;
  void Resend() override;

 private:
  static constexpr float FirstPause = 1, LongestPause = 60;  // real seconds

  float _pause = 0;
  float _paused = 0;
  bool _wasOnline = true;
};
