#pragma once
#include "framework/Singleton.h"
#include "net/TesselHttpRequest.h"

/// The game's one HTTP client. A request starts in the next frame and is answered exactly once.
class TesselHttpManager : public MarlowFramework::Singleton<TesselHttpManager> {
 public:
  /// The finished transfer and an empty text, or none and what went wrong. The transfer lives for this call only.
  using OnResponse = Callback<void(Ref<HttpTransfer>, const std::string&)>;

  /// timeOut: game seconds without progress; 0 or less for the default.
  Ref<TesselHttpRequest> Get(const std::string& url, OnResponse onResponse, float timeOut = -1);
  /// isContinue: never fails, but is sent again until it succeeds.
  void Post(const std::string& url, Bytes postData, OnResponse onResponse, Table<std::string, std::string> headers,
            float timeOut, bool isContinue);
  void Post(const std::string& url, const std::string& postData, OnResponse onResponse,
            Table<std::string, std::string> headers, float timeOut);

  /// No request waits for its start or its answer.
  bool IsIdle() const { return _pendingRequests.empty() && _activeRequests.empty(); }

  float TimeOut = 10;
  float WifiTimeOut = 5;

 protected:
  void OnFrame() override;

 private:
  struct Entry {
    Shared<TesselHttpRequest> request;  // none once it is answered
    OnResponse onResponse;
  };

  void Poll(Entry& entry);
  static void Answer(const OnResponse& onResponse, Ref<HttpTransfer> www, const std::string& error);

  std::vector<Entry> _pendingRequests;  // callbacks add here, so the active ones can be walked
  std::vector<Entry> _activeRequests;
};
