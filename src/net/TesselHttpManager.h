#pragma once
#include "framework/Singleton.h"
#include "net/TesselHttpRequest.h"

/// The game's HTTP client. A request starts in the next frame, and its callback is called exactly once.
class TesselHttpManager : public MarlowFramework::Singleton<TesselHttpManager> {
 public:
  /// After a success: the finished transfer and an empty text. After a failure: null and the error. The transfer is
  /// destroyed when the callback returns.
  using OnResponse = Callback<void(Ref<HttpTransfer>, const std::string&)>;

  /// `timeOut`: seconds without progress until the request fails; 0 or less for the default.
  Ref<TesselHttpRequest> Get(const std::string& url, OnResponse onResponse, float timeOut = -1);
  /// `isContinue`: the request never fails, but is repeated until it succeeds.
  void Post(const std::string& url, Bytes postData, OnResponse onResponse, Table<std::string, std::string> headers,
            float timeOut, bool isContinue);
  void Post(const std::string& url, const std::string& postData, OnResponse onResponse,
            Table<std::string, std::string> headers, float timeOut);

  /// True if there are no requests, neither new ones nor running ones.
  bool IsIdle() const { return _pendingRequests.empty() && _activeRequests.empty(); }

  float TimeOut = 10;
  float WifiTimeOut = 5;

 protected:
  void OnFrame() override;

 private:
  struct Entry {
    Shared<TesselHttpRequest> request;  // null after the callback was called
    OnResponse onResponse;
  };

  void AnswerOrResendIfDone(Entry& entry);
  static void Answer(const OnResponse& onResponse, Ref<HttpTransfer> www, const std::string& error);

  std::vector<Entry> _pendingRequests;  // callbacks add requests here, not to the list that is being iterated
  std::vector<Entry> _activeRequests;
};
